#pragma once

#include "QuorCommon/TGLine.h"

#include <vector>

using Lines = std::vector<TGLine>;

/// Each point of a path begins another line.
inline Lines Paths(const std::vector<std::vector<TGPoint>>& paths)
{
    Lines lines;
    for (const auto& path : paths)
        for (size_t end = 1; end < path.size(); ++end)
            lines.emplace_back(path[end - 1], path[end]);
    return lines;
}

// About the origin; ends that are near it lie inside the marquee however the joint is turned.
inline const Lines kOpenT =
    Paths({{{-200, -5}, {200, -5}}, {{-200, 5}, {-5, 5}, {-5, 200}}, {{200, 5}, {5, 5}, {5, 200}}});
inline const Lines kCrossing =
    Paths({{{-200, -5}, {200, -5}}, {{-200, 5}, {200, 5}}, {{-5, -200}, {-5, 200}}, {{5, -200}, {5, 200}}});
inline const Lines kOpenCrossing = Paths({{{-200, -5}, {-5, -5}, {-5, -200}},
                                          {{200, -5}, {5, -5}, {5, -200}},
                                          {{-200, 5}, {-5, 5}, {-5, 200}},
                                          {{200, 5}, {5, 5}, {5, 200}}});
inline const Lines kCappedEnd = Paths({{{-200, -5}, {8, -5}, {8, 5}, {-200, 5}}});
inline const Lines kCorner = Paths({{{-200, 0}, {0, 0}, {0, 200}}});
