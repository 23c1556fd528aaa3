#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <array>

class TGDB;
class TGObject;
class TGStrokeworks;

// How dragging a handle changes a rectangle. Handles are TGHandle values. If a handle is dragged across the
// opposite side, the sides of the resulting rectangle are in reverse order: mapping to it mirrors the object.

/// Moves the sides that belong to the handle. If the result would be a point, it becomes one unit wide.
void RecRect(TGPoint offset, TGRect& rect, long long handle);
/// Gives `stretched` the proportions of `before`, with the corner opposite to the handle fixed. Does nothing
/// for the handle of a side, which cannot keep proportions.
void ConstrainProportional(long long handle, TGRect before, TGRect& stretched);

/// A stretch maps one rectangle to another.
struct TGStretch
{
    TGRect from;
    TGRect to;

    bool ChangesNothing() const { return from == to; }
};

enum class TGProportions { free, kept };

/// Returns the stretch of a frame that is rotated by the angle. The offset is measured along the frame's own
/// sides.
TGStretch StretchOfFrame(const TGRect& frame, double angle, long long handle, TGPoint offset,
                         TGProportions proportions);
/// Returns the stretch of the rectangle on which the object's handles are: the box of a text, or the bounds
/// of other objects.
TGStretch StretchOfObject(const TGObject& object, long long handle, const TGPoint& offset,
                          TGProportions proportions);

/// A rotated rectangle rotates around its own center. Moves a changed rectangle so that the sides that it
/// shares with `before` keep their position in the drawing.
void KeepTurnedSides(const TGRect& before, double angle, TGRect& changed);

/// One flag for each corner, clockwise from the top left.
using TGCorners = std::array<bool, 4>;
/// Moves one side of a rectangle, which can be rotated or have round corners, if the result is a rectangle.
/// `moved` must be the two corners of that side, and `offset` perpendicular to it; otherwise returns false.
bool MoveSide(TGObject& rectangle, const TGCorners& moved, const TGPoint& offset);

/// Shows the values in the edit bar that the target would have after the mapping.
void ShowStretchInfo(TGPtr<TGDB> db, TGObjectSpec target, TGRect from, TGRect to);

// Rotated objects and pictures. Their handles are on `frame`. `rect` is their own rectangle before the
// rotation; for pictures, the crop. Only pictures have a `destination`, the rectangle of the whole picture.

void GetStretchCropParameters(const TGObject& object, TGRect& frame, TGRect& rect, TGRect& destination);
/// Keeps a crop inside the picture, and prevents a picture from being flipped.
void RestrictStretchCropParamters(const TGObject& object, TGRect& newRect, const TGRect& oldRect,
                                  const TGRect& destination, bool cropping);
void SetStretchCropParameters(TGObject& object, const TGRect& oldRect, const TGRect& destination,
                              TGRect& newRect, bool cropping);
/// Finds the destination at which a rotated picture keeps its position when its crop changes.
void ReverseMapCropDestRotation(double angle, const TGRect& oldCrop, const TGRect& newCrop,
                                const TGRect& destination, TGRect& newDestination);

/// Draws the object and, around a picture, its crop.
void DrawStretchCrop(TGStrokeworks* env, const TGObject& object);
void DrawRadiusHndl(TGStrokeworks* env, TGRect rect, double cornerSize, double angle);

// For plug-ins.

/// Returns the rotated rectangle with its handle at the point, limited by the least width and height.
void CalcStretchBox(const TGRect& rect, double angle, short handle, const TGPoint& point, double leastWidth,
                    double leastHeight, TGRect& result);
/// Shortens the offset so that the rectangle stays inside the bounds, unless Ctrl is held.
void PinRectToRect(TGRect moving, TGRect bounds, TGPoint& offset);
inline void PinSelRect(TGRect moving, TGRect bounds, TGPoint& offset)
{
    PinRectToRect(moving, bounds, offset);
}
