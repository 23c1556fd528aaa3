/*
 * Draws a right triangle beside a sloping line, with numbers for its rise and run. A press finds
 * the ends of the line, HasPitch rejects slopes that are too flat or too steep, and the drag then
 * moves the triangle along and across the line. GetPitchDimObj builds the whole group again on
 * each pass of the loop and once more for storing, so the placed object follows the same rules as
 * the preview. Labels writes the numbers from gPitchSetting, which ShowOptions edits.
 */
#include "BMUtilities/SystemExtensions.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/LegHighlights.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Text/ToolTexts.h"
#include "TessagramPro/Text/UnitText.h"
#include "TessagramPro/Tools/Dimensions/DimLineText.h"
#include "TessagramPro/Tools/Dimensions/DimTextAttributes.h"
#include "TessagramPro/Tools/Dimensions/DimensionDialog.h"
#include "TessagramPro/Tools/Dimensions/DimensionTools.h"
#include "TessagramPro/Typing/ShowLocRec.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGObject.h"

using T = TGObjectType;

namespace {

// The values serve as indexes into kRuns in Labels, and ShowOptions lists its choices in the same
// order. A new value needs an entry in both, and a new upper bound in Keys.
enum class Slope { oneIn, in12, in100, in300 };

struct aPitchRec : SettingsRecord<aPitchRec>
{
    bool IsDecimal = true;
    Slope SlopeChoice = Slope::in12;
    short NbrDecs = 2;
    aNbrFracts NbrFracs = 2;

    void Keys(SettingKeys& key)
    {
        key("IsDecimal", IsDecimal);
        // The upper bound matters because Labels uses the choice as an index without a check of
        // its own.
        key("SlopeChoice", SlopeChoice, 0, int(Slope::in300));
        key("NbrDecs", NbrDecs, 0, kMostDimensionDecimals);
        key("NbrFracs", NbrFracs, 0, kFinestDimensionFraction);
    }
};
aPitchRec gPitchSetting;
const StoredSetting kStored("PitchSetting", gPitchSetting);

/// Returns the labels of the vertical and the horizontal leg of the triangle.
std::pair<QString, QString> Labels(double rise, double run)
{
    const auto text = [](double value) {
        QString label;
        RiseToString(value, gPitchSetting.IsDecimal, gPitchSetting.NbrDecs, gPitchSetting.NbrFracs, label);
        return label;
    };
    // Only the ratio counts, so drawing distances need no scale. A rise of 30 and a run of 90 give
    // 1 in 3, 4 in 12, 33.33 in 100 or 100 in 300. Neither distance may be zero, which HasPitch
    // makes sure of.
    static constexpr int kRuns[] = {1, 12, 100, 300};
    const int of = kRuns[size_t(gPitchSetting.SlopeChoice)];
    if (gPitchSetting.SlopeChoice == Slope::oneIn)
        return {u"1"_qs, text(run / rise)};
    return {text(of * rise / run), QString::number(of)};
}

/// Draws a small triangle next to a slope, with its rise and run.
class PitchDraw : public BaseTool
{
public:
    using BaseTool::BaseTool;

    bool ToolDraw(TGPoint click) override
    {
        const TGPoint where = UnsnappedClick(mDB, click);
        if (!mPick.PickAllLinePtsDeep(where, mA, mB))
            return MissedPick(mDB, where);
        // An unsuitable slope ends the press with a beep, before anything is set up or drawn.
        if (!HasPitch()) {
            BMU::TGSysBeep();
            return true;
        }
        SetUpTool(mDB, click, mStart, mCurrent, mUnselected);
        mCurrent = where;
        const Ending ending = TrackTwoPhases(click, mStart, mCurrent, [this](Phase) {
            mLoop.Scroll();
            mBuffer.Show([this](TGStrokeworks* env) {
                HiliteLinePts(mDB, env, mA, mB, mPick);
                DrawObj(mDB, env, GetPitchDimObj(), kStrokeDraw);
            });
            Platform::SetCursor(Fernworks::smallPlusCsr());
            ShowLocationPt(mDB, mCurrent);
            mLoop.NewTGMouse(mCurrent);
            return Typing::none;
        });
        if (ending != Ending::pointed)
            return false;
        // The tool counts as still working if the object could not be placed.
        mWorking = !PlaceDrawnObject(mDB, GetPitchDimObj(), false);
        return !mWorking;
    }

private:
    bool HasPitch() const
    {
        constexpr double kFlattest = 0.01, kSteepest = 3;
        const double rise = std::abs(mB.v - mA.v), run = std::abs(mB.h - mA.h);
        // The test for a run of zero must come first, as it guards the divisions. With a run of
        // 100, a rise from 1 to 300 is accepted; a horizontal line fails with a ratio of 0.
        return run > 0 && rise / run >= kFlattest && rise / run <= kSteepest;
    }

    TGObject GetPitchDimObj() const
    {
        const double rise = std::abs(mB.v - mA.v), run = std::abs(mB.h - mA.h);
        constexpr double kUprightLeg = 2, kLongestLeg = 10; // relative to the font size
        aTextLocRec place;
        // The upright leg is two font sizes high, unless the level leg would then exceed ten. At a
        // font size of 12, a slope of 4 in 12 gives legs of 24 and 72, and a slope of 1 in 10
        // gives 12 and 120.
        const double leg = place.style.FontSize() * std::min(kUprightLeg, kLongestLeg * rise / run),
                     gap = mDB->DimensionSetup().WitShort();
        const TGPoint foot = PerpendicularPt(mA, mB, mCurrent);
        const bool isRight = mCurrent.h > foot.h, isBelow = mCurrent.v > foot.v;
        const double cosine = run / std::hypot(rise, run);
        // The distance from the corner to the long side is the leg times the cosine, so adding the
        // gap keeps the long side that far from the slope. With a leg of 24 and a slope of 3 in 4,
        // the cosine is 0.8 and the corner lies 19.2 plus the gap away.
        const TGPoint corner = RadialPt(foot, GetAngle(foot, mCurrent), cosine * leg + gap);
        // Both legs run from the corner back toward the slope, which makes the long side parallel
        // to it. Vertical coordinates grow downward, so a triangle below the line has its top at a
        // smaller value.
        const TGPoint top = corner + TGPoint(0, isBelow ? -leg : leg);
        const TGPoint side = corner + TGPoint((isRight ? -leg : leg) * run / rise, 0);

        TGObject group(T::grp);
        SetOnePiece(group);
        const auto addText = [&](const QString& text, aHTextLoc h, aVTextLoc v, TGPoint at) {
            TGObject object;
            place.SetHVLoc(h, v);
            GetFWTextLocObj(text, place, at, 1, object);
            SelectAppendObj(object, group.GroupList());
        };
        const auto [riseText, runText] = Labels(rise, run);
        // If the leg is shorter than its number, the number must not overlap the slope.
        const double fromTop = std::max(leg, place.style.Font().LineHeight()) / 2;
        // The number stands on the outer side of the upright leg. With a leg of 6 and a line
        // height of 14, its middle is 7 from the top instead of 3.
        addText(riseText, isRight ? kTextLeft : kTextRight, kTextVCenter,
                top + TGPoint(isRight ? 4 : -4, isBelow ? fromTop : -fromTop));
        addText(runText, kTextHCenter, isBelow ? kTextTop : kTextBottom,
                CDMidPt(corner, side) + TGPoint(0, isBelow ? 2 : -2));

        TGObject triangle(T::poly);
        GetDimLineStyle(&triangle);
        GetToolPen(&triangle);
        // This has to follow the style and pen calls, so that arrows they may bring don't stay on
        // the triangle.
        RemoveArrows(triangle);
        triangle.SetFillPattern(kNonePat());
        for (const TGPoint& point : {top, corner, side, top})
            triangle.PolygonRef().Append(point);
        triangle.SetClosed(true);
        SelectAppendObj(triangle, group.GroupList());
        // The finished triangle is passed along because the extension copies its line attributes.
        AddExtension(corner, top, side, triangle, group);
        return group;
    }

    /// Extends the slope if the triangle is beyond its end.
    void AddExtension(TGPoint corner, TGPoint top, TGPoint side, const TGObject& triangle,
                      const TGObject& group) const
    {
        // The middle is the fallback for `above`: it lies on the line, so it asks for no extension
        // if no intersection is found.
        const TGPoint middle = CDMidPt(mA, mB);
        TGPoint above = middle;
        Intersection(corner, top, mA, mB, above);
        // A horizontal leg would meet a gentle slope far away, so use the perpendicular.
        const TGPoint beside = PerpendicularPt(mA, mB, side);
        const bool hasAbove = PtinLine(mA, mB, above), hasBeside = PtinLine(mA, mB, beside);
        if (hasAbove && hasBeside)
            return;
        // If both points miss the line, the one farther from its middle counts. Measured along a
        // slope 100 long, with `above` at 120 and `beside` at 90, the extension starts just after
        // 100 and ends just after 120.
        const TGPoint beyond = hasAbove ? beside : hasBeside ? above : FarthestPt(middle, above, beside);
        const TGPoint end = NearestPt(beyond, mA, mB);
        const TGDimensionSettings& setup = mDB->DimensionSetup();
        const double angle = GetAngle(end, beyond);
        const TGPoint from = RadialPt(end, angle, setup.WitShort()),
                      to = RadialPt(beyond, angle, setup.WitnessExtend());
        // The gap at the start can use up a very short extension, and then none is added.
        if (SimilarPt(mDB, from, to))
            return;
        TGObject line = NewLineLike(triangle, from, to);
        SelectAppendObj(line, group.GroupList());
    }

    // The pick and both end points are set at the press and stay fixed during the drag; only
    // mCurrent moves the triangle.
    PickInfoRec mPick{mDB};
    TGPoint mA;
    TGPoint mB;
    TGPoint mStart;
    TGPoint mCurrent;
    bool mUnselected = false;
};

void ShowOptions(FWDialog& dialog)
{
    aPitchRec& set = dialog.Edit(gPitchSetting);
    dialog.choice({"mSlopeBtn", "Slope:"}, {"1 in …", "… in 12", "… in 100", "… in 300"}, set.SlopeChoice);
    dialog.radio({"mDecimalBtns", "Numbers:"}, {{"With decimals", true}, {"With fractions", false}},
                 set.IsDecimal);
    // The function is handed over instead of a value, so the row can ask again after the choice
    // between decimals and fractions changes.
    AddAccuracyRow(dialog, set.NbrDecs, set.NbrFracs, [&set] { return !set.IsDecimal; });
}

const ProceduralTool kPitchTool({
    .id = TGUUID::Literal("6fcb961a-daf6-44fb-a115-3b2a32b8d6a4"),
    .name = "Dimension, Pitch",
    .tip = "Drag from a sloping line or side to where the triangle with its pitch goes.",
    .row = ToolRow::dualDimensions,
    .place = 10,
    .image = ":/TessagramPro/Tools/PitchDimension.svg",
    .look = LookLikeADimension,
    .capabilities = kControlsOfALine,
    .needs = ToolNeeds::object,
    .press = [](TGPtr<TGDB> db, TGPoint click) { return PitchDraw(db).ToolDraw(click); },
    .activate = LendDimTextAttrs,
    .preview = HighlightLegUnderPointer,
    .cursor = [] { SetToolCursor(Fernworks::targetCsr()); },
    .options = ShowOptions,
    .help = {.purpose = "Shows how steep a roof or a ramp is, such as 4 in 12.",
             .steps = {"Press on the sloping line or side.",
                       "Drag to where the triangle goes, above or below the line."},
             .keys = {"Does not work on horizontal or vertical lines, or on lines steeper than 3 in 1."}},
});

} // namespace
