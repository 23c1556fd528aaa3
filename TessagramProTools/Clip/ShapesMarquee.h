#pragma once

#include "TessagramPro/Tools/Rectangles/RectDraw.h"
#include "TessagramPro/Tools/Strokes/CaughtObjects.h"
#include "TessagramProTools/Clip/ClippedAreas.h"

/// A marquee round shapes, which stay as they are. What is made of them shows at once, and comes at the end.
class ShapesMarquee : public RectSelectDraw
{
public:
    using RectSelectDraw::RectSelectDraw;

protected:
    /// Asked anew whenever the marquee holds others.
    virtual std::vector<TGObject> ResultOf(const CaughtObjects& shapes) const = 0;
    /// The look of such results.
    static TGObject FilledOutline(const TGSharedResource<TGColor>& color);

    void DrawOurObject() override;
    void PlaceOurObject(bool unselected) override;

private:
    const std::vector<TGObject>& Result();

    CaughtObjects mShapes;
    std::vector<TGObject> mResult;
};
