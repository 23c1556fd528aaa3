/*
 * Moves objects and scales them from one rectangle to another, kind by kind. Offset and Map look
 * up a procedure in the method table of the kind, run it and mark the object as changed; the
 * constants near the end fill these entries. Groups and references pass the work on to their
 * members, which come back through the same two methods. Whether pens scale along is read from
 * global switches, which the scoped classes set and put back. For rotated shapes, the new sides
 * and angle are calculated from the two scale factors and the old angle.
 */
#include "Tessagramdb/Object/ObjectMapping.h"

#include "QuorCommon/TGAngles.h"
#include "QuorCommon/TGMatrix3x3.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/Dimensions/ReshapeDimensions.h"
#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Object/OwnPoints.h"
#include "Tessagramdb/Object/PenScale.h"
#include "Tessagramdb/Object/ReferenceMask.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Text/TGText.h"

#include <cmath>
#include <utility>

using T = TGObjectType;

namespace {

// Shared by the whole program and read while objects are being mapped. Change them through the
// scoped classes, since a value left behind would affect later scalings.
bool gScaleLine = false;
bool gScaleText = false;
bool gReframeText = false;
bool gKeepsCopyDistances = false;

} // namespace

bool ScaleLine()
{
    return gScaleLine;
}

void SetScaleLine(bool on)
{
    gScaleLine = on;
}

bool ScaleText()
{
    return gScaleText;
}

void SetScaleText(bool on)
{
    gScaleText = on;
}

bool ReframeText()
{
    return gReframeText;
}

// std::exchange sets the new value and keeps the old one for the destructor in a single step.
// Nested instances must end in reverse order, as local variables do, or the wrong values are put
// back.
StScaleSwitches::StScaleSwitches(bool line, bool text, bool reframeText)
    : mLine(std::exchange(gScaleLine, line)), mText(std::exchange(gScaleText, text)),
      mReframeText(std::exchange(gReframeText, reframeText))
{
}

StScaleSwitches::~StScaleSwitches()
{
    gScaleLine = mLine;
    gScaleText = mText;
    gReframeText = mReframeText;
}

bool KeepsCopyDistances()
{
    return gKeepsCopyDistances;
}

StKeptCopyDistances::StKeptCopyDistances(bool kept) : mBefore(std::exchange(gKeepsCopyDistances, kept)) {}

StKeptCopyDistances::~StKeptCopyDistances()
{
    gKeepsCopyDistances = mBefore;
}

void TGObject::Offset(TGPtr<TGDB> db, TGPoint offset)
{
    // A kind without an entry is neither moved nor marked as changed.
    if (const auto move = Methods().Offset) {
        move(db, this, offset);
        SetChanged();
    }
}

void TGObject::Map(TGPtr<TGDB> db, TGRect from, TGRect to)
{
    if (const auto map = Methods().Map) {
        map(db, this, from, to);
        SetChanged();
    }
}

void OffsetObj(TGPtr<TGDB> db, TGObject* object, TGPoint offset)
{
    object->Offset(db, offset);
}

void OffsetList(TGPtr<TGDB> db, const TGObjectList& list, TGPoint offset)
{
    for (TGObject& object : list)
        object.Offset(db, offset);
}

void MapObj(TGPtr<TGDB> db, unsigned long index, const TGObjectList& list, const TGRect& from,
            const TGRect& to)
{
    list[index].Map(db, from, to);
}

namespace {

/// The smaller of the horizontal and the vertical factor; 1 if neither can be calculated.
double PenFactor(const TGRect& from, const TGRect& to)
{
    // Starts at infinity so that the first usable side wins. A side of length 0 is passed over, as
    // with a level line: from 100 x 0 to 50 x 0 gives 0.5. If both sides are passed over, infinity
    // remains and the result is 1.
    double factor = HUGE_VAL;
    const auto consider = [&factor](double source, double target) {
        if (source != 0 && target != 0)
            factor = std::min(factor, std::abs(target / source));
    };
    consider(from.Width(), to.Width());
    consider(from.Height(), to.Height());
    return std::isfinite(factor) ? factor : 1;
}

} // namespace

void ScalePenSize(TGObject* object, const TGRect& from, const TGRect& to)
{
    const double size = object->PenSize() * PenFactor(from, to);
    // Rounded to thousandths: a width of 0.125 that is halved becomes 0.063. A size that is not
    // finite leaves the line width alone.
    if (std::isfinite(size))
        object->SetLineWidth(std::round(size * 1000) / 1000);
}

namespace {

/// A rectangle and its rotation about its center, as rotated objects store it.
struct TurnedRect
{
    TGRect rect;
    double angle;
};

/// The horizontal and the vertical factor, negative if flipped.
TGPoint Factors(const TGRect& from, const TGRect& to)
{
    TGPoint factors(1, 1);
    factors.DTransform(TGMatrix3x3().Map(from, to));
    return factors;
}

/// The scale factors of the two sides of a rotated rectangle.
TGPoint SideFactors(const TGPoint& factors, double angle)
{
    double sine, cosine;
    SinCos(angle, sine, cosine);
    // The first side points along (cos, sin) and the second one across it, so each is stretched by
    // the length of its scaled unit vector. At 90° with factors (2, 1) the first side gets 1 and
    // the second 2.
    return {std::hypot(factors.h * cosine, factors.v * sine),
            std::hypot(factors.h * sine, factors.v * cosine)};
}

double MapAngle(double angle, const TGPoint& factors)
{
    const TGPoint size(std::abs(factors.h), std::abs(factors.v));
    double sine, cosine;
    SinCos(angle, sine, cosine);
    // Equal factors leave the angle as it is. Otherwise 45° with factors (2, 1) becomes
    // atan2(0.707, 1.414), about 26.6°.
    if (size.h != size.v)
        angle = std::atan2(size.v * sine, size.h * cosine);
    // One flip reverses the sense of rotation. Two flips are a half turn, which the outline of a
    // rectangle or an ellipse does not show; MapArc accounts for it in the start angle.
    if ((factors.h < 0) != (factors.v < 0))
        angle = -angle;
    MakeAnglePositive(angle);
    return angle;
}

/// How far two perpendicular sides deviate from a right angle after scaling. 0 if both factors are equal, and
/// for multiples of 90°.
double Lean(double angle, const TGPoint& factors)
{
    using std::numbers::pi;
    constexpr double kRounding = 1e-12;
    // At 45° with factors (2, 1) the sides end up at 26.57° and 153.43°, so the lean is 153.43 -
    // 26.57 - 90, about 36.9°. The remainder drops the half turns that flips bring in.
    const double lean =
        std::remainder(MapAngle(angle + pi / 2, factors) - MapAngle(angle, factors) - pi / 2, pi);
    // Callers compare the result with 0 to choose the simpler way, so rounding noise must not pass
    // as a lean.
    return std::abs(lean) > kRounding ? lean : 0;
}

/// The new angle of a rotated shape, and the scale factors of its two sides.
struct Growth
{
    double angle;
    TGPoint sides;
};

/// For the rectangle closest to the scaled one, since no kind of object can hold a parallelogram. The longer
/// side has more influence on the angle.
Growth GrowthOfRect(const TGPoint& size, double angle, const TGPoint& factors)
{
    Growth growth{MapAngle(angle, factors), SideFactors(factors, angle)};
    if (const double lean = Lean(angle, factors); lean != 0) {
        const TGPoint sides = size * growth.sides;
        const double first = sides.h * sides.h, second = sides.v * sides.v;
        // An average of the two side directions, weighted by the squared lengths; the angles are
        // doubled because a side has no front or back. The first side pulls towards 0 and the
        // second towards lean. For a square at 45° with factors (2, 1), turn is half the lean,
        // 18.4°, which takes the angle from 26.6° back to 45°.
        const double turn = std::atan2(second * std::sin(2 * lean), first + second * std::cos(2 * lean)) / 2;
        growth.angle += turn;
        // Each side is shortened to its projection on the new axes. In the same example 1.58 *
        // 0.949 makes both factors 1.5.
        growth.sides *= TGPoint(std::cos(turn), std::cos(lean - turn));
        MakeAnglePositive(growth.angle);
    }
    return growth;
}

TurnedRect MapTurned(const TurnedRect& source, const TGRect& from, const TGRect& to)
{
    const TGPoint factors = Factors(from, to);
    // An upright rectangle maps exactly. Rectify puts its edges in order again after a flip.
    if (source.angle == 0) {
        TGRect rect = source.rect;
        rect.Map(from, to);
        rect.Rectify();
        return {rect, 0};
    }
    const Growth growth = GrowthOfRect(source.rect.Size(), source.angle, factors);
    TGPoint centre = source.rect.MidPt();
    centre.Map(from, to);
    const TGPoint half = source.rect.Size() * growth.sides * 0.5;
    return {TGRect(centre, half.h, half.v), growth.angle};
}

/// Exact, since a scaled ellipse is still an ellipse. Its longer axis stays the longer one.
TurnedRect MapTurnedOval(const TurnedRect& source, const TGRect& from, const TGRect& to)
{
    const TGPoint factors = Factors(from, to);
    const double lean = Lean(source.angle, factors);
    if (source.angle == 0 || lean == 0)
        return MapTurned(source, from, to);
    const TGPoint half = source.rect.Size() * SideFactors(factors, source.angle) * 0.5;
    // sign chooses which true axis of the ellipse belongs to h: the longer one if the first scaled
    // half axis is at least as long as the second, otherwise the shorter one.
    const double first = half.h * half.h, second = half.v * half.v, sign = first < second ? -1 : 1;
    // A circle of radius 1 at 45° with factors (2, 1) has two scaled half axes of 1.58 and a lean
    // of 36.9°. turn becomes -26.6°, the angle 26.6 - 26.6 = 0, and the new half axes are 2 and 1.
    const double turn =
        std::atan2(-sign * second * std::sin(2 * lean), sign * (first - second * std::cos(2 * lean))) / 2;
    TGPoint centre = source.rect.MidPt();
    centre.Map(from, to);
    double angle = MapAngle(source.angle, factors) + turn;
    MakeAnglePositive(angle);
    return {TGRect(centre, std::hypot(half.h * std::cos(turn), half.v * std::sin(lean - turn)),
                   std::hypot(half.h * std::sin(turn), half.v * std::cos(lean - turn))),
            angle};
}

// Offset

void OffsetDataRect(TGPtr<TGDB>, TGObject* object, const TGPoint& offset)
{
    object->SetDataRect(object->DataRect() + offset);
}

void OffsetDimLine(TGPtr<TGDB> db, TGObject* object, const TGPoint& offset)
{
    const TGLine before = object->Line();
    object->SetLine(before + offset);
    object->SetTextRect(object->TextRect() + offset);
    // FollowDimLine gets the line from before the move, so that is read ahead of SetLine. Without
    // a database nothing follows.
    if (db && object->DimFlag(TGDimensionDataRef::baseline))
        FollowDimLine(db, *object, before);
}

void OffsetTurned(TGPtr<TGDB>, TGObject* object, const TGPoint& offset)
{
    object->SetUnRtRect(object->UnRtRect() + offset);
}

void OffsetDimArc(TGPtr<TGDB> db, TGObject* object, const TGPoint& offset)
{
    OffsetTurned(db, object, offset);
    object->SetTextRect(object->TextRect() + offset);
}

void OffsetPoly(TGPtr<TGDB>, TGObject* object, const TGPoint& offset)
{
    object->PolygonRef().Offset(offset);
}

void OffsetCropped(TGPtr<TGDB>, TGObject* object, const TGPoint& offset)
{
    object->SetDestRect(object->DestRect() + offset);
    object->SetCropRect(object->CropRect() + offset);
}

void OffsetSymbol(TGPtr<TGDB>, TGObject* object, const TGPoint& offset)
{
    object->SetSymbolPt(object->SymbolPt() + offset);
}

void OffsetGroup(TGPtr<TGDB> db, TGObject* object, const TGPoint& offset)
{
    OffsetList(db, object->GroupList(), offset);
}

void OffsetExternalGroup(TGPtr<TGDB> db, TGObject* object, const TGPoint& offset)
{
    if (const ExternalProcedure move(object, &TGMethodTable::Offset); move)
        move(db, object, offset);
    else
        OffsetGroup(db, object, offset);
}

void OffsetVectors(TGPtr<TGDB>, TGObject* object, const TGPoint& offset)
{
    for (TGPoint& point : object->VectorData().Points())
        point += offset;
}

void OffsetPath(TGPtr<TGDB>, TGObject* object, const TGPoint& offset)
{
    TGPath path = object->Path();
    path.Transform(TGMatrix3x3().Translate(offset));
    object->SetPath(path);
}

void OffsetText(TGPtr<TGDB>, TGObject* object, const TGPoint& offset)
{
    if (TGText* text = object->TextData())
        text->Offset(offset);
}

void OffsetReference(TGPtr<TGDB> db, TGObject* object, const TGPoint& offset)
{
    const StKeptNumbers ofItsFile;
    const TGReferenceDataRef reference = object->ReferenceData();
    OffsetList(db, reference.ObjList(), offset);
    reference.ClipMask().Offset(offset);
}

// Map

void MapDataRect(TGPtr<TGDB>, TGObject* object, const TGRect& from, const TGRect& to)
{
    TGRect rect = object->DataRect();
    rect.Map(from, to);
    rect.Rectify();
    object->SetDataRect(rect);
}

TGLine MappedLine(const TGObject* object, const TGRect& from, const TGRect& to)
{
    TGLine line = object->Line();
    line.p1.Map(from, to);
    line.p2.Map(from, to);
    return line;
}

void MapLine(TGPtr<TGDB>, TGObject* object, const TGRect& from, const TGRect& to)
{
    // The ends are mapped one by one and not rectified, so after a flip the first end is still the
    // first.
    object->SetLine(MappedLine(object, from, to));
}

/// The text of a dimension keeps its size.
void MapTextCentre(TGObject* object, const TGRect& from, const TGRect& to)
{
    TGPoint centre = object->TextRect().MidPt();
    centre.Map(from, to);
    object->SetTextCenterPt(centre);
}

void MapDimLine(TGPtr<TGDB> db, TGObject* object, const TGRect& from, const TGRect& to)
{
    const TGLine before = object->Line();
    object->SetLine(MappedLine(object, from, to));
    MapTextCentre(object, from, to);
    if (db)
        FollowDimLine(db, *object, before);
}

void MapTurnedObject(TGPtr<TGDB>, TGObject* object, const TGRect& from, const TGRect& to)
{
    // Arcs and rotated ovals lie on an ellipse and have an exact result; the two kinds of
    // rectangle may have to be approximated.
    const auto map = object->WhatObjInSet(T::rtRect, T::rrect) ? MapTurned : MapTurnedOval;
    const TurnedRect mapped = map({object->UnRtRect(), object->RotationAngle()}, from, to);
    object->SetUnRtRect(mapped.rect);
    object->SetRotationAngle(mapped.angle);
}

void MapRoundRect(TGPtr<TGDB> db, TGObject* object, const TGRect& from, const TGRect& to)
{
    MapTurnedObject(db, object, from, to);
    const TGPoint factors = Factors(from, to);
    // There is one radius for both directions, so the smaller factor decides: with factors (2,
    // 0.5) a radius of 10 becomes 5.
    object->SetOvalRad(object->OvalRad() * std::min(std::abs(factors.h), std::abs(factors.v)));
}

void MapArc(TGPtr<TGDB> db, TGObject* object, const TGRect& from, const TGRect& to)
{
    const TGPoint factors = Factors(from, to);
    const bool leftRight = factors.h < 0, upDown = factors.v < 0;
    const bool getsOtherAxes = Lean(object->RotationAngle(), factors) != 0;
    TGPoint first, last;
    // Has to come before MapTurnedObject, which overwrites the rectangle and the angle that the
    // end points depend on.
    object->GetArcPoints(first, last);

    MapTurnedObject(db, object, from, to);
    double start = object->StartAngle();
    // A single flip reverses the direction of the arc, so its sweep changes sign. A start angle of
    // 30° becomes 330° after a left-right flip, 150° after an up-down flip and 210° after both.
    if (leftRight != upDown) {
        start = -start;
        object->SetArcAngle(-object->ArcAngle());
    }
    if (upDown)
        start += std::numbers::pi;
    // Once the ellipse has other axes, the old start angle refers to the wrong ones, so it is
    // found again from the mapped first point. The size of the sweep is kept.
    if (getsOtherAxes) {
        first.Map(from, to);
        GetArcAngle(first, object->UnRtRect(), object->RotationAngle(), start);
    }
    MakeAnglePositive(start);
    object->SetStartAngle(start);
}

void MapDimArc(TGPtr<TGDB> db, TGObject* object, const TGRect& from, const TGRect& to)
{
    MapArc(db, object, from, to);
    MapTextCentre(object, from, to);
    RoundDimArc(db, *object);
}

void MapPoly(TGPtr<TGDB>, TGObject* object, const TGRect& from, const TGRect& to)
{
    object->PolygonRef().Map(from, to);
}

void MapCropped(TGPtr<TGDB>, TGObject* object, const TGRect& from, const TGRect& to)
{
    const TGRect oldCrop = object->CropRect();
    const TurnedRect mapped = MapTurned({oldCrop, object->RotationAngle()}, from, to);
    TGRect whole = object->DestRect();
    // The whole picture undergoes the same change as its visible part, so the crop keeps showing
    // the same detail: if the crop grows from 50 to 75, a whole of 100 becomes 150.
    whole.Map(oldCrop, mapped.rect);
    object->SetDestRect(whole);
    object->SetCropRect(mapped.rect);
    object->SetRotationAngle(mapped.angle);
}

void MapSymbol(TGPtr<TGDB>, TGObject* object, const TGRect& from, const TGRect& to)
{
    const TGPoint factors = Factors(from, to);
    const TGPoint size = object->SymBBox().Size() * TGPoint(object->SymHScale(), object->SymVScale());
    const auto [angle, sides] = GrowthOfRect(size, object->SymbolAngle(), factors);
    TGPoint place = object->SymbolPt();
    place.Map(from, to);
    object->SetSymbolPt(place);
    // The side factors have no sign, so the flip is taken from the mapping. Flipping twice
    // restores the sign that the scale had before.
    object->SetSymHScale(object->SymHScale() * std::copysign(sides.h, factors.h));
    object->SetSymVScale(object->SymVScale() * std::copysign(sides.v, factors.v));
    object->SetSymbolAngle(angle);
    // Symbols are registered with Pen::stays, so MapWithPen does not do this for them.
    if (ScaleLine())
        ScalePens(*object, PenFactor(from, to));
}

/// Whether the object is a radius or diameter dimension with its number at the end of a leader.
bool HasLeaderBeforeNumber(const TGObject& object)
{
    return IsWholeCircleDimension(object) && object.GroupList()[kCircleLeaderPart].NotEmptyObject();
}

/// Keeps the size of the number and its distance from the leader.
void MapWithGap(TGPtr<TGDB> db, const TGObjectList& parts, const TGRect& from, const TGRect& to)
{
    constexpr unsigned long kEnd = 2;
    TGObject &line = parts[kMeasuringPart], &leader = parts[kCircleLeaderPart];
    const TGRect before = line.TextRect();
    const TGPoint factors = Factors(from, to);
    TGPoint way = (before.MidPt() - leader.PolyPoints(kEnd)) *
                  TGPoint(std::copysign(1, factors.h), std::copysign(1, factors.v));
    line.Map(db, from, to);
    leader.Map(db, from, to);
    // The number may get wider, and half of that must go outwards to keep the gap. With way.h = 15
    // and a width growing from 20 to 26, way.h becomes 18: the gap was 15 - 10 = 5 and is 18 - 13
    // = 5.
    way.h += std::copysign((line.TextRect().Width() - before.Width()) / 2, way.h);
    line.SetTextCenterPt(leader.PolyPoints(kEnd) + way);
}

void MapGroup(TGPtr<TGDB> db, TGObject* object, const TGRect& from, const TGRect& to)
{
    // Applies to the members until this function returns, whatever the caller has set.
    const StKeptCopyDistances grown(false);
    if (HasLeaderBeforeNumber(*object))
        MapWithGap(db, object->GroupList(), from, to);
    else
        for (TGObject& member : object->GroupList())
            member.Map(db, from, to);
    NoteCircleLeaderSide(*object);
    constexpr double kRounding = 1e-6;
    const TGPoint factors = Factors(from, to);
    if (factors.h < 0 || factors.v < 0) {
        LetLeaderTextGrowAway(*object);
        SettleMirrored(*object);
    }
    // Factors that differ just by rounding count as equal, so a uniform scaling does not get here.
    if (!NearlyEqual(std::abs(factors.h), std::abs(factors.v), kRounding))
        FitToRoundedArc(db, *object);
}

void MapExternalGroup(TGPtr<TGDB> db, TGObject* object, const TGRect& from, const TGRect& to)
{
    if (const ExternalProcedure map(object, &TGMethodTable::Map); map)
        map(db, object, from, to);
    else
        MapGroup(db, object, from, to);
}

void MapVectors(TGPtr<TGDB>, TGObject* object, const TGRect& from, const TGRect& to)
{
    const TGMatrix3x3 matrix = TGMatrix3x3().Map(from, to);
    for (TGPoint& point : object->VectorData().Points())
        point.Transform(matrix);
}

void MapPath(TGPtr<TGDB>, TGObject* object, const TGRect& from, const TGRect& to)
{
    TGPath path = object->Path();
    path.Transform(TGMatrix3x3().Map(from, to));
    object->SetPath(path);
}

void MapText(TGPtr<TGDB>, TGObject* object, const TGRect& from, const TGRect& to)
{
    if (TGText* text = object->TextData())
        text->Map(from, to);
}

void MapReference(TGPtr<TGDB> db, TGObject* object, const TGRect& from, const TGRect& to)
{
    // Must be read before the next line switches ScaleLine off. The layers are then mapped without
    // scaling their pens, and ScalePens applies the factor once at the end.
    const double penFactor = ScaleLine() ? PenFactor(from, to) : 1;
    const StScaleSwitches textOnly(false, true);
    const StKeptNumbers ofItsFile;
    TGReferenceDataRef reference = object->ReferenceData();
    for (TGObject& layer : reference.ObjList())
        layer.Map(db, from, to);
    reference.ClipMask().Map(from, to);
    const TGPoint factors = Factors(from, to);
    reference.SetScale(reference.Scale() * std::abs(factors.h));
    reference.SetRotAngle(MapAngle(reference.RotAngle(), factors));
    ScalePens(*object, penFactor);
    CoverChangedContent(db, *object);
}

using MapProcedure = void (*)(TGPtr<TGDB>, TGObject*, const TGRect&, const TGRect&);

template <MapProcedure map>
void MapWithPen(TGPtr<TGDB> db, TGObject* object, const TGRect& from, const TGRect& to)
{
    map(db, object, from, to);
    if (ScaleLine())
        ScalePenSize(object, from, to);
}

/// `stays` is for groups, which pass the scaling on to their members, for symbols and references, which show
/// the pens of other objects, and for texts and points, which have no pen to scale.
enum class Pen { stays, scales };

template <auto offset, MapProcedure map, Pen pen = Pen::scales>
void Moved(TGMethodTable& table)
{
    table.Offset = offset;
    table.Map = pen == Pen::scales ? MapWithPen<map> : map;
}

// These constants exist for their constructors, which have Moved fill the table entries of the
// listed kinds. A new kind belongs in exactly one of the lists, since a second one would replace
// the entries of the first.
const TGMethods rects({T::oldText, T::rect, T::oval, T::rgn, T::unknown, T::regPoly, T::xtnlData, T::data,
                       T::obsoleteEPS, T::subscriber, T::publisher, T::viewport},
                      Moved<OffsetDataRect, MapDataRect>);
const TGMethods lines({T::line, T::guideLine}, Moved<OffsetDataRect, MapLine>);
const TGMethods points({T::point}, Moved<OffsetDataRect, MapDataRect, Pen::stays>);
const TGMethods dimLines({T::dimLine}, Moved<OffsetDimLine, MapDimLine>);
const TGMethods turned({T::rtRect, T::rOval}, Moved<OffsetTurned, MapTurnedObject>);
const TGMethods roundRects({T::rrect}, Moved<OffsetTurned, MapRoundRect>);
const TGMethods arcs({T::rtArc, T::arc}, Moved<OffsetTurned, MapArc>);
const TGMethods dimArcs({T::dimArc}, Moved<OffsetDimArc, MapDimArc>);
const TGMethods polygons({T::poly, T::smooth, T::bez}, Moved<OffsetPoly, MapPoly>);
const TGMethods cropped({T::bits, T::pict, T::pdf}, Moved<OffsetCropped, MapCropped>);
const TGMethods symbols({T::user}, Moved<OffsetSymbol, MapSymbol, Pen::stays>);
const TGMethods groups({T::grp}, Moved<OffsetGroup, MapGroup, Pen::stays>);
const TGMethods externals({T::xtnlGrp}, Moved<OffsetExternalGroup, MapExternalGroup, Pen::stays>);
const TGMethods vectors({T::vector}, Moved<OffsetVectors, MapVectors>);
const TGMethods paths({T::kPath}, Moved<OffsetPath, MapPath>);
const TGMethods texts({T::kAdvText}, Moved<OffsetText, MapText, Pen::stays>);
const TGMethods references({T::kRef}, Moved<OffsetReference, MapReference, Pen::stays>);

} // namespace

double MapTurnedAngle(double angle, const TGRect& from, const TGRect& to)
{
    // Gives the direction of the scaled first side, without the correction that GrowthOfRect makes
    // for a lean: 45° with factors (2, 1) gives 26.6°, where MapTurned leaves a square at 45°.
    return MapAngle(angle, Factors(from, to));
}
