// Removes the part of a line between two edges, or extends the line to the next edge.

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Geometry/LineAgainstObjects.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Tools/Strokes/CatchDraw.h"
#include "TessagramProTools/Hatchet/HatchetJob.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Layers/StLayerOfList.h"
#include "Tessagramdb/Operations/ReplaceWithPieces.h"

namespace {

/// Mode 0 trims, mode 1 extends.
ToolModeRec gChopMode = [] {
    ToolModeRec mode;
    mode.SetMode(0);
    return mode;
}();

// The mode belongs to gChopMode, not to this record, but it is stored along with the record's
// fields.
struct aChopRec : SettingsRecord<aChopRec>
{
    ChopChoice choice = ChopChoice::crossingAndProjected;
    ChopVision vision = ChopVision::medium;

    // The same keys serve reading and writing. The mode passes through a local flag, which starts
    // with the current state and is copied back only after reading: a stored false for DoTrim sets
    // mode 1.
    void Keys(SettingKeys& key)
    {
        bool trims = gChopMode.TheMode() == 0;
        key("DoTrim", trims);
        key("ChopChoice", choice, 0, 1);
        key("Vision", vision, 0, 2);
        if (key.IsReading())
            gChopMode.SetMode(trims ? 0 : 1);
    }
};
aChopRec gChop;
// Has to stay below gChop and gChopMode. Objects in one source file are initialized from top to
// bottom, and Keys uses both.
const StoredSetting kStored("ChopToolSetting", gChop);

bool ExtendsNow()
{
    // The key inverts the mode: in mode 0 it extends, in mode 1 it trims.
    return (gChopMode.TheMode() == 1) != OptionKeyIsDown();
}

/// One click or stroke. Uses the edges that were there when it began.
class Hatchet
{
public:
    // The mode is fixed here together with the edges, so pressing or releasing the key later does
    // not change a stroke that has begun.
    Hatchet(TGPtr<TGDB> db, TGPoint press, const TGObject* onlyLine = nullptr)
        : mDB(db), mEdges(db, gChop.choice, gChop.vision, onlyLine), mPress(press), mExtends(ExtendsNow())
    {
    }

    bool Extends() const { return mExtends; }
    void SetEnd(TGPoint end) { mEnd = end; }
    void Show(TGStrokeworks* env, const TGObjectSpec& line) const;
    /// Returns false if no line had an edge to be cut at.
    bool Chop(const CaughtObjects& lines) const;

private:
    /// Uses the point at which the click or the stroke hits the line.
    HatchetResult ResultFor(const TGObjectSpec& line) const
    {
        // Until SetEnd is called, the press itself is used. It need not lie exactly on the line,
        // since BuildHatchetJob projects it.
        TGPoint where = mPress;
        if (mEnd)
            GotPtOnObj(mPress, *mEnd, *line, where);
        // Needs a name to last until BuildHatchetJob has returned; an unnamed temporary would end
        // with this statement.
        const StLayerOfList layer(mDB, line.List());
        return BuildHatchetJob(mDB, mEdges, *line, where, mExtends);
    }

    TGPtr<TGDB> mDB;
    const HatchetEdges mEdges;
    const TGPoint mPress;
    // Empty for a plain click and for the preview. Once set, each line is hit where the stroke
    // from mPress to here meets it.
    std::optional<TGPoint> mEnd;
    const bool mExtends;
};

void Hatchet::Show(TGStrokeworks* env, const TGObjectSpec& line) const
{
    const HatchetResult result = ResultFor(line);
    for (const TGLine& missing : result.missing)
        DrawScreenGuideLine(env, missing);
    // The line is drawn even if nothing can be cut, and the pieces go on top of it. Their flavor
    // tells the modes apart: highlighted when extending, weak when trimming.
    DrawObj(mDB, env, line, kHiliteDraw);
    for (const TGObject& piece : result.pieces)
        DrawObj(mDB, env, piece, mExtends ? kHiliteDraw : kWeakFillFrameDraw);
    // Without a cut, these are the ends that already lie on an edge, so the marks can appear
    // without any pieces.
    ExplodePts(env, result.chops);
}

bool Hatchet::Chop(const CaughtObjects& lines) const
{
    // All results are computed before the first replacement, while the list indexes of the caught
    // lines still hold. As the edges were collected earlier, cutting one line does not affect the
    // result for another.
    std::vector<std::pair<TGObjectSpec, std::vector<TGObject>>> chopped;
    for (const TGObjectSpec& line : lines)
        if (HatchetResult result = ResultFor(line); result.isChopped)
            chopped.emplace_back(line, std::move(result.pieces));
    // Leaves before the selection and the undo state are touched, so a miss changes nothing.
    if (chopped.empty())
        return false;
    // Lines that could not be cut lose their selection as well; afterwards the new pieces are what
    // is selected.
    mDB->UnselectAll();
    mDB->SetUndo();
    // Replaces all lines of a list together. Otherwise each half of a dual dimension would cut the other half
    // again.
    for (auto line = chopped.begin(); line != chopped.end();) {
        const TGObjectList list = line->first.List();
        std::vector<Replacement> replacements;
        // This loop moves the iterator for the outer one. Its first test always succeeds, so each
        // round makes progress. Only neighbors are grouped: lines from lists A, A, B lead to two
        // replacements, but A, B, A would lead to three.
        for (; line != chopped.end() && line->first.List() == list; ++line) {
            std::ranges::for_each(line->second, [](TGObject& piece) { piece.Select(); });
            replacements.push_back({(unsigned long)line->first.Index(), std::move(line->second)});
        }
        ReplaceWithPieces(mDB, list, std::move(replacements));
    }
    mExtends ? PlayExtendSnd() : PlaySnipSnd();
    return true;
}

// Sets the result only on success, so the caller's object stays as it was after a miss.
bool PickGoodHatchetObject(TGPtr<TGDB> db, TGPoint where, TGObjectSpec& found)
{
    TGObjectSpec picked;
    if (!PickUnlockedObjS(db, where, picked) || !GoodHatchetPick(&*picked))
        return false;
    found = picked;
    return true;
}

bool DoHatchetTool(TGPtr<TGDB> db, TGPoint)
{
    // A snapped point could land right on an edge and no longer tell which side of it was meant.
    const TGPoint click = db->UnsnappedPt();
    // Shared by the callbacks below, which copy the pointer and not the tool state. The end that
    // show sets is therefore the one act cuts with. No single line is passed, because a stroke may
    // catch several and each needs its edges.
    const auto hatchet = std::make_shared<Hatchet>(db, click);
    return CatchDraw(
               db, {
                       .pick = [db](TGPoint where,
                                    TGObjectSpec& found) { return PickGoodHatchetObject(db, where, found); },
                       .click =
                           [hatchet](const TGObjectSpec& line) {
                               if (!hatchet->Chop({line})) {
                                   PlayMissedPickSnd();
                                   SayUntilNextPress(hatchet->Extends()
                                                         ? u"There is no edge ahead"_qs
                                                         : u"Nothing crosses the line here"_qs);
                               }
                               // True after a miss too, which has been reported by then. A stroke
                               // returns the result of Chop instead and gives no message here.
                               return true;
                           },
                       .which = GoodHatchetPick,
                       .show =
                           [hatchet](TGStrokeworks* env, const CaughtObjects& lines, TGPoint pointer) {
                               // Has to come before Show, which works out the hit on each line
                               // from the current end.
                               hatchet->SetEnd(pointer);
                               for (const TGObjectSpec& line : ShownOf(lines))
                                   hatchet->Show(env, line);
                           },
                       .act = [hatchet](const CaughtObjects& lines) { return hatchet->Chop(lines); },
                       .byLine = true,
                   })
        .ToolDraw(click);
}

void Preview(TGPtr<TGDB> db, TGStrokeworks* env)
{
    const TGPoint pointer = db->UnsnappedPt();
    // The edges are collected anew for each preview. This instance serves just one line, so it may
    // leave out edges that can't reach it. It lives until Show has returned.
    if (TGObjectSpec line; PickGoodHatchetObject(db, pointer, line))
        Hatchet(db, pointer, &*line).Show(env, line);
}

void ShowOptions(FWDialog& dialog)
{
    // Both sets of labels below follow the order of their enums. The pixel values are written out
    // here and must match kShortestInPixels in HatchetEdges.cpp.
    aChopRec& set = dialog.Edit(gChop);
    dialog.Segments({"mNibbleExtendBtn", "Click to:"}, kTrimOrExtend, ToolModeStd(dialog.Edit(gChopMode)));
    dialog.radio({"mTrimToBtns", "Edges:"},
                 {"Where they cross the line", "Also where they would cross it if extended"}, set.choice);
    // The length only matters for extended edges. The condition refers to the edited record, so it
    // follows the choice as it changes.
    dialog.choice({"mSensitivityBtns", "Shortest edge:"}, {"4 pixels", "8 pixels", "16 pixels"}, set.vision)
        .EnabledWhen([&set] { return set.choice == ChopChoice::crossingAndProjected; });
}

// The cursors in modeCursors are in the order of the modes, 0 trims and 1 extends. The cursor
// callback asks ExtendsNow each time instead, so it also reflects a held key.
const ProceduralTool kHatchetTool({
    .id = fwHatchetToolID,
    .name = "Hatchet",
    .tip = "Click a line to remove the part between two edges. For several, press beside them, pause, and "
           "drag across the parts to remove. Alt extends instead; tap Shift to switch between the two.",
    .row = ToolRow::trim,
    .place = 6,
    .image = ":/TessagramProTools/Tools/Hatchet.svg",
    .type = TGToolType::worksOnSelection,
    .needs = ToolNeeds::shapeToChange,
    .takes = "Works on lines",
    .mode = &gChopMode,
    .modeCursors = {Fernworks::nibble, Fernworks::lengthen},
    .press = DoHatchetTool,
    .preview = Preview,
    .cursor = [] { SetToolCursor(ExtendsNow() ? Fernworks::lengthen() : Fernworks::nibble()); },
    .keepsDoubleClicks = true,
    .dock = [] { return std::vector{ToolDock::Segments(kTrimOrExtend, ToolModeStd(gChopMode))}; },
    .options = ShowOptions,
    .help = {.purpose = "Removes the part of a line between two edges: a wall in an opening, a pipe behind "
                        "another pipe.",
             .steps = {"Point at the part to remove to see the result.", "Click.",
                       "For several lines, press beside them, pause, and drag across the parts to remove."},
             .keys = {"Hold Alt to extend a line to the next edge. Edges outside the window do not count.",
                      "Tap Shift to switch between removing and extending."}},
});

} // namespace
