#pragma once

#include "engine/Node.h"

// A row of dots that says which of several pages is shown; nothing for a single one.
class PageDots : public engine::Node {
  public:
    explicit PageDots(float gap) : gap_(gap) {}
    void show(size_t pages, size_t current);

  private:
    float gap_;
};
