/*
 * Writes the values of an edit record back to an object of the drawing. The functions for shapes
 * compare the record with the present geometry, return false instead of flattening a shape to a
 * line, and otherwise set or map its rectangle. Groups and references are first moved to the new
 * center and then scaled about it. Dimensions get a new measuring line, after which their other
 * parts follow it. Values that were not changed should leave the stored geometry exactly as it
 * was, so many steps test for equality before they write.
 */
#include "Tessagramdb/Edit/EditRecordsToObject.h"

#include "QuorCommon/TGAngles.h"
#include "QuorCommon/Turns.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/Dimensions/ReshapeDimensions.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Object/ObjectMapping.h"
#include "Tessagramdb/Object/RotateObject.h"
#include "Tessagramdb/Object/ScaleObject.h"
#include "Tessagramdb/Operations/Mirror.h"

#include <optional>
#include <utility>

using T = TGObjectType;

namespace {

/// Returns the rotation for the angle in a record; exactly `present` if the angle was not changed.
double RotationOf(double shown, double present)
{
    // Subtracting twice from a full turn can lose the last bits of a rotation, so an unchanged
    // angle must not be converted back.
    if (shown == ShownRotation(present))
        return present;
    // If a full turn is 360, a shown angle of 30 gives 330, and 0 gives 360, which fmod reduces to
    // 0. Above a full turn the difference is negative, and fmod keeps that sign: 400 gives -40,
    // hence the next call.
    double rotation = std::fmod(kFullTurn - shown, kFullTurn);
    MakeAnglePositive(rotation);
    return rotation;
}

void SetShownRotation(TGObject& object, double shown)
{
    if (const double rotation = RotationOf(shown, object.RotationAngle()); rotation != object.RotationAngle())
        object.SetRotationAngle(rotation);
}

/// Returns the rectangle of the ellipse. Along an axis that did not change, it has the exact sides of
/// `present`.
TGRect RectAround(const EllipseEditRec& ellipse, const TGRect& present)
{
    // The center and the radius are compared together, because each side depends on both. With
    // sides at 1 and 4, a center of 2.5 and a radius of 1.5 count as unchanged, and the sides are
    // copied instead of being recomputed.
    TGRect rect(ellipse.centre, ellipse.radiusX, ellipse.radiusY);
    if (present.MidPt().h == ellipse.centre.h && present.Width() / 2 == ellipse.radiusX)
        rect.left = present.left, rect.right = present.right;
    if (present.MidPt().v == ellipse.centre.v && present.Height() / 2 == ellipse.radiusY)
        rect.top = present.top, rect.bottom = present.bottom;
    return rect;
}

/// Whether the change would flatten a shape to a line.
bool Flattens(const TGRect& from, const TGRect& to)
{
    // A shape that is already flat may stay flat: 40 by 0 can become 50 by 0, but 40 by 20 can't
    // become 40 by 0. Each axis is judged on its own.
    return (IsFlat(to.Width()) && !IsFlat(from.Width())) || (IsFlat(to.Height()) && !IsFlat(from.Height()));
}

bool MapUnlessFlattened(TGPtr<TGDB> db, TGObject& object, const TGRect& from, const RectEditRec& record)
{
    const TGRect to(record.topLeft, record.bottomRight);
    if (Flattens(from, to))
        return false;
    if (to != from)
        object.Map(db, from, to);
    return true;
}

} // namespace

double ShownRotation(double rotation)
{
    // RotationOf compares with this exact result to detect an unchanged angle, so a record must be
    // filled through this function. The result is not reduced: a rotation of 0 is shown as a full
    // turn.
    return kFullTurn - rotation;
}

// Shapes

bool OvalEditRecToObj(TGPtr<TGDB> db, const EllipseEditRec& record, TGObject& object)
{
    const TGRect present = object.UnRtRect(), rect = RectAround(record, present);
    // This has to come before the first setter, so that a refused record leaves the object
    // untouched.
    if (Flattens(present, rect))
        return false;
    object.SetUnRtRect(rect);
    if (object.WhatObjInSet(T::rOval, T::rtArc))
        SetShownRotation(object, record.angle);
    if (object.WhatObjInSet(T::arc, T::rtArc, T::dimArc)) {
        object.SetStartAngle(record.start);
        object.SetArcAngle(record.arc);
    }
    // The dimension is laid out last, when its rectangle and angles have their new values.
    if (object.ObjectType() == T::dimArc)
        DimArc(db, object);
    return true;
}

bool CircleEditRecToObj(TGPtr<TGDB> db, const CircleEditRec& record, TGObject& object)
{
    // The angle is omitted and becomes 0; OvalEditRecToObj reads it only for rOval and rtArc.
    return OvalEditRecToObj(db, {record.centre, record.radius, record.radius, record.start, record.arc},
                            object);
}

bool RectEditRecToObj(const RectEditRec& record, TGObject& object)
{
    const TGRect present = object.UnRtRect(), rect(record.topLeft, record.bottomRight);
    if (Flattens(present, rect))
        return false;
    if (rect != present)
        object.SetUnRtRect(rect);
    // The object stores twice the corner radius: a typed radius of 5 is set as 10.
    if (object.ObjectType() == T::rrect)
        object.SetOvalRad(2 * record.cornerRadius);
    if (object.ObjectType() != T::rect)
        SetShownRotation(object, record.angle);
    return true;
}

bool PolyEditRecToObj(TGPtr<TGDB> db, const RectEditRec& record, TGObject& object)
{
    return MapUnlessFlattened(db, object, object.Bounds(db), record);
}

bool ImageEditRecToObj(TGPtr<TGDB> db, const RectEditRec& record, TGObject& object)
{
    // The record contains the visible part of the picture, before its rotation.
    const double rotation = RotationOf(record.angle, object.RotationAngle());
    // The rectangles in the record are unrotated, so the mapping must happen without rotation. The
    // new rotation is computed beforehand, since it needs the present one, and is set even if the
    // mapping is refused; otherwise the picture would stay at 0.
    object.SetRotationAngle(0);
    const bool mapped = MapUnlessFlattened(db, object, object.CropRect(), record);
    object.SetRotationAngle(rotation);
    return mapped;
}

// Symbols, groups, references

void SymbolEditRecToObj(const GroupEditRec& record, TGObject& object)
{
    // The scales are absolute values of the symbol and are set directly. The width and height in
    // the record are not used.
    object.SetSymbolPt(record.centre);
    object.SetSymbolAngle(RotationOf(record.angle, object.SymbolAngle()));
    object.SetSymHScale(record.scaleX);
    object.SetSymVScale(record.scaleY);
}

namespace {

/// Smaller differences are not visible in any field.
constexpr double kSameSize = 1e-6;

/// Returns the scale at which an object gets the wanted size; a negative scale mirrors it. Rotated rectangles
/// and dimension texts do not grow in proportion to their group, so the scale is found by iteration. If there
/// is no solution, returns the scale that would be correct for other objects.
template <typename SizeAt>
double ScaleForSize(double wanted, double present, const SizeAt& sizeAt)
{
    constexpr int kSteps = 30;
    // This is the secant method on the magnitude of the scale; the sign comes from `plain`.
    // Suppose 20 of a width of 100 does not grow, and 180 is wanted. `plain` is 1.8 and gives 164,
    // so the next scale is 1.8 + 16 * 0.8 / 64 = 2, which gives 180. An object that grows in
    // proportion never enters the loop.
    const double plain = wanted / present, goal = std::abs(wanted);
    double scale = std::abs(plain), size = sizeAt(plain), lastScale = 1, lastSize = present;
    for (int step = 0; step < kSteps && !NearlyEqual(size, goal, kSameSize); ++step) {
        const double next = scale + (goal - size) * (scale - lastScale) / (size - lastSize);
        // Two equal sizes make the divisor 0, so the result is infinite or not a number. A scale
        // of 0 or less would collapse the object or contradict the sign.
        if (!std::isfinite(next) || next <= 0)
            return plain;
        lastScale = std::exchange(scale, next);
        lastSize = std::exchange(size, sizeAt(std::copysign(next, plain)));
    }
    return NearlyEqual(size, goal, kSameSize) ? std::copysign(scale, plain) : plain;
}

} // namespace

void GroupEditRecToObj(TGPtr<TGDB> db, const GroupEditRec& record, const GroupEditRec& before,
                       TGObject& object)
{
    std::optional<StKeptCopyDistances> asItsHandlesDo;
    // Both scales are 1 when the size is given by the width and height. The guard then lives until
    // the end of the function, and so covers the trial copies as well as the final scaling.
    if (record.scaleX == 1 && record.scaleY == 1)
        asItsHandlesDo.emplace();
    const TGRect present = object.Bounds(db);
    object.Offset(db, record.centre - present.MidPt());
    // Trial scales are applied to a copy, so the object itself is scaled just once, below.
    const auto sizeAt = [&](double horizontal, double vertical) {
        TGObject scaled = object.Copy();
        ScaleObjectAcur(db, scaled, false, horizontal, vertical, record.centre);
        return scaled.Bounds(db).Size();
    };
    // A typed scale takes precedence: the width counts only if the scale is 1 and the width
    // differs from `before`. The vertical search runs second and already uses the horizontal scale
    // that was found.
    double horizontal = record.scaleX, vertical = record.scaleY;
    if (horizontal == 1 && record.width != before.width)
        horizontal = ScaleForSize(record.width, present.Width(),
                                  [&](double scale) { return sizeAt(scale, vertical).h; });
    if (vertical == 1 && record.height != before.height)
        vertical = ScaleForSize(record.height, present.Height(),
                                [&](double scale) { return sizeAt(horizontal, scale).v; });
    // A negative scale reverses the second rectangle, which is how the mirroring is passed on.
    FlipContentBeforeMap(db, object, {0, 0, 1, 1}, {0, 0, horizontal, vertical});
    ScaleObjectAcur(db, object, false, horizontal, vertical, record.centre);
    // Parts that do not grow in proportion can shift the middle of the bounds, so the group is
    // centered again.
    if (const TGPoint middle = object.Bounds(db).MidPt(); !EqualTPt(middle, record.centre, kSameSize))
        object.Offset(db, record.centre - middle);
}

void ReferenceEditRecToObj(TGPtr<TGDB> db, const GroupEditRec& record, TGObject& object)
{
    const TGReferenceDataRef reference = object.ReferenceData();
    // The record has the absolute scale, but the object is scaled relative to its present one:
    // from 2 to 3, the ratio is 1.5. A present scale of 0 gives no finite ratio, and the scaling
    // is skipped.
    const double ratio = record.scaleX / reference.Scale();
    // RotationOf returns the present angle itself if it was not changed, so the difference is then
    // exactly 0 and no rotation takes place.
    const double turn = RotationOf(record.angle, reference.RotAngle()) - reference.RotAngle();
    object.Offset(db, record.centre - ObjCenterPt(&object));
    if (std::isfinite(ratio)) {
        FlipContentBeforeMap(db, object, {0, 0, 1, 1}, {0, 0, ratio, ratio});
        ScaleObjectAcur(db, object, false, ratio, ratio, record.centre);
    }
    if (turn != 0)
        object.Rotate(db, turn, record.centre);
}

// Dimensions

namespace {

void SetDimensionLine(TGPtr<TGDB> db, const LineEditRec& record, const TGUnitRecord& units,
                      TGObject& dimension)
{
    dimension.SetLinePts(record.first, record.second);
    DimLine(db, dimension, units);
}

/// Moves the dimension without its measured points, if both ends move sideways by the same distance.
void MoveSideways(TGPtr<TGDB> db, const LineEditRec& record, double scale, TGObject& group)
{
    const TGLine line = group.GroupList()[kMeasuringPart].Line();
    // The difference from the foot of the perpendicular is the sideways part of the move. If a
    // line from (0, 0) to (100, 0) goes to (0, 10) and (100, 10), both parts are (0, 10). Moving
    // one end sideways, or shifting the line along itself, does not pass the test below.
    const TGPoint first = record.first - line.PerpendicularPt(record.first);
    const TGPoint second = record.second - line.PerpendicularPt(record.second);
    if (!first.Null() && SamePoint(first, second) && CanMoveSideways(group))
        SetLinearDimension(db, group, kMeasuringPart, record.first, scale);
}

void MoveWitnessLines(TGPtr<TGDB> db, TGObject& group, const TGLine& old)
{
    const TGObjectList members = group.GroupList();
    // Each witness line follows its own end, so a change of length moves them by different
    // amounts.
    members[kFirstWitnessPart].Offset(db, members[kMeasuringPart].Line().p1 - old.p1);
    members[kSecondWitnessPart].Offset(db, members[kMeasuringPart].Line().p2 - old.p2);
    if (!members[kMeasuringPart].DimFlag(TGDimensionDataRef::arrowsInside))
        InitDimLineArrowsOutside(group);
}

/// Moves the leader and the text with the end that has moved. The text becomes horizontal, and keeps the
/// position set by the user.
void MoveLeader(TGPtr<TGDB> db, TGObject& group, const TGLine& old, TGPoint textCentre)
{
    TGObject& dimension = group.GroupList()[kMeasuringPart];
    if (TGObject& leader = group.GroupList()[kCircleLeaderPart]; leader.NotEmptyObject()) {
        const TGLine line = dimension.Line();
        // If both ends have moved, the shift of the first one counts.
        const TGPoint shift = line.p1 != old.p1 ? line.p1 - old.p1 : line.p2 - old.p2;
        leader.Offset(db, shift);
        dimension.SetTextCenterPt(textCentre + shift);
    }
    dimension.SetTextJustification(kTextByUser);
    dimension.SetDimFlag(TGDimensionDataRef::rotatedText, false);
}

} // namespace

void DimEditRecToObj(TGPtr<TGDB> db, const LineEditRec& record, const TGUnitRecord& units, TGObject& object)
{
    if (!DimensionLineOf(object))
        return;
    // A dimension line that is not in a group has no other parts to move.
    if (object.ObjectType() == T::dimLine)
        return SetDimensionLine(db, record, units, object);

    if (object.SpecialGroupKind() == TGGroupType::linearDim)
        MoveSideways(db, record, units.Scale(), object);
    TGObject& dimension = object.GroupList()[kMeasuringPart];
    // Read after MoveSideways, which may already have moved the line, so that the other parts
    // receive just the remaining shift.
    const TGLine old = dimension.Line();
    const TGPoint way = record.second - record.first;
    // A linear dimension with a witness line is turned as a whole, and the steps below are
    // skipped.
    if (WouldTurn(old, way) && object.SpecialGroupKind() == TGGroupType::linearDim &&
        object.GroupList()[kFirstWitnessPart].NotEmptyObject())
        return TurnWithSecondPoint(db, object, way, units.Scale());

    // Taken before the line is set, because the new layout can move the text; MoveLeader needs the
    // old position.
    const TGPoint textCentre = dimension.TextRect().MidPt();
    SetDimensionLine(db, record, units, dimension);
    if (object.SpecialGroupKind() == TGGroupType::linearDim)
        MoveWitnessLines(db, object, old);
    else
        MoveLeader(db, object, old, textCentre);
    // The changes above were made to members of the group, so the group is marked itself.
    object.SetChanged();
}
