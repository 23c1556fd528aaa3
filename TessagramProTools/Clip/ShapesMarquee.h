#pragma once

#include "TessagramPro/Tools/Rectangles/RectDraw.h"
#include "TessagramPro/Tools/Strokes/CaughtObjects.h"
#include "TessagramProTools/Clip/ClippedAreas.h"

/// A marquee that creates objects from the shapes inside it, which stay unchanged. The result is previewed
/// while dragging and placed on release.
class ShapesMarquee : public RectSelectDraw
{
public:
    using RectSelectDraw::RectSelectDraw;

protected:
    /// Called whenever the marquee contains other shapes.
    virtual std::vector<TGObject> ResultOf(const CaughtObjects& shapes) const = 0;
    /// Returns an object with the usual look of such results.
    static TGObject FilledOutline(const TGSharedResource<TGColor>& color);

    void DrawOurObject() override;
    void PlaceOurObject(bool unselected) override;

private:
    const std::vector<TGObject>& Result();

    CaughtObjects mShapes;
    std::vector<TGObject> mResult;
};
