/*
 * Computes which parts of shapes a page's clip leaves visible. Narrow shrinks the clip step by
 * step and remembers whether it is still an upright rectangle, since ShowsWhole can then settle
 * most questions by comparing bounds. Only shapes that fail this test are really intersected,
 * areas by Cut and lines by CutLines. Both give up on large shapes, each in its own way.
 */
#include "Platform/Pdf/PdfClip.h"

#include <QPolygonF>

#include <algorithm>
#include <vector>

namespace Platform {

namespace {

/// Limits for intersecting two shapes, which is slow for large ones.
constexpr int kMostElements = 5'000;
constexpr qsizetype kMostCrossings = 20'000'000;

/// Whether the clip is a rectangle with horizontal and vertical sides, as nearly all programs use.
bool IsUprightRect(const QPainterPath& path)
{
    constexpr int kCorners = 4, kClosed = 5;
    const int count = path.elementCount();
    if (count != kCorners && !(count == kClosed && QPointF(path.elementAt(0)) == path.elementAt(kCorners)))
        return false;
    for (int i = 1; i < count; ++i) {
        const QPointF step = QPointF(path.elementAt(i)) - path.elementAt(i - 1);
        // Sides must alternate. If the first one is horizontal, sides 1 and 3 may not change y,
        // and sides 2 and 4 may not change x.
        const bool isAcross = (i % 2 == 1) == (path.elementAt(0).y == path.elementAt(1).y);
        if (!path.elementAt(i).isLineTo() || (isAcross ? step.y() : step.x()) != 0)
            return false;
    }
    return true;
}

QPainterPath RectPath(const QRectF& rect)
{
    QPainterPath path;
    path.addRect(rect);
    return path;
}

double Cross(const QPointF& a, const QPointF& b)
{
    return a.x() * b.y() - a.y() * b.x();
}

/// Where an outline crosses the line, as fractions of its length in ascending order. Includes both ends.
std::vector<double> Crossings(const QLineF& line, const QList<QPolygonF>& outline)
{
    std::vector<double> shares{0, 1};
    const QPointF along = line.p2() - line.p1();
    for (const QPolygonF& polygon : outline)
        for (qsizetype i = 0; i < polygon.size(); ++i) {
            const QPointF start = polygon[i], edge = polygon[(i + 1) % polygon.size()] - start;
            // For parallel lines this is 0. The divisions then give infinity or NaN, which fail
            // the comparisons below, so no crossing is added.
            const double slope = Cross(along, edge);
            // For a line from (0,0) to (10,0) and an edge from (4,-1) to (4,1), slope is 20, share
            // is 8 / 20 = 0.4 and onEdge is 0.5.
            const double share = Cross(start - line.p1(), edge) / slope;
            const double onEdge = Cross(start - line.p1(), along) / slope;
            if (share > 0 && share < 1 && onEdge >= 0 && onEdge <= 1)
                shares.push_back(share);
        }
    std::ranges::sort(shares);
    return shares;
}

qsizetype CountPoints(const QList<QPolygonF>& polygons)
{
    qsizetype count = 0;
    for (const QPolygonF& polygon : polygons)
        count += polygon.size();
    return count;
}

void AddLine(const QLineF& line, QPainterPath& path)
{
    // Continues the path where the last piece ended, so that connected segments stay one line with
    // its joins.
    if (path.isEmpty() || path.currentPosition() != line.p1())
        path.moveTo(line.p1());
    path.lineTo(line.p2());
}

} // namespace

// These don't use QRectF::intersects and contains. Those treat the bounds of a horizontal or vertical line as
// empty, so it would be in no rectangle.

bool PdfClip::Hides(const QRectF& bounds) const
{
    // An empty clip hides everything. Bounds that only touch the clip's edge are not hidden.
    return mBounds &&
           (mBounds->isEmpty() || bounds.right() < mBounds->left() || bounds.left() > mBounds->right() ||
            bounds.bottom() < mBounds->top() || bounds.top() > mBounds->bottom());
}

bool PdfClip::ShowsWhole(const QRectF& bounds) const
{
    return !mBounds || (mIsRect && bounds.left() >= mBounds->left() && bounds.right() <= mBounds->right() &&
                        bounds.top() >= mBounds->top() && bounds.bottom() <= mBounds->bottom());
}

void PdfClip::Narrow(const QPainterPath& path)
{
    const QRectF bounds = path.boundingRect();
    const bool isRect = IsUprightRect(path);
    if (mBounds && isRect && bounds.contains(*mBounds))
        return;
    // The first path, or one inside a rectangular clip, simply replaces the clip and keeps its
    // exact shape.
    if (!mBounds || (mIsRect && mBounds->contains(bounds))) {
        mBounds = bounds;
        mIsRect = isRect;
        mPath = path;
    } else if (mIsRect && isRect) {
        mBounds = *mBounds & bounds;
        mPath = RectPath(*mBounds);
    } else {
        const std::optional<QPainterPath> both = Cut(path);
        // If the shapes are too complex, the new path alone becomes the clip. It may show too
        // much, but the bounds still respect both.
        mPath = both.value_or(path);
        mBounds = *mBounds & mPath.boundingRect();
        mIsRect = false;
    }
}

std::optional<QPainterPath> PdfClip::Cut(const QPainterPath& area) const
{
    if (ShowsWhole(area.controlPointRect()))
        return area;
    if (area.elementCount() + mPath.elementCount() > kMostElements)
        return std::nullopt;
    return area.intersected(mPath);
}

QPainterPath PdfClip::CutLines(const QPainterPath& lines) const
{
    if (ShowsWhole(lines.controlPointRect()))
        return lines;
    const QList<QPolygonF> outline = mPath.toSubpathPolygons(), polygons = lines.toSubpathPolygons();
    // Each line is tested against each edge, so the product counts: 4,000 by 5,000 points are just
    // allowed. Beyond that the lines stay uncut.
    if (CountPoints(outline) * CountPoints(polygons) > kMostCrossings)
        return lines;
    QPainterPath left;
    for (const QPolygonF& polygon : polygons)
        for (qsizetype i = 1; i < polygon.size(); ++i) {
            const QLineF line(polygon[i - 1], polygon[i]);
            const std::vector<double> shares = Crossings(line, outline);
            for (std::size_t part = 1; part < shares.size(); ++part)
                if (mPath.contains(line.pointAt((shares[part - 1] + shares[part]) / 2)))
                    AddLine({line.pointAt(shares[part - 1]), line.pointAt(shares[part])}, left);
        }
    return left;
}

} // namespace Platform
