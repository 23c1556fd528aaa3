#include "TessagramPro/Tools/Nodes/RoundedPolygon.h"

#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlaneLines.h"
#include "TessagramPro/Settings/ToolSettings.h"
#include "TessagramPro/Tools/Nodes/NodeEditor.h"
#include "Tessagramdb/Object/TGObject.h"

#include <algorithm>

using T = TGObjectType;

namespace {

constexpr double kRounding = 0.01;

/// Goes along a path and finds the corner behind each arc.
class CornerFinder
{
public:
    explicit CornerFinder(const NodePath& path) : mPath(path) {}

    /// False where something bends that is no arc.
    bool Run()
    {
        if (!mPath.closed)
            mCorners.push_back(mPath.nodes.front().pt);
        for (size_t leg = 0; leg < mPath.LegCount(); ++leg)
            if (IsStraight(leg))
                AddCornerAfter(leg);
            else if (!AddCornerOfArc(leg))
                return false;
        return !mCorners.empty();
    }

    /// A closed polygon begins with the corner that its last leg leads to.
    TGPolygonRef Corners() const
    {
        std::vector<TGPoint> corners = mCorners;
        if (mPath.closed)
            corners.insert(corners.begin(), mCorners.back());
        TGPolygonRef polygon(corners);
        polygon.SetClosed(mPath.closed);
        return polygon;
    }
    double Radius() const { return mRadius; }

private:
    const PathNode& Start(size_t leg) const { return mPath.nodes[leg]; }
    const PathNode& End(size_t leg) const { return mPath.nodes[mPath.NodeAfter(leg)]; }

    bool IsStraight(size_t leg) const
    {
        const TGLine chord(Start(leg).pt, End(leg).pt);
        return chord.Distance(Start(leg).out) < kRounding && chord.Distance(End(leg).in) < kRounding;
    }

    /// Where lines through both ends meet that are turned so far, in degrees, from the way the path runs
    /// there.
    std::optional<TGPoint> Meeting(size_t first, size_t last, double turn) const
    {
        const PathNode &from = Start(first), &to = End(last);
        TGPoint point;
        const bool meet = IntxPtsAndAng(from.pt, to.pt, CalcAngle(from.pt, from.out) + turn,
                                        CalcAngle(to.in, to.pt) + turn, point);
        return meet ? std::optional(point) : std::nullopt;
    }
    std::optional<TGPoint> Centre(size_t leg) const { return Meeting(leg, leg, 90); }

    /// Two straight legs have a corner between them, too small an angle to be rounded.
    void AddCornerAfter(size_t leg)
    {
        const bool isLast = leg + 1 == mPath.LegCount();
        if (isLast ? !mPath.closed || IsStraight(0) : IsStraight(leg + 1))
            mCorners.push_back(End(leg).pt);
    }

    /// An arc may take several legs; the last one of them is passed.
    bool AddCornerOfArc(size_t& leg)
    {
        const size_t first = leg;
        const std::optional<TGPoint> centre = Centre(leg);
        const auto goesOn = [&](size_t next) {
            const std::optional<TGPoint> other = next < mPath.LegCount() ? Centre(next) : std::nullopt;
            return other && !IsStraight(next) && LineLength(*centre, *other) < kRounding;
        };
        while (centre && goesOn(leg + 1))
            ++leg;
        const std::optional<TGPoint> corner = centre ? Meeting(first, leg, 0) : std::nullopt;
        if (!corner)
            return false;
        mCorners.push_back(*corner);
        mRadius = std::max(mRadius, LineLength(*centre, Start(first).pt));
        return true;
    }

    const NodePath& mPath;
    std::vector<TGPoint> mCorners;
    double mRadius = 0;
};

bool LieTogether(const TGPolygonRef& a, const TGPolygonRef& b)
{
    return std::ranges::equal(a.Points(), b.Points(), [](const TGPoint& first, const TGPoint& second) {
        return LineLength(first, second) < kRounding;
    });
}

} // namespace

std::optional<RoundedPolygon> RoundedPolygon::Of(const TGObject& path)
{
    constexpr int kPointsOfNode = 3;
    const TGPolygonRef curve = path.ObjectType() == T::bez ? path.PolygonRef() : TGPolygonRef();
    const NodePath nodes(curve, kPointsOfNode);
    CornerFinder finder(nodes);
    if (nodes.nodes.size() < 3 || !finder.Run() || finder.Radius() == 0)
        return {};
    const RoundedPolygon found{finder.Corners(), finder.Radius()};
    // What looks alike may still be another curve, and nobody wants it changed.
    TGObject again(T::poly);
    again.SetPolygonRef(found.corners.Copy());
    Round(again, found.radius);
    return LieTogether(again.PolygonRef(), curve) ? std::optional(found) : std::nullopt;
}

void RoundedPolygon::Round(TGObject& polygon, double radius)
{
    aAuxPolySet settings;
    settings.mOnPaperRad = radius;
    settings.mDoBeziers = true;
    TGObject rounded;
    settings.FilletThePoly(nullptr, polygon, rounded);
    if (rounded.ObjectType() == T::bez)
        TakeShape(polygon, T::bez, rounded.PolygonRef());
}
