#pragma once

// The changes that the layer pane makes to a drawing. Layers are passed by their handles, since indexes
// change. Each function repaints what is necessary, and announces the change.

#include "Tessagramdb/Layers/TGLayer.h"
#include "Tessagramdb/StringTable.h"

#include <vector>

using LayerHandle = std::shared_ptr<TGLayer>;
using LayerHandles = std::vector<LayerHandle>;

/// Marks the document as changed, and notifies everything that shows its layers.
void AnnounceLayerChange(TGDB& db);

enum class LayerLook { shown, gray, hidden };
LayerLook LookOf(const TGLayer& layer);
/// The state after a click on the eye. The order is shown, gray, hidden, and shown again; the current layer
/// skips hidden.
LayerLook NextLook(const TGDB& db, const LayerHandle& layer);
/// The current layer is never hidden.
void SetLayerLooks(TGDB& db, const LayerHandles& layers, LayerLook look);
LayerHandles WithoutCurrentLayer(const TGDB& db, LayerHandles layers);

/// With a scale of 0, the layers use the drawing's scale. `text` is the scale as written in the menu. One
/// undo step.
void SetLayerScale(TGDB& db, const LayerHandles& layers, double scale, const QString& text = {});
/// `order` must contain all layers of the drawing, from bottom to top. The current layer stays current.
void ReorderLayers(TGDB& db, const LayerHandles& order);

// These ask the user first.

/// Keeps the current layer.
void DeleteLayers(TGDB& db, const LayerHandles& layers);
void sortLayers(TGDB& db);
void purgeLayers(TGDB& db);
/// Updates a sheet to the current state of the layers, and keeps its name.
void resetSheet(TGDB& db, unsigned long index);
