#pragma once

#include "QuorCommon/TGPoint.h"
#include "TessagramPro/Geometry/Direction.h"

class TGObject;

/// How far the loops are sought that a polygon's parallel makes where its corners are too narrow. Closed
/// polygons lose them at every level but none.
enum aClipLevel : qint8 { kClipNone, kClipLow, kClipMedium, kClipHigh, kClipAll };

/// What is no longer than this has no size: an offset has used it up.
constexpr double kCollapsed = 0.001;

/// The direction, as GetAngle counts it, in which the segment a–b moves to that side.
double GetOffAng(TGPoint a, TGPoint b, aDirection side);

/// Whether SetParOffObj knows the kind.
bool HasParallels(const TGObject& object);

/// A parallel of an object: on which side it lies, and how far away. Lines and all that is made of points
/// have a side at either hand; rectangles, ovals and arcs have an inside and an outside.
struct aParOffSpec
{
    aParOffSpec() = default;
    aParOffSpec(aDirection side, double distance) : distance(distance), side(side) {}
    void Reverse() { side = side == kInside ? kOutside : kInside; }
    /// A typed distance below 0 lies on the side where the pointer is not.
    void TakeTypedSide();

    // From the pointer: these set side and distance, and give the point of the outline from which the
    // distance is measured. Kinds that have no parallels leave everything as it is.

    void GetLineOffset(const TGObject& line, TGPoint pointer, TGPoint& foot);
    /// An arc counts as its whole ellipse.
    void GetOvalOffset(const TGObject& oval, TGPoint pointer, TGPoint& foot);

    // The same for whatever a tool has picked. In mode 0 the distance is the fixed one unless Shift is held,
    // in mode 1 only while it is held.

    /// Not for what is made of points. Of several feet on a round rectangle the one nearest to `reference`
    /// counts.
    void GetTheOffset(const TGObject& object, TGPoint reference, TGPoint pointer, bool shift, short mode,
                      double fixedDistance, TGPoint& foot);
    void GetPolyOffset(const TGObject& polygon, long leg, TGPoint pointer, TGPoint& foot, bool shift,
                       short mode, double fixedDistance);
    /// By the piece of the flattened curve that lies under the pointer.
    void GetBSplineOffset(TGPoint start, TGPoint end, TGPoint pointer, TGPoint& foot, bool shift, short mode,
                          double fixedDistance);

    /// Makes the target the parallel of the source: of a curve a polygon, of a picture or text a rectangle,
    /// and an empty object where there is no room. A `fresh` target is a new object with the attributes of
    /// the source, or else those of the tool; any other keeps what it has besides its shape. Sources without
    /// parallels leave it alone.
    void SetParOffObj(const TGObject& source, bool fresh, bool likeSource, TGObject& target) const;

    void OffsetLinePts(TGPoint a, TGPoint b, TGPoint& offsetA, TGPoint& offsetB) const;
    void SetOffsetLine(const TGObject& source, TGObject& target) const;

    double distance = 0;
    aDirection side = kInside;
    quint8 cornerType = 0; ///< only kept
    aClipLevel clipLevel = kClipNone;

private:
    void MeasureLine(TGPoint a, TGPoint b, TGPoint pointer, TGPoint& foot);
    void MeasureRect(const TGObject& framed, TGPoint pointer, TGPoint& foot);
    void MeasureRoundRect(const TGObject& roundRect, TGPoint reference, TGPoint pointer, TGPoint& foot);
    void FixDistance(bool shift, short mode, double fixedDistance);

    void SetOffsetRect(const TGObject& source, TGObject& target) const;
    void SetOffsetPath(const TGObject& source, TGObject& target) const;
};
