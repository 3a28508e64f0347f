#pragma once

#include <string>
#include <string_view>

#include "Paint.h"

namespace sample {

struct Drawing {
    std::string_view name;
    void (*draw)(cairo_t* cairo);
};

// Signs that the set of emojis lacks or shows as something else, drawn in its manner: "•galleon". They are
// written wherever an emoji may stand. Null when nothing has that name.
Picture drawnSign(const std::string& name);

}  // namespace sample
