/*
 * Connects the commands for zooming, scrolling, sheets and display switches to the code that runs
 * them. An entry of the table holds a command and its action, and where needed a test of whether
 * it can run and one that reads its state. Many entries pass straight to a method of the document
 * through Send, while the functions here serve commands that first need something from the drawing
 * database or the tools. These functions leave out checks that the table makes for them, so an
 * action and its test must stay paired.
 */
#include "Platform/Appearance.h"
#include "Tessagram/Documents/CommandSteps.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/TGPickboard.h"
#include "Tessagramdb/DB/TGRedraw.h"
#include "Tessagramdb/DB/ViewRec.h"
#include "Tessagramdb/Layers/TGSheet.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

namespace {

using Defaults = TGUserDefaults;
using Document = TGDrawingDocument;
using Type = TGCommandType;

// Stops at the first visible object on a visible layer. It uses the same filter as FitContent, so
// that command can run only when there are extents to fit.
bool HasContent(Document& document)
{
    return TGObjectIterator(document.DB(), false, &TGObject::VisibleObjectTest, VisibleLayers).Next();
}

void FitContent(Document& document)
{
    document.zoomToFitWithMargin(document.DB()->ObjectExtents(VisibleLayers, &TGObject::VisibleObjectTest));
}

// A zoom of zero stands for no previous view.
bool HasPreviousView(Document& document)
{
    return document.DB()->GetPreviousView().Zoom() > 0;
}

void NextPositionMode(Document& document)
{
    constexpr int kModes = 3;
    // Goes through 0, 1 and 2 and then back to 0, since (2 + 1) % 3 is 0.
    document.DB()->SetPositionMode((document.DB()->PositionMode() + 1) % kModes);
}

/// Chooses the tool that zooms to a dragged rectangle. Return, the default key for the last tool, switches
/// back.
void ZoomToRectangle(Document&)
{
    SetCurrentTool(TGPickboard::GetToolByToolID(zoomToolID));
}

/// Steps from the current sheet, and continues at the other end of the list. Without a current sheet, starts
/// at the first or the last one.
template <long step>
void StepSheet(Document& document)
{
    const std::vector<TGSheet>& sheets = document.DB()->Sheets();
    const auto shown = std::ranges::find(sheets, document.DB()->CurrentSheet(), &TGSheet::SheetID);
    // Signed, because the place and the step can be negative in the sum below.
    const long count = long(sheets.size());
    // Without a current sheet, the place is chosen so that one step lands on the right end: -1 + 1
    // gives the first sheet, and 0 - 1 wraps around to the last.
    const long place = shown == sheets.end() ? (step > 0 ? -1 : 0) : long(shown - sheets.begin());
    // Selects by position in the list, not by sheet ID. Adding the count keeps the sum from being
    // negative before the remainder is taken. With three sheets, stepping back from the first
    // gives (0 - 1 + 3) % 3 = 2, and stepping on from the last gives (2 + 1 + 3) % 3 = 0.
    document.DB()->SelectSheet((unsigned long)((place + step + count) % count));
}

// StepSheet divides by the number of sheets, so its commands must not run on an empty list.
bool HasSheets(Document& document)
{
    return !document.DB()->Sheets().empty();
}

/// Has no effect while the desktop uses a light theme.
constexpr Command DarkBackground()
{
    Command command =
        SwitchOfPreference<Defaults::InDarkModeUseDarkBackground, Defaults::SetInDarkModeUseDarkBackground>(
            cmdUseDarkBackgroundForWindows);
    // Replaces only the test of whether the command can run; the switching itself stays that of a
    // preference. The theme is read at each call, not when the table is built, so the answer
    // follows a change of theme while the program runs.
    command.canRun = [](Document&) { return Platform::IsDarkMode(); };
    return command;
}

// clang-format off
const Commands kCommands(Commands::KeepingTheEntry, {
    {cmdZoomIn, Send<&Document::zoomIn>},
    {cmdZoomOut, Send<&Document::zoomOut>},
    {cmdNormalSize, Send<&Document::zoomToActualSize>},
    {cmdReduceToFitDrawing, Send<&Document::zoomToFitDrawing>},
    {cmdReduceToFitContent, FitContent, HasContent},
    {cmdDisplaySelection, [](Document& d) { d.zoomToFitWithMargin(d.DB()->SelectedBounds()); }, HasSelection},
    {cmdPreviousView, Send<&Document::previousView>, HasPreviousView},
    // Key commands from the previous version use other numbers for three of these.
    {cmdZoomInNow, Send<&Document::zoomNowCommand, Type::zoomInNow>},
    {cmdZoomOutNow, Send<&Document::zoomNowCommand, Type::zoomOutNow>},
    {cmdPreviousViewNow, Send<&Document::zoomNowCommand, Type::previousViewNow>, HasPreviousView},

    {cmdZoomWindow, ZoomToRectangle},
    {cmdZoomMarqueeNow, ZoomToRectangle},
    {cmdSheetUp, StepSheet<1>, HasSheets},
    {cmdSheetDown, StepSheet<-1>, HasSheets},

    {cmdScrollUp, Send<&Document::scrollCommand, Type::scrollUp>},
    {cmdScrollDown, Send<&Document::scrollCommand, Type::scrollDn>},
    {cmdScrollLeft, Send<&Document::scrollCommand, Type::scrollLt>},
    {cmdScrollRight, Send<&Document::scrollCommand, Type::scrollRt>},
    {cmdPageUp, Send<&Document::scrollCommand, Type::pageUp>},
    {cmdPageDown, Send<&Document::scrollCommand, Type::pageDn>},
    {cmdPageLeft, Send<&Document::scrollCommand, Type::pageLt>},
    {cmdPageRight, Send<&Document::scrollCommand, Type::pageRt>},
    {cmdRedraw, Send<&Document::forceRedraw>},
    {cmdForceFullRedraw, Send<&Document::forceRedraw>},
    {cmdResetRefreshCounters, ResetRefreshCounters},

    {cmdToggleRulers, Send<&Document::toggleRulers>, {}, OnDrawing<&TGDB::RulerOn>},
    {cmdShowHideGuideLines, Send<&Document::toggleGuidelines>, {}, OnDrawing<&TGDB::GuidelinesVisible>},
    {cmdWYSIWYGLineWeights, Send<&Document::WYSIWYGCommand>, {}, OnDrawing<&TGDB::WYSIWYG>},
    SwitchOfDrawing<&TGDB::GridOn, &TGDB::SetGridOn>(cmdToggleGrid),
    {cmdToggleIndicatorModes, NextPositionMode},
    SwitchOfPreference<Defaults::HideDimensions, Defaults::SetHideDimensions>(cmdHideDimensions),
    SwitchOfPreference<Defaults::HideHatches, Defaults::SetHideHatches>(cmdHideHatches),
    SwitchOfPreference<Defaults::HideShadows, Defaults::SetHideShadows>(cmdHideShadows),
    SwitchOfPreference<Defaults::HideTransparency, Defaults::SetHideTransparency>(cmdHideTransparency),
    SwitchOfPreference<Defaults::HideText, Defaults::SetHideText>(cmdShowHideText),
    DarkBackground(),
});
// clang-format on

} // namespace
