// Divides a length, for joists, posts or frets.

#include "Platform/Input/EventMonitor.h"
#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Feedback/SampleDrawing.h"
#include "TessagramPro/Feedback/ShowTips.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Operations/ConversionClicks.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Tools/Lines/LineDraw.h"
#include "TessagramProTools/Lines/TakeEdge.h"
#include "TessagramProTools/Points/PointsAlongKind.h"
#include "Tessagramdb/DB/TGDB.h"

using T = TGObjectType;

namespace {

// The numbers are stored under the key TheMode and follow the order of the titles in the options
// dialog. A new kind belongs at the end, with the upper limit 2 in Keys raised to match.
enum class Spacing : qint32 { equal, cosine, geometric };

struct aPointsAlongRec : SettingsRecord<aPointsAlongRec>
{
    // Two intervals make three crosses: both ends and the middle. Stored values, the dialog and
    // the wheel share the minimum of 2, and At divides by this number.
    short TheNbr = 2;       ///< number of intervals
    double ScaleFactor = 1; ///< ratio of each interval to the previous one, if they grow
    Spacing TheMode = Spacing::equal;

    /// Returns the position of a point on the line, from 0 to exactly 1.
    double At(int number) const;

    void Keys(SettingKeys& key)
    {
        key("TheNbr", TheNbr, 2);
        // ShareOf takes the logarithm of the ratio, so zero or a negative number must not get in.
        key.AboveZero("ScaleFactor", ScaleFactor);
        key("TheMode", TheMode, 0, 2);
    }
};
aPointsAlongRec gPointsAlong;
ToolModeRec gPtsAlongToolMode;
const StoredSetting kStored("PtsAlong", gPointsAlong);
const StoredSetting kStoredMode("PtsAlongTMode", gPtsAlongToolMode, 1);

/// Returns the share of the first intervals in the whole length, if each interval is `ratio` times the
/// previous one. The ratio must be below 1.
double ShareOf(double ratio, double first, double all)
{
    // The first n intervals add up in proportion to 1 − ratio^n, and expm1 keeps the digits that a
    // plain subtraction would lose for a ratio close to 1. With ratio 0.5, the first of 2
    // intervals takes −0.5 / −0.75, or 2/3 of the length. A ratio of 1 would give 0/0.
    return std::expm1(first * std::log(ratio)) / std::expm1(all * std::log(ratio));
}

double aPointsAlongRec::At(int number) const
{
    const double share = double(number) / TheNbr;
    switch (TheMode) {
    case Spacing::equal:
        return share;
    case Spacing::cosine:
        // The angle grows evenly over a quarter circle, so the intervals get longer: 3 divisions
        // give 0, 0.134, 0.5 and 1. The last point is set to 1 because the cosine of a rounded π/2
        // is about 6e-17, not 0.
        return number == TheNbr ? 1 : 1 - std::cos(share * std::numbers::pi / 2);
    case Spacing::geometric:
        // ShareOf can't take a ratio of 1, which means equal intervals anyway. With ScaleFactor 2
        // and 2 divisions, point 1 lies at 1 − ShareOf(0.5, 1, 2) = 1/3, so the second interval is
        // twice the first.
        if (ScaleFactor == 1)
            return share;
        // Growing intervals are counted from the far end, where they shrink. This can't overflow, however
        // many there are.
        return ScaleFactor < 1 ? ShareOf(ScaleFactor, number, TheNbr)
                               : 1 - ShareOf(1 / ScaleFactor, TheNbr - number, TheNbr);
    }
    return share;
}

/// Only a row with equal spacing is an object that can be stretched.
TGObject RowOn(const TGLine& line)
{
    if (gPointsAlong.TheMode == Spacing::equal)
        return PointsAlongObject(line, gPointsAlong.TheNbr);
    TGObject row(T::grp);
    // The count is of intervals, so the loop includes TheNbr itself for the far end. It needs an
    // int: with 32767 intervals, a short couldn't go past the limit to end the loop.
    for (int number = 0; number <= gPointsAlong.TheNbr; ++number)
        SelectAppendObj(CrossAt(line.TPt(gPointsAlong.At(number))), row.GroupList());
    return row;
}

/// Ctrl+wheel changes the number. Each press of Alt reverses the row.
class DrawPointsAlong : public LineDraw
{
public:
    explicit DrawPointsAlong(TGPtr<TGDB> db) : LineDraw(db, &gPtsAlongToolMode) {}

private:
    TGObject Result() const override { return RowOn(mLine.Line()); }
    void SetOurLinePts() override
    {
        // Swapping the ends turns the row round, since At(0) belongs to the first point of the
        // line. With equal spacing the crosses stay where they were.
        mLine.SetLinePts(mReversed ? mEndPt : mStartPt, mReversed ? mStartPt : mEndPt);
    }
    void NewLineDrawMouse1() override { mLoop.NewTGMouseOS(mReversed, mShift, mEndPt); }

    static bool WheelIsOurs() { return GetModKeys() == kCommandOnly; }
    void DoScroll() override
    {
        // Set anew at each call, so the number goes away again once Ctrl is released.
        mShowsCount = WheelIsOurs();
        double direction = 0;
        mLoop.StepperScroll(mShowsCount, direction);
        // This refers to the stored setting, so a count changed during a drag also applies to the
        // next row. At either limit, 2 or 32767, the count stays and there is no sound.
        short& count = gPointsAlong.TheNbr;
        if (direction > 0 && count < SHRT_MAX) {
            ++count;
            PlayMiniUpCountSnd();
        } else if (direction < 0 && count > 2) {
            --count;
            PlayMiniDownCountSnd();
        }
    }

    bool EditOurLineInfo(FernTwoPtEdit& edit, TGPoint& end) override
    {
        // The monitor must be a named variable, so that it lives until the typing ends. DoScroll
        // changes just the count and the flag for the tip, so the row has to be redrawn here.
        const Platform::EventMonitor wheel = mLoop.WheelWhileTyping(WheelIsOurs, [this] {
            DoScroll();
            DrawOurObject();
        });
        return LineDraw::EditOurLineInfo(edit, end);
    }

    void DrawOurObject() override
    {
        const auto [from, to] = mLine.Line();
        mBuffer.Show([&, from = from, to = to](TGStrokeworks* env) {
            DrawPerpTangSnaps();
            DrawScreenGuideLine(mDB, env, from, to);
            DrawObj(mDB, env, Result(), kNormalDraw);
            if (mShowsCount)
                ShowArrowTipsNumber(mDB, env, gPointsAlong.TheNbr, from, to);
        });
    }

    bool mReversed = false;
    bool mShowsCount = false;
};

/// These points are always equally spaced.
bool PlaceOnEdge(TGPtr<TGDB> db, TGPoint where)
{
    return TakeEdge(db, where, [db](const TGLine& edge) {
        db->UnselectAll();
        db->SetUndo();
        SetTheObject(db, PointsAlongObject(edge, gPointsAlong.TheNbr));
    });
}

// Passed to the conversion as its callback. An object that isn't a line gives an empty result.
// TheMode is not consulted: with 4 divisions, a line becomes 5 equally spaced crosses even if the
// options say otherwise.
TGObject PointsOf(const TGObject& line)
{
    return line.ObjectType() == T::line ? PointsAlongObject(line.Line(), gPointsAlong.TheNbr) : TGObject();
}

bool DoPlacePtsAlong(TGPtr<TGDB> db, TGPoint click)
{
    // Alt must be the sole modifier here, so that Alt+Shift goes on to DrawOrConvert. The
    // unsnapped point tells what lies under the pointer itself.
    if (GetModKeys() == kOptionOnly)
        return PlaceOnEdge(db, db->UnsnappedPt());
    return DrawOrConvert([&] { return DrawPointsAlong(db).ToolDraw(click); },
                         [&] { return DoConvertObject(db, db->UnsnappedPt(), PointsOf); });
}

void DrawSample(Platform::GraphicsContext&, const QRectF& bounds)
{
    constexpr double kMargin = 20;
    const double v = bounds.center().y();
    const TGLine line({bounds.left() + kMargin, v}, {bounds.right() - kMargin, v});
    // More points couldn't be told apart.
    const int step = 1 + gPointsAlong.TheNbr / int(bounds.width());
    // In a sample 280 wide, up to 279 divisions are drawn in full, while 560 give a step of 3.
    // With a step above 1, the last cross drawn need not be the end of the line.
    for (int number = 0; number <= gPointsAlong.TheNbr; number += step)
        NSDrawItem(CrossAt(line.TPt(gPointsAlong.At(number))));
}

// The mode given here is the one that DrawPointsAlong hands to LineDraw, so the dock, the dialog
// and the drag share one setting.
const ProceduralTool kPointsAlongTool({
    .id = pointsOnLineToolID,
    .capabilities = kControlsOfALine,
    .start = InstallPointsAlongMethods,
    .mode = &gPtsAlongToolMode,
    .press = DoPlacePtsAlong,
    .style = &gPointStyleToolNum,
    .givesStyleBack = true,
    .preview =
        [](TGPtr<TGDB> db, TGStrokeworks* env) {
            if (!OptionKeyIsDown())
                ShowTipsNumber(db, env->Context(), nullptr, gPointsAlong.TheNbr, db->UnsnappedPt());
        },
    .cursor = SetTakeOrConvertCursor,
    .dock =
        [] {
            return std::vector{ToolDock::Segments(kPointsAlong, gPointsAlong.TheMode),
                               ToolDock::Segments(kConstrainedAngle, ToolMode(gPtsAlongToolMode)),
                               ToolDock::Number(gPointsAlong.TheNbr)};
        },
    .options =
        [](FWDialog& dialog) {
            aPointsAlongRec& set = dialog.Edit(gPointsAlong);
            dialog.Sample({280, 40}, DrawSample);
            dialog.Whole({"mNumberText", "Divisions:"}, set.TheNbr, 2).Step(1);
            // The titles must stay in the order of the Spacing values.
            dialog.choice({"mModeBtn", "Spacing:"}, {"Equal", "Quarter circle", "Growing"}, set.TheMode);
            // The ratio is read by At just for growing intervals, so the field is disabled for the
            // other two kinds. It may be below 1, and then the intervals shrink.
            dialog.number({"mScaleText", "Ratio:"}, set.ScaleFactor)
                .Decimals(4)
                .Accepts([](double typed) { return typed > 0; })
                .Step(0.05)
                .Live()
                .EnabledWhen([&set] { return set.TheMode == Spacing::geometric; });
            // In equal temperament, the distance from the bridge grows by 2^(1/12), about 1.0595,
            // from one fret to the next lower one, and doubles after twelve. The intervals grow
            // likewise, so the row starts at the twelfth fret and ends at the nut. Its first
            // interval takes 0.0595 of the length.
            dialog.button({"mMusicBtn", "Frets"}, [&set] {
                set.TheMode = Spacing::geometric;
                set.TheNbr = 12;
                set.ScaleFactor = std::exp2(1.0 / 12);
            });
            dialog.Segments("Angle:", ConstrainedAngleBtn, ToolMode(dialog.Edit(gPtsAlongToolMode)));
        },
    .help = {.purpose = "Divides a distance with points: joists, posts, frets.",
             .steps = {"Set the number of divisions in the options.", "Drag along the distance."},
             .keys = {"Ctrl+wheel changes the number while dragging.",
                      "If the spacing is not equal, press Alt while dragging to start from the other end.",
                      "Alt-click a line or a side to divide it; Alt+Shift-click replaces a line with points.",
                      "To stretch a row with equal spacing, drag one of its ends with the Selection Tool."}},
});

} // namespace
