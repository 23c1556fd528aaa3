#pragma once

#include "TessagramPro/Settings/ToolSettings.h"
#include "Tessagramdb/Object/TGObject.h"

#include <vector>

/// What is drawn along an axis, a line or a polygon: its edges on both sides, or the axis and one edge.
/// Objects have the attributes of the axis. With the width 0 there is the axis alone.
struct DoubleLine
{
    /// The axis, where it is an edge itself, and then the parallels, left before right.
    std::vector<TGObject> Lines(const TGObject& axis) const;
    /// One object whose edges follow the axis, which is without a pen where it is none of them.
    TGObject Linked(const TGObject& axis) const;
    /// A closed polygon between the edges, filled with the pen's look or as the axis is.
    TGObject Band(const TGObject& axis, bool filledWithPen) const;

    /// From left to centred to right.
    void FlipSettings();

    aOffsetType type = kOffsetCentered;
    double width = 0; ///< in the drawing
};
