/*
 * Registers the tool that makes clicked or crossed objects look drawn by hand. DoPlaceSquiggle
 * hands the gesture to CatchDraw, whose callbacks pick objects, show them and finally act on them.
 * Clicks and drags both end in PlaceSquiggles and differ in the isMeant test, which decides which
 * parts of a group become strokes. The mode, shared by the tests and the preview, selects whole
 * groups or single parts. CurrentN carries the wobble from one press to the next.
 */
#include "BMUtilities/SystemExtensions.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Geometry/LineAgainstObjects.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Operations/ReplaceObjects.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Tools/Freehand/SquiggleObjects.h"
#include "TessagramPro/Tools/Needle/NeedleDraw.h"
#include "TessagramPro/Tools/Strokes/CatchDraw.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DualDimensions.h"

namespace {

/// In mode 1, the tool works on whole groups, in mode 0 on single members.
ToolModeRec gSquiggleTMode;
const StoredSetting kStored("SquiggleSet", gSquiggleSet);
const StoredSetting kStoredMode("SquiggleTMode", gSquiggleTMode, 1);

/// Where the wobble continues at the next press.
long CurrentN = 0;

// Accepts a group as soon as one member at any depth can be redrawn, since SquiggleObject keeps
// the others as copies.
bool CanSquigglePart(const TGObject& object)
{
    return CanSquiggle(object) ||
           (HasMembers(object) && std::ranges::any_of(object.GroupList(), CanSquigglePart));
}

bool PickObjForSquiggle(TGPtr<TGDB> db, TGPoint where, TGObjectSpec& found)
{
    TGObjectSpec picked;
    if (!PickOneObjS(db, where, picked) || IsReferenceObjS(picked))
        return false;
    found = HalfSeenAt(where, picked);
    return true;
}

using IsMeant = std::function<bool(const TGObject& part)>;

// Makes one replacement for each object, so a shape with several strokes comes back as a group,
// unlike with the menu command. Objects in which nothing changes are left out of the list.
bool PlaceSquiggles(TGPtr<TGDB> db, const CaughtObjects& objects, const IsMeant& isMeant)
{
    Squiggle squiggle(gSquiggleSet);
    squiggle.SetCurN(CurrentN);
    std::vector<Successors> strokes;
    for (const TGObjectSpec& object : objects)
        if (const TGObject stroke = SquiggleObject(*object, squiggle, isMeant); stroke.NotEmptyObject())
            strokes.push_back({object, {stroke}});
    const bool placed = ReplaceObjects(db, std::move(strokes));
    // Saved even if nothing was placed. Without this, the next press would repeat the same wobble.
    CurrentN = squiggle.CurN();
    if (placed)
        PlaySquiggleSnd();
    return placed;
}

bool SquiggleClicked(TGPtr<TGDB> db, TGPoint where, const TGObjectSpec& object)
{
    if (!ToolMayChange(object) || !CanSquigglePart(object)) {
        BMU::TGSysBeep();
        return false;
    }
    // In mode 1, each part of the group is meant.
    if (gSquiggleTMode.TheMode() != 0)
        return PlaceSquiggles(db, {object}, [](const TGObject&) { return true; });
    const TGObject* const part = PartUnder(db, where, object);
    if (!part)
        PlayMissedPickSpecialSnd();
    // The part is recognized by its address. This works because SquiggleObject passes the members
    // of the original group to the test by reference. Copying them before the test would make it
    // fail for each part.
    return part && PlaceSquiggles(db, {object}, [part](const TGObject& each) { return &each == part; });
}

bool DoPlaceSquiggle(TGPtr<TGDB> db, TGPoint)
{
    // The unsnapped point is used instead of the given click, so that picking and crossing follow
    // the actual pointer and not a snapped position.
    const TGPoint press = db->UnsnappedPt();
    // The callbacks capture by value, so each has its own copy of what it uses. The shared pointer
    // lets `show` move the end of the line and isCrossed read the same point later. A plain
    // TGPoint would stay at the press, and the line would have no length.
    const auto end = std::make_shared<TGPoint>(press);
    // In mode 0, a caught group changes just in the parts that the line from the press to the last
    // shown pointer position crosses. In mode 1, being caught is enough.
    const IsMeant isCrossed = [=](const TGObject& part) {
        return gSquiggleTMode.TheMode() != 0 || LineCrossesObj(press, *end, part);
    };
    return CatchDraw(
               db,
               {
                   .pick = [=](TGPoint where,
                               TGObjectSpec& found) { return PickObjForSquiggle(db, where, found); },
                   .click = [=](const TGObjectSpec& object) { return SquiggleClicked(db, press, object); },
                   .show =
                       [=](TGStrokeworks* env, const CaughtObjects& objects, TGPoint pointer) {
                           *end = pointer;
                           ShowCaught(db, env, objects);
                       },
                   .act =
                       [=](const CaughtObjects& objects) { return PlaceSquiggles(db, objects, isCrossed); },
                   .byLine = true,
               })
        .ToolDraw(press);
}

// Makes the same checks as SquiggleClicked, so that nothing is highlighted where a click would
// only beep.
void ShowMeant(TGPtr<TGDB> db, TGStrokeworks* env)
{
    TGObjectSpec object;
    if (!PickObjForSquiggle(db, db->UnsnappedPt(), object) || !ToolMayChange(object) ||
        !CanSquigglePart(object))
        return;
    if (gSquiggleTMode.TheMode() != 0)
        ShowCaught(db, env, {object});
    else if (const TGObject* const part = PartUnder(db, db->UnsnappedPt(), object))
        DrawObj(db, env, *part, kHiliteFillDraw);
}

const ProceduralTool kSquiggleTool({
    .id = kSquiggleToolID,
    .name = "Squiggle",
    .tip = "Click an object to make it look drawn by hand. For several, press beside them, pause, and drag "
           "across them. Tap Shift to switch between whole groups and single parts.",
    .row = ToolRow::needles,
    .place = 4,
    .image = ":/TessagramPro/Tools/Squiggle.svg",
    .type = TGToolType::worksOnSelection,
    .needs = ToolNeeds::objectToChange,
    .mode = &gSquiggleTMode,
    .press = DoPlaceSquiggle,
    .preview = ShowMeant,
    .cursor = [] { SetToolCursor(Fernworks::squiggle()); },
    .keepsDoubleClicks = true, // two quick clicks are for two objects
    .options =
        [](FWDialog& dialog) {
            aSquiggleRec& set = dialog.Edit(gSquiggleSet);
            // The numbers are the enum's values, which PastTheEnds also uses as its index.
            dialog.choice({"mEndsPopUp", "Extend past ends:"},
                          {{"Not at all", int(SquiggleEnds::none)},
                           {"A little", int(SquiggleEnds::aLittle)},
                           {"Far", int(SquiggleEnds::far)}},
                          set.SqgExt);
            dialog.Real({"mWobbleText", "Wobble:"}, set.MulFact);
            // The limit is the one that Keys gives for the stored value: 0.1 is accepted, 0.05 is
            // not.
            dialog.Real({"mStepText", "Wobble spacing (pt):"}, set.Step).Accepts([](double step) {
                return step >= aSquiggleRec::kLeastStep;
            });
            dialog.Whole({"mSimplifyText", "Smoothing passes:"}, set.Simplify, 0, 10);
            dialog.check({"mBlobsBtn", "Ink blots at the ends"}, set.DoBlobs);
            AddGroupMode(dialog, gSquiggleTMode);
        },
    .help =
        {.purpose = "Makes lines and shapes look drawn by hand.",
         .steps = {"Click an object to make its lines wobble.",
                   "For several, press beside them, pause, and drag across them."},
         .keys = {"Tap Shift to switch between whole groups and the part under the pointer.",
                  "In the options, choose how much the lines wobble, and how far they extend past corners.",
                  "To change the whole selection, choose Object ▸ Polygon ▸ Squiggle."}},
});

} // namespace
