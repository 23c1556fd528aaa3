// Points at something with a curved arrow.

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Geometry/BezierPoints.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Typing/ReadOuts.h"
#include "TessagramPro/Typing/TypedGeometry.h"
#include "TessagramProTools/LeaderLine/LeaderShape.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGProcedural.h"
#include "Tessagramdb/Operations/StoreObjects.h"

namespace {

// The dock and the options edit this record. LeaderLineDraw reads it once, when a press constructs
// its LeaderShape, so a change applies from the next leader on.
aLdrLineRec gLdrSetting;
const StoredSetting kStored("LdrSetting", gLdrSetting);

// Handles one press of the tool. TrackTwoPhases runs Step during the drag, Step updates the
// points, and Leader builds the curve from them, both for the feedback and for the object that is
// placed.
class LeaderLineDraw : public BaseTool
{
public:
    explicit LeaderLineDraw(TGPtr<TGDB> db) : BaseTool(db), mEdit(db) {}

    bool ToolDraw(TGPoint click) override
    {
        SetUpTool(mDB, click, mStart, mCurrent, mUnselected);
        // As long as mShaped equals mStart, no shape has been made. Step tests for this, and
        // Leader then returns an empty object.
        mShaped = mStart;
        mEdit.SetUpTwoPtsDXDY(u"Leader"_qs);
        const Ending ending = TrackTwoPhases(click, mStart, mCurrent, [this](Phase) { return Step(); });
        if (IsMeant(ending, mStart, mCurrent))
            mWorking = !PlaceDrawnObject(mDB, Leader(), mUnselected);
        return !mWorking;
    }

private:
    Typing Step()
    {
        mLoop.Scroll();
        // This draws the points that the previous step left; the mouse is read only afterwards.
        DrawObj(mDB, mBuffer, Leader(), kStrokeDraw);
        Platform::SetCursor(Fernworks::smallPlusCsr());
        ShowTwoPtsDXDY(mPressTime, mEdit, mStart, mCurrent);
        mLoop.NewTGMouseOSNoToggle(mKeepsShape, mShift, mCurrent);
        // Tested before the lines below use mDB.
        if (mLoop.Escaped() || !mDB)
            return Typing::none;
        HandleUnSelect(mDB, mStart, mCurrent, mPressTime, mUnselected);
        // Shift acts before typing is handled, so that typed coordinates have the last word in
        // this step.
        if (mShift)
            mDB->Restrict(mStart, mCurrent);
        const Typing typing =
            TypeOnTab([this] { return EditTwoLinePoints(mEdit, mStart, mCurrent, false, mCurrent); });
        if (typing == Typing::accepted)
            ConstrainTypedLength(mEdit, mStart, mCurrent);
        // If Alt has been held from the start, there is no shape to keep yet.
        if (!mKeepsShape || mShaped == mStart)
            mShaped = mCurrent;
        return typing;
    }

    /// The curve depends on its direction. A shape that is kept is only rotated and scaled.
    TGObject Leader() const
    {
        // Builds the curve toward mShaped at the current length, then turns it toward mCurrent.
        // With mStart at (0, 0), mShaped at (10, 0) and mCurrent at (0, 20), the path is made to
        // (20, 0), and a quarter turn brings its end to (0, 20).
        const double length = LineLength(mStart, mCurrent), shaped = LineLength(mStart, mShaped);
        // A shaped length of zero would be a divisor below, and a length of zero gives no
        // direction.
        if (length == 0 || shaped == 0)
            return {};
        TGObject path = mShape.Path(mStart, mStart + (mShaped - mStart) * (length / shaped));
        ApplyToolAttributesToObject(path);
        // Comes after the tool's attributes, since a fill among them would otherwise stay on this
        // open curve.
        path.SetFillPattern(kNonePat());
        // While the shape isn't kept, mShaped equals mCurrent, so the scale is 1, the turn is 0
        // and the points stay untouched.
        const double turn = GetAngle(mStart, mCurrent) - GetAngle(mStart, mShaped);
        if (turn != 0)
            for (TGPoint& point : path.PolygonRef().Points())
                RotatePtAbout(point, turn, mStart);
        path.SetChanged();
        return path;
    }

    const LeaderShape mShape{gLdrSetting};
    FernTwoPtEdit mEdit;
    TGPoint mStart, mCurrent;
    TGPoint mShaped; ///< the end for which the shape was last made
    bool mKeepsShape = false, mShift = false, mUnselected = false;
};

const ProceduralTool kLeaderLineTool({
    .id = fwLeaderLineToolID,
    .name = "Leader Line",
    .tip = "Drag from where the leader points to the note; Shift while dragging constrains the angle, Alt "
           "keeps the shape while you rotate the leader.",
    .row = ToolRow::notes,
    .place = 2,
    .image = ":/TessagramProTools/Tools/LeaderLine.svg",
    .look =
        [](TGPickboardItem& item) {
            // Without a style object, the item keeps the look it has.
            if (gLdrLnStyleToolNum)
                item.SetAttributes(gLdrLnStyleToolNum->Attributes());
        },
    .capabilities = kControlsOfALine,
    .press = [](TGPtr<TGDB> db, TGPoint click) { return LeaderLineDraw(db).ToolDraw(click); },
    .style = &gLdrLnStyleToolNum,
    .givesStyleBack = true,
    .dock =
        [] {
            return std::vector{ToolDock::Segments(kLeaderCurve, gLdrSetting.CurveType), ToolDock::Gear()};
        },
    .options =
        [](FWDialog& dialog) {
            // The four choices for Randomize must match levels 0 to 3, since
            // LeaderShape::SetSCurve uses the level as an index into a table of four rows.
            aLdrLineRec& set = dialog.Edit(gLdrSetting);
            dialog.Segments("Shape:", kLeaderCurve, set.CurveType);
            dialog.choice({"mRandomBtn", "Drawn by hand:"}, {"No", "A little", "More", "Much"},
                          set.Randomize);
        },
    .help = {.purpose = "Points at something with a curved arrow.",
             .steps = {"Press where the leader points.", "Drag to the note."},
             .keys = {"Choose one of three shapes at the bottom of the window. Horizontal and vertical "
                      "leaders are straight.",
                      "Hold Alt to keep the shape while you rotate and stretch the leader.",
                      "For leaders that look drawn by hand, change Drawn by hand in the options."}},
});

} // namespace
