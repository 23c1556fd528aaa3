// Shifts a pipe, curb or rail sideways with two arcs.

#include "BMUtilities/SystemExtensions.h"
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Feedback/ShowTips.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Icons/ToolIcon.h"
#include "TessagramPro/Operations/LegPicking.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Settings/FirstValues.h"
#include "TessagramPro/Settings/ToolSettings.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramPro/Tools/Corners/CornerPictures.h"
#include "TessagramPro/Tools/Corners/ExtendDraw.h"
#include "TessagramPro/Tools/Corners/ExtensionArcs.h"
#include "TessagramPro/Typing/ReadOuts.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/LengthText.h"

namespace {

/// 0: the radii in the settings. 1: the arcs end at the pointer.
ToolModeRec g2DJoggleTMode;
// Shares its key with gFirst below, so the two must be renamed together.
const StoredSetting kStored("JoggleSetting", g2DJoggleSetting);
// The lengths to scale and those on paper start with the same numbers, 50 for the first arc and 25
// for the second.
FirstValues gFirst("JoggleSetting",
                   {InUnits(g2DJoggleSetting.Radius1, 50), InUnits(g2DJoggleSetting.OnPaperRad1, 50),
                    InUnits(g2DJoggleSetting.Radius2, 25), InUnits(g2DJoggleSetting.OnPaperRad2, 25)});
const StoredSetting kStoredMode("JoggleTMode", g2DJoggleTMode, 0);

/// Returns the radii as lengths in the drawing.
std::pair<double, double> FixedRadii(TGPtr<TGDB> db)
{
    // Only the radii to scale depend on the drawing's scale. Those on paper are already lengths in
    // the drawing and are returned unchanged.
    const aJoggleSetting& set = g2DJoggleSetting;
    return set.ToScale ? std::pair(ScaleToLocal(db, set.Radius1), ScaleToLocal(db, set.Radius2))
                       : std::pair(set.OnPaperRad1, set.OnPaperRad2);
}

/// The end point of the arcs, and their direction there.
struct JoggleTarget
{
    TGPoint point;
    double direction;
};

/// Returns the direction of the tangent that leads away from the start of the arcs.
double DirectionAway(TGPoint from, TGPoint a, TGPoint b)
{
    // From (0, 0), with a at (10, 0) and b at (20, 0), b is farther, so the direction runs from a
    // to b. Swapping a and b gives the same result.
    return LineLength(from, b) > LineLength(from, a) ? GetAngle(a, b) : GetAngle(b, a);
}

// Finds where the arcs should end on an object, and which way they should run there. Lines,
// circles and objects with a point list each have their own way to get the foot and the tangent;
// for others the result is empty, and the caller falls back to the pointer.
std::optional<JoggleTarget> TargetOn(TGPtr<TGDB> db, const TGObject& object, TGPoint from, TGPoint pointer)
{
    constexpr double kEndCatches = 9; // pixels
    TGPoint centre, a, b, foot;
    double radius = 0;
    if (object.ObjectType() == TGObjectType::line) {
        object.GetLinePts(a, b);
        const TGPoint end = NearestPt(pointer, a, b);
        // The zoom turns the distance into pixels: at zoom 2, an end 4 units away is 8 pixels off
        // and catches, one 5 units away is 10 pixels off and doesn't. At a caught end the
        // direction leads into the line, wherever the arcs come from, so that they continue along
        // it.
        if (LineLength(pointer, end) * db->Zoom() < kEndCatches)
            return JoggleTarget{end, GetAngle(end, end == a ? b : a)};
        return JoggleTarget{PerpendicularPt(a, b, pointer), DirectionAway(from, a, b)};
    }
    // A pointer exactly at the center is excluded because it gives no direction in which to look
    // for the foot.
    if (IsElliptic(object) && IsCircle(object.UnRtRect(), centre, radius) && pointer != centre) {
        // With the center at (0, 0), radius 5 and the pointer at (6, 8), the unit vector is (0.6,
        // 0.8) and the foot is (3, 4).
        foot = centre + (pointer - centre).Normalized() * radius;
        const double tangent = GetAngle(centre, foot) + 90;
        // The distance of 100 has no meaning of its own. It gives one point on either side of the
        // foot, from which DirectionAway chooses the sense of the tangent.
        return JoggleTarget{foot,
                            DirectionAway(from, RadialPt(foot, tangent, -100), RadialPt(foot, tangent, 100))};
    }
    if (HasPointList(object)) {
        PickLeg(db, pointer, object, a, b, foot);
        return JoggleTarget{foot, DirectionAway(from, a, b)};
    }
    return {};
}

// NextPoint reads the mouse, and FollowPointer turns the pointer into a side and an offset. Then
// either SetFixedArcs or SetInteractiveArcs fills mArcs. If mArcs is empty, there is no joggle for
// this position.
class JoggleArcDraw : public ExtendDraw
{
public:
    explicit JoggleArcDraw(TGPtr<TGDB> db)
        : ExtendDraw(db, g2DJoggleTMode, g2DJoggleSetting.AppendAsBez), mEdit(db)
    {
    }

private:
    bool IsFixed() const { return mMode.TheMode() == 0; }

    void FollowPointer() override;
    void SetFixedArcs(bool areMeant);
    void SetInteractiveArcs();
    void NextPoint() override;

    void SetUpEdit() override
    {
        // Works on copies, so that swapping the radii with Alt lasts for this gesture and leaves
        // the settings alone.
        std::tie(mRadius1, mRadius2) = FixedRadii(mDB);
        mEdit.SetUpLength(GetTessagramProLocalizedCStr255(u"Edit - Offset"_qs), "Offset:");
    }
    void ShowValues() override { ShowOffsetOnly(mEdit, mOffset, false); }
    bool EditValues() override;
    // With fixed radii the arcs usually end away from the pointer, so a guide line ties the two
    // together. It is left out while the offset is held at its limit.
    void DrawMore(TGStrokeworks* env) const override
    {
        if (IsFixed() && !mArcs.empty() && !mIsHeld)
            DrawScreenGuideLine(mDB, env, mPointer, mEndPt);
    }

    FernEdit mEdit;
    double mRadius1 = 0;
    double mRadius2 = 0;
    // Distance from the line that continues the object, never negative; mToTheLeft holds the side.
    double mOffset = 0;
    bool mToTheLeft = false;
    bool mIsHeld = false; ///< the pointer is farther to the side than the radii allow
    // Where the fixed arcs end. The interactive arcs don't set it.
    TGPoint mEndPt;
    bool mShift = false;
};

void JoggleArcDraw::NextPoint()
{
    bool optionIsPressed = false;
    mLoop.NewTGMouseOS(optionIsPressed, mShift, mPointer);
    if (optionIsPressed)
        std::swap(mRadius1, mRadius2);
}

void JoggleArcDraw::FollowPointer()
{
    const TGPoint end = mFrom.EndPt();
    // The second point, one unit ahead of the end, serves only to define the line that continues
    // the object.
    const double aside =
        LineLength(mPointer, PerpendicularPt(end, RadialPt(end, mFrom.Direction(), 1), mPointer));
    mToTheLeft = mFrom.IsOnTheLeft(mPointer);
    // Two arcs that each turn by 90 degrees shift the path by the sum of their radii, and smaller
    // turns shift it less. With radii of 50 and 25, a pointer 90 to the side is therefore held at
    // an offset of 75.
    mIsHeld = IsFixed() && aside > mRadius1 + mRadius2;
    mOffset = mIsHeld ? mRadius1 + mRadius2 : aside;
    constexpr double kTooSmall = 2; // pixels
    // Up to 2 pixels the movement counts as not yet meant, and no arcs are shown: at zoom 1, an
    // offset of 2 gives none and 3 does.
    IsFixed() ? SetFixedArcs(mOffset * mDB->Zoom() > kTooSmall) : SetInteractiveArcs();
}

void JoggleArcDraw::SetFixedArcs(bool areMeant)
{
    // Cleared before the test, so that the arcs of an earlier position don't remain when the
    // pointer returns to the line.
    mArcs.clear();
    mTarget = {};
    if (!areMeant)
        return;
    // Both arcs must be in the vector before they are passed on, since the next call fills them by
    // reference.
    mArcs = {NewArc(false), NewArc()};
    mEndPt = SetFixedJoggle(mFrom, mOffset, mToTheLeft, mRadius1, mRadius2, mArcs[0], mArcs[1]);
}

void JoggleArcDraw::SetInteractiveArcs()
{
    // Uses the unsnapped pointer to find the place on the target, while the fallback below ends at
    // mPointer.
    const auto target = TargetOn(mDB, mTarget, mFrom.EndPt(), mDB->UnsnappedPt());
    if (!target)
        mTarget = {};
    // Without a target, the end takes the object's own direction, so the path continues parallel
    // to where it started.
    const auto [point, direction] = target.value_or(JoggleTarget{mPointer, mFrom.Direction()});
    mArcs = {NewArc(false), NewArc()};
    if (!SetInteractiveJoggle(mFrom, point, direction, mArcs[0], mArcs[1]))
        mArcs.clear();
}

// Returns false and changes nothing more if the edit reports no new value.
bool JoggleArcDraw::EditValues()
{
    if (!mEdit.EditLength(mOffset))
        return false;
    if (!IsFixed()) {
        // Keeps the position of the end along the object's direction.
        const TGPoint end = mFrom.EndPt();
        // For an end at (0, 0) that runs along the x axis, and a pointer at (40, 10), the foot is
        // (40, 0). A typed offset of 25 then puts the pointer 25 to the side of that foot.
        const TGPoint foot = PerpendicularPt(end, RadialPt(end, mFrom.Direction(), 1), mPointer);
        mPointer = RadialPt(foot, mFrom.Direction() + (mToTheLeft ? 90 : -90), mOffset);
        SetInteractiveArcs();
        return true;
    }
    // A typed offset doesn't pass through FollowPointer, so the limit has to be applied here too.
    if (mOffset > mRadius1 + mRadius2) {
        mOffset = mRadius1 + mRadius2;
        BMU::TGSysBeep();
    }
    // A typed offset is meant even if it is less than 2 pixels on the screen, so it only has to be
    // above zero.
    SetFixedArcs(mOffset > 0);
    return true;
}

/// Shows the radii, because the arcs may be too small to see at the drawing's scale.
void Preview(TGPtr<TGDB> db, TGStrokeworks* env)
{
    ShowExtendable(db, env);
    if (g2DJoggleTMode.TheMode() != 0)
        return;
    const auto [first, second] = FixedRadii(db);
    const TGUnitRecord units = GetUnitsSafe(db);
    ShowTipsStr(db, env, UnitsToString(units, first) + u", "_qs + UnitsToString(units, second),
                db->UnsnappedPt());
}

void ShowOptions(FWDialog& dialog)
{
    aJoggleSetting& set = dialog.Edit(g2DJoggleSetting);
    dialog.InteractiveOrFixed(g2DJoggleTMode);
    dialog.ScaledLength("First radius:", set.ToScale, set.Radius1, set.OnPaperRad1, set.SizeUnit);
    // The second radius has two fields, of which ToScale shows one at a time. `set` is itself a
    // reference, so the conditions read the edited record, not a local variable of this function.
    dialog.GlobalLength("Second radius:", set.Radius2, LengthSign::aboveZero).VisibleWhen([&set] {
        return set.ToScale;
    });
    dialog.PaperLength("Second radius:", set.OnPaperRad2, set.SizeUnit).VisibleWhen([&set] {
        return !set.ToScale;
    });
    dialog.check({"mOnePathBtn", "Join to the object as one path"}, set.AppendAsBez);
}

const ProceduralTool kTool({
    .id = fwJoggleToolID,
    .name = "Joggle",
    .tip = "Press near the end of a line or curve, and drag to one side to continue there with two arcs; Alt "
           "swaps their radii.",
    .row = ToolRow::corners,
    .place = 4,
    .icon = DrawJoggleIcon,
    .needs = ToolNeeds::object,
    .mode = &g2DJoggleTMode,
    .press = [](TGPtr<TGDB> db, TGPoint click) { return JoggleArcDraw(db).ToolDraw(click); },
    .preview = Preview,
    .cursor = SetExtendCursor,
    .dock = [] { return std::vector{ToolDock::Segments(kInteractiveFixed, ToolMode(g2DJoggleTMode))}; },
    .options = ShowOptions,
    .help = {.purpose = "Shifts a pipe, curb or rail to one side with two arcs, without a kink.",
             .picture = PictureJoggle,
             .steps = {"Press on the object, near the end to extend.",
                       "Drag to one side, to where the object continues, or click there."},
             .keys = {"With fixed radii, the pointer sets the offset; tap Alt to swap the radii.",
                      "Otherwise the arcs end at the pointer. Hold T over an object to end along it.",
                      "Press Tab to type the offset."}},
});

} // namespace
