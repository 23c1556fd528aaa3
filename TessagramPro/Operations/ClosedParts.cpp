#include "TessagramPro/Operations/ClosedParts.h"

#include "QuorCommon/TGPoly.h"
#include "TessagramPro/Geometry/BezierPoints.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Operations/BezierShapes.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "Tessagramdb/Geometry/ClosePolygons.h"
#include "Tessagramdb/Geometry/Pieces.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/PathObjects.h"

#include <algorithm>
#include <numeric>
#include <optional>
#include <ranges>

using T = TGObjectType;

namespace {

void CloseStraight(TGObject& piece)
{
    if (piece.ObjectType() == T::poly)
        return MakeClosedPoly(piece);
    TGObject open;
    if (piece.ObjectType() == T::line || !CurveToBezier(piece, open))
        return;

    const TGPoint start = BezNodePt(open.PolygonRef(), true, 0);
    StartBez(piece, start, start);
    AppendBezSegments(open, piece);
    if (!AlmostEqualPt(piece.PolygonRef().back(), start))
        StraightBezSegment(piece, start);
    FinishBez(piece, true);
    SetAttrLike(open, piece);
    piece.Select();
}

/// Finds which pieces form the outline of the same part. The places where the outline meets the cut are
/// numbered along the cut.
class PartFinder
{
public:
    /// Indexes of pieces, in order around the part.
    using Part = std::vector<size_t>;

    PartFinder(const TGObject& shape, const TGLine& cut, const std::vector<TGObject>& pieces)
        : mAlong(cut.Delta().Normalized()), mOutline(BuildObjectPoly(&shape, kOutlineTolerance)),
          mTurn(TurnOf(mOutline))
    {
        for (const TGObject& piece : pieces) {
            TGPath path;
            TGPoly points;
            ObjToPath(piece, path);
            path.Flatten(points);
            mStarts.push_back(path.TPt(0));
            mEnds.push_back(path.CurrentPoint());
            mStartSides.push_back(SideOf(points.Points(), cut.p1));
            mEndSides.push_back(SideOf(points.Points() | std::views::reverse, cut.p1));
        }
        mPieceAt.resize(pieces.size());
        mPlaceOf.resize(pieces.size());
        std::iota(mPieceAt.begin(), mPieceAt.end(), 0);
        std::ranges::sort(mPieceAt, {}, [&](size_t piece) { return mStarts[piece].Dot(mAlong); });
        for (size_t place = 0; place < mPieceAt.size(); ++place)
            mPlaceOf[mPieceAt[place]] = long(place);
    }

    /// Returns nothing if the pieces do not form a continuous outline.
    std::optional<std::vector<Part>> Parts() const
    {
        std::vector<Part> parts;
        std::vector<bool> isTaken(mStarts.size());
        for (size_t first = 0; first < mStarts.size(); ++first) {
            if (!AlmostEqualPt(mEnds[first], mStarts[Next(first)]))
                return {};
            // A part cannot start with a piece along the cut, which has no side.
            if (isTaken[first] || mEndSides[first] == 0)
                continue;
            std::optional<Part> part = PartFrom(first, isTaken);
            if (!part)
                return {};
            parts.push_back(std::move(*part));
        }
        return parts;
    }

private:
    static int TurnOf(const TGPolygonRef& outline)
    {
        double area = 0;
        for (int edge = 0; edge < outline.LastIndex(); ++edge) {
            const TGLine side = outline.GetEdge(edge);
            area += (side.p1 - outline.front()).Cross(side.p2 - outline.front());
        }
        return area < 0 ? -1 : 1;
    }

    /// Returns the side of the cut on which the points start, or 0 for a piece along the cut. If the cut ends
    /// inside the shape, the piece around that end starts on one side and ends on the other.
    template <typename Points>
    int SideOf(const Points& points, const TGPoint& onCut) const
    {
        constexpr double kAlongWithin = 1e-4;
        for (const TGPoint& point : points)
            if (const double away = mAlong.Cross(point - onCut); std::abs(away) > kAlongWithin)
                return away < 0 ? -1 : 1;
        return 0;
    }

    size_t Next(size_t piece) const { return (piece + 1) % mStarts.size(); }

    std::optional<Part> PartFrom(size_t first, std::vector<bool>& isTaken) const
    {
        Part part;
        int side = 0;
        std::optional<size_t> piece = first;
        do {
            if (isTaken[*piece])
                return {};
            isTaken[*piece] = true;
            part.push_back(*piece);
            side = mEndSides[*piece] != 0 ? mEndSides[*piece] : side;
            piece = After(*piece, side);
        } while (piece && *piece != first);
        return piece ? std::optional(part) : std::nullopt;
    }

    /// Returns the piece that follows in the outline of a part. From the end of a piece, the outline follows
    /// the cut through the shape, to the next piece on the same side. If the cut only touches the shape
    /// there, or ends inside it, the next piece of the shape follows.
    std::optional<size_t> After(size_t piece, int side) const
    {
        const long step = side * mTurn;
        long place = mPlaceOf[Next(piece)];
        if (!IsInside(place, place + step))
            return Next(piece);
        do {
            place += step;
            const size_t found = mPieceAt[size_t(place)];
            if (mStartSides[found] == side || mStartSides[found] == 0)
                return found;
        } while (IsInside(place, place + step));
        return {};
    }

    /// Whether the cut runs inside the shape between two neighboring places.
    bool IsInside(long place, long neighbour) const
    {
        if (neighbour < 0 || neighbour >= long(mPieceAt.size()))
            return false;
        const TGPoint a = mStarts[mPieceAt[size_t(place)]], b = mStarts[mPieceAt[size_t(neighbour)]];
        return mOutline.Contains((a + b) / 2);
    }

    const TGPoint mAlong;
    const TGPolygonRef mOutline;
    const int mTurn; ///< the direction of the outline, 1 or −1
    std::vector<TGPoint> mStarts, mEnds;
    std::vector<int> mStartSides, mEndSides;
    std::vector<size_t> mPieceAt; ///< the piece that starts at each place
    std::vector<long> mPlaceOf;   ///< the place where each piece starts
};

TGObject JoinedStraight(const TGObject& shape, const std::vector<TGObject>& pieces,
                        const PartFinder::Part& part)
{
    if (part.size() == 1)
        return pieces[part[0]];
    TGPath path;
    for (const size_t piece : part)
        ObjToPath(pieces[piece], path);
    Pieces joined(shape);
    joined.AddPath(path);
    return joined.Take().front();
}

} // namespace

std::vector<TGObject> ClosedParts(const TGObject& shape, const TGLine& cut, std::vector<TGObject> pieces)
{
    if (std::ranges::all_of(pieces, &TGObject::Closed))
        return pieces;
    if (const auto parts = PartFinder(shape, cut, pieces).Parts()) {
        std::vector<TGObject> joined;
        for (const PartFinder::Part& part : *parts)
            joined.push_back(JoinedStraight(shape, pieces, part));
        pieces = std::move(joined);
    }
    std::ranges::for_each(pieces, CloseStraight);
    return pieces;
}
