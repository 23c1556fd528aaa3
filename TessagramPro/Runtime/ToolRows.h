#pragma once

#include "Tessagramdb/Commands/TGPickboard.h"

#include <span>

/// The rows of all palettes except the main palette, from top to bottom.
enum class ToolRow {
    none, ///< the tool is in the main palette's description

    // Advanced tools
    selection,
    notes,
    points,
    lines,
    rectangles,
    circles,
    arcs,
    polygons,
    pens,
    symbols,
    scissors,
    knife,
    parallels,
    offsetLines,
    trim,
    corners,
    needles,
    clearAway,
    measure,

    // Dimension tools
    dualDimensions,
    angles,
    dimensionPoints,

    // In these two palettes, each tool has its own row.
    lineStyles,
    favoriteLines,
};

/// A palette that opens from the Window menu. It is created when a plug-in adds the first tool to it.
struct ToolPalette
{
    std::shared_ptr<TGPickboard>& slot;
    const char* title;
    TGUUID uuid;
    ToolRow first;
    ToolRow last;
    bool isAList; ///< each tool has its own row
};
std::span<const ToolPalette> ToolPalettes();

/// Adds a new item to that row, after items with a lower `place`.
TGPickboardItemRef AddToolToRow(ToolRow row, int place, const TGToolID& id, TGToolType type,
                                const QString& name);
/// Removes the item from that row, or puts it back in its place. The tool continues to exist, and keeps its
/// shortcuts.
void ShowToolInRow(ToolRow row, const TGPickboardItemRef& item, bool isShown);
