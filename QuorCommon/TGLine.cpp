/*
 * Implements the geometry of a line given by two points, which some methods treat as endless and
 * others as a segment. CosTheta recognizes parallel lines, Intersects relies on it before it
 * divides, and BisectorLine and SegmentsIntersect build on Intersects. The order of the points
 * matters, because it gives the line its direction.
 */
#include "QuorCommon/TGLine.h"

#include "QuorCommon/TGMatrix3x3.h"

#include <QVariantMap>

// A missing key passes an empty map on to the point.
TGLine::TGLine(const QVariantMap& dictionary)
    : p1(dictionary.value(p1Key).toMap()), p2(dictionary.value(p2Key).toMap())
{
}

QVariantMap TGLine::Dictionary() const
{
    return {{p1Key, p1.Dictionary()}, {p2Key, p2.Dictionary()}};
}

QString TGLine::Description() const
{
    return QStringLiteral("{%1, %2}").arg(p1.Description(), p2.Description());
}

std::uint64_t TGLine::Hash() const
{
    const std::uint64_t hashes[] = {p1.Hash(), p2.Hash()};
    return crc64(0, hashes, sizeof hashes);
}

void TGLine::Rotate(double angle)
{
    Rotate(angle, {});
}

void TGLine::Rotate(double angle, const TGPoint& centre)
{
    p1.Rotate(angle, centre);
    p2.Rotate(angle, centre);
}

void TGLine::Transform(const TGMatrix3x3& matrix)
{
    p1.Transform(matrix);
    p2.Transform(matrix);
}

double TGLine::CosTheta(const TGLine& other) const
{
    const double cosine = Dot(other) / std::sqrt(LengthSquared() * other.LengthSquared());
    // Rounding can give 1.0000000000000002 for parallel lines, for which acos has no result.
    // Intersects also compares with exactly 1.
    if (std::abs(cosine - 1) <= 1e-15)
        return 1;
    if (std::abs(cosine + 1) <= 1e-15)
        return -1;
    return cosine;
}

double TGLine::DeltaAngle(const TGLine& other) const
{
    return std::acos(CosTheta(other));
}

// Turns the whole line around pt and keeps its length. The result passes through pt only if this
// line, extended, does so too.
TGLine TGLine::Perpendicular(const TGPoint& pt) const
{
    TGLine line = *this;
    line.Rotate(std::numbers::pi / 2, pt);
    return line;
}

TGLine TGLine::BisectorLine(const TGLine& other) const
{
    TGLine line = *this;
    TGPoint crossing;
    // Lines at the angles 0.2 and 1.0 give one at 0.6 through their crossing. Without a crossing,
    // the line moves half the way from its own start to that of the other.
    if (Intersects(other, crossing))
        line.Rotate((other.Angle() - Angle()) * 0.5, crossing);
    else
        line += (other.p1 - p1) / 2;
    return line;
}

// Points exactly on the line count as −1.
int TGLine::HalfSpace(const TGPoint& pt) const
{
    return Delta().Cross(pt - p1) > 0 ? 1 : -1;
}

bool TGLine::HitTest(const TGPoint& pt, double tolerance) const
{
    TGRect nearby = Bounds();
    nearby.Outset(tolerance);
    if (!nearby.Contains(pt))
        return false;
    const TGPoint d = Delta(), e = pt - p1;
    // The box is then so narrow that each point in it counts as a hit.
    if (tolerance > std::abs(d.h) || tolerance > std::abs(d.v))
        return true;
    const double slope = d.Slope();
    // The vertical or horizontal offset is enough. Neither is smaller than the true distance: on a
    // diagonal line, an offset of 1 is a distance of about 0.71.
    return std::abs(e.h * slope - e.v) <= tolerance || std::abs(e.v / slope - e.h) <= tolerance;
}

bool TGLine::Intersects(const TGLine& other, TGPoint& out) const
{
    // Points without a direction must be ruled out first, since CosTheta would divide zero by
    // zero.
    if (p1 == p2 || other.p1 == other.p2 || std::abs(CosTheta(other)) == 1)
        return false;

    // Uses cross products of differences, since slopes and intercepts lose precision on steep lines and far
    // from the origin.
    const TGPoint d = Delta(), e = other.Delta();
    // For (0, 0) – (4, 4) and (0, 2) – (2, 0), this is −4 / −16 = 0.25, and the crossing is (1,
    // 1). It can lie beyond the ends of both segments.
    out = TPt((other.p1 - p1).Cross(e) / d.Cross(e));

    // On a vertical or horizontal line, one coordinate is known exactly.
    if (d.h == 0)
        out.h = p2.h;
    else if (e.h == 0)
        out.h = other.p2.h;
    if (d.v == 0)
        out.v = p2.v;
    else if (e.v == 0)
        out.v = other.p2.v;
    return true;
}

bool TGLine::SegmentsIntersect(const TGLine& other, TGPoint& out) const
{
    if (!Intersects(other, out))
        return false;
    // The bounds of a horizontal or vertical segment have no height or width, so without this
    // margin the slightest rounding would lose the crossing.
    constexpr double rounding = 0x1p-23;
    TGRect bounds = Bounds(), otherBounds = other.Bounds();
    bounds.Outset(rounding);
    otherBounds.Outset(rounding);
    return bounds.Contains(out) && otherBounds.Contains(out);
}

TGPoint TGLine::CalcPtFromEnd(double distance, bool fromStart) const
{
    const double length = Length();
    const double t = length == 0 ? 0 : distance / length;
    // With a length of 10, a distance of 3 from the end gives t = 0.7.
    return TPt(fromStart ? t : 1 - t);
}

double TGLine::FindTValue(const TGPoint& pt) const
{
    return ::Hypotenuse(p1, NearestPt(pt)) / Length();
}

TGPoint TGLine::Divide(double t, TGLine& first, TGLine& second) const
{
    const TGLine whole = *this; // `first` or `second` may be this line
    const TGPoint middle = whole.TPt(t);
    first = {whole.p1, middle};
    second = {middle, whole.p2};
    return middle;
}

std::vector<TGLine> TGLine::Divide(const TGPoint& pt, double tolerance) const
{
    const TGPoint foot = PerpendicularPt(pt);
    // A distance equal to the tolerance is already too far, and so is one that is not a number.
    if (!(tolerance > LineLength(foot, pt)))
        return {};
    return {{p1, foot}, {foot, p2}};
}
