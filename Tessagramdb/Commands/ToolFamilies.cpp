/*
 * Sorts tools into groups by comparing the identifier with fixed lists. LineDimObjToolSelected()
 * combines the line and dimension groups, and HatchableTool() is its negation, so adding a tool to
 * one of those groups also makes it unhatchable. A tool that is in none of the lists counts as
 * hatchable.
 */
#include "Tessagramdb/Commands/ToolFamilies.h"

bool IsLineTool(const TGToolID& tool)
{
    return tool.IsOneOf({lineToolID, constrainedLineToolID, continuousLineToolID});
}

bool IsTextTool(const TGToolID& tool)
{
    return tool.IsOneOf({obsoleteTextToolID, advancedTextToolID});
}

bool IsLengthDimensionTool(const TGToolID& tool)
{
    return tool.IsOneOf({dimensionLineToolID, extensionLineToolID, dimensionFaceToolID, chainDimensionToolID,
                         stackDimensionToolID, baseLineToolID, radialDimensionToolID,
                         diameterDimensionToolID});
}

bool IsAngleDimensionTool(const TGToolID& tool)
{
    return tool.IsOneOf({angularDimension2LineToolID, angularDimension4PtToolID});
}

bool LineDimObjToolSelected(const TGToolID& tool)
{
    // The parallel line tool is tested separately because IsLineTool() does not include it.
    return IsLineTool(tool) || tool == parallelLineToolID || IsLengthDimensionTool(tool) ||
           IsAngleDimensionTool(tool);
}

bool DrawsOpenCurves(const TGToolID& tool)
{
    return tool.IsOneOf({arcByRadiusToolID, arc3PtToolID, arcByDiameterToolID, arcByChordToolID,
                         elipticalArcToolID, filletToolID, slotToolID, freehandToolID, optSmoothToolID,
                         fwFreehandToolID, fwParallelPolygonToolID, leaderTextToolID});
}

bool ClosedObjToolSelected(const TGToolID& tool)
{
    return tool.IsOneOf({rectangleToolID, rotatedRectangleToolID, roundRectangleToolID, ovalByDiameterToolID,
                         ovalByRadiusToolID, oval3PtToolID, ovalToolID, rotatedOvalToolID});
}
