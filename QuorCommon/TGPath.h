#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGRect.h"

#include <QtCore/qcontainerfwd.h>

#include <cstdint>
#include <functional>
#include <initializer_list>
#include <vector>

class TGMatrix3x3;
class TGPoly;

/// Visits the elements of a path in order. During each callback, GetCurrentPt returns the point where the
/// element starts, and GetStartPt the first point of its subpath.
class TGPathActions
{
public:
    virtual ~TGPathActions() = default;

    void Move(const TGPoint& point);
    void Line(const TGPoint& point);
    void Curve(const TGPoint& control1, const TGPoint& control2, const TGPoint& end);
    void Close();

    const TGPoint& GetCurrentPt() const { return mCurrent; }
    const TGPoint& GetStartPt() const { return mStart; }

protected:
    virtual void MoveTo(const TGPoint&) {}
    virtual void LineTo(const TGPoint&) {}
    virtual void CurveTo(const TGPoint&, const TGPoint&, const TGPoint&) {}
    virtual void ClosePath() {}

private:
    TGPoint mStart, mCurrent;
};

/// An outline of lines and cubic curves, with one or more subpaths. A position t is a fraction of its length.
class TGPath
{
public:
    enum ContentAttributes { kHasClose, kHasLine, kHasCurve };

    static constexpr const char* pathPointsKey = "points";
    static constexpr const char* pathControlsKey = "controls";

    TGPath() = default;
    /// Skips elements whose points are missing.
    explicit TGPath(const QVariantMap& dictionary);
    QVariantMap Dictionary() const;

    void clear() { *this = TGPath(); }
    void MoveTo(const TGPoint& point);
    void LineTo(const TGPoint& point);
    void CurveTo(const TGPoint& control1, const TGPoint& control2, const TGPoint& end);
    void ClosePath();

    /// Adds an arc around the center to the current subpath, or starts a new one. The sweep is limited to one
    /// full turn.
    void Arc(const TGPoint& centre, double radius, double startAngle, double sweep);
    void Arc(const TGPoint& centre, double rh, double rv, double startAngle, double sweep);
    void RRect(const TGRect& rectangle, double cornerSize);
    /// Adds the elements of the other path to the current subpath, as one open subpath.
    void Append(const TGPath& other);
    void Transform(const TGMatrix3x3& matrix);

    const TGPoint& CurrentPoint() const { return mCurrent; }
    /// Whether no subpath is open. Also true for a closed path.
    bool empty() const { return !mOpen; }
    /// The memory used by the elements, in bytes.
    std::size_t size() const { return mControls.size() + mPoints.size() * sizeof(TGPoint); }
    bool Closed() const { return TestContents(kHasClose); }
    bool TestContents(ContentAttributes attribute) const;
    /// The bounding box of all points, including control points.
    TGRect Bounds() const;
    bool operator==(const TGPath& other) const;

    double Length() const;
    TGPoint TPt(double t) const;
    double FindTValue(const TGPoint& point) const;
    /// Adds the part from t0 to t1 to `out`, as one open subpath.
    void GetTRange(double t0, double t1, TGPath& out) const;
    /// Adds what remains after removing the part from t0 to t1. For a closed path, that is one piece, in
    /// `outA`. If t0 > t1, adds the part between them to `outA` instead.
    void RemoveTRange(double t0, double t1, TGPath& outA, TGPath& outB) const;
    /// Cuts the path at t, and returns the point there. A closed path becomes one open path in `outA`.
    TGPoint Divide(double t, TGPath& outA, TGPath& outB) const;

    void Flatten(TGPoly& polygon) const;
    void ForAll(TGPathActions& actions) const;
    void ForAll(const std::function<void(const TGPoint&)>& move,
                const std::function<void(const TGPoint&)>& line,
                const std::function<void(const TGPoint&, const TGPoint&, const TGPoint&)>& curve,
                const std::function<void()>& close) const;

private:
    enum Control : std::int8_t { kMove, kLine, kCurve, kClose };

    struct Segment;
    struct Measure;

    void Add(Control control, std::initializer_list<TGPoint> points);

    /// mPoints has one point for a move or a line, three for a curve, and none for a close.
    std::vector<Control> mControls;
    std::vector<TGPoint> mPoints;
    TGPoint mCurrent;
    bool mOpen = false;
    mutable TGRect mBounds;
    mutable bool mBoundsValid = false;
};
