/*
 * Rotates objects, finds their centers and flips gradients. Each kind has a small function for its
 * way of storing a position, and the TGMethods objects enter these functions into the method
 * tables. RotateObj() turns the gradient, then calls the function of the kind; groups and
 * references call RotateObj() again for what they contain, all about the same point. Rotated
 * shapes are stored as an unrotated rectangle and an angle, so a turn moves the rectangle along
 * with its middle and adds to the angle.
 */
#include "Tessagramdb/Object/RotateObject.h"

#include "BMUtilities/SystemExtensions.h"
#include "QuorCommon/ArcFunctions.h"
#include "QuorCommon/TGAngles.h"
#include "QuorCommon/TGMatrix3x3.h"
#include "Tessagramdb/Attributes/TGGradient.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/Geometry/Rotation.h"
#include "Tessagramdb/Object/ReferenceMask.h"
#include "Tessagramdb/Object/TGObject.h"

using T = TGObjectType;

void TGObject::Rotate(TGPtr<TGDB> db, double angle, TGPoint center)
{
    RotateObj(db, this, angle, center);
    SetChanged();
}

namespace {

double PositiveAngle(double angle)
{
    MakeAnglePositive(angle);
    return angle;
}

// Gradient points are fractions of the object's bounds, so they turn about (0.5, 0.5) and not
// about the point that the object turns about.
constexpr TGPoint kMiddleOfBounds(0.5, 0.5);

void LayGradient(TGObject* object, double angle, const TGPoint& start)
{
    TGGradientData data = object->Gradient()->GetGradientData();
    data.SetAngle(PositiveAngle(angle));
    data.SetStart(start);
    data.SetEnd(start);
    // Works on a copy, since the gradient is a shared resource and other objects may use the same
    // one.
    TGGradient gradient = *object->Gradient();
    gradient.SetGradientData(data);
    object->SetGradient(TGSharedResource<TGGradient>(gradient));
}

/// Gradient angles grow counterclockwise, unlike those of objects.
void RotateGradient(TGObject* object, double angle)
{
    const TGGradientData& data = object->Gradient()->GetGradientData();
    TGPoint start = data.Start();
    start.Rotate(angle, kMiddleOfBounds);
    // A turn by 30 degrees changes a gradient angle of 90 to 60 degrees.
    LayGradient(object, data.Angle() - angle, start);
    object->SetFillPattern(kBlackPat());
}

TGRect TurnedAbout(TGRect rect, double angle, const TGPoint& about)
{
    // The sides stay parallel to the axes; the caller stores the angle. For a quarter turn about
    // (0, 0), the rectangle from (0, 0) to (4, 2) has its middle moved from (2, 1) to (-1, 2) and
    // so spans (-3, 1) to (1, 3).
    NewRtRect(rect, rect.MidPt(), angle, about);
    return rect;
}

void MoveTextCentre(TGObject* object, double angle, const TGPoint& about)
{
    // The text moves with its object but isn't turned itself.
    TGPoint centre = object->TextRect().MidPt();
    centre.Rotate(angle, about);
    object->SetTextCenterPt(centre);
}

/// Converts a rectangle or an oval to the rotated kind. The record must be set before the kind.
void BecomeTurned(TGObject* object, TGObjectType turnedKind)
{
    TGRotationDataRef record;
    // Bounds() equals the unrotated rectangle only while the shape isn't turned, so call this only
    // for the plain kinds.
    record.SetUnRtRect(object->Bounds());
    object->SetRotationData(record);
    object->SetObjectType(turnedKind);
}

void RotateTurned(TGObject* object, double angle, const TGPoint& about)
{
    const double turned = object->RotationAngle() + angle;
    object->SetUnRtRect(TurnedAbout(object->UnRtRect(), angle, about));
    object->SetRotationAngle(PositiveAngle(turned));
}

void RotateLine(TGPtr<TGDB>, TGObject* object, double angle, const TGPoint& about)
{
    TGLine line = object->Line();
    line.Rotate(angle, about);
    object->SetLine(line);
}

void RotateDimLine(TGPtr<TGDB> db, TGObject* object, double angle, const TGPoint& about)
{
    // The parts that follow the line need the drawing. Without one, nothing is rotated, so line
    // and text stay together.
    if (!db) {
        BMU::TGSysBeep(1);
        return;
    }
    // FollowDimLine() gets the old line to compare with the new one, so keep it before the
    // rotation.
    const TGLine before = object->Line();
    RotateLine(db, object, angle, about);
    MoveTextCentre(object, angle, about);
    FollowDimLine(db, *object, before);
}

void RotateRect(TGPtr<TGDB>, TGObject* object, double angle, const TGPoint& about)
{
    // The other kinds with this function already have an unrotated rectangle and an angle.
    if (object->ObjectType() == T::rect)
        BecomeTurned(object, T::rtRect);
    RotateTurned(object, angle, about);
}

void RotateOval(TGPtr<TGDB>, TGObject* object, double angle, const TGPoint& about)
{
    if (object->ObjectType() == T::oval) {
        // A circle looks the same at every angle, so it stays a plain oval and just moves.
        if (IsTrueCircle(object->Bounds())) {
            object->SetDataRect(TurnedAbout(object->Bounds(), angle, about));
            return;
        }
        BecomeTurned(object, T::rOval);
    }
    RotateTurned(object, angle, about);
}

void RotateArc(TGPtr<TGDB>, TGObject* object, double angle, const TGPoint& about)
{
    if (object->ObjectType() == T::arc) {
        if (IsTrueCircle(object->UnRtRect())) {
            object->SetUnRtRect(TurnedAbout(object->UnRtRect(), angle, about));
            // On a circle, a turn is the same as a later start, so the arc keeps its plain kind.
            object->SetStartAngle(PositiveAngle(object->StartAngle() + angle));
            return;
        }
        object->SetObjectType(T::rtArc);
        // RotateTurned() adds to the stored angle, so it has to begin at 0 for an arc that becomes
        // a rotated one.
        object->SetRotationAngle(0);
    }
    RotateTurned(object, angle, about);
}

void RotateDimArc(TGPtr<TGDB>, TGObject* object, double angle, const TGPoint& about)
{
    // The start angle carries the turn here, as for a circular arc; the kind doesn't change.
    object->SetStartAngle(PositiveAngle(object->StartAngle() + angle));
    object->SetUnRtRect(TurnedAbout(object->UnRtRect(), angle, about));
    MoveTextCentre(object, angle, about);
}

void RotatePoly(TGPtr<TGDB>, TGObject* object, double angle, const TGPoint& about)
{
    object->PolygonRef().Rotate(angle, about);
    // The points were changed in place, past the object's setters, so the object must be told.
    object->SetChanged();
}

void RotateCropped(TGPtr<TGDB>, TGObject* object, double angle, const TGPoint& about)
{
    const TGRect oldCrop = object->CropRect();
    const TGRect crop = TurnedAbout(oldCrop, angle, about);
    object->SetRotationAngle(PositiveAngle(object->RotationAngle() + angle));
    // The whole picture shifts by the same distance as its visible part, so the crop keeps showing
    // the same detail. For a half turn about (0, 0), a crop with its middle at (10, 10) moves by
    // (-20, -20), and so does the picture.
    object->SetDestRect(object->DestRect() + (crop.TopLeft() - oldCrop.TopLeft()));
    object->SetCropRect(crop);
}

void RotateUser(TGPtr<TGDB>, TGObject* object, double angle, const TGPoint& about)
{
    // Changes just this instance: its insertion point and its angle. The objects of the symbol
    // stay as they are.
    TGPoint place = object->SymbolPt();
    place.Rotate(angle, about);
    object->SetSymbolPt(place);
    object->SetSymbolAngle(PositiveAngle(object->SymbolAngle() + angle));
}

void RotateGroup(TGPtr<TGDB> db, TGObject* object, double angle, const TGPoint& about)
{
    // Goes through RotateObj(), so members turn their own gradients and may change to a rotated
    // kind.
    for (TGObject& member : object->GroupList())
        RotateObj(db, &member, angle, about);
    NoteCircleLeaderSide(*object);
    object->SetChanged();
}

void RotateXTNLGroup(TGPtr<TGDB> db, TGObject* object, double angle, const TGPoint& about)
{
    // An external kind can bring its own function, which then handles the members too. Otherwise
    // the object turns like a plain group.
    if (const ExternalProcedure rotate(object, &TGMethodTable::RotateObj); rotate)
        rotate(db, object, angle, about);
    else
        RotateGroup(db, object, angle, about);
}

void RotatePoint(TGPtr<TGDB>, TGObject* object, double angle, const TGPoint& about)
{
    // A point has bounds without a size, so the top left corner is the point itself.
    TGPoint point = object->Bounds().TopLeft();
    point.Rotate(angle, about);
    object->SetDataPoint(point);
}

void RotateVectors(TGPtr<TGDB>, TGObject* object, double angle, const TGPoint& about)
{
    for (TGPoint& point : object->VectorData().Points())
        point.Rotate(angle, about);
    object->SetChanged();
}

void RotatePath(TGPtr<TGDB>, TGObject* object, double angle, const TGPoint& about)
{
    TGPath path = object->Path();
    path.Transform(TGMatrix3x3().Rotate(angle, about));
    object->SetPath(path);
}

void RotateReference(TGPtr<TGDB> db, TGObject* object, double angle, const TGPoint& about)
{
    const StKeptNumbers ofItsFile;
    TGReferenceDataRef reference = object->ReferenceData();
    for (TGObject& layer : reference.ObjList())
        RotateObj(db, &layer, angle, about);
    reference.ClipMask().Rotate(angle, about);
    reference.SetRotAngle(reference.RotAngle() + angle);
    // Must follow the rotation of the mask: the placement is found by comparing the noted corners
    // with the mask. Before that, the rotated content would be paired with the old placement.
    CoverChangedContent(db, *object);
    object->SetChanged();
}

// Centers

void RectCenterPt(const TGObject* object, TGPoint& centre)
{
    centre = object->Bounds().MidPt();
}

void RotObjCenterPt(const TGObject* object, TGPoint& centre)
{
    // The middle of the unrotated rectangle is the point that the shape turns about. For an arc it
    // is the middle of the full ellipse, while the bounds may cover just a part of it.
    centre = object->UnRtRect().MidPt();
}

void DimLineCenterPt(const TGObject* object, TGPoint& centre)
{
    centre = object->Line().MidPt();
}

void UserObjCenterPt(const TGObject* object, TGPoint& centre)
{
    centre = object->SymbolPt();
}

void XTNLObjCenterPt(const TGObject* object, TGPoint& centre)
{
    if (const ExternalProcedure find(object, &TGMethodTable::ObjCenter); find)
        find(object, centre);
    else
        RectCenterPt(object, centre);
}

void ReferenceCenterPt(const TGObject* object, TGPoint& centre)
{
    // CoverChangedContent() keeps this point, so repeated rotations don't make the reference
    // drift.
    centre = object->ReferenceData().ClipMask().Bounds().MidPt();
}

// The functions are template arguments, so each pair gives a plain function that fills a method
// table.
template <auto rotate, auto centre>
void Turning(TGMethodTable& table)
{
    table.RotateObj = rotate;
    table.ObjCenter = centre;
}

const TGMethods lines({T::line}, Turning<RotateLine, RectCenterPt>);
const TGMethods dimLines({T::dimLine}, Turning<RotateDimLine, DimLineCenterPt>);
const TGMethods rects({T::rect}, Turning<RotateRect, RectCenterPt>);
const TGMethods turnedRects({T::rtRect, T::rrect, T::kAdvText}, Turning<RotateRect, RotObjCenterPt>);
const TGMethods arcs({T::rtArc, T::arc}, Turning<RotateArc, RotObjCenterPt>);
const TGMethods ovals({T::oval}, Turning<RotateOval, RectCenterPt>);
const TGMethods turnedOvals({T::rOval}, Turning<RotateOval, RotObjCenterPt>);
const TGMethods polygons({T::poly, T::smooth, T::bez}, Turning<RotatePoly, RectCenterPt>);
const TGMethods bitmaps({T::bits}, Turning<RotateCropped, RectCenterPt>);
// Without a center function, ObjCenterPt() keeps the middle of the bounds.
const TGMethods pages({T::pict, T::pdf}, Turning<RotateCropped, nullptr>);
const TGMethods symbols({T::user}, Turning<RotateUser, UserObjCenterPt>);
const TGMethods groups({T::grp}, Turning<RotateGroup, RectCenterPt>);
const TGMethods points({T::point}, Turning<RotatePoint, RectCenterPt>);
const TGMethods dimArcs({T::dimArc}, Turning<RotateDimArc, RotObjCenterPt>);
const TGMethods vectors({T::vector}, Turning<RotateVectors, RectCenterPt>);
const TGMethods externals({T::xtnlGrp}, Turning<RotateXTNLGroup, XTNLObjCenterPt>);
// Has a center but can't be rotated; RotateObj() skips the call for a null function.
const TGMethods publishers({T::publisher}, Turning<nullptr, RectCenterPt>);
const TGMethods paths({T::kPath}, Turning<RotatePath, RectCenterPt>);
const TGMethods references({T::kRef}, Turning<RotateReference, ReferenceCenterPt>);

} // namespace

void ReflectGradient(TGObject& object, double axisAngle)
{
    if (object.WhatObjInSet(T::grp, T::xtnlGrp))
        for (TGObject& member : object.GroupList())
            ReflectGradient(member, axisAngle);
    if (!object.Gradient())
        return;
    const TGGradientData& data = object.Gradient()->GetGradientData();
    // A flip at any axis is a flip at the horizontal one, followed by a turn of twice the axis
    // angle. For a vertical axis, the start (0.2, 0.3) becomes (0.2, 0.7) and, after a half turn,
    // (0.8, 0.3). The gradient angle changes its sign and then loses the same turn, as its
    // direction is counterclockwise.
    TGPoint start(data.Start().h, 1 - data.Start().v);
    start.Rotate(2 * axisAngle, kMiddleOfBounds);
    LayGradient(&object, -2 * axisAngle - data.Angle(), start);
}

void RotateObj(TGPtr<TGDB> db, TGObject* object, double angle, TGPoint about)
{
    if (!object) {
        BMU::TGSysBeep(1);
        return;
    }
    // Doesn't depend on the kind, so the gradient turns even if the kind has no rotate function.
    if (object->Gradient())
        RotateGradient(object, angle);
    if (const auto rotate = object->RotateObjProc())
        rotate(db, object, angle, about);
}

void RotateObj(TGPtr<TGDB> db, unsigned long index, const TGObjectList& list, double angle, TGPoint about)
{
    RotateObj(db, &list[index], angle, about);
}

void RotateObj(TGObject* object, double angle, TGPoint about)
{
    RotateObj(ActiveDrawingWindow(), object, angle, about);
}

void RotateObj(unsigned long index, const TGObjectList& list, double angle, TGPoint about)
{
    RotateObj(ActiveDrawingWindow(), index, list, angle, about);
}

TGPoint ObjCenterPt(const TGObject* object)
{
    // The default for kinds without a center function. The object must not be null here, unlike in
    // RotateObj().
    TGPoint centre = object->Bounds().MidPt();
    if (const auto find = object->ObjCenterProc())
        find(object, centre);
    return centre;
}

TGPoint ObjCenterPt(unsigned long index, const TGObjectList& list)
{
    return ObjCenterPt(&list[index]);
}

void BBoxOne(const TGObjectSpec& object)
{
    if (object->WhatObjInSet(T::grp, T::xtnlGrp)) {
        const TGObjectList members = object->GroupList();
        for (unsigned long index = 0; index < members.size(); ++index)
            BBoxOne(TGObjectSpec(index, members));
    }
    object->SetChanged();
}
