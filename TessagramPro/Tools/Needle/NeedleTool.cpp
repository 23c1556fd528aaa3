// Copies the look of one object to others.

#include "TessagramPro/Icons/ToolIcon.h"
#include "TessagramPro/Settings/FirstValues.h"
#include "TessagramPro/Text/LentTextState.h"
#include "TessagramPro/Tools/Needle/NeedleDraw.h"

namespace {

// These come before the settings and the needle that are built on them, since the variables of a
// file are initialized in the order of their definitions.
NeedleChoiceRec gNeedleChoices;
NeedleResults gNeedleResults;
ToolModeRec gNeedleTMode;
TGTextStyleRecord gNeedleTextState;

// Stored choices are looked up by this exact text, so it has to stay as it is spelled.
const StoredSetting kChoices("NedleSets", gNeedleChoices);
const StoredSetting kResults("TheNeedleResults", gNeedleResults);
const StoredSetting kMode("NeedleTMode", gNeedleTMode, 1);
const StoredSetting kText("NeedleTextState", gNeedleTextState);
// Uses the same key as kText, so both must change together.
FirstValues gFirstFont("NeedleTextState", {AsNewTexts(gNeedleTextState)});

const Needle kNeedle{gNeedleChoices, gNeedleResults, gNeedleTMode};

void AddChoices(FWDialog& dialog)
{
    // Has to be a reference: the checks below get the addresses of its fields, and those of a
    // local copy would be gone after this function.
    NeedleChoiceRec& set = dialog.Edit(gNeedleChoices);
    AddAttributeChoices(dialog, set);
    dialog.Checks({"mText", "Text:"},
                  {{"Font", &set.DoFont}, {"Font size", &set.DoFontSize}, {"Font style", &set.DoFontStyle}});
}

// The callbacks capture nothing and reach their data through the variables above. Designated
// initializers must keep the order in which the fields are declared, so a new entry can't go just
// anywhere.
const ProceduralTool kTool({
    .id = fwNeedleToolID,
    .name = "Needle",
    .tip = "Alt-click an object to pick up its look, then click another to apply it, or Shift-click another "
           "to change all objects that look like it.",
    .row = ToolRow::needles,
    .place = 1,
    .icon = DrawNeedleIcon,
    .type = TGToolType::worksOnSelection,
    .properties = kToolKeepsShiftClicks,
    .capabilities = TGPickboardItem::kAllCapabilities,
    .needs = ToolNeeds::objectToChange,
    .mode = &gNeedleTMode,
    .press = [](TGPtr<TGDB> db, TGPoint) { return PressNeedle(db, kNeedle); },
    // The text bar shows and changes the text style that the needle applies.
    .activate = [](bool active) { LendTextState(active, gNeedleTextState); },
    .hover = [](TGPtr<TGDB> db, bool active) { HoverNeedle(db, active, kNeedle); },
    .cursor = SetNeedleToolCursor,
    .options =
        [](FWDialog& dialog) {
            // The choices and the group mode are separate records with separate keys, so each part
            // of the dialog gets its own.
            AddChoices(dialog);
            AddGroupMode(dialog, gNeedleTMode);
        },
    .help = {.purpose = "Copies the look of one object to others.",
             .steps = {"Alt-click an object to pick up its look.", "Click each object to change.",
                       "For several, press beside them, pause, and drag across them."},
             .keys = {"Shift-click an object to change all objects that look like it."}},
});

} // namespace
