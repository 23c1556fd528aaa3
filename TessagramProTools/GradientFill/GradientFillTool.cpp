// Edits the stops of a gradient in the drawing, and gives other objects the tool's gradient.

#include "TessagramPro/Dialogs/FavoriteRows.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/TickleJob.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Operations/GradientEditing.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Operations/TransformSelection.h"
#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Settings/FavoriteList.h"
#include "TessagramPro/Tools/Needle/NeedleLook.h"
#include "TessagramPro/Typing/FernEdit.h"
#include "TessagramPro/Typing/ReadOuts.h"
#include "TessagramProTools/GradientFill/GradientDialogView.h"
#include "TessagramProTools/GradientFill/GradientEditorLook.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Lists/TGIterators.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

namespace {

// The gradient that the tool gives to other objects. AdoptFrom() replaces it, and the options edit
// it; the gradient of an object in the drawing is edited apart from it.
TGGradientData gGradient;
// The index of the selected stop, shared by hovering, dragging and the options. It isn't tied to
// one gradient, so it has to go through CheckSelectedColorPt() when another gradient comes into
// use.
short gSelectedColorPt = 0;
const StoredSetting kStored("Gradient", gGradient);

TGSharedResource<TGGradient> Shared(const TGGradientData& gradient)
{
    return TGSharedResource<TGGradient>(TGGradient(gradient));
}

GradientEditInfo InfoFor(TGPtr<TGDB> db, const TGObject& object, const TGGradientData& gradient)
{
    return {gradient, object, db->Zoom()};
}

/// A new user would otherwise start with a gradient that is all white.
void StartWithAColor()
{
    const TGSharedResource<TGGradient> preferred = TGUserDefaults::DefaultGradient();
    // Replaces the gradient only while it still equals a newly made one, so a different one that
    // was stored or picked up stays.
    if (preferred && SameGradient(gGradient, {}))
        gGradient = preferred->GetGradientData();
}

/// Finds the object to edit, and keeps it until the pointer leaves its editor. Checks the object each time,
/// since a command may have changed it.
class GradientFillPicker
{
public:
    // Keeps the current object while the pointer is within its editor's bounds, even where another
    // object lies beneath; the chart can reach outside the object and could not be used there
    // otherwise. Info() reads the object, so IsKept() has to be tested first. Returns false if
    // there is no object under the pointer that has a gradient and may be edited.
    bool PickObjectForGradientEdit(TGPtr<TGDB> db, TGPoint pointer)
    {
        if (IsKept(db) && Info().Bounds().Contains(pointer))
            return true;
        mDB = db;
        mIsPicked =
            PickUnlockedObjS(db, pointer, mObject) && GradientRelevant(*mObject) && mObject->Gradient();
        if (mIsPicked) {
            // The ID lets IsKept() notice when the spec has come to refer to another object.
            mID = mObject->UUID();
            CheckSelectedColorPt(Gradient(), gSelectedColorPt);
        }
        return mIsPicked;
    }
    void Reset() { mIsPicked = false; }

    const TGObjectSpec& Object() const { return mObject; }
    // Needs a successful PickObjectForGradientEdit() first, as do Info() and the hot spot methods:
    // the object and its gradient are read without a check. The reference is into the object's
    // gradient, so don't hold it across a change.
    const TGGradientData& Gradient() const { return mObject->Gradient()->GetGradientData(); }
    GradientEditInfo Info() const { return InfoFor(mDB, *mObject, Gradient()); }
    /// There is only a hot spot if it would change something.
    bool InHotSpot(TGPoint pointer) const
    {
        const GradientEditInfo info = Info();
        return HasHotSpot() && LineLength(pointer, info.HotSpot()) <= info.HotSpotRadius();
    }
    bool HasHotSpot() const { return !SameGradient(Gradient(), gGradient); }

private:
    // Goes from the cheap tests that protect the later ones to the search for the layer: the
    // database is checked before it is used, and the spec before the object behind it is read.
    bool IsKept(TGPtr<TGDB> db) const
    {
        return mIsPicked && mDB && mDB == db && mObject.Valid() && !mObject->Deleted() &&
               mObject->Visible() && mObject->UUID() == mID && mObject->Gradient() &&
               ToolMayChange(*mObject) && IsOnRequestedLayer();
    }
    bool IsOnRequestedLayer() const
    {
        unsigned long layer = 0;
        return mDB->FindMatchingLayer(mObject.List(), layer) &&
               RequestedLayers(mDB, mDB->GetLayer(layer), mDB->CurrentLayerIndex());
    }

    TGPtr<TGDB> mDB;
    TGObjectSpec mObject;
    TGUUID mID;
    bool mIsPicked = false;
};
GradientFillPicker gPicker;

// Giving an object the tool's gradient

NeedleLook GradientNeedle()
{
    NeedleLook needle;
    needle.choices = {};
    for (bool NeedleChoiceRec::*const choice :
         {&NeedleChoiceRec::DoPenSize, &NeedleChoiceRec::DoPenColor, &NeedleChoiceRec::DoPenPattern,
          &NeedleChoiceRec::DoDashPattern, &NeedleChoiceRec::DoFillColor, &NeedleChoiceRec::DoHatch,
          &NeedleChoiceRec::DoArrows, &NeedleChoiceRec::DoPenAlpha, &NeedleChoiceRec::DoFillAlpha})
        needle.choices.*choice = false;
    needle.attributes.SetFillPattern(kBlackPat());
    needle.attributes.SetGradient(Shared(gGradient));
    return needle;
}

/// Changes the part of the object that is under the point.
bool Inject(TGPtr<TGDB> db, TGPoint where, TGObject& object)
{
    // The part is recognized by its address, so it has to be looked up in the very object that is
    // changed. A part found in a copy would match nothing in the original, which is why InjectAt()
    // calls Inject() again for the real object after its trial.
    const TGObject* const part = PartUnder(db, where, object);
    return part && GradientRelevant(*part) &&
           ApplyToParts(GradientNeedle(), object, [part](const TGObject& each) { return &each == part; });
}

bool InjectAt(TGPtr<TGDB> db, TGPoint where)
{
    TGObjectSpec object;
    if (!PickUnlockedObjS(db, where, object))
        return MissedPick(db, where);
    // Tries the change on a copy first, so that ChangeObjects() isn't called when nothing under
    // the point can take the gradient.
    if (TGObject trial = object->Copy(); !Inject(db, where, trial)) {
        PlayMissedPickSnd();
        return true;
    }
    ChangeObjects(db, {object}, [&](TGObject& changed, size_t) { Inject(db, where, changed); });
    PlayNeedleSnd();
    // Ends the hold on the object that was being edited, so that the next hover or press picks by
    // what is under the pointer.
    gPicker.Reset();
    return true;
}

bool AdoptFrom(TGPtr<TGDB> db, TGPoint where)
{
    PickInfoRec pick(db);
    if (!pick.PickAllObjDeep(where) || !GradientRelevant(pick.TheObjS()) || !pick.TheObjS()->Gradient()) {
        PlayMissedPickSnd();
        return true;
    }
    gGradient = pick.TheObjS()->Gradient()->GetGradientData();
    DoCursorsAndSipSound();
    return true;
}

// Editing in the drawing

class GradientFillDraw : public BaseTool
{
public:
    // Works on copies: the drag changes mGradient and mObject shows it, while the object in the
    // drawing stays as it is until the end of ToolDraw(). The object must have a gradient, which
    // the picker has made sure of. mGradient is taken from mObject, so it has to be declared after
    // it.
    GradientFillDraw(TGPtr<TGDB> db, const TGObjectSpec& object)
        : BaseTool(db), mSpec(object), mObject(object->Copy()),
          mGradient(mObject.Gradient()->GetGradientData()), mEdit(db)
    {
    }

    bool ToolDraw(TGPoint click) override;

private:
    void Show(const GradientDrag& drag);

    const TGObjectSpec mSpec;
    TGObject mObject;
    TGGradientData mGradient;
    FernEdit mEdit;
    TGPoint mPointer;
};

bool GradientFillDraw::ToolDraw(TGPoint click)
{
    mPointer = click;
    // The layout is passed as a function, so that the drag can ask for a new one when the gradient
    // it edits is rotated.
    GradientDrag drag(
        mGradient, gSelectedColorPt,
        [this](const TGGradientData& gradient) { return InfoFor(mDB, mObject, gradient); }, click);
    if (!drag.IsOnPart()) {
        PlayMissedPickSnd();
        return false;
    }
    mEdit.SetUpAngle(GetTessagramProLocalizedCStr255(u"Edit - Angle"_qs));
    double releaseTime = mPressTime;
    Typing typing = Typing::none;
    do {
        mLoop.SimpleScroll();
        Show(drag);
        if (drag.Tracking() == ColorPtTracking::rotate)
            ShowAnglePts(mPressTime, mEdit, drag.Info().Line().p1, drag.Info().Line().p2);
        TGPoint snapped;
        mLoop.NewTGMouse(snapped);
        // Leaving here discards the edit, since only the copies were changed so far. mDB is tested
        // before the code below uses it again.
        if (mLoop.Escaped() || !mDB)
            return false;
        // The snapped point is ignored, so that stops and sliders follow the pointer smoothly
        // instead of jumping from one snap point to the next.
        mPointer = mLoop.LastUnsnappedPt();
        double angle = drag.Info().LineAngle();
        typing = TypeOnTab([&] { return mEdit.EditAngle(angle); });
        // A typed angle takes the place of the pointer's move for this round. Otherwise the drag
        // moves only once the press has lasted longer than a quick click, so that a slight shake
        // while clicking a stop to select it doesn't move it.
        if (typing == Typing::accepted)
            SetGradientDirection(mGradient, angle, drag.Info().Rect().Size());
        else if (!QuickClick(mPressTime, mLoop.LastEventTime()))
            drag.MoveTo(mPointer);
        mObject.SetGradient(Shared(mGradient));
    } while (mLoop.MouseDown(releaseTime));
    if (mLoop.Escaped() || typing == Typing::cancelled || !mDB)
        return false;
    if (typing != Typing::accepted) // a typed angle doesn't change the stops
        drag.Finish();
    mWorking = false;
    // A press that only selects a stop ends with an equal gradient, and then the drawing isn't
    // touched.
    if (!SameGradient(mGradient, mSpec->Gradient()->GetGradientData()))
        ChangeObjects(mDB, {mSpec},
                      [this](TGObject& object, size_t) { object.SetGradient(Shared(mGradient)); });
    return true;
}

void GradientFillDraw::Show(const GradientDrag& drag)
{
    mBuffer.Show([&](TGStrokeworks* env) {
        DrawObj(mDB, env, mObject, kStrongDraw);
        DrawGradientBounds(env, drag.Info());
        DrawGradientEditor(env, drag.Info(), mGradient,
                           {.db = mDB,
                            .selected = gSelectedColorPt,
                            .pointer = mPointer,
                            .tracking = drag.Tracking(),
                            .newPlace = drag.NewPlace(),
                            .isDragged = true});
    });
}

bool DoGradientFillTool(TGPtr<TGDB> db, TGPoint)
{
    const TGPoint click = db->UnsnappedPt();
    const ModKeys keys = GetModKeys();
    if (keys == kOptionOnly)
        return AdoptFrom(db, click);
    if (keys != kNoModKeys && keys != kCommandOnly)
        return false;
    // A press gives the tool's gradient either when there is no gradient to edit here or when it
    // is in the hot spot. The test of the spot comes second because it reads the picked object.
    if (!gPicker.PickObjectForGradientEdit(db, click) || gPicker.InHotSpot(click))
        return InjectAt(db, click);
    return GradientFillDraw(db, gPicker.Object()).ToolDraw(click);
}

// Hovering

void ShowInjected(TGPtr<TGDB> db, TGStrokeworks* env, TGPoint pointer)
{
    TGObjectSpec object;
    if (!PickUnlockedObjS(db, pointer, object))
        return;
    // Uses Inject() on a copy, as InjectAt() does for its trial, so what is shown is what a press
    // would give.
    if (TGObject changed = object->Copy(); Inject(db, pointer, changed))
        DrawObj(db, env, changed, kStrongDraw);
}

// For the keys that DoGradientFillTool() accepts, this takes the same decisions in the same order.
// A change to them there has to be made here and in SetGradientFillToolCursor() too, or the
// preview promises something else than the press does.
void Preview(TGPtr<TGDB> db, TGStrokeworks* env)
{
    const TGPoint pointer = db->UnsnappedPt();
    if (GetModKeys() == kOptionOnly) {
        PickInfoRec pick(db);
        if (pick.PickAllObjDeep(pointer) && GradientRelevant(pick.TheObjS()) && pick.TheObjS()->Gradient())
            DrawObj(db, env, pick.TheObjS(), kHiliteFillDraw);
        return;
    }
    if (!gPicker.PickObjectForGradientEdit(db, pointer) || gPicker.InHotSpot(pointer))
        return ShowInjected(db, env, pointer);
    const GradientEditInfo info = gPicker.Info();
    DrawGradientBounds(env, info);
    DrawGradientEditor(env, info, gPicker.Gradient(),
                       {.db = db, .selected = gSelectedColorPt, .pointer = pointer});
    if (gPicker.HasHotSpot())
        DrawGradientHotSpot(env, info, pointer);
}

void SetGradientFillToolCursor()
{
    const ModKeys keys = GetModKeys();
    if (keys != kNoModKeys && keys != kCommandOnly)
        return keys == kOptionOnly ? Platform::SetCursor(Fernworks::eyedropper())
                                   : SetBasicDrawingToolCursor();
    const TGPtr<TGDB> db = ActiveDrawingWindow();
    const TGPoint pointer = db->UnsnappedPt();
    if (!gPicker.PickObjectForGradientEdit(db, pointer) || gPicker.InHotSpot(pointer))
        return Platform::SetCursor(Fernworks::needle());
    Platform::SetCursor(CursorOver(gPicker.Info().HitTest(gPicker.Gradient(), pointer)));
}

// The options

class GradientSetups : public FavoriteList<TGGradientData>
{
public:
    GradientSetups()
        : FavoriteList(QLatin1StringView("org.tessagram.FavoriteGradients.plist"),
                       QLatin1StringView("Gradient"))
    {
    }

    long Matching() const
    {
        return Find([](const TGGradientData& gradient) { return SameGradient(gradient, gGradient); });
    }
    std::vector<ToolDock::Row> Buttons() const;
};

std::vector<ToolDock::Row> GradientSetups::Buttons() const
{
    constexpr double kWidth = 26;
    std::vector<ToolDock::Row> rows;
    for (long index = 0; index < Count(); ++index) {
        // The gradient is captured by value, because the row is painted later, when the loop is
        // over and the list may have changed.
        const auto paint = [gradient = GetSetup(index)](FernQuartzEnv env, const QRectF& rect,
                                                        const QTransform* transform, bool) {
            TGObject swatch(TGObjectType::rect);
            swatch.SetDataRect(TGRect((transform ? transform->mapRect(rect) : rect).adjusted(2, 2, -2, -2)));
            swatch.SetFillPattern(kBlackPat());
            swatch.SetGradient(Shared(gradient));
            env.DrawObj(swatch);
        };
        rows.push_back(ToolDock::Painted(kWidth, paint, {}));
    }
    return rows;
}

void RunOptions(TGPtr<TGDB> db)
{
    GradientSetups favorites;
    favorites.ReadIn();
    FWDialog dialog(db, TGPickboard::GetToolByToolID(fwGradientFillToolID)->ToolDisplayName());
    TGGradientData& gradient = dialog.Edit(gGradient);
    CheckSelectedColorPt(gradient, gSelectedColorPt);
    auto* const view = new GradientFillView(gradient, gSelectedColorPt, [&dialog] { dialog.Act([] {}); });
    dialog.Sample(view);
    dialog.segments(
        {"mGradientTypeBtn", "Kind:"}, {{"Linear", kLinearGradient}, {"Radial", kRadialGradient}},
        [&gradient] { return int(gradient.Type()); },
        [&gradient](int type) { gradient.SetType(KGradientType(type)); });
    dialog.Angle({"mAngle", "Angle:"}, {[view] { return view->Info().LineAngle(); },
                                        [&gradient, view](double angle) {
                                            SetGradientDirection(gradient, angle, view->Info().Rect().Size());
                                        }});
    dialog.colorWell(
        {"mColorBox", "Stop color:"},
        [&gradient] {
            // Reads gSelectedColorPt at each call, so the well follows the stop selected in the
            // view.
            FernColor color;
            GetGradientColor(gradient, gSelectedColorPt, color);
            return color.GetNSColor();
        },
        [&gradient](const Platform::Color& color) { SetGradientColor(gradient, color, gSelectedColorPt); });
    AddFavoriteRows(dialog, {.buttons = [&favorites] { return favorites.Buttons(); },
                             .choose =
                                 [&](long index) {
                                     gradient = favorites.GetSetup(index);
                                     // The chosen gradient may have fewer stops than the one
                                     // before, so the selected index has to be checked again.
                                     CheckSelectedColorPt(gradient, gSelectedColorPt);
                                 },
                             .matching = [&favorites] { return favorites.Matching(); },
                             .add = [&] { favorites.AddSetup(gradient); },
                             .remove = [&favorites](long index) { favorites.DeleteSetup(index); }});
    dialog.Help([db] { ShowToolHelp(fwGradientFillToolID, db); });
    if (dialog.RunDialog())
        favorites.WriteOut();
}

// Press, preview and cursor share gPicker, so the object shown while hovering is also the one that
// a press edits.
const ProceduralTool kGradientFillTool({
    .id = fwGradientFillToolID,
    .name = "Gradient Editor",
    .tip = "Point at a gradient and drag its stops, or click its line to add a stop. Alt-click an object to "
           "pick up its gradient, then click another to apply it.",
    .row = ToolRow::needles,
    .place = 2,
    .image = ":/TessagramProTools/Tools/GradientEditor.svg",
    .type = TGToolType::worksOnSelection,
    .needs = ToolNeeds::shapeToChange,
    .press = DoGradientFillTool,
    .activate =
        [](bool) {
            StartWithAColor();
            // Forgets the object from an earlier use of the tool, which would otherwise be kept as
            // long as the pointer is within its bounds.
            gPicker.Reset();
        },
    .preview = Preview,
    .cursor = SetGradientFillToolCursor,
    .keepsDoubleClicks = true,
    .dialog = RunOptions,
    .help = {.purpose = "Edits gradients in the drawing, and copies them from object to object.",
             .steps = {"Point at an object with a gradient: its line and a chart of its colors appear.",
                       "Drag a stop along the line. Drag it off the line to delete it, or far away to rotate "
                       "the gradient.",
                       "Click the line, or a curve of the chart, to add a stop.",
                       "Drag the sliders beside the chart to change the selected stop's color."},
             .keys = {"Alt-click an object to pick up its gradient.",
                      "Click an object without a gradient to apply the tool's gradient. If the object "
                      "already has a gradient, click the round spot."}},
});

} // namespace
