/*
 * Turns a press on an arc or a circle into a leader with the radius as its text. ToolDraw picks
 * the circle, prepares the text and the first arrow point, and lets Step run until the drag ends.
 * Step draws the current state, reads the pointer and has SetOurObjs work out the next state. The
 * leader is kept as three points, mArrow, mKnee and mLanding, from which Leader builds the object
 * for both the preview and PlaceFillRadObj. Each press gets a new FilletRadiusDraw, so no state
 * carries over from one drag to the next.
 */
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Text/ToolTexts.h"
#include "TessagramPro/Tools/Dimensions/CirclePick.h"
#include "TessagramPro/Tools/Dimensions/DimLineText.h"
#include "TessagramPro/Tools/Dimensions/DimensionTools.h"
#include "TessagramPro/Tools/Dimensions/LinearDimensions.h"
#include "TessagramPro/Typing/ShowLocRec.h"
#include "Tessagramdb/Attributes/TGLineEndType.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBConstants.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Operations/StoreObjects.h"

using T = TGObjectType;

namespace {

/// Labels the radius of a rounded corner or circle with a leader. The leader can come from outside, from
/// inside, or through the center, which then gets a mark.
class FilletRadiusDraw : public BaseTool
{
public:
    using BaseTool::BaseTool;

    bool ToolDraw(TGPoint click) override
    {
        const TGPoint where = UnsnappedClick(mDB, click);
        if (!mCircle.PickAt(where))
            return NoCircleAt(mDB, where);
        SayScaleOfClicked(mDB, where);
        // SetUpTool comes first because InitOurObjs takes the first arrow point and mPrevious from
        // mStart. SetOurObjs in turn needs both of these, and the size of mText.
        SetUpTool(mDB, click, mStart, mCurrent, mUnselected);
        InitOurObjs();
        SetOurObjs();
        if (TrackTwoPhases(click, mStart, mCurrent, [this](Phase) { return Step(); }) != Ending::pointed)
            return false;
        PlaceFillRadObj();
        return true;
    }

private:
    Typing Step()
    {
        mLoop.Scroll();
        mBuffer.Show([this](TGStrokeworks* env) {
            mCircle.Draw(mDB, env);
            DrawObj(mDB, env, Leader(), kNormalDraw);
            if (mShowMark)
                DrawObj(mDB, env, CentreMark(), kNormalDraw);
            DrawObj(mDB, env, mText, kNormalDraw);
        });
        Platform::SetCursor(Fernworks::smallPlusCsr());
        ShowLocationPt(mDB, mCurrent);
        // A tap on the key can change mNearSide while the pointer rests, so the old value is kept
        // to notice this.
        const bool nearSide = mNearSide;
        bool shift = false;
        mLoop.NewTGMouseOS(mNearSide, shift, mCurrent);
        // Near the center, a tiny movement would turn the constrained direction a lot. Shift
        // therefore acts only from half the radius outward: with a radius of 40, from 20 on.
        if (shift && LineLength(mCircle.centre, mCurrent) >= mCircle.radius / 2)
            mDB->Restrict(mCircle.centre, mCurrent);
        // SetOurObjs depends on whether the pointer moves outward or inward, so it must have moved.
        if (mCurrent != mPrevious || mNearSide != nearSide)
            SetOurObjs();
        return Typing::none;
    }

    void InitOurObjs()
    {
        mArrow = RadialPt(mCircle.centre, GetAngle(mCircle.centre, mStart), mCircle.radius);
        mPrevious = mStart;
        mLeaderRight = mArrow.h > mCircle.centre.h;
        aTextLocRec place;
        place.SetHVLoc(kTextLeft, kTextVCenter);
        place.SetAlign(mSettings.DualDims ? Platform::TextAlignment::Center : Platform::TextAlignment::Left);
        // The text is made once, at the center, mainly to get its size. SetOurObjs moves it to the
        // leader.
        GetTextLocObj(Text(), place, mCircle.centre, mText);
        mText.SetFillPattern(kWhitePat());
    }

    QString ValueIn(bool english) const
    {
        // The radius is a distance in the drawing, and the scale makes it a real length: 20 at a
        // scale of 50 gives 1000.
        const double length = mCircle.radius * mDB->EffectiveUnits().Scale();
        QString text;
        if (english)
            XToEngString(mDB, length, mSettings.EngChoice,
                         mSettings.EngChoiceFractional() ? short(mSettings.NbrFracs) : mSettings.ENbrDecs,
                         mSettings.ShowTheUnit(true), text);
        else
            XToMetString(mDB, length, mSettings.MetChoice, mSettings.MNbrDecs, mSettings.ShowUnit, text);
        // With "R" as RadSuffix and a value of 5, the result is "5 R" or "R= 5".
        return mSettings.SuffixDiaDims ? text + u' ' + mSettings.RadSuffix
                                       : mSettings.RadSuffix + u"= "_qs + text;
    }

    QString Text() const
    {
        // Nothing reads this variable, but it must live until the texts are made, because ValueIn
        // asks for the effective scale.
        const StLayerOfList layer = LayerOfNewDimensions(mDB);
        if (!mSettings.DualDims)
            return ValueIn(mSettings.IsEngMeas);
        // EngOnTop picks the system of the upper value; the lower one, in brackets, gets the other
        // system.
        return ValueIn(mSettings.EngOnTop) + u"\r[ "_qs + ValueIn(!mSettings.EngOnTop) + u" ]"_qs;
    }

    void SetOurObjs()
    {
        const TGPoint centre = mCircle.centre;
        const double radius = mCircle.radius, distance = LineLength(centre, mCurrent);
        const double landing = mDB->DimensionSetup().CDLeadLen();
        const bool isOutside = distance >= radius;
        // In the outer half of the circle, the direction of movement decides. With a radius of 40,
        // a pointer that goes from 35 to 30 moves inward. A second call at 30 would compare 30
        // with 30 and switch to outward.
        const bool movesOut =
            isOutside || (distance >= radius / 2 && distance >= LineLength(centre, mPrevious));
        if (movesOut) {
            const double angle = GetAngle(centre, mCurrent);
            // For the far side, the pointer is mirrored through the center, so that the arrow
            // lands opposite and the leader crosses the circle.
            const TGPoint aim = mNearSide ? mCurrent : centre * 2 - mCurrent;
            mArrow = RadialPt(centre, mCircle.AngleToward(aim), radius);
            // A pointer close to the arrow would leave no room for a leader, so the knee keeps a
            // distance of twice the landing. With a landing of 10, a pointer 5 outside the arrow
            // puts the knee 20 outside, and one 5 inside puts it 20 inside.
            mKnee = mNearSide && LineLength(mArrow, mCurrent) < 2 * landing
                        ? RadialPt(mArrow, isOutside ? angle : angle + 180, 2 * landing)
                        : mCurrent;
        } else {
            // The arrow stays where it is, and the knee slides along the line from the arrow
            // through the center.
            mKnee = PerpendicularPt(mArrow, centre, mCurrent);
            // Pulling the knee past the center changes sides. With the center at 0,0, a radius of
            // 40 and the arrow at 40,0, a pointer at -10,3 puts the knee at -10,0 and clears
            // mNearSide. When the pointer then moves on outward, the arrow stays on the right.
            if (distance < radius / 2)
                mNearSide = !PassesCentre();
        }
        // Outside the circle, a leader at 45° or steeper keeps its last side, so the text doesn't
        // jump when the pointer crosses the vertical through the arrow.
        if (!isOutside || std::abs(mKnee.h - mArrow.h) > std::abs(mKnee.v - mArrow.v))
            mLeaderRight = isOutside ? mKnee.h >= mArrow.h : mKnee.h > mArrow.h;
        mPrevious = mCurrent;

        mLanding = mKnee + TGPoint(mLeaderRight ? landing : -landing, 0);
        // The leader must show on both sides of the mark. With a mark size of 4, the disk has a
        // radius of 6, so the arrow and the knee must each be more than 12 from the center.
        mShowMark = PassesCentre() && std::min(radius, LineLength(mKnee, centre)) > 2 * (MarkSize() + 2);
        constexpr double kGap = 3;
        const TGRect bounds = mText.Bounds();
        const double across = kGap + bounds.Width() / 2;
        // The shift starts from the present middle of the text, so repeated calls don't add up.
        // The middle of a text 40 wide goes 23 beyond the landing, which leaves a gap of 3.
        mText.Offset(mDB, mLanding + TGPoint(mLeaderRight ? across : -across, 0) - bounds.MidPt());
    }

    bool PassesCentre() const { return PtinLine(mArrow, mKnee, mCircle.centre) && mKnee != mArrow; }

    TGObject Leader() const
    {
        TGObject leader = NewToolObject(T::poly);
        leader.SetClosed(false);
        leader.SetFillPattern(kNonePat());
        leader.SetArrowAtStart(true);
        leader.SetArrowAtEnd(false);
        // The order matters: the arrow belongs to the start of the polygon, which must be the
        // point on the circle.
        for (const TGPoint& point : {mArrow, mKnee, mLanding})
            leader.PolygonRef().Append(point);
        return leader;
    }

    /// Half the length of the center mark's lines, which is that of the leader's arrow.
    double MarkSize() const
    {
        constexpr double kUsual = 4;
        const TGObject leader = NewToolObject(T::poly);
        // With no arrow, or one of another type, there is no plain arrow length to halve, so the
        // usual size applies.
        const bool hasPlainArrow = leader.Arrow1() && leader.Arrow1()->EndType() == TGArrowType::arrow;
        return hasPlainArrow ? leader.Arrow1()->Location().Hypotenuse() / 2 : kUsual;
    }

    /// A small cross on a white disk that covers the leader.
    TGObject CentreMark() const
    {
        const double size = MarkSize();
        TGObject mark, disk;
        InitXTNLObj(XTNLObjectUUID::MarkerObjID, mark);
        GetCircleObj(mCircle.centre, size + 2, disk);
        disk.SetFillPattern(kWhitePat());
        disk.SetPenPattern(kNonePat());
        // The disk goes in before the lines, which have to lie over it.
        SelectAppendObj(disk, mark.GroupList());
        for (const TGPoint& half : {TGPoint(size, 0), TGPoint(0, size)}) {
            TGObject line = NewObjectWithoutArrows(T::line);
            line.SetLinePts(mCircle.centre - half, mCircle.centre + half);
            SelectAppendObj(line, mark.GroupList());
        }
        return mark;
    }

    void PlaceFillRadObj()
    {
        TGObject group(T::grp);
        group.SetSpecialGroupKind(TGGroupType::leaderDim);
        SelectAppendObj(Leader(), group.GroupList());
        SelectAppendObj(mText.Copy(), group.GroupList());
        std::vector<TGObject> objects{group};
        // The mark stays outside the group, but goes into the same call, so that it shares the
        // undo step.
        if (mShowMark)
            objects.push_back(CentreMark());
        PlaceDimensions(mDB, objects);
        mWorking = false;
    }

    // A copy, so that the whole drag uses the same settings even if gDimLineSet changes meanwhile.
    const aDimLineRec mSettings = gDimLineSet;
    CirclePick mCircle{mDB};
    TGObject mText;
    TGPoint mArrow; ///< on the circle
    TGPoint mKnee;
    TGPoint mLanding;
    TGPoint mStart;
    TGPoint mCurrent;
    // The pointer at the last call of SetOurObjs, which tells outward from inward movement.
    TGPoint mPrevious;
    bool mNearSide = true; ///< or else the leader crosses the circle
    bool mLeaderRight = false;
    bool mShowMark = false;
    bool mUnselected = false;
};

const ProceduralTool kFilletRadiusTool({
    .id = TGUUID::Literal("b5074165-2fbf-4654-888d-7db6c5a21e5a"),
    .name = "Fillet Radius",
    .tip = "Drag from a rounded corner or a circle to where its radius goes, written as \"5 R\"; Alt draws "
           "the arrow across the circle, Shift while dragging constrains the angle.",
    .row = ToolRow::angles,
    .place = 4,
    .image = ":/TessagramPro/Tools/FilletRadius.svg",
    .look = LookLikeALeader,
    .capabilities = kControlsOfALine,
    .needs = ToolNeeds::object,
    .press = [](TGPtr<TGDB> db, TGPoint click) { return FilletRadiusDraw(db).ToolDraw(click); },
    .activate = ActivateDimensionTool,
    .style = &gLdrLnStyleToolNum,
    .givesStyleBack = true,
    .preview = HighlightCircleUnderPointer,
    .cursor = [] { SetToolCursor(Fernworks::targetCsr()); },
    .dock = DimensionDock,
    .dialog = EditDimensionSettings,
    .help = {.purpose = "Labels a rounded corner with its radius, and an arrow to it.",
             .steps = {"Press on the arc or the circle.",
                       "Drag to where the radius goes, inside or outside."},
             .keys = {"Tap Alt to draw the arrow across the circle. This also marks the center.",
                      "Hold Shift to constrain the angle."}},
});

} // namespace
