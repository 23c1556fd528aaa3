// The key commands of a drawing window.

#include "Tessagram/Application/Commands.h"
#include "Tessagram/Window/TGDrawingCanvas.h"
#include "Tessagram/Window/TGDrawingWindowController.h"
#include "Tessagramdb/Commands/KeyCommandList.h"

namespace {

using Type = TGCommandType;

// A row marked onTheCanvas is skipped unless the canvas has the focus. One marked notRepeated
// still takes the key while it is held down, but performs nothing for the repeats.
enum Manner { anywhere, onTheCanvas, notRepeated };

struct WindowKeys
{
    // The two ends of a range in the order of TGCommandType, so a type inserted between them there
    // joins this row. A row for a single command names it twice.
    Type first;
    Type last;
    Manner manner = anywhere;
};

/// If several have the same key, the first one applies.
constexpr WindowKeys kWindowKeys[] = {
    {Type::scrollUp, Type::pageRt},
    {Type::nudgeUp, Type::nudgeRt, onTheCanvas},
    {Type::stepUp, Type::stepDn, onTheCanvas},
    {Type::layerUp, Type::layerDn, onTheCanvas},
    {Type::redraw, Type::redraw, notRepeated},
    {Type::hideAll, Type::showAll, notRepeated},
    {Type::toggleLayerUp, Type::toggleLayerDown},
    {Type::zoomInNow, Type::previousViewNow, notRepeated},
    {Type::zoomWindow, Type::zoomWindow, notRepeated},
    {Type::sheetUp, Type::sheetDown},
    {Type::showHidePosition, Type::toggleRulers, notRepeated},
    {Type::removeObjectShadow, Type::removeObjectShadow, notRepeated},
    {Type::wysiwyg, Type::wysiwyg},
    {Type::showHideGuidelines, Type::showHideGuidelines, notRepeated},
    {Type::selectObjectSidebarItem, Type::selectObjectSidebarItem},
    {Type::selectDocumentSidebarItem, Type::selectDocumentSidebarItem},
    {Type::selectSymbolSidebarItem, Type::selectSymbolSidebarItem},
    {Type::selectLayerSidebarItem, Type::selectLayerSidebarItem},
    {Type::selectReferencesSidebarItem, Type::selectReferencesSidebarItem},
};

} // namespace

// Finds the commands of the pressed key once, then walks the table to the first row that applies.
// The result tells whether a row took the key, not whether a command was performed.
bool TGDrawingWindowController::performKeyEquivalent(const Platform::Event& event)
{
    if (event.type != Platform::Event::Type::KeyDown)
        return false;
    const TGKeyCommandList matches = TGKeyCommand::CommandsMatchingEvent(event);
    const bool isOnCanvas = focusWidget() == drawingCanvas();
    for (const auto& [first, last, manner] : kWindowKeys) {
        TGKeyCommandRef key;
        // Without the focus, a canvas row is passed over rather than taken, so a later row with
        // the same key can still apply.
        if (!CommandListContainsCommandType(matches, first, last, key) ||
            (manner == onTheCanvas && !isOnCanvas))
            continue;
        if (manner != notRepeated || !event.repeat)
            PerformCommand(CommandOfKeyType(key->Type()), dynamic_cast<TGDocument*>(document().Get()));
        // Repeats count as handled too: holding the redraw key performs one redraw, and the later
        // events end here.
        return true;
    }
    return false;
}
