/*
 * Finds the point where the middle of a text goes, given the width of the text as `h` and its
 * height as `v`. PlaceInside() tries the middle of the bounds first, then lets RoomSearch look for
 * the roomiest spot, once for a text of usual proportions and once for those of the actual text.
 * OffTheEdge() shifts each result up or down before it is tested. PlaceOfLength() starts from that
 * answer and moves beside the line only for an open, unfilled one.
 */
#include "Tessagramdb/Geometry/PlaceInside.h"

#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGObject.h"

#include <algorithm>
#include <limits>
#include <queue>
#include <utility>

namespace {

/// An arc is measured as a wedge.
TGPolygonRef FilledOutline(TGObject object)
{
    // The fill is set on the function's own copy. A result that is not a polygon becomes an empty
    // outline, for which PlaceInside() returns the middle of the bounds.
    object.SetFillPattern(kBlackPat());
    const TGObject outline = ObjectToPoly(object, kOutlineTolerance);
    return outline.ObjectType() == TGObjectType::poly ? outline.PolygonRef() : TGPolygonRef();
}

std::vector<TGLine> SidesOf(const TGPolygonRef& outline)
{
    std::vector<TGLine> sides;
    for (const TGPolygonRef& part : OutlinesWithoutCuts(outline)) {
        // Starting with the last point includes the side that closes the outline: the points A, B,
        // C give CA, AB, BC. If the last point repeats the first, that side has no length and is
        // left out.
        TGPoint before = part.back();
        for (const TGPoint& point : part.Points())
            if (const TGPoint from = std::exchange(before, point); from != point)
                sides.emplace_back(from, point);
    }
    return sides;
}

bool Enters(const TGLine& side, const TGRect& area)
{
    const TGRect reach = side.Bounds();
    // Merely touching the edge of the area doesn't count as entering it.
    if (reach.right <= area.left || reach.left >= area.right || reach.bottom <= area.top ||
        reach.top >= area.bottom)
        return false;
    // The sign tells on which side of the endless line a corner lies. Overlapping bounds are not
    // enough: a side from (0, 0) to (10, 10) overlaps those of an area from (6, 1) to (8, 3), but
    // all four corners lie on one side of it.
    const auto turn = [&](int corner) { return side.Delta().Cross(area.GetPt(corner) - side.p1); };
    const auto [least, most] = std::minmax({turn(0), turn(1), turn(2), turn(3)});
    return least < 0 && most > 0;
}

/// The squares of a grid, the most promising first, are divided until no better place can be left.
class RoomSearch
{
public:
    /// The width of the text is in its heights.
    RoomSearch(const TGPolygonRef& outline, const std::vector<TGLine>& sides, double widthOfText)
        : mOutline(outline), mBounds(outline.Bounds()), mWidthOfText(widthOfText)
    {
        // Distances are measured after the horizontal is divided by the width of the text. At a
        // width of 4, a wall 8 to the side is as near as one 2 above.
        for (const TGLine& side : sides)
            mSides.emplace_back(Squeezed(side.p1), Squeezed(side.p2));
    }

    /// The middle of the bounds when nothing has any room.
    TGPoint Best() const
    {
        constexpr double kWorthIt = 1.02;
        constexpr std::size_t kMostWork = 1'000'000; // sides that are looked at, in shapes of many thousand
        // The more sides, the fewer cells: 999 sides allow 1000 cells. The lower limit of 100
        // applies beyond about ten thousand sides.
        const std::size_t mostCells = std::max<std::size_t>(kMostWork / (mSides.size() + 1), 100);
        Cell best{mBounds, mBounds.MidPt(), 0, 0};
        std::priority_queue<Cell> cells;
        cells.push(CellAt(mBounds));
        for (std::size_t count = 0; !cells.empty() && count < mostCells; count += 4) {
            const Cell cell = cells.top();
            cells.pop();
            // The queue returns the cell with the highest limit first, so if this one can't
            // improve the best place by more than 2 percent, none of the rest can. With a best
            // room of 10, the search ends at a limit of 10.2.
            if (cell.most <= best.room * kWorthIt)
                break;
            for (int corner = 0; corner < 4; ++corner) {
                // The rectangle between the middle and a corner is a quarter of the cell.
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
    TGPoint Squeezed(const TGPoint& point) const { return {point.h / mWidthOfText, point.v}; }

    Cell CellAt(const TGRect& area) const
    {
        const TGPoint middle = area.MidPt(), squeezed = Squeezed(middle);
        double toSide = std::numeric_limits<double>::max();
        for (const TGLine& side : mSides)
            toSide = std::min(toSide, LineLength(side.NearestPt(squeezed), squeezed));
        const bool isInside = mOutline.Contains(middle);
        // No point of the cell is farther from its middle than this, in squeezed distances.
        const double reach = LineLength(squeezed, Squeezed(area.TopLeft()));
        // Within the cell, the distance to the nearest side can grow by at most `reach`. From a
        // middle outside the shape, part of that way is used up before the side is reached. With 3
        // to the side and a reach of 5, the limit is 8 inside and 2 outside. It must never be too
        // low, or cells with the best place would be skipped.
        return {area, middle, isInside ? toSide * Nearness(middle, 0) : 0,
                std::max(isInside ? toSide + reach : reach - toSide, 0.0) *
                    Nearness(middle, LineLength(middle, area.TopLeft()))};
    }

    /// From 1 in the middle of the bounds to a half in their corners.
    double Nearness(const TGPoint& point, double within) const
    {
        const TGPoint centre = mBounds.MidPt();
        // `within` is subtracted to get the highest value in a whole cell, not just at its middle.
        // If the corners are 100 from the center, a point 50 away gets 0.75, and with 20 for
        // `within` 0.85.
        return 1 - 0.5 * std::max(LineLength(point, centre) - within, 0.0) /
                       LineLength(mBounds.TopLeft(), centre);
    }

    TGPolygonRef mOutline;
    TGRect mBounds;
    double mWidthOfText;
    // These are squeezed, while the outline and the bounds are not. Distances to the sides need a
    // squeezed point, Contains() an ordinary one.
    std::vector<TGLine> mSides;
};

/// Moved up or down as far as a text of that height needs, and at most to the middle between the sides.
TGPoint OffTheEdge(const TGPoint& place, double height, const TGRect& bounds,
                   const std::vector<TGLine>& sides)
{
    constexpr double kRoom = 0.6; // to either side of the middle, in heights
    double top = bounds.top, bottom = bounds.bottom;
    for (const TGLine& side : sides) {
        // Skips sides that don't cross the vertical line through the place. Vertical sides are
        // among them, so the division below is never by zero.
        if ((side.p1.h < place.h) == (side.p2.h < place.h))
            continue;
        const double v = side.TPt((place.h - side.p1.h) / side.Delta().h).v;
        if (v <= place.v)
            top = std::max(top, v);
        else
            bottom = std::min(bottom, v);
    }
    // For a height of 10 between sides at 100 and 140, the room is 6 and a place at 102 moves to
    // 106. Between 100 and 108 it is only 4, which leads to the middle, 104.
    const double room = std::min(kRoom * height, (bottom - top) / 2);
    return {place.h, std::max(top + room, std::min(place.v, bottom - room))};
}

/// No sides when the object is closed or filled.
std::vector<TGLine> SidesOfOpenLine(const TGObject& object)
{
    const TGObject* const attached = OutlineOfAttached(object);
    const TGObject& shape = attached ? *attached : object;
    if (shape.Filled() || shape.Gradient())
        return {};
    const TGObject path = PenPath(shape);
    if (path.ObjectType() != TGObjectType::poly || path.PolygonRef().KindOfClosed(kCoincidence))
        return {};
    std::vector<TGLine> sides;
    // Edges without length are left out, because Halfway() divides by the length.
    for (int side = 0; side < path.PolygonRef().LastIndex(); ++side)
        if (const TGLine line = path.PolygonRef().GetEdge(side); line.p1 != line.p2)
            sides.push_back(line);
    return sides;
}

/// Halfway from end to end, on the side that lies there.
std::pair<TGPoint, TGLine> Halfway(const std::vector<TGLine>& sides)
{
    // There must be at least one side. For lengths of 2, 6 and 4, half the total is 6; after the
    // first side 4 are left, so the point lies at two thirds of the second.
    double left = 0;
    for (const TGLine& side : sides)
        left += side.Length() / 2;
    for (const TGLine& side : sides) {
        if (left <= side.Length())
            return {side.TPt(left / side.Length()), side};
        left -= side.Length();
    }
    // Reached only if rounding leaves a small remainder after the last side.
    return {sides.back().p2, sides.back()};
}

} // namespace

TGPoint PlaceOfLength(const TGObject& object, const TGPoint& text)
{
    constexpr double kGap = 0.4, kStillBeside = 2; // in heights of the text
    const std::vector<TGLine> sides = SidesOfOpenLine(object);
    const TGPoint inside = PlaceInside(object, text);
    const auto touches = [&](const TGPoint& place, double gap) {
        TGRect area(place, text.h / 2, text.v / 2);
        area.Outset(gap * text.v);
        return std::ranges::any_of(sides, [&](const TGLine& side) { return Enters(side, area); });
    };
    // Without sides the object is not an open line. Otherwise the place inside is kept if the line
    // passes within two heights of the text but not through it.
    if (sides.empty() || (touches(inside, kStillBeside) && !touches(inside, 0)))
        return inside;

    const auto [middle, side] = Halfway(sides);
    TGPoint away = TGPoint(side.Delta().v, -side.Delta().h).Normalized();
    if (away.v > 0 || (away.v == 0 && away.h < 0))
        away *= -1; // above the line, or to its right
    // Half the extent of the text across the line, half the pen and the gap. A text of 40 by 10
    // with a pen of 1 stands 9.5 from a horizontal line and 24.5 from a vertical one.
    const double distance =
        (std::abs(away.h) * text.h + std::abs(away.v) * text.v + object.PenSize()) / 2 + kGap * text.v;
    const TGPoint above = middle + away * distance, below = middle - away * distance;
    // The other side is taken only if it is free and the preferred one is not, as in a sharp bend.
    return touches(above, 0) && !touches(below, 0) ? below : above;
}

TGPoint PlaceInside(const TGObject& object, const TGPoint& text)
{
    const TGRect bounds = object.Bounds();
    const TGPoint middle = bounds.MidPt();
    const TGPolygonRef outline = FilledOutline(object);
    if (outline.size() < 3)
        return middle;
    const std::vector<TGLine> sides = SidesOf(outline);
    const auto fits = [&](const TGPoint& place) {
        const TGRect area(place, text.h / 2, text.v / 2);
        // Both tests are needed: an area completely outside the shape isn't entered by any side
        // either.
        return outline.Contains(place) &&
               std::ranges::none_of(sides, [&](const TGLine& side) { return Enters(side, area); });
    };
    const bool isInside = outline.Contains(middle);
    // A text larger than the bounds can't fit anywhere, so it gets the middle or the usual place
    // without further tests.
    const bool mayFit = text.h < bounds.Width() && text.v < bounds.Height();
    if (isInside && (!mayFit || fits(middle)))
        return middle;

    const auto placeFor = [&](double widthOfText) {
        return OffTheEdge(RoomSearch(outline, sides, widthOfText).Best(), text.v, bounds, sides);
    };
    constexpr double kUsualWidth = 4; // in heights
    // This place doesn't depend on the width of the text, so short and long texts of one height
    // share it as long as they fit.
    const TGPoint usual = placeFor(kUsualWidth);
    if (!mayFit || fits(usual))
        return usual;
    if (const TGPoint own = placeFor(text.h / text.v); fits(own))
        return own;
    return isInside ? middle : usual;
}
