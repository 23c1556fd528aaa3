#include "TessagramPro/Icons/ToolIcon.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Tools/Arcs/ArcDraw.h"
#include "TessagramPro/Tools/Arcs/ArcThroughPoints.h"
#include "TessagramPro/Tools/Circles/CircleDraw.h"
#include "TessagramPro/Tools/Circles/RoundTools.h"

namespace {

const ProceduralTool kArc({
    .id = fwArcToolID,
    .name = "Arc, Sweep",
    .tip = "Click [the center], [the start], then [the end, going round to it; more than half a turn is "
           "possible]. Tab types the angle or the length.",
    .row = ToolRow::arcs,
    .place = 1,
    .icon = DrawArcByCenterToolIcon,
    .properties = kToolKeepsShiftClicks,
    .capabilities = kControlsOfALine,
    .press = DrawOrConvert<ArcDraw, DoConvertToArc>,
    .cursor = SetDrawOrConvertCursor,
    .help = {.purpose = "Draws an arc about its center, as far round as the pointer goes.",
             .steps = {"Press at the center and drag to the start of the arc.",
                       "Move round the center, and click at the end."},
             .keys = {"Shift keeps to the allowed angles.",
                      "Tab: type the radius and its angle; then the arc's angle or its length."}},
});

const ProceduralTool kArcThroughPoints({
    .id = fwArcBy3PointsToolID,
    .name = "Arc through Points",
    .tip = "Click [the start], [a point on the way], and [the end]; Tab types each of them.",
    .row = ToolRow::arcs,
    .place = 2,
    .icon = DrawArcBy3PtsToolIcon,
    .properties = kToolKeepsShiftClicks,
    .capabilities = kControlsOfALine,
    .press = DrawOrConvert<ArcDraw3Pts, DoConvertToArc>,
    .cursor = SetDrawOrConvertCursor,
    .help = {.purpose = "Draws an arc through three points.",
             .steps = {"Click the start, and a point on the arc.", "Click the end."},
             .keys = {"Tab: type the coordinates of a point."}},
});

const ProceduralTool kArcByHeight({
    .id = fwArcByChordToolID,
    .name = "Arc by Height",
    .tip = "Click [one end], [the other end], then [at the height]. Alt in a drag draws the first line from "
           "its middle; afterwards it frees the third point.",
    .row = ToolRow::arcs,
    .place = 3,
    .icon = DrawArcByChordToolIcon,
    .properties = kToolKeepsShiftClicks,
    .capabilities = kControlsOfALine,
    .press = DrawOrConvert<ArcDrawByChord, DoConvertToArc>,
    .cursor = SetDrawOrConvertCursor,
    .help = {.purpose = "Draws an arch over a line between its ends.",
             .steps = {"Drag from one end to the other.", "Move to the height, and click."},
             .keys = {"Tap Alt while you drag: the press was the middle between the ends.",
                      "Tap Alt afterwards: the arc passes through the pointer.",
                      "Tab: type length and angle; then the height."}},
});

const ProceduralTool kHalfCircle({
    .id = fwSemicircleToolID,
    .name = "Half Circle",
    .tip =
        "Drag from end to end. Alt on the way changes the side; hold P or T at the press to start square or "
        "tangent to an object.",
    .row = ToolRow::arcs,
    .place = 4,
    .icon = DrawSemiCircleToolIcon,
    .properties = kToolKeepsShiftClicks,
    .capabilities = kControlsOfALine,
    .press = DrawOrConvert<SemiCircleDraw, DoConvertToArc>,
    .cursor = SetDrawOrConvertCursor,
    .help = {.purpose = "Draws half a circle on its diameter.",
             .steps = {"Press where it starts.", "Drag to its other end, or click there."},
             .keys = {"Tap Alt on the way to change its side.",
                      "Hold P at the press to start square to the object there, T to start tangent to it.",
                      "Tab: type the diameter."}},
});

} // namespace
