/*
 * Moves clicked, framed or crossed objects to one target layer, the current one or one chosen by
 * name. A Target works out that layer from the settings. CatchDraw runs the gesture and calls back
 * into it: Show previews what would move, and Gather moves it. A click and a frame both end in
 * Gather, so they follow the same rules.
 */
#include "Kitextras/RGBColor.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/TipsSpec.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Operations/RemoveObjects.h"
#include "TessagramPro/Operations/SmartLayer.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Tools/Strokes/CatchDraw.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DualDimensions.h"
#include "Tessagramdb/Object/TGObject.h"

namespace {

// Edited by the options dialog, stored through kStored and read at each press and preview.
struct aTornadoSet : SettingsRecord<aTornadoSet>
{
    // Passed to CatchDraw as byLine: true catches objects by a line across them, false by a frame
    // around them.
    bool FingerTornado = false;
    aSmartLayer Layer;

    void Keys(SettingKeys& key)
    {
        key("FingerTornado", FingerTornado);
        Layer.Keys(key);
    }
} gTornadoSet;
const StoredSetting kStored("TornadoSet", gTornadoSet);

/// The layer to which objects are moved.
class Target
{
public:
    // Starts with the current layer, which stays the target unless the settings ask for a named
    // one.
    explicit Target(TGPtr<TGDB> db) : mDB(db), mList(db->CurrentList()), mLayer(int(db->CurrentLayerIndex()))
    {
        if (gTornadoSet.Layer.UseSmartLayer)
            GetLayerListName(db, gTornadoSet.Layer.OurLayerName, mList, mLayer);
    }

    bool Has(const TGObjectSpec& object) const { return object.List() == mList; }
    // Takes the list by value, since it erases from its own copy and leaves the caller's list
    // intact.
    CaughtObjects StraysOf(CaughtObjects objects) const
    {
        std::erase_if(objects, [this](const TGObjectSpec& object) { return Has(object); });
        return objects;
    }
    // Returns true only if objects were moved.
    bool Gather(const CaughtObjects& objects) const;
    void Show(TGStrokeworks* env, const CaughtObjects& objects, TGPoint pointer) const;

private:
    TGPtr<TGDB> mDB;
    // The list and the index stand for the same layer and must change together: objects are moved
    // to the list, while the index gives the lock, the color and the name.
    TGObjectList mList;
    int mLayer;
};

bool Target::Gather(const CaughtObjects& objects) const
{
    // The other halves are added after the filter, so only objects that really have to move bring
    // theirs along. Of three caught objects with two on the target already, one is left to move.
    const CaughtObjects strays = WithOtherHalves(StraysOf(objects));
    // The sounds tell the two cases apart in which nothing moves: nothing was caught, or all of it
    // is on the target already.
    if (objects.empty())
        PlayMissedPickSnd();
    else if (strays.empty())
        PlayIsOkaySnd();
    // Asked before anything changes, so a refusal leaves the selection and the objects as they
    // were.
    if (strays.empty() || !mDB->UnlockLayerOrModifyPermissionGranted(mDB->GetLayer(mLayer)))
        return false;

    mDB->UnselectAll();
    RGBColor color;
    // If this is false, color holds nothing to use, and the objects keep their pen colors.
    const bool hasColor = UseLayerColor(mDB, mLayer, color);
    MoveToList(mDB, strays, mList, [&](TGObject& object) {
        if (hasColor)
            SetObjectPenColor(color, object);
    });
    // A layer chosen by name need not be the one in view, so the user is told if the objects can't
    // be seen there. The remark of the press is passed along, too, so that both are said.
    if (gTornadoSet.Layer.UseSmartLayer)
        SayEachUntilNextPress({RemarkOfLastPress(), WhyNotSeenOnLayer(mDB, gTornadoSet.Layer.OurLayerName)});
    PlayTapSnd();
    return true;
}

void Target::Show(TGStrokeworks* env, const CaughtObjects& objects, TGPoint pointer) const
{
    // Objects on the target already get no highlight. If there are no others, the tip is left out
    // as well.
    const CaughtObjects strays = StraysOf(objects);
    if (strays.empty())
        return;
    ShowCaught(mDB, env, strays);
    // Names the target layer beside the pointer, so the user sees where the objects will go before
    // releasing.
    TipsSpec tip(mDB->GetLayer(mLayer)->Name(), pointer, kCreamTips);
    tip.SetPlace(TipsSpec::kRightOfPoint, TipsSpec::kAbovePoint);
    tip.DrawTipsWindow(env, true);
}

/// Picks objects on all unlocked layers, not only on the current one.
bool PickTornadoObjS(TGPtr<TGDB> db, TGPoint where, TGObjectSpec& found)
{
    // The pick fills in the object that the second test looks at, so the order matters. An object
    // that is hidden or locked counts as no hit.
    return PickInfoBase(db).PickAllObjS(where, found) && AllVisUnlockedNonRefObjs(&*found);
}

bool DrawTornadoTool(TGPtr<TGDB> db, TGPoint)
{
    // Made once for each press, so the target stays the same through the whole gesture. The
    // callbacks refer to it, which works because ToolDraw finishes before this function returns.
    const Target target(db);
    const TGPoint click = db->UnsnappedPt();
    return CatchDraw(db, {
                             .pick = [=](TGPoint where,
                                         TGObjectSpec& found) { return PickTornadoObjS(db, where, found); },
                             .click = [&](const TGObjectSpec& object) { return target.Gather({object}); },
                             .layers = VisibleLayers,
                             .show = [&](TGStrokeworks* env, const CaughtObjects& objects,
                                         TGPoint pointer) { target.Show(env, objects, pointer); },
                             .act = [&](const CaughtObjects& objects) { return target.Gather(objects); },
                             .byLine = gTornadoSet.FingerTornado,
                             .optionDrawsPolygon = true,
                             .cursor = Fernworks::tornado,
                         })
        .ToolDraw(click);
}

const ProceduralTool kTornadoTool({
    .id = fwTornadoToolID,
    .name = "Tornado",
    .tip = "Click an object to move it to the current layer. For several, press beside them, pause, and drag "
           "a frame around them (Alt: draw an outline).",
    .row = ToolRow::clearAway,
    .place = 2,
    .image = ":/TessagramPro/Tools/Tornado.svg",
    .type = TGToolType::worksOnSelection,
    .needs = ToolNeeds::objectToChange,
    .press = DrawTornadoTool,
    .preview =
        [](TGPtr<TGDB> db, TGStrokeworks* env) {
            // Nothing is held between calls: the object and the target are found anew, so the
            // preview follows a change of layer or options.
            const TGPoint pointer = db->UnsnappedPt();
            // Adds the other halves, as Gather does, so the preview shows all that a click would
            // move.
            if (TGObjectSpec object; PickTornadoObjS(db, pointer, object))
                Target(db).Show(env, WithOtherHalves({object}), pointer);
        },
    .cursor = [] { SetToolCursor(Fernworks::tornado()); },
    .keepsDoubleClicks = true, // two quick clicks move two objects
    .options =
        [](FWDialog& dialog) {
            aTornadoSet& set = dialog.Edit(gTornadoSet);
            AddCatchRow(dialog, set.FingerTornado);
            // The two buttons set one flag: false for the current layer, true for the named one.
            dialog.radio({"mLayerBtns", "Move to:"},
                         {{"The current layer", false}, {"The layer with this name", true}},
                         set.Layer.UseSmartLayer);
            // The name matters only with the second button, so the field is disabled otherwise.
            dialog.TextLine({"mLayerNameText", "Name:"}, set.Layer.OurLayerName).EnabledWhen([&set] {
                return set.Layer.UseSmartLayer;
            });
        },
    .help = {.purpose = "Moves objects from other layers to one layer.",
             .steps = {"Click an object on another layer to move it to the current layer.",
                       "For several, press beside them, pause, and drag a frame around them."},
             .keys = {"Hold Alt while you pause to draw an outline around them.",
                      "In the options, choose another layer, or choose to drag a line across objects instead "
                      "of a frame around them.",
                      "Locked objects, and objects on locked layers, stay where they are."}},
});

} // namespace
