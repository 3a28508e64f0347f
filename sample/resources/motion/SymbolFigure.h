#pragma once

#include "Atlas.h"
#include "SymbolPictures.h"

namespace sample {

// The skeleton of a symbol. In its first frame it looks like the symbol's picture, which it replaces on the
// reels.
Figure symbolFigure(Atlas& atlas, const Theme& theme, const Symbol& symbol);

}  // namespace sample
