#pragma once

#include <locale>
#include <string>
#include <utility>

#include "common/CommonHelper.h"
#include "common/spare/Conversions.h"

namespace Common {

// For streams that write "1,234,567.5".
class comma_numpunct : public std::numpunct<char> {
  protected:
    char do_thousands_sep() const override { return ','; }
    std::string do_grouping() const override { return "\3"; }
};

// A value held as text and filled up to whole blocks, as ciphers want it. It reads as the type that it was
// made of.
class ValueString {
  public:
    ValueString() = default;
    ValueString(int value, int align) : ValueString(Int, CommonHelper::Int2String(value), align) {}
    ValueString(double value, int align, int digits = 5)
        : ValueString(Double, CommonHelper::ClipFloatString(CommonHelper::Double2String(value), digits),
                      align) {}
    ValueString(float value, int align, int digits = 5)
        : ValueString(Float, CommonHelper::ClipFloatString(Float2String(value), digits), align) {}
    ValueString(bool value, int align) : ValueString(Bool, value ? "11111111" : "00000000", align) {}
    ValueString(std::string value, int align) : ValueString(String, std::move(value), align) {}

    const std::string& text() const { return text_; }
    std::string AlignTo(unsigned block) const;    // with zeros; empty for no block at all
    std::string UnAlignTo(unsigned signs) const;  // without so many at its end
    void LocalAligin(unsigned block);
    void LocalUnAligin();

    // They throw std::runtime_error when it was made of something else.
    int GetIntData() const { return CommonHelper::String2Int(dataOf(Int, "int")); }
    float GetFloatData() const { return CommonHelper::String2Float(dataOf(Float, "float")); }
    double GetDoubleData() const { return CommonHelper::String2Double(dataOf(Double, "double")); }
    bool GetBoolData() const { return String2Bool(dataOf(Bool, "bool")); }
    std::string GetStringData() const { return dataOf(String, "string"); }

  private:
    enum Type { None, Int, Float, Double, Bool, String };
    ValueString(Type type, std::string text, int align) : type_(type), text_(std::move(text)) {
        LocalAligin(static_cast<unsigned>(align));
    }
    std::string dataOf(Type type, const char* name) const;

    Type type_ = None;
    std::string text_;
    size_t fill_ = 0;  // signs at the end that don't belong to the value
};

}  // namespace Common
