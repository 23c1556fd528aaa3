// Specifies how rough a surface may be, on an edge, on a leader, or by itself.

#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/LegHighlights.h"
#include "TessagramPro/Feedback/SampleDrawing.h"
#include "TessagramPro/Icons/FernQuartzEnv.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Runtime/BasicPointDraw.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Settings/FirstValues.h"
#include "TessagramPro/Settings/OptionalTools.h"
#include "TessagramPro/Text/LentTextState.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramProTools/PlugIn.h"
#include "TessagramProTools/SurfaceTexture/SurfaceTextureDraw.h"
#include "TessagramProTools/SurfaceTexture/TextureGuide.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

// The text style that the tool lends out while it is active, through the activate function of
// kSurfaceTextureTool. It is stored under its own key, apart from the settings of the symbol.
TGTextStyleRecord gSurfaceTextState;

const StoredSetting kStored("SurfaceTextureSetting", gSurfaceTextureSetting);
// The unit has its own set of first values, taken from the drawing. The lengths below are in a
// second set with another key, because their first values are numbers that InUnits pairs with each
// field.
FirstValues gFirstUnit("SurfaceTextureSetting", {{gSurfaceTextureSetting.IsMetric, DrawingIsMetric}});
FirstValues gFirst("SurfaceTextureSettingLengths",
                   {InUnits(gSurfaceTextureSetting.WavinessHgt, 0.8),
                    InUnits(gSurfaceTextureSetting.WavinessWidth, 50),
                    InUnits(gSurfaceTextureSetting.WavinessWidthCutoff, 0.8),
                    InUnits(gSurfaceTextureSetting.RoughnessWidth, 12.5),
                    InUnits(gSurfaceTextureSetting.MachiningAllowance, 0.025)});
const StoredSetting kStoredText("SurfaceTextState", gSurfaceTextState);
FirstValues gFirstFont("SurfaceTextState", {AsNewTexts(gSurfaceTextState)});

// Asked at each use and not kept, so a dragged symbol and a dropped one both get the size that the
// current tool has at that moment.
double TextSize(TGPtr<TGDB> db)
{
    return GetToolTextAttributes(db, CurrentTool()).FontSize();
}

// Chooses between two gestures. With Alt held, or where the draw object accepts the click as a
// beginning, the user drags out a symbol with SurfaceTextureDraw. Anywhere else, DropObject places
// a symbol by itself, which the lambda builds for the place that it is given.
bool DoSurfaceTextureTool(TGPtr<TGDB> db, TGPoint click)
{
    {
        // The inner block ends the life of the draw object before DropObject starts, so the two
        // gestures never overlap.
        SurfaceTextureDraw draw(db, gSurfaceTextureSetting, TextSize(db));
        if (GetModKeys() == kOptionOnly || draw.CanBeginAt(click))
            return draw.ToolDraw(click);
    }
    return DropObject(db, click, [&db](TGPoint place) {
        TGObject symbol;
        SurfaceTextureJob(gSurfaceTextureSetting, TextSize(db)).SetTextureObj(symbol, place);
        return symbol;
    });
}

// Previews what a press would attach to. A straight line is tried first and highlighted by its end
// points; only if there is none is the whole object under the pointer tested with AcceptablePick.
void ShowEdge(TGPtr<TGDB> db, TGStrokeworks* env)
{
    // A free leader attaches to nothing, so there is no edge to show. This is the same test that
    // DoSurfaceTextureTool makes, and the two must stay alike for the preview to be true.
    if (GetModKeys() == kOptionOnly)
        return;
    PickInfoRec pick(db);
    TGPoint a, b;
    // AcceptablePick needs somewhere to put a center and a radius. Only its yes or no matters
    // here.
    double radius;
    const TGPoint pointer = db->UnsnappedPt();
    if (pick.PickAllLinePtsDeep(pointer, a, b))
        HiliteLine(db, env, a, b, pick);
    else if (pick.PickAllObjDeep(pointer) && AcceptablePick(pick.TheObjS(), a, radius))
        DrawObj(db, env, pick.TheObjS(), kHiliteFillDraw);
}

// The options

FormChoices Grades(const SurfaceTextureRec& set)
{
    // Each choice carries the index of its grade in kTextureGrades, not its position in the menu.
    // If grades 1 and 2 are left out, the second item still stands for grade 3, so a stored grade
    // keeps its meaning when the menu gets shorter or longer.
    FormChoices choices;
    for (aTextureUnit grade = 0; grade < std::ssize(kTextureGrades); ++grade)
        if (set.ShowFullRuler || kTextureGrades[size_t(grade)].isPreferred)
            choices.emplace_back(set.UnitHeightStr(grade), grade);
    return choices;
}

void AddGrades(FWDialog& dialog, SurfaceTextureRec& set)
{
    // A range needs two grades, the finer one first, and the fields can only show grades that are offered.
    const auto settle = [&set] {
        // Both setters get the value that the record already has. They are called for the
        // corrections that they make to the two grades, not to change the style or the list.
        set.SetStyle(set.mTheStyle);
        set.ShowAllGrades(set.ShowFullRuler);
    };
    // Makes the menu for one end of the range. The callbacks run long after this function has
    // returned, so they hold settle by value, and bound must refer to a field of the record and
    // not to a local variable.
    const auto grade = [&](const FWName& name, aTextureUnit& bound) -> FormRow& {
        const auto choose = [&bound, settle](int chosen) {
            bound = chosen;
            settle();
        };
        // The list comes from a function because checking "All grades" changes which grades are on
        // offer.
        return dialog
            .choice(
                name, {}, [&bound] { return int(bound); }, choose)
            .Choices([&set] { return Grades(set); });
    };
    const auto hasValue = [&set] { return set.UseHeightText(); };
    const auto isRange = [&set] { return set.UseHeightText() && set.mTheStyle == aTextureStyle::range; };
    dialog
        .choice(
            {"mTextStyleBtn", "Roughness:"}, {"None", "One Value", "Range"},
            [&set] { return int(set.mTheStyle); },
            [&set, settle](int style) {
                // The style has to be stored first, since settle hands the record's own style to
                // SetStyle. In the other order, the grades would be corrected for the previous
                // style.
                set.mTheStyle = aTextureStyle(style);
                settle();
            })
        .VisibleWhen([&set] { return !set.TriangleMode(); });
    // The lambda for the nested rows uses grade and isRange by reference, so it may only run while
    // AddGrades is still running.
    dialog
        .line({"mGrades", "Value:"},
              [&] {
                  grade({"mUnit", {}}, set.mTheUnit);
                  grade({"mOtherUnit", "to"}, set.mOtherUnit).VisibleWhen(isRange);
                  // The segments stand for false and true: the first is microinches, the second is
                  // metric.
                  dialog.segments({"mRulerFlipBtn", {}}, {"µin", "µm"}, set.IsMetric);
              })
        .VisibleWhen(hasValue);
    // The box goes through ShowAllGrades instead of being bound to the flag, because a grade that
    // is chosen now may not be in the short list.
    dialog
        .check(
            {"mFullRulerBtn", "All grades"}, [&set] { return set.ShowFullRuler; },
            [&set](bool all) { set.ShowAllGrades(all); })
        .VisibleWhen(hasValue);
    // The stored number falls as the triangles increase: it is 4 minus their count, so three
    // triangles are stored as 1.
    dialog
        .choice({"mTriangleBtn", "Triangles:"}, {{"One", 3}, {"Two", 2}, {"Three", 1}, {"Four", 0}},
                set.TheTrgUnit)
        .VisibleWhen([&set] { return set.TriangleMode(); });
}

/// Adds a value that the symbol only shows if its box is checked.
void AddOptionalLength(FWDialog& dialog, SurfaceTextureRec& set, const char* name, bool& isShown,
                       double& length, FormRow::Condition applies)
{
    // The label also serves to name the controls: for "Cutoff", the row is called "Cutoff Line".
    // The references isShown and length are kept by the callbacks and must be fields that outlive
    // the dialog.
    const QString label = QString::fromUtf8(name);
    dialog
        .line({label + u" Line"_qs, {}},
              [&] {
                  dialog.check({label, label}, isShown);
                  // The field is disabled and not hidden when the box is off, so its value stays
                  // visible and is still there when the box is checked again. The unit comes from
                  // a function so that it can follow a switch between the systems.
                  dialog.LengthIn({name, {}}, length, [&set] { return set.TextureUnitRec(true); })
                      .EnabledWhen([&isShown] { return isShown; });
              })
        .VisibleWhen(applies);
}

void AddFurtherMarks(FWDialog& dialog, SurfaceTextureRec& set)
{
    const auto isSymbol = [&set] { return !set.TriangleMode(); };
    const auto units = [&set] { return set.TextureUnitRec(true); };
    // The position in this list is the value of TheLay, and LayCaption uses the same number as the
    // index into its table. A new lay must go to the same position in both.
    dialog
        .choice({"mLayBtn", "Lay:"},
                {"None", "Parallel", "Perpendicular", "Crossed", "Multidirectional", "Particulate",
                 "Circular", "Radial"},
                set.TheLay)
        .VisibleWhen(isSymbol);
    // The height counts for two of the three choices, the width only for the last one, so each
    // field has its own condition.
    dialog
        .line({"mWaveHWTitle", "Waviness:"},
              [&] {
                  dialog.choice({"mWaveHWBtn", {}}, {"None", "Height", "Height and Width"}, set.WaveHWChoice);
                  dialog.LengthIn({"mWaveHgtText", {}}, set.WavinessHgt, units)
                      .Tip(u"Height"_qs)
                      .EnabledWhen([&set] { return set.WaveHWChoice != TextureWaviness::none; });
                  dialog.LengthIn({"mWaveWideText", {}}, set.WavinessWidth, units)
                      .Tip(u"Width"_qs)
                      .EnabledWhen([&set] { return set.WaveHWChoice == TextureWaviness::heightAndWidth; });
              })
        .VisibleWhen(isSymbol);
    AddOptionalLength(dialog, set, "Cutoff", set.ShowWaveWidthCutoff, set.WavinessWidthCutoff, isSymbol);
    AddOptionalLength(dialog, set, "Roughness width", set.ShowRoughnessWidth, set.RoughnessWidth, isSymbol);
    // Unlike its neighbors, this value depends on the form of the symbol: it is offered for
    // machined surfaces only.
    AddOptionalLength(dialog, set, "Machining allowance", set.ShowMachiningAllowance, set.MachiningAllowance,
                      [&set] { return set.TheMode == TextureForm::machined; });
    dialog
        .line({"mNoteTitle", {}},
              [&] {
                  dialog.check({"mNoteBtn", "Note"}, set.ShowNote);
                  dialog.TextLine({"mNoteText", {}}, set.Note).EnabledWhen([&set] { return set.ShowNote; });
              })
        .VisibleWhen(isSymbol);
    dialog
        .Checks({"mMarks", "Also:"},
                {{"All around", &set.ShowAllAround}, {"Bar without text", &set.OverbarChoice}})
        .VisibleWhen(isSymbol);
}

/// Explains the roughness value and the form of the symbol.
QStringList HeightCaptions(const SurfaceTextureRec& set)
{
    // Without a height text there is nothing to explain, and the sample shows no lines at the top.
    // Otherwise the first line is the value with its unit, and a second one follows only for the
    // two forms that demand or forbid machining.
    if (!set.UseHeightText())
        return {};
    QString height = set.UnitHeightStr(set.mTheUnit);
    if (set.mTheStyle == aTextureStyle::range)
        height += u" – "_qs + set.UnitHeightStr(set.mOtherUnit);
    height += u' ' + GetLocalizedNSString(set.IsMetric ? u"micrometers"_qs : u"microinches"_qs);
    if (set.TheMode == TextureForm::machined)
        return {height, GetLocalizedNSString(u"Material removal by machining is required"_qs)};
    if (set.TheMode == TextureForm::notMachined)
        return {height, GetLocalizedNSString(u"Material removal prohibited"_qs)};
    return {height};
}

QString LayCaption(const SurfaceTextureRec& set)
{
    // Indexed by TheLay. The first entry is for "None" and keeps the others in step with their
    // numbers.
    constexpr const char* kLays[] = {"",
                                     "Lay approximately parallel",
                                     "Lay approximately perpendicular",
                                     "Lay angular in both directions",
                                     "Lay multidirectional",
                                     "Lay particulate, non-directional, or protuberant",
                                     "Lay approximately circular",
                                     "Lay approximately radial"};
    return set.TriangleMode() ? QString() : GetLocalizedNSString(QString::fromLatin1(kLays[int(set.TheLay)]));
}

void WriteCaptions(Platform::GraphicsContext& context, const QRectF& bounds, const SurfaceTextureRec& set)
{
    constexpr double kSize = 11, kLine = 14, kMargin = 8;
    FernQuartzEnv env(&context);
    env.SetupInvertedText();
    const auto write = [&](const QString& text, double baseline) {
        env.SetTextPosition({bounds.left() + kMargin, baseline});
        env.DrawText(text, {Platform::Font::Message(kSize), Platform::Colors::Black});
    };
    // The captions run down from the top, and the lay has a fixed place at the bottom. In bounds
    // from 0 to 160, the baselines are 14 and 28, and the lay is at 152, however many lines there
    // are above.
    double baseline = bounds.top() + kLine;
    for (const QString& caption : HeightCaptions(set))
        write(caption, std::exchange(baseline, baseline + kLine));
    write(LayCaption(set), bounds.bottom() - kMargin);
}

void DoSurfaceTextureDialog(FWDialog& dialog)
{
    // The sample, the rows and the help button all share this reference, which is how a change in
    // one of them reaches the others.
    SurfaceTextureRec& set = dialog.Edit(gSurfaceTextureSetting);
    dialog.Sample({300, 160}, [&set](Platform::GraphicsContext& context, const QRectF& bounds) {
        constexpr double kSampleText = 12;
        WriteCaptions(context, bounds, set);
        TGObject symbol;
        SurfaceTextureJob(set, kSampleText).SetTextureObj(symbol, {});
        // The symbol is built at the origin and then moved by the distance between the two
        // centers, as its size depends on the settings. A symbol with its middle at (10, -6) moves
        // by (140, 86) to reach (150, 80).
        symbol.Offset(nullptr, TGPoint(bounds.center()) - symbol.Bounds().MidPt());
        NSDrawItem(symbol);
    });
    // The position of the choice is stored as the form, so the order must match the values of
    // TextureForm.
    dialog.choice({"mModeBtn", "Surface:"}, {"Finish marks", "Any process", "Machined", "Not machined"},
                  set.TheMode);
    AddGrades(dialog, set);
    AddFurtherMarks(dialog, set);
    dialog.button({"mHelpBtn", "Roughness of Processes…"},
                  [&dialog, &set] { ShowTextureGuide(dialog.db(), set); });
}

const ProceduralTool kSurfaceTextureTool({
    .id = TGUUID::Literal("51f0b1f9-6ad3-4fd4-b0ac-3b2a0d7d4c11"),
    .name = "Surface Texture",
    .tip = "Drag along an edge to place a symbol on it, or away from the edge for a symbol with a leader; "
           "press with Alt held to draw a free leader. Tap Alt at an edge to keep the symbol upright.",
    .row = ToolRow::notes,
    .place = 3,
    .isOffered = &gOptionalTools.SurfaceRTool,
    .image = ":/TessagramProTools/Tools/SurfaceTexture.svg",
    .look =
        [](TGPickboardItem& item) {
            // The line style may not exist yet, which is also why the style entry below takes the
            // address of the pointer and not its value.
            if (gLdrLnStyleToolNum)
                item.SetAttributes(gLdrLnStyleToolNum->Attributes());
        },
    .capabilities = kControlsOfALine,
    .press = DoSurfaceTextureTool,
    .activate = [](bool active) { LendTextState(active, gSurfaceTextState); },
    .style = &gLdrLnStyleToolNum,
    .givesStyleBack = true,
    .preview = ShowEdge,
    .cursor =
        [] {
            // Shows in advance which gesture a press would start, so it must test the same key as
            // DoSurfaceTextureTool.
            SetToolCursor(GetModKeys() == kOptionOnly ? Fernworks::smallPlusCsr() : Fernworks::targetCsr());
        },
    .options = DoSurfaceTextureDialog,
    .help = {.purpose = "Shows how rough a surface may be, and how it is made.",
             .steps = {"In the options, choose the kind of surface and the value.",
                       "Press on an edge or a circle, and drag to where the symbol goes.",
                       "Where there is no edge, the symbol is placed by itself."},
             .keys = {"Press with Alt held to draw a free leader.",
                      "Tap Alt while dragging along an edge to keep the symbol upright, or to rotate it with "
                      "the edge again."}},
});

} // namespace
