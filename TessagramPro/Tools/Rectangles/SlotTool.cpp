/*
 * Draws a slot around a center line, with a radius that is either fixed in the settings or set by
 * a further click. SlotDraw tracks the line in StepCenterLine, then the radius in StepRadius if it
 * isn't fixed, and Place stores the result. mRadius links these steps: while it is 0, only
 * guidelines are shown. SlotShape builds the same group for the feedback and for the final object,
 * and SlotToBez turns it into one path if the settings ask for that. The tool constant at the end
 * connects this to the press, the dock and the options.
 */
#include "BMUtilities/SystemExtensions.h"
#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/ShowTips.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Icons/ToolIcon.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Settings/FirstValues.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramPro/Tools/Rectangles/SlotShape.h"
#include "TessagramPro/Typing/ReadOuts.h"
#include "TessagramPro/Typing/TypedGeometry.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

enum aSlotType : qint32 { kFixedRadius, kRadiusByClick };

// The radius is kept in real-world size. ToolDraw converts it with ScaleToLocal before using it as
// a length in the drawing.
struct aSlotRec : SettingsRecord<aSlotRec>
{
    aSlotType TypeSlot = kFixedRadius;
    double SlotRadius = Inches2Points(0.5); ///< in the real world
    bool DoBeziers = false;                 ///< one path instead of a group of lines and arcs

    void Keys(SettingKeys& key)
    {
        key("TypeSlot", TypeSlot, kFixedRadius, kRadiusByClick);
        key.AboveZero("SlotRadius", SlotRadius);
        key("DoBeziers", DoBeziers);
    }
} g2DSlotSet;
ToolModeRec g2DSlotToolMode;
// Objects at this level are initialized from top to bottom, so the settings and the mode have to
// stay above the objects that are built from them.
const StoredSetting kStored("SlotSet", g2DSlotSet);
FirstValues gFirst("SlotSet", {OnPaper(g2DSlotSet.SlotRadius, 10)});
const StoredSetting kMode("SlotTMode", g2DSlotToolMode, 1);

bool IsFixed()
{
    return g2DSlotSet.TypeSlot == kFixedRadius;
}

// One instance handles one slot: DoPlaceSlot creates it for a press, so the points and flags start
// fresh.
class SlotDraw : public BaseTool
{
public:
    using BaseTool::BaseTool;

    bool ToolDraw(TGPoint click) override;

private:
    Typing StepCenterLine(Phase phase, FernEdit& edit);
    Typing StepRadius(FernEdit& edit);
    // From the center, the first point is the middle of the line: (50, 0) and a second point of
    // (80, 0) give a start of (20, 0). mFirstPt isn't changed, so Alt can be switched back and
    // forth during the drag.
    TGPoint Start() const { return mFromCentre ? mFirstPt * 2 - mSecondPt : mFirstPt; }
    void Show();
    void Place();

    TGPoint mFirstPt;
    TGPoint mSecondPt;
    TGPoint mThirdPt;
    double mRadius = 0; ///< 0 until it is set
    bool mUnselected = false;
    bool mFromCentre = false;
    bool mShift = false;
};

// Returns false if a stage isn't meant or the slot has no size; otherwise the result follows
// mWorking, which Place sets.
bool SlotDraw::ToolDraw(TGPoint click)
{
    SetUpTool(mDB, click, mFirstPt, mSecondPt, mUnselected);
    // A fixed radius is known before the line is tracked, so the whole slot shows during the drag.
    // Otherwise 0 keeps the outline hidden until StepRadius has measured a distance.
    mRadius = IsFixed() ? ScaleToLocal(mDB, g2DSlotSet.SlotRadius) : 0;
    FernEdit edit(mDB);
    edit.SetUpLengthAngle(GetTessagramProLocalizedCStr255(u"Edit - Line"_qs));
    const Ending line =
        TrackTwoPhases(click, mFirstPt, mSecondPt, [&](Phase phase) { return StepCenterLine(phase, edit); });
    if (!IsMeant(line, mFirstPt, mSecondPt))
        return false;
    if (!IsFixed()) {
        edit.SetUpLength(GetTessagramProLocalizedCStr255(u"Edit - Arc"_qs),
                         GetTessagramProLocalizedCStr255(u"Radius:"_qs));
        // The radius is measured from the second point, so it starts at 0 there. IsMeant then
        // compares these two points, not the ends of the line.
        mThirdPt = mSecondPt;
        if (!IsMeant(TrackNextPoint([&] { return StepRadius(edit); }), mSecondPt, mThirdPt))
            return false;
    }
    // Both stages can pass and still leave no slot, so this is checked once more before placing.
    // Equal points would give SlotShape no direction for its sides.
    if (mRadius <= 0 || mFirstPt == mSecondPt) {
        BMU::TGSysBeep();
        return false;
    }
    Place();
    return !mWorking;
}

SlotDraw::Typing SlotDraw::StepCenterLine(Phase phase, FernEdit& edit)
{
    mLoop.Scroll();
    Show();
    ShowLengthAngPts(mPressTime, edit, Start(), mSecondPt);
    if (phase == Phase::buttonHeld)
        mLoop.NewTGMouseOS(mFromCentre, mShift, mSecondPt);
    else
        mLoop.NewTGMouseS(mShift, mSecondPt);
    if (mLoop.Escaped())
        return Typing::none;
    // The mode is updated after the pointer is read and before Constrains combines it with the
    // Shift state from that reading. Shift alone therefore doesn't decide whether the angle is
    // constrained.
    g2DSlotToolMode.Update();
    HandleUnSelect(mDB, mFirstPt, mSecondPt, mPressTime, mUnselected);
    if (g2DSlotToolMode.Constrains(mShift))
        mDB->Restrict(mFirstPt, mSecondPt);
    // The last click is set only during the drag, when mFirstPt is the point just pressed.
    if (phase == Phase::buttonHeld)
        mDB->SetLastClick(mFirstPt);
    // Typing gets mFirstPt and the center flag, not Start(), so the line isn't mirrored twice.
    return TypeOnTab([&] { return EditTwoPoints(edit, mFirstPt, mSecondPt, mFromCentre, mSecondPt); });
}

// The slot shown is one step behind the pointer: Show uses the radius from the previous step, and
// the new one is seen in the next.
SlotDraw::Typing SlotDraw::StepRadius(FernEdit& edit)
{
    mLoop.Scroll();
    Show();
    ShowRadius2Pts(mPressTime, edit, mSecondPt, mThirdPt);
    mLoop.NewTGMouse(mThirdPt);
    if (mLoop.Escaped())
        return Typing::none;
    const Typing typing = TypeOnTab([&] { return EditLengthPts(edit, mSecondPt, mThirdPt, mThirdPt); });
    // Measured after typing, because a typed length moves mThirdPt. With centers at (100, 0) and a
    // third point at (100, 25), the radius becomes 25. After Escape this isn't reached, and the
    // old radius stays.
    mRadius = LineLength(mSecondPt, mThirdPt);
    return typing;
}

void SlotDraw::Show()
{
    Platform::SetCursor(Fernworks::smallPlusCsr());
    mBuffer.Show([&](TGStrokeworks* env) {
        DrawAGuideline(env, Start(), mSecondPt);
        // The outline needs a direction, so it is left out while the two points are nearly the
        // same on the screen. The center line is drawn in any case.
        if (mRadius > 0 && !SimilarOnScreen(mDB, mFirstPt, mSecondPt))
            DrawObj(mDB, env, SlotShape(Start(), mSecondPt, mRadius), kStrokeFrameDraw);
        // The line to the third point belongs to the radius stage; with a fixed radius that point
        // is never set.
        if (!IsFixed() && mRadius > 0)
            DrawAGuideline(env, mSecondPt, mThirdPt);
    });
}

// The slot is built anew from the final points, since Show keeps none of its outlines. Start()
// gives the real end of the line when it was drawn from the middle.
void SlotDraw::Place()
{
    const TGObject slot = SlotShape(Start(), mSecondPt, mRadius);
    mWorking = !PlaceDrawnObject(mDB, g2DSlotSet.DoBeziers ? SlotToBez(slot) : slot, mUnselected);
}

// Shift alone or with Command leaves the click to FallOutOnShiftClick and draws nothing. Other
// combinations start a slot, so Shift as a constraint has to be pressed after the click, or
// together with a further key such as Alt.
bool DoPlaceSlot(TGPtr<TGDB> db, TGPoint click)
{
    const ModKeys keys = KeysOfPress();
    return keys == kShiftOnly || keys == kShiftCommand ? FallOutOnShiftClick() : SlotDraw(db).ToolDraw(click);
}

const ProceduralTool kSlotTool({
    .id = fwSlotToolID,
    .name = "Slot Hole",
    .tip = "Click [one end of the slot's center line], [the other end], then [to set the radius, if it is "
           "not fixed]. Alt while dragging draws from the middle, Shift constrains the angle.",
    .row = ToolRow::rectangles,
    .place = 4,
    .icon = DrawSlotIcon,
    .properties = kToolDrawsAreas | kToolKeepsShiftClicks,
    .capabilities = kControlsOfAShape,
    .mode = &g2DSlotToolMode,
    .press = DoPlaceSlot,
    .style = &gNormalLineToolNum,
    .givesStyleBack = true,
    .preview =
        [](TGPtr<TGDB> db, TGStrokeworks* env) {
            // When the radius comes from a click, the stored one has no effect and isn't shown.
            if (IsFixed())
                ShowTipsLength(db, env->Context(), nullptr, g2DSlotSet.SlotRadius, db->UnsnappedPt());
        },
    .dock =
        [] {
            // The values are listed in the order of the segments, not of the enum: kRadiusByClick
            // comes first here although its number is 1. The options below use the same order.
            return std::vector{ToolDock::Segments(kConstrainedAngle, ToolMode(g2DSlotToolMode)),
                               ToolDock::Segments(kInteractiveFixed, Values(g2DSlotSet.TypeSlot,
                                                                            {kRadiusByClick, kFixedRadius}))};
        },
    .options =
        [](FWDialog& dialog) {
            auto& set = dialog.Edit(g2DSlotSet);
            dialog.Segments(kInteractiveFixed, Values(set.TypeSlot, {kRadiusByClick, kFixedRadius}));
            dialog.GlobalLength("Radius:", set.SlotRadius, LengthSign::aboveZero).EnabledWhen(IsFixed);
            dialog.check({"mDoBeziers", "Place as one path, not as lines and arcs"}, set.DoBeziers);
        },
    .help = {.purpose = "Draws a slot with round ends along a center line.",
             .steps = {"Set the radius in the options, or choose Follow the Pointer at the bottom of the "
                       "window to set it with a click.",
                       "Drag from the center of one end to the center of the other, or click both.",
                       "If the radius is not fixed, click at that distance from the second center."},
             .keys = {"Tap Alt while dragging to start from the middle of the slot.",
                      "Hold Shift to constrain or free the angle of the line; tap it to keep the change.",
                      "Press Tab to type the length and the angle, then the radius."}},
});

} // namespace
