// The commands for layers, guides and snapping.

#include "Tessagram/Documents/CommandSteps.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

namespace {

using Document = TGDrawingDocument;
using Type = TGCommandType;

// Guards hiding and showing: with a single layer, both commands are unavailable.
bool HasSeveralLayers(Document& document)
{
    return document.DB()->LayerCount() > 1;
}

// Layer indexes start at 0, and up means a higher index. With three layers, index 2 can't go up,
// since 2 + 1 < 3 is false, and index 0 can't go down.
const Commands kLayerCommands{
    {cmdLayerUp, Send<&Document::layerUpDownCommand, Type::layerUp>,
     [](Document& d) { return d.DB()->CurrentLayerIndex() + 1 < d.DB()->LayerCount(); }},
    {cmdLayerDown, Send<&Document::layerUpDownCommand, Type::layerDn>,
     [](Document& d) { return d.DB()->CurrentLayerIndex() > 0; }},
    {cmdHideInactive, Send<&Document::showHideAllLayersCommand, Type::hideAll>, HasSeveralLayers},
    {cmdShowAll, Send<&Document::showHideAllLayersCommand, Type::showAll>, HasSeveralLayers},
};

// The two flags of RemoveGuides select guidelines and guide grids, in that order. Each test must
// cover the same kinds as its command removes, so removing both is available as soon as either
// exists.
const Commands kGuideCommands{
    {cmdRemoveGuidelines, OnDrawing<&TGDB::RemoveGuides, true, false>, OnDrawing<&TGDB::HasGuideLines>},
    {cmdRemoveGuideGrids, OnDrawing<&TGDB::RemoveGuides, false, true>, OnDrawing<&TGDB::HasGuideGrids>},
    {cmdRemoveAllGuides, OnDrawing<&TGDB::RemoveGuides, true, true>,
     [](Document& d) { return d.DB()->HasGuideLines() || d.DB()->HasGuideGrids(); }},
};

// Editing all layers is a user preference, while the snap settings belong to the drawing's own
// TGDB. The toggles pair a getter with its setter; the on and off commands set a fixed state, so
// repeating one leaves the setting as it is.
const Commands kSwitches(
    Commands::KeepingTheEntry,
    {
        SwitchOfPreference<TGUserDefaults::AllLayers, TGUserDefaults::SetAllLayers>(cmdEditAllLayers),
        SwitchOfDrawing<&TGDB::ObjectSnap, &TGDB::SetObjectSnap>(cmdToggleObjectSnap),
        SwitchOfDrawing<&TGDB::GridSnap, &TGDB::SetGridSnap>(cmdToggleGridSnap),
        {cmdTurnObjectSnapOn, [](Document& d) { d.DB()->SetObjectSnap(true); }},
        {cmdTurnObjectSnapOff, [](Document& d) { d.DB()->SetObjectSnap(false); }},
        {cmdTurnGridSnapOn, [](Document& d) { d.DB()->SetGridSnap(true); }},
        {cmdTurnGridSnapOff, [](Document& d) { d.DB()->SetGridSnap(false); }},
    });

} // namespace
