/*
 * Describes three circle tools as constant records: from the center, by a diameter and through
 * three points. They share the press handler DrawOrConvert, which creates a draw object for the
 * press and runs its ToolDraw, or calls DoConvertToOval instead. What tells the tools apart is the
 * draw class, so that class needs a constructor that takes the database, and a ToolDraw that takes
 * the click.
 */
#include "TessagramPro/Icons/ToolIcon.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Tools/Arcs/ArcThroughPoints.h"
#include "TessagramPro/Tools/Circles/CircleDraw.h"
#include "TessagramPro/Tools/Circles/RoundTools.h"

namespace {

// Each press creates a new CircleDraw, so a switch to the ellipse doesn't last: the next press
// starts with a circle again. The tip and the help describe how CircleDraw treats Alt and Tab, and
// have to change with it.
const ProceduralTool kCircle({
    .id = fwCircleByCenterToolID,
    .name = "Circle or Ellipse",
    .tip = "Drag outward from the center. Tap Alt while dragging to switch between circle and ellipse; "
           "Alt+Shift-click converts a rectangle or an arc to an oval.",
    .row = ToolRow::circles,
    .place = 1,
    .icon = DrawCircleByDiaToolIcon,
    .properties = kToolKeepsShiftClicks,
    .capabilities = kControlsOfAShape,
    .press = DrawOrConvert<CircleDraw, DoConvertToOval>,
    .cursor = SetDrawOrConvertCursor,
    .help = {.purpose = "Draws circles and ellipses from their center.",
             .steps = {"Press at the center.", "Drag to the outline, or click there."},
             .keys = {"Tap Alt while dragging to switch between a circle and an ellipse. The ellipse fits a "
                      "frame with its corner at the pointer.",
                      "Press Tab to type the diameter, or the width and the height.",
                      "Alt+Shift-click a rectangle or an arc to convert it to an oval."}},
});

// The drag is the diameter here: from (0, 0) to (10, 0) it gives a circle around (5, 0) with the
// radius 5, where kCircle would give the radius 10 around (0, 0). Unlike CircleDraw,
// CircleDraw2Pts doesn't turn off ShiftConstrains.
const ProceduralTool kCircleOnObject({
    .id = fwCircleBy2PointsToolID,
    .name = "Circle on an Object",
    .tip = "Drag from one end of the diameter to the other. To make the circle touch an object, hold P when "
           "you press on it.",
    .row = ToolRow::circles,
    .place = 3,
    .icon = DrawCircleBy2PtsToolIcon,
    .properties = kToolKeepsShiftClicks,
    .capabilities = kControlsOfAShape,
    .press = DrawOrConvert<CircleDraw2Pts, DoConvertToOval>,
    .cursor = SetDrawOrConvertCursor,
    .help = {.purpose = "Draws a circle by its diameter, which can start on an object.",
             .steps = {"Press where the diameter starts.", "Drag to the other end, or click there."},
             .keys = {"Hold P when you press on an object to make the circle touch it, or T to cross a "
                      "circle at a right angle.",
                      "Shift constrains the angle. Press Tab to type the diameter."}},
});

// Place 5 of the same row belongs to the oval tool.
const ProceduralTool kCircleThroughPoints({
    .id = fwCircleBy3PointsToolID,
    .name = "Circle through Points",
    .tip = "Click [a point on the circle], [a second point] and [a third point]; press Tab to type the "
           "coordinates of a point.",
    .row = ToolRow::circles,
    .place = 4,
    .icon = DrawCircleBy3PtsToolIcon,
    .properties = kToolKeepsShiftClicks,
    .capabilities = kControlsOfAShape,
    .press = DrawOrConvert<CircleDraw3Pts, DoConvertToOval>,
    .cursor = SetDrawOrConvertCursor,
    .help = {.purpose = "Draws the circle through three points.",
             .steps = {"Click two points, or drag from one to the other.", "Click the third point."},
             .keys = {"Press Tab to type the coordinates of a point."}},
});

} // namespace
