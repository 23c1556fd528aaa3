#pragma once

#include "QuorCommon/TGBSpline.h"
#include "QuorCommon/TGBezier.h"
#include "QuorCommon/TGPolygonRef.h"

/// Hands out the cubic segments of a Bezier polygon, numbered from 1.
class CBezierIterator
{
public:
    explicit CBezierIterator(TGPolygonRef polygon) : mPolygon(std::move(polygon)) {}

    /// Goes on at the given segment.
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

/// Hands out the quadratic segments of a smooth polygon, numbered from 0. A polygon of n control points has n
/// segments, of which those that it does not need are single points.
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

/// The straight-sided polygon of a Bezier polygon or a smooth polygon, within a tolerance.
TGPolygonRef BPoly(const TGPolygonRef& polygon, double tolerance);
TGPolygonRef SPoly(const TGPolygonRef& polygon, bool closed, double tolerance);
