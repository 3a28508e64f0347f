#pragma once

#include <string>

namespace engine {

class Node;

// Builds the nodes of an exported layout (".csb"); null when the file can't be read. The children are found
// by name with Node::findByName. Opacity is passed on to the children.
Node* loadLayout(const std::string& file);

}  // namespace engine
