#pragma once

#include "TessagramPro/Settings/ToolSettings.h"
#include "Tessagramdb/Object/TGObject.h"

#include <vector>

/// A double line along an axis, which is a line or a polygon. It has an edge on each side, or the axis and
/// one edge. Its objects have the attributes of the axis. With width 0, there is only the axis.
struct DoubleLine
{
    /// Returns the axis if it is an edge itself, and then the parallels, left before right.
    std::vector<TGObject> Lines(const TGObject& axis) const;
    /// Returns a linked object, whose edges follow the axis. The axis has no pen unless it is an edge.
    TGObject Linked(const TGObject& axis) const;
    /// Returns a closed polygon between the edges, filled with the attributes of the pen, or like the axis.
    TGObject Band(const TGObject& axis, bool filledWithPen) const;

    /// Switches from left to centered to right.
    void FlipSettings();

    aOffsetType type = kOffsetCentered;
    double width = 0; ///< in the drawing
};
