/*
 * Calculates the rectangles behind stretching and cropping. An offset is turned into the object's
 * own axes, moves the sides that the handle holds, and may then be constrained to the old
 * proportions; KeepTurnedSides corrects the position of a rotated result. For pictures and rotated
 * objects, the parameters are read, restricted and set in that order, because setting them relies
 * on the restriction to decide which rectangles may stay reversed.
 */
#include "Tessagramdb/Edit/Gestures/StretchGeometry.h"

#include "BMUtilities/SystemExtensions.h"
#include "QuorCommon/TGAngles.h"
#include "QuorCommon/TGMatrix3x3.h"
#include "Strokeworks/ScopeGuards.h"
#include "Strokeworks/StandardColors.h"
#include "Tessagramdb/Drawing/DrawAttributes.h"
#include "Tessagramdb/Edit/ShowInfo.h"
#include "Tessagramdb/Object/ObjectFunctions.h"
#include "Tessagramdb/Object/ObjectMapping.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Selection/TGHandles.h"

#include <algorithm>
#include <cmath>

using T = TGObjectType;

namespace {

struct HeldSides
{
    bool top, left, bottom, right;
};

HeldSides SidesHeldBy(long long handle)
{
    const auto isOneOf = [handle](auto... handles) { return ((handle == handles) || ...); };
    return {isOneOf(kTopLeftHandle, kTopHandle, kTopRightHandle),
            isOneOf(kTopLeftHandle, kLeftHandle, kBottomLeftHandle),
            isOneOf(kBottomLeftHandle, kBottomHandle, kBottomRightHandle),
            isOneOf(kTopRightHandle, kRightHandle, kBottomRightHandle)};
}

// With the default center, the origin, this turns an offset instead of a position.
TGPoint Turned(TGPoint point, double angle, const TGPoint& centre = {})
{
    if (angle != 0)
        point.Rotate(angle, centre);
    return point;
}

/// The arc is mirrored if the sides of the new rectangle are in reverse order.
void SetRectOfTurnedArc(TGObject& arc, const TGRect& rect)
{
    const StScaleSwitches keepPen(false, false);
    const double angle = arc.RotationAngle();
    arc.SetRotationAngle(0);
    arc.Map(nullptr, arc.UnRtRect(), rect);
    arc.SetRotationAngle(angle);
}

} // namespace

void RecRect(TGPoint offset, TGRect& rect, long long handle)
{
    const HeldSides held = SidesHeldBy(handle);
    rect += TGRect(held.left ? offset.h : 0, held.top ? offset.v : 0, held.right ? offset.h : 0,
                   held.bottom ? offset.v : 0);
    if (rect.Size().Null())
        rect.right += 1;
}

void ConstrainProportional(long long handle, TGRect before, TGRect& stretched)
{
    if (before.Size().Null())
        return;
    // The side that changes more sets the size. Each change is multiplied by the length of its side, since a
    // small change of a short side would change a long side too much.
    const TGPoint size = before.Size(), weighed = (stretched.Size() - size) * size;
    // For the handle of a side, the result is the old rectangle, so the stretch is cancelled.
    if (handle < kTopLeftHandle || handle > kBottomLeftHandle || weighed.Null()) {
        stretched = before;
        return;
    }
    const TGPoint anchor = before.GetPt(int(handle) + 2);
    // A box of 100 by 20 dragged to 110 by 30 has weighed changes of 1000 and 200, so the width
    // decides and the result is 110 by 22. The divisor is not zero, because a side without length
    // has a weighed change of zero and cannot win.
    const double ratio = std::abs(weighed.h) > std::abs(weighed.v) ? stretched.Width() / before.Width()
                                                                   : stretched.Height() / before.Height();
    stretched = (before - anchor) * ratio + anchor;
}

TGStretch StretchOfFrame(const TGRect& frame, double angle, long long handle, TGPoint offset,
                         TGProportions proportions)
{
    TGStretch stretch{frame, frame};
    // Without this, RecRect would widen a frame without size even though the pointer has not
    // moved.
    if (offset.Null())
        return stretch;
    RecRect(Turned(offset, -angle), stretch.to, handle);
    if (proportions == TGProportions::kept)
        ConstrainProportional(handle, frame, stretch.to);
    return stretch;
}

TGStretch StretchOfObject(const TGObject& object, long long handle, const TGPoint& offset,
                          TGProportions proportions)
{
    if (object.ObjectType() != T::kAdvText)
        return StretchOfFrame(object.Bounds(), 0, handle, offset, proportions);
    const double angle = object.RotationAngle();
    TGStretch stretch = StretchOfFrame(object.TextRect(), angle, handle, offset, proportions);
    KeepTurnedSides(stretch.from, angle, stretch.to);
    return stretch;
}

void KeepTurnedSides(const TGRect& before, double angle, TGRect& changed)
{
    // Turned by 180 degrees, a rectangle from 0 to 100 that grows to 120 has its center shifted by
    // 10. The turned shift is -10, so the result moves by -20 and runs from -20 to 100. Its left
    // side, which was not dragged, still appears at 100.
    const TGPoint shift = changed.MidPt() - before.MidPt();
    changed += Turned(shift, angle) - shift;
}

bool MoveSide(TGObject& rectangle, const TGCorners& moved, const TGPoint& offset)
{
    constexpr double kNothing = 1e-9; // rounding error of a constrained angle
    struct Side
    {
        TGCorners corners;
        long long handle;
        double TGPoint::*along;
    };
    // The last member is the direction along the side, in which the offset must be zero.
    constexpr Side kSides[] = {{{true, true, false, false}, kTopHandle, &TGPoint::h},
                               {{false, true, true, false}, kRightHandle, &TGPoint::v},
                               {{false, false, true, true}, kBottomHandle, &TGPoint::h},
                               {{true, false, false, true}, kLeftHandle, &TGPoint::v}};
    const TGRect before = rectangle.UnRtRect();
    const double angle = rectangle.RotationAngle();
    const TGPoint by = Turned(offset, -angle);
    const auto* const side = std::ranges::find(kSides, moved, &Side::corners);
    if (side == std::end(kSides) || std::abs(by.*side->along) > kNothing)
        return false;
    TGRect frame = before;
    RecRect(by, frame, side->handle);
    KeepTurnedSides(before, angle, frame);
    frame.Rectify();
    rectangle.SetUnRtRect(frame);
    // The corners must still fit: a corner size of 30 in a rectangle that is now 20 wide becomes
    // 20.
    if (rectangle.ObjectType() == T::rrect)
        rectangle.SetOvalRad(std::min({rectangle.OvalRad(), frame.Width(), frame.Height()}));
    return true;
}

void ShowStretchInfo(TGPtr<TGDB> db, TGObjectSpec target, TGRect from, TGRect to)
{
    TGObject copy = target->Copy();
    copy.Map(db, from, to);
    ShowInfo(db, copy, nullptr);
}

// Rotated objects and pictures

void GetStretchCropParameters(const TGObject& object, TGRect& frame, TGRect& rect, TGRect& destination)
{
    if (IsPicture(object)) {
        frame = rect = object.CropRect();
        destination = object.DestRect();
        return;
    }
    frame = rect = object.UnRtRect();
    if (object.ObjectType() == T::rtArc)
        frame = CalcArcBBox(rect, object.StartAngle(), object.ArcAngle(), true);
}

void RestrictStretchCropParamters(const TGObject& object, TGRect& newRect, const TGRect& oldRect,
                                  const TGRect& destination, bool cropping)
{
    if (IsPicture(object)) {
        if (cropping)
            newRect &= destination;
        else if ((newRect & oldRect).Empty())
            newRect = oldRect;
    }
    // A rotated arc keeps reversed sides, by which SetStretchCropParameters recognizes that it
    // must be mirrored.
    if (object.ObjectType() != T::rtArc)
        newRect.Rectify();
}

void SetStretchCropParameters(TGObject& object, const TGRect& oldRect, const TGRect& destination,
                              TGRect& newRect, bool cropping)
{
    if (object.ObjectType() == T::rtArc && !newRect.Valid())
        return SetRectOfTurnedArc(object, newRect);
    if (!IsPicture(object))
        return object.SetUnRtRect(newRect);

    TGRect newDestination = object.DestRect();
    if (cropping) {
        if (newRect.Empty())
            newRect = oldRect;
        ReverseMapCropDestRotation(object.RotationAngle(), oldRect, newRect, destination, newDestination);
    } else {
        // The whole picture grows with its crop: if a crop 50 wide in a picture 100 wide is
        // stretched to 100, the picture becomes 200 wide. This needs the old crop, so the new one
        // is set afterwards.
        newDestination.Map(object.CropRect(), newRect);
    }
    object.SetDestRect(newDestination);
    object.SetCropRect(newRect);
}

void ReverseMapCropDestRotation(double angle, const TGRect& oldCrop, const TGRect& newCrop,
                                const TGRect& destination, TGRect& newDestination)
{
    // The picture turns around the center of its crop, so its place in the drawing is found with
    // the old crop and turned back with the new one. At 180 degrees, if the crop 0 to 100 becomes
    // 40 to 100, a picture from 0 to 100 has its center at 50 in the drawing. Turned back around
    // 70, that is 90, so the picture moves to 40 to 140.
    const TGPoint inDrawing = Turned(destination.MidPt(), angle, oldCrop.MidPt());
    newDestination = destination + (Turned(inDrawing, -angle, newCrop.MidPt()) - destination.MidPt());
}

void DrawStretchCrop(TGStrokeworks* env, const TGObject& object)
{
    const StGraphicsState state(env);
    object.Draw(env);
    if (!IsPicture(object))
        return;
    env->SetStrokeColor(TGBlackColor(), 0.5);
    env->SetLineWidth(1 / env->Zoom());
    StrokeRotBox(env, object.CropRect(), object.RotationAngle());
}

void DrawRadiusHndl(TGStrokeworks* env, TGRect rect, double cornerSize, double angle)
{
    // The corner size is a diameter, so half of it leads to the center of the corner's arc.
    env->DrawHandle(Turned(rect.TopLeft() + TGPoint(cornerSize, cornerSize) / 2, angle, rect.MidPt()));
}

// For plug-ins

void CalcStretchBox(const TGRect& rect, double angle, short handle, const TGPoint& point, double leastWidth,
                    double leastHeight, TGRect& result)
{
    const TGPoint p = Turned(point, -angle, rect.MidPt());
    const HeldSides held = SidesHeldBy(handle);
    TGRect box = rect;
    // A held side stops at the least size: in a rectangle from 0 to 100 with a least width of 10,
    // a left handle dragged to 95 puts the left side at 90.
    if (held.top)
        box.top = std::min(p.v, rect.bottom - leastHeight);
    if (held.left)
        box.left = std::min(p.h, rect.right - leastWidth);
    if (held.bottom)
        box.bottom = std::max(p.v, rect.top + leastHeight);
    if (held.right)
        box.right = std::max(p.h, rect.left + leastWidth);
    KeepTurnedSides(rect, angle, box);
    result = box;
}

void PinRectToRect(TGRect moving, TGRect bounds, TGPoint& offset)
{
    if (BMU::KeyIsDown(BMU::kCommandKey) || moving.Width() > bounds.Width() ||
        moving.Height() > bounds.Height())
        return;
    // These are the limits of the offset: a rectangle from 10 to 30 within 0 to 100 can move by
    // -10 to 70, so 90 is cut to 70. If it were larger than the bounds, the limits would be in
    // reverse order.
    const TGRect room = bounds - moving;
    offset = {std::min(std::max(offset.h, room.left), room.right),
              std::min(std::max(offset.v, room.top), room.bottom)};
}
