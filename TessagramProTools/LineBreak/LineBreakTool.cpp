// Shows that a line passes another one without joining it.

#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Operations/ObjectFilters.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramPro/Tools/Strokes/CaughtObjects.h"
#include "TessagramPro/Tools/Strokes/ObjectToObject.h"
#include "TessagramPro/Tools/Strokes/StrikeToEdge.h"
#include "TessagramProTools/LineBreak/LineBreakJob.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"

namespace {

// Shared by both ways of drawing, the cursor, the dock and the options. Each LineBreakJob copies
// it, so a job works with the same settings from beginning to end.
aLineBreakRec gLineBreakSet;
const StoredSetting kStored("LineBreakSet", gLineBreakSet);

// Admits no dimensions. A dimension in the fence could set LineBreaks::spot, and then the cuts in
// all the other lines would be neither drawn nor placed.
bool IsBreakable(const TGObject* object)
{
    return (object->ObjectType() == TGObjectType::line || HasStraightSides(*object)) &&
           AllVisUnlockedNonRefObjs(object);
}

// Wider than what can be passed, since PickLineBreak accepts only elliptic curves. It serves to
// choose the remarks.
bool IsCurve(const TGObject& object)
{
    return IsElliptic(object) || object.WhatObjInSet(TGObjectType::smooth, TGObjectType::bez) ||
           IsSplineID(&object);
}

/// Drag across several lines, then click the line that they pass.
class FenceBreak : public StrikeToEdge
{
public:
    using StrikeToEdge::StrikeToEdge;

private:
    TrimInfoRec Strike() const override { return {mDB, {mStart, mEnd}, IsBreakable}; }
    void DrawResult(TGStrokeworks* env) override { Breaks().Draw(mDB, env); }
    bool GoToEdge() override { return Breaks().Place(mDB); }

    // Computes everything from the current points at each call. The feedback and the final placing
    // both go through here, so what is placed follows the same rules as what was shown.
    LineBreaks Breaks() const
    {
        LineBreaks results;
        std::vector<TGObjectSpec> broken;
        // All struck lines are kept out of the pick, since any of them may lie in front at the
        // click.
        for (const aTrimObjRec& struck : mStruck.objects)
            broken.push_back(struck.object);
        const std::optional<LineBreakPick> crossing = PickLineBreak(mDB, mEdgePt, broken);
        if (!crossing)
            return results;
        LineBreakJob job(mDB, gLineBreakSet, *crossing);
        // All arcs point to the same side, toward the end of the drag that is closer to the click.
        const TGPoint fence = mStruck.stroke.Delta();
        const TGPoint fromMiddle = mEdgePt - mStruck.CrossLine().MidPt();
        // The sign of the dot product tells which half of the drag the click is in. For a drag
        // from (0, 0) to (0, 100) with its middle at (0, 50), a click at (40, 20) gives −3000, so
        // the arcs point toward (0, −100).
        job.JumpToward(fromMiddle.Dot(fence) < 0 ? fence * -1 : fence);
        for (const aTrimObjRec& struck : mStruck.objects)
            job.Break(struck.object, struck.crossPt, results);
        return results;
    }
};

// Breaks one object. The first point chooses the target and the side to keep, the second one the
// line or curve that it passes.
class DrawLineBreak : public ObjectToObject
{
public:
    using ObjectToObject::ObjectToObject;

private:
    bool TakesFirst() const override
    {
        TGObjectSpec target;
        // The pick has to succeed first, because the second test dereferences the target.
        return PickOneObjS(mDB, mFirstPt, target) && AcceptableLineBreakPick(mDB, mFirstPt, target);
    }
    bool PressBeside() override
    {
        // This only shows a remark; the press is still handled below.
        if (TGObjectSpec pressed; PickOneObjS(mDB, mFirstPt, pressed) && IsCurve(*pressed))
            SayUntilNextPress(u"Works on lines, polygons, rectangles and dimensions"_qs);
        if (MissedPick(mDB, mFirstPt))
            mWorking = false;
        else if (gLineBreakSet.ClickPause && PressPauses(mFirstPt))
            mWorking = !FenceBreak(mDB).ToolDraw(mFirstPt);
        return !mWorking;
    }
    void SetOurCursor() const override { Platform::SetCursor(Fernworks::targetCsr()); }
    void DrawResult(TGStrokeworks* env) override { Breaks().Draw(mDB, env); }
    bool Join() override
    {
        const bool isBroken = Breaks().Place(mDB);
        if (!isBroken) {
            // Nothing was placed, so the remark depends on what was picked second: a symbol, a
            // curve that PickLineBreak refuses, or something that could be passed but gave no
            // change.
            const TGObject& passed = *mSecond.TheObjS();
            SayUntilNextPress(passed.ObjectType() == TGObjectType::user ? kLiesInSymbol
                              : IsCurve(passed) && !IsElliptic(passed)
                                  ? u"Breaks at lines, arcs and ellipses, not at other curves"_qs
                                  : u"There is no intersection left to break"_qs);
        }
        return isBroken;
    }

    LineBreaks Breaks() const
    {
        LineBreaks results;
        // For a member of a group, the target is the group, which lets Break recognize a dimension
        // and cover it.
        const TGObjectSpec target = mFirst.Outermost();
        const std::optional<LineBreakPick> crossing = PickLineBreak(mDB, mSecondPt, {&target, 1});
        if (!crossing)
            return results;
        LineBreakJob job(mDB, gLineBreakSet, *crossing);
        if (mOption)
            job.FlipJump();
        job.Break(target, mFirstPt, results);
        return results;
    }
};

bool DrawsFence()
{
    // Needs Alt without other modifier keys. The cursor uses the same test, so it shows in advance
    // which of the two a press will start.
    return gLineBreakSet.OptClick && GetModKeys() == kOptionOnly;
}

bool DoLineBreakTool(TGPtr<TGDB> db, TGPoint click)
{
    // The fence starts at the pointer itself, since a snapped point could move the stroke onto a
    // nearby object.
    return DrawsFence() ? FenceBreak(db).ToolDraw(UnsnappedClick(db, click))
                        : DrawLineBreak(db).ToolDraw(click);
}

void UpdateLineBreakTool(TGPtr<TGDB> db, TGStrokeworks* env)
{
    TGObjectSpec target;
    // Highlights what DrawLineBreak::TakesFirst would accept, with the same two tests in the same
    // order. Nothing is highlighted while Alt is down, as that press may start a fence.
    if (!OptionKeyIsDown() && PickOneObjS(db, db->UnsnappedPt(), target) &&
        AcceptableLineBreakPick(db, db->UnsnappedPt(), target))
        ShowCaught(db, env, {target});
}

/// Resets the gap to that of extension lines, unless they start at the part, or to the length of triangles.
void ResetGap(TGPtr<TGDB> db)
{
    const double gap = gLineBreakSet.EndType == 1 ? gLineBreakSet.TriagSize : db->DimensionSetup().WitShort();
    gLineBreakSet.ToScale = false;
    // The gap must stay above zero, so a setup without a positive length falls back to the default
    // of 9.
    gLineBreakSet.OnPTrimAmt = gap > 0 ? gap : aLineBreakRec().OnPTrimAmt;
    // The scaled gap is set along with the one on paper, so that both stand for the same size when
    // ToScale is switched on again.
    gLineBreakSet.TrimAmt = ScaleToGlobal(db, gLineBreakSet.OnPTrimAmt);
}

void DrawHelp(HelpPicture& picture)
{
    // The picture after the break repeats the first one 220 further right. Its duct is at 310, and
    // the pipe runs from 230 to 298 and from 322 to 390, which leaves 12 free on each side.
    constexpr double kDuct = 90, kPipe = 95, kHalf = 80, kGap = 12, kAfter = 220;
    picture.Line({kDuct, 25}, {kDuct, 165}, HelpPicture::original);
    picture.Line({kDuct - kHalf, kPipe}, {kDuct + kHalf, kPipe}, HelpPicture::original);
    picture.Click({kDuct - 45, kPipe}, 1);
    picture.Click({kDuct, 135}, 2);
    picture.Line({kDuct + kAfter, 25}, {kDuct + kAfter, 165}, HelpPicture::original);
    for (const int side : {-1, 1})
        picture.Line({kDuct + kAfter + side * kGap, kPipe}, {kDuct + kAfter + side * kHalf, kPipe},
                     HelpPicture::result);
}

const ProceduralTool kLineBreakTool({
    .id = fwLineBreakToolID,
    .name = "Break at Crossing",
    .tip = "Drag from the line or side to break to the line that it crosses; Alt while dragging flips a jump "
           "arc. To break several, press beside them, pause, drag across them, and click the line that they "
           "cross.",
    .row = ToolRow::trim,
    .place = 3,
    .image = ":/TessagramProTools/Tools/LineBreak.svg",
    .needs = ToolNeeds::shapeToChange,
    .press = DoLineBreakTool,
    .preview = UpdateLineBreakTool,
    .cursor = [] { SetToolCursor(DrawsFence() ? Fernworks::smear() : Fernworks::targetCsr()); },
    .dock =
        [] {
            return std::vector{ToolDock::Segments(kLineBreak, gLineBreakSet.TheMode),
                               ToolDock::Segments(kLineBreakTriangle, gLineBreakSet.EndType).EnabledWhen([] {
                                   // Agrees with HasTriangles, which ignores EndType for a jump.
                                   // The chosen end type is kept and applies again with another
                                   // mode.
                                   return !gLineBreakSet.IsJump();
                               })};
        },
    .options =
        [](FWDialog& dialog) {
            aLineBreakRec& set = dialog.Edit(gLineBreakSet);
            // Reads the record that the dialog edits, so the controls for triangles follow the
            // mode chosen there.
            const auto hasEnds = [&set] { return !set.IsJump(); };
            dialog.Segments("Break:", LineBreakBtn, set.TheMode);
            dialog.Segments("Ends:", LineBreakTriangleBtn, set.EndType).EnabledWhen(hasEnds);
            dialog.ScaledLength({"mTrimAmountText", "Gap:"}, set.ToScale, set.TrimAmt, set.OnPTrimAmt,
                                set.SizeUnit);
            dialog.button({"mResetBtn", "As in Dimensions"}, [db = dialog.db()] { ResetGap(db); });
            dialog.PaperLength({"mSizeText", "Triangles:"}, set.TriagSize, set.TrSizeUnit)
                .EnabledWhen(hasEnds);
            dialog.SizeUnitChoice("Unit:", set.TrSizeUnit).EnabledWhen(hasEnds);
            dialog.check({"mOptionClickBtn", "Hold Alt to drag across several lines"}, set.OptClick);
            dialog.check({"mClickPauseDragBtn", "Press beside them and pause to do the same"},
                         set.ClickPause);
        },
    .help = {.purpose = "Shows that a pipe, a wire or a dimension passes another line without joining it.",
             .picture = DrawHelp,
             .steps = {"Press on the line, or the side of a polygon, to break. If only one part stays, press "
                       "on the part to keep.",
                       "Drag to the line, arc or circle that it crosses, or click it."},
             .keys = {"To break several lines, press beside them, pause, drag across them, and click the "
                      "line that they cross.",
                      "A jump arc bulges to the side where you click. Hold Alt to flip it.",
                      "Dimensions are not cut: a white spot covers the lower of the two lines instead."}},
});

} // namespace
