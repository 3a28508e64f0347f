/*
 * Pads a text with zeros to whole blocks and remembers in fill_ how many were added, so that the
 * value can be read back without them.
 */
#include "common/spare/Values.h"

#include <algorithm>
#include <stdexcept>

namespace Common {

std::string ValueString::AlignTo(unsigned block) const {
    if (block == 0) return {};
    std::string aligned = text_;
    // Rounds up: with blocks of 16, 5 signs become 16 and 17 become 32; 16 or none stay as they
    // are.
    aligned.resize((text_.size() + block - 1) / block * block, '0');
    return aligned;
}

std::string ValueString::UnAlignTo(unsigned signs) const {
    return text_.substr(0, text_.size() - std::min<size_t>(signs, text_.size()));
}

void ValueString::LocalAligin(unsigned block) {
    const std::string aligned = AlignTo(block);
    if (aligned.size() <= text_.size()) return;
    fill_ = aligned.size() - text_.size();
    text_ = aligned;
}

void ValueString::LocalUnAligin() {
    text_.resize(text_.size() - fill_);
    fill_ = 0;
}

std::string ValueString::dataOf(Type type, const char* name) const {
    if (type_ != type) throw std::runtime_error("storage data is not " + std::string(name) + " type");
    return text_.substr(0, text_.size() - fill_);
}

}  // namespace Common
