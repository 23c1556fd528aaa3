#include "Tessagramdb/Geometry/FencedPieces.h"

#include "QuorCommon/PolygonClip.h"
#include "Tessagramdb/Dimensions/InformArea.h"
#include "Tessagramdb/Geometry/CBezierConvert.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Geometry/NearestEdges.h"
#include "Tessagramdb/Geometry/Pieces.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/PathObjects.h"

#include <algorithm>
#include <cmath>
#include <optional>

using T = TGObjectType;

namespace {

/// An area this small is a rounding error.
constexpr double kRounding = 0.1;

/// Positions along the border of the fence, measured clockwise from its top left corner.
class WayRound
{
public:
    explicit WayRound(const TGRect& fence) : mFence(fence) {}

    double Length() const { return 2 * (mFence.Width() + mFence.Height()); }

    double PlaceOf(const TGPoint& point) const
    {
        const double width = mFence.Width(), height = mFence.Height();
        if (IsOn(point.v, mFence.top))
            return point.h - mFence.left;
        if (IsOn(point.h, mFence.right))
            return width + point.v - mFence.top;
        if (IsOn(point.v, mFence.bottom))
            return width + height + mFence.right - point.h;
        return IsOn(point.h, mFence.left) ? 2 * width + height + mFence.bottom - point.v : double(NAN);
    }

    TGPoint PointAt(double place) const
    {
        place = std::fmod(place, Length());
        int side = 0;
        for (; side < 3 && place > LengthOf(side); ++side)
            place -= LengthOf(side);
        return mFence.GetPt(side) + (mFence.GetPt(side + 1) - mFence.GetPt(side)) * (place / LengthOf(side));
    }

    /// Returns the corners between two positions. The second position may be more than a full turn.
    std::vector<TGPoint> CornersBetween(double from, double to) const
    {
        std::vector<TGPoint> corners;
        double place = 0;
        for (int side = 0; side < 8; place += LengthOf(side++))
            if (place > from + kCoincidence && place < to - kCoincidence)
                corners.push_back(mFence.GetPt(side));
        return corners;
    }

private:
    static bool IsOn(double coordinate, double side) { return std::abs(coordinate - side) < kCoincidence; }
    double LengthOf(int side) const { return side % 2 == 0 ? mFence.Width() : mFence.Height(); }

    TGRect mFence;
};

/// Returns the piece as an open Bezier polygon, with three points per node; empty if it is closed.
std::vector<TGPoint> NodesOf(const TGObject& piece)
{
    TGPolygonRef nodes;
    bool closed;
    PathToTGBezier(PenLine(piece), nodes, closed);
    return closed ? std::vector<TGPoint>() : nodes.Points();
}

/// Joins the pieces on one side of the fence's border, using the order of their ends along the border.
class Joining
{
public:
    Joining(const TGObject& whole, const WayRound& way) : mWhole(whole), mWay(way) {}

    void Add(std::vector<TGPoint> nodes)
    {
        const TGPoint first = nodes[1], last = nodes[nodes.size() - 2];
        mEnds.push_back({mWay.PlaceOf(first), mPieces.size(), false});
        mEnds.push_back({mWay.PlaceOf(last), mPieces.size(), true});
        mPieces.push_back(std::move(nodes));
    }

    /// Returns false if the ends are not ordered like those of a simple outline. The pieces can't be joined
    /// then.
    bool Sort()
    {
        if (std::ranges::any_of(mEnds, [](const End& end) { return std::isnan(end.place); }))
            return false;
        std::ranges::sort(mEnds, {}, &End::place);
        const TGPolygonRef outline = BuildObjectPoly(&mWhole, kOutlineTolerance);
        const auto runsWithin = [&outline](const TGPoint& point) {
            TGLine edge;
            FindClosestPolyLine(point, outline, edge.p1, edge.p2);
            return outline.Contains(point) && !edge.HitTest(point, kOutlineTolerance);
        };
        constexpr double kBesideTheMiddle = 0.45; // in the middle, a corner of the shape may touch the fence
        std::optional<bool> isFirstGapWithin;
        for (std::size_t i = 0; i < mEnds.size(); ++i) {
            const double from = mEnds[i].place, to = PlaceAfter(i);
            if (to - from < kCoincidence)
                continue; // a corner on the fence: the gaps beside it decide
            const bool isFirstWithin =
                runsWithin(mWay.PointAt(std::lerp(from, to, kBesideTheMiddle))) == (i % 2 == 0);
            if (isFirstGapWithin.value_or(isFirstWithin) != isFirstWithin)
                return false;
            isFirstGapWithin = isFirstWithin;
        }
        mIsFirstGapWithin = isFirstGapWithin.value_or(false);
        return true;
    }

    void AppendTo(std::vector<TGObject>& objects) const
    {
        std::vector<bool> done(mPieces.size());
        for (std::size_t i = 0; i < mPieces.size(); ++i)
            if (!done[i])
                AppendLoop(i, done, objects);
    }

private:
    struct End
    {
        double place;
        std::size_t piece;
        bool isLast;
    };

    /// Returns the position of the next end. After the last end, this is the first one, a full turn later.
    double PlaceAfter(std::size_t end) const
    {
        return end + 1 < mEnds.size() ? mEnds[end + 1].place : mEnds.front().place + mWay.Length();
    }

    /// Whether the fence runs through the shape between this end and the next one. This alternates.
    bool IsGapWithin(std::size_t end) const { return (end % 2 == 0) == mIsFirstGapWithin; }

    /// Follows the fence through the shape, from an end of a piece to the end of the next piece. Returns that
    /// end, and the fence's corners on the way.
    const End& Follow(std::size_t piece, bool isLast, std::vector<TGPoint>& corners) const
    {
        const auto from = std::size_t(
            std::ranges::find_if(mEnds,
                                 [&](const End& end) { return end.piece == piece && end.isLast == isLast; }) -
            mEnds.begin());
        if (IsGapWithin(from)) {
            corners = mWay.CornersBetween(mEnds[from].place, PlaceAfter(from));
            return mEnds[(from + 1) % mEnds.size()];
        }
        const std::size_t to = (from + mEnds.size() - 1) % mEnds.size();
        corners = mWay.CornersBetween(mEnds[to].place, PlaceAfter(to));
        std::ranges::reverse(corners);
        return mEnds[to];
    }

    void AppendLoop(std::size_t first, std::vector<bool>& done, std::vector<TGObject>& objects) const
    {
        std::vector<TGPoint> loop;
        bool isBackwards = false;
        std::size_t piece = first;
        do {
            done[piece] = true;
            std::vector<TGPoint> nodes = mPieces[piece];
            if (isBackwards)
                std::ranges::reverse(nodes);
            nodes.front() = nodes[1]; // no handles, since the fence is straight
            nodes.back() = nodes[nodes.size() - 2];
            loop.insert(loop.end(), nodes.begin(), nodes.end());
            std::vector<TGPoint> corners;
            const End& next = Follow(piece, !isBackwards, corners);
            for (const TGPoint& corner : corners)
                loop.insert(loop.end(), 3, corner);
            piece = next.piece;
            isBackwards = next.isLast;
        } while (!done[piece]);

        loop.insert(loop.end(), {loop[1], loop[1], loop[2]});
        TGPath path;
        FPolyBezToPath(TGPolygonRef(loop), true, path);
        Pieces closed(mWhole);
        closed.AddPath(path);
        std::ranges::move(closed.Take(), std::back_inserter(objects));
    }

    const TGObject& mWhole;
    const WayRound& mWay;
    std::vector<std::vector<TGPoint>> mPieces; ///< their nodes
    std::vector<End> mEnds;
    bool mIsFirstGapWithin = false;
};

std::vector<TGObject> Joined(const TGObject& whole, std::vector<TGObject> pieces, const TGRect& fence)
{
    const WayRound way(fence);
    Joining inside(whole, way), outside(whole, way);
    for (const TGObject& piece : pieces) {
        const std::vector<TGPoint> nodes = NodesOf(piece);
        if (nodes.size() < 6)
            return pieces;
        TGPath path;
        FPolyBezToPath(TGPolygonRef(nodes), false, path);
        (fence.Contains(path.TPt(0.5)) ? inside : outside).Add(nodes);
    }
    if (!inside.Sort() || !outside.Sort())
        return pieces;
    std::vector<TGObject> closed;
    inside.AppendTo(closed);
    outside.AppendTo(closed);
    return closed;
}

/// Whether the pieces together have the area of the whole. Sides and corners on the fence can leave pieces
/// that enclose nothing.
bool HaveAreaOf(const TGObject& whole, const std::vector<TGObject>& pieces)
{
    constexpr double kRoundingOfCurves = 1e-4;
    const double wholeArea = ObjectArea(&whole);
    double area = 0;
    for (const TGObject& piece : pieces) {
        const double part = ObjectArea(&piece);
        if (part < kRounding)
            return false;
        area += part;
    }
    return std::abs(area - wholeArea) < std::max(kRounding, kRoundingOfCurves * wholeArea);
}

/// Splits the area of a shape at the fence. Returns nothing if a part would have a hole, unless the shape
/// already has cuts that lead to its holes.
std::vector<TGObject> AreasAtFence(const TGObject& whole, const TGRect& fence)
{
    TGObject polygon = ObjectToPoly(whole, kOutlineTolerance);
    const T_clip_polygon shape = AreaWithoutCuts(polygon.PolygonRef()), window(fence);
    const bool hasCuts = shape.NumContours() > 1;
    std::vector<TGObject> areas;
    for (const TPolyOp operation : {TPolyOp::Intersection, TPolyOp::Difference}) {
        T_clip_polygon side = shape.Clip(window, operation);
        if (hasCuts)
            side = PartsWithTheirHoles(side);
        for (const T_contour& contour : side.Contours()) {
            if (contour.isHole)
                return {};
            polygon.SetPolygonRef(contour.ConvertToFPoly());
            polygon.SetClosed(true);
            areas.push_back(polygon.Copy());
        }
    }
    return areas.size() == 1 ? std::vector{whole} : areas;
}

} // namespace

bool IsClosedShape(const TGObject& object)
{
    if (object.WhatObjInSet(T::rect, T::rtRect, T::rrect, T::oval, T::rOval))
        return true;
    if (object.ObjectType() == T::kPath)
        return object.Path().Closed() && Subpaths(object.Path()).size() == 1;
    return object.WhatObjInSet(T::poly, T::smooth, T::bez) && object.Closed();
}

bool LiesOnOneSide(const TGObject& shape, const TGRect& fence)
{
    if (fence.Empty() || !IsClosedShape(shape))
        return false;
    TGRect around = fence;
    around.Outset(kCoincidence);
    if (around.Contains(shape.Bounds()))
        return true;
    const T_clip_polygon outline = AreaWithoutCuts(BuildObjectPoly(&shape, kOutlineTolerance));
    const T_clip_polygon within = outline.Clip(T_clip_polygon(fence), TPolyOp::Intersection);
    return std::ranges::all_of(within.Contours(), [](const T_contour& contour) {
        return PolyArea(contour.ConvertToFPoly()) < kRounding;
    });
}

std::vector<TGObject> ClosedAlongFence(const TGObject& whole, std::vector<TGObject> pieces,
                                       const TGRect& fence)
{
    if (fence.Empty() || !whole.Filled() || !IsClosedShape(whole))
        return pieces;
    if (whole.ObjectType() == T::poly && HasCuts(whole.PolygonRef()))
        return AreasAtFence(whole, fence);
    std::vector<TGObject> joined = Joined(whole, std::move(pieces), fence);
    if (HaveAreaOf(whole, joined))
        return joined;
    std::vector<TGObject> areas = AreasAtFence(whole, fence);
    return areas.empty() ? std::vector{whole} : areas; // a corner of the fence only touches the outline
}
