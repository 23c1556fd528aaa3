#include "Tessagramdb/Dimensions/MakeDimensions.h"

#include "QuorCommon/ArcFunctions.h"
#include "QuorCommon/TGAngles.h"
#include "QuorCommon/TGLog.h"
#include "QuorCommon/Turns.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/Dimensions/MeasuredCircle.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Dimensions/WideNumbers.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/Intersections.h"
#include "Tessagramdb/Geometry/Perpendiculars.h"
#include "Tessagramdb/Operations/StoreObjects.h"
#include "Tessagramdb/Selection/PickedShape.h"

#include <optional>

using T = TGObjectType;

namespace {

/// If the sine of the angle between two directions is smaller, they are considered parallel.
constexpr double kParallel = 1e-9;

/// Returns an object with the initial attributes of witness lines and leaders.
TGObject PlainPart(T kind)
{
    TGObject part = NewObjectWithoutArrows(kind);
    part.SetDash({});
    return part;
}

TGObject Grouped(const TGPtr<TGDB>& db, TGGroupType kind, std::initializer_list<TGObject> parts)
{
    TGObject group(T::grp);
    group.SetSpecialGroupKind(kind);
    for (const TGObject& part : parts)
        group.GroupList().Append(db, part)->Select();
    return group;
}

bool WantsArrowsOutside(const TGObject& measuring)
{
    return !measuring.DimFlag(TGDimensionDataRef::arrowsInside);
}

/// Measures a dimension line that has a new record.
void Measure(const TGPtr<TGDB>& db, TGObject& dimension, const TGLine& line)
{
    dimension.SetLine(line);
    dimension.SetTextCenterPt(line.MidPt()); // initial position of a text that the user will place
    DimLine(db, dimension, db->EffectiveUnits());
}

// Linear

/// A line with a smaller offset, in points, is horizontal or vertical.
constexpr double kStraight = 0.01;

bool IsLevelOrUpright(const TGLine& measured)
{
    return std::min(std::abs(measured.Delta().h), std::abs(measured.Delta().v)) <= kStraight;
}

bool LiesAtAllowedAngle(const TGPtr<TGDB>& db, const TGLine& measured)
{
    return LineLength(db->RestrictedPt(measured.p1, measured.p2), measured.p2) <= kStraight;
}

/// Whether the direction from this point of a slanted line to the place is closer to perpendicular than to
/// horizontal or vertical.
bool LiesSquareOff(const TGLine& measured, const TGPoint& place, const TGPoint& from)
{
    const TGPoint away = place - from;
    return !IsLevelOrUpright(measured) &&
           std::abs(measured.Delta().Normalized().Cross(away)) > std::max(std::abs(away.h), std::abs(away.v));
}

/// 1 if the direction to the place is exactly perpendicular to the line, horizontal or vertical; otherwise
/// less.
double Straightness(const TGLine& measured, const TGPoint& place, const TGPoint& from)
{
    const TGPoint way = (place - from).Normalized();
    return std::max({std::abs(measured.Delta().Normalized().Cross(way)), std::abs(way.h), std::abs(way.v)});
}

/// The midpoint of a side, or the point where it was pressed if the dimension was dragged straighter from
/// there.
TGPoint PulledFrom(const TGLine& side, const TGPoint& place, const TGPoint& pressed)
{
    constexpr double kByHand = 0.995; // within six degrees
    const double fromMiddle = Straightness(side, place, side.MidPt());
    return Straightness(side, place, pressed) > std::max(fromMiddle, kByHand) ? pressed : side.MidPt();
}

/// Whether the dimension line is horizontal. It is if the place is above or below the points, and vertical if
/// it is beside them. Diagonally off a corner of their bounds, the longer side is measured.
bool RunsLevel(const TGLine& measured, const TGPoint& place)
{
    const TGRect box = measured.Bounds();
    const double toSide = std::min(place.h - box.left, box.right - place.h),
                 toTopOrBottom = std::min(place.v - box.top, box.bottom - place.v);
    const bool isOffACorner = toSide < 0 && toTopOrBottom < 0;
    if (isOffACorner || toSide == toTopOrBottom || IsLevelOrUpright(measured))
        return box.Width() >= box.Height();
    return toTopOrBottom < toSide;
}

bool RunsAlongPoints(const TGPtr<TGDB>& db, const TGLine& measured, const TGPoint& place, DimensionWay way,
                     const std::optional<TGPoint>& pressed)
{
    switch (way) {
    case DimensionWay::alongPoints:
        return true;
    case DimensionWay::levelOrUpright:
        return false;
    case DimensionWay::ofSide:
        return LiesSquareOff(measured, place,
                             PulledFrom(measured, place, pressed.value_or(measured.MidPt())));
    case DimensionWay::ofPoints:
        return LiesAtAllowedAngle(db, measured) && LiesSquareOff(measured, place, measured.MidPt());
    }
    return false;
}

TGObject WitnessLine(const TGPtr<TGDB>& db, const TGPoint& measured, const TGPoint& end)
{
    constexpr double kLeastPixels = 4; // when zoomed out, this distance is in points of the drawing instead
    if (EqualTPt(measured, end, kLeastPixels / std::max(db->Zoom(), 1.0)))
        return PlainPart(T::empty);
    TGObject witness = PlainPart(T::line);
    witness.SetLinePts(measured, end);
    ExtendWitLine(witness);
    return witness;
}

// Angular

TGPoint TowardFarEnd(const TGLine& line, const TGPoint& vertex)
{
    return (LineLength(vertex, line.p1) > LineLength(vertex, line.p2) ? line.p1 : line.p2) - vertex;
}

bool Parallel(const TGLine& a, const TGLine& b)
{
    return std::abs(a.Cross(b)) <= kParallel * a.Length() * b.Length();
}

/// Returns the vertex of the angle. Lines that continue each other from a common end also have one.
std::optional<TGPoint> Vertex(const TGLine& a, const TGLine& b)
{
    if (SamePoint(a.p1, a.p2) || SamePoint(b.p1, b.p2))
        return {};
    if (TGPoint crossing; !Parallel(a, b) && LineXLine(a, b, crossing))
        return crossing;
    for (const TGPoint& end : {a.p1, a.p2})
        if ((SamePoint(end, b.p1) || SamePoint(end, b.p2)) &&
            TowardFarEnd(a, end).Dot(TowardFarEnd(b, end)) < 0)
            return end;
    return {};
}

/// Returns the direction of the half of the line that contains the point. If neither does, returns that of
/// the longer half.
TGPoint HalfToward(const TGLine& line, const TGPoint& vertex, const TGPoint& point)
{
    const TGPoint along = line.Delta().Normalized();
    const double reach = (point - vertex).Dot(along);
    return (std::abs(reach) < kCoincidence ? TowardFarEnd(line, vertex).Dot(along) : reach) < 0 ? -along
                                                                                                : along;
}

/// Returns the half of the line that is nearer to the arc's point. But while the point is within an obtuse
/// angle, that angle is measured, even if the point is close to the first leg.
TGPoint SecondLeg(const TGPoint& firstLeg, const TGLine& line, const TGPoint& vertex, const TGPoint& place)
{
    const TGPoint nearer = HalfToward(line, vertex, place), spoke = (place - vertex).Normalized();
    if (std::abs(firstLeg.Cross(nearer)) <= kParallel)
        return -firstLeg;
    const double side = firstLeg.Cross(spoke);
    if (std::abs(side) <= kParallel)
        return TowardFarEnd(line, vertex).Dot(nearer) < 0 ? -nearer : nearer;
    const TGPoint onThisSide = side * firstLeg.Cross(nearer) > 0 ? nearer : -nearer;
    return side * spoke.Cross(onThisSide) > 0 ? onThisSide : nearer;
}

double ArcAngleOf(const TGPoint& direction)
{
    return ReducePeriod(direction.Angle() + kPi / 2, 0, 2 * kPi);
}

void MeasureAngle(const TGPtr<TGDB>& db, TGObject& arc)
{
    InitDimArcHandle(db, arc);
    // The layout only places centered text. Other text stays at this initial position.
    arc.SetTextCenterPt(GetArcPt(arc.UnRtRect(), arc.StartAngle() + arc.ArcAngle() / 2 - kPi / 2, 0));
    DimArc(db, arc);

    TGLine line = arc.DimData().Line();
    PerpendicularToLine(arc.UnRtRect().MidPt(), arc.TextRect().MidPt(), line.p1, line.p2, true);
    arc.DimData().SetLine(line);
}

} // namespace

TGLine PlaceDimensionLine(const TGPtr<TGDB>& db, const TGLine& measured, TGPoint place, DimensionWay way,
                          const std::optional<TGPoint>& pressed)
{
    if (RunsAlongPoints(db, measured, place, way, pressed))
        return measured + (place - measured.PerpendicularPt(place));
    if (RunsLevel(measured, place))
        return {{measured.p1.h, place.v}, {measured.p2.h, place.v}};
    return {{place.h, measured.p1.v}, {place.h, measured.p2.v}};
}

TGObject MakeDimensionObject(TGPtr<TGDB> db, TGLine measured, TGPoint place, DimensionWay way,
                             const std::optional<TGPoint>& pressed)
{
    if (db->ConstrainRequested())
        way = DimensionWay::alongPoints;
    return MakeDimensionAlong(db, PlaceDimensionLine(db, measured, place, way, pressed), measured);
}

TGObject MakeDimensionAlong(TGPtr<TGDB> db, const TGLine& line, const TGLine& measured)
{
    if (SamePoint(line.p1, line.p2))
        return {};
    TGObject measuring = NewToolObject(T::dimLine);
    InitDimHandle(db, measuring);
    if (line.Length() < gDimSettings.MinInsideLen())
        measuring.SetDimFlag(TGDimensionDataRef::arrowsInside, false);
    Measure(db, measuring, line);

    TGObject dimension =
        Grouped(db, TGGroupType::linearDim,
                {measuring, WitnessLine(db, measured.p1, line.p1), WitnessLine(db, measured.p2, line.p2),
                 NewToolObject(T::empty), NewToolObject(T::empty)});
    if (WantsArrowsOutside(measuring))
        InitDimLineArrowsOutside(dimension);
    CoverOwnLines(dimension);
    return dimension;
}

TGObject MakeDimensionObject(TGPtr<TGDB> db, const TGObject& circle, TGPoint place, bool diameter)
{
    const TGRect box = circle.UnRtRect();
    if (box.Empty())
        return {};
    TGObject measuring = NewToolObject(T::dimLine);
    InitDimHandle(db, measuring, diameter ? diameterDimensionToolID : radialDimensionToolID);
    double angle = 0;
    (diameter ? SetDiamDim : SetRadDim)(measuring, box, PlaceOnArc(circle, place, diameter), angle);
    Measure(db, measuring, measuring.Line());

    TGObject dimension =
        Grouped(db, diameter ? TGGroupType::diamDim : TGGroupType::radDim, {measuring, PlainPart(T::empty)});
    if (NeedsCircleLeader(box.MidPt(), measuring.Line().p2, place))
        AddCircleLeader(dimension.GroupList(), place);
    if (WantsArrowsOutside(measuring) || !HasRoomForArrows(measuring))
        InitCDArrowsOutside(dimension);
    CoverOwnLines(dimension);
    return dimension;
}

TGObject MakeDimensionObject(TGPtr<TGDB> db, TGPoint onA, TGPoint place, TGPoint a1, TGPoint a2, TGPoint b1,
                             TGPoint b2)
{
    const std::optional<TGPoint> vertex = Vertex({a1, a2}, {b1, b2});
    if (!vertex || SamePoint(*vertex, place))
        return {};
    db->SetLastClick(*vertex);
    db->UnselectAll(false);

    const TGPoint firstLeg = HalfToward({a1, a2}, *vertex, onA);
    const double start = ArcAngleOf(firstLeg),
                 end = ArcAngleOf(SecondLeg(firstLeg, {b1, b2}, *vertex, place));
    TGObject measuring = NewToolObject(T::dimArc);
    SetAngDimArc(measuring, *vertex, place, start, end < start ? end + 2 * kPi : end);
    MeasureAngle(db, measuring);

    TGObject firstWitness, secondWitness;
    AddDimArcLeaders(measuring, a1, a2, b1, b2, firstWitness, secondWitness);
    TGObject dimension =
        Grouped(db, TGGroupType::angDim,
                {measuring, firstWitness, secondWitness, NewToolObject(T::empty), NewToolObject(T::empty)});
    if (WantsArrowsOutside(measuring))
        InitDimArcArrowsOutside(dimension);
    return dimension;
}

bool PickCircleDimObj(TGPtr<TGDB> db, TGObject& out, TGPoint point)
{
    out = PickShapeOfKindToSnapTo(db, point, {T::oval, T::arc, T::rrect});
    if (out.ObjectType() == T::rrect) {
        out = RoundCornerAt(out, point);
        if (out.EmptyObject())
            out = PickShapeOfKindToSnapTo(db, point, {T::oval, T::arc});
    }
    return out.NotEmptyObject();
}

void SayWhyNoCircle(TGPtr<TGDB> db, TGPoint point, const std::vector<TGObjectType>& taken)
{
    const T kind = PickShapeOfKindToSnapTo(db, point, {T::bez, T::smooth, T::rrect, T::poly}).ObjectType();
    if (kind == T::rrect)
        SayUntilNextPress(u"Click one of the round corners"_qs);
    else if (kind == T::bez || kind == T::smooth)
        SayUntilNextPress(u"This is a curve now, not a circle"_qs);
    else if (kind == T::poly && std::ranges::count(taken, T::poly) == 0)
        SayUntilNextPress(u"This is a polygon, not a circle"_qs);
    else if (LiesInShapeOfKind(db, point, taken))
        SayUntilNextPress(u"Click the outline"_qs);
}
