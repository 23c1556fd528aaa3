/*
 * Lets the user press on a circle or an arc and drag out a dimension for its radius or diameter.
 * ToolDraw picks the circle, then Step runs during the drag: it draws the current objects, reads
 * the pointer and has SetOurObjs build everything anew. SetOurObjs derives the line, the leader
 * and one or two groups from mCircle, mCurrent and mInside, so these have to be set first.
 * PlaceDimensions gets the groups only if the drag ends with a point. The two tools at the end
 * differ in one constructor argument and share their other behaviour through CardOf.
 */
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Geometry/ObjectMeasures.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Tools/Dimensions/CirclePick.h"
#include "TessagramPro/Tools/Dimensions/DimensionTools.h"
#include "TessagramPro/Tools/Dimensions/LinearDimensions.h"
#include "TessagramPro/Typing/ShowLocRec.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Operations/StoreObjects.h"

using T = TGObjectType;

namespace {

/// Measures a radius or a diameter, with the value on the line or at the end of a leader.
class RadiusDimDraw : public BaseTool
{
public:
    explicit RadiusDimDraw(TGPtr<TGDB> db, bool diameter = false) : BaseTool(db), mIsDiameter(diameter)
    {
        mSettings.ResetTextForRadialDim();
        mSettings.ResetTextForDiameterDim();
    }

    bool ToolDraw(TGPoint click) override
    {
        const TGPoint where = UnsnappedClick(mDB, click);
        if (!mCircle.PickAt(where))
            return NoCircleAt(mDB, where);
        SayScaleOfClicked(mDB, where);
        SetUpTool(mDB, click, mStart, mCurrent, mUnselected);
        // The first choice for the arrows: with a minimum of 20 and a radius of 12, a radius
        // dimension has only 12 and starts with its arrow outside, while a diameter dimension has
        // 24 and starts with both inside. Step then hands mInside to the mouse loop, where Alt can
        // switch it.
        mInside = mDB->DimensionSetup().MinInsideLen() <= mCircle.radius * (mIsDiameter ? 2 : 1);
        // Step draws before it reads the mouse, so the first picture needs objects that exist
        // already.
        SetOurObjs();
        if (TrackTwoPhases(click, mStart, mCurrent, [this](Phase) { return Step(); }) != Ending::pointed)
            return false;
        PlaceDimensions(mDB, mDimensions);
        mWorking = false;
        return true;
    }

private:
    Typing Step()
    {
        mLoop.Scroll();
        mBuffer.Show([this](TGStrokeworks* env) {
            mCircle.Draw(mDB, env);
            for (const TGObject& dimension : mDimensions)
                DrawObj(mDB, env, dimension, kStrongDraw);
        });
        Platform::SetCursor(Fernworks::smallPlusCsr());
        ShowLocationPt(mDB, mCurrent);
        bool shift = false;
        mLoop.NewTGMouseOS(mInside, shift, mCurrent);
        // Has to come before SetOurObjs, which takes the angle, the side and the bend of the
        // leader from mCurrent.
        if (shift)
            mDB->Restrict(mCircle.centre, mCurrent);
        SetOurObjs();
        return Typing::none;
    }

    void SetOurObjs()
    {
        mEnd = RadialPt(mCircle.centre, mCircle.AngleToward(mCurrent, mIsDiameter), mCircle.radius);
        // A diameter starts at the point opposite mEnd: with the centre at (50, 50) and mEnd at
        // (80, 50), that is (20, 50).
        const TGPoint start = mIsDiameter ? mCircle.centre * 2 - mEnd : mCircle.centre;
        mIsOnLine = LineLength(mCircle.centre, mCurrent) <= mCircle.radius;

        mLine = NewToolObject(T::dimLine); // a plain line has no white behind the value
        mLine.SetLinePts(start, mEnd);
        mLine.SetArrow2(mLine.Arrow1()); // a leader has only one arrow
        mLine.SetArrowAtStart(mIsDiameter);
        mLine.SetArrowAtEnd(true);
        // The line shows if its arrows are inside, or if a radius has its value on the line.
        // Otherwise the leader brings its own arrow, or MakeGroup turns the pen on again for a
        // diameter.
        mLine.SetPenPattern(mInside || (mIsOnLine && !mIsDiameter) ? kBlackPat() : kNonePat());
        if (!mIsOnLine)
            SetLeader();

        if (!mSettings.DualDims) {
            mDimensions = {MakeGroup(kSingleLineRequest)};
            return;
        }
        mDimensions = {MakeGroup(kUpperLineRequest), MakeGroup(kLowerLineRequest)};
        if (mIsOnLine)
            return; // the values are on both sides of the line
        // MakeGroup appends the dimension before the leader, so item 0 is the value.
        TGObject upper = mDimensions[0].GroupList()[0], lower = mDimensions[1].GroupList()[0];
        DimObjDX(upper) < DimObjDX(lower) ? AdoptCenterPointH(lower, upper) : AdoptCenterPointH(upper, lower);
        mDimensions[0].GroupList()[0] = upper;
        mDimensions[1].GroupList()[0] = lower;
    }

    /// Sets the leader: from the circle to a bend, and on to a horizontal end.
    void SetLeader()
    {
        const double landing = mDB->DimensionSetup().CDLeadLen();
        const TGPoint away = mCurrent - mCircle.centre;
        // The side changes only while the pointer is farther from the centre horizontally than
        // vertically. At (-40, 10) from the centre the leader turns left, and at (5, -60) it stays
        // there, so it does not flip back and forth above or below the circle.
        if (std::abs(away.h) > std::abs(away.v))
            mLeaderRight = away.h >= 0;
        // Keeps the bend clear of the circle. With a radius of 30 and a landing of 10, the least
        // distance is 50: a pointer 35 from the centre puts the bend at 50 in the same direction,
        // and one at 70 is the bend itself.
        const double least = mCircle.radius + 2 * landing;
        const TGPoint knee = away.Length() < least
                                 ? RadialPt(mCircle.centre, GetAngle(mCircle.centre, mCurrent), least)
                                 : mCurrent;
        mLanding = knee + TGPoint(mLeaderRight ? landing : -landing, 0);
        mLeader = NewToolObject(T::poly);
        mLeader.SetClosed(false);
        mLeader.SetFillPattern(kNonePat());
        for (const TGPoint& point : {mEnd, knee, mLanding})
            mLeader.PolygonRef().Append(point);
        mLeader.SetArrowAtStart(!mInside);
        mLeader.SetArrowAtEnd(false);
    }

    TGObject MakeGroup(aLineRequest request) const
    {
        const StLayerOfList layer = LayerOfNewDimensions(mDB);
        TGObject dimension;
        aDimInfoRec(mDB, mSettings, request, mIsDiameter ? kLineForDiameter : kLineForRadius)
            .LineToDimLine(mLine, dimension);
        if (!mIsOnLine) {
            PlaceBesideLeader(request, dimension);
        } else if (mIsDiameter && !mInside) {
            // SetOurObjs gave this line no pen, but there is no leader here to show the arrows
            // instead.
            dimension.SetPenPattern(kBlackPat());
            dimension.SetDimFlag(TGDimensionDataRef::arrowsInside, false);
        }
        // mLeader may be left over from an earlier step with the pointer outside the circle, so
        // mIsOnLine decides. Each group gets its own copy, since the lower one loses its pen
        // below.
        TGObject leader = mIsOnLine ? NewToolObject(T::empty) : mLeader.Copy();
        if (request == kLowerLineRequest) {
            // The upper group already draws this line. This has to follow the branch above, which
            // may have turned the pen on.
            dimension.SetPenPattern(kNonePat());
            // Drawn again over the upper one, this leader would look bolder.
            leader.SetPenPattern(kNonePat());
        }

        TGObject group(T::grp);
        group.SetSpecialGroupKind(mIsDiameter ? TGGroupType::diamDim : TGGroupType::radDim);
        SelectAppendObj(dimension, group.GroupList());
        SelectAppendObj(leader, group.GroupList());
        return group;
    }

    void PlaceBesideLeader(aLineRequest request, TGObject& dimension) const
    {
        constexpr double kGap = 3;
        // Turned off before the text is measured, since the width and height below place the text.
        dimension.SetDimFlag(TGDimensionDataRef::rotatedText, false);
        RecalDimTextRect(mDB, dimension);
        const double across = kGap + DimObjDX(dimension), height = dimension.TextRect().Height() / 2;
        const auto lines = double(dimension.DimText().count(u'\r'));
        // Upper and lower values meet at the height of the landing. A single value with several
        // lines moves down until the landing is near its first line: with one line break and half
        // a height of 12, by 1 * 11 / 2 = 5.5.
        const double down = request == kUpperLineRequest   ? -height
                            : request == kLowerLineRequest ? height
                            : lines > 0                    ? lines * (height - 1) / (lines + 1)
                                                           : 0;
        dimension.SetTextCenterPt(mLanding + TGPoint(mLeaderRight ? across : -across, down));
        dimension.SetTextJustification(kTextByUser);
        dimension.SetDimFlag(TGDimensionDataRef::leaderOnLeft, !mLeaderRight);
    }

    const bool mIsDiameter;
    aDimLineRec mSettings = gDimLineSet;
    CirclePick mCircle{mDB};
    TGObject mLine;
    // Set only while the value is outside the circle.
    TGObject mLeader;
    // One group, or the upper and the lower one for dual dimensions.
    std::vector<TGObject> mDimensions;
    TGPoint mEnd; ///< the end of mLine, on the circle
    TGPoint mLanding;
    TGPoint mStart;
    TGPoint mCurrent;
    bool mIsOnLine = false; ///< whether the value is on the line, not on a leader
    bool mLeaderRight = true;
    bool mInside = true; ///< whether the arrows are inside the circle
    bool mUnselected = false;
};

ToolCard CardOf(ToolCard different)
{
    different.row = ToolRow::dualDimensions;
    different.look = LookLikeALeader;
    different.capabilities = kControlsOfALine;
    different.activate = ActivateDimensionTool;
    different.style = &gLdrLnStyleToolNum;
    different.givesStyleBack = true;
    different.preview = HighlightCircleUnderPointer;
    different.cursor = [] { SetToolCursor(Fernworks::targetCsr()); };
    different.dock = DimensionDock;
    different.dialog = EditDimensionSettings;
    return different;
}

constexpr auto kArrowsKey = "Tap Alt to switch the arrows between inside and outside.";
constexpr auto kHoldKey = "Hold Shift to constrain the angle.";
constexpr auto kDragStep = "Drag to where the value goes, inside or outside the circle.";

const ProceduralTool kRadiusTool(CardOf({
    .id = TGUUID::Literal("890b8f43-73d4-48b7-b01a-c7e627e1a522"),
    .name = "Dual Dimension, Radius",
    .tip = "Drag from a circle or an arc to where its radius goes; Alt puts the arrow outside, Shift while "
           "dragging constrains the angle.",
    .place = 7,
    .image = ":/TessagramPro/Tools/DualDimensionRadius.svg",
    .needs = ToolNeeds::object,
    .press = [](TGPtr<TGDB> db, TGPoint click) { return RadiusDimDraw(db).ToolDraw(click); },
    .help = {.purpose = "Measures the radius of a circle or an arc.",
             .steps = {"Press on the circle or the arc.", kDragStep},
             .keys = {kArrowsKey, kHoldKey}},
}));

const ProceduralTool kDiameterTool(CardOf({
    .id = TGUUID::Literal("a6718f4e-9d16-4188-a483-1cf3107224a1"),
    .name = "Dual Dimension, Diameter",
    .tip = "Drag from a circle or an arc to where its diameter goes; Alt puts the arrows outside, Shift "
           "while dragging constrains the angle.",
    .place = 8,
    .image = ":/TessagramPro/Tools/DualDimensionDiameter.svg",
    .needs = ToolNeeds::object,
    .press = [](TGPtr<TGDB> db, TGPoint click) { return RadiusDimDraw(db, true).ToolDraw(click); },
    .help = {.purpose = "Measures the diameter of a circle or an arc.",
             .steps = {"Press on the circle or the arc.", kDragStep},
             .keys = {kArrowsKey, kHoldKey}},
}));

} // namespace
