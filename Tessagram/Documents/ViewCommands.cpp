#include "Tessagram/Documents/CommandSteps.h"
#include "Tessagramdb/DB/TGRedraw.h"
#include "Tessagramdb/DB/ViewRec.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

namespace {

using Defaults = TGUserDefaults;
using Document = TGDrawingDocument;
using Type = TGCommandType;

bool HasContent(Document& document)
{
    return TGObjectIterator(document.DB(), false, &TGObject::VisibleObjectTest, AllLayers).Next();
}

bool HasPreviousView(Document& document)
{
    return document.DB()->GetPreviousView().Zoom() > 0;
}

void NextPositionMode(Document& document)
{
    constexpr int kModes = 3;
    document.DB()->SetPositionMode((document.DB()->PositionMode() + 1) % kModes);
}

// clang-format off
const Commands kCommands(Commands::KeepingTheEntry, {
    {cmdZoomIn, Send<&Document::zoomIn>},
    {cmdZoomOut, Send<&Document::zoomOut>},
    {cmdNormalSize, Send<&Document::zoomToActualSize>},
    {cmdReduceToFitDrawing, Send<&Document::zoomToFitDrawing>},
    {cmdReduceToFitContent, [](Document& d) { d.zoomToFitWithMargin(d.DB()->ObjectExtents()); }, HasContent},
    {cmdDisplaySelection, [](Document& d) { d.zoomToFitWithMargin(d.DB()->SelectedBounds()); }, HasSelection},
    {cmdPreviousView, Send<&Document::previousView>, HasPreviousView},
    // Keys that come from the previous version know three of these by other numbers.
    {cmdZoomInNow, Send<&Document::zoomNowCommand, Type::zoomInNow>},
    {cmdZoomOutNow, Send<&Document::zoomNowCommand, Type::zoomOutNow>},
    {cmdPreviousViewNow, Send<&Document::zoomNowCommand, Type::previousViewNow>, HasPreviousView},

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
    SwitchOfPreference<Defaults::InDarkModeUseDarkBackground, Defaults::SetInDarkModeUseDarkBackground>(
        cmdUseDarkBackgroundForWindows),
});
// clang-format on

} // namespace
