/*
 * Measures, compares and builds upright rectangles, with circles given as bounding squares. The
 * distance functions look for a foot on one of the four sides, while CalcDestRects() builds two
 * strips from the signed distances of the corners to a line.
 */
#include "TessagramPro/Geometry/PlaneRects.h"

#include "QuorCommon/TGPolygonRef.h"
#include "TessagramPro/Geometry/FernPoints.h"

#include <QTransform>

namespace {

constexpr double kSameDiameter = 0.003;

void AppendStrip(const TGPoint& start, const TGPoint& end, const TGPoint& across, TGPolygonRef& polygon)
{
    for (const TGPoint& corner : {start, end, end + across, start + across, start})
        polygon.Append(corner);
}

} // namespace

void TruncateRect(TGRect& rect)
{
    rect = {std::trunc(rect.left), std::trunc(rect.top), std::trunc(rect.right), std::trunc(rect.bottom)};
}

void CDRectCenter(const TGRect& rect, TGPoint& centre, double& halfWidth, double& halfHeight)
{
    centre = rect.MidPt();
    halfWidth = centre.h - rect.left;
    halfHeight = centre.v - rect.top;
}

void RRect2RPt(const TGRect& rect, TGPoint& topLeft, TGPoint& bottomRight)
{
    topLeft = rect.TopLeft();
    bottomRight = rect.BottomRight();
}

TGRect PtsToCircleRect(const TGPoint& a, const TGPoint& b)
{
    return SetSquareRect(CDMidPt(a, b), LineLength(a, b) / 2);
}

bool PointInCircle(const TGRect& circle, const TGPoint& p)
{
    return LineLength(circle.MidPt(), p) < circle.Width() / 2;
}

bool IsCircle(const TGRect& rect, TGPoint& centre, double& radius)
{
    const double width = std::abs(rect.Width());
    // Flipped rectangles pass too, since the sizes are absolute. The negated comparison also turns
    // away NaN sizes.
    if (!(std::abs(width - std::abs(rect.Height())) < kSameDiameter))
        return false;
    centre = rect.MidPt();
    radius = width / 2;
    return true;
}

void UnionCDRect(TGRect a, TGRect b, TGRect& out)
{
    out = {std::min(a.left, b.left), std::min(a.top, b.top), std::max(a.right, b.right),
           std::max(a.bottom, b.bottom)};
}

void LimitRndRectOvalRad(const TGRect& rect, double& ovalRad)
{
    ovalRad = ovalRad < 0 ? 0 : std::min({ovalRad, rect.Width(), rect.Height()});
}

TGRect ApplyTransform(const TGRect& rect, const QTransform& transform)
{
    return {TGPoint(transform.map(QPointF(rect.TopLeft()))),
            TGPoint(transform.map(QPointF(rect.BottomRight())))};
}

// Expects p inside: drops it onto the lines of the four sides and takes the closest foot. On a tie
// the first in the list wins, so left comes before top.
double DistInsideRect(const TGPoint& p, const TGRect& rect, TGPoint& foot)
{
    const TGPoint nearest = std::min<TGPoint>(
        {{rect.left, p.v}, {rect.right, p.v}, {p.h, rect.top}, {p.h, rect.bottom}},
        [&](const TGPoint& a, const TGPoint& b) { return LineMagnitude(p, a) < LineMagnitude(p, b); });
    // Measured before foot is written, in case the caller passes one variable as both p and foot.
    const double distance = LineLength(p, nearest);
    foot = nearest;
    return distance;
}

double DistOutsideRect(const TGPoint& p, const TGRect& rect, TGPoint& foot)
{
    // Clamping p gives the gap on each axis. For (0, 0)–(10, 10) and p = (15, 12) the gaps are 5
    // and 2, so foot is (10, 12) and the result 5. Inside, both gaps are 0 and foot is p.
    const TGPoint pinned(std::max(rect.left, std::min(p.h, rect.right)),
                         std::max(rect.top, std::min(p.v, rect.bottom)));
    const double gapH = std::abs(p.h - pinned.h), gapV = std::abs(p.v - pinned.v);
    foot = gapH > gapV ? TGPoint(pinned.h, p.v) : TGPoint(p.h, pinned.v);
    return std::max(gapH, gapV);
}

void CalcDestRects(const TGPoint& a, const TGPoint& b, const TGRect& rect, TGPolygonRef& left,
                   TGPolygonRef& right)
{
    // Subtracting 90 turns clockwise: for a line running up the screen this is (1, 0), and dot
    // products with it are negative to the left.
    const TGPoint toRight = RadialPt({}, GetAngle(a, b) - 90, 1);
    TGPoint start = a, end = b;
    // Starting at 0 keeps the line itself as a border: if rect lies wholly on one side, the other
    // strip has no width.
    double leftmost = 0, rightmost = 0;
    for (int i = 0; i < 4; ++i) {
        const TGPoint corner = rect.GetPt(i);
        GrowLine(start, end, FernPerpendicularPt(corner, a, b));
        leftmost = std::min(leftmost, (corner - a).Dot(toRight));
        rightmost = std::max(rightmost, (corner - a).Dot(toRight));
    }
    AppendStrip(start, end, toRight * leftmost, left);
    AppendStrip(start, end, toRight * rightmost, right);
}

QRectF CenterOnPt(TGPoint centre, double width, double height)
{
    TGPoint corner = centre - TGPoint(width, height) / 2;
    // Can move the rectangle off the requested center: for centre 10 and width 4, the corner goes
    // from 8 to 8.5, and the middle to 10.5.
    CenterOnPixel(corner);
    return {corner.h, corner.v, width, height};
}

QRectF CenterOnNSPt(const QPointF& centre, double width, double height)
{
    return CenterOnPt(centre, width, height);
}
