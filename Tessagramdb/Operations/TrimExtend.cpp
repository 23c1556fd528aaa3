/*
 * Trims, extends or cuts a line or a circular arc at its intersection with a boundary. A Trim is
 * built from the picks and objects, which settles the boundary and the mode; Valid has to be asked
 * before Apply, which dereferences both objects. Apply finds the intersection, and the helpers for
 * lines and arcs decide which end moves. TrimExtendObjects runs this on the drawing, while
 * GetTrimExtendPts runs it on copies to learn which ends would move. Only ExtendLineWithUndo opens
 * an undo step itself.
 */
#include "Tessagramdb/Operations/TrimExtend.h"

#include "QuorCommon/ArcFunctions.h"
#include "QuorCommon/TGAngles.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Geometry/ArcSpan.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/Intersections.h"
#include "Tessagramdb/Geometry/NearestEdges.h"
#include "Tessagramdb/Geometry/Pieces.h"
#include "Tessagramdb/Lists/TGUndoListChanges.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/StoreObjects.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Selection/TGPicking.h"

#include <algorithm>
#include <optional>

using T = TGObjectType;

namespace {

constexpr double kShortestLine = 0.0072;
constexpr double kSmallestTrimmedSweep = DegToRad(0.25);
constexpr double kUnmovedWithin = 1e-10;

/// The values of the preference TrimOptions.
enum class TrimMode { object, both, cut };

// Lines. The point is always on the infinite line.

bool Reaches(const TGLine& line, const TGPoint& point)
{
    // A box test is enough only because of that: for a line from (0, 0) to (10, 10), it would also
    // accept (2, 8), which is not on the line.
    return InFptBounds(line.p1, line.p2, point, kCoincidence);
}

bool StartIsNearer(const TGLine& line, const TGPoint& point)
{
    return LineLength(line.p1, point) < LineLength(line.p2, point);
}

/// Moves the nearer end to the point, and keeps the direction of the line.
void MoveNearerEnd(TGObject& object, const TGPoint& point)
{
    TGLine line = object.Line();
    (StartIsNearer(line, point) ? line.p1 : line.p2) = point;
    object.SetLine(line, kShortestLine);
}

/// Trims the line to the side of the pick. If the line doesn't reach the intersection, extends it.
void TrimLineObj(TGObject& object, const TGPoint& crossing, const TGPoint& pick)
{
    const TGLine line = object.Line();
    // A crossing at an end leaves nothing to trim, so that end just moves there. Otherwise the
    // sign of the product picks the side: on a line from 0 to 10 with the crossing at 4, a pick at
    // 7 gives 3 * 10 = 30 and keeps 4 to 10, and a pick at 2 gives -20 and keeps 0 to 4.
    if (!Reaches(line, crossing) || SamePoint(crossing, line.p1) || SamePoint(crossing, line.p2))
        MoveNearerEnd(object, crossing);
    else if ((pick - crossing).Dot(line.Delta()) >= 0)
        object.SetLine({crossing, line.p2});
    else
        object.SetLine({line.p1, crossing});
}

/// Cuts the line in two and appends the first half to the list. If the line doesn't reach the point, extends
/// it.
void CutLine(const TGObjectSpec& object, const TGPoint& point)
{
    const TGLine line = object->Line();
    if (!Reaches(line, point) || SamePoint(point, line.p1) || SamePoint(point, line.p2))
        return MoveNearerEnd(object, point);
    // Copied before the line is shortened, since the heads of both halves are derived from the
    // whole line.
    const TGObject whole = object->Copy();
    object->SetLine({point, line.p2});
    KeepOuterHeads(whole, object);
    TGObject firstHalf(T::line);
    firstHalf.SetLine({point, line.p1});
    AddObjectAdoptingAttributesOfSpec(firstHalf, object, true);
    TGObject& added = object.List().LastObject();
    TakeOuterHeads({&whole}, added);
    added.SetLocked(whole.Locked());
}

// Arcs. The angle is that of the intersection.

bool ArcSideOnePicked(const TGObject& arc, double angle, const TGPoint& pick)
{
    const ArcSpan span(arc);
    return span.Position(ArcAngleOf(arc, pick)) <= span.Position(angle);
}

/// Sets the ends of the arc, and keeps its direction. Does nothing if almost nothing of the arc would remain.
void SetArcEnds(TGObject& arc, double start, double end)
{
    // A negative arc runs backwards, so the turn is measured from end to start and negated: start
    // 60 and end 0 give -60 degrees.
    const double sweep = arc.ArcAngle() < 0 ? -TurnBetween(end, start) : TurnBetween(start, end);
    // In degrees, a sweep of 0.2 is refused for an arc of 90. An arc of only 0.1 has its own sweep
    // as the limit, so it can still be extended.
    if (std::abs(sweep) <= std::min(kSmallestTrimmedSweep, std::abs(arc.ArcAngle())))
        return;
    arc.SetStartAngle(start);
    arc.SetArcAngle(sweep);
}

void EndAngleToX(TGObject& arc, double angle)
{
    SetArcEnds(arc, arc.StartAngle(), angle);
}

void StartAngleToX(TGObject& arc, double angle)
{
    SetArcEnds(arc, angle, arc.StartAngle() + arc.ArcAngle());
}

/// Whether the end of the arc must move to the intersection, and not its start.
bool EndMoves(const TGObject& arc, double angle, const TGPoint& pick)
{
    // The picked side remains. For an arc from 0 to 90 degrees with the intersection at 60 and a
    // pick at 20, the end moves and 0 to 60 is left. If the arc runs from 90 down to 0, the same
    // pick is on the side of its end, so the start moves to 60.
    if (ArcSpan(arc).Holds(angle))
        return ArcSideOnePicked(arc, angle, pick) == (arc.ArcAngle() > 0);
    // The intersection is off the arc, so the end nearer to the pick moves there. At equal
    // distance, it is the one at the end angle.
    TGPoint start, end;
    arc.GetArcPoints(start, end);
    return LineLength(pick, end) <= LineLength(pick, start);
}

// Boundaries

bool IsCircular(const TGObject& object)
{
    // An ellipse fails this test, and since it has no straight edge either, it can't serve as a
    // boundary.
    return object.WhatObjInSet(T::arc, T::oval) && IsTrueCircle(object.UnRtRect());
}

std::vector<TGPoint> LineCircleCrossings(const TGLine& line, const TGRect& circle)
{
    std::vector<TGPoint> points(2);
    points.resize(line.p1 == line.p2 ? 0
                                     : LineXCircle(circle, line.p1, line.p2, points[0], points[1], false));
    return points;
}

bool ToolIs(const TGToolID& id)
{
    const TGPickboardItemRef tool = CurrentTool();
    return tool && tool->ToolID() == id;
}

/// One use of the trim tool. Doesn't repaint, so that it can also work on temporary copies.
struct Trim
{
    Trim(TGPtr<TGDB> db, const TGPoint& objectPick, const TGPoint& boundaryPick, const TGObjectSpec& object,
         const TGObjectSpec& picked, const TGObjectSpec& inner)
        : db(db), objectPick(objectPick), boundaryPick(boundaryPick), object(object), boundary(picked)
    {
        if (!picked.Valid())
            return;
        // For a group, the given member is the boundary and the mode stays `object`, so members
        // are not changed. The mode also stays `object` for guide lines and with other tools.
        if (picked->WhatObjInSet(T::grp, T::xtnlGrp))
            boundary = inner;
        else if (ToolIs(trimExtendLineToolID) && picked->ObjectType() != T::guideLine)
            mode = TrimMode(TGUserDefaults::TrimOptions());
    }

    bool Valid() const { return object.Valid() && boundary.Valid(); }

    bool Apply() const
    {
        if (ToolIs(trimExtendArcToolID))
            return object->ObjectType() == T::arc && IsCircular(object) && TrimExtendArc();
        // The cast of the preference can give a mode outside the enumeration, which must not reach
        // the trimming.
        if (object->ObjectType() != T::line || mode < TrimMode::object || mode > TrimMode::cut)
            return false;
        return IsCircular(boundary) ? TrimExtendLineCircle() : TrimExtendLineLine();
    }

    /// The line itself, or the edge of a rectangle or polygon that was picked.
    std::optional<TGLine> StraightBoundary() const
    {
        if (boundary->WhatObjInSet(T::line, T::guideLine))
            return boundary->Line();
        if (!boundary->WhatObjInSet(T::rect, T::rtRect, T::poly))
            return {};
        // The nearest edge can still be far from the pick, so it only counts within the aperture.
        const std::optional<TGLine> edge = NearestStraightEdge(boundaryPick, boundary);
        return edge && edge->HitTest(boundaryPick, PickAperture(db, boundary)) ? edge : std::nullopt;
    }

    TGPoint Chosen(const std::vector<TGPoint>& crossings) const
    {
        // Needs at least one point. If there is only one, front and back are the same.
        return StartIsNearer({crossings.front(), crossings.back()}, boundaryPick) ? crossings.front()
                                                                                  : crossings.back();
    }

    void TrimOrCut(const TGObjectSpec& line, const TGPoint& crossing, const TGPoint& pick) const
    {
        if (mode == TrimMode::cut)
            CutLine(line, crossing);
        else
            TrimLineObj(line, crossing, pick);
    }

    bool TrimExtendLineLine() const
    {
        const std::optional<TGLine> edge = StraightBoundary();
        TGPoint crossing;
        if (!edge || !LineXLine(object->Line(), *edge, crossing))
            return false;
        TrimOrCut(object, crossing, objectPick);
        // The crossing is known before either line changes. Rectangles and polygons stay as they
        // are, whatever the mode.
        if (mode != TrimMode::object && boundary->ObjectType() == T::line)
            TrimOrCut(boundary, crossing, boundaryPick);
        return true;
    }

    bool TrimExtendLineCircle() const
    {
        const TGLine line = object->Line();
        const std::vector<TGPoint> crossings = LineCircleCrossings(line, boundary->UnRtRect());
        if (crossings.empty())
            return false;
        // If the line almost touches the circle, it must keep its direction.
        const TGPoint crossing = line.PerpendicularPt(Chosen(crossings));
        if (!ExtendLine(object, crossing))
            TrimOrCut(object, crossing, objectPick);
        return true;
    }

    bool TrimExtendArc() const
    {
        std::vector<TGPoint> crossings;
        if (IsCircular(boundary))
            crossings = CircleCrossings(object->UnRtRect(), boundary->UnRtRect());
        else if (const std::optional<TGLine> edge = StraightBoundary())
            crossings = LineCircleCrossings(*edge, object->UnRtRect());
        if (crossings.empty())
            return false;
        const double angle = ArcAngleOf(object, Chosen(crossings));
        if (EndMoves(object, angle, objectPick))
            EndAngleToX(object, angle);
        else
            StartAngleToX(object, angle);
        return true;
    }

    TGPtr<TGDB> db;
    TGPoint objectPick, boundaryPick;
    TGObjectSpec object, boundary;
    TrimMode mode = TrimMode::object;
};

void AppendObjectEndPts(const TGObject& object, std::vector<TGPoint>& points)
{
    TGPoint start, end;
    if (object.ObjectType() == T::line)
        object.GetLinePts(start, end);
    else if (object.ObjectType() == T::arc)
        object.GetArcPoints(start, end);
    else
        return;
    points.insert(points.end(), {start, end});
}

std::vector<TGPoint> EndPoints(const Trim& trim)
{
    std::vector<TGPoint> points;
    AppendObjectEndPts(trim.object, points);
    AppendObjectEndPts(trim.boundary, points);
    return points;
}

void AppendMissing(const std::vector<TGPoint>& points, const std::vector<TGPoint>& others,
                   std::vector<TGPoint>& out)
{
    for (const TGPoint& point : points)
        if (std::ranges::none_of(
                others, [&](const TGPoint& other) { return EqualTPt(point, other, kUnmovedWithin); }))
            out.push_back(point);
}

} // namespace

bool TrimExtendObjects(TGPtr<TGDB> db, TGPoint objectPick, TGPoint boundaryPick, TGObjectSpec object,
                       TGObjectSpec boundary, TGObjectSpec inner)
{
    const Trim trim(db, objectPick, boundaryPick, object, boundary, inner);
    if (!trim.Valid())
        return false;
    const auto redraw = [&] {
        db->InvalObject(trim.object);
        if (trim.mode != TrimMode::object)
            db->InvalObject(trim.boundary);
    };
    // Marks the old extent before the change and the new one after it, the boundary only if the
    // mode lets it change.
    redraw();
    const bool applied = trim.Apply();
    redraw();
    db->InvalSelectionBuffer();
    return applied;
}

std::vector<TGPoint> GetTrimExtendPts(TGPtr<TGDB> db, const TGPoint& objectPick, const TGPoint& boundaryPick,
                                      TGObjectSpec object, TGObjectSpec boundary, TGObjectSpec inner)
{
    Trim trial(db, objectPick, boundaryPick, object, boundary, inner);
    if (!trial.Valid())
        return {};
    const std::vector<TGPoint> before = EndPoints(trial);
    // Both are copied, as the mode can let the boundary change too. A cut appends its new half to
    // this list, so LastObject has to be read before Apply.
    const TGObjectList scratch(db, {trial.object->Copy(), trial.boundary->Copy()});
    trial.object = scratch.FirstObject();
    trial.boundary = scratch.LastObject();
    if (!trial.Apply())
        return {};

    const std::vector<TGPoint> after = EndPoints(trial);
    // Old ends that are gone come first, then the new ones: if 0 to 10 is trimmed to 4 to 10, the
    // result is 0 and 4, and the unmoved 10 is left out.
    std::vector<TGPoint> moved;
    AppendMissing(before, after, moved);
    AppendMissing(after, before, moved);
    return moved;
}

bool ExtendLine(TGObjectSpec object, TGPoint target)
{
    // The target has to be on the infinite line, or Reaches could misjudge it and the direction
    // would change.
    if (Reaches(object->Line(), target))
        return false;
    MoveNearerEnd(object, target);
    return true;
}

bool ExtendLineWithUndo(TGPtr<TGDB> db, TGObjectSpec line, TGPoint target)
{
    // Tested before SetUndoOne, so that a line that is long enough gets no undo step without a
    // change.
    if (Reaches(line->Line(), target))
        return false;
    db->InvalObject(line);
    SetUndoOne(db, line);
    ExtendLine(line, target);
    db->InvalObject(line);
    return true;
}
