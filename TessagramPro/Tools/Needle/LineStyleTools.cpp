// The named line styles as tools. Each is a needle that applies its style. The style consists of the
// attributes of the tool's palette item, so changing these changes the style.

#include "TessagramPro/Tools/Needle/LineStyleTools.h"

#include "TessagramPro/Dialogs/FWDialog.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Tools/Needle/NeedleDraw.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/Object/TGObject.h"

#include <cmath>
#include <numeric>

namespace {

// One mode for all line styles, so a change in the options of one style holds for the others too.
ToolModeRec gStyleTMode;
const StoredSetting kMode("StyleDoAllObjs", gStyleTMode, 1);
// Fonts and opacity are switched off for styles; the other choices keep the defaults of
// NeedleChoiceRec.
NeedleChoiceRec gChoices = [] {
    NeedleChoiceRec choices;
    choices.DoFont = choices.DoFontSize = choices.DoFontStyle = false;
    choices.DoPenAlpha = choices.DoFillAlpha = false;
    return choices;
}();
NeedleResults gResults;
// Holds references to the three records above, so a press sees the current mode without kStyle
// being rebuilt.
const Needle kStyle{gChoices, gResults, gStyleTMode, true};

/// Shortens dashes so that the icon shows the whole pattern. Longer patterns still look longer.
TGSharedResource<TGDashedLine> ShortDashes(const TGSharedResource<TGDashedLine>& dash, double width)
{
    if (!dash)
        return dash;
    std::vector<double> dashes = dash->Dashes();
    const double length = std::accumulate(dashes.begin(), dashes.end(), 0.0);
    constexpr double kLongest = 68;
    // In a frame 30 wide, a pattern 68 or longer is shown 18 long, and one of 4.25 is shown 2.25
    // long. The power below 1 shrinks short patterns less than long ones, so they stay readable
    // while the order of lengths is kept.
    const double shown = 0.6 * width * std::pow(std::min(1.0, length / kLongest), 0.75);
    // One factor for all dashes keeps their proportions, and the limit of 1 means that they are
    // never stretched. In a frame 60 wide, the pattern of 4.25 would come out as 4.5, so it keeps
    // its length.
    for (double& each : dashes)
        each *= std::min(1.0, shown / length);
    return TGSharedResource<TGDashedLine>(TGDashedLine(0, 0, dashes));
}

} // namespace

void DrawLineOfTool(TGPickboardItemRef* item, TGStrokeworks* env, TGTRect<short> place)
{
    const TGRect frame(place.left + 2, place.top, place.right - 2, place.bottom);
    // Exists only for this call and serves to draw the icon with the same code as real lines.
    TGObject line(TGObjectType::line);
    // Comes before SetDash, which replaces the full dash from these attributes with the shortened
    // one.
    line.SetAttributes((*item)->Attributes());
    line.SetLinePts({frame.left, frame.MidPt().v}, {frame.right, frame.MidPt().v});
    line.SetDash(ShortDashes(line.Dash(), frame.Width()));
    DrawItem(env, &line);
}

void AddLineStyleOptions(FWDialog& dialog)
{
    AddGroupMode(dialog, gStyleTMode);
// Expands each entry of the list into a statement that lets the dialog edit the attributes of that
// style. Only SLOT is used here. It is dereferenced, so each slot must hold its palette item
// before the options are built.
#define LINE_STYLE(SLOT, GIVE, TO_TOOL, FROM_TOOL) dialog.Edit(SLOT->Attributes());
#include "TessagramPro/LineStyles/LineStyles.inc"
#undef LINE_STYLE
    dialog.line({"mReset", "All styles:"}, [&] {
        dialog.button({"mInches", "Reset to Inches"}, [] { ResetStyleToolsAttributes(false); });
        dialog.button({"mMillimeters", "Reset to Millimeters"}, [] { ResetStyleToolsAttributes(true); });
    });
}

namespace {

// Goes up by one with each call of StyleTool, so the order of the entries in kStyles is their
// order in the row, starting at 1. An entry put in the middle moves all that follow. It must stay
// above kStyles, as both are initialised from top to bottom.
int gPlace = 0;

/// `use` says what the style is for.
template <LineStyleSlot& slot>
ToolCard StyleTool(const char* name, const char* use, const TGToolID& id)
{
    // Each slot makes its own instance of the template, with its own kID and kTip. Both are set by
    // the first call only, so two entries with the same slot would share the first one's ID and
    // tip.
    static const TGToolID kID = id; // procedures capture nothing
    // Static because the card receives a bare pointer to the text, which must stay valid after the
    // return. For Hairline, the text begins "For fine detail and hatching. Click an object to
    // apply this style".
    static const std::string kTip =
        use +
        std::string(" Click an object to apply this style to its pen and fill; Shift-click an object to "
                    "change all that look like it, Alt-click an object to change the style to its look.");
    // The lambdas reach `slot` as a template argument and kID as a static, so they need no
    // capture. The slot links the tool to its palette item: .start looks the item up by ID and
    // stores it there, and .look copies the attributes from the slot to the item it is given.
    return {
        .id = kID,
        .name = name,
        .tip = kTip.c_str(),
        .row = ToolRow::lineStyles,
        .place = ++gPlace,
        .icon = DrawLineOfTool,
        .type = TGToolType::worksOnSelection,
        .properties = kToolKeepsShiftClicks,
        .look =
            [](TGPickboardItem& item) {
                // With an empty slot, the item keeps the attributes it has.
                if (slot)
                    item.SetAttributes(slot->Attributes());
            },
        .capabilities = TGPickboardItem::kAllCapabilities,
        .needs = ToolNeeds::objectToChange,
        .start = [] { slot = TGPickboard::GetToolByToolID(kID); },
        .mode = &gStyleTMode,
        .press = [](TGPtr<TGDB> db, TGPoint) { return PressNeedle(db, kStyle); },
        .hover = [](TGPtr<TGDB> db, bool active) { HoverNeedle(db, active, kStyle); },
        .cursor = SetNeedleToolCursor,
        .options = AddLineStyleOptions,
        .help = {.purpose = use,
                 .steps = {"Click each object to apply the style.",
                           "For several, press beside them, pause, and drag across them."},
                 .keys = {"Alt-click an object to change the style to its look.",
                          "Shift-click an object to change all objects that look like it."}},
    };
}

// The ID ties an entry to its palette item, since .start finds the item by it; the template
// argument names the slot that then holds the item. Give a new style a slot and an ID of its own.
const ProceduralTool kStyles[] = {
    ProceduralTool(StyleTool<gNormalLineToolNum>("Normal Line", "For most lines.",
                                                 TGUUID::Literal("d7f20e07-ed42-42ed-84bb-895c608099f6"))),
    ProceduralTool(StyleTool<gPointStyleToolNum>("Point Style", "For points, with the finest pen.",
                                                 TGUUID::Literal("ee544eeb-36cb-4404-83ed-3511d7ec202a"))),
    ProceduralTool(StyleTool<gHairlineToolNum>("Hairline", "For fine detail and hatching.",
                                               TGUUID::Literal("793bfb39-a2ef-483a-8e04-33b7df28434d"))),
    ProceduralTool(StyleTool<gEdgelineToolNum>("Edge Line", "For thin edges inside a shape.",
                                               TGUUID::Literal("c1e3efac-f3f5-4a17-9ba8-b6150ada35d1"))),
    ProceduralTool(StyleTool<gOutlineToolNum>("Outline", "For the outline of a shape.",
                                              TGUUID::Literal("9092a4d9-4e4f-46d7-88e3-69b041747c23"))),
    ProceduralTool(StyleTool<gBorderLineToolNum>("Border Line", "For the border of a drawing.",
                                                 TGUUID::Literal("dbcf34d8-96a8-4ab3-989d-51ec6c90847f"))),
    ProceduralTool(StyleTool<gCenterLineToolNum>("Center Line", "For the axes of holes and round parts.",
                                                 TGUUID::Literal("ba9e5c47-afca-4560-936e-0b4f1fd8218a"))),
    ProceduralTool(StyleTool<gPhantomLinToolNum>("Phantom Line",
                                                 "For alternate positions and neighboring parts.",
                                                 TGUUID::Literal("f6a6c411-8327-475b-b277-6fead50db719"))),
    ProceduralTool(StyleTool<gHiddenLineToolNum>("Hidden Line", "For hidden edges.",
                                                 TGUUID::Literal("50c4d7db-9ffe-4fc4-b1fb-2337cb61c8ad"))),
    ProceduralTool(StyleTool<gLongDashToolNum>("Long Dashes",
                                               "For boundaries and long lines, in long dashes.",
                                               TGUUID::Literal("8c7d3846-2e52-411a-ab28-42b9d326e9c2"))),
    ProceduralTool(StyleTool<gDimLinStylToolNum>("Dimension Style",
                                                 "For dimension lines, with an arrow at each end.",
                                                 TGUUID::Literal("864f96bf-782a-4ae8-8384-a7f75bd2470b"))),
    ProceduralTool(StyleTool<gSectionLinToolNum>("Section Style", "For section lines, with heavy arrows.",
                                                 TGUUID::Literal("d563fe7e-f91d-4131-a220-bb921a9eb423"))),
    ProceduralTool(StyleTool<gLdrLnStyleToolNum>("Leader Style", "For leaders, with one arrow.",
                                                 TGUUID::Literal("99bdb051-1925-435a-ad95-2622a2d2d4bb"))),
    ProceduralTool(StyleTool<gTextBorderToolNum>("Text Border", "For the frame around text.",
                                                 TGUUID::Literal("5a6c4968-6a17-4220-9b36-27fc9530d168"))),
};

} // namespace
