/*
 * Asks the user to click an object, then gives its look, font and layer to the current tool as far
 * as the settings allow. DoMatchJob may show the dialog first; MatchStuff then runs an ObjectPick,
 * whose result goes to GiveLookToTool and AdoptLayer. The picking loop highlights what lies under
 * the pointer until a click, Escape or a change of tool ends it. While an ObjectPick exists,
 * gIsPicking is true and CanMatch keeps both menu commands disabled. The table kChoices links the
 * attribute flags to their settings keys and serves saving, testing and switching them together.
 */
#include "TessagramProTools/Match/Match.h"

#include "TessagramPro/Dialogs/FWDialog.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/FernBuffer.h"
#include "TessagramPro/Feedback/TickleJob.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ScopeSavers.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolLoop.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Tools/Needle/NeedleDraw.h"
#include "TessagramProTools/MenuCommand.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/TGPickboard.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGObject.h"

#include <QScopedValueRollback>

MatchChoiceRec gMatchSetting;

namespace {

const StoredSetting kStored("MatchSetting", gMatchSetting);

using Choice = bool NeedleChoiceRec::*;
using C = NeedleChoiceRec;

// A flag without a row here would not be stored, would not count in CanMatchAttributes and would
// not follow the All and None buttons. The strings are the stored keys, so a changed string no
// longer finds its old value.
const struct
{
    const char* key;
    Choice choice;
} kChoices[] = {
    {"DoPenSize", &C::DoPenSize},         {"DoPenColor", &C::DoPenColor},
    {"DoPenAlpha", &C::DoPenAlpha},       {"DoPenPattern", &C::DoPenPattern},
    {"DoDashPattern", &C::DoDashPattern}, {"DoFillColor", &C::DoFillColor},
    {"DoFillAlpha", &C::DoFillAlpha},     {"DoHatch", &C::DoHatch},
    {"DoFillPattern", &C::DoFillPattern}, {"DoArrows", &C::DoArrows},
};

/// True while the user is asked to click an object. The command is disabled then: it would ask for another
/// click.
bool gIsPicking = false;

// The object is a copy, so its look can be read after the pick has ended.
struct Picked
{
    TGObject object;
    TGObject group;                      ///< empty if the object is in no group
    std::optional<TGObjectSpec> onLayer; ///< the object, or its outermost group, on a layer
};

// Made for one click. It remembers the tool at construction, so that Run can notice a change, and
// mIsPicking gives gIsPicking its former value back on destruction, however Run ends.
class ObjectPick
{
public:
    explicit ObjectPick(TGPtr<TGDB> db) : mDB(db), mTool(CurrentTool()), mPick(db), mBuffer(db), mLoop(db) {}

    std::optional<Picked> Run();

private:
    void Show();
    std::optional<Picked> TakeAt(TGPoint click);

    TGPtr<TGDB> mDB;
    const TGPickboardItemRef mTool;
    PickInfoRec mPick;
    FernBuffer mBuffer;
    ToolLoop mLoop;
    TGPoint mPointer;
    // Empty until the first call of Show, so that call draws even if the pointer has not moved.
    std::optional<TGPoint> mShown;
    const SnapSetter mNoSnaps{false, false};
    const QScopedValueRollback<bool> mIsPicking{gIsPicking, true};
};

void ObjectPick::Show()
{
    // Picking and drawing are repeated only after the pointer has moved.
    if (mShown == mPointer)
        return;
    mShown = mPointer;
    mBuffer.Show([this](TGStrokeworks* env) {
        if (mPick.PickAllObjDeep(mPointer))
            DrawObj(mDB, env, mPick.TheObjS(), kHiliteFillDraw);
    });
}

/// Choosing another tool cancels the command.
std::optional<Picked> ObjectPick::Run()
{
    // The eyedropper stands for taking attributes; the other cursor appears if just the layer can
    // be taken.
    const QCursor cursor =
        gMatchSetting.CanMatchAttributes() ? Fernworks::eyedropper() : Fernworks::pickleFork();
    CleanUpGTickleBuffer();
    while (!mLoop.Escaped() && CurrentTool() == mTool) {
        mLoop.SimpleScroll();
        Platform::SetCursor(cursor);
        mLoop.NewTGMouseQuick(mPointer);
        // Tested right after waiting for the mouse, before the drawing is used again for picking
        // or highlighting.
        if (!mDB)
            return {};
        if (!mLoop.MouseUp() && !mLoop.Escaped())
            return TakeAt(mLoop.LastUnsnappedPt());
        Show();
        if (!mLoop.MouseDown())
            return {};
    }
    return {};
}

// Picks twice at the same point: deep inside groups for the look, and at the top level for the
// layer. For a line inside a group, object is the line and onLayer is the group.
std::optional<Picked> ObjectPick::TakeAt(TGPoint click)
{
    if (!mPick.PickAllObjDeep(click)) {
        PlayMissedPickSnd();
        // A missed click ends the command too, so it is used up here as well.
        DelayTillMouseUp(0);
        return {};
    }
    Picked picked{mPick.TheObjS()->Copy(), mPick.InGroup() ? mPick.GrpObjSToObj() : TGObject(), {}};
    if (TGObjectSpec object; PickInfoBase(mDB).PickAllObjS(click, object))
        picked.onLayer = object;
    // If just the layer is taken, this shows which object decides it. The highlight is drawn
    // before the wait below, so it is visible while the button is held.
    if (!gMatchSetting.CanMatchAttributes() && picked.onLayer)
        mBuffer.Show([&](TGStrokeworks* env) { DrawObj(mDB, env, *picked.onLayer, kHiliteDraw); });
    // The current tool must not receive this click.
    DelayTillMouseUp(0);
    return picked;
}

/// The values of attributes that the object's type doesn't have.
TGAttributeRec PlainLook(TGAttributeRec attributes)
{
    // What is not set here keeps the value that the caller passed in.
    attributes.SetPenColor(kBlackColor());
    attributes.SetFillColor(kBlackColor());
    attributes.SetPenPattern(kBlackPat());
    attributes.SetFillPattern(kNonePat());
    attributes.SetGradient({});
    attributes.SetPenAlpha(1);
    attributes.SetFillAlpha(1);
    attributes.SetPenSize(1);
    attributes.SetHatch({});
    attributes.SetDash({});
    attributes.SetArrowAtStart(false);
    attributes.SetArrowAtEnd(false);
    return attributes;
}

/// Returns the style with the font of the object, or of the dimension or plug-in's object that contains it.
std::optional<TGTextStyleRecord> WithFontOf(const Picked& picked, const TGTextStyleRecord& style)
{
    // Tries the clicked object itself before the members of its group. The style passed in is the
    // starting point that TakeFrom changes.
    NeedleLook look{.text = style};
    if (look.TakeFrom(picked.object) && look.results.HasFont)
        return look.text;
    // An object in an ordinary group gets no font from its neighbors.
    if (picked.group.ObjectType() != TGObjectType::xtnlGrp && !DimensionOrLeaderGrp(picked.group))
        return {};
    const TGObjectList members = picked.group.GroupList();
    // Goes from the last member to the first. With three members the index is 2, 1, 0; an empty
    // list ends at once, before the unsigned index could wrap around.
    for (size_t index = members.size(); index-- > 0;)
        if (look.TakeFrom(members[index]) && look.results.HasFont)
            return look.text;
    return {};
}

// Starts from plain values, not from the tool's own, so that an attribute missing in the object is
// taken as plain instead of staying as it was.
void GiveLookToTool(TGPtr<TGDB> db, const Picked& picked)
{
    const TGPickboardItemRef item = CurrentTool();
    NeedleLook look;
    look.attributes = PlainLook(item->Attributes());
    // Leaves before anything is changed, so an object without a usable look leaves the tool and
    // the text style alone.
    if (!look.TakeFrom(picked.object))
        return;
    DoCursorsAndSipSound();
    // Reads the tool's attributes afresh, because look started from plain ones. If DoFillColor is
    // the one flag set, the fill color is copied and the pen size stays the tool's own.
    TGAttributeRec taken = item->Attributes();
    CopyAttributes(gMatchSetting.attributes, look.attributes, taken);
    item->TakeLook(taken);
    SetCurrentAttributesForTool(db, item, true);
    // The font goes to this text tool, whichever tool is current.
    const TGPickboardItemRef textTool = TGPickboard::GetToolByToolID(advancedTextToolID);
    if (const auto style = WithFontOf(picked, GetToolTextAttributes(db, textTool)))
        SetToolTextAttributes(db, textTool, *style);
}

void AdoptLayer(TGPtr<TGDB> db, const TGObjectSpec& object)
{
    // Has no value until FindMatchingLayer succeeds, so it must not be read before that test.
    unsigned long layer;
    if (!db->FindMatchingLayer(object.List(), layer))
        return;
    const bool isCurrent = layer == db->CurrentLayerIndex();
    // With attributes to match, GiveLookToTool gives the feedback, and a second sound would be too
    // much.
    if (!gMatchSetting.CanMatchAttributes())
        isCurrent ? PlayIsOkaySnd() : PlayPickSound();
    if (!isCurrent)
        db->ChangeCurrentLayer(layer);
}

void MatchStuff(TGPtr<TGDB> db)
{
    // The ObjectPick is a temporary that is destroyed at the end of this statement, so its picking
    // state is gone before the look and layer are applied.
    const std::optional<Picked> picked = ObjectPick(db).Run();
    if (!picked)
        return;
    if (gMatchSetting.CanMatchAttributes())
        GiveLookToTool(db, *picked);
    if (gMatchSetting.DoLayer && picked->onLayer)
        AdoptLayer(db, *picked->onLayer);
}

bool RunMatchDialog(TGPtr<TGDB> db)
{
    FWDialog dialog(db, u"Match"_qs);
    MatchChoiceRec& set = dialog.Edit(gMatchSetting);
    dialog.label({"mTakesLabel", "The current tool picks up:"});
    dialog.check({"mLayerBtn", "Layer"}, set.DoLayer);
    AddAttributeChoices(dialog, set.attributes);
    dialog.line({"mAll", {}}, [&] {
        // All and None switch the attributes and leave the layer check as it is.
        dialog.button({"mAllAttributesBtn", "All"}, [&set] { set.SetAllAttributes(true); });
        dialog.button({"mNoAttributesBtn", "None"}, [&set] { set.SetAllAttributes(false); });
    });
    return dialog.RunDialog();
}

const MenuCommand kMatch({
    .place = 4,
    .title = "Match",
    .run = [](TGPtr<TGDB> db) { DoMatchJob(false, db); },
    .isOfUse = CanMatch,
});
const MenuCommand kMatchWithOptions({
    .place = 5,
    .title = "Match…",
    .run = [](TGPtr<TGDB> db) { DoMatchJob(true, db); },
    .isOfUse = CanMatch,
});

} // namespace

void MatchChoiceRec::Keys(SettingKeys& key)
{
    key("DoLayer", DoLayer);
    for (const auto& each : kChoices)
        key(QString::fromLatin1(each.key), attributes.*each.choice);
}

// The layer doesn't count: with DoLayer alone the result is false, which selects the layer-only
// cursor, highlight and sounds.
bool MatchChoiceRec::CanMatchAttributes() const
{
    return std::ranges::any_of(kChoices, [this](const auto& each) { return attributes.*each.choice; });
}

void MatchChoiceRec::SetAllAttributes(bool on)
{
    for (const auto& each : kChoices)
        attributes.*each.choice = on;
}

bool CanMatch(TGPtr<TGDB>)
{
    // The test for a current tool must precede the call on it. A tool without capabilities is
    // refused.
    return !gIsPicking && CurrentTool() && CurrentTool()->Capabilities() != 0;
}

void DoMatchJob(bool withDialog, TGPtr<TGDB> db)
{
    if (withDialog && !RunMatchDialog(db))
        return;
    // If everything is switched off, the user isn't asked for a click that would have no effect.
    if (gMatchSetting.DoLayer || gMatchSetting.CanMatchAttributes())
        MatchStuff(db);
}
