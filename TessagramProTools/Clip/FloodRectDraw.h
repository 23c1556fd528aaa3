// Nothing in the program calls this.

#pragma once

#include "TessagramProTools/Clip/ShapesMarquee.h"

/// Fills what the closed shapes in the marquee enclose, red where it lies within one, and green where a shape
/// lies within another. What touches the marquee is left out.
class FloodRectDraw : public ShapesMarquee
{
public:
    using ShapesMarquee::ShapesMarquee;

private:
    std::vector<TGObject> ResultOf(const CaughtObjects& shapes) const override;
};
