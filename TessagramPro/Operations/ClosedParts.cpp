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

/// Finds which pieces bound the same part. The places where the outline meets the cut are counted along it.
class PartFinder
{
public:
    PartFinder(const TGObject& shape, const TGLine& cut, const std::vector<TGObject>& pieces)
        : mAlong(cut.Delta().Normalized()), mOutline(BuildObjectPoly(&shape, kOutlineTolerance))
    {
        for (const TGObject& piece : pieces) {
            TGPath path;
            TGPoly points;
            ObjToPath(piece, path);
            path.Flatten(points);
            mStarts.push_back(path.TPt(0));
            mEnds.push_back(path.CurrentPoint());
            mSides.push_back(SideOf(points.Points(), cut.p1));
        }
        mPieceAt.resize(pieces.size());
        std::iota(mPieceAt.begin(), mPieceAt.end(), 0);
        std::ranges::sort(mPieceAt, {}, [&](size_t piece) { return mStarts[piece].Dot(mAlong); });
    }

    /// The pieces of each part in their order round it; nothing when they do not form an outline that could
    /// be followed.
    std::optional<std::vector<std::vector<size_t>>> Parts() const
    {
        const size_t count = mStarts.size();
        for (size_t piece = 0; piece < count; ++piece)
            if (!AlmostEqualPt(mEnds[piece], mStarts[(piece + 1) % count]))
                return {};
        std::vector<std::vector<size_t>> parts;
        std::vector<bool> isTaken(count);
        for (size_t first = 0; first < count; ++first) {
            // What runs along the cut bounds a part together with others, or is nothing.
            if (isTaken[first] || mSides[first] == 0)
                continue;
            std::vector<size_t>& part = parts.emplace_back();
            int side = mSides[first];
            for (size_t piece = first; part.empty() || piece != first;) {
                if (isTaken[piece])
                    return {};
                isTaken[piece] = true;
                part.push_back(piece);
                side = mSides[piece] != 0 ? mSides[piece] : side;
                const std::optional<size_t> next = After(piece, side);
                if (!next)
                    return {};
                piece = *next;
            }
        }
        return parts;
    }

private:
    /// Of the cut; 0 for a piece that runs along it.
    int SideOf(const std::vector<TGPoint>& points, const TGPoint& onCut) const
    {
        constexpr double kAlongWithin = 1e-4;
        double farthest = 0;
        for (const TGPoint& point : points)
            if (const double away = mAlong.Cross(point - onCut); std::abs(away) > std::abs(farthest))
                farthest = away;
        return std::abs(farthest) < kAlongWithin ? 0 : farthest < 0 ? -1 : 1;
    }

    /// From where the piece meets the cut, the part's border follows the cut through the shape to the next
    /// piece on the same side. Where the cut only touches the outline, or ends within the shape, the outline
    /// goes on.
    std::optional<size_t> After(size_t piece, int side) const
    {
        const size_t next = (piece + 1) % mStarts.size();
        const long step = side * Turn();
        long place = std::ranges::find(mPieceAt, next) - mPieceAt.begin();
        if (!IsInside(place, place + step))
            return next;
        do {
            place += step;
            const size_t found = mPieceAt[size_t(place)];
            if (mSides[found] == side || mSides[found] == 0)
                return found;
        } while (IsInside(place, place + step));
        return {};
    }

    bool IsInside(long place, long neighbour) const
    {
        if (neighbour < 0 || neighbour >= long(mPieceAt.size()) || neighbour == place)
            return false;
        const TGPoint a = mStarts[mPieceAt[size_t(place)]], b = mStarts[mPieceAt[size_t(neighbour)]];
        return mOutline.Contains((a + b) / 2);
    }

    /// Which way round the outline runs.
    int Turn() const
    {
        double area = 0;
        for (int edge = 0; edge < mOutline.LastIndex(); ++edge) {
            const TGLine side = mOutline.GetEdge(edge);
            area += (side.p1 - mOutline.front()).Cross(side.p2 - mOutline.front());
        }
        return area < 0 ? -1 : 1;
    }

    const TGPoint mAlong;
    const TGPolygonRef mOutline;
    std::vector<TGPoint> mStarts, mEnds;
    std::vector<int> mSides;
    std::vector<size_t> mPieceAt; ///< the one that begins at each place
};

TGObject JoinedStraight(const TGObject& shape, const std::vector<TGObject>& pieces,
                        const std::vector<size_t>& part)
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
    if (const auto parts = PartFinder(shape, cut, pieces).Parts()) {
        std::vector<TGObject> joined;
        for (const std::vector<size_t>& part : *parts)
            joined.push_back(JoinedStraight(shape, pieces, part));
        pieces = std::move(joined);
    }
    std::ranges::for_each(pieces, CloseStraight);
    return pieces;
}
