#pragma once

#include <fstream>
#include <string>

namespace Common {

// Cuts the line before its first slash.
void RemoveCommentingFromLine(std::string& line);

// The value of a line "name = value"; empty when it has none.
std::string GetParameterValueAsString(std::string line);

// Reads a text file of lines "name = value" or of bare values. Blanks, ';', '=' and ',' part them; a slash
// begins a comment. Empty at the end of the file.
class iniFileLoaderBase {
  public:
    explicit iniFileLoaderBase(const std::string& path) : file_(path) {}
    std::string GetNextParameter();  // the value of the next line that has a name
    std::string GetNextToken();      // the next word, whatever the line

  private:
    std::ifstream file_;
    std::string rest_;  // of the line that GetNextToken() reads
};

}  // namespace Common
