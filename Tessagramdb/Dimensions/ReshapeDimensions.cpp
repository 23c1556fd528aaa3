/*
 * Recalculates dimension and leader groups when a handle is dragged or the measured geometry
 * moves. A drag goes through Resize, which lets ReshapedDimension work on a copy and puts the
 * result into the drawing only after undo has been set. The Set functions change the group they
 * are given, and can also be used without a drag. They find the parts by fixed indices, so they
 * check first that the group is whole. They then move the measuring line or arc, let witness lines
 * and arrows follow, and renew the number last, because it depends on the finished geometry.
 */
#include "Tessagramdb/Dimensions/ReshapeDimensions.h"

#include "BMUtilities/SystemExtensions.h"
#include "QuorCommon/ArcFunctions.h"
#include "QuorCommon/TGAngles.h"
#include "QuorCommon/Turns.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/Dimensions/DualDimensions.h"
#include "Tessagramdb/Dimensions/MeasuredCircle.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Dimensions/WideNumbers.h"
#include "Tessagramdb/Edit/ShowInfo.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/Intersections.h"
#include "Tessagramdb/Lists/TGUndoListChanges.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Selection/TGHandles.h"
#include "Tessagramdb/Text/TGText.h"

using T = TGObjectType;

namespace {

bool IsWitness(unsigned long part)
{
    return part == kFirstWitnessPart || part == kSecondWitnessPart;
}

bool HasArrowsOutside(const TGObjectList& parts)
{
    return parts[kFirstOutsideArrowPart].NotEmptyObject();
}

/// Sets the ends of a witness line. If they coincide, a minimal length preserves its direction, which the
/// next drag needs.
void AimWitness(TGObject& witness, const TGPoint& start, const TGPoint& end)
{
    // The old direction has to be read before the points change. A collapsed witness line that ran
    // towards (0, 1) starts kCoincidence before its end and so still points that way.
    const TGPoint least = witness.Line().Delta().Normalized() * kCoincidence;
    witness.SetLinePts(SamePoint(start, end) ? end - least : start, end);
}

void MoveWitness(const TGObjectList& parts, unsigned long part, const TGPoint& measured, const TGPoint& end)
{
    // The line is first laid from the measured point itself, because ExtendWitnessLine starts from
    // what the part holds at that moment.
    AimWitness(parts[part], measured, end);
    ExtendWitnessLine(part, parts);
}

/// Moves the end of a witness line. It still measures the same point, and starts on the side of the point
/// that faces the new end.
void MoveWitnessEnd(const TGObjectList& parts, unsigned long part, const TGPoint& end)
{
    if (parts[part].EmptyObject())
        return;
    // If WitShort is not negative, the measured point can be found by stepping back from the start
    // of the line. Otherwise the start is kept as it is and only the end moves.
    if (gDimSettings.WitShort() >= 0)
        return MoveWitness(parts, part, MeasuredPoint(parts[part]), end);
    AimWitness(parts[part], parts[part].Line().p1, end);
    SetWitnessExtend(part, parts);
}

// Linear dimensions

void MoveDimensionLine(const TGPtr<TGDB>& db, const TGObjectList& parts, const TGPoint& offset)
{
    // The measuring line has to move first, since the witness lines then take their new ends from
    // it. Offsetting the arrows by the same amount keeps them attached.
    for (const DimensionPart part : {kMeasuringPart, kFirstOutsideArrowPart, kSecondOutsideArrowPart})
        if (parts[part].NotEmptyObject())
            parts[part].Offset(db, offset);
    MoveWitnessEnd(parts, kFirstWitnessPart, parts[kMeasuringPart].Line().p1);
    MoveWitnessEnd(parts, kSecondWitnessPart, parts[kMeasuringPart].Line().p2);
}

/// Moves the outside arrows to the ends of the line. They remain outside if one end was dragged past the
/// other.
void FollowWithArrows(const TGObjectList& parts)
{
    // For a line from (0, 0) to (50, 0) and arrows of length 10, the first runs to (-10, 0) and
    // the second to (60, 0). The direction comes from the current line, so it turns round together
    // with the ends.
    const auto [start, end] = parts[kMeasuringPart].Line();
    const TGPoint along = (end - start).Normalized();
    TGObject &first = parts[kFirstOutsideArrowPart], &second = parts[kSecondOutsideArrowPart];
    if (first.NotEmptyObject())
        first.SetLinePts(start, start - along * first.Line().Length());
    if (second.NotEmptyObject())
        second.SetLinePts(end, end + along * second.Line().Length());
}

void MoveMeasuredPoint(const TGObjectList& parts, unsigned long part, const TGPoint& point,
                       const TGPoint& offset)
{
    // Works on a copy of the line, so a drag that would bring both ends together returns before
    // any part has changed.
    TGLine line = parts[kMeasuringPart].Line();
    TGPoint& end = part == kFirstWitnessPart ? line.p1 : line.p2;
    end += offset;
    if (SamePoint(line.p1, line.p2))
        return;
    parts[kMeasuringPart].SetLine(line);
    MoveWitness(parts, part, point, end);
    FollowWithArrows(parts);
}

// Angular dimensions

TGLine ArcEnds(const TGObject& arc)
{
    TGLine ends;
    arc.GetArcPoints(ends.p1, ends.p2);
    return ends;
}

/// Compares positions, since flipping a dimension can reverse its arc.
bool MeetsArcStart(const TGObject& witness, const TGObject& arc)
{
    // The second point of a witness line is its end at the arc. For an empty witness line the
    // answer means nothing, so callers have to test for that or ignore the result.
    const TGLine ends = ArcEnds(arc);
    return LineLength(witness.Line().p2, ends.p1) < LineLength(witness.Line().p2, ends.p2);
}

void ReverseDimensionArc(TGObject& arc)
{
    arc.ReverseArc();
    // The flags belong to the start and end of the arc. Swapping them along with the direction
    // keeps each arrow where it was drawn.
    const bool atStart = arc.ArrowAtStart();
    arc.SetArrowAtStart(arc.ArrowAtEnd());
    arc.SetArrowAtEnd(atStart);
}

void FinishAngle(const TGPtr<TGDB>& db, TGObject& dimension)
{
    // Has to follow all changes to the arc, as both the outside arrows and the number are derived
    // from it. Only arrows that are already outside are set up again.
    if (HasArrowsOutside(dimension.GroupList()))
        InitDimArcArrowsOutside(dimension);
    DimArc(db, dimension.GroupList()[kMeasuringPart]);
    dimension.SetChanged();
}

// Leaders, including those of radii and diameters

/// Returns the line from the knee to the end at the text. If the leader is a single line, returns that.
TGLine Landing(const TGObject& leader)
{
    // The points of a bent leader are its start (0), the knee (1) and the end at the text (2). For
    // a single line, the first point takes the role of the knee.
    return leader.ObjectType() == T::line ? leader.Line()
                                          : TGLine(leader.PolyPoints(1), leader.PolyPoints(2));
}

void SetLanding(TGObject& leader, const TGLine& landing)
{
    if (leader.ObjectType() == T::line)
        return leader.SetLine(landing);
    leader.SetPolyPoints(1, landing.p1);
    leader.SetPolyPoints(2, landing.p2);
}

bool RunsLeft(const TGLine& landing)
{
    // A landing without horizontal extent counts as running right.
    return landing.p2.h < landing.p1.h;
}

void MoveKnee(TGObject& leader, TGObject& text, const TGPoint& knee)
{
    const TGLine old = Landing(leader);
    // The landing keeps its length and side but always becomes level. If it ran from (0, 0) to
    // (20, 0) and the knee moves to (5, 30), it ends at (25, 30) and the text shifts by (5, 30).
    const TGPoint end = knee + TGPoint(RunsLeft(old) ? -old.Length() : old.Length(), 0);
    SetLanding(leader, {knee, end});
    text.SetTextCenterPt(text.TextRect().MidPt() + (end - old.p2));
}

/// Moves the end of the landing. The text keeps its distance from it, and changes sides if the end passes the
/// knee.
void MoveLandingEnd(TGObject& leader, TGObject& text, double h)
{
    const TGLine old = Landing(leader), landing(old.p1, {h, old.p2.v});
    const TGPoint centre = text.TextRect().MidPt();
    // With the knee at 0, the end at 20 and the text centre at 50, this is 30. Moving the end to
    // 40 puts the centre at 70. Moving it to -10 passes the knee and puts the centre at -40.
    const double beyond = centre.h - old.p2.h;
    SetLanding(leader, landing);
    text.SetTextCenterPt({RunsLeft(landing) == RunsLeft(old) ? h + beyond : h - beyond, centre.v});
}

// Radii and diameters

TGPoint CentreOf(const TGObject& dimension)
{
    const TGLine line = dimension.GroupList()[kMeasuringPart].Line();
    // The line of a diameter spans the circle, while that of a radius starts at the centre.
    return dimension.SpecialGroupKind() == TGGroupType::diamDim ? line.MidPt() : line.p1;
}

void RemoveCircleLeader(const TGObjectList& parts)
{
    TGObject& line = parts[kMeasuringPart];
    // The part is emptied rather than taken out of the list, so that the indices of the other
    // parts stay valid.
    parts[kCircleLeaderPart].SetObjectType(T::empty);
    if (line.TextJustification() == kTextByUser)
        line.SetTextJustification(kTextCentered);
    line.SetDimFlag(TGDimensionDataRef::rotatedText, true);
}

void TurnCircleDimension(const TGPtr<TGDB>& db, TGObject& dimension, const TGPoint& point)
{
    const TGObjectList parts = dimension.GroupList();
    TGObject &line = parts[kMeasuringPart], &leader = parts[kCircleLeaderPart];
    // Taken from the old line, before it is turned. Together with the old end on the circle, it
    // gives the radius that the turned line keeps.
    const TGPoint centre = CentreOf(dimension);
    const bool isDiameter = dimension.SpecialGroupKind() == TGGroupType::diamDim;
    double angle = 0;
    const TGPoint toward = PlaceOnMeasuredArc(db, line.Line(), point, isDiameter);
    (isDiameter ? SetDiamDim : SetRadDim)(line, RadiusCircle(centre, line.Line().p2), toward, angle);

    // The line has been turned by now, so its second point is the new position on the circle.
    // Depending on the drag point, the leader is removed, added or moved.
    if (!NeedsCircleLeader(centre, line.Line().p2, point)) {
        RemoveCircleLeader(parts);
    } else if (leader.EmptyObject()) {
        AddCircleLeader(parts, point);
    } else {
        // The leader starts where the turned line meets the circle, and its knee goes to the drag
        // point. The number then sits at the landing, so it is placed by hand and not rotated with
        // the line.
        leader.SetPolyPoints(0, line.Line().p2);
        MoveKnee(leader, line, point);
        line.SetTextJustification(kTextByUser);
        line.SetDimFlag(TGDimensionDataRef::rotatedText, false);
    }
    // While there is a leader, it has the outside arrow.
    if (leader.ArrowAtStart())
        InitCDArrowsOutside(dimension);
}

// Whole drags

TGPoint Constrained(const TGPtr<TGDB>& db, const TGObject& group, long handle, const TGPoint& point)
{
    // Only the first handle is constrained: around the centre for radii and diameters, and from
    // the leader's start for plain leaders. Linear and angular dimensions use the point unchanged.
    if (handle != kFirstEndHandle || !db->ConstrainRequested())
        return point;
    if (IsWholeCircleDimension(group))
        return db->RestrictedPt(CentreOf(group), point);
    if (!IsWholeDimension(group, TGGroupType::leaderDim))
        return point;
    const TGObject& leader = group.GroupList()[kLeaderLinePart];
    return db->RestrictedPt(leader.ObjectType() == T::line ? leader.Line().p1 : leader.PolyPoints(0), point);
}

void Resize(const TGPtr<TGDB>& db, const TGObjectSpec& dimension, long handle, unsigned long part,
            const TGPoint& point)
{
    // The group is checked against its own kind, so that the parts can be reached by index from
    // here on.
    if (!dimension || !IsWholeDimension(dimension, dimension->SpecialGroupKind()))
        return BMU::TGSysBeep();
    // The new shape is complete before undo is set and the drawing changes.
    const TGObject reshaped =
        ReshapedDimension(db, dimension, handle, part, point, db->EffectiveScaleForList(dimension.List()));
    ClearAbort();
    const TGObject before = *dimension;
    // Invalidated before and after the exchange, since the old and the new shape can cover
    // different areas.
    db->InvalObject(dimension);
    db->SetUndo();
    SetUndoOne(db, dimension);
    dimension->SetGroupData(reshaped.GroupData());
    db->InvalObject(dimension);
    FollowInPair(db, dimension.List(), before, reshaped);
    db->InvalSelection();
    if (DimensionGrp(reshaped))
        ShowInfo(db, reshaped.GroupList()[kMeasuringPart], nullptr);
}

} // namespace

TGPoint MeasuredPoint(const TGObject& witness)
{
    const TGLine line = witness.Line();
    // With a WitShort of 3, a witness line from (0, 3) to (0, 20) measures the point (0, 0). A
    // negative WitShort counts as no gap, which gives the start of the line.
    return line.p1 - line.Delta().Normalized() * std::max(gDimSettings.WitShort(), 0.0);
}

TGObject ReshapedDimension(TGPtr<TGDB> db, const TGObject& before, long handle, unsigned long part,
                           TGPoint point, double scale)
{
    TGObject group = before.Copy();
    point = Constrained(db, group, handle, point);
    switch (group.SpecialGroupKind()) {
    case TGGroupType::linearDim:
        SetLinearDimension(db, group, part, point, scale);
        break;
    case TGGroupType::angDim:
        // Dragging a witness line changes the angle. Dragging any other part changes the radius.
        IsWitness(part) ? SetAngDim(db, group, part, point) : SetRadius(db, group, point);
        break;
    case TGGroupType::radDim:
    case TGGroupType::diamDim:
        SetCirLeader(db, group, handle, point, scale);
        break;
    default:
        // SetLeader ignores groups that are not whole leaders, so other kinds are returned as
        // unchanged copies.
        SetLeader(group, handle, point);
        break;
    }
    return group;
}

void SetLinearDimension(TGPtr<TGDB> db, TGObject& dimension, unsigned long part, TGPoint point, double scale)
{
    if (!IsWholeDimension(dimension, TGGroupType::linearDim))
        return;
    const TGObjectList parts = dimension.GroupList();
    // Any part other than a witness line moves the dimension line.
    const TGObject& dragged = parts[IsWitness(part) ? part : kMeasuringPart];
    // The comparison is exact on purpose: a witness line that AimWitness kept at minimal length
    // still has a direction and may be dragged. Only a line without any length is refused.
    if (dragged.EmptyObject() || dragged.Line().p1 == dragged.Line().p2)
        return;
    // This is the share of the drag across the dragged line. With an upright witness line at h =
    // 0, a drag to (-10, 5) gives (-10, 0), so a dimension line from (0, 20) to (50, 20) grows to
    // a length of 60.
    const TGPoint offset = point - dragged.Line().PerpendicularPt(point);
    if (IsWitness(part))
        MoveMeasuredPoint(parts, part, point, offset);
    else
        MoveDimensionLine(db, parts, offset);
    DimLine(db, parts[kMeasuringPart], scale);
    CoverOwnLines(dimension);
    dimension.SetChanged();
}

void SetLinearDimension(TGPtr<TGDB> db, TGObject& dimension, const TGLine& line, const TGLine& measured,
                        double scale)
{
    if (!IsWholeDimension(dimension, TGGroupType::linearDim) || SamePoint(line.p1, line.p2))
        return;
    const TGObjectList parts = dimension.GroupList();
    parts[kMeasuringPart].SetLine(line);
    // MoveWitness does not test for an empty part, so missing witness lines are skipped here. The
    // first end of the line belongs to the first measured point.
    if (parts[kFirstWitnessPart].NotEmptyObject())
        MoveWitness(parts, kFirstWitnessPart, measured.p1, line.p1);
    if (parts[kSecondWitnessPart].NotEmptyObject())
        MoveWitness(parts, kSecondWitnessPart, measured.p2, line.p2);
    FollowWithArrows(parts);
    DimLine(db, parts[kMeasuringPart], scale);
    CoverOwnLines(dimension);
    dimension.SetChanged();
}

namespace {

constexpr double kStraight = 0.01; // in points

bool RunsAsPoints(const TGLine& line, const TGLine& measured)
{
    // Comparing the two vectors tests length and direction at once. A line from (0, 10) to (30,
    // 50) matches points at (10, 0) and (40, 40), as both vectors are (30, 40). A line that starts
    // on the first point itself does not count.
    return LineLength(line.Delta(), measured.Delta()) <= kStraight && measured.p1 != line.p1;
}

bool HasWitness(const TGObjectList& parts)
{
    return parts[kFirstWitnessPart].NotEmptyObject() || parts[kSecondWitnessPart].NotEmptyObject();
}

bool RunsAsOwnPoints(const TGObjectList& parts)
{
    const TGObject &first = parts[kFirstWitnessPart], &second = parts[kSecondWitnessPart];
    // The starts of the witness lines can stand in for the measured points: between parallel
    // witness lines, equal gaps cancel out in the difference.
    return first.NotEmptyObject() && second.NotEmptyObject() &&
           RunsAsPoints(parts[kMeasuringPart].Line(), {first.Line().p1, second.Line().p1});
}

} // namespace

bool RunsAlongPoints(const TGLine& line, const TGLine& measured)
{
    const TGPoint along = line.Delta();
    // Only oblique lines qualify: (30, 40) does, (50, 0) does not.
    return std::min(std::abs(along.h), std::abs(along.v)) > kStraight && RunsAsPoints(line, measured);
}

bool CanMoveSideways(const TGObject& dimension)
{
    if (!IsWholeDimension(dimension, TGGroupType::linearDim))
        return false;
    const TGObjectList parts = dimension.GroupList();
    const TGPoint along = parts[kMeasuringPart].Line().Delta();
    const bool isLevelOrUpright = std::min(std::abs(along.h), std::abs(along.v)) <= kCoincidence;
    // A level or upright line needs just one witness line, while an oblique one needs both and has
    // to run parallel to its points.
    return isLevelOrUpright ? HasWitness(parts) : RunsAsOwnPoints(parts);
}

bool WouldTurn(const TGLine& line, const TGPoint& way)
{
    // The cross product with the unit direction is the part of the way that leads across the line.
    // For a level line, (5, 0) gives 0 and (0, 5) gives a size of 5. Moving backwards along the
    // line does not turn it either.
    return std::abs(line.Delta().Normalized().Cross(way)) > kCoincidence;
}

bool CanTurn(const TGObject& dimension)
{
    if (!IsWholeDimension(dimension, TGGroupType::linearDim))
        return true;
    const TGObjectList parts = dimension.GroupList();
    return !HasWitness(parts) || RunsAsOwnPoints(parts);
}

void TurnWithSecondPoint(TGPtr<TGDB> db, TGObject& dimension, const TGPoint& fromFirst, double scale)
{
    const TGObjectList parts = dimension.GroupList();
    // Both witness lines have to exist, since the measured points are read from them. The first
    // point stays in place, and fromFirst leads from it to the new second point.
    const TGLine before(MeasuredPoint(parts[kFirstWitnessPart]), MeasuredPoint(parts[kSecondWitnessPart]));
    const TGLine now(before.p1, before.p1 + fromFirst);
    SetLinearDimension(db, dimension, TurnedWithPoints(parts[kMeasuringPart].Line(), before, now), now,
                       scale);
}

TGLine TurnedWithPoints(const TGLine& line, const TGLine& before, const TGLine& now)
{
    const TGPoint away = line.p1 - before.p1, along = now.Delta().Normalized();
    // The sign records on which side of the points the line lies. For points (0, 0) and (10, 0)
    // and a line starting at (0, 5), it is +5. If the points become (0, 0) and (0, 20), the line
    // runs from (-5, 0) to (-5, 20). Its new length is that of the points.
    const double distance = before.Delta().Cross(away) < 0 ? -away.Length() : away.Length();
    const TGPoint turned = TGPoint(-along.v, along.h) * distance;
    return {now.p1 + turned, now.p2 + turned};
}

void SetRadius(TGPtr<TGDB> db, TGObject& dimension, TGPoint point)
{
    if (!IsWholeDimension(dimension, TGGroupType::angDim))
        return;
    const TGObjectList parts = dimension.GroupList();
    TGObject& arc = parts[kMeasuringPart];
    const TGPoint centre = arc.UnRtRect().MidPt();
    if (SamePoint(centre, point))
        return;
    // The witness lines still end at the old arc, so the copy is needed to tell which of them
    // belongs to which end.
    const TGObject old = arc.Copy();
    arc.SetUnRtRect(RadiusCircle(centre, point));
    const TGLine ends = ArcEnds(arc);
    for (const DimensionPart part : {kFirstWitnessPart, kSecondWitnessPart})
        MoveWitnessEnd(parts, part, MeetsArcStart(parts[part], old) ? ends.p1 : ends.p2);
    FinishAngle(db, dimension);
}

void FitToRoundedArc(TGPtr<TGDB> db, TGObject& dimension)
{
    // Using the arc's own start as the drag point keeps its radius, while the witness lines and
    // the number are fitted to the arc as it is now.
    if (IsWholeDimension(dimension, TGGroupType::angDim))
        SetRadius(db, dimension, ArcEnds(dimension.GroupList()[kMeasuringPart]).p1);
}

double NewAngleDim(TGRect circle, TGPoint point)
{
    return FPtToFAngle(circle, point);
}

void SetAngDim(TGPtr<TGDB> db, TGObject& dimension, unsigned long part, TGPoint point)
{
    if (!IsWholeDimension(dimension, TGGroupType::angDim) || !IsWitness(part))
        return;
    TGObjectList parts = dimension.GroupList();
    TGObject& arc = parts[kMeasuringPart];
    if (parts[part].EmptyObject() || SamePoint(arc.UnRtRect().MidPt(), point))
        return;
    // The arc is turned round if necessary, so that the dragged side is always at its end. The
    // start then stays fixed and only the sweep has to change.
    if (MeetsArcStart(parts[part], arc))
        ReverseDimensionArc(arc);
    // The dragged witness line becomes the second part, matching the end of the arc. The index
    // passed in no longer refers to it afterwards.
    if (part == kFirstWitnessPart)
        parts.SwapPointers(kFirstWitnessPart, kSecondWitnessPart);

    double start = arc.StartAngle();
    const double end = start + arc.RotationAngle() + arc.ArcAngle();
    // The difference is reduced to half a turn at most, so the end follows the drag the short way.
    // With a sweep of 170 degrees from 0, a point at -170 degrees gives 190, not -170.
    double sweep = arc.ArcAngle() + ReducePeriod(NewAngleDim(arc.UnRtRect(), point) - end, -kPi, kPi);
    PinRAngle(sweep);
    MakeAnglePositive(start);
    arc.SetStartAngle(start);
    arc.SetArcAngle(sweep);
    MoveWitness(parts, kSecondWitnessPart, point, ArcEnds(arc).p2);
    FinishAngle(db, dimension);
}

std::array<TGPoint, 2> PointsOnLegs(const TGObject& angularDimension)
{
    const TGObjectList parts = angularDimension.GroupList();
    const TGObject& arc = parts[kMeasuringPart];
    const TGLine ends = ArcEnds(arc);
    std::array points = {ends.p1, ends.p2};
    // The result follows the direction of the arc, start first, whatever the order of the witness
    // lines. Where one is missing, the end of the arc itself serves as the point on that leg.
    for (const DimensionPart part : {kFirstWitnessPart, kSecondWitnessPart})
        if (parts[part].NotEmptyObject())
            points[MeetsArcStart(parts[part], arc) ? 0 : 1] = MeasuredPoint(parts[part]);
    return points;
}

namespace {

double Turn(const TGLine& before, const TGLine& now)
{
    // A side that goes from 170 to -170 degrees has turned by 20, not by -340.
    return ReducePeriod(now.Delta().Angle() - before.Delta().Angle(), -kPi, kPi);
}

/// Gives the side a witness line as in a new dimension: only if the arc ends beyond the side.
void MeetSide(const TGObjectList& parts, DimensionPart part, const TGLine& side, const TGPoint& arcEnd)
{
    TGObject witness;
    // The product is positive only if both ends of the side lie in the same general direction from
    // the arc's end. For a side from 0 to 10, an arc end at 15 gives 75 and needs a witness line,
    // while one at 5 gives -25 and needs none.
    if ((arcEnd - side.p1).Dot(arcEnd - side.p2) > 0)
        AddLeader(witness, arcEnd, side.p1, side.p2);
    if (witness.NotEmptyObject()) {
        const DimensionPart other = part == kFirstWitnessPart ? kSecondWitnessPart : kFirstWitnessPart;
        // The look comes from the previous witness line, else from the other one, else from the
        // arc. Arrows are switched off below, as the arc may have them.
        const DimensionPart model = parts[part].NotEmptyObject()    ? part
                                    : parts[other].NotEmptyObject() ? other
                                                                    : kMeasuringPart;
        witness.SetAttributeRef(parts[model].AttributeRef());
        witness.SetArrowAtStart(false);
        witness.SetArrowAtEnd(false);
        witness.Select();
    }
    // An empty object is stored as well, which clears a witness line that is no longer needed and
    // keeps the order of the parts.
    TGObjectSpec(part, parts) = witness;
}

} // namespace

bool SetLegs(TGPtr<TGDB> db, TGObject& dimension, const std::array<TGLine, 2>& before,
             const std::array<TGLine, 2>& now)
{
    TGPoint vertex;
    if (!IsWholeDimension(dimension, TGGroupType::angDim) || !LineXLine(now[0], now[1], vertex))
        return false;
    const TGObjectList parts = dimension.GroupList();
    TGObject& arc = parts[kMeasuringPart];
    // If the sweep was 90 degrees, the first side turns by 10 and the second by 30, the new sweep
    // is 110.
    const double sweep = arc.ArcAngle() + Turn(before[1], now[1]) - Turn(before[0], now[0]);
    const bool sidesCross = sweep * arc.ArcAngle() < 0;
    // Nothing has been changed up to here, so a caller that gets false still has the old
    // dimension.
    if (sweep == 0 || std::abs(sweep) >= 2 * kPi)
        return false;
    // Has to be found out before the arc moves, while the witness lines still meet its ends. Each
    // side then keeps its own part.
    const bool startsAtSecond =
        (parts[kFirstWitnessPart].NotEmptyObject() && !MeetsArcStart(parts[kFirstWitnessPart], arc)) ||
        (parts[kSecondWitnessPart].NotEmptyObject() && MeetsArcStart(parts[kSecondWitnessPart], arc));

    // The whole group moves until the centre of the arc lies on the new vertex. The radius stays
    // the same.
    dimension.Offset(db, vertex - arc.UnRtRect().MidPt());
    double start = arc.StartAngle() + Turn(before[0], now[0]);
    MakeAnglePositive(start);
    arc.SetStartAngle(start);
    arc.SetArcAngle(sweep);
    const TGLine ends = ArcEnds(arc);
    MeetSide(parts, startsAtSecond ? kSecondWitnessPart : kFirstWitnessPart, now[0], ends.p1);
    MeetSide(parts, startsAtSecond ? kFirstWitnessPart : kSecondWitnessPart, now[1], ends.p2);
    // Reversed only now, because until here the start of the arc has to belong to the first side.
    if (sidesCross)
        ReverseDimensionArc(arc);
    FinishAngle(db, dimension);
    return true;
}

void SetCirLeader(TGPtr<TGDB> db, TGObject& dimension, long handle, TGPoint point, double scale)
{
    if (!IsWholeCircleDimension(dimension))
        return;
    const TGObjectList parts = dimension.GroupList();
    TGObject &line = parts[kMeasuringPart], &leader = parts[kCircleLeaderPart];
    // The first handle turns the dimension and the second moves the landing, if there is a leader.
    // The number is renewed in any case.
    if (handle == kFirstEndHandle) {
        TurnCircleDimension(db, dimension, point);
    } else if (handle == kSecondEndHandle && leader.NotEmptyObject()) {
        line.SetTextJustification(kTextByUser); // the number moves with the landing
        MoveLandingEnd(leader, line, point.h);
        line.SetDimFlag(TGDimensionDataRef::leaderOnLeft, RunsLeft(Landing(leader)));
    }
    DimLine(db, line, scale);
    dimension.SetChanged();
}

void SetLeader(TGObject& group, long handle, TGPoint point)
{
    if (!IsWholeDimension(group, TGGroupType::leaderDim))
        return;
    const TGObjectList parts = group.GroupList();
    TGObject &leader = parts[kLeaderLinePart], &text = parts[kLeaderTextPart];
    if (handle == kFirstEndHandle) {
        MoveKnee(leader, text, point);
    } else if (handle == kSecondEndHandle) {
        MoveLandingEnd(leader, text, point.h);
        const TGLine landing = Landing(leader);
        // Tested after the move, with the new positions. The lines of the text are aligned to the
        // edge that faces the landing.
        if (text.TextData() && ChangeLeaderJustification(landing.p2, text.TextRect(), RunsLeft(landing)))
            text.TextData()->SetAlignment(RunsLeft(landing) ? Platform::TextAlignment::Right
                                                            : Platform::TextAlignment::Left);
    }
    group.SetChanged();
}

bool ChangeLeaderJustification(TGPoint end, TGRect text, bool leftward)
{
    // The end has to lie beside the text and within its height. For a leftward landing and a right
    // edge at 40, an end at 45 qualifies, one at 35 does not.
    return (leftward ? end.h >= text.right : end.h <= text.left) && text.top <= end.v && end.v <= text.bottom;
}

void ResizeLinDim(TGPtr<TGDB> db, TGPoint point, const TGObjectSpec& dimension)
{
    // The dragged part is taken from gDimensionGroupIndex, which has to be set before the call.
    Resize(db, dimension, kFirstEndHandle, (unsigned long)gDimensionGroupIndex, db->SnapOrGridPt(point));
}

void ResizeAngDim(TGPtr<TGDB> db, TGPoint point, const TGObjectSpec& dimension)
{
    (IsWitness((unsigned long)gDimensionGroupIndex) ? ChangeAngle : PullRadius)(db, point, dimension);
}

void PullRadius(TGPtr<TGDB> db, TGPoint point, const TGObjectSpec& dimension)
{
    // Passing the measuring part makes ReshapedDimension change the radius and not the angle.
    Resize(db, dimension, kFirstEndHandle, kMeasuringPart, db->SnapOrGridPt(point));
}

void ChangeAngle(TGPtr<TGDB> db, TGPoint point, const TGObjectSpec& dimension)
{
    const DimensionPart part =
        gDimensionGroupIndex == kFirstWitnessPart ? kFirstWitnessPart : kSecondWitnessPart;
    // Any index other than that of the first witness line is treated as the second.
    Resize(db, dimension, kFirstEndHandle, part, db->SnapOrGridPt(point));
}

void ResizeCircleDim(TGPtr<TGDB> db, long handle, TGPoint point, const TGObjectSpec& dimension)
{
    // For radii and diameters the handle decides what happens. The part is not used.
    Resize(db, dimension, handle, kMeasuringPart, db->SnapOrGridPt(point));
}

void ResizeLeaderDim(TGPtr<TGDB> db, long handle, TGPoint point, const TGObjectSpec& leader)
{
    // The point is used as given, without SnapOrGridPt.
    Resize(db, leader, handle, kLeaderLinePart, point);
}
