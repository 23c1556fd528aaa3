#include "Tessagramdb/Geometry/CutParts.h"

#include "QuorCommon/TGPoly.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/Pieces.h"
#include "Tessagramdb/Object/ObjectToPoly.h"

#include <algorithm>
#include <numeric>
#include <optional>
#include <ranges>

namespace {

/// Indexes of pieces, in order around the part.
using Part = std::vector<std::size_t>;

/// Finds which pieces form the outline of the same part. The places where the outline meets the cut are
/// numbered along the cut. A side is 1 or −1, or 0 for a piece along the cut.
class PartFinder
{
public:
    PartFinder(const TGObject& shape, const TGLine& cut, const std::vector<TGObject>& pieces)
        : mAlong(cut.Delta().Normalized()), mPieceAt(pieces.size()), mPlaceOf(pieces.size()),
          mIsWall(pieces.size())
    {
        FollowOutline(BuildObjectPoly(&shape, kOutlineTolerance), cut.p1);
        for (const TGObject& piece : pieces) {
            TGPoly points;
            PenLine(piece).Flatten(points);
            mStarts.push_back(points.Points().front());
            mEnds.push_back(points.Points().back());
            mStartSides.push_back(SideOf(points.Points(), cut.p1));
            mEndSides.push_back(SideOf(points.Points() | std::views::reverse, cut.p1));
        }
        std::iota(mPieceAt.begin(), mPieceAt.end(), 0);
        std::ranges::sort(mPieceAt, {}, [&](std::size_t piece) { return mStarts[piece].Dot(mAlong); });
        for (std::size_t place = 0; place < mPieceAt.size(); ++place)
            mPlaceOf[mPieceAt[place]] = long(place);
        for (std::size_t piece = 0; piece < pieces.size(); ++piece)
            if (mEndSides[piece] == 0) {
                const auto [from, to] = std::minmax(mPlaceOf[piece], mPlaceOf[Next(piece)]);
                std::fill(mIsWall.begin() + from, mIsWall.begin() + to, true);
            }
    }

    /// Returns nothing if the pieces do not form a continuous outline.
    std::optional<std::vector<Part>> Parts() const
    {
        std::vector<Part> parts;
        std::vector<bool> isTaken(mStarts.size());
        for (std::size_t first = 0; first < mStarts.size(); ++first) {
            if (!SamePoint(mEnds[first], mStarts[Next(first)]))
                return {};
            // A part can't start with a piece along the cut, which has no side.
            if (isTaken[first] || mEndSides[first] == 0)
                continue;
            Part& part = parts.emplace_back();
            int side = 0;
            for (std::size_t piece = first; part.empty() || piece != first; piece = After(piece, side)) {
                if (isTaken[piece])
                    return {};
                isTaken[piece] = true;
                part.push_back(piece);
                side = mEndSides[piece] != 0 ? mEndSides[piece] : side;
            }
        }
        return parts;
    }

private:
    /// Finds the direction of the outline, and where it crosses the line of the cut.
    void FollowOutline(const TGPolygonRef& outline, const TGPoint& onCut)
    {
        const auto awayFromCut = [&](const TGPoint& point) { return mAlong.Cross(point - onCut); };
        double area = 0;
        TGPoint start = outline.back();
        for (const TGPoint& end : outline.Points()) {
            area += (start - onCut).Cross(end - onCut);
            const double from = awayFromCut(start), to = awayFromCut(end);
            if ((from < 0) != (to < 0))
                mCrossings.push_back(mAlong.Dot(start + (end - start) * (from / (from - to))));
            start = end;
        }
        mTurn = area < 0 ? -1 : 1;
        std::ranges::sort(mCrossings);
    }

    /// Returns the side of the cut on which the points start.
    template <typename Points>
    int SideOf(const Points& points, const TGPoint& onCut) const
    {
        for (const TGPoint& point : points)
            if (const double away = mAlong.Cross(point - onCut); std::abs(away) > kCoincidence)
                return away < 0 ? -1 : 1;
        return 0;
    }

    std::size_t Next(std::size_t piece) const { return (piece + 1) % mStarts.size(); }

    /// Returns the piece that follows in the outline of a part. `side` is where this piece ends. From there,
    /// the outline follows the cut through the shape if it can. If the cut ends there, in an inner corner,
    /// the outline can follow the other side of the cut, back through the shape.
    std::size_t After(std::size_t piece, int side) const
    {
        const std::size_t next = Next(piece);
        const long place = mPlaceOf[next];
        if (IsInside(place, place + side * mTurn))
            return Along(place, side);
        if (mStartSides[next] == side && IsInside(place, place - side * mTurn))
            return Along(place, -side);
        return next;
    }

    /// Follows the cut to the first piece on this side, or to the end of the cut in the shape.
    std::size_t Along(long place, int side) const
    {
        const long step = side * mTurn;
        std::size_t piece;
        do {
            place += step;
            piece = mPieceAt[std::size_t(place)];
        } while (mStartSides[piece] == -side && IsInside(place, place + step));
        return piece;
    }

    /// Whether the cut runs inside the shape between two neighboring places.
    bool IsInside(long place, long neighbor) const
    {
        if (neighbor < 0 || neighbor >= long(mPieceAt.size()) ||
            mIsWall[std::size_t(std::min(place, neighbor))])
            return false;
        const TGPoint a = mStarts[mPieceAt[std::size_t(place)]], b = mStarts[mPieceAt[std::size_t(neighbor)]];
        const auto next = std::ranges::lower_bound(mCrossings, mAlong.Dot(MidPt(a, b)));
        return !SamePoint(a, b) && (next - mCrossings.begin()) % 2 == 1;
    }

    const TGPoint mAlong;
    int mTurn = 1;                  ///< the direction of the outline, 1 or −1
    std::vector<double> mCrossings; ///< distances along the cut, ascending
    std::vector<TGPoint> mStarts, mEnds;
    std::vector<int> mStartSides, mEndSides;
    std::vector<std::size_t> mPieceAt; ///< the piece that starts at each place
    std::vector<long> mPlaceOf;        ///< the place where each piece starts
    std::vector<bool> mIsWall;         ///< whether a piece runs along the cut from this place to the next
};

} // namespace

std::vector<TGObject> JoinedParts(const TGObject& shape, const TGLine& cut, std::vector<TGObject> pieces)
{
    if (pieces.size() < 2 || std::ranges::all_of(pieces, &TGObject::Closed))
        return pieces;
    const std::optional<std::vector<Part>> parts = PartFinder(shape, cut, pieces).Parts();
    if (!parts)
        return pieces;
    std::vector<TGObject> joined;
    for (const Part& part : *parts) {
        std::vector<TGObject> ofPart;
        for (const std::size_t piece : part)
            ofPart.push_back(pieces[piece]);
        joined.push_back(ofPart.size() > 1 ? ClosedStraight(shape, ofPart) : ofPart.front());
    }
    return joined;
}
