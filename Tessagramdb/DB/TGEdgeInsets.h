#pragma once

/// Margins of a page, in points.
struct TGEdgeInsets
{
    double top = 0;
    double left = 0;
    double bottom = 0;
    double right = 0;

    bool operator==(const TGEdgeInsets&) const = default;
};
