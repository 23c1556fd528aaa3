/*
 * Builds circles and arcs from given points, finds angles on ellipses and orders pairs of parallel
 * lines. Pt3Arc and Pt3ArcRad first fit the circle, then measure the three points on it, and
 * SweepThrough picks the direction that passes the middle one. PtToAngle counts from the direction
 * of positive h but FPtToFAngle from the top, so their results must not be mixed. FindCenterLine
 * relies on the order that SortParallelLines establishes.
 */
#include "QuorCommon/ArcFunctions.h"

#include "QuorCommon/TGAngles.h"
#include "QuorCommon/Turns.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace {

constexpr double kUprightWithin = 0x1p-23;

/// The sweep from angle a1 through a2 to a3.
double SweepThrough(double a1, double a2, double a3)
{
    // The plain difference is right only if a2 is strictly between a1 and a3; otherwise the arc
    // runs the other way round. With a1 = 0.5, a2 = 6 and a3 = 1, the difference 0.5 misses a2 and
    // becomes 0.5 − 2π ≈ −5.78, which passes 0 and then 6.
    double sweep = a3 - a1;
    const bool met = (a1 < a2 && a2 < a3) || (a1 > a2 && a2 > a3);
    if (!met)
        PinAngleRadians(sweep);
    return sweep;
}

/// Where the line intersects h = 0. Returns 0 for a vertical line.
double VerticalIntercept(const TGLine& line)
{
    TGPoint crossing;
    // The second line is the axis h = 0. The 48 only gives it a direction, because both lines
    // count as infinite.
    InterSectionReal(line.p1, line.p2, TGPoint(0, 0), TGPoint(0, 48), crossing);
    return crossing.v;
}

} // namespace

TGRect RadiusCircle(const TGPoint& centre, const TGPoint& point)
{
    const double radius = TGLine(centre, point).Length();
    return TGRect(centre, radius, radius);
}

void RadiusCircle(const TGPoint& centre, const TGPoint& point, TGRect& circle)
{
    circle = RadiusCircle(centre, point);
}

TGRect DiameterCircle(const TGPoint& p1, const TGPoint& p2)
{
    const double radius = TGLine(p1, p2).Length() * 0.5;
    return TGRect(MidPt(p1, p2), radius, radius);
}

void DiameterCircle(const TGPoint& p1, const TGPoint& p2, TGRect& circle)
{
    circle = DiameterCircle(p1, p2);
}

void Pt3Circle(const TGPoint& p1, const TGPoint& p2, const TGPoint& p3, TGRect& circle)
{
    TGPoint centre;
    // The centre is equally far from all three points, so it is where the perpendicular bisectors
    // cross. Coinciding neighbours define no bisector and are excluded first.
    const bool round =
        p1 != p2 && p2 != p3 &&
        TGLine(p1, p2).PerpendicularBisector().Intersects(TGLine(p2, p3).PerpendicularBisector(), centre);
    circle = round ? RadiusCircle(centre, p3) : DiameterCircle(p1, p3);
}

void Pt3Arc(const TGPoint& p1, const TGPoint& p2, const TGPoint& p3, TGRect& circle, double& start,
            double& sweep)
{
    Pt3Circle(p1, p2, p3, circle);
    start = PtToAngle(circle, p1);
    sweep = SweepThrough(start, PtToAngle(circle, p2), PtToAngle(circle, p3));
}

void Pt3ArcRad(const TGPoint& p1, const TGPoint& p2, const TGPoint& p3, TGRect& circle, double& start,
               double& sweep)
{
    Pt3Circle(p1, p2, p3, circle);
    start = FPtToFAngle(circle, p1);
    sweep = SweepThrough(start, FPtToFAngle(circle, p2), FPtToFAngle(circle, p3));
}

double PtToAngle(const TGRect& rectangle, const TGPoint& point)
{
    const TGPoint centre = rectangle.MidPt();
    const double radius = std::min(rectangle.Width(), rectangle.Height()) * 0.5;
    TGPoint onCircle = point;
    // Mapping the ellipse to a concentric circle yields its parameter angle, not the direction
    // seen from the centre. With semiaxes 2 and 1, the offset (1.41, 0.71) becomes (0.71, 0.71),
    // which gives π/4.
    MapTPt(rectangle, TGRect(centre, radius, radius), onCircle);
    double angle = TGLine(centre, onCircle).Angle();
    MakeAnglePositive(angle);
    return angle;
}

bool AngOnArc(double sweep, double start, double angle)
{
    MakeAnglePositive(angle);
    // Describes an arc with negative sweep from its other end. Start 0.5 with sweep −1 becomes
    // start 5.78 with sweep 1, ending at 6.78, and the angle 0.2 is then found as 6.48.
    if (sweep < 0) {
        start += sweep;
        MakeAnglePositive(start);
        sweep = -sweep;
    }
    const auto reached = [start, end = start + sweep](double a) { return start <= a && a <= end; };
    // Also checks the angle plus and minus a full turn, since an arc can pass the angle 0.
    return reached(angle) || reached(angle + 2 * kPi) || reached(angle - 2 * kPi);
}

double CalcSweepAng(const TGPoint& point, const TGLine& line1, const TGLine& line2)
{
    const TGPoint middle = MidPt(point, PerpendicularPt(line2.p1, line2.p2, point));
    const TGPoint near = LineLength(line1.p2, point) < LineLength(line1.p1, point) ? line1.p2 : line1.p1;
    double toLine = (near - middle).Angle() + kPi / 2;
    double toPoint = (point - middle).Angle() + kPi / 2;
    MakeAnglePositive(toLine);
    MakeAnglePositive(toPoint);
    return AngOnArc(kPi, toPoint, toLine) ? -kPi : kPi;
}

void FRectCenter(const TGRect& rectangle, TGPoint& centre, double& rh, double& rv)
{
    centre = rectangle.MidPt();
    rh = rectangle.Width() * 0.5;
    rv = rectangle.Height() * 0.5;
}

int CubicsOfQuarterTurn(double radius)
{
    constexpr double kUnmeasurable = 0.001; // in points, a third of a micrometer
    constexpr double kMost = 18;
    // For a small angle, the deviation of a cubic is 4/27 of the radius times (angle / 4)⁶.
    const double widest = 4 * std::pow(27.0 / 4 * kUnmeasurable / std::abs(radius), 1.0 / 6);
    // A radius of 100 gives a widest angle of about 0.807, thus 2 cubics. Radius 0 makes it
    // infinite and gives 1. A NaN is dropped by fmin, which gives 18.
    return int(std::fmax(1, std::fmin(kMost, std::ceil(kQuarterTurn / widest))));
}

bool IsTrueCircle(const TGRect& rectangle, double tolerance)
{
    return std::abs(rectangle.Width() - rectangle.Height()) < tolerance;
}

void MapTPt(const TGRect& from, const TGRect& to, TGPoint& point)
{
    point.Map(from, to);
}

void ConstrainToAxis(const TGPoint& anchor, TGPoint& point)
{
    point.ConstrainToAxis(anchor);
}

bool HitTest(const TGPoint& a, const TGPoint& b, const TGPoint& point, double tolerance)
{
    return TGLine(a, b).HitTest(point, tolerance);
}

bool InFptBounds(const TGPoint& a, const TGPoint& b, const TGPoint& point, double tolerance)
{
    TGRect bounds(a, b);
    // The absolute value keeps a negative tolerance from shrinking the rectangle.
    bounds.Outset(std::abs(tolerance));
    return bounds.Contains(point);
}

bool InterSectionReal(const TGPoint& a1, const TGPoint& a2, const TGPoint& b1, const TGPoint& b2,
                      TGPoint& crossing)
{
    return TGLine(a1, a2).Intersects(TGLine(b1, b2), crossing);
}

bool Vertical(const TGLine& line)
{
    return std::abs(line.p1.h - line.p2.h) < kUprightWithin;
}

void SortParallelLines(TGLine& line1, TGLine& line2)
{
    const bool upright = Vertical(line1);
    for (TGLine* line : {&line1, &line2}) {
        if (upright ? line->p1.v > line->p2.v : line->p1.h > line->p2.h)
            std::swap(line->p1, line->p2);
    }
    // The ends are in order by now, so p1.h can stand for the position of a vertical line. Other
    // lines are compared by their height at h = 0, since their ends may be at different h.
    if (upright ? line1.p1.h > line2.p1.h : VerticalIntercept(line1) > VerticalIntercept(line2))
        std::swap(line1, line2);
}

TGLine FindCenterLine(TGLine line1, TGLine line2)
{
    // Without sorting, lines that run in opposite directions would be paired crosswise: (0, 0)–(4,
    // 0) and (4, 1)–(0, 1) would give (2, 0.5) twice instead of (0, 0.5)–(4, 0.5). The parameters
    // are copies, so the caller's lines keep their order.
    SortParallelLines(line1, line2);
    return TGLine(MidPt(line1.p1, line2.p1), MidPt(line1.p2, line2.p2));
}
