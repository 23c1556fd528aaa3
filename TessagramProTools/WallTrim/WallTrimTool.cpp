// Cleans up a joint of double-line walls that the user drags a fence around.

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Operations/PolygonObjects.h"
#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Settings/FirstValues.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramProTools/WallTrim/WallTrimHelp.h"
#include "TessagramProTools/WallTrim/WallTrimJob.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"

namespace {

// Keeps a separate radius for each meaning of ToScale, so that switching between them loses
// neither length. RadiusIn picks the one that applies.
struct aWallTrimSet : SettingsRecord<aWallTrimSet>
{
    bool Radiused = false;
    double Radius = 36;
    double OnPRadius = 36;
    aFWSizeUnit SizeUnit = kSizeInMillimetres;
    bool ToScale = true;

    /// In the drawing; 0 for square corners.
    double RadiusIn(TGPtr<TGDB> db) const
    {
        // Radiused is tested first, so square corners give 0 whatever lengths are stored. Only
        // Radius is converted by the scale of the drawing; OnPRadius is used as it is.
        return !Radiused ? 0 : ToScale ? ScaleToLocal(db, Radius) : OnPRadius;
    }

    void Keys(SettingKeys& key)
    {
        key("Radiused", Radiused);
        // Square corners are stored as Radiused = false, so neither length ever has to be 0.
        key.AboveZero("Radius", Radius);
        key.AboveZero("OnPRadius", OnPRadius);
        key("SizeUnit", SizeUnit);
        key("ToScale", ToScale);
    }
} gWallTrimSet;
const StoredSetting kStored("WallTrimSet", gWallTrimSet);
FirstValues gFirst("WallTrimSet", {InUnits(gWallTrimSet.Radius, 10), InUnits(gWallTrimSet.OnPRadius, 10)});

/// Nothing snaps, since the fence would snap to the very ends that it should enclose.
class WallTrimDraw : public BaseTool
{
public:
    using BaseTool::BaseTool;

    bool ToolDraw(TGPoint click) override;

private:
    Typing Step(TGPoint& pointer);
    TGPoint Across() const;
    bool HasSize() const;
    TGObject Fence() const;
    WallTrimJob Job() const
    {
        // The radius is passed as a function because it depends on a scale that is set only while
        // the job works. The function holds `this`, so a job must not outlive the tool object;
        // both callers use it as a temporary.
        return {mDB, Fence(), [this] { return gWallTrimSet.RadiusIn(mDB); }};
    }

    const SnapSetter mNoSnaps{false, false};
    TGPoint mFirstPt, mSidePt; ///< with Alt, the first side of the fence; otherwise only its corner
    TGPoint mOppositePt;
    // Set once the first side is drawn. From then on Across() measures at right angles to that
    // side instead of vertically.
    bool mIsTurned = false;
};

bool WallTrimDraw::ToolDraw(TGPoint click)
{
    // With all three points at the click, the fence has no size, so HasSize() stays false until
    // the pointer has moved.
    mFirstPt = mSidePt = mOppositePt = UnsnappedClick(mDB, click);
    const bool hasSide = OptionKeyIsDown();
    // The same tracking call moves either point, since Step() writes the pointer through this
    // reference. Without Alt, mSidePt stays on mFirstPt.
    TGPoint& end = hasSide ? mSidePt : mOppositePt;
    if (TrackTwoPhases(mFirstPt, mFirstPt, end, [&](Phase) { return Step(end); }) != Ending::pointed)
        return false;
    if (hasSide) {
        // A side this short gives no usable direction for the perpendicular in Across().
        if (SimilarOnScreen(mDB, mFirstPt, mSidePt))
            return false;
        mIsTurned = true;
        mOppositePt = mSidePt;
        if (TrackNextPoint([&] { return Step(mOppositePt); }) != Ending::pointed)
            return false;
    }
    // The size is tested first, so a mere click never reaches the job. mWorking becomes false only
    // if the drawing was changed.
    mWorking = !HasSize() || !Job().DoTrim();
    return !mWorking;
}

BaseTool::Typing WallTrimDraw::Step(TGPoint& pointer)
{
    mLoop.Scroll();
    Platform::SetCursor(Fernworks::fingerCsr());
    mBuffer.Show([this](TGStrokeworks* env) {
        // Without Alt, both ends of this line are the first corner, so it has no length.
        if (!HasSize())
            return DrawScreenGuideLine(mDB, env, mFirstPt, mIsTurned ? mOppositePt : mSidePt);
        DrawObj(mDB, env, Fence(), kGuidelineDraw);
        // A new job is made for each redraw, so the preview follows the present fence and the
        // present settings.
        Job().Draw(env);
    });
    mLoop.NewTGMouse(pointer);
    return Typing::none;
}

/// Returns the vector from the first side to the opposite side.
TGPoint WallTrimDraw::Across() const
{
    if (!mIsTurned)
        return {0, mOppositePt.v - mFirstPt.v};
    // With a side from (0, 0) to (10, 0) and the pointer at (4, 6), the foot of the perpendicular
    // is (4, 0) and the result is (0, 6). Fence() then ends the first side at (4, 0), so mSidePt
    // gives only its direction.
    return mOppositePt - PerpendicularPt(mFirstPt, mSidePt, mOppositePt);
}

bool WallTrimDraw::HasSize() const
{
    constexpr double kPixels = 2;
    const TGPoint across = Across();
    // Dividing by the zoom keeps the limit equal on screen: at a zoom of 4 it is 0.5 in the
    // drawing. Width and length are both tested, since either one near zero would flatten the
    // fence.
    const double least = kPixels / mDB->Zoom();
    return across.Hypotenuse() > least && LineLength(mFirstPt + across, mOppositePt) > least;
}

TGObject WallTrimDraw::Fence() const
{
    const TGPoint across = Across();
    // The corners go around the outline, so that no sides cross. From (10, 10) to (50, 30) without
    // Alt, they are (10, 10), (50, 10), (50, 30) and (10, 30).
    return ClosedPolygon({mFirstPt, mOppositePt - across, mOppositePt, mFirstPt + across});
}

const ProceduralTool kWallTrimTool({
    .id = fwWallTrimToolID,
    .name = "Wall Trim",
    .tip = "Drag a frame around the place where walls meet, end or are interrupted. For a frame at any "
           "angle, Alt-drag one side, then click to set its width.",
    .row = ToolRow::trim,
    .place = 4,
    .image = ":/TessagramProTools/Tools/WallTrim.svg",
    .type = TGToolType::worksOnSelection,
    .needs = ToolNeeds::shapeToChange,
    .press =
        [](TGPtr<TGDB> db, TGPoint click) {
            // The tool object lives for one press only, so its points and mIsTurned start afresh
            // each time.
            return ShiftKeyIsDown() ? FallOutOnShiftClick() : WallTrimDraw(db).ToolDraw(click);
        },
    .cursor = [] { SetToolCursor(Fernworks::fingerCsr()); },
    .dock = [] { return std::vector{ToolDock::Segments(kWallCorners, gWallTrimSet.Radiused)}; },
    .options =
        [](FWDialog& dialog) {
            aWallTrimSet& set = dialog.Edit(gWallTrimSet);
            dialog.Segments("Corners:", kWallCorners, set.Radiused);
            dialog.ScaledLength("Radius:", set.ToScale, set.Radius, set.OnPRadius, set.SizeUnit)
                .EnabledWhen([&set] { return set.Radiused; });
        },
    .help =
        {.purpose = "Cleans up walls drawn as pairs of lines, where they meet, cross or end.",
         .picture = DrawWallTrimHelp,
         .steps = {"Press beside the joint, so that the ends of its lines will be inside the frame.",
                   "Drag the frame across the joint. The result is shown while you drag."},
         .keys =
             {"Two lines are joined in a corner, two sides of a wall get an end, and pieces of one line are "
              "joined.",
              "Use the tool again to close the opening of a T, or to remove the end of a wall.",
              "If one line crosses the whole frame, all others end on it.",
              "For a frame at any angle, Alt-drag one of its sides, then click to set its width.",
              "At the bottom of the window, choose whether a wall that ends on another one, or crosses it, "
              "gets round corners. The corner of two walls stays square."}},
});

} // namespace
