/*
 * Defines two tools that draw a rectangle or an oval turned to the direction of its first side.
 * Each is a constant ProceduralTool, built during static initialization, that ties texts, an icon
 * and a place in a tool row to the functions that run the tool. A press goes through
 * DrawOrConvert, which is given a drawing class and a conversion function. The tracking of the
 * points is in RtRectDraw, and RtOvalDraw inherits it.
 */
#include "TessagramPro/Icons/ToolIcon.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Tools/Circles/RoundTools.h"
#include "TessagramPro/Tools/Rectangles/RtRectForms.h"

namespace {

// Alt works only while the button is held on the first side: RtRectDraw passes fromCentre to the
// loop in GetNewLineMouse, but not in GetNewLineMouse2 or GetNewRectMouse3.
const ProceduralTool kRotatedRectangle({
    .id = fwRotatedRectangleToolID,
    .name = "Rotated Rectangle, Center",
    .tip = "Click [one end of the first side], [the other end], then [the opposite corner]. Alt while "
           "dragging the first side draws from the center; Shift constrains the angle, then makes a square.",
    .row = ToolRow::rectangles,
    .place = 2,
    .icon = DrawRotatedRectIcon,
    .properties = kToolDrawsAreas | kToolKeepsShiftClicks,
    .capabilities = kControlsOfAShape,
    .press = DrawOrConvert<RtRectDraw, DoConvertToRect>,
    .cursor = SetDrawOrConvertCursor,
    .help = {.purpose = "Draws a rectangle at any angle, from a corner or from its center.",
             .steps = {"Drag along one side, or click both its ends.", "Click the opposite corner."},
             .keys = {"Tap Alt while dragging the side to start from the center of the rectangle.",
                      "Shift constrains the angle of the side, then makes a square.",
                      "Press Tab to type the angle, then the width and the height.",
                      "Alt+Shift-click an oval or a round rectangle to convert it to a rectangle."}},
});

// RtOvalDraw replaces only the kind of object and what the edit bar shows for it, so a change to
// the steps in RtRectDraw changes this tool as well.
const ProceduralTool kRotatedOval({
    .id = fwRotatedEllipseToolID,
    .name = "Rotated Oval, Center",
    .tip = "Click [one end of a side of the oval's frame], [the other end], then [the opposite corner]. Alt "
           "while dragging the first side draws from the center; Shift constrains the angle, then makes a "
           "circle.",
    .row = ToolRow::circles,
    .place = 6,
    .icon = DrawRtOvalIcon,
    .properties = kToolDrawsAreas | kToolKeepsShiftClicks,
    .capabilities = kControlsOfAShape,
    .press = DrawOrConvert<RtOvalDraw, DoConvertToOval>,
    .cursor = SetDrawOrConvertCursor,
    .help = {.purpose = "Draws an oval at any angle, in its frame or from its center.",
             .steps = {"Drag along one side of the frame, or click both its ends.",
                       "Click the opposite corner of the frame."},
             .keys = {"Tap Alt while dragging the side to start from the center of the oval.",
                      "Shift constrains the angle of the side, then makes a circle.",
                      "Press Tab to type the angle, then the width and the height.",
                      "Alt+Shift-click a rectangle or an arc to convert it to an oval."}},
});

} // namespace
