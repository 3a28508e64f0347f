/*
 * Small conversions between numbers, truths and texts, used by the settings and ciphers among
 * others; none of them keeps any state.
 */
#include "common/spare/Conversions.h"

#include <algorithm>
#include <cstdlib>

#include "common/CommonHelper.h"
#include "engine/Lettering.h"

namespace Common {

std::string Long2String(int64_t value) { return std::to_string(value); }
std::string Float2String(float value) { return CommonHelper::Double2String(value); }
std::string Bool2String(bool value) { return value ? "1" : "0"; }

// Reads as far as the digits go, so "12ab" gives 12; numbers out of range end at the limits of 64
// bits.
int64_t String2Long(const std::string& text) { return std::strtoll(text.c_str(), nullptr, 10); }

// "10" is true; "00", "-1" and an empty text are false.
bool String2Bool(std::string_view text) {
    return text.find_first_not_of("0123456789") == std::string_view::npos &&
           text.find_first_not_of('0') != std::string_view::npos;
}

std::string AmountFormatWithDigit(double value, std::string_view unit, int digits) {
    const double size = CommonHelper::unitSize(unit);
    // A unit without a positive size is left out, and the value stays undivided.
    return size > 0 ? CommonHelper::FormatWithCommas(value / size, digits) + std::string(unit)
                    : CommonHelper::FormatWithCommas(value, digits);
}

std::string ClipIntString(const std::string& text, int width) {
    if (!CommonHelper::IsDigit(text)) return "";
    const auto wanted = static_cast<size_t>(std::max(width, 0));
    // Nothing is cut: "1234" with width 3 stays whole.
    if (text.size() >= wanted) return text;
    std::string result = text + ".";
    result.resize(wanted, '0');
    return result;
}

std::string String2Upper(std::string text) {
    for (char& c : text) {
        // Only a to z change, so the bytes of other UTF-8 characters stay intact.
        if (c >= 'a' && c <= 'z') c = static_cast<char>(c - 'a' + 'A');
    }
    return text;
}

std::wstring String2WString(std::string_view utf8) {
    const std::u32string characters = engine::codePoints(utf8);
    return {characters.begin(), characters.end()};
}

bool MD5StringVerify(const std::string& a, const std::string& b) {
    return String2Upper(a) == String2Upper(b);
}

// With blocks of 16, 17 gives 32, and 0 still gives one block.
int GenBufferSize(int size, int block) { return std::max((size + block - 1) / block, 1) * block; }

}  // namespace Common
