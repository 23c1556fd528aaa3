// Carries the look of one object to others.

#include "TessagramPro/Icons/ToolIcon.h"
#include "TessagramPro/Settings/FirstValues.h"
#include "TessagramPro/Text/LentTextState.h"
#include "TessagramPro/Tools/Needle/NeedleDraw.h"

namespace {

NeedleChoiceRec gNeedleChoices;
NeedleResults gNeedleResults;
ToolModeRec gNeedleTMode;
TGTextStyleRecord gNeedleTextState;

const StoredSetting kChoices("NedleSets", gNeedleChoices);
const StoredSetting kResults("TheNeedleResults", gNeedleResults);
const StoredSetting kMode("NeedleTMode", gNeedleTMode, 1);
const StoredSetting kText("NeedleTextState", gNeedleTextState);
FirstValues gFirstFont("NeedleTextState", {AsNewTexts(gNeedleTextState)});

const Needle kNeedle{gNeedleChoices, gNeedleResults, gNeedleTMode};

void AddChoices(FWDialog& dialog)
{
    NeedleChoiceRec& set = dialog.Edit(gNeedleChoices);
    AddAttributeChoices(dialog, set);
    dialog.Checks({"mText", "Text:"},
                  {{"Font", &set.DoFont}, {"Font size", &set.DoFontSize}, {"Font style", &set.DoFontStyle}});
}

const ProceduralTool kTool({
    .id = fwNeedleToolID,
    .name = "Needle",
    .tip =
        "Click an object to give it the needle's look; Alt-click one to take up its look, Shift-click one to "
        "change all that look like it.",
    .row = ToolRow::needles,
    .place = 1,
    .icon = DrawNeedleIcon,
    .type = TGToolType::worksOnSelection,
    .properties = kToolKeepsShiftClicks,
    .capabilities = TGPickboardItem::kAllCapabilities,
    .needs = ToolNeeds::objectToChange,
    .mode = &gNeedleTMode,
    .press = [](TGPtr<TGDB> db, TGPoint) { return PressNeedle(db, kNeedle); },
    // The text bar shows and changes the letters that it carries.
    .activate = [](bool active) { LendTextState(active, gNeedleTextState); },
    .hover = [](TGPtr<TGDB> db, bool active) { HoverNeedle(db, active, kNeedle); },
    .cursor = SetNeedleToolCursor,
    .options =
        [](FWDialog& dialog) {
            AddChoices(dialog);
            AddGroupMode(dialog, gNeedleTMode);
        },
    .help = {.purpose = "Carries the look of one object to others.",
             .steps = {"Alt-click the object whose look you want.", "Click each object that shall look so.",
                       "Or press on empty paper, wait a moment, and draw a line across many."},
             .keys = {"Shift-click changes all objects that look like the one you click."}},
});

} // namespace
