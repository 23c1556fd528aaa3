#pragma once

#include "QuorCommon/TGPoint.h"
#include "TessagramPro/Geometry/Direction.h"

class TGObject;

/// How far to search for loops, which the parallel of a polygon has where corners are too narrow. In a closed
/// polygon, every level but kClipNone removes all loops.
enum aClipLevel : qint8 { kClipNone, kClipLow, kClipMedium, kClipHigh, kClipAll };

/// Objects up to this length have collapsed: the offset has left no room for them.
constexpr double kCollapsed = 0.001;

/// Returns the direction, as GetAngle does, in which the segment a–b moves to that side.
double GetOffAng(TGPoint a, TGPoint b, aDirection side);

/// Whether SetParOffObj supports this kind of object.
bool HasParallels(const TGObject& object);

/// The side and the distance of a parallel. Lines, and objects made of points, have a left and a right side.
/// Rectangles, ovals and arcs have an inside and an outside.
struct aParOffSpec
{
    aParOffSpec() = default;
    aParOffSpec(aDirection side, double distance) : distance(distance), side(side) {}
    void Reverse() { side = side == kInside ? kOutside : kInside; }
    /// A negative typed distance means the side opposite to the pointer.
    void TakeTypedSide();

    // Set side and distance from the pointer, and `foot` to the point of the outline from which the distance
    // is measured. For kinds without parallels, nothing changes.

    void GetLineOffset(const TGObject& line, TGPoint pointer, TGPoint& foot);
    /// An arc counts as its whole ellipse.
    void GetOvalOffset(const TGObject& oval, TGPoint pointer, TGPoint& foot);

    // The same for objects that a tool has picked. In mode 0, the distance is fixed unless Shift is held, in
    // mode 1 only while Shift is held.

    /// Not for objects made of points. If there are several feet on a rounded rectangle, uses the one nearest
    /// to `reference`.
    void GetTheOffset(const TGObject& object, TGPoint reference, TGPoint pointer, bool shift, short mode,
                      double fixedDistance, TGPoint& foot);
    void GetPolyOffset(const TGObject& polygon, long leg, TGPoint pointer, TGPoint& foot, bool shift,
                       short mode, double fixedDistance);
    /// Uses the segment of the flattened curve that is under the pointer.
    void GetBSplineOffset(TGPoint start, TGPoint end, TGPoint pointer, TGPoint& foot, bool shift, short mode,
                          double fixedDistance);

    /// Sets `target` to the parallel of the source: a polygon for a curve, a rectangle for a picture or text,
    /// or an empty object if there is no room. If `fresh`, the target is a new object with the attributes of
    /// the source, or of the tool unless `likeSource`. Otherwise, only its shape changes. Sources without
    /// parallels don't change the target.
    void SetParOffObj(const TGObject& source, bool fresh, bool likeSource, TGObject& target) const;

    void OffsetLinePts(TGPoint a, TGPoint b, TGPoint& offsetA, TGPoint& offsetB) const;
    void SetOffsetLine(const TGObject& source, TGObject& target) const;

    double distance = 0;
    aDirection side = kInside;
    quint8 cornerType = 0; ///< not used, only stored
    aClipLevel clipLevel = kClipNone;

private:
    void MeasureLine(TGPoint a, TGPoint b, TGPoint pointer, TGPoint& foot);
    void MeasureRect(const TGObject& framed, TGPoint pointer, TGPoint& foot);
    void MeasureRoundRect(const TGObject& roundRect, TGPoint reference, TGPoint pointer, TGPoint& foot);
    void FixDistance(bool shift, short mode, double fixedDistance);

    void SetOffsetRect(const TGObject& source, TGObject& target) const;
    void SetOffsetPath(const TGObject& source, TGObject& target) const;
};
