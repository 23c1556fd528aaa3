/*
 * Sorts end points into a grid of square cells, so that a search looks only at the cell of a point
 * and the eight around it. Cells are at least as wide as the reach, which is why one ring of
 * neighbours is enough.
 */
#include "Tessagramdb/Geometry/EndPointIndex.h"

#include "Tessagramdb/Geometry/Coincidence.h"

EndPointIndex::EndPointIndex(double reach) : mCellSize(std::max(kCoincidence, reach)) {}

void EndPointIndex::Add(const TGPoint& end, std::size_t number)
{
    mCells[CellOf(end)].insert(number);
}

// `end` must lie in the same cell as when it was added; otherwise the number stays.
void EndPointIndex::Remove(const TGPoint& end, std::size_t number)
{
    if (const auto cell = mCells.find(CellOf(end)); cell != mCells.end())
        cell->second.erase(number);
}

TGPoint EndPointIndex::CellOf(const TGPoint& point) const
{
    // Adding 0 turns a negative zero, which has a different hash, into a positive one.
    return {std::floor(point.h / mCellSize) + 0.0, std::floor(point.v / mCellSize) + 0.0};
}

std::vector<const EndPointIndex::Numbers*> EndPointIndex::CellsAround(const TGPoint& point) const
{
    std::vector<const Numbers*> cells;
    const TGPoint middle = CellOf(point);
    for (const double h : {-1, 0, 1})
        for (const double v : {-1, 0, 1})
            if (const auto cell = mCells.find(middle + TGPoint(h, v)); cell != mCells.end())
                cells.push_back(&cell->second);
    return cells;
}
