// Nothing in the program calls this.

#pragma once

#include "QuorCommon/TGPoint.h"

#include <vector>

class TGObject;

// For plug-ins: a polygon taken apart into its sides, so that they can be labelled, dropped and turned one by
// one before it is put together again.

class LineSeg
{
public:
    LineSeg(TGPoint start, TGPoint end);

    TGPoint A() const { return mA; }
    TGPoint B() const { return mB; }
    double Length() const { return mLength; }
    /// From the start to the end, in degrees, 0 to 360.
    double Angle() const { return mAngle; }

    /// These also say whether the side has become shorter than that.
    void SetA(TGPoint point, double leastLength);
    void SetB(TGPoint point, double leastLength);
    void Reverse();

    bool IsLong() const { return !mIsShort; }
    void SetIsShort(bool isShort) { mIsShort = isShort; }
    bool OK() const { return !mIsDeleted; }
    void Delete() { mIsDeleted = true; }

    bool Horizontal() const;
    bool Vertical() const;
    /// Of the starts alone.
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
    /// The sides between its points. It counts as closed, whatever it was.
    explicit LineSegPoly(const TGObject& polygon);

    long LastIndex() const { return long(mSegments.size()) - 1; }
    /// Wraps round once.
    long IndexPlus(long index, long offset) const;
    LineSeg& Segment(long index) { return mSegments[size_t(index)]; }
    void AddToPoly(const LineSeg& segment) { mSegments.push_back(segment); }
    void SetClosed(bool closed) { mClosed = closed; }

    /// A side of exactly that length counts as short.
    void LabelShort(double leastLength);
    /// Drops the deleted sides.
    void Purge();
    void ReverseAndPurge();

    /// The start of the first side, and the ends of all: gaps between them close.
    TGObject ConvertToPolygon() const;

private:
    std::vector<LineSeg> mSegments;
    bool mClosed = false;
};
