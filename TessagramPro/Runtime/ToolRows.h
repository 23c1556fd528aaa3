#pragma once

#include "Tessagramdb/Commands/TGPickboard.h"

#include <span>

/// The rows of the further palettes, from above.
enum class ToolRow {
    none, ///< the main palette's description has the tool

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

    // In these two each tool is a row of its own.
    lineStyles,
    favoriteLines,
};

/// A palette that opens from the Window menu. It exists once a plug-in has a tool for it.
struct ToolPalette
{
    std::shared_ptr<TGPickboard>& slot;
    const char* title;
    TGUUID uuid;
    ToolRow first;
    ToolRow last;
    bool isAList; ///< each tool is a row of its own
};
std::span<const ToolPalette> ToolPalettes();

/// A new item in that row, behind those of a lower place.
TGPickboardItemRef AddToolToRow(ToolRow row, int place, const TGToolID& id, TGToolType type,
                                const QString& name);
/// Takes it out of that row, or puts it back in its place. The tool stays, and keeps its keys.
void ShowToolInRow(ToolRow row, const TGPickboardItemRef& item, bool isShown);
