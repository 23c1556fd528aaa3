// Scales the dashes or the arrowheads of one object.

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Feedback/ShowTips.h"
#include "TessagramPro/Feedback/ToolHandles.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Operations/ReplaceObjects.h"
#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ScopeSavers.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Text/UnitText.h"
#include "TessagramPro/Tools/Strokes/CaughtObjects.h"
#include "TessagramPro/Typing/FernEdit.h"
#include "TessagramPro/Typing/ShowLocRec.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Attributes/TGLineEndType.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

bool HasArrow(const TGObject& object)
{
    return object.ArrowAtStart() || object.ArrowAtEnd();
}

bool PickAdjustable(TGPtr<TGDB> db, TGPoint where, TGObjectSpec& found)
{
    // The object is examined only after a successful pick. It may be set even when the result is
    // false, so callers must go by the result.
    return PickUnlockedObjS(db, where, found) && (found->Dashed() || HasArrow(*found));
}

// The defaults, 10 % to 190 %, apply to arrowheads. Dashes get their limits from DashLimits.
struct Limits
{
    double least = 0.1, most = 1.9;
};

/// The scales at which all dashes and gaps are between half a point and an inch long. If some are already
/// outside these limits, they can keep their length, but not move farther outside.
Limits DashLimits(const TGDashedLine& dash)
{
    constexpr double kShortest = 0.5, kLongest = 72;
    Limits limits{0, HUGE_VAL};
    for (const double element : dash.Dashes()) {
        // A dash without length stays so at any scale, and would cause a division by zero below.
        if (element <= 0)
            continue;
        // The tightest limit of all elements wins. Dashes of 4 and gaps of 2 points give 0.5 / 2 =
        // 0.25 as least and 72 / 4 = 18 as most.
        limits.least = std::max(limits.least, kShortest / element);
        limits.most = std::min(limits.most, kLongest / element);
    }
    // Keeps 1 within the limits. A dash of 0.25 points alone would require at least 2; this lowers
    // it to 1, so the dash can grow but not shrink.
    return {std::min(limits.least, 1.0), std::max(limits.most, 1.0)};
}

/// Also changes the parts of dimensions and splines, since these are what is drawn.
void ChangeWithParts(TGObject& object, const std::function<void(TGObject&)>& change)
{
    change(object);
    if (!HasMembers(object))
        return;
    for (TGObject& part : object.GroupList())
        ChangeWithParts(part, change);
    // The parts were edited through the list, not through the parent's own setters, so the parent
    // is marked here, after its parts.
    object.SetChanged();
}

// Handles one press, from picking the object to replacing it. ToolDraw repeats Step until the
// button is released; each step draws the current state and then updates the scale from the
// pointer or from typing. The picked object itself serves as the unchanged source throughout, and
// the drawing is changed once, at the end.
class DrawDashAdjust : public BaseTool
{
public:
    using BaseTool::BaseTool;

    bool ToolDraw(TGPoint click) override;

private:
    Typing Step(FernEdit& edit);
    // Call it only after a successful pick. mOnDashes must not be true for an object without
    // dashes, since Dash() is dereferenced here.
    Limits Range() const { return mOnDashes ? DashLimits(*mPicked->Dash()) : Limits(); }
    TGObject Adjusted() const;
    void Adjust(TGObject& part) const;
    TGObject Enlarged(const TGObject& dashed) const;
    QString Size(const TGObject& adjusted) const;
    void Draw(TGStrokeworks* env) const;
    // The size of a screen pixel in the drawing: 0.5 at a zoom of 2.
    double PointsPerPixel() const { return 1 / mDB->Zoom(); }

    TGObjectSpec mPicked;
    TGPoint mClick, mPointer;
    double mScale = 1;
    bool mOnDashes = true; ///< false: scales the arrowheads
    // Held with arrowheads, it keeps their length; held with dashes, it gives them butt caps.
    bool mShift = false;

    const SnapSetter mNoSnaps{false, false};
};

/// Dragging up by this many pixels adds 100 %.
constexpr double kSliderPixels = 50;

bool DrawDashAdjust::ToolDraw(TGPoint click)
{
    mClick = mPointer = UnsnappedClick(mDB, click);
    if (!PickAdjustable(mDB, mClick, mPicked))
        return false;
    const bool optionIsHeld = OptionKeyIsDown();
    mLoop.SetOptionIsTaken(optionIsHeld);
    // Dashes come first if the object has both, unless Alt is held. An object with just one of the
    // two gets that one, whatever the key.
    mOnDashes = mPicked->Dashed() && !(HasArrow(*mPicked) && optionIsHeld);

    FernEdit edit(mDB);
    edit.SetUpOneReal(GetTessagramProLocalizedCStr255(u"Edit - Scale %"_qs), u"%"_qs);
    Typing typing = Typing::none;
    do
        typing = Step(edit);
    while (mLoop.MouseDown());
    // Leaves before anything is replaced, so a cancelled drag has no effect on the drawing.
    if (mLoop.Escaped() || typing == Typing::cancelled)
        return false;
    if (mScale != 1)
        ReplaceObjects(mDB, {{mPicked, {Adjusted()}}});
    mWorking = false;
    return true;
}

BaseTool::Typing DrawDashAdjust::Step(FernEdit& edit)
{
    constexpr double kPercent = 100;
    mLoop.Scroll();
    mBuffer.Show([this](TGStrokeworks* env) { Draw(env); });
    Platform::SetCursor(Qt::ArrowCursor);
    ShowLocRec(mDB, kShowLength, QString::number(std::round(mScale * kPercent)), kPercentSuffix);
    edit.ShowOneReal(mScale * kPercent);

    bool toggles = false;
    mLoop.NewTGMouseOS(toggles, mShift, mPointer);
    if (mLoop.Escaped())
        return Typing::none;
    // Only an object with both can switch; otherwise Range would look for dashes that don't exist.
    if (toggles && mPicked->Dashed() && HasArrow(*mPicked))
        mOnDashes = !mOnDashes;
    // Must follow the switch, because dashes and arrowheads have different limits.
    const auto [least, most] = Range();
    // Vertical coordinates grow downward, so dragging up gives a positive number. At a zoom of 2,
    // moving up by 12.5 is 25 pixels, and the scale becomes 1 + 25 / 50 = 1.5.
    const double moved = (mClick.v - mPointer.v) / PointsPerPixel();
    mScale = std::clamp(1 + moved / kSliderPixels, least, most);
    return TypeOnTab([&, least = least, most = most] {
        const double shown = mScale * kPercent;
        double typed = shown;
        const bool accepted = edit.EditOneReal(typed);
        // The limits themselves are refused: for arrowheads 190 is too much, while 189 sets 1.89.
        // The message appears only if the number was changed, so leaving the field alone at a
        // limit is no error.
        if (typed / kPercent > least && typed / kPercent < most)
            mScale = typed / kPercent;
        else if (typed != shown)
            SayUntilNextPress(u"Takes more than %1 % and less than %2 %"_qs.arg(std::round(least * kPercent))
                                  .arg(std::round(most * kPercent)));
        return accepted;
    });
}

TGObject DrawDashAdjust::Adjusted() const
{
    // Starts from the picked object each time, so the scale doesn't accumulate from one step to
    // the next.
    TGObject adjusted = mPicked->Copy();
    ChangeWithParts(adjusted, [this](TGObject& part) { Adjust(part); });
    return adjusted;
}

void DrawDashAdjust::Adjust(TGObject& part) const
{
    if (mOnDashes) {
        if (!part.Dashed())
            return;
        // Changes a copy and wraps it in a new resource, as other objects may share the old one.
        TGDashedLine dash = *part.Dash();
        dash *= mScale;
        part.SetDash(TGSharedResource<TGDashedLine>(dash));
        if (mShift)
            part.SetEndCaps(TGLineCap::butt);
        return;
    }
    const auto scaled = [this](const TGSharedResource<TGLineEndType>& arrow) {
        TGLineEndType head = *arrow;
        // The horizontal part is the length. At 1.5, a head of 12 x 4 becomes 18 x 6, or 12 x 6
        // with Shift.
        head.SetLocation(head.Location() * TGPoint(mShift ? 1 : mScale, mScale));
        return TGSharedResource<TGLineEndType>(head);
    };
    if (part.ArrowAtStart() && part.Arrow1())
        part.SetArrow1(scaled(part.Arrow1()));
    if (part.ArrowAtEnd() && part.Arrow2())
        part.SetArrow2(scaled(part.Arrow2()));
}

/// Returns two periods of the dashes, enlarged, to show beside the slider. Fine dashes can't be told apart on
/// the line itself.
TGObject DrawDashAdjust::Enlarged(const TGObject& dashed) const
{
    constexpr double kLarger = 4, kPixelsBeside = 20;
    TGDashedLine dash = *dashed.Dash();
    dash *= kLarger;
    // The sample is a vertical line, centered 20 pixels left of the click. Dashes of 4 and gaps of
    // 2 have an enlarged period of 24, so it is 48 long.
    const TGPoint middle = mClick - TGPoint(kPixelsBeside * PointsPerPixel(), 0), period(0, dash.Length());
    TGObject sample = NewLineLike(dashed, middle + period, middle - period);
    // Widened by the same factor as the dashes, to keep their proportions.
    sample.SetLineWidth(kLarger * dashed.PenSize());
    sample.SetDash(TGSharedResource<TGDashedLine>(dash));
    RemoveArrows(sample);
    return sample;
}

/// Returns the scale in percent, and for an arrowhead its length and width.
QString DrawDashAdjust::Size(const TGObject& adjusted) const
{
    const QString percent = QString::number(std::round(mScale * 100)) + u" %"_qs;
    // Prefers the head at the start. The one at the end may be missing too, which is why it is
    // tested below.
    const TGSharedResource<TGLineEndType> head =
        adjusted.ArrowAtStart() && adjusted.Arrow1() ? adjusted.Arrow1() : adjusted.Arrow2();
    if (mOnDashes || !head)
        return percent;
    return percent + u": "_qs + MakeStr(head->Location().h) + u" x "_qs + MakeStr(head->Location().v);
}

void DrawDashAdjust::Draw(TGStrokeworks* env) const
{
    // Covers the old dashes, which would show between the new ones.
    TGObject eraser = mPicked->Copy();
    ChangeWithParts(eraser, [](TGObject& part) {
        // Parts without a pen are invisible and would otherwise get a white outline.
        if (part.PenPattern() == kNonePat())
            return;
        part.SetDash({});
        part.SetPenPattern(kWhitePat());
        part.SetLineWidth(2 * part.PenSize());
    });
    // Must come before the adjusted object, which it would otherwise cover.
    DrawObj(mDB, env, eraser, kStrongDraw);
    const TGObject adjusted = Adjusted();
    DrawObj(mDB, env, adjusted, kStrongDraw);
    if (mOnDashes)
        DrawObj(mDB, env, Enlarged(adjusted), kStrongDraw);

    const auto [least, most] = Range();
    // The inverse of the calculation in Step: 1.5 lies 25 pixels above the click. The handle thus
    // follows the pointer's height until a limit stops it.
    const auto onSlider = [this](double scale) {
        return mClick - TGPoint(0, (scale - 1) * kSliderPixels * PointsPerPixel());
    };
    DrawGrayScreenLine(mDB, env, onSlider(least), onSlider(most));
    DrawLrgStdHndl(env, onSlider(mScale));
    ShowTipsStr(mDB, env, Size(adjusted), onSlider(mScale));
}

const ProceduralTool kDashAdjusterTool({
    .id = fwDashAdjusterToolID,
    .name = "Dash Adjuster",
    .tip = "Press on a dashed line or an arrow, and drag up to make its dashes or arrowheads larger; Alt "
           "switches between the two, Shift while dragging keeps the length of the arrowheads.",
    .row = ToolRow::trim,
    .place = 7,
    .image = ":/TessagramProTools/Tools/DashAdjuster.svg",
    .type = TGToolType::worksOnSelection,
    .needs = ToolNeeds::shapeToChange,
    .takes = "Works on dashed lines and arrows",
    .press = [](TGPtr<TGDB> db, TGPoint click) { return DrawDashAdjust(db).ToolDraw(click); },
    .preview =
        [](TGPtr<TGDB> db, TGStrokeworks* env) {
            // Shows what a press would catch; nothing is marked while Alt is held.
            if (TGObjectSpec found; !OptionKeyIsDown() && PickAdjustable(db, db->UnsnappedPt(), found))
                ShowCaught(db, env, {found});
        },
    .cursor = [] { SetToolCursor(Fernworks::targetCsr()); },
    .help =
        {.purpose = "Makes the dashes or the arrowheads of a line larger or smaller.",
         .steps = {"Press on the line.", "Drag up or down, and release when it looks right."},
         .keys = {"Press Alt to switch between dashes and arrowheads.",
                  "Hold Shift to change only the width of arrowheads, and to give round dashes square ends.",
                  "Press Tab to type a percentage."}},
});

} // namespace
