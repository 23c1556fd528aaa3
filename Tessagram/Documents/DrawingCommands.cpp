// The commands of layers and snapping.

#include "Tessagram/Documents/CommandSteps.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

namespace {

using Document = TGDrawingDocument;
using Type = TGCommandType;

bool HasSeveralLayers(Document& document)
{
    return document.DB()->LayerCount() > 1;
}

const Commands kLayerCommands{
    {cmdLayerUp, Send<&Document::layerUpDownCommand, Type::layerUp>,
     [](Document& d) { return d.DB()->CurrentLayerIndex() + 1 < d.DB()->LayerCount(); }},
    {cmdLayerDown, Send<&Document::layerUpDownCommand, Type::layerDn>,
     [](Document& d) { return d.DB()->CurrentLayerIndex() > 0; }},
    {cmdHideInactive, Send<&Document::showHideAllLayersCommand, Type::hideAll>, HasSeveralLayers},
    {cmdShowAll, Send<&Document::showHideAllLayersCommand, Type::showAll>, HasSeveralLayers},
};

const Commands kSwitches(
    Commands::KeepingTheEntry,
    {
        SwitchOfPreference<TGUserDefaults::AllLayers, TGUserDefaults::SetAllLayers>(cmdEditAllLayers),
        SwitchOfDrawing<&TGDB::ObjectSnap, &TGDB::SetObjectSnap>(cmdToggleObjectSnap),
        SwitchOfDrawing<&TGDB::GridSnap, &TGDB::SetGridSnap>(cmdToggleGridSnap),
    });

} // namespace
