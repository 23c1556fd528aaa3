#include "TessagramPro/Tools/Grids/LineGrid.h"

#include "TessagramPro/Geometry/PlanePoints.h"

#include <algorithm>
#include <cmath>

namespace {

using Pieces = std::vector<LineGrid::Piece>;

/// The rows that lie this little beside a corner go through it.
constexpr double kRounding = 1e-7;

double OntoRow(double rows)
{
    const double nearest = std::round(rows);
    return std::abs(rows - nearest) < kRounding ? nearest : rows;
}

/// Where one row meets the outline, seen from just above it and from just below. A side along the row belongs
/// to the inside on one of them only.
struct Crossings
{
    std::vector<double> above;
    std::vector<double> below;
};

void AppendPairs(std::vector<double>& crossings, long row, Pieces& pieces)
{
    std::ranges::sort(crossings);
    for (std::size_t i = 1; i < crossings.size(); i += 2)
        pieces.push_back({row, crossings[i - 1], crossings[i]});
}

void AppendRow(Crossings& crossings, long row, Pieces& pieces)
{
    const auto first = std::ptrdiff_t(pieces.size());
    AppendPairs(crossings.above, row, pieces);
    AppendPairs(crossings.below, row, pieces);
    std::ranges::sort(pieces.begin() + first, pieces.end(), {}, &LineGrid::Piece::from);
    auto last = pieces.begin() + first;
    for (auto piece = last; piece != pieces.end(); ++piece) {
        if (piece == last)
            continue;
        if (piece->from <= last->to + kRounding)
            last->to = std::max(last->to, piece->to);
        else
            *++last = *piece;
    }
    if (last != pieces.end())
        pieces.erase(last + 1, pieces.end());
}

} // namespace

LineGrid::LineGrid(double angle, double spacing, TGPoint anchor)
    : mAnchor(anchor), mAlong(RadialPt({}, angle, 1)), mAcross(RadialPt({}, angle + 90, 1)), mSpacing(spacing)
{
}

bool LineGrid::CanFill(const TGRect& area) const
{
    const double across = std::abs(area.Width() * mAcross.h) + std::abs(area.Height() * mAcross.v);
    return mSpacing > 0 && across / mSpacing <= double(kMostLines);
}

Pieces LineGrid::PiecesInside(const TGPolygonRef& outline) const
{
    std::vector<TGPoint> corners; // the distance along the rows, and the number of the row
    for (const TGPoint& point : outline.Points())
        corners.emplace_back((point - mAnchor).Dot(mAlong),
                             OntoRow((point - mAnchor).Dot(mAcross) / mSpacing));
    if (corners.empty())
        return {};
    const auto [lowest, highest] = std::ranges::minmax(corners, {}, &TGPoint::v);
    const long firstRow = std::lround(std::ceil(lowest.v)), lastRow = std::lround(std::floor(highest.v));

    std::vector<Crossings> rows(std::size_t(std::max(0L, lastRow - firstRow + 1)));
    TGPoint start = corners.back();
    for (const TGPoint& end : corners) {
        const auto [low, high] = std::minmax(start.v, end.v);
        for (double row = std::ceil(low); row <= high && low < high; ++row) {
            const double place = std::lerp(start.h, end.h, (row - start.v) / (end.v - start.v));
            Crossings& crossings = rows[std::size_t(row - double(firstRow))];
            if (row < high)
                crossings.above.push_back(place);
            if (row > low)
                crossings.below.push_back(place);
        }
        start = end;
    }

    Pieces pieces;
    for (std::size_t row = 0; row < rows.size(); ++row)
        AppendRow(rows[row], firstRow + long(row), pieces);
    return pieces;
}

TGPoint LineGrid::PlaceOn(long row, double along) const
{
    return mAnchor + mAcross * (double(row) * mSpacing) + mAlong * along;
}
