// Cuts a part out of an object, or converts it to a hidden line.

#include "BMUtilities/SystemExtensions.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Geometry/ObjectEnds.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Operations/FernSelection.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Operations/ReplaceObjects.h"
#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Tools/Strokes/CaughtObjects.h"
#include "TessagramPro/Typing/ShowLocRec.h"
#include "TessagramProTools/Scissors/ScissorsHelp.h"
#include "TessagramProTools/Scissors/ScissorsOutline.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/InformArea.h"
#include "Tessagramdb/Layers/StLayerOfList.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"

using T = TGObjectType;

namespace {

ToolModeRec gScissorsMode;     ///< 1: the part remains as a hidden line
bool gScisChgPenColor = false; ///< the hidden line also gets the color of that style
const StoredSetting kMode("ScissorsMode", gScissorsMode, 0);
const StoredSetting kChgPenColor("ScisChgPenColor", gScisChgPenColor);

/// Whether the point is on the line itself, not just on its fill.
bool IsOnLineOf(TGPtr<TGDB> db, TGPoint where, const TGObject& object)
{
    // Works on a copy, because the fill and the hatch are taken off before picking.
    TGObject line = JoinablePath(object).Copy();
    line.SetFillPattern(kNonePat());
    line.SetHatch({});
    return PickInfoBase(db).PickOneObject(where, &line);
}

/// If a single object is selected, its line is picked first, even below other objects.
bool PickScissorsObject(TGPtr<TGDB> db, TGPoint where, TGObjectSpec& found)
{
    // With several objects selected, none of them has precedence, and the usual pick below
    // decides.
    if (db->GetSelectionInfo()->Count() == 1) {
        TGObjectIterator selected(db, false, &TGObject::SelectedObjectTest, RequestedLayers);
        if (selected.Next() && ScissorsOutline::CanCut(*selected.Object()) &&
            IsOnLineOf(db, where, *selected.Object())) {
            found = selected.Spec();
            return true;
        }
    }
    return PickOneObjS(db, where, found);
}

/// A line that is already dashed becomes a plain line.
void AdoptHiddenBreak(const TGObject& whole, TGObject& stretch)
{
    // A dimension line cannot serve as the hidden part, so a plain line with the attributes of the
    // whole object takes its place. The position is read first, because the assignment overwrites
    // it.
    if (stretch.ObjectType() == T::dimLine) {
        const TGLine place = stretch.Line();
        stretch = NewObjectLike(whole, T::line);
        stretch.SetLine(place);
    }
    // This line is never added to the drawing; it only receives a style, from which single
    // attributes are then copied. That way the pen color can be left out unless the setting asks
    // for it.
    TGObject style(T::line);
    if (whole.Dashed())
        GetNormalStyle(&style);
    else
        GetHiddenLineStyle(&style);
    stretch.SetLineWidth(style.PenSize());
    stretch.SetPenPattern(style.PenPattern());
    stretch.SetDash(style.Dash());
    // A part cut from a filled shape would otherwise bring the fill along.
    stretch.SetFillPattern(kNonePat());
    // Stretch has kept the arrows of the ends it reached, and here they go again.
    RemoveArrows(stretch);
    if (gScisChgPenColor)
        stretch.SetPenColor(style.PenColor());
}

// Handles one press from start to end. ToolDraw picks the object, Cut repeats Step while the
// button is down, and Place replaces the object. In between, the state is just the two positions
// in mFirst and mSecond, and their order tells the direction of the drag.
class ScissorsDraw : public BaseTool
{
public:
    using BaseTool::BaseTool;

    bool ToolDraw(TGPoint click) override;

private:
    void Cut(TGPoint click);
    void Step();
    void Place();

    bool IsHiddenBreak() const { return gScissorsMode.TheMode() == 1; }
    /// Returns the part between the two cuts, on the side of the drag.
    std::optional<TGObject> Between() const;
    void DrawStretch(TGStrokeworks* env) const;

    TGObjectSpec mObject;
    std::optional<ScissorsOutline> mOutline;
    double mFirst = 0, mSecond = 0; ///< positions of the cuts
    bool mTakesOtherSide = false;   ///< set by Alt, and applied as soon as the drag has a side
    TGPoint mPointer;
};

// Place clears mWorking, so a completed cut returns true. After Escape, Cut returns before Place,
// and mWorking is left alone.
bool ScissorsDraw::ToolDraw(TGPoint click)
{
    // The object is picked at the unsnapped point, where the pointer really is, whereas the cut
    // itself starts from the click as passed in.
    const TGPoint where = UnsnappedClick(mDB, click);
    if (!PickScissorsObject(mDB, where, mObject)) {
        mWorking = !MissedPick(mDB, where);
    } else if (ScissorsOutline::CanCut(*mObject)) {
        Cut(click);
    } else {
        BMU::TGSysBeep();
    }
    return !mWorking;
}

void ScissorsDraw::Cut(TGPoint click)
{
    const TGPoint start = UnsnappedClick(mDB, click);
    WorkOn(mObject.List());
    // The click also tells which outline of a region is meant. Step and Place use mOutline without
    // checking it, so it must be filled before either runs.
    mOutline.emplace(mDB, *mObject, click);
    mFirst = mSecond = mOutline->PositionOf(click);
    mPointer = click;
    mDB->SetLastClick(click);
    PlaySnipSnd();
    double releaseTime = mPressTime;
    // Step runs before the button is first checked, so it runs once even for a very quick click.
    do
        Step();
    while (mLoop.MouseDown(releaseTime));
    // Nothing has been changed up to here, since Step only draws, so leaving is enough to cancel.
    if (mLoop.Escaped())
        return;
    // A slight movement during a click would leave a tiny gap. Making both positions equal turns
    // it into a cut without a gap.
    if (SimilarOrQuickPt(mDB, mPressTime, releaseTime, start, mLoop.LastUnsnappedPt()))
        mSecond = mFirst;
    Place();
}

// Draws with the positions of the previous round, and then reads the pointer for the next one. In
// the first round both positions are equal, so no part is shown yet.
void ScissorsDraw::Step()
{
    mLoop.Scroll();
    Platform::SetCursor(Fernworks::smallPlusCsr());
    mBuffer.Show([this](TGStrokeworks* env) {
        DrawObj(mDB, env, *mObject, kHiliteDraw);
        DrawStretch(env);
        ExplodePts(mDB, env, mOutline->PointAt(mFirst), mOutline->PointAt(mSecond));
    });
    ShowLocationPt(mDB, mPointer);

    mLoop.NewTGMouseO(mTakesOtherSide, mPointer);
    // The previous mSecond goes in along with the pointer, because Follow needs it to keep the
    // direction of the drag.
    mSecond = mOutline->Follow(mFirst, mSecond, mPointer);
    // Moving mSecond by a whole turn keeps the same point but selects the other side: with cuts at
    // 0.2 and 0.5, it becomes -0.5, and the part grows from 0.3 to 0.7 of the outline. The
    // exchange comes last in the condition, so an Alt pressed before the drag has a side is kept
    // until it has one, and is then used up.
    if (mOutline->IsClosed() && mSecond != mFirst && std::exchange(mTakesOtherSide, false))
        mSecond += mSecond > mFirst ? -1 : 1;
}

std::optional<TGObject> ScissorsDraw::Between() const
{
    // Stretch needs ascending positions, but a drag can go either way. Equal positions give no
    // part.
    return mOutline->Stretch(std::min(mFirst, mSecond), std::max(mFirst, mSecond));
}

/// Draws the part as it will look, on a white background. The object itself only changes on release.
void ScissorsDraw::DrawStretch(TGStrokeworks* env) const
{
    std::optional<TGObject> stretch = Between();
    if (!stretch)
        return;
    // Copied before the hidden style is applied, so it has the width of the original line. The 3
    // added to it lets the white cover the highlighted object that Step has drawn beneath.
    TGObject ground = *stretch;
    ground.SetPenColor(kWhiteColor());
    ground.SetLineWidth(ground.PenSize() + 3);
    DrawObj(mDB, env, ground, kFrameDraw);
    if (IsHiddenBreak())
        AdoptHiddenBreak(JoinablePath(*mObject), *stretch);
    DrawObj(mDB, env, *stretch, IsHiddenBreak() ? kFrameDraw : kFaintGuidelineDraw);
}

// Collects what will replace the object, in order along the outline: the part before the first
// cut, the hidden part if there is one, and the part after the second cut.
void ScissorsDraw::Place()
{
    const auto [from, to] = std::minmax({mFirst, mSecond});
    std::vector<TGObject> pieces;
    const auto add = [&pieces](const std::optional<TGObject>& piece) {
        if (piece)
            pieces.push_back(*piece);
    };
    // A closed outline has no part before the first cut; the last stretch covers everything
    // outside the cuts.
    if (!mOutline->IsClosed())
        add(mOutline->Stretch(0, from));
    std::optional<TGObject> between = Between();
    if (between && IsHiddenBreak()) {
        AdoptHiddenBreak(JoinablePath(*mObject), *between);
        add(between);
    }
    // On a closed outline, this runs past the start: cuts at 0.2 and 0.5 leave 0.5 to 1.2. After a
    // click both cuts are equal, and the stretch is a full turn that opens the outline at that
    // point.
    add(mOutline->Stretch(to, mOutline->IsClosed() ? from + 1 : 1));

    mWorking = false;
    // A click on the end of an open object cuts nothing.
    if (!between && !mOutline->IsClosed() && pieces.size() < 2)
        return PlayMissedPickSnd();
    // Separate pieces seldom fill the whole area. A straight gap in a closed shape takes none of it away.
    const TGObject& shape = JoinablePath(*mObject);
    const bool isStraightGap = mOutline->IsClosed() && between && between->ObjectType() == T::line;
    // A single piece needs no help with the fill. A hidden part has lost its fill in
    // AdoptHiddenBreak, so with one among the pieces they are not even asked.
    const bool fillsAlone =
        pieces.size() < 2 || (!(between && IsHiddenBreak()) && CanFillAlone(shape, pieces));
    if (IsShape(shape) && !fillsAlone && !isStraightGap && !mOutline->IsRegion())
        KeepGround(shape, pieces);
    // Comes after the decisions about the fill, which count the pieces of the pressed outline and
    // must not include the rest of the region.
    mOutline->AddRest(pieces);
    // The list can be empty: a drag from 0 to 1 along an open object leaves nothing on either
    // side.
    ReplaceObjects(mDB, {{mObject, pieces}});
    PlaySnipSnd();
}

/// Selects the object at the pointer, so that it can be cut below others.
bool SelectAScissorsObject(TGPtr<TGDB> db)
{
    TGObjectSpec object;
    // Uses the plain pick on purpose of reach: PickScissorsObject would give precedence to the
    // object that is selected already, and another one could not be chosen over it.
    if (!PickOneObjS(db, db->UnsnappedPt(), object)) {
        PlayMissedPickSnd();
        return false;
    }
    if (!ScissorsOutline::CanCut(*object)) {
        BMU::TGSysBeep();
        return false;
    }
    PlayPickSound();
    // Clears the selection first, because PickScissorsObject prefers a selected object only if it
    // is the only one.
    db->UnselectAll();
    long selected = 0;
    return SelectAnObject(db, db->UnsnappedPt(), selected);
}

const ProceduralTool kScissorsTool({
    .id = fwScissorsToolID,
    .name = "Scissors",
    .tip = "Drag along an object where the gap goes, or click to cut it without a gap; Alt while dragging "
           "removes the other part of a closed shape, Alt-click selects the object to cut.",
    .row = ToolRow::scissors,
    .place = 1,
    .image = ":/TessagramProTools/Tools/Scissors.svg",
    .type = TGToolType::worksOnSelection,
    .needs = ToolNeeds::shapeToChange,
    .mode = &gScissorsMode,
    .press =
        [](TGPtr<TGDB> db, TGPoint click) {
            // Alt alone selects; with other keys added, the press cuts. Each cut has a
            // ScissorsDraw of its own, so no positions carry over to the next press.
            return KeysOfClick() == kOptionOnly ? SelectAScissorsObject(db)
                                                : ScissorsDraw(db).ToolDraw(click);
        },
    .preview =
        [](TGPtr<TGDB> db, TGStrokeworks* env) {
            TGObjectSpec object;
            // The same pick and the same test as in ToolDraw, so the object highlighted is the one
            // that a press would cut.
            if (PickScissorsObject(db, db->UnsnappedPt(), object) && ScissorsOutline::CanCut(*object))
                ShowCaught(db, env, {object});
        },
    .cursor = [] { SetToolCursor(OptionKeyIsDown() ? QCursor(Qt::ArrowCursor) : Fernworks::targetCsr()); },
    .dock = [] { return std::vector{ToolDock::Segments(kHiddenBreak, ToolModeStd(gScissorsMode))}; },
    .options =
        [](FWDialog& dialog) {
            ToolModeRec& mode = dialog.Edit(gScissorsMode);
            dialog.Segments("Cut:", kHiddenBreak, ToolModeStd(mode));
            // The color setting is read only when a hidden line is made, so it can be changed only
            // in that mode.
            dialog.check({"mChangePenColorBtn", "Change Pen Color"}, dialog.Edit(gScisChgPenColor))
                .EnabledWhen([&mode] { return mode.TheMode() == 1; });
        },
    .help = {.purpose = "Removes a part of an object, or converts it to a hidden line.",
             .picture = DrawScissorsHelp,
             .steps = {"Press on the object where the part starts.",
                       "Drag along the object to where the part ends, and release."},
             .keys = {"A click cuts the object in two, or opens a closed shape.",
                      "Tap Alt while dragging to use the other part of a closed shape.",
                      "Tap Shift, or use the buttons at the bottom of the window, to choose whether the part "
                      "is removed or becomes a hidden line.",
                      "To cut an object that is behind others, Alt-click it first."}},
});

} // namespace
