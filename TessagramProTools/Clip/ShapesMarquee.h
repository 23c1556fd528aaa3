#pragma once

#include "TessagramPro/Tools/Rectangles/RectDraw.h"
#include "TessagramProTools/Clip/ClippedAreas.h"

/// A marquee round shapes, which stay as they are. What is made of them shows at once, and comes at the end.
class ShapesMarquee : public RectSelectDraw
{
public:
    using RectSelectDraw::RectSelectDraw;

protected:
    /// Asked anew whenever the marquee holds others.
    virtual std::vector<TGObject> ResultOf(const std::vector<TGObjectSpec>& shapes) const = 0;
    /// The look of such results.
    static TGObject FilledOutline(const TGSharedResource<TGColor>& color);

    void DrawOurObject() override;
    void PlaceOurObject(bool unselected) override;

private:
    std::vector<TGObjectSpec> ShapesInside() const;
    const std::vector<TGObject>& Result();

    std::vector<TGObjectSpec> mShapes;
    std::vector<TGObject> mResult;
};
