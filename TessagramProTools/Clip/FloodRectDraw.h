// Nothing in the program calls this.

#pragma once

#include "TessagramProTools/Clip/ShapesMarquee.h"

/// Fills the areas that the closed shapes in the marquee enclose: red, and green where a shape is inside
/// another one. Leaves out what touches the marquee.
class FloodRectDraw : public ShapesMarquee
{
public:
    using ShapesMarquee::ShapesMarquee;

private:
    std::vector<TGObject> ResultOf(const CaughtObjects& shapes) const override;
};
