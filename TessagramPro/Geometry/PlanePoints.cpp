/*
 * Places, turns, projects and compares single points in a plane whose v axis runs down the screen.
 * Directions in degrees become unit vectors, which are then scaled or projected on; the variants
 * in radians convert first. The comparisons test either each coordinate or the distance. The blend
 * functions treat h and v as two separate number ranges.
 */
#include "TessagramPro/Geometry/PlanePoints.h"

#include "TessagramPro/Geometry/PlaneAngles.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

constexpr double kSimilar = 2;
constexpr double kNearlyEqual = 0.0072;
constexpr double kAlmostEqual = 0.00005;

// Tests a square, not a circle: with a reach of 2, points 2 apart both ways pass, though their
// distance is 2.83.
bool Within(const TGPoint& a, const TGPoint& b, double reach)
{
    return std::abs(a.h - b.h) <= reach && std::abs(a.v - b.v) <= reach;
}

// The sine is negated because v grows downward: 90 degrees gives (0, -1), which points up.
TGPoint UnitVector(double angle)
{
    double sine, cosine;
    SinCosDegR(sine, cosine, angle);
    return {cosine, -sine};
}

} // namespace

TGPoint RadialPt(const TGPoint& centre, double angle, double radius)
{
    return centre + UnitVector(angle) * radius;
}

TGPoint RadialPtWTRadians(const TGPoint& centre, double radians, double radius)
{
    return RadialPt(centre, RadToDeg(radians), radius);
}

TGPoint CalcRadialPt(const TGPoint& centre, double angle, double radius)
{
    return RadialPt(centre, -angle, radius);
}

void RotatePtAbout(TGPoint& p, double angle, TGPoint centre)
{
    const TGPoint along = UnitVector(angle), arm = p - centre;
    // With along = (c, -s), the turned v axis is (s, c). At 90 degrees, an arm of (1, 0) becomes
    // (0, -1).
    p = centre + along * arm.h + RotatePtMinus90({}, along) * arm.v;
}

void RotatePtAboutFWRadians(TGPoint& p, double radians, TGPoint centre)
{
    RotatePtAbout(p, RadToDeg(radians), centre);
}

void GetPerpendPt(const TGPoint& p, const TGPoint& q, double angle, TGPoint& out)
{
    const TGPoint along = UnitVector(angle);
    // Level and upright lines pass their fixed coordinate on without rounding. Otherwise p - q is
    // projected: for q = (0, 0), 45 degrees and p = (2, 0), the foot is (1, -1).
    if (along.v == 0)
        out = {p.h, q.v};
    else if (along.h == 0)
        out = {q.h, p.v};
    else
        out = q + along * (p - q).Dot(along);
}

void TruncatePoint(TGPoint& p)
{
    p = {std::trunc(p.h), std::trunc(p.v)};
}

void TruncatePoint(QPointF& p)
{
    p = {std::trunc(p.x()), std::trunc(p.y())};
}

void CenterOnPixel(TGPoint& p)
{
    TruncatePoint(p);
    p.Offset(0.5, 0.5);
}

void CenterOnPixel(QPointF& p)
{
    TruncatePoint(p);
    OffsetNSPoint(p, 0.5, 0.5);
}

bool SimilarPt(const TGPtr<TGDB>&, const TGPoint& a, const TGPoint& b)
{
    return Within(a, b, kSimilar);
}

bool AllSimilarRPts(const TGPtr<TGDB>& db, TGPoint a, TGPoint b, TGPoint c, TGPoint d)
{
    // Compares neighbors in the chain only, so a and d may differ by up to 6 units.
    return SimilarPt(db, a, b) && SimilarPt(db, b, c) && SimilarPt(db, c, d);
}

bool SimilarOnScreen(const TGPtr<TGDB>& db, const TGPoint& a, const TGPoint& b)
{
    // Zooming in narrows the reach, to 0.5 units at zoom 4. Below zoom 1, or without a db, it
    // stays at 2.
    return Within(a, b, db ? kSimilar / std::max(1.0, db->Zoom()) : kSimilar);
}

bool NearlyEqualPt(const TGPoint& a, const TGPoint& b)
{
    return a == b || LineLength(a, b) <= kNearlyEqual;
}

bool AlmostEqualPt(const TGPoint& a, const TGPoint& b)
{
    return EqualTPt(a, b, kAlmostEqual);
}

TGPoint NearestPt(const TGPoint& p, const TGPoint& a, const TGPoint& b)
{
    return LineMagnitude(p, a) < LineMagnitude(p, b) ? a : b;
}

TGPoint FarthestPt(const TGPoint& p, const TGPoint& a, const TGPoint& b)
{
    return LineMagnitude(p, a) > LineMagnitude(p, b) ? a : b;
}

void GetNearestPt(const TGPoint& p, const TGPoint& a, const TGPoint& b, TGPoint& out)
{
    out = NearestPt(p, a, b);
}

void GetFarthestPt(const TGPoint& p, const TGPoint& a, const TGPoint& b, TGPoint& out)
{
    out = FarthestPt(p, a, b);
}

void CalcBlendNbr(double a, double b, short count, double t1, double t2, double& first, double& step)
{
    const double span = b - a;
    // A count of 2 leaves a single value and would divide by zero. From 0 to 10 with count = 5, t1
    // = 0 and t2 = 1, step is 3.33 and first is -3.33.
    step = count == 2 ? 0 : (span * t2 - span * t1) / (count - 2);
    first = a + span * t1 - step;
}

void CalcBlendPts(const TGPoint& a, const TGPoint& b, short count, double t1, double t2, TGPoint& first,
                  double& stepH, double& stepV)
{
    CalcBlendNbr(a.h, b.h, count, t1, t2, first.h, stepH);
    CalcBlendNbr(a.v, b.v, count, t1, t2, first.v, stepV);
}

void CalcBlendPts(const TGPoint& a, const TGPoint& b, short count, double t1, double t2, TGPoint& first,
                  TGPoint& step)
{
    CalcBlendPts(a, b, count, t1, t2, first, step.h, step.v);
}
