#pragma once

#include "QuorCommon/TGPoint.h"

#include <cstddef>
#include <optional>
#include <set>
#include <unordered_map>
#include <vector>

/// Finds numbered items by their end points, in a time that does not depend on the number of items.
class EndPointIndex
{
public:
    struct Hash
    {
        std::size_t operator()(const TGPoint& point) const { return point.Hash(); }
    };

    /// `reach` is the largest distance in each coordinate at which a search must find an end point.
    explicit EndPointIndex(double reach);

    void Add(const TGPoint& end, std::size_t number);
    void Remove(const TGPoint& end, std::size_t number);

    /// Returns the lowest number that has an end near one of the points and passes `meets`, the exact test.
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

    /// Calls `visit` with each number that has an end near the point. Some are visited twice.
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
