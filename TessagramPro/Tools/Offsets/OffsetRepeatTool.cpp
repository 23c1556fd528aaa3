// Draws lines or guide lines at equal distances, from a line or side to the pointer.

#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Feedback/LegHighlights.h"
#include "TessagramPro/Feedback/ShowTips.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/SelectionTools.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Text/TextLooks.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramPro/Tools/Offsets/OffsetDraw.h"
#include "TessagramPro/Typing/ShowLocRec.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/Operations/StoreObjects.h"

using T = TGObjectType;

namespace {

struct aOffsetRepeatSet : OffsetLengths, SettingsRecord<aOffsetRepeatSet>
{
    // Lists what is saved under the record's name, with the inherited lengths first. A new setting
    // has to be added here to be kept.
    void Keys(SettingKeys& key)
    {
        OffsetLengths::Keys(key);
        key("CopyAttr", CopyAttr);
        key("DoGuides", DoGuides);
    }

    bool CopyAttr = false; ///< those of the clicked object, or else the tool's
    // Takes precedence over CopyAttr: NewLine tests it first, and the dialog disables the other
    // choice while it is on.
    bool DoGuides = true;
};
aOffsetRepeatSet gOffRepeat2DSet;
const StoredSetting kSet("OffRepeatSet", gOffRepeat2DSet);
// Uses the same name as the stored setting above. Both refer to the record, which is therefore
// defined before them.
FirstValues gFirst("OffRepeatSet", gOffRepeat2DSet.FirstLengths());

/// Whether the object is a reference to another drawing, as stored in old files.
bool IsReferenceGroup(const TGObject& object)
{
    constexpr short kFirstKind = 93, kLastKind = 95;
    // Other kinds of object get 0, which is outside the range.
    const short kind =
        object.ObjectType() == T::xtnlGrp ? XTNLObjectUUIDToLegacyID(object.XTNLObjectUUID()) : short();
    return kind >= kFirstKind && kind <= kLastKind;
}

// Fills the space between a picked leg and the pointer with parallels. PickLeg finds the leg,
// SetRepeatOffsets turns the pointer into a side, a spacing and a count, and Lines builds the
// lines from these. The preview and Place both call Lines, so what is shown is what gets placed.
class OffsetRepeatDraw : public BaseTool
{
public:
    // With ruled, a press on text takes its lines as the source; with missed, it counts as a press
    // on nothing.
    enum class Texts { ruled, missed };

    OffsetRepeatDraw(TGPtr<TGDB> db, const aOffsetRepeatSet& set, Texts texts)
        : BaseTool(db), mSet(set), mTexts(texts), mPick(db)
    {
    }

    bool ToolDraw(TGPoint click) override;

private:
    bool PickLeg();
    Typing Step();
    void SetRepeatOffsets();
    std::vector<TGObject> Lines() const;
    TGObject NewLine() const;
    TGObjectList ResultList() const;
    void Place();

    // A copy, so that Alt and the values taken from text last for one gesture and don't reach the
    // stored settings.
    aOffsetRepeatSet mSet;
    Texts mTexts;
    PickInfoRec mPick;
    TGLine mLeg;
    // Set when the source is text; the first line then lies on the leg itself.
    bool mRulesText = false;

    TGPoint mClick;
    TGPoint mPointer;
    aParOffSpec mStep;
    // A double, so that a huge count can be compared with SHRT_MAX before it is narrowed.
    double mCount = 0;
};

bool OffsetRepeatDraw::ToolDraw(TGPoint click)
{
    mClick = mPointer = UnsnappedClick(mDB, click);
    // Stays in force until the method returns, so the pointer isn't snapped while tracking either.
    const SnapSetter withoutSnap(false, false);
    if (!PickLeg()) {
        MissedPick(mDB, mClick);
        return false;
    }
    // Guide lines go to a list of their own, so the layer of the picked object is used for them
    // instead. PickLeg has to run first, since it can switch DoGuides off.
    WorkOn(mSet.DoGuides ? mPick.LayerList() : ResultList());
    SetRepeatOffsets();
    const Ending ending = TrackTwoPhases(mClick, mClick, mPointer, [this](Phase) { return Step(); });
    // A drag shorter than one spacing places nothing, not even the line that text would get on its
    // leg.
    if (!IsMeant(ending, mClick, mPointer) || mCount < 1)
        return false;
    // Step shows no lines above this limit either, so the beep explains why nothing is placed.
    if (mCount > SHRT_MAX) {
        BMU::TGSysBeep();
        return false;
    }
    Place();
    mWorking = false;
    return true;
}

bool OffsetRepeatDraw::PickLeg()
{
    if (mPick.PickAllLinePtsDeepOrGuide(mClick, mLeg.p1, mLeg.p2))
        return true;
    // Tried only when no line or side was hit. Text inside a reference to another drawing is left
    // out.
    mRulesText = mTexts == Texts::ruled && mPick.PickAllObjDeep(mClick) &&
                 mPick.TheObjS()->ObjectType() == T::kAdvText &&
                 !(mPick.InGroup() && IsReferenceGroup(mPick.GrpObjS()));
    if (!mRulesText)
        return false;
    double lineHeight = 0;
    GetTextObjInfo(mPick.TheObjS(), mLeg.p1, mLeg.p2, lineHeight);
    // The line height is a length on paper, so scaling is switched off. The lines become ordinary
    // ones with the tool's look rather than guide lines.
    mSet.ToScale = mSet.CopyAttr = mSet.DoGuides = false;
    // Both lengths are the same, so Alt has no effect on the spacing for text.
    mSet.OnPOffset = mSet.OnPDeckOff = lineHeight;
    return true;
}

BaseTool::Typing OffsetRepeatDraw::Step()
{
    mLoop.Scroll();
    mBuffer.Show([this](TGStrokeworks* env) {
        HiliteLinePts(mDB, env, mLeg.p1, mLeg.p2, mPick);
        DrawScreenGuideLine(mDB, env, mClick, mPointer);
        // Keeps Lines from building an enormous list and the count from overflowing the short
        // below.
        if (mCount < 1 || mCount > SHRT_MAX)
            return;
        for (const TGObject& line : Lines()) {
            if (mSet.DoGuides)
                FrameGuideLine(mDB, env, line);
            else
                DrawObj(mDB, env, line, kStrokeDraw);
        }
        ShowTipsNumber(mDB, env, short(mCount), mClick, mPointer);
    });
    Platform::SetCursor(Fernworks::smallPlusCsr());
    ShowLocationPt(mDB, mPointer);

    bool optionIsPressed = false;
    mLoop.NewTGMouseO(optionIsPressed, mPointer);
    // Exchanged before the count is worked out, so the next preview already has the new spacing.
    if (optionIsPressed)
        mSet.Exchange();
    SetRepeatOffsets();
    // There are no values to type in this tool, so the result is the same in each round.
    return Typing::none;
}

void OffsetRepeatDraw::SetRepeatOffsets()
{
    mStep = {GetDirection(mLeg.p1, mLeg.p2, mPointer) ? kCounterclockwise : kClockwise, mSet.Local(mDB)};
    // Counts the spacings that fit between the leg and the pointer: 17 units at a spacing of 5
    // give 3. A spacing of zero gives no lines instead of a division by zero.
    mCount = mStep.distance > 0 ? WholeSteps(mLeg.Distance(mPointer), mStep.distance) : 0;
}

TGObject OffsetRepeatDraw::NewLine() const
{
    const TGObject& source = mPick.TheObjS();
    // These kinds have no line whose look could be copied, so the tool's own look is used even if
    // CopyAttr is on.
    const bool hasLine = !source.WhatObjInSet(T::bits, T::pdf, T::kAdvText, T::guideLine);
    if (mSet.DoGuides)
        return TGObject(T::guideLine);
    if (!mSet.CopyAttr || !hasLine)
        return NewToolObject(T::line);
    return NewEdgeLike(source, T::line);
}

std::vector<TGObject> OffsetRepeatDraw::Lines() const
{
    std::vector<TGObject> lines;
    // With a count of 2 and a spacing of 5, a side gets lines at 5 and 10, and text at 0, 5 and
    // 10. Each place is worked out from the leg rather than from the line before, so rounding
    // doesn't add up. Callers check the count first.
    for (int i = mRulesText ? 0 : 1; i <= mCount; ++i) {
        TGLine place;
        aParOffSpec(mStep.side, i * mStep.distance).OffsetLinePts(mLeg.p1, mLeg.p2, place.p1, place.p2);
        lines.push_back(NewLine());
        lines.back().SetLine(place);
    }
    return lines;
}

TGObjectList OffsetRepeatDraw::ResultList() const
{
    if (mSet.DoGuides)
        return mDB->GuideLineList();
    // A free object gets the lines in its own list. For a member of a group, or a guide line, the
    // list is chosen from the current list and the picked layer.
    const bool isBeside = !mPick.InGroup() && mPick.TheObjS().List() != mDB->GuideLineList();
    return isBeside ? ListBeside(mPick.TheObjS()) : ListForResult(mDB, mDB->CurrentList(), mPick.LayerList());
}

void OffsetRepeatDraw::Place()
{
    // Found before the selection and the undo state change. All lines then go into this list
    // within a single undo step.
    const TGObjectList target = ResultList();
    mDB->UnselectAll();
    mDB->SetUndo();
    for (const TGObject& line : Lines())
        SetObjectInList(line, mDB, target);
}

void SetOffsetRepeatToolCursor2D()
{
    SetToolCursor(Fernworks::targetCsr());
}

const ProceduralTool kOffsetRepeat({
    .id = fwOffsetRepeatToolID,
    .name = "Offset Repeat",
    .tip = "Drag away from a line or side to fill the distance with lines at a fixed spacing: guide lines, "
           "which are not printed, unless you choose Line at the bottom of the window. Alt uses the other "
           "spacing in the options.",
    .row = ToolRow::offsetLines,
    .place = 2,
    .image = ":/TessagramPro/Tools/OffsetRepeat.svg",
    .capabilities = kControlsOfALine,
    .needs = ToolNeeds::object,
    .press =
        [](TGPtr<TGDB> db, TGPoint click) {
            // Each press gets a new object that starts from the stored settings.
            return OffsetRepeatDraw(db, gOffRepeat2DSet, OffsetRepeatDraw::Texts::ruled).ToolDraw(click);
        },
    .style = &gNormalLineToolNum,
    .givesStyleBack = true,
    .preview =
        [](TGPtr<TGDB> db, TGStrokeworks* env) {
            HighlightLegOrGuideUnderPointer(db, env);
            ShowOffset(db, env, gOffRepeat2DSet);
        },
    .cursor = SetOffsetRepeatToolCursor2D,
    .dock = [] { return std::vector{ToolDock::Segments(kUseGuidelines, gOffRepeat2DSet.DoGuides)}; },
    .options =
        [](FWDialog& dialog) {
            // The conditions below keep a reference to this record, so it has to be the one that
            // the dialog edits.
            aOffsetRepeatSet& set = dialog.Edit(gOffRepeat2DSet);
            AddLengthRows(dialog, "Spacing:", set);
            dialog.check({"mCopyAttr", "Use the object's look"}, set.CopyAttr).EnabledWhen([&set] {
                return !set.DoGuides;
            });
        },
    .help = {.purpose = "Draws joists, tiles or guide lines at a fixed spacing.",
             .steps = {"Press on a line, or on a side of a shape.", "Drag as far as the row may reach."},
             .keys = {"Press Alt to use the other spacing in the options.",
                      "On text, the lines use its line spacing."}},
});

const ProceduralTool kStackGuides({
    .id = TGUUID::Literal("3b0f6c52-9d1e-4b7a-8e35-6a2c94d1f708"),
    .name = "Stack Guides",
    .tip = "Press on a line or side and drag to where the last dimension line goes.",
    .row = ToolRow::offsetLines,
    .place = 3,
    .image = ":/TessagramPro/Tools/StackGuides.svg",
    .needs = ToolNeeds::object,
    .press =
        [](TGPtr<TGDB> db, TGPoint click) {
            // Starts from the defaults, where DoGuides is on, and leaves the settings of Offset
            // Repeat alone. The spacing is the stack height in the drawing's dimension settings,
            // as a length on paper. Both lengths are set to it, so Alt doesn't change the spacing.
            aOffsetRepeatSet set;
            set.ToScale = false;
            set.OnPOffset = set.OnPDeckOff = db->DimensionSetup().StackHt();
            return OffsetRepeatDraw(db, set, OffsetRepeatDraw::Texts::missed).ToolDraw(click);
        },
    .preview = HighlightLegOrGuideUnderPointer,
    .cursor = SetOffsetRepeatToolCursor2D,
    .help = {.purpose = "Places stacked guide lines for dimension lines.",
             .steps = {"Press on a line, or on a side of a shape.",
                       "Drag to where the last dimension line goes."}},
});

} // namespace
