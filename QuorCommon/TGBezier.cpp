/*
 * Evaluates, divides, measures and searches cubic Bézier curves, mostly by cutting them into
 * smaller curves at a parameter t. Length, Flatten, HitTest, Intersects and PercentT share one
 * path: a callback receives the dividing points from Subdivide in order, and the method then adds
 * the end of the curve itself. The search for the nearest point goes from FindTValue, which
 * samples the range, through FindDividedTValue, which bisects a short part of it, to Nearer, which
 * refines the result. The curve error and the recursion limit are shared by all curves.
 */
#include "QuorCommon/TGBezier.h"

#include "QuorCommon/ArcFunctions.h"
#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGMatrix3x3.h"
#include "QuorCommon/TGPoly.h"

#include <algorithm>
#include <cmath>
#include <utility>
#include <vector>

double TGBezier::mMaxError = 1.0;
short TGBezier::mRecursionLimit = 15;

namespace {

// Length and PercentT use this instead of the adjustable curve error, so that SetCurveError
// doesn't change measured lengths.
constexpr double kMeasuringError = 0.001;
constexpr double kSearchStep = 0.001;
constexpr int kSearchStretches = 32;

/// Reduces the range from … to on a line to the part where low ≤ start + t · delta ≤ high. Returns false if
/// nothing is left.
bool ClipStretch(double start, double delta, double low, double high, double& from, double& to)
{
    // Without movement along this axis, the start alone decides, and there is nothing to divide
    // by.
    if (delta == 0)
        return low <= start && start <= high;
    // A negative delta swaps the two crossings, and minmax puts them in order again. With start 2,
    // delta 8 and the limits 4 and 6, the range 0 … 1 shrinks to 0.25 … 0.5.
    const auto [enter, leave] = std::minmax({(low - start) / delta, (high - start) / delta});
    from = std::max(from, enter);
    to = std::min(to, leave);
    return from <= to;
}

bool SegmentMeets(const TGRect& rectangle, const TGPoint& a, const TGPoint& b)
{
    // Both calls narrow the same range, so one part of the segment must satisfy both axes at once.
    double from = 0, to = 1;
    return ClipStretch(a.h, b.h - a.h, rectangle.left, rectangle.right, from, to) &&
           ClipStretch(a.v, b.v - a.v, rectangle.top, rectangle.bottom, from, to);
}

} // namespace

double TGBezier::SetCurveError(double error)
{
    return std::exchange(mMaxError, error);
}

TGBezier::TGBezier(std::istream& stream)
{
    for (TGPoint& point : mPoints)
        point = TGPoint(stream);
}

void TGBezier::Set(const TGPoint& start, const TGPoint& control1, const TGPoint& control2, const TGPoint& end)
{
    mPoints = {start, control1, control2, end};
}

void TGBezier::Get(TGPoint& start, TGPoint& control1, TGPoint& control2, TGPoint& end) const
{
    start = mPoints[0];
    control1 = mPoints[1];
    control2 = mPoints[2];
    end = mPoints[3];
}

// Moving the four points moves the whole curve, since each of its points is an average of them
// with weights that add up to 1. Scaling and rotating work on the four points for the same reason.
TGBezier& TGBezier::operator+=(const TGPoint& offset)
{
    for (TGPoint& point : mPoints)
        point += offset;
    return *this;
}

TGBezier& TGBezier::operator-=(const TGPoint& offset)
{
    for (TGPoint& point : mPoints)
        point -= offset;
    return *this;
}

TGBezier& TGBezier::operator*=(const TGPoint& factors)
{
    for (TGPoint& point : mPoints)
        point *= factors;
    return *this;
}

TGBezier& TGBezier::operator/=(const TGPoint& divisors)
{
    for (TGPoint& point : mPoints)
        point /= divisors;
    return *this;
}

TGBezier& TGBezier::operator*=(double factor)
{
    for (TGPoint& point : mPoints)
        point *= factor;
    return *this;
}

TGBezier& TGBezier::operator/=(double divisor)
{
    for (TGPoint& point : mPoints)
        point /= divisor;
    return *this;
}

void TGBezier::Rotate(double angle)
{
    for (TGPoint& point : mPoints)
        point.Rotate(angle);
}

void TGBezier::Rotate(double angle, const TGPoint& centre)
{
    for (TGPoint& point : mPoints)
        point.Rotate(angle, centre);
}

// Exact for affine matrices. The image of a cubic curve under a perspective matrix is in general
// not a cubic Bézier curve, so four points can't describe it.
void TGBezier::Transform(const TGMatrix3x3& matrix)
{
    for (TGPoint& point : mPoints)
        point.Transform(matrix);
}

TGPoint TGBezier::TPt(double t) const
{
    // Returns the ends exactly.
    if (t == 0)
        return mPoints[0];
    if (t == 1)
        return mPoints[3];
    TGBezier first, second;
    return Divide(first, second, t);
}

TGPoint TGBezier::Divide(TGBezier& first, TGBezier& second) const
{
    return Divide(first, second, 0.5);
}

// Interpolates from four points to three, two and one (De Casteljau's algorithm), and the
// intermediate points become the control points of the pieces. With the h coordinates 0, 0, 8, 8
// and t = 0.5, a, b and c are 0, 4 and 8, d and e are 2 and 6, and the middle is 4.
TGPoint TGBezier::Divide(TGBezier& first, TGBezier& second, double t) const
{
    // A copy, since `first` or `second` may be this curve.
    const auto [start, control1, control2, end] = mPoints;
    const TGPoint a = ::TPt(start, control1, t);
    const TGPoint b = ::TPt(control1, control2, t);
    const TGPoint c = ::TPt(control2, end, t);
    const TGPoint d = ::TPt(a, b, t);
    const TGPoint e = ::TPt(b, c, t);
    const TGPoint middle = ::TPt(d, e, t);
    first.Set(start, a, d, middle);
    second.Set(middle, e, c, end);
    return middle;
}

// If the nearest point is an end of the curve, one of the pieces has no length.
TGPoint TGBezier::Divide(TGBezier& first, TGBezier& second, const TGPoint& point) const
{
    return Divide(first, second, FindTValue(point, kSearchStep, 0, 1));
}

void TGBezier::GetTRange(double t0, double t1, TGBezier& piece) const
{
    TGBezier before, after, rest = *this;
    if (t0 > 0)
        Divide(before, rest, std::min(t0, 1.0));
    // Here t1 must be converted to the parameter of the rest, which starts at t0. For the range
    // 0.25 … 0.75, the rest is cut at 0.5 / 0.75, or two thirds.
    if (t1 < 1)
        rest.Divide(piece, after, std::max((t1 - t0) / (1 - t0), 0.0));
    else
        piece = rest;
}

TGRect TGBezier::Extents() const
{
    const auto [left, right] = std::minmax({mPoints[0].h, mPoints[1].h, mPoints[2].h, mPoints[3].h});
    const auto [top, bottom] = std::minmax({mPoints[0].v, mPoints[1].v, mPoints[2].v, mPoints[3].v});
    return TGRect(left, top, right, bottom);
}

bool TGBezier::Flat(double tolerance) const
{
    const auto& [start, control1, control2, end] = mPoints;
    // With equal ends the chord has no direction, so the distance from the common end to the
    // middle between the control points is used. The middle of the curve is three quarters as far
    // away.
    if (start == end)
        return LineLength(start, ::MidPt(control1, control2)) <= tolerance;
    const TGLine chord(start, end);
    // Beyond the ends of its chord, the curve extends at most three quarters as far as its control points.
    const auto endsWithChord = [&](const TGPoint& control) {
        const TGPoint foot = chord.PerpendicularPt(control);
        // The weights of both control points add up to 3t(1 − t), which is largest at t = 0.5,
        // with 0.75.
        return 0.75 * LineLength(foot, chord.PinToLine(foot)) <= tolerance;
    };
    // An S-shaped curve can intersect its chord in the middle, so a second point is checked.
    return chord.Distance(MidPt()) <= tolerance && chord.Distance(TPt(0.25)) <= tolerance &&
           endsWithChord(control1) && endsWithChord(control2);
}

// Adds up the chords of a fine polyline, so the result is never noticeably longer than the curve,
// but can be slightly shorter.
double TGBezier::Length() const
{
    double length = 0;
    TGPoint last = mPoints[0];
    const auto add = [&](const TGPoint& point, double) {
        length += LineLength(last, point);
        last = point;
    };
    if (!Straight())
        Subdivide(add, kMeasuringError, true, mRecursionLimit, 0, 1);
    add(mPoints[3], 1);
    return length;
}

void TGBezier::Flatten(TGPoly& polygon, double tolerance) const
{
    polygon.AppendUnique(mPoints[0]);
    if (!Straight()) {
        const auto append = [&polygon](const TGPoint& point, double) { polygon.AppendUnique(point); };
        Subdivide(append, tolerance, true, mRecursionLimit, 0, 1);
    }
    polygon.AppendUnique(mPoints[3]);
}

bool TGBezier::HitTest(const TGPoint& point, double tolerance) const
{
    // The curve stays within the box of its four points, so a point outside the widened box can't
    // be close enough.
    TGRect reach = Extents();
    reach.Outset(tolerance);
    if (!reach.Contains(point))
        return false;

    bool hit = false;
    TGPoint last = mPoints[0];
    // Tests the chord that ends at each new sample. After a hit, further chords are still
    // generated, but no longer tested.
    const auto test = [&](const TGPoint& sample) {
        hit = hit || ::HitTest(last, sample, point, tolerance);
        last = sample;
    };
    if (!Straight())
        GenerateSegment(test, true, mRecursionLimit);
    test(mPoints[3]);
    return hit;
}

// A curve that lies entirely inside the rectangle counts too, because the chords are tested
// against the area and not against its outline.
bool TGBezier::Intersects(const TGRect& rectangle) const
{
    TGRect area = rectangle;
    area.Rectify();
    if (!NaiveSectTRect(area, Extents()))
        return false;

    bool hit = false;
    TGPoint last = mPoints[0];
    const auto test = [&](const TGPoint& sample) {
        hit = hit || SegmentMeets(area, last, sample);
        last = sample;
    };
    if (!Straight())
        GenerateSegment(test, true, mRecursionLimit);
    test(mPoints[3]);
    return hit;
}

// Requires t0 ≤ t1, since Nearer clamps to this range. The work is proportional to the range: the
// whole curve is sampled in 32 stretches, a quarter of it in 8, and an empty range in one.
double TGBezier::FindTValue(const TGPoint& point, double tolerance, double t0, double t1) const
{
    const auto distance = [&](double t) { return LineLength(TPt(t), point); };

    // A curve can approach the point several times, so each short part is searched separately, unless it is
    // too short to come nearer than a sample that is already known.
    const int stretches = std::clamp(int(std::ceil((t1 - t0) * kSearchStretches)), 1, kSearchStretches);
    // The last sample is t1 itself, without rounding.
    const auto sample = [&](int i) { return i == stretches ? t1 : t0 + (t1 - t0) * i / stretches; };
    std::array<double, kSearchStretches + 1> distances;
    for (int i = 0; i <= stretches; ++i)
        distances[i] = distance(sample(i));
    // Only the first stretches + 1 distances have been set, so the search must end there.
    const auto nearestSample = std::min_element(distances.begin(), distances.begin() + stretches + 1);
    double nearest = sample(int(nearestSample - distances.begin()));
    double best = *nearestSample;

    const auto& [start, control1, control2, end] = mPoints;
    // The velocity of the curve is a weighted average of three times these differences, so it
    // can't exceed the largest. Multiplied by a parameter range, it limits the length of that
    // part.
    const double topSpeed = 3 * std::max({LineLength(start, control1), LineLength(control1, control2),
                                          LineLength(control2, end)});
    const double longestStretch = topSpeed * (t1 - t0) / stretches;
    for (int i = 0; i < stretches; ++i) {
        // To come within x of the point, a stretch must be at least as long as both end distances
        // together minus 2x. With the distances 10 and 12 and a length of 4, nothing is nearer
        // than 9, so the stretch is skipped if 8 is already known.
        if ((distances[i] + distances[i + 1] - longestStretch) / 2 > best)
            continue;
        const double t = Nearer(point, FindDividedTValue(point, tolerance, sample(i), sample(i + 1)), t0, t1);
        if (distance(t) < best) {
            nearest = t;
            best = distance(t);
        }
    }
    // On a tie the ends win, t0 first, so that cuts and snaps at an end are exact.
    if (distance(t0) <= best)
        return t0;
    return distance(t1) <= best ? t1 : nearest;
}

/// Halves the range lo … hi repeatedly, keeping the half nearer to the point.
double TGBezier::FindDividedTValue(const TGPoint& point, double tolerance, double lo, double hi) const
{
    TGBezier piece, first, second;
    GetTRange(lo, hi, piece);
    double middle;
    do {
        piece.Divide(first, second);
        // This short chord around the middle stands in for the tangent. A negative dot product
        // means that the point lies back toward the start of the piece.
        const TGLine chord(piece.TPt(0.5 - tolerance), piece.TPt(0.5 + tolerance));
        middle = (lo + hi) * 0.5;
        if ((point - chord.MidPt()).Dot(chord.Delta()) < 0) {
            piece = first;
            hi = middle;
        } else {
            piece = second;
            lo = middle;
        }
    } while (hi - lo > tolerance);
    // The last middle is one end of the remaining range, so it is at most the tolerance away from
    // the other. A stretch of 1/32 with a tolerance of 0.001 takes five halvings.
    return middle;
}

double TGBezier::StepNearer(const TGPoint& point, double t) const
{
    const auto& [start, control1, control2, end] = mPoints;
    const TGPoint a = control1 - start, b = control2 - control1, c = end - control2;
    const TGPoint offset = TPt(t) - point;
    // The first and second derivatives of the curve with respect to t.
    const TGPoint velocity = ::TPt(::TPt(a, b, t), ::TPt(b, c, t), t) * 3.0;
    const TGPoint acceleration = ::TPt(b - a, c - b, t) * 6.0;
    // Half the squared distance has the derivative offset · velocity, and this is its second
    // derivative. Where it isn't positive, a Newton step could lead to the farthest point, so t is
    // kept.
    const double curvature = velocity.LengthSquared() + offset.Dot(acceleration);
    return curvature > 0 ? t - offset.Dot(velocity) / curvature : t;
}

/// Improves t as long as the distance decreases, so that a cut or snap is exactly at the nearest point of the
/// curve, and not just within a thousandth of the curve.
double TGBezier::Nearer(const TGPoint& point, double t, double lo, double hi) const
{
    double distance = LineLength(TPt(t), point);
    for (int step = 0; step < 8; ++step) {
        const double next = std::clamp(StepNearer(point, t), lo, hi);
        const double nextDistance = LineLength(TPt(next), point);
        // Written as a negation so that a distance that is not a number also ends the loop.
        if (!(nextDistance < distance))
            break;
        t = next;
        distance = nextDistance;
    }
    return t;
}

// Builds a table of lengths along a fine polyline, looks up the wanted length, and refines the
// result on the curve. Fractions of 0 or less give 0, and those above 1 give 1. A curve without
// length gives 0.
double TGBezier::PercentT(double fraction) const
{
    struct Sample
    {
        double t;
        double length;
        TGPoint point;
    };
    std::vector<Sample> samples{{0, 0, mPoints[0]}};
    const auto add = [&samples](const TGPoint& point, double t) {
        // This reference points into the vector, so it may only be read before push_back, which
        // can move the samples.
        const Sample& last = samples.back();
        samples.push_back({t, last.length + LineLength(last.point, point), point});
    };
    if (!Straight())
        Subdivide(add, kMeasuringError, true, mRecursionLimit, 0, 1);
    add(mPoints[3], 1);

    const double length = fraction * samples.back().length;
    const auto next =
        std::lower_bound(samples.begin(), samples.end(), length,
                         [](const Sample& sample, double value) { return sample.length < value; });
    if (next == samples.begin())
        return 0;
    if (next == samples.end() || next->length == length)
        return next == samples.end() ? 1 : next->t;
    // The length here is below the wanted one and that of `next` above it, so the divisor below is
    // positive. With 40 and 60 and a wanted length of 45, the point is a quarter along the chord.
    const Sample& last = next[-1];
    const TGPoint point =
        ::TPt(last.point, next->point, (length - last.length) / (next->length - last.length));
    // The point is on the chord and not on the curve, so the nearest parameter between both
    // samples is used.
    return FindTValue(point, kSearchStep, last.t, next->t);
}

// Measures the part before t and compares it with the whole curve, so each call measures two
// curves.
double TGBezier::TPercent(double t) const
{
    TGBezier first, second;
    Divide(first, second, t);
    return first.Length() / Length();
}
