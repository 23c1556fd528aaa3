#include "Tessagramdb/Geometry/Perpendiculars.h"

#include "BMUtilities/SystemExtensions.h"
#include "QuorCommon/TGAngles.h"
#include "QuorCommon/Turns.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Geometry/NearestEdges.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Selection/PickedShape.h"
#include "Tessagramdb/Selection/TGPicking.h"
#include "Tessagramdb/Snap/TGSnapState.h"

using T = TGObjectType;

namespace {

/// For an unrotated ellipse around (0, 0).
TGPoint NearestOnEllipse(const TGPoint& p, double rh, double rv)
{
    if (rh == rv)
        return p.Null() ? TGPoint(rh, 0) : p.Normalized() * rh;

    // The nearest point lies in the quadrant of p. Along that quadrant, the distance first falls and then
    // rises.
    const double h = std::abs(p.h), v = std::abs(p.v);
    double low = 0, high = kQuarterTurn;
    for (int bit = 0; bit < std::numeric_limits<double>::digits; ++bit) {
        const double middle = (low + high) / 2, sine = std::sin(middle), cosine = std::cos(middle);
        const bool falls = (rv * rv - rh * rh) * sine * cosine + rh * h * sine - rv * v * cosine < 0;
        (falls ? low : high) = middle;
    }
    return {std::copysign(rh * std::cos(low), p.h), std::copysign(rv * std::sin(low), p.v)};
}

TGObject LineAlong(const std::optional<TGLine>& edge)
{
    if (!edge)
        return {};
    TGObject line(T::line);
    line.SetLine(*edge);
    return line;
}

TGObject PerpendicularBase(const TGObject& shape, const TGPoint& point)
{
    if (shape.WhatObjInSet(T::line, T::dimLine, T::arc, T::rtArc, T::dimArc, T::oval, T::rOval, T::guideLine))
        return shape;
    if (shape.WhatObjInSet(T::smooth, T::bez))
        return LineAlong(NearestStraightEdge(point, ObjectToPoly(shape, TGUserDefaults::PolyError())));
    return LineAlong(NearestStraightEdge(point, shape));
}

} // namespace

void PerpendicularToLine(TGPoint start, TGPoint end, TGPoint& p, TGPoint& foot, bool clamp)
{
    const TGPoint free = p, onLine = PerpendicularPt(start, end, free);
    const bool misses = (onLine - start).Dot(onLine - end) > 0;
    if (!clamp || !misses) {
        foot = onLine;
        return;
    }
    foot = LineLength(onLine, start) < LineLength(onLine, end) ? start : end;
    p = foot + (free - onLine);
}

void FindPerpendicularArcPt(TGPoint& foot, TGPoint p, TGRect ellipse, double rotation)
{
    TGPoint offset = p - ellipse.MidPt();
    offset.Rotate(-rotation);
    offset = NearestOnEllipse(offset, std::abs(ellipse.Width()) / 2, std::abs(ellipse.Height()) / 2);
    offset.Rotate(rotation);
    foot = ellipse.MidPt() + offset;
}

void PerpendicularToOval(TGPoint p, TGRect ellipse, TGPoint& foot)
{
    FindPerpendicularArcPt(foot, p, ellipse, 0);
}

void PerpendicularToRtOval(TGPoint p, const TGObject& oval, TGPoint& foot)
{
    FindPerpendicularArcPt(foot, p, oval.UnRtRect(), oval.RotationAngle());
}

void PerpendicularToArc(TGPoint& p, TGRect ellipse, double start, double sweep, TGPoint& foot, bool clamp)
{
    PerpendicularToOval(p, ellipse, foot);
    if (!clamp || InArcBounds(ellipse, start, sweep, foot))
        return;
    const TGPoint first = GetArcPt(ellipse, start - kQuarterTurn, 0);
    const TGPoint last = GetArcPt(ellipse, start + sweep - kQuarterTurn, 0);
    foot = LineLength(foot, first) < LineLength(foot, last) ? first : last;
    const TGPoint centre = ellipse.MidPt();
    p = centre + (foot - centre).Normalized() * LineLength(centre, p);
}

void PerpendicularToRtArc(TGPoint& p, const TGObject& arc, TGPoint& foot, bool clamp)
{
    const TGRect ellipse = arc.UnRtRect();
    TGPoint upright = p;
    CalcUnRotArcPt(upright, ellipse, arc.RotationAngle());
    TGPoint moved = upright;
    PerpendicularToArc(moved, ellipse, arc.StartAngle(), arc.ArcAngle(), foot, clamp);
    foot.Rotate(arc.RotationAngle(), ellipse.MidPt());
    if (moved == upright)
        return;
    p = moved;
    p.Rotate(arc.RotationAngle(), ellipse.MidPt());
}

void MakePerpendicular(TGPoint& foot, TGPoint& p, const TGObject& object)
{
    const bool clamp = !BMU::KeyIsDown(BMU::kShiftKey);
    switch (object.ObjectType()) {
    case T::line:
    case T::dimLine:
    case T::guideLine:
        return PerpendicularToLine(object.Line().p1, object.Line().p2, p, foot, clamp);
    case T::rtArc:
        return PerpendicularToRtArc(p, object, foot, true);
    case T::arc:
    case T::dimArc:
        return PerpendicularToArc(p, object.UnRtRect(), object.StartAngle(), object.ArcAngle(), foot, clamp);
    case T::oval:
        return PerpendicularToOval(p, object.Bounds(), foot);
    case T::rOval:
        return PerpendicularToRtOval(p, object, foot);
    default:
        return;
    }
}

bool PickPerpendicularObj(TGPtr<TGDB> db, TGPoint point, TGObject& out)
{
    out = TGObject();
    if (!TestSnap(TGSnapType::perpendicular))
        return false;
    TGObjectSpec guide;
    const bool onGuide = db->GuidelinesVisible() && PickObjList(db, point, db->GuideLineList(), guide);
    out = PerpendicularBase(onGuide ? PickedShape(db, guide) : PickShapeToSnapTo(db, point), point);
    return out.NotEmptyObject();
}
