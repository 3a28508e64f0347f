#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace Common {

std::string Long2String(int64_t value);
std::string Float2String(float value);         // six decimals
std::string Bool2String(bool value);           // "1" or "0"
int64_t String2Long(const std::string& text);  // 0 when it is no number
bool String2Bool(std::string_view text);       // digits only, and not zero

// As CommonHelper::AmountWithDigit, but rounded, and with commas.
std::string AmountFormatWithDigit(double value, std::string_view unit, int digits);
std::string ClipIntString(const std::string& text, int width);  // "12.00" for 12 and 5
std::string String2Upper(std::string text);
std::wstring String2WString(std::string_view utf8);
bool MD5StringVerify(const std::string& a, const std::string& b);  // whatever the case of their letters
int GenBufferSize(int size, int block);                            // rounded up to whole blocks

}  // namespace Common
