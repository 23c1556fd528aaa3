// Cuts everything that a line crosses.

#include "BMUtilities/SystemExtensions.h"
#include "TessagramPro/Bitmaps/BitmapUtilities.h"
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Feedback/ShowTips.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Icons/ToolIcon.h"
#include "TessagramPro/Operations/FernSelection.h"
#include "TessagramPro/Operations/LineCut.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/LibraryVariables.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/MouseShaker.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/SelectionTools.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Tools/Knife/NothingCut.h"
#include "TessagramPro/Tools/Lines/LineDraw.h"
#include "TessagramPro/Tools/Strokes/CaughtObjects.h"
#include "TessagramPro/Typing/TypedGeometry.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"

using T = TGObjectType;

namespace {

// Choices for the cut, which the dock, the options and a shake of the mouse can change. SelObjs
// limits the cut to selected objects; CloseObjs closes the pieces of closed shapes.
struct aKnifeSet : SettingsRecord<aKnifeSet>
{
    bool SelObjs = false;
    bool CloseObjs = false;

    void Keys(SettingKeys& key)
    {
        key("SelObjs", SelObjs);
        key("CloseObjs", CloseObjs);
    }
} gKnifeSet;
ToolModeRec gKnifeToolMode; ///< in mode 0, the angle of the line is constrained unless Shift is held
const StoredSetting kSet("KnifeSet", gKnifeSet);
const StoredSetting kMode("KnifeTMode", gKnifeToolMode, 1);
const StoredSetting kShaker("UseMouseShaker", gUseMouseShaker);

// Both the preview and the real cut get their LineCut here, with the settings of that moment, so
// what is shown follows the same rules as what is done.
LineCut CutAlong(TGPtr<TGDB> db, const TGLine& line)
{
    return LineCut(db, line.p1, line.p2, gKnifeSet.SelObjs, gKnifeSet.CloseObjs);
}

void ShowCut(TGPtr<TGDB> db, FernBuffer& buffer, const TGLine& line)
{
    // Works out the cut afresh for the given line and draws it together with a guide line; the
    // drawing's objects are cut only in DoTheCut.
    buffer.Show([&](TGStrokeworks* env) {
        CutAlong(db, line).DrawLiveList(env);
        DrawScreenGuideLine(db, env, line.p1, line.p2);
    });
}

// Returns whether something was cut. Callers store the opposite in mWorking, so a miss leaves the
// tool at work. A miss also gets a sound and an explanation, which depends on whether just
// selected objects counted.
bool DoTheCut(TGPtr<TGDB> db, const TGLine& line)
{
    if (CutAlong(db, line).DoCut()) {
        PlaySnipSnd();
        return true;
    }
    PlayMissedPickSnd();
    if (gKnifeSet.SelObjs)
        SayUntilNextPress(u"The line crosses no selected object"_qs);
    else
        SayWhyNothingIsCut(db, line);
    return false;
}

// Leaves the dragging of the line to its base class and supplies what the line is for: a preview
// of the cut while drawing, and the cut itself when the line is placed.
class KnifeDraw : public LineDrawToggleFromCenter
{
public:
    explicit KnifeDraw(TGPtr<TGDB> db) : LineDrawToggleFromCenter(db, &gKnifeToolMode) {}

private:
    void DrawOurObject() override { ShowCut(mDB, mBuffer, mLine.Line()); }
    void PlaceOurObject() override
    {
        // Ends that nearly coincide on screen make no usable line. Nothing is cut, no miss is
        // reported, and mWorking keeps its value.
        if (!SimilarOnScreen(mDB, mLine.Line().p1, mLine.Line().p2))
            mWorking = !DoTheCut(mDB, mLine.Line());
    }
    // Deliberately does nothing, in place of what the base class would do with the selection here.
    void HandleOurUnSelect(TGPoint) override {}

    QCursor SetCurCursor() const override { return Fernworks::knifeE(); }
    void UpdateCursorID(const QCursor&) const override
    {
        // The blade points the way the line is drawn. A vertical line counts as east, since the
        // two h values are equal.
        const bool isEast = mEndPt.h >= mStartPt.h;
        if (gKnifeSet.SelObjs)
            Platform::SetCursor(isEast ? Fernworks::knifeEwithHandles() : Fernworks::knifeWwithHandles());
        else
            Platform::SetCursor(isEast ? Fernworks::knifeE() : Fernworks::knifeW());
    }

    // These two name LineDraw explicitly and so pass over any version in LineDrawToggleFromCenter.
    // The fields then show the line as LineDraw does, while EditOurLineInfo still takes
    // mFromCenter into account.
    void SetUpOurEditWindow(FernTwoPtEdit& edit) const override { LineDraw::SetUpOurEditWindow(edit); }
    void ShowOurLineInfo(FernTwoPtEdit& edit) const override { LineDraw::ShowOurLineInfo(edit); }
    bool EditOurLineInfo(FernTwoPtEdit& edit, TGPoint& end) override
    {
        return EditTwoPoints(edit, mStartPt, mEndPt, mFromCenter, end);
    }
};

/// Finds an existing line to cut with.
bool PickBlade(TGPtr<TGDB> db, TGPoint where, TGObjectSpec& blade)
{
    // An object under the pointer goes before a guide line. If that object is not straight the
    // result is false, and no guide is tried. The blade may be set even then, so use it only after
    // a result of true.
    PickInfoRec pick(db);
    if (!pick.PickOneObjS(where, blade)) {
        if (!pick.PickGuide(where))
            return false;
        blade = pick.TheObjS();
    }
    return IsStraight(*blade);
}

// Cuts along a line that is already in the drawing. The press picks the line, holding the button
// shows the cut, and letting go carries it out.
class KnifeAlongObject : public BaseTool
{
public:
    using BaseTool::BaseTool;

    bool ToolDraw(TGPoint click) override
    {
        TGObjectSpec blade;
        // Uses the unsnapped point, because snapping could move the click off the line that the
        // user pointed at.
        if (!PickBlade(mDB, UnsnappedClick(mDB, click), blade)) {
            BMU::TGSysBeep();
            return false;
        }
        TGLine line;
        // The end points are copied before the cut, so the cut no longer depends on the blade
        // object.
        blade->GetLinePts(line.p1, line.p2);
        // Runs at least once, so even a quick click shows the preview. Moving the mouse does not
        // change the line.
        do {
            ShowCut(mDB, mBuffer, line);
            mLoop.NewTGMouse(click);
        } while (mLoop.MouseDown());
        // Escape is tested first, so a cancelled press never reaches DoTheCut and makes no sound
        // of a miss.
        mWorking = mLoop.Escaped() || !DoTheCut(mDB, line);
        return !mWorking;
    }
};

bool DoKnifeTool(TGPtr<TGDB> db, TGPoint click)
{
    long selected = 0;
    // SetKnifeToolCursor tells the same cases apart to announce what a press will do. Change both
    // together.
    switch (KeysOfClick()) {
    case kOptionOnly:
        return KnifeAlongObject(db).ToolDraw(click);
    case kShiftOnly:
        return SelectMoreObjects(db, db->UnsnappedPt(), selected);
    case kNoModKeys:
    case kCommandOnly:
        // With only selected objects to cut and none selected, a line could cut nothing, so the
        // press selects an object instead.
        return gKnifeSet.SelObjs && !HasSelection(db) ? SelectAnObject(db, db->UnsnappedPt(), selected)
                                                      : KnifeDraw(db).ToolDraw(click);
    default:
        return false;
    }
}

void ShowKnife(TGPtr<TGDB> db, TGStrokeworks* env)
{
    const TGPoint pointer = db->UnsnappedPt();
    // Comes before the rest, and changes the setting itself, not just the preview. The next cut
    // and the dock go by the new value.
    if (ShookMouse(db, pointer))
        gKnifeSet.SelObjs = !gKnifeSet.SelObjs;
    TGObjectSpec object;
    if (OptionKeyIsDown()) {
        // Marks the line that an Alt-click would cut along, found by the same PickBlade at the
        // unsnapped pointer.
        if (PickBlade(db, pointer, object))
            ShowCaught(db, env, {object});
    } else if (PickOneObjS(db, pointer, object) && object->ObjectType() == T::bits) {
        QString size;
        // Called here for the text it leaves in size, which the tip then shows beside the pointer.
        UseQuartz(*object, size);
        ShowTipsStr(db, env, size, pointer);
    }
}

void SetKnifeToolCursor()
{
    // Alt gets its own cursor, and Shift or other combinations get an arrow. Command alone counts
    // as no key, as in DoKnifeTool.
    const ModKeys keys = GetModKeys();
    if (keys == kOptionOnly)
        Platform::SetCursor(Fernworks::pickleFork());
    else if (keys != kNoModKeys && keys != kCommandOnly)
        Platform::SetCursor(Qt::ArrowCursor);
    else if (!gKnifeSet.SelObjs)
        Platform::SetCursor(Fernworks::knifeE());
    else
        Platform::SetCursor(HasSelection(ActiveDrawingWindow()) ? Fernworks::knifeEwithHandles()
                                                                : QCursor(Qt::ArrowCursor));
}

const ProceduralTool kKnifeTool({
    .id = fwKnifeToolID,
    .name = "Knife",
    .tip = "Drag a line across the objects to cut; Shift constrains or frees the angle, Alt while dragging "
           "draws from the middle. Alt-click a line to cut along it.",
    .row = ToolRow::knife,
    .place = 1,
    .icon = DrawKnifeToolIcon,
    .type = TGToolType::worksOnSelection,
    .properties = kToolKeepsShiftClicks,
    .needs = ToolNeeds::shapeToChange,
    .mode = &gKnifeToolMode,
    .press = DoKnifeTool,
    .preview = ShowKnife,
    .cursor = SetKnifeToolCursor,
    .dock =
        [] {
            return std::vector{ToolDock::Segments(kConstrainedAngle, ToolMode(gKnifeToolMode)),
                               ToolDock::Segments(kCloseObjects, gKnifeSet.CloseObjs),
                               ToolDock::Segments(kSelectedObjects, gKnifeSet.SelObjs)};
        },
    .options =
        [](FWDialog& dialog) {
            aKnifeSet& set = dialog.Edit(gKnifeSet);
            dialog.Segments("Angle:", ConstrainedAngleBtn, ToolMode(dialog.Edit(gKnifeToolMode)));
            dialog.Segments("Pieces:", CloseObjsBtn, set.CloseObjs);
            dialog.Segments("Cut", SelectedObjsBtn, set.SelObjs);
            dialog.check(
                {"mUseMouseShakerBtn", "Shake the mouse to switch between all objects and selected objects"},
                dialog.Edit(gUseMouseShaker));
        },
    .help = {.purpose = "Cuts lines, shapes, curves and pictures along a line.",
             .steps = {"Drag a line across the objects to cut, or click its two ends."},
             .keys = {"Alt-click a line, dimension line or guide line to cut along it.",
                      "With the buttons at the bottom of the window, choose whether to close the pieces of "
                      "closed shapes, and whether to cut only selected objects. Shift-click selects.",
                      "To switch between all objects and selected objects by shaking the mouse, turn that on "
                      "in the options."}},
});

} // namespace
