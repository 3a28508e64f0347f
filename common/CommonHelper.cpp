/*
 * Turns numbers into display texts and back, and splits, replaces and cuts strings. Amounts take
 * one of two ways: FormatWithCommas rounds through printf and groups the digits, while
 * ClipFloatString cuts a six-decimal text without rounding. StringReplace is built on StringSplit
 * and relies on getting at least one part. The methods share no state.
 */
#include "common/CommonHelper.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>

namespace Common {

namespace {

std::string printed(const char* format, auto value) {
    // The largest double has 309 digits before the point, so "%f" fits with its sign and six
    // decimals.
    char text[400];
    std::snprintf(text, sizeof text, format, value);
    return text;
}

std::string fixed(double value, int digits) {
    char text[400];
    std::snprintf(text, sizeof text, "%.*f", digits, value);
    return text;
}

bool isDigitChar(char c) { return c >= '0' && c <= '9'; }

}  // namespace

std::string CommonHelper::Int2String(int value) { return std::to_string(value); }
std::string CommonHelper::Double2String(double value) { return printed("%f", value); }

int CommonHelper::String2Int(const std::string& text) { return std::atoi(text.c_str()); }
double CommonHelper::String2Double(const std::string& text) { return std::atof(text.c_str()); }
float CommonHelper::String2Float(const std::string& text) { return std::strtof(text.c_str(), nullptr); }

// Digits are needed on both sides of a point: "5." and ".5" fail, as do "-", "+5" and "1.2.3",
// whose second part still holds a point.
bool CommonHelper::IsDigit(std::string_view text) {
    if (!text.empty() && text.front() == '-') text.remove_prefix(1);
    const size_t point = text.find('.');
    const auto digits = [](std::string_view part) {
        return !part.empty() && std::all_of(part.begin(), part.end(), isDigitChar);
    };
    return digits(text.substr(0, point)) &&
           (point == std::string_view::npos || digits(text.substr(point + 1)));
}

std::string CommonHelper::FormatWithCommas(double value, int digits) {
    std::string text = fixed(value, digits);
    // A minus is no digit to group: without this "-123456" would become "-,123,456".
    const size_t first = text.front() == '-' ? 1 : 0;
    size_t end = std::min(text.find('.'), text.size());
    // Works from the point to the left: "1234567.89" has end 7, gets a comma at 4, then at 1, and
    // is "1,234,567.89".
    while (end > first + 3)
        text.insert(end -= 3, 1, ',');
    return text;
}

std::string CommonHelper::AmountText(double value) {
    // Less than half a cent from a whole number counts as whole: 12.004 gives "12", 12.5 gives
    // "12.50".
    return FormatWithCommas(value, std::abs(value - std::round(value)) < 0.005 ? 0 : 2);
}

std::string CommonHelper::WholeAmountText(double value) {
    constexpr double kNoise = 1e-6;  // 100 * 0.29 is a little less than 29
    return FormatWithCommas(std::floor(value + kNoise), 0);
}

std::string CommonHelper::DigitsText(double value) {
    const std::string text = Double2String(value);
    // Looks at three decimals: "12.000400" loses them all, "12.500000" becomes "12.50".
    return ClipFloatString(text, text.find(".000") != std::string::npos ? 0 : 2);
}

std::string CommonHelper::WholeDigitsText(double value) {
    return StringReplace(WholeAmountText(value), ",", "");
}

double CommonHelper::unitSize(std::string_view unit) {
    return unit == "K" ? 1e3 : unit == "M" ? 1e6 : unit == "B" ? 1e9 : 0;
}

std::string CommonHelper::AmountWithDigit(double value, std::string_view unit, int digits) {
    const double size = unitSize(unit);
    if (size == 0) return FormatWithCommas(value, digits);
    // 1999999 in "M" with one digit is "1.999999", cut to "1.9M", not rounded up to 2.
    return ClipFloatString(Double2String(value / size), digits) + std::string(unit);
}

std::string CommonHelper::ClipFloatString(const std::string& text, int digits) {
    // This also catches the "inf" and "nan" that printf writes; they come out empty.
    if (!IsDigit(text)) return "";
    const size_t point = std::min(text.find('.'), text.size());
    if (digits == 0) return text.substr(0, point);
    std::string decimals = point < text.size() ? text.substr(point + 1) : "";
    // One resize does both: "5" is filled to "50", "999999" is cut to "99".
    decimals.resize(static_cast<size_t>(digits), '0');
    return text.substr(0, point) + "." + decimals;
}

std::vector<std::string> CommonHelper::StringSplit(std::string_view text, std::string_view separator) {
    std::vector<std::string> parts;
    size_t start = 0;
    // An empty separator would be found at the same place for ever, so the text then stays one
    // part.
    for (size_t end; !separator.empty() && (end = text.find(separator, start)) != std::string_view::npos;) {
        parts.emplace_back(text.substr(start, end - start));
        start = end + separator.size();
    }
    // What follows the last separator is a part even when empty: "a,,b," gives "a", "", "b", "",
    // and an empty text gives one empty part.
    parts.emplace_back(text.substr(start));
    return parts;
}

std::string CommonHelper::StringReplace(std::string_view text, std::string_view from, std::string_view to) {
    const std::vector<std::string> parts = StringSplit(text, from);
    // The inserted text isn't searched again, so `to` may contain `from`.
    std::string result = parts.front();
    for (size_t i = 1; i < parts.size(); ++i)
        result.append(to).append(parts[i]);
    return result;
}

std::string CommonHelper::CutText(std::string_view utf8, size_t bytes) {
    if (utf8.size() <= bytes) return std::string(utf8);
    // Bytes of the form 10xxxxxx continue a character. "aé" has three bytes; cut at 2 it would
    // split the é, so the cut moves back to 1 and leaves "a".
    while (bytes > 0 && (utf8[bytes] & 0xC0) == 0x80)
        --bytes;
    return std::string(utf8.substr(0, bytes));
}

std::string CommonHelper::String2Hex(std::string_view bytes) {
    constexpr char kDigits[] = "0123456789ABCDEF";
    std::string result;
    for (const char c : bytes) {
        // A plain char may be negative, and the shift would then give an index before the table.
        const auto byte = static_cast<unsigned char>(c);
        result += {kDigits[byte >> 4], kDigits[byte & 15]};
    }
    return result;
}

}  // namespace Common
