/*
 * Collects the pointer's path as points spaced apart on the screen, and makes outlines that look
 * equally thin at any zoom.
 */
#include "Tessagram/Tools/Select/DrawnArea.h"

#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

void PointerStroke::Follow(const TGPoint& pointer, double step, double zoom)
{
    // The first point is always kept. At zoom 2, a distance of 3 counts as 6.
    if (mPoints.empty() || LineLength(mPoints.back(), pointer) * zoom > step)
        mPoints.push_back(pointer);
}

TGObject AreaOutline(const TGPolygonRef& area, double zoom)
{
    constexpr double kWidth = 0.75;
    TGObject outline(TGObjectType::poly);
    // The outline gets its own copy of the points.
    outline.SetPolygonRef(area.Copy());
    outline.SetLineWidth(kWidth / zoom);
    outline.SetPenColor(TGSharedResource<TGColor>(TGColor(TGUserDefaults::GuidelineColor())));
    outline.SetFillPattern(kNonePat());
    outline.Deselect();
    return outline;
}
