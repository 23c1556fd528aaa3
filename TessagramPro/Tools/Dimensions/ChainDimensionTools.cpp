#include "TessagramPro/Icons/DimIcon.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Tools/Dimensions/ChainDimensionDraw.h"
#include "TessagramPro/Tools/Dimensions/DimensionTools.h"

namespace {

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
    return DrawOrConvertToDimLine(db, [&] { return ChainDimensionDraw(db, true).ToolDraw(click); });
}

constexpr auto kKeepsToPoints =
    "Hold Shift at the third click for a level or upright dimension line; tap it to have that by itself.";
constexpr auto kDragPoints = "Drag a point that is set to correct it.";
constexpr auto kTypePlace =
    "Press Tab to type the distance of the second point, or the place of a later one.";
constexpr auto kConvertLine = "Click a line with Alt and Shift to turn it into a dimension.";

/// `different` has what tells the tool from its neighbours.
ToolCard CardOf(ToolCard different)
{
    different.row = ToolRow::dualDimensions;
    different.properties = kToolKeepsShiftClicks;
    different.look = LookLikeADimension;
    different.capabilities = kControlsOfALine;
    different.mode = &gExtDimLnToolMode;
    different.activate = ActivateDimensionTool;
    different.cursor = SetDimensionCursor;
    different.dock = DimensionDock;
    different.dialog = EditDimensionSettings;
    return different;
}

const StoredSetting kStoredMode("ExtDimLnTMode", gExtDimLnToolMode, 1);

const ProceduralTool kWitnessTool(CardOf({
    .id = TGUUID::Literal("d808f230-c9a4-405f-83c6-1798b5df71c7"),
    .name = "Dual Dimension, Witness",
    .tip = "Click the two points to measure, then where the dimension goes. Shift keeps it level or upright; "
           "Alt and Shift turn a line into a dimension.",
    .place = 2,
    .icon = DrawLdrDimLineIcon,
    .press = DoPlaceExtDimLine,
    .help = {.purpose = "Measures between two points, with the dimension line beside them.",
             .steps = {"Click the first point to measure.", "Click the second one.",
                       "Click where the dimension line runs."},
             .keys = {kKeepsToPoints, kTypePlace, kConvertLine}},
}));

const ProceduralTool kChainTool(CardOf({
    .id = TGUUID::Literal("76d28366-e0d2-4599-93bf-e43fc7f2bfb9"),
    .name = "Dual Dimension, Chain",
    .tip =
        "Click two points, then the place of the line, then all further points; click the last one again to "
        "end. Shift keeps the line level or upright.",
    .place = 3,
    .icon = DrawChainDimLineIcon,
    .press = DoPlaceChainDimLine,
    .help = {.purpose = "Measures from point to point, all along one line.",
             .steps = {"Click the first two points.", "Click where the dimension line runs.",
                       "Click each further point.", "Click the last one again, or press Return."},
             .keys = {kKeepsToPoints, kDragPoints, kTypePlace, kConvertLine}},
}));

const ProceduralTool kStackTool(CardOf({
    .id = TGUUID::Literal("c593ae8e-82d7-49d2-ac08-8798debb7005"),
    .name = "Dual Dimension, Stack",
    .tip = "Click the base and a point, then the place of the first line, then all further points; click the "
           "last one again to end. Shift keeps the lines level or upright.",
    .place = 4,
    .image = ":/TessagramPro/Tools/StackDimension.svg",
    .press = DoPlaceStackDimLine,
    .help = {.purpose = "Measures every point from the same base, one dimension line above the other.",
             .steps = {"Click the base, then the nearest point.",
                       "Click where the first dimension line runs.", "Click each further point.",
                       "Click the last one again, or press Return."},
             .keys = {kKeepsToPoints, kDragPoints, kTypePlace, kConvertLine}},
}));

} // namespace
