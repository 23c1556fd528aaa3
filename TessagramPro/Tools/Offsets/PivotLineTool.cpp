// Draws a line that rotates around an end or the midpoint of a line or side.

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/LegHighlights.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Icons/ToolIcon.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Tools/Offsets/ParOffSpec.h"
#include "TessagramPro/Typing/FernEdit.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Operations/StoreObjects.h"

using T = TGObjectType;

namespace {

ToolModeRec g2DPivotLineToolMode;
const StoredSetting kMode("PivotLineToolMode", g2DPivotLineToolMode, 1);

/// Alt switches between these, in this order.
enum class Pivot { farEnd, nearEnd, middle };

// Runs one press and drag. ToolDraw picks the leg and puts its ends in order, FollowPointer
// derives mLength and mTurn from the pointer, and Lines builds the result from them. The preview
// and the final placement both call Lines, so they agree.
class PivotLineDraw : public BaseTool
{
public:
    explicit PivotLineDraw(TGPtr<TGDB> db) : BaseTool(db), mMirrored(OptionKeyIsDown())
    {
        // Alt held at the press already asks for the mirror image, so the loop is told that this
        // Alt is spent and isn't a request to change the pivot.
        mLoop.SetOptionIsTaken(mMirrored);
    }

    bool ToolDraw(TGPoint click) override;

private:
    Typing Step(const PickInfoRec& pick, FernEdit& edit);
    bool EditLengthAngle(FernEdit& edit);
    void FollowPointer();
    std::vector<TGObject> Lines() const;

    /// The leg, directed away from the pivot.
    TGLine Base() const { return mPivot == Pivot::nearEnd ? TGLine(mLeg.p2, mLeg.p1) : mLeg; }
    TGPoint PivotPt() const { return mPivot == Pivot::middle ? mLeg.MidPt() : Base().p1; }
    /// The length of the line relative to mLength.
    double Halves() const { return mPivot == Pivot::middle ? 2 : 1; }

    TGObject mModel;
    TGLine mLeg; ///< starts at the end farther from the press
    Pivot mPivot = Pivot::farEnd;
    TGPoint mPointer;
    double mLength = 0; ///< measured from the pivot
    double mTurn = 0;   ///< the angle from the leg
    const bool mMirrored;
    bool mShift = false;
};

bool PivotLineDraw::ToolDraw(TGPoint click)
{
    const TGPoint press = mPointer = UnsnappedClick(mDB, click);
    // Snapping is off for the pick, so the real position of the press decides which leg and which
    // end are meant. It returns below, before the drag, so that the new end can snap.
    SnapSetter snaps(false, false);
    PickInfoRec pick(mDB);
    if (!pick.PickAllLinePtsDeep(press, mLeg.p1, mLeg.p2)) {
        MissedPick(mDB, press);
        return false;
    }
    snaps.RestoreOSnap();
    // Makes p1 the end farther from the press. On a leg from 0 to 100, a press at 20 is 20 from p1
    // and 80 from p2, so the ends swap and the pivot is at 100. At equal distances the order
    // stays.
    if (LineLength(press, mLeg.p1) < LineLength(press, mLeg.p2))
        std::swap(mLeg.p1, mLeg.p2);
    const TGObject& source = pick.TheObjS();
    mModel = source.WhatObjInSet(T::bits, T::pdf, T::kAdvText) ? NewToolObject(T::line)
                                                               : NewEdgeLike(source, T::line);

    FernEdit edit(mDB);
    edit.SetUpLengthAngle(GetTessagramProLocalizedCStr255(u"Edit - Rotation"_qs), FernAngle::turn);
    // Step draws before it reads the mouse, so length and turn need values for the first pass.
    FollowPointer();
    const Ending ending = TrackTwoPhases(press, press, mPointer, [&](Phase) { return Step(pick, edit); });
    // A typed line counts by its length, since the pointer may still rest on the pivot. A drawn
    // one needs a pointer visibly away from the pivot.
    const bool hasLength =
        ending == Ending::typed ? mLength > kCollapsed : !SimilarOnScreen(mDB, PivotPt(), mPointer);
    if (!IsMeant(ending, press, mPointer) || !hasLength)
        return false;
    mWorking = !PlaceDrawnObjects(mDB, Lines(), false);
    return !mWorking;
}

BaseTool::Typing PivotLineDraw::Step(const PickInfoRec& pick, FernEdit& edit)
{
    mLoop.Scroll();
    mBuffer.Show([&](TGStrokeworks* env) {
        HiliteLinePts(mDB, env, mLeg.p1, mLeg.p2, pick);
        for (const TGObject& line : Lines())
            DrawObj(mDB, env, line, kStrokeDraw);
    });
    edit.ShowLengthAngle(mLength * Halves(), mTurn);
    Platform::SetCursor(Fernworks::smallPlusCsr());

    bool optionIsPressed = false;
    mLoop.NewTGMouseOS(optionIsPressed, mShift, mPointer);
    if (mLoop.Escaped())
        return Typing::none;
    // Steps through farEnd, nearEnd and middle, then back to farEnd: (2 + 1) % 3 = 0. The 3 must
    // match the number of values in Pivot.
    if (optionIsPressed)
        mPivot = Pivot((int(mPivot) + 1) % 3);
    g2DPivotLineToolMode.Update();
    // Has to follow the changes of pivot and mode, because length and turn depend on both.
    FollowPointer();
    return TypeOnTab([&] { return EditLengthAngle(edit); });
}

bool PivotLineDraw::EditLengthAngle(FernEdit& edit)
{
    // Typing shows and takes the whole line. When rotating around the middle, an mLength of 60
    // shows as 120, and a typed 200 is stored as 100.
    double length = mLength * Halves();
    const bool accepted = edit.EditLengthAngle(length, mTurn);
    mLength = length / Halves();
    return accepted;
}

void PivotLineDraw::FollowPointer()
{
    const bool keepsLength = g2DPivotLineToolMode.Constrains(mShift);
    // With the length kept, a leg of 120 gives 120 from an end but 60 from the middle, so the
    // whole line is 120 either way.
    mLength = keepsLength ? mLeg.Length() / Halves() : LineLength(PivotPt(), mPointer);
    // Measured against Base, which changes direction with the pivot. Lines adds the angle to the
    // same direction again.
    mTurn = GetDeltaAngle(GetAngle(Base().p1, Base().p2), GetAngle(PivotPt(), mPointer));
}

std::vector<TGObject> PivotLineDraw::Lines() const
{
    const TGPoint pivot = PivotPt();
    const double direction = GetAngle(Base().p1, Base().p2) + mTurn;
    const TGPoint end = RadialPt(pivot, direction, mLength);
    // Reflects the end through the pivot: with the pivot at 50 and the end at 80, the start is 2 *
    // 50 - 80 = 20.
    const TGPoint start = mPivot == Pivot::middle ? pivot * 2 - end : pivot;

    std::vector<TGObject> lines{mModel};
    lines[0].SetLinePts(start, end);
    if (mMirrored) {
        lines.push_back(mModel);
        lines[1].SetLinePts(MirrorPtAboutLine(start, mLeg.p1, mLeg.p2),
                            MirrorPtAboutLine(end, mLeg.p1, mLeg.p2));
    }
    return lines;
}

// Each press makes a new PivotLineDraw, so the pivot starts at the far end again.
const ProceduralTool kTool({
    .id = fwPivotLineToolID,
    .name = "Pivot Line",
    .tip = "Press near one end of a line or side, and drag to draw a line at an angle from the other end. "
           "While dragging, press Tab to type length and angle. Press with Alt held to draw the mirror image "
           "too.",
    .row = ToolRow::offsetLines,
    .place = 5,
    .icon = DrawPivotLineIcon,
    .needs = ToolNeeds::object,
    .mode = &g2DPivotLineToolMode,
    .press = [](TGPtr<TGDB> db, TGPoint click) { return PivotLineDraw(db).ToolDraw(click); },
    .preview = HighlightLegUnderPointer,
    .cursor = [] { SetToolCursor(OptionKeyIsDown() ? Fernworks::targetTwoWays() : Fernworks::targetCsr()); },
    .dock = [] { return std::vector{ToolDock::Segments(kInteractiveFixed, ToolMode(g2DPivotLineToolMode))}; },
    .help =
        {.purpose = "Draws a roof slope or a brace at an angle to an edge.",
         .steps = {"Press near one end of a line or side. The new line starts at the other end.",
                   "Drag the new line's end, or click where it goes."},
         .keys =
             {"Press Alt while dragging to start from the near end, and again to rotate around the middle.",
              "Shift keeps the length of the edge.",
              "Press Tab to type the length and the angle to the edge."}},
});

} // namespace
