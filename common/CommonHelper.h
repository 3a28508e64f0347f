#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Common {

// Texts from numbers and back, amounts for coin displays, and splitting.
class CommonHelper {
  public:
    static std::string Int2String(int value);
    static std::string Double2String(double value);  // six decimals
    static int String2Int(const std::string& text);  // 0 when it is no number
    static double String2Double(const std::string& text);
    static float String2Float(const std::string& text);
    static bool IsDigit(std::string_view text);  // "-12.5"

    static std::string FormatWithCommas(double value, int digits);  // "1,234,567.89"
    static std::string AmountText(double value);       // the same with cents only where there are any
    static std::string WholeAmountText(double value);  // cut to whole coins
    // As machines and bonus games write them, without commas: "1234567"; "12.50" where there are cents, cut
    // off behind them.
    static std::string DigitsText(double value);
    static std::string WholeDigitsText(double value);
    // In units of "K", "M" or "B", cut off; any other unit leaves the value whole.
    static std::string AmountWithDigit(double value, std::string_view unit, int digits);
    static double unitSize(std::string_view unit);  // 0 for any other
    // Cut or filled to so many decimals.
    static std::string ClipFloatString(const std::string& text, int digits);

    static std::vector<std::string> StringSplit(std::string_view text, std::string_view separator);
    static std::string StringReplace(std::string_view text, std::string_view from, std::string_view to);
    static std::string CutText(std::string_view utf8, size_t bytes);  // the whole characters that fit
    static std::string String2Hex(std::string_view bytes);
};

}  // namespace Common
