#pragma once

#include "QuorCommon/TGPoint.h"

#include <cstddef>
#include <optional>
#include <set>
#include <unordered_map>
#include <vector>

/// Finds numbered things by the points where they end, in a time that does not grow with their count.
class EndPointIndex
{
public:
    struct Hash
    {
        std::size_t operator()(const TGPoint& point) const { return point.Hash(); }
    };

    /// No search finds an end that lies farther than `reach` away in a coordinate.
    explicit EndPointIndex(double reach);

    void Add(const TGPoint& end, std::size_t number);
    void Remove(const TGPoint& end, std::size_t number);

    /// Of those that end near one of the points, the lowest number that passes the caller's exact test.
    template <typename Test>
    std::optional<std::size_t> First(std::initializer_list<TGPoint> points, Test meets) const
    {
        std::optional<std::size_t> first;
        for (const TGPoint& point : points)
            for (const Numbers* cell : CellsAround(point))
                for (const std::size_t number : *cell) {
                    if (first && number >= *first)
                        break;
                    if (meets(number))
                        first = number;
                }
        return first;
    }

    /// Calls `visit` with each number that ends near the point, with some of them twice.
    template <typename Visit>
    void VisitNear(const TGPoint& point, Visit visit) const
    {
        for (const Numbers* cell : CellsAround(point))
            std::ranges::for_each(*cell, visit);
    }

private:
    using Numbers = std::set<std::size_t>;

    TGPoint CellOf(const TGPoint& point) const;
    std::vector<const Numbers*> CellsAround(const TGPoint& point) const;

    double mCellSize;
    std::unordered_map<TGPoint, Numbers, Hash> mCells;
};
