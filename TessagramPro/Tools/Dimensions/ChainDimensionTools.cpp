/*
 * Sets up three dimension tools that share one card and one mode: a single dimension, a chain
 * along one line, and a stack from one base point. A press goes through DrawOrConvertToDimLine,
 * which gets the drawing as a callback and so can convert a line instead. What differs between the
 * tools is the drawing class or its stacked flag, along with the texts, the image and the help.
 * The help pictures come from one function that builds real dimensions from a few positions along
 * an edge.
 */
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Tools/Dimensions/ChainDimensionDraw.h"
#include "TessagramPro/Tools/Dimensions/DimensionTools.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"

namespace {

// The drawing object is made inside the callback, so none exists unless drawing is really wanted.
// The two functions below work the same way.
bool DoPlaceExtDimLine(TGPtr<TGDB> db, TGPoint click)
{
    return DrawOrConvertToDimLine(db, [&] { return LeaderDimensionDraw(db).ToolDraw(click); });
}

bool DoPlaceChainDimLine(TGPtr<TGDB> db, TGPoint click)
{
    return DrawOrConvertToDimLine(db, [&] { return ChainDimensionDraw(db).ToolDraw(click); });
}

bool DoPlaceStackDimLine(TGPtr<TGDB> db, TGPoint click)
{
    // The second argument selects stacking: spans start at the first point, and each line lies
    // farther out than the one before.
    return DrawOrConvertToDimLine(db, [&] { return ChainDimensionDraw(db, true).ToolDraw(click); });
}

/// Draws the help picture: points along an edge with their dimensions, and the clicks.
void DrawMeasuredEdge(HelpPicture& picture, std::initializer_list<double> places, bool stacked)
{
    constexpr double kEdge = 160, kFirstLine = 100, kStep = 45;
    const std::vector<double> h(places);
    picture.Env().SetStdPenSize();
    picture.Env().DrawLine({h.front() - 30, kEdge}, {h.back() + 30, kEdge});
    TGPoint from(h.front(), kEdge), line(h.front(), kFirstLine);
    for (size_t index = 1; index < h.size(); ++index) {
        const TGPoint to(h[index], kEdge);
        // The direction (0, -1) puts the dimension lines above the edge.
        for (const TGObject& part :
             MakeDimensions(ActiveDrawingWindow(), gDimLineSet, SpanOf(from, to, line, {0, -1})))
            picture.Env().DrawObj(part);
        // A stack keeps the base point and raises the line; a chain keeps the line and moves on to
        // the point just measured. For 60, 200 and 380, the stack measures 60-200 and 60-380, and
        // the chain 60-200 and 200-380.
        stacked ? line.v -= kStep : from.h = to.h;
    }
    picture.Click({h[0], kEdge}, 1);
    picture.Click({h[1], kEdge}, 2);
    // The third click is straight above the second, on the first dimension line, in the same order
    // as the drawing class expects its points.
    picture.Click({h[1], kFirstLine}, 3);
    // Clicks 1 to 3 are used up, so the position with index 2 gets number 4.
    for (size_t index = 2; index < h.size(); ++index)
        picture.Click({h[index], kEdge}, int(index) + 2);
}

constexpr auto kKeepsToPoints =
    "Hold Shift at the third click for a horizontal or vertical dimension line; tap it to keep the change.";
constexpr auto kDragPoints = "To correct a point, drag it.";
constexpr auto kTypePlace =
    "Press Tab to type the distance to the second point, or the coordinates of a later point.";
constexpr auto kConvertLine = "Alt+Shift-click a line to convert it to a dimension.";

/// `different` has the fields in which the tools differ.
ToolCard CardOf(ToolCard different)
{
    different.row = ToolRow::dualDimensions;
    different.properties = kToolKeepsShiftClicks;
    different.look = LookLikeADimension;
    different.capabilities = kControlsOfALine;
    // The drawing classes hand this same object to PolygonDraw, so the mode on the card is the one
    // that drawing follows.
    different.mode = &gExtDimLnToolMode;
    different.activate = ActivateDimensionTool;
    different.style = &gDimLinStylToolNum;
    different.givesStyleBack = true;
    different.cursor = SetDimensionCursor;
    different.dock = DimensionDock;
    different.dialog = EditDimensionSettings;
    return different;
}

// One stored value is enough for the three tools, because CardOf gives them the same mode.
const StoredSetting kStoredMode("ExtDimLnTMode", gExtDimLnToolMode, 1);

const ProceduralTool kWitnessTool(CardOf({
    .id = TGUUID::Literal("d808f230-c9a4-405f-83c6-1798b5df71c7"),
    .name = "Dual Dimension, Witness",
    .tip = "Click [the first point to measure], [the second point], then [where the dimension goes; Shift "
           "makes it horizontal or vertical]. Alt+Shift-click converts a line to a dimension. Hold X to snap "
           "to intersections.",
    .place = 2,
    .image = ":/TessagramPro/Tools/DualDimensionWitness.svg",
    .press = DoPlaceExtDimLine,
    .help = {.purpose = "Measures between two points, with the dimension line beside them.",
             .picture =
                 [](HelpPicture& picture) {
                     // Two positions make one dimension and three clicks. The stacked flag has no
                     // effect here, since it only changes what comes after the first dimension.
                     DrawMeasuredEdge(picture, {110, 330}, false);
                 },
             .steps = {"Click the first point to measure.", "Click the second point.",
                       "Click where the dimension line goes."},
             .keys = {kKeepsToPoints, kTypePlace, kConvertLine}},
}));

const ProceduralTool kChainTool(CardOf({
    .id = TGUUID::Literal("76d28366-e0d2-4599-93bf-e43fc7f2bfb9"),
    .name = "Dual Dimension, Chain",
    .tip = "Click [the first point to measure], [the next point], [where the dimension goes; Shift makes it "
           "horizontal or vertical] and [each further point, and finish with Return]. Hold X to snap to "
           "intersections.",
    .place = 3,
    .image = ":/TessagramPro/Tools/DualDimensionChain.svg",
    .press = DoPlaceChainDimLine,
    .help = {.purpose = "Measures from point to point, along one dimension line.",
             .picture =
                 [](HelpPicture& picture) {
                     // Gives two dimensions on one line, 140 and 180 long in the picture, and a
                     // fourth click at 380.
                     DrawMeasuredEdge(picture, {60, 200, 380}, false);
                 },
             .steps = {"Click the first point.", "Click the next point.",
                       "Click where the dimension line goes.", "Click each further point.",
                       "Click the last point again to finish, or press Return."},
             .keys = {kKeepsToPoints, kDragPoints, kTypePlace, kConvertLine}},
}));

const ProceduralTool kStackTool(CardOf({
    .id = TGUUID::Literal("c593ae8e-82d7-49d2-ac08-8798debb7005"),
    .name = "Dual Dimension, Stack",
    .tip = "Click [the base point], [a second point], [where the first dimension goes; Shift makes it "
           "horizontal or vertical] and [each further point, and finish with Return]. Hold X to snap to "
           "intersections.",
    .place = 4,
    .image = ":/TessagramPro/Tools/StackDimension.svg",
    .press = DoPlaceStackDimLine,
    .help = {.purpose = "Measures several points from the same base point, with the dimension lines stacked.",
             .picture =
                 [](HelpPicture& picture) {
                     // Uses the positions of the chain's picture, so that the two can be compared:
                     // the second dimension now runs from 60 to 380, on a line of its own.
                     DrawMeasuredEdge(picture, {60, 200, 380}, true);
                 },
             .steps = {"Click the base point.", "Click the nearest point.",
                       "Click where the first dimension line goes.", "Click each further point.",
                       "Click the last point again to finish, or press Return."},
             .keys = {kKeepsToPoints, kDragPoints, kTypePlace, kConvertLine}},
}));

} // namespace
