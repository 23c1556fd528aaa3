/*
 * Turns an object into an edit kind and the values that belong to it, and compares two handlers by
 * those values. Reset() copies the object, and ObjectToEditRec() passes it by type to a converter
 * that fills its part of mRecords and returns the kind. A bare line takes a shorter way through
 * SetPLine(). The kind decides which record is meaningful, so the two must change together.
 */
#include "Tessagramdb/Edit/TGEditHandler.h"

#include "QuorCommon/ArcFunctions.h"
#include "QuorCommon/Turns.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBConstants.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/Edit/EditRecordsToObject.h"

#include <algorithm>
#include <cmath>

// Converts an object to its edit kind and record.

using K = TGEditKind;
using T = TGObjectType;

std::shared_ptr<EditHandler> MakeDefaultEditHandler(TGPtr<TGDB> db)
{
    return std::make_shared<TGEditHandler>(db);
}

void TGEditHandler::Reset(const TGObject& object, std::shared_ptr<TGLayer> layer)
{
    EditHandler::Reset(object, layer);
    mObject = object;
    mLayer = layer;
    mEditKind = ObjectToEditRec(mObject);
    // Has to follow the conversion, which fills mRecords. The copy preserves the values as they
    // were read from the object.
    mObjectValues = mRecords;
}

void TGEditHandler::Reset(const TGObjectSpec& object, std::shared_ptr<TGLayer> layer)
{
    EditHandler::Reset(object, layer);
    if (!mTarget.Valid())
        SetEditTitle(EditBarText(u"Edit"_qs));
}

void TGEditHandler::SetPLine(TGPoint first, TGPoint second)
{
    mEditKind = K::drawnLine;
    mRecords.line = {first, second};
    CalcLineFields();
}

void TGEditHandler::CalcLineFields()
{
    LineEditRec& line = mRecords.line;
    const TGPoint delta = line.second - line.first;
    // The ends are the source, and the other fields are derived from them again on each call. A
    // line from (0, 0) to (3, 4) gets the offsets 3 and 4 and the length 5.
    line = {line.first, line.second, delta.h, delta.v, delta.Length(), delta.Angle()};
}

void TGEditHandler::CalcRectFields()
{
    RectEditRec& rect = mRecords.rect;
    // Width and height are signed differences of the corners, so this must run again whenever a
    // corner changes.
    rect.width = rect.bottomRight.h - rect.topLeft.h;
    rect.height = rect.bottomRight.v - rect.topLeft.v;
}

namespace {

bool IsTurned(const TGObject& object)
{
    constexpr double kStraight = 1e-9;
    // The remainder is taken to the nearest multiple of a full turn, so an angle just below a full
    // turn gives a tiny negative number and counts as straight. A plain modulo would give almost a
    // full turn.
    return std::abs(std::remainder(object.RotationAngle(), kFullTurn)) > kStraight;
}

} // namespace

TGEditKind TGEditHandler::ObjectToEditRec(const TGObject& object)
{
    switch (object.ObjectType()) {
    case T::line:
        return LineToEditRec(object, K::line);
    case T::dimLine:
        return LineToEditRec(object, K::dimension);
    case T::oldText:
    case T::kAdvText:
        return RectToEditRec(object, object.TextRect(), IsTurned(object) ? K::rotatedText : K::text);
    case T::rect:
        return RectToEditRec(object, object.Bounds(mDB), K::rectangle);
    case T::rtRect:
        return RectToEditRec(object, object.UnRtRect(), K::rotatedRectangle);
    case T::rrect:
        // Round rectangles have one object type for both cases, so the angle selects the kind.
        // Plain rectangles have a separate type for the rotated case.
        return RectToEditRec(object, object.UnRtRect(),
                             IsTurned(object) ? K::rotatedRoundRectangle : K::roundRectangle);
    case T::poly:
        return RectToEditRec(object, object.Bounds(mDB), K::polygon);
    case T::smooth:
        return RectToEditRec(object, object.Bounds(mDB), K::smoothPolygon);
    case T::bez:
        return RectToEditRec(object, object.Bounds(mDB), K::bezier);
    case T::vector:
        return RectToEditRec(object, object.Bounds(mDB), K::hatch);
    case T::bits:
    case T::pict:
    case T::pdf:
        return ImageToEditRec(object);
    case T::oval:
        return OvalToEditRec(object, object.Bounds(mDB), K::circle, K::ellipse);
    case T::rOval:
        return OvalToEditRec(object, object.UnRtRect(), K::rotatedEllipse, K::rotatedEllipse);
    case T::arc:
        return OvalToEditRec(object, object.UnRtRect(), K::circularArc, K::ellipticalArc);
    case T::rtArc:
        return OvalToEditRec(object, object.UnRtRect(), K::rotatedArc, K::rotatedArc);
    case T::dimArc:
        return OvalToEditRec(object, object.UnRtRect(), K::circularDimArc, K::ellipticalDimArc);
    case T::point:
        mRecords.point = object.DataPoint();
        return K::point;
    case T::user:
        return UserToEditRec(object);
    case T::grp:
    case T::xtnlGrp:
    case T::kPath:
        return GrpToEditRec(object);
    case T::kRef:
        return RefToEditRec(object);
    default:
        // No record is filled for other types, so mRecords says nothing about the object.
        return K::none;
    }
}

TGEditKind TGEditHandler::LineToEditRec(const TGObject& object, TGEditKind kind)
{
    object.GetLinePts(mRecords.line.first, mRecords.line.second);
    CalcLineFields();
    return kind;
}

TGEditKind TGEditHandler::RectToEditRec(const TGObject& object, const TGRect& rect, TGEditKind kind)
{
    // Replaces the whole record, so fields that are not named return to their defaults.
    // ImageToEditRec() therefore has to add the scales and the depth afterwards. The corner radius
    // is half of OvalRad(): 40 becomes 20.
    mRecords.rect = {.topLeft = rect.TopLeft(),
                     .bottomRight = rect.BottomRight(),
                     .cornerRadius = object.OvalRad() / 2,
                     .angle = ShownRotation(object.RotationAngle())};
    CalcRectFields();
    return kind;
}

TGEditKind TGEditHandler::ImageToEditRec(const TGObject& object)
{
    const bool isBitmap = object.ObjectType() == T::bits;
    const TGEditKind kind = RectToEditRec(object, object.CropRect(), isBitmap ? K::bitmap : K::placed);
    // An empty source would mean a division by zero, so the scales then keep their defaults.
    if (const TGRect source = object.SrcRect(); !source.Empty()) {
        // The scale compares the whole image with its source, not the cropped part stored as the
        // rectangle. A source 200 wide that is placed 100 wide has the scale 0.5, even if cropping
        // leaves only 50 visible.
        const TGRect whole = object.DestRect();
        mRecords.rect.hScale = whole.Width() / source.Width();
        mRecords.rect.vScale = whole.Height() / source.Height();
    }
    // Without padding bits.
    mRecords.rect.depth = isBitmap ? object.ImageData().Picture().Reduced(0).bitPlaneCount() : 0;
    return kind;
}

TGEditKind TGEditHandler::OvalToEditRec(const TGObject& object, const TGRect& rect, TGEditKind circle,
                                        TGEditKind ellipse)
{
    const TGPoint radii = rect.Size() / 2;
    const double start = object.StartAngle(), arc = object.ArcAngle();
    // Both records are filled because the shape is only tested at the end. The circle takes the
    // horizontal radius, which stands for both directions only if the rectangle passes that test.
    // Callers that pass the same kind twice get it whatever the shape.
    mRecords.circle = {rect.MidPt(), radii.h, start, arc};
    mRecords.ellipse = {rect.MidPt(), radii.h, radii.v, start, arc, ShownRotation(object.RotationAngle())};
    return IsTrueCircle(rect) ? circle : ellipse;
}

TGEditKind TGEditHandler::UserToEditRec(const TGObject& object)
{
    const TGRect box = object.SymBBox();
    // The scales keep their signs, but the size must be positive. A box 10 wide at a horizontal
    // scale of -2 is shown as 20 wide.
    mRecords.symbol = {object.SymbolPt(),
                       object.SymHScale(),
                       object.SymVScale(),
                       box.Width() * std::abs(object.SymHScale()),
                       box.Height() * std::abs(object.SymVScale()),
                       ShownRotation(object.SymbolAngle())};
    return K::symbol;
}

namespace {

TGEditKind KindOfExternalGroup(const TGUUID& id)
{
    using namespace XTNLObjectUUID;
    // Several ids may share a kind, but each id should appear once, because the search stops at
    // the first match. An id that is not listed becomes a general external group.
    constexpr std::pair<TGUUID, TGEditKind> kKinds[] = {
        {tableObjectID, K::table},
        {dateID, K::dateTime},
        {OldDateStampObjID, K::dateTime},
        {NewDateStampObjID, K::dateTime},
        {circleNotationID, K::notation},
        {ovalNotationID, K::notation},
        {squareNotationID, K::notation},
        {rectangleNotationID, K::notation},
        {rRectangleNotationID, K::notation},
        {diamondNotationID, K::notation},
        {triUpNotationID, K::notation},
        {triDownNotationID, K::notation},
        {hexagonNotationID, K::notation},
        {BallTextObjID, K::notation},
        {NewBallTextObjID, K::notation},
        {StdSplineObjID, K::spline},
        {SkewSplineObjID, K::spline},
        {SimpSplineObjID, K::spline},
        {SectLineObjID, K::sectionLine},
        {NewSectLineObjID, K::sectionLine},
        {MarkerObjID, K::marker},
        {DimensionPointID, K::dimensionPoint},
    };
    const auto* const found = std::ranges::find(kKinds, id, &std::pair<TGUUID, TGEditKind>::first);
    return found != std::end(kKinds) ? found->second : K::externalGroup;
}

TGEditKind KindOfGroup(const TGObject& group)
{
    if (group.ObjectType() == T::kPath)
        return K::path;
    if (group.ObjectType() == T::xtnlGrp)
        return KindOfExternalGroup(group.XTNLObjectUUID());
    // Only a plain group gets this far, as GrpToEditRec() passes on no types but the three that
    // ObjectToEditRec() sends it.
    const TGGroupType special = group.SpecialGroupKind();
    return special == TGGroupType::leaderDim ? K::leader
           : special == TGGroupType::angDim  ? K::angularDimension
                                             : K::group;
}

} // namespace

TGEditKind TGEditHandler::GrpToEditRec(const TGObject& object)
{
    // A group that holds a dimension line is edited as that line. It returns early, so the group
    // record is not filled.
    if (const TGObject* dimension = DimensionLineOf(object))
        return LineToEditRec(*dimension, K::dimension);
    const TGRect bounds = object.Bounds(mDB);
    // A group begins at scale 1 with its present bounds as its size, whereas RefToEditRec() reads
    // a stored scale.
    mRecords.group = {bounds.MidPt(), 1, 1, bounds.Width(), bounds.Height()};
    return KindOfGroup(object);
}

TGEditKind TGEditHandler::RefToEditRec(const TGObject& object)
{
    const TGReferenceDataRef reference = object.ReferenceData();
    // The centre is that of the clip mask's bounds. Fields that are not named here, such as the
    // size, take their defaults.
    mRecords.group = {.centre = reference.ClipMask().Bounds().MidPt(),
                      .scaleX = reference.Scale(),
                      .angle = ShownRotation(reference.RotAngle())};
    return K::reference;
}

bool EditSameObject(std::shared_ptr<TGEditHandler> first, std::shared_ptr<TGEditHandler> second)
{
    // A missing handler equals nothing, not even another missing one.
    if (!first || !second)
        return false;
    const EditRecords& a = first->Records();
    const EditRecords& b = second->Records();
    // Only the record for the first handler's kind is compared, since the others need not describe
    // the object.
    switch (InfoOf(first->EditKind()).record) {
    case TGEditRecord::circle:
        return a.circle == b.circle;
    case TGEditRecord::line:
        return a.line == b.line;
    case TGEditRecord::rect:
        return a.rect == b.rect;
    case TGEditRecord::point:
        return a.point == b.point;
    case TGEditRecord::ellipse:
        return a.ellipse == b.ellipse;
    case TGEditRecord::group:
        // For a path, GrpToEditRec() stores just the bounds and a scale of 1. Two different curves
        // within the same bounds would look equal, so paths never count as the same.
        return first->EditKind() != K::path && a.group == b.group;
    case TGEditRecord::symbol:
        return a.symbol == b.symbol;
    case TGEditRecord::context:
        return a.context == b.context;
    case TGEditRecord::none:
        break;
    }
    return false;
}
