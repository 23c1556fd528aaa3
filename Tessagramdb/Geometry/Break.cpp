/*
 * Cuts a stretch out of a line, arc, oval or path and builds new objects from what is left.
 * BreakObject chooses the function by the kind of object. That function finds where the two points
 * fall on the outline, works out which stretch stays, and hands it to a Pieces object, whose
 * Take() yields the results. The cuts are points on a line, angles on arcs and ovals, and t values
 * on paths.
 */
#include "Tessagramdb/Geometry/Break.h"

#include "QuorCommon/TGAngles.h"
#include "QuorCommon/TGLog.h"
#include "QuorCommon/Turns.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Geometry/ArcSpan.h"
#include "Tessagramdb/Geometry/Perpendiculars.h"
#include "Tessagramdb/Geometry/Pieces.h"
#include "Tessagramdb/Object/ObjectFunctions.h"

using T = TGObjectType;

namespace {

constexpr double kSnapsToLowEndWithin = DegToRad(0.5);

double AngleOfFoot(const TGObject& arc, TGPoint point)
{
    double angle;
    NewAngleBreak(arc, angle, arc.UnRtRect(), point);
    return angle;
}

TGObjectList Remains(TGPtr<TGDB> db, const TGObjectSpec& object, TGPoint p1, TGPoint p2, bool otherStretch)
{
    if (object->WhatObjInSet(T::line))
        return BreakLine(db, object, p1, p2);
    if (object->WhatObjInSet(T::rect, T::rtRect, T::rrect, T::poly, T::smooth, T::bez, T::kPath))
        return BreakPathObj(db, object, p1, p2, otherStretch);
    if (object->WhatObjInSet(T::arc, T::rtArc))
        return BreakArc(db, object, p1, p2);
    if (object->WhatObjInSet(T::oval, T::rOval))
        return BreakOval(db, object, p1, p2, otherStretch);
    TGLogError("Object type not handled.");
    return {};
}

} // namespace

TGObjectList BreakObject(TGPtr<TGDB> db, TGObjectSpec object, TGPoint p1, TGPoint p2, bool otherStretch)
{
    const TGObjectList remains = Remains(db, object, p1, p2, otherStretch);
    for (TGObject& piece : remains)
        KeepOuterHeads(object, piece);
    return remains;
}

TGObjectList BreakLine(TGPtr<TGDB> db, TGObjectSpec object, TGPoint p1, TGPoint p2)
{
    const TGLine line = object->Line();
    TGPoint first = line.NearestPt(p1);
    TGPoint second = line.NearestPt(p2);
    // The pieces below rely on `first` being the cut nearer to line.p1. On a line from 0 to 10
    // with points at 7 and 3, the cuts are swapped, and 0 to 3 and 7 to 10 remain.
    if ((second - first).Dot(line.Delta()) < 0)
        std::swap(first, second);

    Pieces pieces(object);
    pieces.AddLine(line.p1, first);
    pieces.AddLine(second, line.p2);
    std::vector<TGObject> lines = pieces.Take();
    std::erase_if(lines, [&db](const TGObject& piece) { return EmptyObject(piece, db->Zoom()); });
    return {db, lines};
}

TGObjectList BreakArc(TGPtr<TGDB> db, TGObjectSpec arc, TGPoint p1, TGPoint p2)
{
    const ArcSpan span(arc);
    double first = span.Position(AngleOfFoot(arc, p1));
    if (first < kSnapsToLowEndWithin)
        first = 0;
    // Equal points share the snapped value. Otherwise, a split at 0.3° would give 0 and 0.3°, and
    // the sliver between them would be removed.
    const double second = p2 == p1 ? first : span.Position(AngleOfFoot(arc, p2));
    auto [from, to] = std::minmax({first, second});
    // On a full circle, a point where the ends meet counts as the end that is nearer to the other point.
    if (span.length > kFullTurn - kSnapsToLowEndWithin && from < kSnapsToLowEndWithin && to > kPi)
        from = std::exchange(to, span.length);

    // On a full circle cut at 0 and 350°, `from` is now 350° and `to` is 360°, so the first
    // stretch keeps 350° and the second has no length.
    Pieces pieces(arc);
    pieces.AddStretchOfArc(0, from);
    pieces.AddStretchOfArc(to, span.length);
    std::vector<TGObject> parts = pieces.Take();
    if (parts.size() == 2 && arc->Hatch() && !arc->FillPattern() &&
        (from < to || !CanFillAlone(arc, parts))) // the halves of a disc have a hatch of their own
        KeepGround(arc, parts);
    return {db, parts};
}

TGObjectList BreakOval(TGPtr<TGDB> db, TGObjectSpec oval, TGPoint p1, TGPoint p2, bool otherStretch)
{
    const double start = AngleOfFoot(oval, p1);
    double sweep = AngleOfFoot(oval, p2) - start;
    PinAngleToPeriod(sweep, kPi);
    if (!otherStretch)
        PinAngleRadians(sweep);

    // The sweep is that of the arc that stays. For feet at 30° and 100°, `otherStretch` keeps the
    // 70° between them; otherwise, the long way around stays.
    Pieces pieces(oval);
    pieces.AddArc(start, sweep);
    const TGObjectList remains(db, pieces.Take());
    for (TGObject& arc : remains)
        arc.Deselect();
    return remains;
}

TGObjectList BreakPathObj(TGPtr<TGDB> db, TGObjectSpec object, TGPoint p1, TGPoint p2, bool otherStretch)
{
    std::vector<TGPath> outlines = OutlinesOf(object);
    if (outlines.empty())
        return {};
    const TGPath path = TakeNearest(outlines, p1);

    // Removes the part from `from` to `to`; if `from` is larger, the part that runs across the ends of the
    // path.
    double from = path.FindTValue(p2), to = path.FindTValue(p1);
    // On a closed path, t wraps around at 1: from 0.9 to 0.2 is a stretch of 0.3 and is not the
    // wrong way, but from 0.2 to 0.9 is 0.7 and is.
    const bool wrongWay = path.Closed() ? ReducePeriod(to - from, 0, 1) > 0.5 : from > to;
    if (wrongWay != otherStretch)
        std::swap(from, to);

    Pieces pieces(object);
    for (const TGPath& remains : BreakPath(path, from, to))
        pieces.AddPath(remains);
    pieces.AddUntouched(outlines);
    std::vector<TGObject> parts = pieces.Take();
    if (parts.size() == 2 && !path.Closed() && (IsColored(object) || object->LiveArea()) &&
        !CanFillAlone(object, parts))
        KeepGround(object, parts);
    return {db, parts};
}

std::list<TGPath> BreakPath(const TGPath& path, double from, double to)
{
    // The list has two elements from the start, so that front() and back() are different paths for
    // RemoveTRange to fill.
    std::list<TGPath> paths(2);
    path.RemoveTRange(from, to, paths.front(), paths.back());
    return paths;
}

void BreakPath(const TGPath& path, double from, double to, std::list<TGPath>& paths)
{
    paths.splice(paths.end(), BreakPath(path, from, to));
}

void NewAngleBreak(const TGObject& arc, double& angle, TGRect ellipse, TGPoint& point)
{
    FindPerpendicularArcPt(point, point, ellipse, arc.RotationAngle());
    GetArcAngle(point, ellipse, arc.RotationAngle(), angle);
}

void SetAngleRadians(double oldAngle, double newAngle, double& end, double& start, TGObject& arc)
{
    double change = newAngle - oldAngle;
    PinAngleToPeriod(change, kPi);
    double sweep = end + change - start;
    if (change != 0)
        PinAngleToPeriod(sweep, kFullTurn);
    // The sweep is taken before the start is changed, and the end is set again afterwards. A start
    // of -90° with an end of 0 becomes 270° and 360°, still a sweep of 90°.
    MakeAnglePositive(start);
    end = start + sweep;
    arc.SetStartAngle(start);
    arc.SetArcAngle(sweep);
}
