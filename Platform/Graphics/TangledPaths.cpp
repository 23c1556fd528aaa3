/*
 * Prepares paths that would be slow to paint. WithShortSides adds points to the sides that
 * HasLongSide picks out, IsTangled estimates the work that a path causes, and StrokedPieces splits
 * a path for stroking. The last goes through the path one subpath at a time and lets a PathCutter
 * cut each. Open lines that stay whole are gathered into common pieces with caps, while cut lines
 * and closed outlines become pieces with flat ends.
 */
#include "Platform/Graphics/TangledPaths.h"

#include <QLineF>

#include <algorithm>
#include <cmath>
#include <utility>

namespace Platform {

namespace {

using Element = QPainterPath::Element;

constexpr double kShortSide = 64; // height in pixels
constexpr int kSides = 32;        // in one piece

/// Cuts a subpath into pieces. It cuts within sides, not at corners.
class PathCutter
{
public:
    // With a pen of 3 and an overlap of 1, only sides longer than 8 are cut. A cut lies in the
    // middle half of its side, here at 2 or more from both corners.
    PathCutter(double penWidth, double overlap) : mLeastLength(2 * (penWidth + overlap)), mOverlap(overlap) {}

    /// Cuts the subpath from the element `first` to the one before `end`. Returns one piece if it can't be
    /// cut.
    std::vector<QPainterPath> Cut(const QPainterPath& path, int first, int end)
    {
        const QPointF start = path.elementAt(first);
        const bool isClosed = end - first > 2 && start == QPointF(path.elementAt(end - 1));
        const QLineF side(start, path.elementAt(std::min(first + 1, end - 1)));
        // A closed outline starts in the middle of a side, so that its first corner gets a join.
        const bool beginsInside = isClosed && CanCut(path, first + 1, side) && end - first > kSides;
        // A closed outline that has to start at a corner stays whole, since cutting it would leave
        // flat ends at that corner instead of a join.
        const bool mayCut = !isClosed || beginsInside;
        mPiece.moveTo(beginsInside ? side.center() : start);
        for (int i = first + 1; i < end; ++i) {
            const QPointF point = path.elementAt(i);
            if (path.elementAt(i).isCurveTo()) {
                mPiece.cubicTo(point, path.elementAt(i + 1), path.elementAt(i + 2));
                i += 2;
                continue;
            }
            // Starts at the piece's own position, which differs from the previous corner if the
            // outline began inside its first side.
            const QLineF next(mPiece.currentPosition(), point);
            // The limit counts elements, three for a curve. A piece grows beyond it until a side
            // comes that is straight and long enough.
            if (mayCut && mPiece.elementCount() > kSides && CanCut(path, i, next))
                CutSide(next);
            mPiece.lineTo(point);
        }
        // The outline is back at its first corner here. It runs on past the middle of the first
        // side to cover the start of the first piece: on a side of length 20 with an overlap of 1,
        // from 0 to 11.
        if (beginsInside)
            mPiece.lineTo(side.pointAt(0.5 + mOverlap / side.length()));
        // Leaves both members empty for the next subpath. Only mPlace carries over, so the
        // positions keep varying.
        mPieces.push_back(std::exchange(mPiece, {}));
        return std::exchange(mPieces, {});
    }

private:
    bool CanCut(const QPainterPath& path, int i, const QLineF& side) const
    {
        return path.elementAt(i).isLineTo() && side.length() > mLeastLength;
    }

    void CutSide(const QLineF& side)
    {
        // Cuts each side at a different position, since overlaps in a row would be visible.
        constexpr double kGoldenSection = 0.618;
        // The fraction runs through 0.618, 0.236, 0.854 and so on, which puts the cuts at 0.559,
        // 0.368 and 0.677 of their sides.
        mPlace = std::fmod(mPlace + kGoldenSection, 1);
        const double place = 0.25 + mPlace / 2;
        // The finished piece goes beyond the cut by the overlap, and the next one starts at the
        // cut itself.
        mPiece.lineTo(side.pointAt(place + mOverlap / side.length()));
        mPieces.push_back(std::exchange(mPiece, {}));
        mPiece.moveTo(side.pointAt(place));
    }

    double mLeastLength;
    double mOverlap;
    double mPlace = 0;
    QPainterPath mPiece;
    std::vector<QPainterPath> mPieces;
};

/// Only the ends of a line, each at most `length` long. They get the caps.
QPainterPath EndsOf(const QPainterPath& path, int first, int end, double length)
{
    QPainterPath ends;
    const auto add = [&](const QLineF& side) {
        ends.moveTo(side.p1());
        ends.lineTo(side.length() > length ? side.pointAt(length / side.length()) : side.p2());
    };
    add({path.elementAt(first), path.elementAt(first + 1)});
    // Runs inward from the last point, so that the stub starts at the tip as the first one does.
    // At a curve, the neighbouring element is a control point, which gives the curve's direction
    // there.
    add({path.elementAt(end - 1), path.elementAt(end - 2)});
    return ends;
}

} // namespace

bool HasLongSide(QPointF from, QPointF to, double pixelsPerUnit)
{
    // Only the height counts, as painting goes in bands from top to bottom. An infinite side is
    // refused because no points can be placed along it.
    const double height = std::abs(to.y() - from.y()) * pixelsPerUnit;
    return height > 2 * kShortSide && std::isfinite(height);
}

QPainterPath WithShortSides(const QPainterPath& path, const QRectF& visible, double pixelsPerUnit)
{
    const auto isLong = [&](int i) {
        return path.elementAt(i).isLineTo() &&
               HasLongSide(path.elementAt(i - 1), path.elementAt(i), pixelsPerUnit);
    };
    int i = 1;
    while (i < path.elementCount() && !isLong(i))
        ++i;
    if (i >= path.elementCount())
        return path;

    QPainterPath cut;
    cut.setFillRule(path.fillRule());
    // The new points are at fixed heights, so that a repainted part matches the rest.
    const double step = kShortSide / pixelsPerUnit;
    const auto cutSide = [&](const QLineF& side) {
        const double upper = std::max(std::min(side.y1(), side.y2()), visible.top());
        const double lower = std::min(std::max(side.y1(), side.y2()), visible.bottom());
        // Takes the rows strictly between the two heights. With a step of 64 and a visible part
        // from 100 to 250, these are 2 and 3, at 128 and 192. For a side outside the visible area,
        // the count is 0 or less.
        const double first = std::floor(upper / step) + 1, count = std::ceil(lower / step) - first;
        for (double n = 0; n < count; ++n) {
            // A rising side takes the rows in reverse, so that the points follow its direction.
            const double row = side.dy() > 0 ? first + n : first + count - 1 - n;
            cut.lineTo(side.pointAt((row * step - side.y1()) / side.dy()));
        }
    };
    for (i = 0; i < path.elementCount(); ++i) {
        const Element element = path.elementAt(i);
        if (element.isMoveTo()) {
            cut.moveTo(element);
        } else if (element.isCurveTo()) {
            cut.cubicTo(element, path.elementAt(i + 1), path.elementAt(i + 2));
            i += 2;
        } else {
            if (isLong(i))
                cutSide({path.elementAt(i - 1), element});
            cut.lineTo(element);
        }
    }
    return cut;
}

bool IsTangled(const QPainterPath& path, const QRectF& visible, double pixelsPerUnit)
{
    constexpr int kFewElements = 64;
    constexpr double kMostLookUps = 5e6;
    if (path.elementCount() < kFewElements || visible.isEmpty())
        return false;
    const auto overlap = [](double a, double b, double low, double high) {
        return std::max(0.0, std::min(std::max(a, b), high) - std::max(std::min(a, b), low));
    };
    double passed = 0; // length of all visible edges; in pixels after the loop
    for (int i = 1; i < path.elementCount(); ++i) {
        const Element from = path.elementAt(i - 1), to = path.elementAt(i);
        // An edge counts with its width plus its height, 7 for 3 by 4. A curve counts as the lines
        // between its control points.
        if (!to.isMoveTo())
            passed += overlap(from.x, to.x, visible.left(), visible.right()) +
                      overlap(from.y, to.y, visible.top(), visible.bottom());
    }
    passed *= pixelsPerUnit;
    // The average number of edges in a row, limited below to the row's pixels, stands for the
    // length of a search. In a view of 500 by 500 pixels, 64 upright lines give 32000 * 64, about
    // 2 million, and are not tangled; 200 lines give 20 million and are.
    const double inOneRow = passed / std::max(visible.height() * pixelsPerUnit, 1.0);
    return passed * std::min(inOneRow, visible.width() * pixelsPerUnit) > kMostLookUps;
}

std::vector<StrokedPiece> StrokedPieces(const QPainterPath& path, double penWidth, double overlap)
{
    std::vector<StrokedPiece> pieces;
    QPainterPath whole;
    PathCutter cutter(penWidth, overlap);
    for (int first = 0, end = 0; first < path.elementCount(); first = end) {
        // Steps over the subpath's own first element, then stops at the start of the next subpath
        // or at the end of the path.
        do
            ++end;
        while (end < path.elementCount() && !path.elementAt(end).isMoveTo());
        const std::vector<QPainterPath> cut = cutter.Cut(path, first, end);
        const bool isClosed = QPointF(path.elementAt(first)) == QPointF(path.elementAt(end - 1));
        if (cut.size() == 1 && !isClosed) {
            whole.addPath(cut[0]);
        } else {
            for (const QPainterPath& piece : cut)
                pieces.push_back({piece, false});
            // The pieces of a cut line have flat ends, so its two tips are added again among those
            // with caps.
            if (!isClosed)
                whole.addPath(EndsOf(path, first, end, overlap));
        }
        // The last subpath hands over what was gathered even if that is nothing, so the final
        // piece can be an empty path.
        if (whole.elementCount() > kSides || end == path.elementCount())
            pieces.push_back({std::exchange(whole, {}), true});
    }
    return pieces;
}

} // namespace Platform
