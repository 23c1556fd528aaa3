#include "TessagramPro/Tools/Grids/LineGrid.h"

#include "TessagramPro/Geometry/PlanePoints.h"

#include <QVarLengthArray>

#include <algorithm>
#include <cmath>

namespace {

using Pieces = std::vector<LineGrid::Piece>;

/// Rows that are this close to a corner run through it.
constexpr double kRounding = 1e-7;

double OntoRow(double rows)
{
    const double nearest = std::round(rows);
    return std::abs(rows - nearest) < kRounding ? nearest : rows;
}

/// The points where a row meets the outline. A side that ends on the row counts only above or only below the
/// row, and a side along the row doesn't count.
struct Crossings
{
    using Places = QVarLengthArray<double, 4>;

    Places through;
    Places fromAbove;
    Places fromBelow;
};

void AppendPairs(Crossings::Places places, long row, Pieces& pieces)
{
    std::sort(places.begin(), places.end());
    for (qsizetype i = 1; i < places.size(); i += 2)
        pieces.push_back({row, places[i - 1], places[i]});
}

/// Joins overlapping pieces, starting at index `first`.
void JoinPieces(Pieces& pieces, std::size_t first)
{
    std::sort(pieces.begin() + long(first), pieces.end(),
              [](const LineGrid::Piece& a, const LineGrid::Piece& b) { return a.from < b.from; });
    std::size_t last = first;
    for (std::size_t next = first + 1; next < pieces.size(); ++next)
        if (pieces[next].from <= pieces[last].to + kRounding)
            pieces[last].to = std::max(pieces[last].to, pieces[next].to);
        else
            pieces[++last] = pieces[next];
    pieces.resize(std::min(pieces.size(), last + 1));
}

/// Adds the pieces that are inside the outline just above or just below the row. Pieces touch where the
/// outline leads to a hole and back.
void AppendRow(const Crossings& crossings, long row, Pieces& pieces)
{
    const std::size_t first = pieces.size();
    for (const Crossings::Places& ends : {crossings.fromAbove, crossings.fromBelow}) {
        Crossings::Places places = crossings.through;
        places.append(ends.data(), ends.size());
        AppendPairs(places, row, pieces);
        if (crossings.fromAbove.isEmpty() && crossings.fromBelow.isEmpty())
            break;
    }
    JoinPieces(pieces, first);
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
            (row == low    ? crossings.fromAbove
             : row == high ? crossings.fromBelow
                           : crossings.through)
                .append(place);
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
