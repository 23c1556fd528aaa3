#pragma once

#include "Tessagramdb/Commands/TGToolID.h"

// What the built-in tools make decides which attributes they have. Any other tool is in no family.

bool IsLineTool(const TGToolID& tool);
bool IsTextTool(const TGToolID& tool);
/// Those that measure lengths, radii and diameters; they share one text style.
bool IsLengthDimensionTool(const TGToolID& tool);
bool IsAngleDimensionTool(const TGToolID& tool);

/// Lines, walls and dimensions: nothing of theirs can be hatched.
bool LineDimObjToolSelected(const TGToolID& tool);
inline bool HatchableTool(const TGToolID& tool)
{
    return !LineDimObjToolSelected(tool);
}
/// Arcs, freehand lines, the edges of roads and leaders: they can be filled, but seldom are.
bool DrawsOpenCurves(const TGToolID& tool);
/// Rectangles and ovals: they have no ends for arrows.
bool ClosedObjToolSelected(const TGToolID& tool);
