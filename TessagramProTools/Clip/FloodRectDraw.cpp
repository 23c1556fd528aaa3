/*
 * Collects the closed outlines among the caught shapes into one polygon, resolves their overlaps,
 * and turns each remaining contour into a filled object. The marquee base class supplies the
 * shapes and previews and places what comes back.
 */
#include "TessagramProTools/Clip/FloodRectDraw.h"

#include "TessagramPro/Operations/PolygonObjects.h"
#include "Tessagramdb/Attributes/TGColor.h"

namespace {

// One shared edge is enough, and the comparison is exact: with the left side of the frame at 10,
// an area starting at 10 is left out, while one starting at 11 can stay.
bool TouchesFrame(const TGRect& area, const TGRect& frame)
{
    return area.left == frame.left || area.top == frame.top || area.right == frame.right ||
           area.bottom == frame.bottom;
}

} // namespace

std::vector<TGObject> FloodRectDraw::ResultOf(const CaughtObjects& shapes) const
{
    T_clip_polygon outlines;
    for (const TGObjectSpec& shape : shapes)
        if (const TGPolygonRef outline = OutlineOf(*shape); outline.KindOfClosed(0.5))
            outlines.AddContour(outline);

    const T_clip_polygon enclosed = outlines.Clip({}, TPolyOp::Union);
    std::vector<TGObject> areas;
    for (const T_contour& contour : enclosed.Contours()) {
        if (TouchesFrame(contour.Bounds(), ourObject.Bounds()))
            continue;
        TGObject& area = areas.emplace_back(ClosedPolygon(contour.vertices));
        area.SetAttributeRef(FilledOutline(contour.isHole ? kGreenColor() : kRedColor()).AttributeRef());
    }
    return areas;
}
