#pragma once

// What the layer pane does to a drawing. Layers are named by their handles, since places change; each command
// redraws what it must and announces the change.

#include "Tessagramdb/Layers/TGLayer.h"
#include "Tessagramdb/StringTable.h"

#include <vector>

using LayerHandle = std::shared_ptr<TGLayer>;
using LayerHandles = std::vector<LayerHandle>;

/// Marks the document as changed, and tells all that show its layers.
void AnnounceLayerChange(TGDB& db);

enum class LayerLook { shown, gray, hidden };
LayerLook LookOf(const TGLayer& layer);
/// What a click on the eye gives: shown, grey, hidden and round again. The current layer leaves out hidden.
LayerLook NextLook(const TGDB& db, const LayerHandle& layer);
/// The current layer is never hidden.
void SetLayerLooks(TGDB& db, const LayerHandles& layers, LayerLook look);
LayerHandles WithoutCurrentLayer(const TGDB& db, LayerHandles layers);

/// 0 leaves the layers on the drawing's scale. The text is how a menu said it. One undo step.
void SetLayerScale(TGDB& db, const LayerHandles& layers, double scale, const QString& text = {});
/// The drawing's own layers in another order, from the bottom up. The current one stays current.
void ReorderLayers(TGDB& db, const LayerHandles& order);

// These ask first.

/// All but the current one.
void DeleteLayers(TGDB& db, const LayerHandles& layers);
void sortLayers(TGDB& db);
void purgeLayers(TGDB& db);
/// The sheet keeps its name and takes the layers as they are now.
void resetSheet(TGDB& db, unsigned long index);
