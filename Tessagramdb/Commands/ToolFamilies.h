#pragma once

#include "Tessagramdb/Commands/TGToolID.h"

// Groups of built-in tools by what they draw, which determines their attributes. Other tools are in no group.

bool IsLineTool(const TGToolID& tool);
bool IsTextTool(const TGToolID& tool);
/// Tools that measure lengths, radii and diameters. They share one text style.
bool IsLengthDimensionTool(const TGToolID& tool);
bool IsAngleDimensionTool(const TGToolID& tool);

/// Lines, walls and dimensions, which can't be hatched.
bool LineDimObjToolSelected(const TGToolID& tool);
inline bool HatchableTool(const TGToolID& tool)
{
    return !LineDimObjToolSelected(tool);
}
/// Arcs, freehand lines, road edges and leaders, which can be filled but rarely are.
bool DrawsOpenCurves(const TGToolID& tool);
/// Rectangles and ovals, which have no ends for arrows.
bool ClosedObjToolSelected(const TGToolID& tool);
