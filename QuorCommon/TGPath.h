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

/// Visits the elements of a path in order. While an element is handed over, GetCurrentPt is still the point
/// where it begins, and GetStartPt the first point of its subpath.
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

/// An outline of straight and cubic segments in one or more subpaths. A position t on it is a share of its
/// length.
class TGPath
{
public:
    enum ContentAttributes { kHasClose, kHasLine, kHasCurve };

    static constexpr const char* pathPointsKey = "points";
    static constexpr const char* pathControlsKey = "controls";

    TGPath() = default;
    /// Elements whose points are missing are left out.
    explicit TGPath(const QVariantMap& dictionary);
    QVariantMap Dictionary() const;

    void clear() { *this = TGPath(); }
    void MoveTo(const TGPoint& point);
    void LineTo(const TGPoint& point);
    void CurveTo(const TGPoint& control1, const TGPoint& control2, const TGPoint& end);
    void ClosePath();

    /// Continues the subpath with an arc about the centre, or starts one. At most one turn is drawn.
    void Arc(const TGPoint& centre, double radius, double startAngle, double sweep);
    void Arc(const TGPoint& centre, double rh, double rv, double startAngle, double sweep);
    void RRect(const TGRect& rectangle, double cornerSize);
    /// Goes on with the other path's elements, as one open subpath.
    void Append(const TGPath& other);
    void Transform(const TGMatrix3x3& matrix);

    const TGPoint& CurrentPoint() const { return mCurrent; }
    /// No subpath is open: true for a closed path as well.
    bool empty() const { return !mOpen; }
    /// Bytes that the elements take.
    std::size_t size() const { return mControls.size() + mPoints.size() * sizeof(TGPoint); }
    bool Closed() const { return TestContents(kHasClose); }
    bool TestContents(ContentAttributes attribute) const;
    /// The bounds of all points, control points included.
    TGRect Bounds() const;
    bool operator==(const TGPath& other) const;

    double Length() const;
    TGPoint TPt(double t) const;
    double FindTValue(const TGPoint& point) const;
    /// Adds the stretch t0 … t1 to `out`, as one open subpath.
    void GetTRange(double t0, double t1, TGPath& out) const;
    /// Adds what is left without the stretch t0 … t1; of a closed path that is one piece, in `outA`. When t0
    /// lies behind t1, adds the stretch between them to `outA` instead.
    void RemoveTRange(double t0, double t1, TGPath& outA, TGPath& outB) const;
    /// Cuts the path at t and returns that point. A closed path becomes one open path in `outA`.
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

    /// One point for a move or a line, three for a curve, none for a close.
    std::vector<Control> mControls;
    std::vector<TGPoint> mPoints;
    TGPoint mCurrent;
    bool mOpen = false;
    mutable TGRect mBounds;
    mutable bool mBoundsValid = false;
};
