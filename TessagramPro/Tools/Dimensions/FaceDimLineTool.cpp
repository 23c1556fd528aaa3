/*
 * Measures an existing line, side or arc, and places the dimension where the user drags. ToolDraw
 * picks what lies under the press and gives Track two functions, one to highlight it and one to
 * measure it. Track runs the same loop for both kinds: it draws the latest mDimensions, updates
 * mCurrent and mAligned from the pointer and keys, and measures again. If the drag ends with a
 * point or typed values, the last measurement is placed.
 */
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/LegHighlights.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Geometry/ObjectAngles.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Settings/OptionalTools.h"
#include "TessagramPro/Tools/Dimensions/AngularDimensions.h"
#include "TessagramPro/Tools/Dimensions/DimensionTools.h"
#include "TessagramPro/Tools/Dimensions/LinearDimensions.h"
#include "TessagramPro/Typing/ReadOuts.h"
#include "TessagramPro/Typing/TypedGeometry.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/Dimensions/LengthText.h"
#include "Tessagramdb/Dimensions/MakeDimensions.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Operations/StoreObjects.h"

namespace {

/// Measures the line, side or arc under the press.
class FaceDimLineDraw : public BaseTool
{
public:
    using BaseTool::BaseTool;

    bool ToolDraw(TGPoint click) override
    {
        // The unsnapped point decides what is picked, so that snapping can't move the press to a
        // neighboring object. Tracking still starts from `click`.
        const TGPoint where = UnsnappedClick(mDB, click);
        if (TGPoint a, b; mPick.PickAllLinePtsDeep(where, a, b))
            return Track(
                click, [=, this](TGStrokeworks* env) { HiliteLinePts(mDB, env, a, b, mPick); },
                [=, this] { MeasureLeg(a, b); });
        // Arcs are tried only if no straight leg was found. TheObjS is read only after a
        // successful pick, so the order of the two conditions matters.
        if (!mPick.PickAllObjDeep(where) || !TakeArc(*mPick.TheObjS()))
            return MissedPick(mDB, where);
        return Track(
            click, [this](TGStrokeworks* env) { DrawObj(mDB, env, mArc, kHiliteDraw); },
            [this] { MeasureArc(); });
    }

private:
    // Returns true once dimensions have been placed, because only that clears mWorking here.
    bool Track(TGPoint click, const std::function<void(TGStrokeworks*)>& highlight,
               const std::function<void()>& measure)
    {
        SetUpTool(mDB, click, mBase, mCurrent, mUnselected);
        FernTwoPtEdit edit(mDB);
        edit.SetUpTwoPtsDXDY(GetTessagramProLocalizedCStr255(u"Edit - Line"_qs));
        // Gives the first round something to draw. It has to follow SetUpTool, which sets the
        // points that the measurement uses.
        measure();
        const Ending ending = TrackTwoPhases(click, mBase, mCurrent, [&](Phase) {
            mLoop.Scroll();
            mBuffer.Show([&](TGStrokeworks* env) {
                highlight(env);
                for (const TGObject& dimension : mDimensions)
                    DrawObj(mDB, env, dimension, kStrongDraw);
            });
            Platform::SetCursor(Fernworks::smallPlusCsr());
            ShowTwoPtsDXDY(mPressTime, edit, mBase, mCurrent);
            mLoop.NewTGMouseS(mAligned, mCurrent);
            if (mLoop.Escaped())
                return Typing::none;
            HandleUnSelect(mDB, mBase, mCurrent, mPressTime, mUnselected);
            const Typing typing =
                TypeOnTab([&] { return EditTwoLinePoints(edit, mBase, mCurrent, false, mCurrent); });
            // Comes after the pointer, the keys and any typed values have settled mCurrent, so
            // that a drag ending now places what belongs to the final point.
            measure();
            return typing;
        });
        const bool isPlaced = ending == Ending::pointed || ending == Ending::typed;
        // The list can be empty even after a proper end: MeasureArc makes nothing while the
        // pointer is too near the center.
        if (isPlaced && !mDimensions.empty()) {
            PlaceDimensions(mDB, mDimensions);
            mWorking = false;
        }
        return !mWorking;
    }

    void MeasureLeg(TGPoint a, TGPoint b)
    {
        // With mAligned the dimension runs along the two points; otherwise the way for a side is
        // used, which also takes the press point into account. Each measured point is then paired
        // with its own end of the new line, a with p1 and b with p2, so this order must be kept.
        const TGLine line = PlaceDimensionLine(
            mDB, {a, b}, mCurrent, mAligned ? DimensionWay::alongPoints : DimensionWay::ofSide, mBase);
        mDimensions = MakeDimensions(mDB, mSettings, {line, {a, line.p1}, {b, line.p2}});
    }

    // Accepts only arcs whose frame is a circle, and fills in mCentre and mRadius, which
    // MeasureArc depends on. mArc is overwritten even if the answer is false.
    bool TakeArc(const TGObject& object)
    {
        mArc = object.Copy();
        return object.ObjectType() == TGObjectType::arc && IsCircle(object.UnRtRect(), mCentre, mRadius);
    }

    void MeasureArc()
    {
        constexpr double kLeastRadius = 36;
        const TGDimensionSettings& setup = mDB->DimensionSetup();
        const double gap = setup.WitShort(), extend = setup.WitnessExtend(),
                     distance = LineLength(mCentre, mCurrent);
        // Near the center the previous dimension stays as it was. This limit also keeps the radius
        // below above kLeastRadius: with a gap of 3 and an extension of 9, the pointer must be
        // more than 48 away, and moving the arc inward takes at most 12 from that.
        if (distance <= kLeastRadius + gap + extend)
            return;
        // The sign lets one formula serve both sides of the arc, keeping the dimension at least
        // gap + extend away. For mRadius 100, gap 3 and extend 9, a pointer at 105 gives max(105,
        // 112) = 112. At 95 the sign is -1, and -max(-95, -88) gives 88.
        const double side = distance > mRadius ? 1 : -1;
        const double radius = side * std::max(side * distance, side * mRadius + gap + extend);
        const auto extension = [&](TGPoint end) {
            const double angle = GetAngle(mCentre, end);
            TGObject line = NewObjectWithoutArrows(TGObjectType::line);
            // Starts just off the measured arc and ends beyond the dimension arc. With the numbers
            // above, the line runs from 103 to 121 outside, and from 97 to 79 inside.
            line.SetLinePts(RadialPt(mCentre, angle, mRadius + side * gap),
                            RadialPt(mCentre, angle, radius + side * extend));
            return line;
        };
        TGPoint start, end;
        GetArcPtsR(mArc, start, end);
        TGObject arc = NewDimensionArc(), group;
        // Shares the center and the angles of the measured arc, so the extension lines meet its
        // ends.
        SetArcSangArcAngRectR(GetStartAngle(mArc), GetArcAngle(mArc), {mCentre, radius, radius}, arc);
        aDimArcRec look;
        look.RotText = mSettings.RotText;
        aDimArcInfoRec(mDB, look).CreateDimArcGroup(arc, extension(start), extension(end), group);
        WriteLength(group);
        mDimensions = {group};
    }

    /// Writes the length as plain text, since a dimension on an arc would show its angle instead.
    void WriteLength(TGObject& group) const
    {
        const StLayerOfList layer = LayerOfNewDimensions(mDB);
        // Works on a copy of the part, which must be stored back into the group at the end. The
        // text's frame is recalculated in between, since it depends on the new text.
        TGObject measuring = group.GroupList()[kMeasuringPart];
        // Uses the radius of the measured arc, not that of the dimension arc, so dragging farther
        // out doesn't change the length. The sign of the arc's angle doesn't matter.
        const double length = CalcChordLength(2 * mRadius, std::abs(GetArcAngle(mArc)));
        measuring.SetDimText(UnitsToString(mDB->EffectiveUnits(), length, LengthForm::drawn));
        RecalDimTextRect(mDB, measuring);
        group.GroupList()[kMeasuringPart] = measuring;
    }

    const aDimLineRec mSettings = gDimLineSet;
    PickInfoRec mPick{mDB};
    TGObject mArc;
    TGPoint mCentre;
    double mRadius = 0;
    std::vector<TGObject> mDimensions;
    TGPoint mBase;
    TGPoint mCurrent;
    bool mAligned = false;
    bool mUnselected = false;
};

bool DoPlaceFaceDimLine(TGPtr<TGDB> db, TGPoint click)
{
    return DrawOrConvertToDimLine(db, [&] { return FaceDimLineDraw(db).ToolDraw(click); });
}

// `isOffered` points to the setting instead of copying its value, so a later change can be seen.
// The preview marks the leg under the pointer before the press.
const ProceduralTool kFaceTool({
    .id = TGUUID::Literal("471d6f9b-7428-4666-acd4-3b8a0bf0aa8f"),
    .name = "Dual Dimension, Face",
    .tip = "Drag from a line, a side or an arc to where the dimension of its length goes; Shift aligns it "
           "with the side, Alt+Shift-click converts a line to a dimension.",
    .row = ToolRow::dualDimensions,
    .place = 5,
    .isOffered = &gOptionalTools.FaceDimTool,
    .image = ":/TessagramPro/Tools/DualDimensionFace.svg",
    .properties = kToolKeepsShiftClicks,
    .look = LookLikeADimension,
    .capabilities = kControlsOfALine,
    .needs = ToolNeeds::object,
    .press = DoPlaceFaceDimLine,
    .activate = ActivateDimensionTool,
    .style = &gDimLinStylToolNum,
    .givesStyleBack = true,
    .preview = HighlightLegUnderPointer,
    .cursor = SetDimensionTargetCursor,
    .dock = DimensionDock,
    .dialog = EditDimensionSettings,
    .help = {.purpose =
                 "Measures a line, a side of a shape or the length of an arc, without clicking its ends.",
             .steps = {"Press on the line, the side or the arc.",
                       "Drag to where the dimension goes, or click there."},
             .keys = {"Hold Shift to align the dimension with the side.",
                      "Alt+Shift-click a line to convert it to a dimension."}},
});

} // namespace
