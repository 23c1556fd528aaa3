#include "TessagramPro/Icons/ToolIcon.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Tools/Arcs/ArcThroughPoints.h"
#include "TessagramPro/Tools/Circles/CircleDraw.h"
#include "TessagramPro/Tools/Circles/RoundTools.h"

namespace {

const ProceduralTool kCircle({
    .id = fwCircleByCenterToolID,
    .name = "Circle or Ellipse",
    .tip =
        "Drag from the center outwards. Alt on the way changes to an ellipse and back; a click with Alt and "
        "Shift turns a rectangle or arc into one.",
    .row = ToolRow::circles,
    .place = 1,
    .icon = DrawCircleByDiaToolIcon,
    .properties = kToolKeepsShiftClicks,
    .capabilities = kControlsOfAShape,
    .press = DrawOrConvert<CircleDraw, DoConvertToOval>,
    .cursor = SetDrawOrConvertCursor,
    .help = {.purpose = "Draws circles and ellipses from their center.",
             .steps = {"Press at the center.", "Drag to the outline, or click there."},
             .keys = {"Tap Alt on the way: an ellipse through the corner of its frame, and back.",
                      "Tab: type the diameter, or width and height.",
                      "Click a rectangle or an arc with Alt and Shift to turn it into an oval."}},
});

const ProceduralTool kCircleOnObject({
    .id = fwCircleBy2PointsToolID,
    .name = "Circle on an Object",
    .tip = "Drag a diameter. Hold P or T at the press: it starts square or tangent to the object there.",
    .row = ToolRow::circles,
    .place = 3,
    .icon = DrawCircleBy2PtsToolIcon,
    .properties = kToolKeepsShiftClicks,
    .capabilities = kControlsOfAShape,
    .press = DrawOrConvert<CircleDraw2Pts, DoConvertToOval>,
    .cursor = SetDrawOrConvertCursor,
    .help = {.purpose = "Draws a circle by its diameter, which can stand on an object.",
             .steps = {"Press where the diameter starts.", "Drag to its other end, or click there."},
             .keys = {"Hold P at the press to start square to the object there, T to start tangent to it.",
                      "Shift keeps the diameter to the allowed angles; Tab: type it."}},
});

const ProceduralTool kCircleThroughPoints({
    .id = fwCircleBy3PointsToolID,
    .name = "Circle through Points",
    .tip = "Click [a point of the circle], [a second one] and [a third one]; Tab types each of them.",
    .row = ToolRow::circles,
    .place = 4,
    .icon = DrawCircleBy3PtsToolIcon,
    .properties = kToolKeepsShiftClicks,
    .capabilities = kControlsOfAShape,
    .press = DrawOrConvert<CircleDraw3Pts, DoConvertToOval>,
    .cursor = SetDrawOrConvertCursor,
    .help = {.purpose = "Draws the circle through three points.",
             .steps = {"Click two points, or drag from one to the other.", "Click the third."},
             .keys = {"Tab: type the coordinates of a point."}},
});

} // namespace
