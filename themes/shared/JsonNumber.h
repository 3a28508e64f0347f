#pragma once

#include <string>

// A number that the server wrote into a text of JSON; `otherwise` when it isn't there.
double numberIn(const std::string& json, const char* key, double otherwise);
