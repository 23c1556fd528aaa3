/*
 * Builds and updates the parts of dimension groups: the measuring line or arc, its witness lines,
 * the leader of a radius or diameter, and arrows that point in from outside. Witness lines and
 * outside arrows are derived from the ends stored in the measuring part, so that part must be set
 * first. The functions for outside arrows check the kind and structure of the group before they
 * index its parts, since index 1 is a witness line in one kind and the leader in another. The code
 * relies on changes made through a TGObjectList reaching the group itself.
 */
#include "Tessagramdb/Dimensions/DimensionParts.h"

#include "QuorCommon/ArcFunctions.h"
#include "QuorCommon/TGAngles.h"
#include "QuorCommon/Turns.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Drawing/EndMarks.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Operations/StoreObjects.h"
#include "Tessagramdb/Text/TGText.h"

using Platform::TextAlignment;
using T = TGObjectType;

namespace {

// FPtToFAngle and GetArcPt count from directions a quarter turn apart. SetCircleDim leaves out
// this correction on purpose to get the perpendicular diameter.
TGPoint AtArcAngle(const TGRect& circle, double angle)
{
    return GetArcPt(circle, angle - kPi / 2, 0);
}

TGObject ArcWitness(const TGPoint& arcEnd, const TGPoint& a, const TGPoint& b)
{
    TGObject witness;
    ApplyToolAttributesToObject(witness);
    RemoveArrows(witness);
    // The product is positive if both ends lie on the same side of arcEnd. On a leg from 0 to 10,
    // an arc end at 14 gives 14 * 4 = 56 and gets a witness line, while one at 6 gives 6 * -4 =
    // -24 and gets none.
    if ((arcEnd - a).Dot(arcEnd - b) > 0)
        AddLeader(witness, arcEnd, a, b);
    return witness;
}

/// Returns an arrow with the end mark of the measuring part, and with the pen of a part that is still
/// visible.
TGObject OutsideArrow(T kind, const TGObjectList& parts, DimensionPart witness)
{
    const TGObject &measuring = parts[kMeasuringPart], &present = parts[kFirstOutsideArrowPart];
    // The measuring part loses its pen once the arrows are outside, so a later update takes the
    // attributes from the arrow that is already there, or else from a witness line.
    const TGObject& drawn = measuring.PenPattern()     ? measuring
                            : present.NotEmptyObject() ? present
                                                       : parts[witness];
    TGObject arrow(kind);
    arrow.SetAttributeRef(drawn.AttributeRef());
    arrow.SetFillPattern(kNonePat());
    arrow.SetArrow1(measuring.Arrow1());
    arrow.SetArrowAtStart(true);
    arrow.SetArrowAtEnd(false);
    arrow.Select();
    return arrow;
}

// Both arrows must be built before this call, because it removes the pen that OutsideArrow copies.
void SetOutsideArrows(TGObject& dimension, const TGObject& first, const TGObject& second)
{
    const TGObjectList parts = dimension.GroupList();
    TGObjectSpec(kFirstOutsideArrowPart, parts) = first;
    TGObjectSpec(kSecondOutsideArrowPart, parts) = second;
    parts[kMeasuringPart].SetPenPattern(kNonePat());
    dimension.SetChanged();
}

} // namespace

void SetRadDim(TGObject& line, TGRect circle, TGPoint toward, double& angle)
{
    angle = FPtToFAngle(circle, toward);
    line.SetLinePts(circle.MidPt(), AtArcAngle(circle, angle));
}

void SetDiamDim(TGObject& line, TGRect circle, TGPoint toward, double& angle)
{
    angle = FPtToFAngle(circle, toward);
    const TGPoint near = AtArcAngle(circle, angle);
    line.SetLinePts(circle.MidPt() * 2 - near, near);
}

void SetAngDimArc(TGObject& arc, TGPoint centre, TGPoint point, double start, double end)
{
    constexpr double kRounding = 1e-9;
    const TGRect circle = RadiusCircle(centre, point);
    // `past` is the turn from `start` to the point. With start 0 and end pi / 2, a point at pi is
    // past the span, so the arc goes the other way round with an angle of pi / 2 - 2 pi = -3 pi /
    // 2.
    const double span = end - start, past = ReducePeriod(FPtToFAngle(circle, point) - start, 0, 2 * kPi);
    // A point that was snapped to a leg is on both arcs, so use the smaller one.
    const bool onLeg = std::min({past, 2 * kPi - past, std::abs(past - span)}) < kRounding;
    const bool clockwise = onLeg ? span <= kPi : past < span;
    arc.SetUnRtRect(circle);
    arc.SetStartAngle(start);
    arc.SetArcAngle(clockwise ? span : span - 2 * kPi);
}

void SetCircleDim(TGPoint& first, TGPoint& second, TGRect circle, TGPoint p)
{
    const double angle = FPtToFAngle(circle, p);
    first = GetArcPt(circle, angle, 0);
    second = GetArcPt(circle, angle - kPi, 0);
}

// Works from the current ends, so a second call would shorten and extend the line again. With a
// gap of 3 and an extension of 2, a line from (0, 0) to (0, 20) becomes (0, 3) to (0, 22).
void ExtendWitLine(TGObject& line)
{
    const auto [start, end] = line.Line();
    const TGPoint along = (end - start).Normalized();
    const double gap = gDimSettings.WitShort(), extension = gDimSettings.WitnessExtend();
    // If the gap is negative, the line is only a short stub across the measuring part.
    line.SetLinePts(gap < 0 ? end - along * extension : start + along * gap, end + along * extension);
}

void ExtendWitnessLine(unsigned long place, TGObjectList parts)
{
    ExtendWitLine(parts[place]);
}

void SetWitnessExtend(unsigned long place, TGObjectList parts)
{
    const auto [start, end] = parts[place].Line();
    parts[place].SetLinePts(start, end + (end - start).Normalized() * gDimSettings.WitnessExtend());
}

void AddDimArcLeaders(const TGObject& arc, TGPoint a1, TGPoint a2, TGPoint b1, TGPoint b2, TGObject& first,
                      TGObject& second)
{
    TGPoint start, end;
    arc.GetArcPoints(start, end);
    first = ArcWitness(start, a1, a2);
    second = ArcWitness(end, b1, b2);
}

void AddLeader(TGObject& line, TGPoint end, TGPoint a, TGPoint b)
{
    const TGPoint start = LineLength(a, end) <= LineLength(b, end) ? a : b;
    // Returning here leaves the object untouched, and so empty for ArcWitness. The check also
    // keeps the gap from moving the start past the end.
    if (LineLength(start, end) <= gDimSettings.WitShort())
        return;
    line.SetObjectType(T::line);
    line.SetLinePts(start, end);
    ExtendWitLine(line);
}

bool NeedsCircleLeader(TGPoint centre, TGPoint end, TGPoint place)
{
    return LineLength(centre, place) > LineLength(centre, end) + kCoincidence;
}

// With the knee at (50, 20), a landing of 12 to the right and a text 30 wide, the landing ends at
// (62, 20) and the text is centered at 62 + 15 + 8 = 85.
void AddCircleLeader(TGObjectList parts, TGPoint knee)
{
    TGObject &line = parts[kMeasuringPart], &leader = parts[kCircleLeaderPart];
    const TGPoint outwards(line.DimFlag(TGDimensionDataRef::leaderOnLeft) ? -1 : 1, 0);
    const TGPoint end = knee + outwards * gDimSettings.CDLeadLen();

    // Read before the attributes of the line replace those of the leader, because they may bring
    // another arrow setting.
    const bool hasArrow = leader.ArrowAtStart();
    leader.SetObjectType(T::poly);
    leader.SetPolygonRef(TGPolygonRef({line.Line().p2, knee, end}));
    if (line.PenPattern())
        leader.SetAttributeRef(line.AttributeRef());
    leader.SetFillPattern(kNonePat());
    leader.SetDash({});
    leader.SetArrowAtStart(hasArrow);
    leader.SetArrowAtEnd(false);

    line.SetTextJustification(kTextByUser);
    line.SetDimFlag(TGDimensionDataRef::rotatedText, false);
    line.SetTextCenterPt(end + outwards * (line.TextRect().Width() / 2 + kCircleLeaderTextGap));
}

void NoteCircleLeaderSide(TGObject& group)
{
    if (!IsWholeCircleDimension(group))
        return;
    const TGObjectList parts = group.GroupList();
    const TGObject& leader = parts[kCircleLeaderPart];
    if (leader.ObjectType() != T::poly)
        return;
    // After a rotation by a quarter turn the landing is vertical and the run is about 0. Neither
    // side applies then, and the flag keeps its value.
    const double run = leader.PolyPoints(2).h - leader.PolyPoints(1).h;
    if (std::abs(run) > kCoincidence)
        parts[kMeasuringPart].SetDimFlag(TGDimensionDataRef::leaderOnLeft, run < 0);
}

void LetLeaderTextGrowAway(TGObject& group)
{
    if (!IsWholeDimension(group, TGGroupType::leaderDim))
        return;
    const TGObject& leader = group.GroupList()[kLeaderLinePart];
    const TGObject& text = group.GroupList()[kLeaderTextPart];
    if (!text.TextData() || text.TextData()->TrueFlip())
        return;
    const TGPolygonRef points = leader.PolygonRef();
    TGPoint way = text.TextRect().MidPt() -
                  (leader.ObjectType() == T::line ? leader.Line().p2 : points.GetPoint(points.LastIndex()));
    // In the text's own frame, h runs along its lines. If a text 40 wide has its middle 25 to the
    // left of the line's end, that end is outside its width, and left-aligned text becomes
    // right-aligned. Text above or below the end keeps its alignment.
    way.Rotate(-text.RotationAngle());
    const bool isBeside = std::abs(way.h) >= text.TextRect().Width() / 2;
    const TextAlignment now = text.TextData()->TextAlignmet();
    if (isBeside && way.h < 0 && (now == TextAlignment::Left || now == TextAlignment::Natural))
        text.TextData()->SetAlignment(TextAlignment::Right);
    else if (isBeside && way.h > 0 && now == TextAlignment::Right)
        text.TextData()->SetAlignment(TextAlignment::Left);
}

bool HasRoomForArrows(const TGObject& dimensionLine)
{
    return HasRoomForEndMarks(dimensionLine.Attributes(), dimensionLine.Line().Length());
}

void InitDimLineArrowsOutside(TGObject& dimension)
{
    if (!IsWholeDimension(dimension, TGGroupType::linearDim))
        return;
    const TGObjectList parts = dimension.GroupList();
    parts[kMeasuringPart].SetDimFlag(TGDimensionDataRef::arrowsInside, false);
    const auto [start, end] = parts[kMeasuringPart].Line();
    // For a line from (0, 0) to (10, 0) and a length of 18, the arrows run from (0, 0) to (-18, 0)
    // and from (10, 0) to (28, 0).
    const TGPoint tail = (end - start).Normalized() * gDimSettings.OSLen();
    const auto arrow = [&parts](const TGPoint& tip, const TGPoint& tail) {
        TGObject line = OutsideArrow(T::line, parts, kSecondWitnessPart);
        line.SetLinePts(tip, tail);
        return line;
    };
    SetOutsideArrows(dimension, arrow(start, start - tail), arrow(end, end + tail));
}

void InitDimArcArrowsOutside(TGObject& dimension)
{
    if (!IsWholeDimension(dimension, TGGroupType::angDim))
        return;
    const TGObjectList parts = dimension.GroupList();
    TGObject& measuring = parts[kMeasuringPart];
    // For arcs the flag is always set. Only the parts show where the arrows are.
    measuring.SetDimFlag(TGDimensionDataRef::arrowsInside, true);
    // The new arcs are not rotated themselves, so the rotation of the measuring arc has to go into
    // their start angle.
    const double start = measuring.StartAngle() + measuring.RotationAngle(), sweep = measuring.ArcAngle();
    const double diameter = measuring.UnRtRect().Height();
    // A length of 18 and a diameter of 72 give an angle of 0.25. The limit of a quarter turn keeps
    // the arrows of a tiny arc from running around it, and an empty circle does not cause a
    // division by zero.
    const double tail = diameter > 0 ? std::min(kPi / 2, gDimSettings.OSLen() / diameter) : 0;
    const auto arrow = [&](double tip, double away) {
        MakeAnglePositive(tip);
        TGObject arc = OutsideArrow(T::arc, parts, kFirstWitnessPart);
        arc.SetUnRtRect(measuring.UnRtRect());
        arc.SetStartAngle(tip);
        // The arrows must lead away from the arc, so a negative sweep reverses the direction of
        // both.
        arc.SetArcAngle(sweep < 0 ? -away : away);
        return arc;
    };
    SetOutsideArrows(dimension, arrow(start, -tail), arrow(start + sweep, tail));
}

void InitCDArrowsOutside(TGObject& dimension)
{
    if (!IsWholeCircleDimension(dimension))
        return;
    const TGObjectList parts = dimension.GroupList();
    TGObject &line = parts[kMeasuringPart], &leader = parts[kCircleLeaderPart];
    const bool needsOwnStubs = leader.EmptyObject() && !HasRoomForArrows(line) &&
                               dimension.SpecialGroupKind() == TGGroupType::diamDim;
    line.SetDimFlag(TGDimensionDataRef::arrowsInside, !needsOwnStubs);
    leader.SetArrow1(line.Arrow1());
    leader.SetArrowAtStart(true);
    // Without a leader, the line takes the pen pattern that the empty leader part still stores, so
    // that value matters even though the part is not drawn.
    line.SetPenPattern(leader.EmptyObject() ? leader.PenPattern() : kNonePat());
    dimension.SetChanged();
}

bool IsWholeDimension(const TGObject& object, TGGroupType kind)
{
    return DimensionOrLeaderGrp(object) && object.SpecialGroupKind() == kind && GroupStructureValid(object);
}

bool IsWholeCircleDimension(const TGObject& object)
{
    return IsWholeDimension(object, TGGroupType::radDim) || IsWholeDimension(object, TGGroupType::diamDim);
}
