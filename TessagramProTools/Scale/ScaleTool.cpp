/*
 * Registers the Scale tool and provides its press, hover preview, cursor and options. These parts
 * share gScaleToolSet: the dialog edits it, a press passes it to CatchDraw by way of ScaleRules,
 * and the preview and the cursor read it anew, together with the Option key, on each update. The
 * list of what can be scaled lies outside the unnamed namespace, so other dialogs can offer the
 * same choices.
 */
#include "TessagramProTools/Scale/ScaleTool.h"

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/TickleJob.h"
#include "TessagramPro/Feedback/TipsSpec.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Text/UnitText.h"
#include "TessagramProTools/Scale/ScaleDraw.h"
#include "TessagramProTools/Scale/ScaleToolNSView.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

bool DrawScaleTool(TGPtr<TGDB> db, TGPoint)
{
    // The click that is passed in goes unused; picking starts from the pointer's position before
    // snapping.
    const TGPoint click = db->UnsnappedPt();
    // Needs a name to last until ToolDraw returns; an unnamed temporary would be gone by the next
    // line.
    const ScaleTextSaver withText;
    return CatchDraw(db, ScaleRules(db, gScaleToolSet)).ToolDraw(click);
}

void ShowPercent(TGPtr<TGDB> db, TGStrokeworks* env, double factor)
{
    constexpr TGPoint kClearOfCursor(25, -25); // pixels
    // The offset is in pixels, so it is divided by the zoom factor: at zoom 2, 25 pixels are 12.5
    // units of the drawing, and the tip keeps its distance on the screen.
    TipsSpec tip(MakeStr(100 * factor) + u'%', db->UnsnappedPt() + kClearOfCursor / db->Zoom(), kCreamTips);
    tip.SetPlace(TipsSpec::kRightOfPoint, TipsSpec::kAbovePoint);
    tip.DrawTipsWindow(env, false);
}

void UpdateScaleTool(TGPtr<TGDB> db, bool active)
{
    TickleJob tickle(db, active);
    if (!active)
        return tickle.ClearDrawing();
    const ModKeys keys = GetModKeys();
    // Other combinations of keys get no preview. Command alone still does, but only Option inverts
    // the factor.
    if (keys != kNoModKeys && keys != kOptionOnly && keys != kCommandOnly)
        return tickle.CleanUpDrawing();
    tickle.Show([&](TGStrokeworks* env) {
        const ScaleTextSaver withText;
        const ScaleJob job(gScaleToolSet, keys == kOptionOnly);
        if (TGObjectSpec object; PickUnlockedObjS(db, db->UnsnappedPt(), object)) {
            DrawObj(db, env, *object, kHiliteDraw);
            DrawScaled(db, env, object, job);
        }
        // Drawn even if no object is under the pointer, so the factor can be read before aiming.
        ShowPercent(db, env, job.Factor());
    });
}

void SetScaleToolCursor()
{
    // The comparison works as an exclusive or: at an amount of 2, true != false shows the
    // enlarging cursor, and with Option, true != true shows the reducing one.
    const bool enlarges = (gScaleToolSet.ScaleAmt >= 1) != (GetModKeys() == kOptionOnly);
    SetToolCursor(enlarges ? Fernworks::scaleUp() : Fernworks::scaleDown());
}

void AddFactorRows(FWDialog& dialog, double& factor)
{
    // The field shows percent while the record keeps a factor: 2 appears as 200, and a typed 50 is
    // stored as 0.5. All callbacks here refer to the caller's variable, which must outlive them.
    const FWNumber percent([&factor] { return 100 * factor; },
                           [&factor](double typed) { factor = typed / 100; });
    dialog.Real({"mScaleText", "Scale:"}, percent).Suffix("%").Accepts([](double typed) {
        return typed > 0;
    });
    dialog.line({"mQuickBtns", " "}, [&] {
        dialog.button({"mOneHalfBtn", "Half"}, [&factor] { factor = 0.5; });
        dialog.button({"mFlipBtn", "Inverse"}, [&factor] { factor = 1 / factor; });
        dialog.button({"mTwoXBtn", "Double"}, [&factor] { factor = 2; });
    });
}

FormRow& AddAnchorRow(FWDialog& dialog, short& anchor)
{
    auto* const view = new ScaleToolNSView([&](const QString& key) { return dialog.Text(key); },
                                           [&](short chosen) { dialog.Act([&] { anchor = chosen; }); });
    // The link works both ways: a click in the view sets the anchor, and this callback shows the
    // current anchor in the view.
    return dialog.custom({"mSampleBox", "Scale around:"}, view,
                         [view, &anchor] { view->ShowAnchor(anchor); });
}

void ScaleToolDialog(FWDialog& dialog)
{
    aScaleToolSet& settings = dialog.Edit(gScaleToolSet);
    AddFactorRows(dialog, settings.ScaleAmt);
    dialog.radio({"mScaleWhatBtns", "Apply to:"}, ScaleWhatChoices(), settings.ScaleWhat);
    // Pens have no use for an anchor: ScaleShapeOrPens passes its center only to the scaling of
    // the shape.
    AddAnchorRow(dialog, settings.AboutChoice).VisibleWhen([&] { return settings.ScaleWhat != kScalePens; });
    AddCatchRow(dialog, settings.FingerScaleByLine);
}

const StoredSetting kScaleTlSets("ScaleTlSets", gScaleToolSet);

const ProceduralTool kScaleTool({
    .id = kScaleToolID,
    .needs = ToolNeeds::objectToChange,
    .press = DrawScaleTool,
    .hover = UpdateScaleTool,
    .cursor = SetScaleToolCursor,
    .keepsDoubleClicks = true, // two quick clicks scale twice
    .options = ScaleToolDialog,
});

} // namespace

FormChoices ScaleWhatChoices()
{
    return {
        {"Objects", kScaleObjects}, {"Objects and pens", kScaleObjectsAndPens}, {"Pens only", kScalePens}};
}
