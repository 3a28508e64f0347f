#include "common/spare/ParameterFile.h"

#include <algorithm>

namespace Common {

namespace {

constexpr const char* kDelimiters = " ;=,\r";

// Takes the first word off the line.
std::string takeWord(std::string& line) {
    const size_t start = std::min(line.find_first_not_of(kDelimiters), line.size());
    const size_t end = std::min(line.find_first_of(kDelimiters, start), line.size());
    const std::string word = line.substr(start, end - start);
    line.erase(0, end);
    return word;
}

}  // namespace

void RemoveCommentingFromLine(std::string& line) { line.resize(std::min(line.find('/'), line.size())); }

std::string GetParameterValueAsString(std::string line) {
    takeWord(line);
    return takeWord(line);
}

std::string iniFileLoaderBase::GetNextParameter() {
    for (std::string line; std::getline(file_, line);) {
        RemoveCommentingFromLine(line);
        if (line.find_first_not_of(kDelimiters) != std::string::npos) return GetParameterValueAsString(line);
    }
    return {};
}

std::string iniFileLoaderBase::GetNextToken() {
    for (;;) {
        const std::string word = takeWord(rest_);
        if (!word.empty()) return word;
        if (!std::getline(file_, rest_)) return {};
        RemoveCommentingFromLine(rest_);
    }
}

}  // namespace Common
