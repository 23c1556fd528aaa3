#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <array>

class TGDB;
class TGObject;
class TGStrokeworks;

// What the motion of a handle makes of a rectangle. Handles are those of TGHandle. A handle that is pulled
// across the opposite side gives a rectangle whose sides are out of order: mapping onto it mirrors.

/// Moves the sides that the handle holds. What would be a point becomes one unit wide.
void RecRect(TGPoint offset, TGRect& rect, long long handle);
/// Gives `stretched` the proportions of `before`, about the corner opposite the handle. The handle of a side
/// cannot keep them and so changes nothing.
void ConstrainProportional(long long handle, TGRect before, TGRect& stretched);

/// A stretch is the mapping of one rectangle onto another.
struct TGStretch
{
    TGRect from;
    TGRect to;

    bool ChangesNothing() const { return from == to; }
};

enum class TGProportions { free, kept };

/// Of a frame that is turned by the angle: the motion counts along its own sides.
TGStretch StretchOfFrame(const TGRect& frame, double angle, long long handle, TGPoint offset,
                         TGProportions proportions);
/// Of the rectangle on which the object's handles stand: the box of a text, the bounds of all else.
TGStretch StretchOfObject(const TGObject& object, long long handle, const TGPoint& offset,
                          TGProportions proportions);

/// A turned rectangle turns about its own centre. Moves a changed one so that the sides which it shares with
/// `before` stay where they were in the drawing.
void KeepTurnedSides(const TGRect& before, double angle, TGRect& changed);

/// Clockwise from the top left.
using TGCorners = std::array<bool, 4>;
/// Of a rectangle that may be turned or round, when a rectangle remains: the corners are those of one side,
/// which moves square to itself.
bool MoveSide(TGObject& rectangle, const TGCorners& moved, const TGPoint& offset);

/// Shows in the edit bar what the target would be after the mapping.
void ShowStretchInfo(TGPtr<TGDB> db, TGObjectSpec target, TGRect from, TGRect to);

// Turned objects and pictures. Their handles stand on a frame; their own rectangle is the unturned one, of
// pictures the crop; only pictures have a destination, where the whole of them lies.

void GetStretchCropParameters(const TGObject& object, TGRect& frame, TGRect& rect, TGRect& destination);
/// A crop stays inside the picture, and a picture does not turn over.
void RestrictStretchCropParamters(const TGObject& object, TGRect& newRect, const TGRect& oldRect,
                                  const TGRect& destination, bool cropping);
void SetStretchCropParameters(TGObject& object, const TGRect& oldRect, const TGRect& destination,
                              TGRect& newRect, bool cropping);
/// The destination with which a turned picture stays in place when its crop changes.
void ReverseMapCropDestRotation(double angle, const TGRect& oldCrop, const TGRect& newCrop,
                                const TGRect& destination, TGRect& newDestination);

/// The object and, around a picture, its crop.
void DrawStretchCrop(TGStrokeworks* env, const TGObject& object);
void DrawRadiusHndl(TGStrokeworks* env, TGRect rect, double cornerSize, double angle);

// For plug-ins.

/// The turned rectangle with its handle at the point, as far as the least width and height allow.
void CalcStretchBox(const TGRect& rect, double angle, short handle, const TGPoint& point, double leastWidth,
                    double leastHeight, TGRect& result);
/// Shortens the offset so that the rectangle stays inside the bounds; not while Ctrl is held.
void PinRectToRect(TGRect moving, TGRect bounds, TGPoint& offset);
inline void PinSelRect(TGRect moving, TGRect bounds, TGPoint& offset)
{
    PinRectToRect(moving, bounds, offset);
}
