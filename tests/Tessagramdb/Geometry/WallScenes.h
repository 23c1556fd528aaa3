#pragma once

#include "QuorCommon/TGLine.h"

#include <vector>

using Lines = std::vector<TGLine>;

/// Connects the points of each path with lines.
inline Lines Paths(const std::vector<std::vector<TGPoint>>& paths)
{
    Lines lines;
    for (const auto& path : paths)
        for (size_t end = 1; end < path.size(); ++end)
            lines.emplace_back(path[end - 1], path[end]);
    return lines;
}

// Joints around the origin. At any rotation, the line ends near the origin are inside the frame.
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
