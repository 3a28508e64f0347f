#pragma once

#include "presentation/SpineAnimations.h"

// Figures for whoever puts them on stage himself and remembers them himself.
namespace SpineHelper {

// Its width and its height have a scale each.
inline skeleton::SkeletonAnimation* createSpine(const SpineSpec& spec, engine::Vec2 scale) {
    skeleton::SkeletonAnimation* figure = makeFigure(spec);
    if (figure) figure->setScale(scale.x, scale.y);
    return figure;
}

}  // namespace SpineHelper
