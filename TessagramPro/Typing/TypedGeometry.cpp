#include "TessagramPro/Typing/TypedGeometry.h"

#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "Tessagramdb/External/TGToolWindow.h"

bool EditLengthPts(FernEdit& edit, TGPoint a, TGPoint b, TGPoint& result)
{
    double length = LineLength(a, b);
    const bool accepted = edit.EditLength(length);
    result = length == LineLength(a, b) ? b : RadialPt(a, edit.DirectionOf(a, b), length);
    return accepted;
}

bool EditAnglePts(FernEdit& edit, TGPoint a, TGPoint b, TGPoint& result)
{
    constexpr double kAnyLength = 100;
    const double offered = edit.DirectionOf(a, b);
    double angle = offered;
    const bool accepted = edit.EditAngle(angle);
    const bool isAsOffered = !accepted || (angle == offered && a != b);
    result = isAsOffered ? b : RadialPt(a, angle, a == b ? kAnyLength : LineLength(a, b));
    return accepted;
}

bool EditTwoPoints(FernEdit& edit, TGPoint a, TGPoint b, bool fromMiddle, TGPoint& result)
{
    const double halves = fromMiddle ? 2 : 1;
    const std::pair offered(LineLength(a, b) * halves, edit.DirectionOf(a, b));
    auto [length, angle] = offered;
    const bool accepted = edit.EditLengthAngle(length, angle);
    result = std::pair(length, angle) == offered ? b : RadialPt(a, angle, length / halves);
    return accepted;
}

bool EditTwoLinePoints(FernTwoPtEdit& edit, TGPoint a, TGPoint b, bool fromMiddle, TGPoint& result)
{
    const double halves = fromMiddle ? 2 : 1;
    const TGPoint offered = (b - a) * halves;
    TGPoint whole;
    const bool accepted = edit.EditTwoPtsDXDY({}, offered, whole);
    result = whole == offered ? b : a + whole / halves;
    return accepted;
}

bool EditLengthToEndPt(FernTwoPtEdit& edit, const TGObject& line, TGPoint& result)
{
    TGPoint a, b;
    line.GetLinePts(a, b);
    return edit.EditTwoPtsDXDY(a, b, result);
}

bool EditLine(FernEdit& edit, bool centred, const TGObject& line, TGObject& result)
{
    TGPoint a, b, end;
    line.GetLinePts(a, b);
    const TGPoint fixed = centred ? CDMidPt(a, b) : a;
    const bool accepted = EditTwoPoints(edit, fixed, b, centred, end);
    result = line.Copy();
    if (end != b)
        result.SetLinePts(centred ? fixed * 2 - end : a, end);
    return accepted;
}

namespace {

/// Where sizes without a sign lead from the anchor: 1 or -1 for each axis.
TGPoint SidesOf(TGPtr<TGDB> db, TGPoint toCorner, bool fromCentre, TGPoint typedWay)
{
    const TGToolWindow* const window = TGToolWindow::Of(db);
    const bool runsAsTyped = !fromCentre && window && window->entryBeganTyped();
    const TGPoint way = !runsAsTyped            ? toCorner
                        : typedWay != TGPoint() ? typedWay
                                                : TGPoint(1, GetDY(db, {}, {0, 1}));
    return {way.h > 0 ? 1. : -1., way.v > 0 ? 1. : -1.};
}

} // namespace

bool EditRectPts(FernEdit& edit, TGPoint anchor, TGPoint corner, bool fromCentre, TGPoint& first,
                 TGPoint& second, TGPoint typedWay)
{
    const double halves = fromCentre ? 2 : 1;
    const TGPoint sides = SidesOf(edit.DB(), corner - anchor, fromCentre, typedWay);
    const TGPoint offered = TGPoint() + (corner - anchor) * sides * halves; // never −0
    TGPoint size = offered;
    const bool accepted = edit.EditTwoLengths(size.h, size.v);
    if (size.h != offered.h)
        corner.h = anchor.h + sides.h * size.h / halves;
    if (size.v != offered.v)
        corner.v = anchor.v + sides.v * size.v / halves;
    first = fromCentre ? anchor * 2 - corner : anchor;
    second = corner;
    return accepted;
}

bool EditRectInfo(FernEdit& edit, TGPoint anchor, TGPoint corner, bool fromCentre, TGRect& result)
{
    TGPoint a, b;
    const bool accepted = EditRectPts(edit, anchor, corner, fromCentre, a, b);
    result = TGRect(a, b);
    return accepted;
}

bool EditRectInfoPlusAreaPerimeter(FernEdit& edit, TGPoint anchor, TGPoint corner, bool fromCentre,
                                   TGRect& result)
{
    const TGPoint size = (corner - anchor) * (fromCentre ? 2 : 1);
    edit.ShowAreaPerimeter(std::abs(size.h * size.v), 2 * (std::abs(size.h) + std::abs(size.v)));
    return EditRectInfo(edit, anchor, corner, fromCentre, result);
}
