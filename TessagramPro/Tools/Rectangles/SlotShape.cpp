#include "TessagramPro/Tools/Rectangles/SlotShape.h"

#include "TessagramPro/Geometry/BezierPoints.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Geometry/ObjectAngles.h"
#include "TessagramPro/Operations/BezierShapes.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/StoreObjects.h"

using T = TGObjectType;

namespace {

/// Adds the side on the left of the direction from one end to the other, and the semicircle at its end.
void AppendHalf(TGPoint from, TGPoint to, double radius, const TGObjectList& parts)
{
    const double across = GetAngle(from, to) + 90;
    TGObject side = NewObjectWithoutArrows(T::line);
    side.SetLinePts(RadialPt(from, across, radius), RadialPt(to, across, radius));
    SelectAppendObj(side, parts);
    TGObject end = NewObjectWithoutArrows(T::arc);
    SetArcSangArcAngRectR(Zeroto360(90 - across), 180, SetSquareRect(to, radius), end);
    SelectAppendObj(end, parts);
}

} // namespace

TGObject SlotShape(TGPoint start, TGPoint end, double radius)
{
    const TGObject slot(T::grp);
    AppendHalf(start, end, radius, slot.GroupList());
    AppendHalf(end, start, radius, slot.GroupList());
    return slot;
}

TGObject SlotToBez(const TGObject& slot)
{
    const TGObjectList parts = slot.GroupList();
    const TGPoint first = parts[0].Line().p1;
    TGObject path;
    StartBez(path, first, first);
    for (const long side : {0, 2}) {
        StraightBezSegment(path, parts[side].Line().p2);
        TGObject end;
        CurveToBezier(parts[side + 1], end);
        AppendBezSegments(end, path);
    }
    // Due to rounding, the last semicircle doesn't end exactly at the start.
    path.PolygonRef().SetPoint(int(path.PolygonRef().size()) - 1, first);
    FinishBez(path, true);
    SetAttrLike(parts[1], path); // parts[0] is a line, which has no fill
    return path;
}
