#include "Tessagramdb/Geometry/PlaceInside.h"

#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGObject.h"

#include <algorithm>
#include <limits>
#include <queue>
#include <utility>

namespace {

/// An arc is measured as a wedge.
TGPolygonRef FilledOutline(TGObject object)
{
    object.SetFillPattern(kBlackPat());
    const TGObject outline = ObjectToPoly(object, kOutlineTolerance);
    return outline.ObjectType() == TGObjectType::poly ? outline.PolygonRef() : TGPolygonRef();
}

/// The squares of a grid, the most promising first, are divided until no better place can be left.
class RoomSearch
{
public:
    explicit RoomSearch(const TGPolygonRef& outline) : mOutline(outline), mBounds(outline.Bounds())
    {
        for (const TGPolygonRef& part : OutlinesWithoutCuts(outline)) {
            TGPoint before = part.back();
            for (const TGPoint& point : part.Points())
                if (const TGPoint from = std::exchange(before, point); from != point)
                    mSides.emplace_back(Squeezed(from), Squeezed(point));
        }
    }

    /// The middle of the bounds when nothing has any room.
    TGPoint Best() const
    {
        constexpr double kWorthIt = 1.02;
        constexpr std::size_t kMostWork = 1'000'000; // sides that are looked at, in shapes of many thousand
        const std::size_t mostCells = std::max<std::size_t>(kMostWork / (mSides.size() + 1), 100);
        Cell best{mBounds, mBounds.MidPt(), 0, 0};
        std::priority_queue<Cell> cells;
        cells.push(CellAt(mBounds));
        for (std::size_t count = 0; !cells.empty() && count < mostCells; count += 4) {
            const Cell cell = cells.top();
            cells.pop();
            if (cell.most <= best.room * kWorthIt)
                break;
            for (int corner = 0; corner < 4; ++corner) {
                const Cell quarter = CellAt(TGLine(cell.middle, cell.area.GetPt(corner)).Bounds());
                if (quarter.room > best.room)
                    best = quarter;
                cells.push(quarter);
            }
        }
        return best.middle;
    }

private:
    struct Cell
    {
        TGRect area;
        TGPoint middle;
        double room; ///< around the middle, less with the way from that of the bounds; 0 outside
        double most; ///< anywhere in the cell

        bool operator<(const Cell& other) const { return most < other.most; }
    };

    /// A text needs more room sideways.
    static TGPoint Squeezed(const TGPoint& point)
    {
        constexpr double kWidthOfText = 4; // in heights
        return {point.h / kWidthOfText, point.v};
    }

    Cell CellAt(const TGRect& area) const
    {
        const TGPoint middle = area.MidPt(), squeezed = Squeezed(middle);
        double toSide = std::numeric_limits<double>::max();
        for (const TGLine& side : mSides)
            toSide = std::min(toSide, LineLength(side.NearestPt(squeezed), squeezed));
        const bool isInside = mOutline.Contains(middle);
        const double reach = LineLength(squeezed, Squeezed(area.TopLeft()));
        return {area, middle, isInside ? toSide * Nearness(middle, 0) : 0,
                std::max(isInside ? toSide + reach : reach - toSide, 0.0) *
                    Nearness(middle, LineLength(middle, area.TopLeft()))};
    }

    /// From 1 in the middle of the bounds to a half in their corners.
    double Nearness(const TGPoint& point, double within) const
    {
        const TGPoint centre = mBounds.MidPt();
        return 1 - 0.5 * std::max(LineLength(point, centre) - within, 0.0) /
                       LineLength(mBounds.TopLeft(), centre);
    }

    TGPolygonRef mOutline;
    TGRect mBounds;
    std::vector<TGLine> mSides;
};

} // namespace

TGPoint PlaceInside(const TGObject& object)
{
    const TGPoint middle = object.Bounds().MidPt();
    const TGPolygonRef outline = FilledOutline(object);
    return outline.size() < 3 || outline.Contains(middle) ? middle : RoomSearch(outline).Best();
}
