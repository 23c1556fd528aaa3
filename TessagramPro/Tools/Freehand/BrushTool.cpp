// Sketches with a brush whose width follows the pressure of the pen.

#include "Platform/Input/NextEvent.h"
#include "TessagramPro/Dialogs/ToolRows.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/SampleDrawing.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Operations/ConversionClicks.h"
#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolPressureLoop.h"
#include "TessagramPro/Tools/Freehand/BrushStroke.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

const StoredSetting kStored("Sketch", gSketch);

/// The last stroke. Objects that are redrawn get its pressure and wobble.
std::optional<BrushStroke>& LastStroke()
{
    // The optional is allocated once and never deleted, so no destructor runs for it at exit, when
    // other static objects may already be gone.
    static auto& last = *new std::optional<BrushStroke>;
    return last;
}

// Handles one press, from the first sample to the placed object. Settled ink and the changing end
// of the stroke are painted in separate buffers, so that a long stroke doesn't have to be
// repainted at each movement.
class BrushDraw : public BaseTool
{
public:
    explicit BrushDraw(TGPtr<TGDB> db) : BaseTool(db), mPen(db), mDryInk(db) {}

    bool ToolDraw(TGPoint click) override
    {
        // Both objects are locals of the function, so that they last for the whole drag.
        const SnapSetter noSnaps(false, false);
        const Platform::EveryMovement everyMovement;
        // The distance shrinks as the zoom grows, so that a close-up keeps finer detail: at a zoom
        // of 4, it is 0.5.
        const double closest = 2 / mDB->Zoom();
        BrushStroke stroke(gSketch, mDB->Zoom());
        TGPoint point = UnsnappedClick(mDB, click);
        double released = mPressTime;
        // The body runs before the button is tested, so even the shortest click adds a sample. A
        // position read by NewTGMouse is added in the next pass, if the button is still down.
        do {
            stroke.Add(point, {mPen.HaveTilt(), mPen.PenPressure(), mPen.PenAngle()}, closest);
            Show(stroke);
            Platform::SetCursor(Fernworks::smallPlusCsr());
            mPen.NewTGMouse(point, kNoZoomKeys);
        } while (mPen.MouseDown(released));
        // An escaped stroke becomes an empty object, and so leaves by the same exit as a stroke
        // that yields nothing. That exit comes before LastStroke changes, so only a placed stroke
        // lends its pressure to later conversions.
        const TGObject result = mPen.Escaped() ? TGObject() : stroke.Object();
        if (result.EmptyObject() || QuickClick(mPressTime, released))
            return false;
        PlaceDrawnObject(mDB, result, false);
        // The const members of BrushStroke rule out assignment, so the old stroke is destroyed and
        // a copy of the new one is constructed in its place.
        LastStroke().emplace(stroke);
        mWorking = false;
        return true;
    }

private:
    void Show(BrushStroke& stroke)
    {
        // Ink can't be used for brushes that draw lines, so these are converted and drawn in full
        // each time.
        if (stroke.IsLine())
            return DrawObj(mDB, mBuffer, stroke.Object(), kNormalDraw);
        const auto& [dry, wet] = stroke.Ink();
        // Stores the new count and returns the old one, which tells below how many parts the
        // buffer already shows.
        const size_t shown = std::exchange(mDryParts, dry.size());
        const auto addLast = [&](TGStrokeworks* env) { DrawInk({mDB, env}, dry.back()); };
        // With 3 parts shown, a count of 3 leaves the buffer alone, and a count of 4 adds just the
        // last part. If the count changed in another way, or Add returns false, all parts are
        // painted again.
        if (dry.size() != shown && !(dry.size() == shown + 1 && mDryInk.Add(addLast)))
            mDryInk.Show([&](TGStrokeworks* env) {
                for (const QPainterPath& part : dry)
                    DrawInk({mDB, env}, part);
            });
        // Later samples can still change the wet area, so it is replaced at each call and never
        // added to the dry buffer.
        mBuffer.Show([&](TGStrokeworks* env) { DrawInk({mDB, env}, wet); });
    }

    ToolPressureLoop mPen;
    FernBuffer mDryInk;
    size_t mDryParts = 0; ///< the number of parts that it shows
};

// Uses the current brush, not the one of the last stroke, because TakeHand copies nothing but the
// samples. Before the first stroke, the samples are empty. The zoom stays 1, so the result doesn't
// depend on the view.
TGObject PaintedAlong(const TGObject& object)
{
    BrushStroke stroke(gSketch);
    if (LastStroke())
        stroke.TakeHand(*LastStroke());
    return stroke.Along(object);
}

// Chooses by the modifier keys of the press: Alt+Shift converts an object, Shift alone or with
// Command leaves the click to FallOutOnShiftClick, and other combinations draw.
bool DoBrushTool(TGPtr<TGDB> db, TGPoint click)
{
    const ModKeys keys = KeysOfPress();
    if (keys == kShiftOption)
        return DoConvertObject(db, db->UnsnappedPt(), PaintedAlong);
    if (keys == kShiftOnly || keys == kShiftCommand)
        return FallOutOnShiftClick();
    return BrushDraw(db).ToolDraw(click);
}

const char* NameOf(aBrushType type)
{
    // The names must have the order of aBrushType, since the type is the index and isn't checked:
    // kRoundBrush is 3, which gives "Round".
    constexpr const char* kNames[] = {
        "Line", "Squiggle", "Calligraphic pen", "Round", "Elliptic", "Narrow elliptic", "Quill"};
    return kNames[type];
}

/// Returns names like "8: Round, 9 pt, by pressure".
FormChoices BrushNames()
{
    FormChoices names;
    for (int index = 0; index < int(gSketch.BrushList.size()); ++index) {
        const aBrush& brush = gSketch.BrushList[size_t(index)];
        // The number shown starts at 1, but the value of the choice is the index from 0, as in
        // CurrBrushID. With the default brushes, index 7 reads "8: Round, 9 pt", and index 11
        // reads "12: Round, 9 pt, by pressure".
        QString name = u"%1: %2"_qs.arg(index + 1).arg(QLatin1String(NameOf(brush.BrushType)));
        if (!brush.IsLineType())
            name += u", %1 pt"_qs.arg(brush.PenSize, 0, 'g', 3);
        if (!brush.IsLineType() && brush.VariablePen)
            name += u", by pressure"_qs;
        names.emplace_back(name, index);
    }
    return names;
}

void ShowOptions(FWDialog& dialog)
{
    aSketchRec& set = dialog.Edit(gSketch);
    const auto isOutline = [&set] { return !set.CurrentBrush().IsLineType(); };
    // All brushes use the same unit.
    const aFWSizeUnit& unit = set.BrushList.front().PenSizeUnit;
    // The fields always edit the current brush.
    const auto size = [&set](double aBrush::*member) {
        // Turns a member of aBrush into a pair of functions. They look up the current brush at
        // each call, so that one field serves all brushes.
        return FWNumber([&set, member] { return set.CurrentBrush().*member; },
                        [&set, member](double points) {
                            // Keeps the width within the limits of aBrush: 0 becomes 0.1, and 2000
                            // becomes 1000.
                            set.CurrentBrush().*member =
                                std::clamp(points, aBrush::kLeastSize, aBrush::kLargestSize);
                        });
    };
    // Draws one period of a sine wave with 41 samples. The pressure rises from 0 to 1 in the
    // middle and falls again, so that its effect on the width is visible. In a width of 300,
    // samples are at least 6.5 apart, so with a `closest` of 1 none replaces another.
    dialog.Sample({300, 70}, [&set](Platform::GraphicsContext&, const QRectF& bounds) {
        BrushStroke stroke(set);
        constexpr int kPoints = 40;
        for (int i = 0; i <= kPoints; ++i) {
            const double t = double(i) / kPoints;
            const TGPoint wave(20 + t * (bounds.width() - 40),
                               bounds.center().y() - 16 * std::sin(t * 2 * std::numbers::pi));
            stroke.Add(wave, {true, std::sin(t * std::numbers::pi), 60}, 1);
        }
        NSDrawItem(stroke.Object());
    });
    dialog.choice({"mBrushPopUp", "Brush:"}, BrushNames(), set.CurrBrushID).Choices(BrushNames);
    // The list must have the order of aBrushType, because the chosen index is cast to the type.
    dialog.choice(
        {"mTypePopUp", "Kind:"},
        {NameOf(kLineBrush), NameOf(kSquiggleBrush), NameOf(kCalligraphicBrush), NameOf(kRoundBrush),
         NameOf(kEllipticalBrush), NameOf(kNarrowEllipticalBrush), NameOf(kQuillBrush)},
        [&set] { return int(set.CurrentBrush().BrushType); },
        [&set](int type) { set.CurrentBrush().BrushType = aBrushType(type); });
    const QStringList units = SizeUnitNames();
    dialog
        .choice(
            {"mSizeUnitBtn", "Unit:"}, {units.begin(), units.end()}, [&unit] { return unit; },
            [&set](aFWSizeUnit chosen) {
                // The field reads the unit of the first brush only, so a new unit has to be
                // written to every brush.
                for (aBrush& brush : set.BrushList)
                    brush.PenSizeUnit = chosen;
            })
        .EnabledWhen(isOutline);
    dialog.PaperLength({"mSizeText", "Width:"}, size(&aBrush::PenSize), unit, LengthSign::dropped)
        .EnabledWhen(isOutline);
    dialog
        .check(
            {"mVariableBtn", "Pen pressure changes the width"},
            [&set] { return set.CurrentBrush().VariablePen; },
            [&set](bool on) { set.CurrentBrush().VariablePen = on; })
        .EnabledWhen(isOutline);
    dialog
        .PaperLength({"mLeastText", "Minimum width:"}, size(&aBrush::MinVariablePen), unit,
                     LengthSign::dropped)
        .EnabledWhen([&set, isOutline] { return isOutline() && set.CurrentBrush().VariablePen; });
    dialog
        .Angle({"mAngleText", "Nib angle:"}, {[&set] { return set.CurrentBrush().PenAngle; },
                                              [&set](double angle) { set.CurrentBrush().PenAngle = angle; }})
        .EnabledWhen([&set] { return set.CurrentBrush().BrushType == kCalligraphicBrush; });
    dialog.check({"mShakeyBtn", "Keep small wobbles"}, set.ShakeyLine);
    dialog.check({"mBezierBtn", "Place as a smooth path"}, set.ConvertToBez).EnabledWhen(isOutline);
    // The four names stand for 0 to 3, the range that CurveErrorOf accepts.
    dialog.choice({"mSmoothPopUp", "Smoothing:"}, {"Fine", "Medium", "Strong", "Strongest"}, set.BezSmooth)
        .EnabledWhen([&set, isOutline] { return isOutline() && set.ConvertToBez; });
    dialog.button({"mResetBtn", "Reset All Brushes"}, [&set] { set.ResetBrushes(); });
}

const ProceduralTool kBrushTool({
    .id = TGUUID::Literal("c0a7f3c2-41b9-4d7e-9d53-6f1f2a9b7e44"),
    .name = "Brush",
    .tip = "Drag to draw, or use the pen of a tablet. Alt+Shift-click redraws an object with the brush.",
    .row = ToolRow::pens,
    .place = 5,
    .image = ":/TessagramPro/Tools/Brush.svg",
    .properties = kToolKeepsShiftClicks,
    .capabilities = kControlsOfALine,
    .press = DoBrushTool,
    .cursor = SetDrawOrConvertCursor,
    .keepsDoubleClicks = true, // two quick clicks draw two strokes
    .options = ShowOptions,
    .help = {.purpose = "Sketches with a pen, a brush or a quill.",
             .steps = {"Choose a brush in the options.", "Drag to draw."},
             .keys = {"On a tablet, the pressure of the pen changes the width of most brushes.",
                      "Alt+Shift-click a line or a shape to redraw it with the brush, and with the pen "
                      "pressure of the last stroke.",
                      "The stroke has the color of the tool's pen."}},
});

} // namespace
