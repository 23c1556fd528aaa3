/*
 * Defines four arc tools that differ mainly in the drawing class handed to DrawOrConvert. They
 * share the conversion function, the cursor, the properties and the capabilities, and their places
 * 1 to 4 are followed by the quarter ellipses at 5. The designated initializers must keep the
 * order in which ProceduralTool declares its fields.
 */
#include "TessagramPro/Icons/ToolIcon.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Tools/Arcs/ArcDraw.h"
#include "TessagramPro/Tools/Arcs/ArcThroughPoints.h"
#include "TessagramPro/Tools/Circles/CircleDraw.h"
#include "TessagramPro/Tools/Circles/RoundTools.h"

namespace {

// ArcDraw can go beyond a half circle because its ArcSetter remembers the direction of the
// pointer. The two Tab steps in the help match its two edit setups: length and angle for the line,
// then the arc.
const ProceduralTool kArc({
    .id = fwArcToolID,
    .name = "Arc, Sweep",
    .tip =
        "Click [the center], [the start], then [the end, or press Tab to type the angle or the length]. The "
        "arc follows the pointer around the center, even beyond a half circle; Shift constrains the angle.",
    .row = ToolRow::arcs,
    .place = 1,
    .icon = DrawArcByCenterToolIcon,
    .properties = kToolKeepsShiftClicks,
    .capabilities = kControlsOfALine,
    .press = DrawOrConvert<ArcDraw, DoConvertToArc>,
    .cursor = SetDrawOrConvertCursor,
    .help =
        {.purpose = "Draws an arc around a center, as far as the pointer moves around it.",
         .steps = {"Press at the center, and drag to the start of the arc.",
                   "Move around the center, and click at the end."},
         .keys = {"Shift constrains the angle.",
                  "Press Tab to type the radius and its angle, then the angle or the length of the arc."}},
});

// ArcDraw3Pts inherits its typing from CircleDraw3Pts, so Tab edits the second point in the first
// phase and the third point in the second. While the three points are on one line there is no arc,
// and just the guide lines are drawn.
const ProceduralTool kArcThroughPoints({
    .id = fwArcBy3PointsToolID,
    .name = "Arc through Points",
    .tip = "Click [the start], [a point on the arc] and [the end]; press Tab to type the coordinates of a "
           "point.",
    .row = ToolRow::arcs,
    .place = 2,
    .icon = DrawArcBy3PtsToolIcon,
    .properties = kToolKeepsShiftClicks,
    .capabilities = kControlsOfALine,
    .press = DrawOrConvert<ArcDraw3Pts, DoConvertToArc>,
    .cursor = SetDrawOrConvertCursor,
    .help = {.purpose = "Draws an arc through three points.",
             .steps = {"Click the start, then a point on the arc.", "Click the end."},
             .keys = {"Press Tab to type the coordinates of a point."}},
});

// Alt changes a different flag in each phase of ArcDrawByChord: mFromCentre while the button is
// held, mOnBisector once the chord is set. Without Alt, the chord starts at the first point and
// the arc peaks over its middle. Keep the tip and the help in step with those defaults.
const ProceduralTool kArcByHeight({
    .id = fwArcByChordToolID,
    .name = "Arc by Height",
    .tip = "Click [one end], [the other end], then [to set the height of the arc]. Alt while dragging draws "
           "the first line from its middle; after that, Alt makes the arc pass through the pointer.",
    .row = ToolRow::arcs,
    .place = 3,
    .icon = DrawArcByChordToolIcon,
    .properties = kToolKeepsShiftClicks,
    .capabilities = kControlsOfALine,
    .press = DrawOrConvert<ArcDrawByChord, DoConvertToArc>,
    .cursor = SetDrawOrConvertCursor,
    .help = {.purpose = "Draws an arch between two points.",
             .steps = {"Drag from one end to the other.", "Move the pointer to set the height, and click."},
             .keys = {"Tap Alt while dragging to start from the middle between the ends.",
                      "Tap Alt after that to make the arc pass through the pointer.",
                      "Press Tab to type the length and the angle, then the height."}},
});

// Unlike the other three, this tool takes its drawing class from the circle tools, and its help
// describes a single drag without a third point. It still converts with DoConvertToArc.
const ProceduralTool kHalfCircle({
    .id = fwSemicircleToolID,
    .name = "Half Circle",
    .tip = "Drag from one end to the other; Alt while dragging draws the other half. To make the arc touch "
           "an object, hold P when you press on it.",
    .row = ToolRow::arcs,
    .place = 4,
    .icon = DrawSemiCircleToolIcon,
    .properties = kToolKeepsShiftClicks,
    .capabilities = kControlsOfALine,
    .press = DrawOrConvert<SemiCircleDraw, DoConvertToArc>,
    .cursor = SetDrawOrConvertCursor,
    .help = {.purpose = "Draws a half circle by its diameter.",
             .steps = {"Press where it starts.", "Drag to the other end, or click there."},
             .keys = {"Tap Alt while dragging to draw the other half.",
                      "Hold P when you press on an object to make the arc touch it, or T to start at a right "
                      "angle to a circle.",
                      "Press Tab to type the diameter."}},
});

} // namespace
