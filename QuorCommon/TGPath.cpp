/*
 * Stores a path as a list of controls and a flat list of points, of which each control uses a
 * fixed number, and measures, cuts and flattens it. Measuring, flattening and appending go through
 * ForAll, which walks both lists in step. Functions that take or return a t, a fraction of the
 * total length, build a Measure, a list of segments with their lengths, and work with distances
 * along the path. Shapes are built from MoveTo, LineTo and CurveTo, which leave out moves and
 * segments that add nothing.
 */
#include "QuorCommon/TGPath.h"

#include "QuorCommon/ArcFunctions.h"
#include "QuorCommon/TGAngles.h"
#include "QuorCommon/TGBezier.h"
#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGMatrix3x3.h"
#include "QuorCommon/TGPoly.h"
#include "QuorCommon/Turns.h"

#include <QVariantMap>

#include <algorithm>
#include <cmath>
#include <limits>

namespace {

constexpr double kSearchStep = 0.001;
constexpr double kRounding = 1e-10;

std::size_t PointCount(int control)
{
    constexpr std::size_t counts[] = {1, 1, 3, 0};
    return counts[control];
}

/// The point on the unit circle. Exact on the axes, so that adjacent arcs leave no gap.
TGPoint UnitPoint(double angle)
{
    const TGPoint axes[] = {{1, 0}, {0, 1}, {-1, 0}, {0, -1}};
    const double quarters = std::round(angle / kQuarterTurn);
    // fmod keeps the sign, so 4 is added before the remainder: −1 quarter becomes 3, the axis (0,
    // −1).
    if (std::abs(angle - quarters * kQuarterTurn) < kRounding)
        return axes[int(std::fmod(quarters, 4) + 4) % 4];
    TGPoint point;
    SinCos(angle, point.v, point.h);
    return point;
}

} // namespace

void TGPathActions::Move(const TGPoint& point)
{
    MoveTo(point);
    mStart = mCurrent = point;
}

void TGPathActions::Line(const TGPoint& point)
{
    LineTo(point);
    mCurrent = point;
}

void TGPathActions::Curve(const TGPoint& control1, const TGPoint& control2, const TGPoint& end)
{
    CurveTo(control1, control2, end);
    mCurrent = end;
}

void TGPathActions::Close()
{
    ClosePath();
    mCurrent = mStart;
}

/// A line or curve of the path, with a length above 0.
struct TGPath::Segment
{
    TGBezier curve;
    // For a curve, this is the chord, so that p1 and p2 are the ends of both kinds of segment.
    TGLine line;
    bool curved;
    double length;
    double before; ///< length of the path before this segment

    double After() const { return before + length; }

    // Converts a distance along the path to the curve's own parameter, which doesn't grow evenly
    // with the length. Outside the segment, returns exactly 0 or 1.
    double CurveT(double position) const
    {
        if (position <= before)
            return 0;
        return position >= After() ? 1 : curve.PercentT((position - before) / length);
    }

    TGPoint At(double position) const
    {
        if (curved)
            return curve.TPt(CurveT(position));
        if (position <= before)
            return line.p1;
        return position >= After() ? line.p2 : line.TPt((position - before) / length);
    }
};

/// The path's segments with their lengths, measured once and then used for all further calculations.
struct TGPath::Measure
{
    explicit Measure(const TGPath& path)
    {
        TGPoint last;
        path.ForAll([&](const TGPoint& point) { start = last = point; },
                    [&](const TGPoint& point) {
                        AddLine(last, point);
                        last = point;
                    },
                    [&](const TGPoint& control1, const TGPoint& control2, const TGPoint& end) {
                        const TGBezier curve(last, control1, control2, end);
                        // `length` is still the sum of the earlier segments here, and so becomes
                        // this one's `before`.
                        Add({curve, {last, end}, true, curve.Length(), length});
                        last = end;
                    },
                    [&] { AddLine(last, start); });
    }

    void AddLine(const TGPoint& from, const TGPoint& to)
    {
        const TGLine line(from, to);
        Add({{}, line, false, line.Length(), length});
    }

    void Add(const Segment& segment)
    {
        // Other code divides by a segment's length, so empty segments must stay out.
        if (segment.length == 0)
            return;
        segments.push_back(segment);
        length = segment.After();
    }

    /// Converts a fraction to a distance along the path. If it only misses a node by rounding, returns the
    /// node, so that no tiny segment remains.
    double Position(double t) const
    {
        // With a length of 30 and a node at 10, a t of 0.3333333333 gives 9.999999999, which is
        // within 3e-9 of the node and so becomes exactly 10.
        const double position = t * length;
        for (const Segment& segment : segments) {
            if (std::abs(segment.After() - position) <= kRounding * length)
                return segment.After();
        }
        return position <= kRounding * length ? 0 : position;
    }

    TGPoint At(double position) const
    {
        // At a node, the earlier segment wins. Between two subpaths, this gives the end of the
        // first one, not the start of the next.
        for (const Segment& segment : segments) {
            if (segment.After() >= position)
                return segment.At(position);
        }
        return segments.empty() ? start : segments.back().line.p2;
    }

    std::vector<Segment> segments;
    double length = 0;
    TGPoint start; ///< start of the last subpath
};

TGPath::TGPath(const QVariantMap& dictionary)
{
    for (const QVariant& point : dictionary.value(pathPointsKey).toList())
        mPoints.emplace_back(point.toMap());

    // ForAll reads points without a bounds check, so the controls kept here must use exactly the
    // points kept. With three points and the controls move, curve, line, the curve would need a
    // fourth point, so only the move and its point remain.
    std::size_t used = 0;
    for (const QVariant& value : dictionary.value(pathControlsKey).toList()) {
        const int control = value.toInt();
        if (control < kMove || control > kClose)
            continue;
        if (used + PointCount(control) > mPoints.size())
            break;
        used += PointCount(control);
        mControls.push_back(Control(control));
    }
    mPoints.resize(used);
}

QVariantMap TGPath::Dictionary() const
{
    QVariantList controls, points;
    for (const Control control : mControls)
        controls.append(int(control));
    for (const TGPoint& point : mPoints)
        points.append(point.Dictionary());
    return {{pathControlsKey, controls}, {pathPointsKey, points}};
}

void TGPath::Add(Control control, std::initializer_list<TGPoint> points)
{
    // The first point starts the bounds, later ones extend them. If Transform has made them
    // invalid, extending does no harm, since Bounds calculates them anew.
    if (mPoints.empty() && !mBoundsValid) {
        mBounds.Set(*points.begin());
        mBoundsValid = true;
    }
    mControls.push_back(control);
    for (const TGPoint& point : points) {
        mPoints.push_back(point);
        mBounds.Include(point);
    }
    mCurrent = mPoints.back();
}

void TGPath::MoveTo(const TGPoint& point)
{
    if (!mControls.empty() && mControls.back() == kMove) {
        mControls.pop_back();
        mPoints.pop_back();
    }
    Add(kMove, {point});
    mOpen = true;
}

void TGPath::LineTo(const TGPoint& point)
{
    // Without an open subpath, the line starts one at its end point. A line to the current point
    // adds nothing. Arc, Append and GetTRange need these rules to join their pieces.
    if (!mOpen)
        MoveTo(point);
    else if (point != mCurrent)
        Add(kLine, {point});
}

void TGPath::CurveTo(const TGPoint& control1, const TGPoint& control2, const TGPoint& end)
{
    // A curve that returns to its start is a loop. It is only empty if its control points are there, too.
    const bool nothing = mOpen && control1 == mCurrent && control2 == mCurrent && end == mCurrent;
    if (!nothing)
        Add(kCurve, {control1, control2, end});
}

void TGPath::ClosePath()
{
    if (mOpen)
        mControls.push_back(kClose);
    mOpen = false;
}

void TGPath::Arc(const TGPoint& centre, double radius, double startAngle, double sweep)
{
    Arc(centre, radius, radius, startAngle, sweep);
}

void TGPath::Arc(const TGPoint& centre, double rh, double rv, double startAngle, double sweep)
{
    const auto onEllipse = [&](const TGPoint& unit) { return centre + unit * TGPoint(rh, rv); };
    TGPoint from = UnitPoint(startAngle);
    // Joins the arc to an open subpath with a line. If the sweep is infinite or NaN, this is all
    // that is added.
    LineTo(onEllipse(from));
    if (!std::isfinite(sweep))
        return;

    sweep = std::clamp(sweep, -kFullTurn, kFullTurn);
    const double quarters = std::abs(sweep) / kQuarterTurn;
    // The small deduction avoids an extra piece if the sweep is a rounding error above a whole
    // number of pieces. At least one is needed, since a sweep of 0 would otherwise divide by 0.
    const int pieces = std::max(
        int(std::ceil(quarters * CubicsOfQuarterTurn(std::max(std::abs(rh), std::abs(rv))) - kRounding)), 1);
    const double step = sweep / pieces;
    // The usual handle length for a cubic that approximates an arc of the unit circle: about
    // 0.5523 for a quarter turn. A negative sweep makes it negative, which turns the handles
    // around.
    const double reach = 4.0 / 3 * std::tan(step / 4);
    for (int i = 1; i <= pieces; ++i) {
        const TGPoint to = UnitPoint(startAngle + i * step);
        CurveTo(onEllipse(from + TGPoint(-from.v, from.h) * reach),
                onEllipse(to - TGPoint(-to.v, to.h) * reach), onEllipse(to));
        from = to;
    }
}

void TGPath::RRect(const TGRect& rectangle, double cornerSize)
{
    // cornerSize is a diameter. A rectangle of 100 by 40 with a cornerSize of 60 gets the radius
    // 20, half its height.
    const double r = std::min({cornerSize, rectangle.Height(), rectangle.Width()}) * 0.5;
    const auto [top, left, bottom, right] = rectangle;
    MoveTo({left + r, top});
    Arc({right - r, top + r}, r, -kQuarterTurn, kQuarterTurn);
    Arc({right - r, bottom - r}, r, 0, kQuarterTurn);
    Arc({left + r, bottom - r}, r, kQuarterTurn, kQuarterTurn);
    Arc({left + r, top + r}, r, kPi, kQuarterTurn);
    ClosePath();
}

void TGPath::Append(const TGPath& other)
{
    // A close uses no points, so mPoints still fits the remaining controls. The moves of `other`
    // become lines, which strings its subpaths together.
    std::erase(mControls, kClose);
    const auto lineTo = [this](const TGPoint& point) { LineTo(point); };
    const auto curveTo = [this](const TGPoint& c1, const TGPoint& c2, const TGPoint& end) {
        CurveTo(c1, c2, end);
    };
    other.ForAll(lineTo, lineTo, curveTo, [] {});
}

void TGPath::Transform(const TGMatrix3x3& matrix)
{
    for (TGPoint& point : mPoints)
        point.Transform(matrix);
    mCurrent.Transform(matrix);
    mBoundsValid = false;
}

bool TGPath::TestContents(ContentAttributes attribute) const
{
    constexpr Control controls[] = {kClose, kLine, kCurve};
    if (attribute < kHasClose || attribute > kHasCurve)
        return false;
    return std::find(mControls.begin(), mControls.end(), controls[attribute]) != mControls.end();
}

TGRect TGPath::Bounds() const
{
    if (!mBoundsValid) {
        // Control points count, too, so the bounds can be larger than the curve itself.
        mBounds = PointBounds<double>(mPoints);
        mBoundsValid = !mPoints.empty(); // bounds of no points must not be extended later
    }
    return mBounds;
}

bool TGPath::operator==(const TGPath& other) const
{
    return mControls == other.mControls && mPoints == other.mPoints;
}

double TGPath::Length() const
{
    return Measure(*this).length;
}

TGPoint TGPath::TPt(double t) const
{
    const Measure measure(*this);
    // With segments of 10 and 30, a t of 0.5 is the distance 20, a third of the way along the
    // second segment. A gap between subpaths has no length.
    return measure.At(t * measure.length);
}

double TGPath::FindTValue(const TGPoint& point) const
{
    const Measure measure(*this);
    double best = std::numeric_limits<double>::max();
    double position = 0;
    for (const Segment& segment : measure.segments) {
        const double t = segment.curved ? segment.curve.FindTValue(point, kSearchStep, 0, 1)
                                        : segment.line.FindTValue(point);
        const TGPoint nearest = segment.curved ? segment.curve.TPt(t) : segment.line.TPt(t);
        const double distance = LineLength(point, nearest);
        // At a node shared by two segments, both are equally near. The first keeps the tie unless
        // the later one is a curve.
        if (distance < best || (segment.curved && distance == best)) {
            best = distance;
            position = segment.before + segment.length * (segment.curved ? segment.curve.TPercent(t) : t);
        }
    }
    return measure.length > 0 ? position / measure.length : 0;
}

void TGPath::GetTRange(double t0, double t1, TGPath& out) const
{
    const Measure measure(*this);
    // Both ends are snapped to nodes, so the comparisons below can be exact.
    const double from = measure.Position(t0);
    const double to = measure.Position(t1);
    // `out` isn't cleared first. If the range is empty, this move is all it gets.
    out.MoveTo(measure.At(from));
    for (const Segment& segment : measure.segments) {
        if (segment.After() <= from)
            continue;
        if (segment.before >= to || from >= to)
            break;
        // Connects the subpaths. Within a subpath, this is the current point, and adds nothing.
        if (segment.before >= from)
            out.LineTo(segment.line.p1);
        if (segment.curved) {
            TGBezier piece;
            segment.curve.GetTRange(segment.CurveT(from), segment.CurveT(to), piece);
            TGPoint start, control1, control2, end;
            piece.Get(start, control1, control2, end);
            out.CurveTo(control1, control2, end);
        } else {
            out.LineTo(segment.At(to));
        }
    }
}

void TGPath::RemoveTRange(double t0, double t1, TGPath& outA, TGPath& outB) const
{
    // A removed range that runs across the path's ends leaves one piece in the middle, and outB is
    // untouched.
    if (t0 > t1) {
        GetTRange(t1, t0, outA);
    } else if (Closed()) {
        // A closed path opens into one piece, from t1 over its start to t0, so the parts are
        // joined in that order. outB only holds the second part in the meantime.
        GetTRange(0, t0, outB);
        GetTRange(t1, 1, outA);
        outA.Append(outB);
        outB.clear();
    } else {
        GetTRange(0, t0, outA);
        GetTRange(t1, 1, outB);
    }
}

TGPoint TGPath::Divide(double t, TGPath& outA, TGPath& outB) const
{
    // An empty range removes nothing: an open path falls into two, while a closed one is only cut
    // open at t and goes to outA.
    RemoveTRange(t, t, outA, outB);
    return TPt(t);
}

void TGPath::Flatten(TGPoly& polygon) const
{
    TGPoint last;
    const auto append = [&](const TGPoint& point) {
        polygon.Append(point, true);
        last = point;
    };
    const auto appendCurve = [&](const TGPoint& control1, const TGPoint& control2, const TGPoint& end) {
        TGBezier(last, control1, control2, end).AddSegmentToPoly(polygon, TGBezier::mMaxError);
        last = end;
    };
    ForAll(append, append, appendCurve, [&] { polygon.Close(true); });
}

void TGPath::ForAll(TGPathActions& actions) const
{
    // Calls Move, Line, Curve and Close, not MoveTo and its like, so that `actions` keeps track of
    // its current point.
    ForAll([&](const TGPoint& point) { actions.Move(point); },
           [&](const TGPoint& point) { actions.Line(point); },
           [&](const TGPoint& control1, const TGPoint& control2, const TGPoint& end) {
               actions.Curve(control1, control2, end);
           },
           [&] { actions.Close(); });
}

void TGPath::ForAll(const std::function<void(const TGPoint&)>& move,
                    const std::function<void(const TGPoint&)>& line,
                    const std::function<void(const TGPoint&, const TGPoint&, const TGPoint&)>& curve,
                    const std::function<void()>& close) const
{
    const TGPoint* next = mPoints.data();
    for (const Control control : mControls) {
        switch (control) {
        case kMove:
            move(next[0]);
            break;
        case kLine:
            line(next[0]);
            break;
        case kCurve:
            curve(next[0], next[1], next[2]);
            break;
        case kClose:
            close();
            break;
        }
        // A close takes no points, so the next control reads on from the same place.
        next += PointCount(control);
    }
}
