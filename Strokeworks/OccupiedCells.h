#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGRect.h"

#include <algorithm>
#include <cmath>
#include <cstddef>
#include <vector>

/// Remembers which parts of an area are already occupied, in square cells. The cells are aligned to the
/// drawing's origin, so that a picture painted in parts has the same cells as a whole one. The outermost
/// cells are at least one cell outside the area, and stand for everything beyond.
class OccupiedCells
{
public:
    /// Without an area, no cell is ever occupied.
    OccupiedCells() = default;
    OccupiedCells(double side, const TGRect& area)
        : mColumns(area.left, area.right, side), mRows(area.top, area.bottom, side),
          mOccupied(mColumns.count * mRows.count)
    {
    }

    /// Occupies the cell at the point. Returns true if it was free.
    bool Occupy(const TGPoint& point)
    {
        if (mOccupied.empty())
            return true;
        auto cell = mOccupied[mRows.At(point.v) * mColumns.count + mColumns.At(point.h)];
        const bool isFirst = !cell;
        cell = true;
        return isFirst;
    }

    /// Whether all cells that a box touches are occupied. The box must not be larger than a cell.
    bool AreOccupied(double left, double top, double right, double bottom) const
    {
        const std::size_t from = mColumns.At(left), to = mColumns.At(right);
        const std::size_t upper = mRows.At(top) * mColumns.count, lower = mRows.At(bottom) * mColumns.count;
        return mOccupied[upper + from] && mOccupied[upper + to] && mOccupied[lower + from] &&
               mOccupied[lower + to];
    }

private:
    struct Cells
    {
        Cells() = default;
        Cells(double from, double to, double side)
            : side(side), first(std::floor(from / side) - 2), last(std::floor(to / side) + 2),
              count(std::size_t(last - first + 1))
        {
        }
        /// Rounds down without std::floor, since calling that takes longer than everything else here.
        std::size_t At(double place) const
        {
            const double cell = std::clamp(place / side, first, last);
            const auto whole = long(cell);
            return std::size_t(whole - (cell < double(whole)) - long(first));
        }

        double side = 1;
        double first = 0, last = 0;
        std::size_t count = 0;
    };

    Cells mColumns;
    Cells mRows;
    std::vector<bool> mOccupied;
};
