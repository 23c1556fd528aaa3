/*
 * Arranges copies of the selected objects along a spiral that the user draws with the pointer. A
 * press builds a SwirlDraw, which inherits the drawing of the spiral and adds the copies: first as
 * ghosts while the pointer moves, then as stored objects. Both steps ask Info() for a new
 * SwirlInfo made from the same settings, points and seed, so the preview and the result agree on
 * the positions. The dialog edits the same gSwirlSet that the drawing reads.
 */
#include "BMUtilities/SystemExtensions.h"
#include "TessagramPro/Feedback/SelectionGhosts.h"
#include "TessagramPro/Icons/ToolIcon.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Operations/ObjectFilters.h"
#include "TessagramPro/Operations/TransformSelection.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/SelectionTools.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Tools/Freehand/SpiralDraw.h"
#include "TessagramPro/Tools/Freehand/SwirlInfo.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

// Defined before kStored, which refers to it, because objects in one file are initialized in the
// order of their definitions.
aSwirlRec gSwirlSet;
const StoredSetting kStored("Swirl", gSwirlSet);

/// Returns the object whose size sets the distance of touching copies: the first one that is selected.
TGObject SeedOf(TGPtr<TGDB> db)
{
    // Without a selected, unlocked object in the requested layers, the seed is an empty object.
    TGObjectIterator selected(db, false, SelectedUnlockedObjects, RequestedLayers);
    return selected.Next() ? selected.Object()->Copy() : TGObject();
}

class SwirlDraw : public SpiralDraw
{
public:
    // The number of turns in the settings is only the start value for the spiral. The seed is
    // copied once here, so the distance of touching copies rests on the same object for the whole
    // drag.
    explicit SwirlDraw(TGPtr<TGDB> db)
        : SpiralDraw(db, gSwirlSet.NbrWinds), mGhosts(db, SelectedUnlockedObjects), mSeed(SeedOf(db))
    {
    }

private:
    // Built anew for each use, since the points and the total angle follow the pointer. SwirlInfo
    // keeps its own copy of the settings.
    SwirlInfo Info() const { return {mDB, gSwirlSet, mOuter, mCentre, mTotalAngle, mSeed}; }
    CopyChange Change(const SwirlInfo& info) const
    {
        // If copies are placed behind their original, the last one is at the very back.
        const long last = gSwirlSet.BringForward ? 0 : info.Count() + 1;
        // With 30 copies and BringForward off, `last` is 31, so copy 1 gets position 30 and copy
        // 30 gets position 1. With it on, `last` is 0 and the absolute value leaves each number as
        // it is. The lambda holds `info` by value but also uses this object, which must outlive
        // it.
        return [this, info, last](TGObject& copy, long number) {
            info.SwirlAnObj(mDB, copy, std::abs(last - number));
        };
    }
    void DrawOurSpiral(TGStrokeworks* env) override
    {
        const SwirlInfo info = Info();
        // The ghosts take their numbers unreversed, because both directions cover the same
        // positions. Placement() describes a copy that rotates and also scales, so whole shapes
        // fit it only if both settings are on; otherwise just the centres do.
        if (info.Count() > 0)
            mGhosts.Draw(
                env, info.Count(),
                [this, info](TGObject& copy, long number) { info.SwirlAnObj(mDB, copy, number); },
                [info](long number) { return info.Placement(number); },
                gSwirlSet.RotateItems && gSwirlSet.ScaleItems ? SelectionGhosts::Fits::shapes
                                                              : SelectionGhosts::Fits::centres);
    }
    bool PlaceOurSpiral() override
    {
        // A spiral without room for a single copy beeps and returns false before anything is
        // copied.
        const SwirlInfo info = Info();
        if (info.Count() < 1) {
            BMU::TGSysBeep();
            return false;
        }
        // BringForward decides both the order here and the numbering in Change(), so the two must
        // be changed together.
        return CopySelection(mDB, SelectedUnlockedObjects, info.Count(), Change(info),
                             gSwirlSet.BringForward ? CopyOrder::behind : CopyOrder::before);
    }

    SelectionGhosts mGhosts;
    const TGObject mSeed;
};

bool DoSwirlTool(TGPtr<TGDB> db, TGPoint click)
{
    // The SwirlDraw is made when the lambda runs, not when it is defined, so its seed and ghosts
    // come from the selection at that moment.
    const auto draw = [=] { return SwirlDraw(db).ToolDraw(click); };
    return PressWithSelectionTool(db, {.plain = draw, .withOption = draw});
}

void ShowOptions(FWDialog& dialog)
{
    aSwirlRec& set = dialog.Edit(gSwirlSet);
    // Makes a condition for each mode. The conditions refer to the record that dialog.Edit()
    // returned, not to a local copy, so they follow each change of the mode.
    const auto isMode = [&set](SwirlMode mode) { return [&set, mode] { return set.TheMode == mode; }; };
    const auto isAboveZero = [](double value) { return value > 0; };
    const auto scales = [&set] { return set.ScaleItems; };
    dialog.choice({"mModePopUp", "Copies:"},
                  {{"At a fixed angle", int(SwirlMode::byAngle)},
                   {"A set number", int(SwirlMode::byNumber)},
                   {"Side by side", int(SwirlMode::touching)}},
                  set.TheMode);
    dialog.Opening({"mAngleText", "Angle:"}, set.RepeatAngle)
        .Accepts(isAboveZero)
        .EnabledWhen(isMode(SwirlMode::byAngle));
    dialog.Whole({"mNumberText", "Number:"}, set.NbrDistributes, 1).EnabledWhen(isMode(SwirlMode::byNumber));
    dialog.Real({"mSpacingText", "Spacing in widths:"}, set.DistSpacing)
        .Accepts(isAboveZero)
        .EnabledWhen(isMode(SwirlMode::touching));
    AskForTurnsAndInnerRadius(dialog, set.NbrWinds, set.TrueInnerRadius);
    dialog.radio({"mFormBtns", "Turns:"}, {{"Evenly spaced", false}, {"Closer toward the center", true}},
                 set.IsLogthic);
    dialog.check({"mRotateBtn", "Rotate the copies"}, set.RotateItems);
    dialog.check({"mScaleBtn", "Shrink the copies"}, set.ScaleItems);
    dialog.check({"mPenBtn", "Make their lines thinner"}, set.ScalePenSize).EnabledWhen(scales);
    // The check box and the color well share a line, so that one condition enables both: colors
    // fade with the scale of a copy, and without scaling there is nothing to follow.
    dialog
        .line({"mBlendLine", {}},
              [&] {
                  dialog.check({"mBlendBtn", "Fade their colors to"}, set.BlendColors);
                  dialog.colorWell(
                      "mBlendColorBox", [&set] { return FernColor(set.TheBlendColor).GetNSColor(); },
                      [&set](const Platform::Color& color) { set.TheBlendColor = FernColor(color).RGB(); });
              })
        .EnabledWhen(scales);
    dialog.check({"mForwardBtn", "Place each copy in front of the previous copy"}, set.BringForward);
}

const ProceduralTool kSwirlTool({
    .id = fwSwirlToolID,
    .name = "Swirl",
    .tip = "[Select an ornament, and click the center of the swirl]. [Click the ornament]. [Move around the "
           "center, once for each turn, and click].",
    .row = ToolRow::symbols,
    .place = 6,
    .icon = DrawSwirlIcon,
    .type = TGToolType::worksOnSelection,
    .properties = kToolKeepsShiftClicks,
    .needs = ToolNeeds::selection,
    .press = DoSwirlTool,
    .cursor = [] { SetSelectionToolCursor(Fernworks::smallPlusCsr()); },
    .options = ShowOptions,
    .help = {.purpose = "Arranges copies of an ornament in a spiral.",
             .steps = {"Select the ornament.", "Press at the center of the swirl, and drag to the ornament.",
                       "Move the pointer around the center. Each time around adds or removes a turn.",
                       "Click when it looks right."},
             .keys = {"Press Tab to type the distance to the outer end, then the number of turns.",
                      "In the options, choose how many copies there are, how close they get to the center, "
                      "and whether they rotate, shrink and fade."}},
});

} // namespace
