// Places lines or guide lines parallel to an edge, on one side or on both.

#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Feedback/LegHighlights.h"
#include "TessagramPro/Feedback/ShowTips.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ScopeSavers.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Tools/Offsets/OffsetDraw.h"
#include "TessagramPro/Typing/FernEdit.h"
#include "TessagramProTools/Favorites/FavoriteOffsets.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGGesture.h"
#include "Tessagramdb/Operations/StoreObjects.h"

using T = TGObjectType;

namespace {

// The tool's settings on top of the two lengths in OffsetLengths. A drag works on its own copy of
// them, while the dock and the favorites change the global record.
struct aOffsetLineSet : OffsetLengths, SettingsRecord<aOffsetLineSet>
{
    short NbrOffsets = 1;
    bool CopyAttr = true;     ///< true: attributes of the edge's object, false: those of the tool
    bool OnCurrLayer = false; ///< false: on the layer of the edge's object
    bool PlaceGuides = false;
    bool DualOffset = false; ///< adds a second line, a fixed distance farther out
    short ClickChoice = 0;   ///< 1: each click offsets the previous line again

    bool IsChain() const { return ClickChoice == 1; }

    void Keys(SettingKeys& key)
    {
        OffsetLengths::Keys(key);
        key("NbrOffsets", NbrOffsets, 1);
        key("CopyAttr", CopyAttr);
        key("OnCurrLayer", OnCurrLayer);
        key("PlaceGuides", PlaceGuides);
        key("DualOffset", DualOffset);
        key("ClickChoice", ClickChoice, 0, 1);
    }
};
aOffsetLineSet gOffsetLineSet;
ToolModeRec gOffLineToolMode; ///< 0: the distance from the options, 1: the distance to the pointer
// These objects refer to the records above, so they have to be defined after them. PlaceGuides is
// stored under a name of its own as well as within the whole record.
const StoredSetting kStored("OffLnSet", gOffsetLineSet);
FirstValues gFirst("OffLnSet", gOffsetLineSet.FirstLengths());
const StoredSetting kStoredGuides("OLPlaceGuides", gOffsetLineSet.PlaceGuides);
const StoredSetting kStoredMode("OffsetLineTMode", gOffLineToolMode, 0);

bool FollowsPointer()
{
    return gOffLineToolMode.TheMode() == 1;
}

/// If the user sets a distance, the tool uses it.
void UseSetDistance()
{
    // With two lines, the set distance is the gap between them and the pointer still gives the
    // offset, so the mode must stay at 1.
    if (!gOffsetLineSet.DualOffset) // otherwise it is the distance between both lines
        gOffLineToolMode.SetMode(0);
}

// Connects the favorites to this tool: the first function reads the current offset, the second
// applies a chosen one and then treats it like a distance that the user has set.
struct FavoriteLineOffsets : FavoriteOffsets
{
    FavoriteLineOffsets()
        : FavoriteOffsets("org.tessagram.FernworksFavoriteOffsets.plist", "FavoriteOffsets",
                          {[](TGPtr<TGDB> db) { return gOffsetLineSet.GetBaseOffset(db); },
                           [](const BaseOffset& favorite) {
                               gOffsetLineSet.Set(favorite);
                               UseSetDistance();
                           }})
    {
    }
};
/// As read from the file when the tool was chosen, or after its dialog.
FavoriteLineOffsets gFavorites;

// Starts from a new object, so that nothing from an earlier reading is left.
void ReadFavorites()
{
    gFavorites = {};
    gFavorites.ReadIn();
}

// Draws the lines for one press. OffsetDraw runs the drag, and the overrides here supply the
// source edge, the resulting lines and the list they go to. Two edges are kept, mSource for the
// side of the pointer and mOtherSide for the opposite one. They begin as the same line and
// separate only when a chain goes on.
class DrawOffsetLine : public OffsetDraw
{
public:
    explicit DrawOffsetLine(TGPtr<TGDB> db) : OffsetDraw(db, gOffLineToolMode, gOffsetLineSet, kClipNone)
    {
        // If Alt was down at the press, it already means both sides, so the loop is told that the
        // key is taken and does not also swap the distances.
        mLoop.SetOptionIsTaken(mBothSides);
        // A chain adds one offset per click, so its number is fixed at 1, but only in this drag's
        // copy. Otherwise mNumber points into that copy and lets the base class reach the number.
        if (mSet.IsChain())
            mSet.NbrOffsets = 1;
        else
            mNumber = &mSet.NbrOffsets;
    }

    bool ToolDraw(TGPoint click) override
    {
        // The chain begins only after the first line was placed; a cancelled drag ends here.
        if (OffsetDraw::ToolDraw(click) && mSet.IsChain())
            GoOnOffsetting();
        return !mWorking;
    }

private:
    bool FindSource(TGPoint press) override
    {
        // The pick writes the end points of the edge into mOtherSide, and TakeSource then builds
        // mSource from them. TakeSource must therefore not be called before the pick.
        return mEdge.PickAllLinePtsDeepOrGuide(press, mOtherSide.p1, mOtherSide.p2) && TakeSource(mEdge);
    }
    bool TakeSource(const PickInfoRec&) override
    {
        mSource = TGObject(T::line);
        mSource.SetLine(mOtherSide);
        return true;
    }
    // The order of the tests matters: guide lines go to the guide list even if the current layer
    // is chosen. An edge inside a group is passed to ListForResult, since its own list is that of
    // the group.
    TGObjectList ResultList() const override
    {
        if (PlacesGuides())
            return mDB->GuideLineList();
        if (mSet.OnCurrLayer)
            return mDB->CurrentList();
        return mEdge.InGroup() ? ListForResult(mDB, mDB->CurrentList(), mEdge.LayerList())
                               : ListBeside(mEdge.TheObjS());
    }
    // Guide lines are measured in the list of the edge's layer, although they are stored in the
    // guide list.
    TGObjectList MeasuredList() const override { return PlacesGuides() ? mEdge.LayerList() : ResultList(); }

    // Swaps the distances both in the global settings and in the lengths of this drag, so that the
    // line being drawn follows at once.
    void OptionWasPressed() override
    {
        gFirst.Let([] { gOffsetLineSet.Exchange(); });
        mLengths.Exchange();
    }

    // An offset from a guide line is a guide line too, whatever the setting says.
    bool PlacesGuides() const { return mSet.PlaceGuides || mEdge.TheObjS()->ObjectType() == T::guideLine; }

    TGObject NewLine() const
    {
        if (PlacesGuides())
            return TGObject(T::guideLine);
        if (!mSet.CopyAttr)
            return NewToolObject(T::line);
        const TGObject& source = mEdge.TheObjS();
        TGObject line = NewEdgeLike(source, T::line);
        // Pictures, PDFs and text can be the source of an edge but have no line style worth
        // copying, so the line gets the normal one.
        if (source.WhatObjInSet(T::bits, T::pdf, T::kAdvText))
            GetNormalStyle(&line);
        unsigned long layer = 0;
        // Comes last, because a layer that imposes its color has to win over the copied pen color.
        if (RGBColor color;
            mDB->FindMatchingLayer(ResultList(), layer) && UseLayerColor(mDB, int(layer), color))
            SetObjectPenColor(color, line);
        return line;
    }

    // Moves both end points by the same distance to the given side, so the result is as long as
    // the edge.
    TGObject Parallel(const TGLine& edge, aDirection side, double distance) const
    {
        TGLine place;
        aParOffSpec(side, distance).OffsetLinePts(edge.p1, edge.p2, place.p1, place.p2);
        TGObject line = NewLine();
        line.SetLine(place);
        return line;
    }

    std::vector<TGObject> OnSide(const TGLine& edge, aDirection side) const
    {
        // Only while following the pointer are there two separate distances. In the fixed mode the
        // set distance is the offset itself, so no second line is drawn.
        const bool isDual = mSet.DualOffset && FollowsPointer();
        std::vector<TGObject> lines;
        // With the pointer at 20, a set distance of 5 and two offsets, this gives lines at 20, 25,
        // 40 and 45. The set distance is added once to each offset and is not multiplied. Place
        // relies on the order: the last line is the outermost.
        for (int i = 1; i <= mSet.NbrOffsets; ++i) {
            lines.push_back(Parallel(edge, side, i * mSpec.distance));
            if (isDual)
                lines.push_back(Parallel(edge, side, FixedDistance() + i * mSpec.distance));
        }
        return lines;
    }
    // Uses the same distance with the side reversed, measured from mOtherSide. Empty unless Alt
    // was down at the press.
    std::vector<TGObject> OnOtherSide() const
    {
        aParOffSpec other = mSpec;
        other.Reverse();
        return mBothSides ? OnSide(mOtherSide, other.side) : std::vector<TGObject>();
    }
    std::vector<TGObject> Results() const override
    {
        std::vector<TGObject> lines = OnSide(mSource.Line(), mSpec.side);
        std::ranges::copy(OnOtherSide(), std::back_inserter(lines));
        return lines;
    }

    void Place() override
    {
        const TGObjectList target = ResultList();
        // Both sides are worked out before anything is stored and before the source edges move on
        // below.
        const std::vector<TGObject> here = OnSide(mSource.Line(), mSpec.side), there = OnOtherSide();
        for (const std::vector<TGObject>& lines : {here, there})
            for (const TGObject& line : lines)
                SetObjectInList(line, mDB, target);
        if (!mSet.IsChain())
            return;
        // Remembered for Measure, which needs to know where the pointer was and which way the
        // chain went.
        mPlaced = {mPointer, mSpec.side};
        // The next offset starts from the outermost new line: with a distance of 10, successive
        // clicks on one side give lines at 10, 20 and 30 from the first edge. At least one offset
        // is made, so there is a last line to take. With two lines, the chain goes on from the
        // farther one.
        mSource.SetLine(here.back().Line());
        if (!there.empty())
            mOtherSide = there.back().Line();
    }

    /// A typed distance may be beyond the pointer. Until the pointer moves, the chain continues in the same
    /// direction.
    void Measure() override
    {
        // The base class has to measure first, since it sets the side that is corrected here. If
        // 100 is typed with the pointer 30 from the edge, the new line lies beyond the pointer,
        // and measuring from it would turn the chain back toward the edge.
        OffsetDraw::Measure();
        if (mPlaced && SimilarOnScreen(mDB, mPointer, mPlaced->pointer))
            mSpec.side = mPlaced->side;
    }

    /// Continues until Escape, Return, or a second click at the same place. Lines that were placed are kept.
    /// Each click is an undo step.
    void GoOnOffsetting()
    {
        // Belongs to this function's scope and so covers the whole chain.
        SnapSetter snaps(false, false);
        snaps.RestoreOSnap();
        FernEdit edit(mDB);
        SetUpEdit(edit);
        for (;;) {
            // Saved before tracking, because tracking moves mPointer. IsMeant compares the two to
            // recognize a second click at the same place.
            const TGPoint last = mPointer;
            if (!IsMeant(TrackNextPoint([&] { return Step(edit); }), last, mPointer))
                return;
            // With hardly any distance the new line would lie on the previous one, so the click is
            // ignored and the chain goes on.
            if (mSpec.distance <= kCollapsed)
                continue;
            // Placed after both checks, so that a click which ends the chain or is ignored leaves
            // no empty undo step.
            BeginNextStep(mDB);
            mDB->UnselectAll();
            mDB->SetUndo();
            Place();
        }
    }

    // A copy, so that the limit of one offset in a chain does not reach the user's settings.
    aOffsetLineSet mSet = gOffsetLineSet;
    // Read once, when the button goes down. Pressing or releasing Alt later does not change the
    // number of sides.
    const bool mBothSides = OptionKeyIsDown();
    PickInfoRec mEdge{mDB};
    TGLine mOtherSide; ///< the lines on the other side are offset from this one
    struct Placed
    {
        TGPoint pointer;
        aDirection side;
    };
    std::optional<Placed> mPlaced; ///< the previous line of a chain
};

void UpdateOffsetLineTool(TGPtr<TGDB> db, TGStrokeworks* env)
{
    // The highlight appears in both modes, but the tip with the distance only in the fixed one,
    // where the distance is known before the drag.
    HighlightLegOrGuideUnderPointer(db, env);
    if (gOffLineToolMode.TheMode() == 0)
        ShowTipsBaseOffset(db, env->Context(), nullptr, gFavorites.ShownOffset(db), db->UnsnappedPt());
}

// The rows are bound to the global settings, so a change here counts for the next press. Two lines
// can be chosen only while the pointer is followed, as OnSide ignores the setting otherwise.
std::vector<ToolDock::Row> Dock()
{
    aOffsetLineSet& set = gOffsetLineSet;
    std::vector<ToolDock::Row> rows{
        ToolDock::Segments(kInteractiveFixed, ToolMode(gOffLineToolMode)), ToolDock::Number(set.NbrOffsets),
        ToolDock::Segments(kUseGuidelines, set.PlaceGuides),
        ToolDock::Segments(kDualOffset, set.DualOffset).EnabledWhen(FollowsPointer),
        ToolDock::Segments(kClickChoice, set.ClickChoice)};
    std::ranges::copy(gFavorites.Buttons(ActiveDrawingWindow()), std::back_inserter(rows));
    return rows;
}

void OffsetLineToolDialog(TGPtr<TGDB> db)
{
    FWDialog dialog(db, u"Offset Line, One or Both Sides"_qs);
    // A list of its own, read from the file. It is written back only if the dialog is accepted, so
    // cancelling drops the edits.
    FavoriteLineOffsets favorites;
    favorites.ReadIn();
    aOffsetLineSet& set = dialog.Edit(gOffsetLineSet);
    // Guide lines take neither attributes nor a layer from these settings, so those two boxes are
    // disabled for them.
    const auto placesLines = [&set] { return !set.PlaceGuides; };

    dialog.Segments("Distance:", InteractiveFixedBtn, ToolMode(dialog.Edit(gOffLineToolMode)));
    dialog.WhenALengthIsTyped(UseSetDistance);
    AddLengthRows(dialog, "Offset:", set);
    dialog.button({"mSwitchBtn", "Swap"}, [&set] { set.Exchange(); });
    dialog.Segments("Clicks:", ClickChoiceBtn, set.ClickChoice);
    dialog.Whole({"mNumberText", "Number:"}, set.NbrOffsets, 1).EnabledWhen([&set] {
        return !set.IsChain();
    });
    dialog.Segments("Lines:", DualOffsetBtn, set.DualOffset).EnabledWhen(FollowsPointer);
    dialog.check({"mGuidesBtn", "Place guide lines"}, set.PlaceGuides);
    dialog.check({"mCopyAttrBtn", "Copy Attributes"}, set.CopyAttr).EnabledWhen(placesLines);
    dialog.check({"mCurrLayerBtn", "Place on Current Layer"}, set.OnCurrLayer).EnabledWhen(placesLines);
    favorites.AddRows(dialog);
    dialog.Help([db] { ShowToolHelp(db); });
    if (dialog.RunDialog())
        favorites.WriteOut();
    // Runs after cancelling as well, so that the dock shows what the file now holds.
    ReadFavorites();
}

void DrawHelp(HelpPicture& picture)
{
    // The result is 70 from the edge although the pointer is released 50 from it, as happens with
    // a set distance.
    picture.Line({60, 130}, {380, 130}, HelpPicture::original);
    picture.Line({60, 60}, {380, 60}, HelpPicture::result);
    picture.Guide({180, 130}, {210, 80});
    picture.Click({180, 130}, 1);
    picture.Click({210, 80}, 2);
}

const ProceduralTool kOffsetLineTool({
    .id = fwOffsetLineToolID,
    .name = "Offset Line, Both Sides",
    .tip = "Drag from an edge to the side where the new line goes; press with Alt held to draw lines on both "
           "sides. While dragging, Alt uses the other distance in the options, Shift follows the pointer.",
    .row = ToolRow::offsetLines,
    .place = 1,
    .image = ":/TessagramProTools/Tools/OffsetLine.svg",
    .capabilities = kControlsOfALine,
    .needs = ToolNeeds::object,
    .mode = &gOffLineToolMode,
    .press = [](TGPtr<TGDB> db, TGPoint click) { return DrawOffsetLine(db).ToolDraw(click); },
    .activate =
        [](bool active) {
            // Empties the favorites when the tool is left, and reads them again each time it is
            // chosen, which picks up changes to the file.
            gFavorites = {};
            if (active)
                ReadFavorites();
        },
    .style = &gNormalLineToolNum,
    .givesStyleBack = true,
    .preview = UpdateOffsetLineTool,
    .cursor = [] { SetToolCursor(OptionKeyIsDown() ? Fernworks::targetTwoWays() : Fernworks::targetCsr()); },
    .dock = Dock,
    .dialog = OffsetLineToolDialog,
    .help = {.purpose = "Draws lines parallel to an edge: axes, cavities, guide lines.",
             .picture = DrawHelp,
             .steps = {"Press on a line, a side of a shape or a guide line.",
                       "Drag to the side where the new line goes, and release."},
             .keys = {"Press with Alt held to draw lines on both sides.",
                      "Press Alt while dragging to swap the two distances in the options.",
                      "Shift switches between a fixed distance and following the pointer: hold it for one "
                      "line, or tap it to keep the change.",
                      "Press Tab to type the distance and the number.",
                      "The buttons with numbers are your favorite distances. Add more in the options.",
                      "With Multiple Clicks, each click draws one more line. Press Escape to finish."}},
});

} // namespace
