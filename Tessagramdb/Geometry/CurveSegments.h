#pragma once

#include "QuorCommon/TGBSpline.h"
#include "QuorCommon/TGBezier.h"
#include "QuorCommon/TGPolygonRef.h"

/// Iterates over the cubic segments of a Bezier polygon, which are numbered from 1.
class CBezierIterator
{
public:
    explicit CBezierIterator(TGPolygonRef polygon) : mPolygon(std::move(polygon)) {}

    /// Continues at the given segment.
    void Init(int segment);
    void Reset() { mStarted = false; }
    void Reset(TGPolygonRef polygon);

    int LastSegment() const { return (mPolygon.size() - 2) / 3; }
    void GetSegment(int segment, TGBezier& curve) const;
    bool Next(TGBezier& curve);
    bool Prev(TGBezier& curve);

private:
    TGPolygonRef mPolygon;
    bool mStarted = false;
    int mCurrent = 0;
};

/// Iterates over the quadratic segments of a smooth polygon, which are numbered from 0. A polygon with n
/// control points has n segments; those that it does not need are single points.
class CBSplineIterator
{
public:
    CBSplineIterator(TGPolygonRef polygon, bool closed) : mPolygon(std::move(polygon)), mClosed(closed) {}

    void Init(int segment);
    void Reset() { mStarted = false; }
    void Reset(TGPolygonRef polygon);

    int LastSegment() const { return mPolygon.size() - 1; }
    void GetSegment(int segment, TGBSpline& curve) const;
    bool Next(TGBSpline& curve);
    bool Prev(TGBSpline& curve);

private:
    TGPolygonRef mPolygon;
    bool mClosed;
    bool mStarted = false;
    int mCurrent = 0;
};

/// Convert a Bezier polygon or a smooth polygon to a straight-sided polygon, within a tolerance.
TGPolygonRef BPoly(const TGPolygonRef& polygon, double tolerance);
TGPolygonRef SPoly(const TGPolygonRef& polygon, bool closed, double tolerance);
