/*
 * Turns indented text into JSON files of nested parts. makeLayouts hands the entries of a folder
 * to makeFrom, which starts a new output file at a "[file]" header and takes the lines below it as
 * parts. wordsOf cuts such a line up, jsonOf makes the JSON of each part from the words, and
 * indentation decides the parents. The tree stays in memory until the next header or the end of
 * the source, when write puts it out. Bad input throws, and files finished before that stay.
 */
#include "Layouts.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <fstream>
#include <memory>
#include <sstream>
#include <stdexcept>
#include <string>
#include <vector>

namespace sample {

namespace {

struct Part {
    std::string json;  // without the children and the closing brace
    // Held by pointer so that a Part keeps its address when the vector grows; Line::parts relies
    // on that.
    std::vector<std::unique_ptr<Part>> children;
};

// The parts that one line has made.
struct Line {
    // The indentation plus 1, so that 0 is left for the root.
    size_t depth;
    std::vector<Part*> parts;
};

std::string quoted(const std::string& text) {
    std::string result = "\"";
    for (const char character : text) {
        if (character == '"' || character == '\\') result += '\\';
        result += character;
    }
    return result + "\"";
}

std::string number(double value) {
    std::ostringstream stream;
    stream << value;
    return stream.str();
}

std::string pair(double a, double b) { return "[" + number(a) + ", " + number(b) + "]"; }

// Words, with quoted texts kept whole and marked by their first quote.
std::vector<std::string> wordsOf(const std::string& line) {
    // Only a quote at the start of a word opens a text, and the next quote ends it, as there is no
    // escape. The closing one is dropped: "YOU WIN" between quotes becomes one word, with just its
    // first quote.
    std::vector<std::string> words;
    for (size_t i = 0; i < line.size();) {
        if (line[i] == ' ') {
            ++i;
            continue;
        }
        const size_t end = line[i] == '"' ? line.find('"', i + 1) : std::min(line.find(' ', i), line.size());
        if (end == std::string::npos) throw std::runtime_error("a loose quote in: " + line);
        words.push_back(line.substr(i, end - i));
        i = end + 1;
    }
    return words;
}

std::string withNumber(std::string text, int count) {
    for (size_t at = 0; (at = text.find('~', at)) != std::string::npos;)
        text.replace(at, 1, std::to_string(count));
    return text;
}

// "kind name x,y …", for the count'th of a row of equal parts.
std::string jsonOf(const std::vector<std::string>& words, int count, int first, int last) {
    const std::string& kind = words.at(0);
    double x = 0, y = 0, stepX = 0, stepY = 0, radius = 0, turn = 1;
    if (std::sscanf(words.at(2).c_str(), "%lf,%lf", &x, &y) != 2)
        throw std::runtime_error("not a place: " + words[2]);
    std::string rest;
    const char* pictures[] = {"picture", "pressed", "disabled"};
    size_t picture = 0;
    // The order of the tests matters: a word that fits none of the marks, keywords or sizes is a
    // font for the kinds "number" and "text", otherwise the next of the three pictures.
    for (size_t i = 3; i < words.size(); ++i) {
        const std::string word = withNumber(words[i], count);
        double a = 0, b = 0;
        if (word[0] == '"')
            rest += ", \"text\": " + quoted(word.substr(1));
        else if (word[0] == '*')
            rest += ", \"scale\": " + pair(std::stod(word.substr(1)), std::stod(word.substr(1)));
        else if (word[0] == '+')
            std::sscanf(word.c_str(), "+%lf,%lf", &stepX, &stepY);
        else if (std::sscanf(word.c_str(), "round%lf", &a) == 1)
            radius = a;
        else if (word == "clockwise")
            turn = -1;
        else if (word[0] == '^')
            rest += ", \"rotation\": " + word.substr(1);
        else if (word[0] == '@')
            rest += ", \"fontSize\": " + word.substr(1);
        else if (word == "hidden")
            rest += ", \"visible\": false";
        else if (word == "touch")
            rest += ", \"touch\": true";
        else if (word == "left")
            rest += R"(, "align": "left", "anchor": [0, 0.5])";
        else if (word == "above")
            rest += R"(, "anchor": [0.5, 0])";
        else if (word == "below")
            rest += R"(, "anchor": [0.5, 1])";
        else if (std::sscanf(word.c_str(), "%lfx%lf", &a, &b) == 2)
            rest += ", \"size\": " + pair(a, b);
        else if (kind == "number" || kind == "text")
            rest += ", \"font\": " + quoted(word);
        else if (picture < std::size(pictures))
            rest += std::string(", \"") + pictures[picture++] + "\": " + quoted(word);
        else
            throw std::runtime_error("too many pictures for " + words[1]);
    }
    // Spreads the row evenly over a circle around x,y and turns each part with it. With {0-3} and
    // round100, part 1 gets 90 degrees: x grows by 100, y hardly changes, and the rotation is -90.
    // With "clockwise" x shrinks by 100 and the rotation is 90.
    if (radius != 0) {
        const double degrees = turn * 360.0 * (count - first) / (last - first + 1),
                     angle = degrees / 57.29578;
        x += radius * std::sin(angle);
        y -= radius * std::cos(angle);
        rest += ", \"rotation\": " + number(-degrees);
    }
    // The number takes the place of the braces: "seat{1-3}_icon" gives "seat2_icon" for count 2.
    // Steps count from the first part, so there "+50,0" moves it by 50, not 100.
    const std::string name = words[1].substr(0, words[1].find('{')) +
                             (words[1].find('{') == std::string::npos
                                  ? ""
                                  : std::to_string(count) + words[1].substr(words[1].find('}') + 1));
    return "{\"name\": " + quoted(name) + ", \"kind\": " + quoted(kind) +
           ", \"position\": " + pair(x + stepX * (count - first), y + stepY * (count - first)) + rest;
}

void write(std::ostream& stream, const Part& part, const std::string& indent) {
    stream << indent << part.json;
    if (!part.children.empty()) {
        stream << ", \"children\": [";
        for (size_t i = 0; i < part.children.size(); ++i) {
            stream << (i ? ",\n" : "\n");
            write(stream, *part.children[i], indent + "  ");
        }
        stream << "]";
    }
    stream << "}";
}

void makeFrom(const std::filesystem::path& source, const std::filesystem::path& out) {
    std::ifstream lines(source);
    if (!lines) throw std::runtime_error("can't read " + source.string());
    std::string file;
    Part root;
    std::vector<Line> above;  // the line before, its parent's, and so on
    const auto finish = [&] {
        if (file.empty()) return;
        std::filesystem::create_directories((out / file).parent_path());
        std::ofstream stream(out / file, std::ios::binary);
        write(stream, root, "");
        // Flushed here because the stream's destructor would swallow a failed write.
        if (!(stream << "\n").flush()) throw std::runtime_error("can't write " + file);
    };
    for (std::string line; std::getline(lines, line);) {
        if (line.empty() || line[0] == '#') continue;
        if (line[0] == '[') {
            // Must come before the name and the root are replaced, as it still writes the previous
            // file. At the first header there is none, and it does nothing.
            finish();
            file = line.substr(1, line.find(']') - 1);
            root = {.json = R"({"name": "root", "kind": "node")", .children = {}};
            // The old entries point to parts that went with the old root, so the stack starts
            // anew.
            above = {{0, {&root}}};
            continue;
        }
        // Each line's parts stand under all of the last line that is less indented.
        Line made{line.find_first_not_of(' ') + 1, {}};
        // Equal depth is popped too, which makes such lines siblings. The root's 0 is below that
        // of any indented or unindented word, so it stays.
        while (above.back().depth >= made.depth)
            above.pop_back();
        const auto words = wordsOf(line);
        // Without braces the row is the single count 0, which is also what "~" becomes.
        int first = 0, last = 0;
        const size_t open = words.at(1).find('{');
        if (open != std::string::npos) std::sscanf(words[1].c_str() + open, "{%d-%d}", &first, &last);
        // The whole row is repeated under each parent: {0-1} below a row of three makes six parts,
        // counted from 0 again under each.
        for (Part* parent : above.back().parts) {
            for (int count = first; count <= last; ++count) {
                parent->children.push_back(std::make_unique<Part>());
                parent->children.back()->json = jsonOf(words, count, first, last);
                made.parts.push_back(parent->children.back().get());
            }
        }
        above.push_back(std::move(made));
    }
    // No header follows the last file, so it is written here.
    finish();
}

}  // namespace

void makeLayouts(const std::filesystem::path& folder, const std::filesystem::path& out) {
    for (const auto& file : std::filesystem::directory_iterator(folder))
        makeFrom(file.path(), out);
}

}  // namespace sample
