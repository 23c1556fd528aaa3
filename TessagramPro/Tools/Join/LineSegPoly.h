// Nothing in the program uses these classes.

#pragma once

#include "QuorCommon/TGPoint.h"

#include <vector>

class TGObject;

// For plug-ins: a polygon split into its sides, which can be marked, deleted and reversed one by one before
// they are combined again.

class LineSeg
{
public:
    LineSeg(TGPoint start, TGPoint end);

    TGPoint A() const { return mA; }
    TGPoint B() const { return mB; }
    double Length() const { return mLength; }
    /// From the start to the end, in degrees, 0 to 360.
    double Angle() const { return mAngle; }

    /// These also mark the side as short if its length is below `leastLength`.
    void SetA(TGPoint point, double leastLength);
    void SetB(TGPoint point, double leastLength);
    void Reverse();

    bool IsLong() const { return !mIsShort; }
    void SetIsShort(bool isShort) { mIsShort = isShort; }
    bool OK() const { return !mIsDeleted; }
    void Delete() { mIsDeleted = true; }

    bool Horizontal() const;
    bool Vertical() const;
    /// Compare only the start points.
    bool SameX(const LineSeg& other) const;
    bool SameY(const LineSeg& other) const;

    void AppendToHatch(TGObject& hatch) const;

private:
    void Measure();

    TGPoint mA, mB;
    double mLength = 0;
    double mAngle = 0;
    bool mIsShort = false;
    bool mIsDeleted = false;
};

class LineSegPoly
{
public:
    LineSegPoly() = default;
    /// Splits a polygon into its sides. The polygon always counts as closed.
    explicit LineSegPoly(const TGObject& polygon);

    long LastIndex() const { return long(mSegments.size()) - 1; }
    /// Wraps around once.
    long IndexPlus(long index, long offset) const;
    LineSeg& Segment(long index) { return mSegments[size_t(index)]; }
    void AddToPoly(const LineSeg& segment) { mSegments.push_back(segment); }
    void SetClosed(bool closed) { mClosed = closed; }

    /// Marks sides as short if they have at most this length.
    void LabelShort(double leastLength);
    /// Removes the deleted sides.
    void Purge();
    void ReverseAndPurge();

    /// Returns a polygon of the first side's start and the end of each side, which closes gaps between sides.
    TGObject ConvertToPolygon() const;

private:
    std::vector<LineSeg> mSegments;
    bool mClosed = false;
};
