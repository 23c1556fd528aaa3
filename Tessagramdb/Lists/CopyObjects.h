#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Lists/TGIterators.h"

#include <memory>

class TGDB;

// Copies objects from one drawing to another, according to the user's preferences for pasting.

enum class PasteLayers { asPreferred, current, through };

/// Copies the objects to the current layer of the destination or, through layers, to the layers with the same
/// names; missing layers are added if the user agrees. References go to their own layer. Takes one undo step.
/// Afterwards only the copies are selected. Returns all copies, since hidden ones do not count as selected.
std::vector<TGObjectSpec> CopySrcToDst(TGPtr<TGDB> source, TGPtr<TGDB> destination, TGObjectTest objects,
                                       TGLayerFilter layers, PasteLayers onto = PasteLayers::asPreferred);

/// Returns a drawing with the objects that CopySrcToDst would add, with the look they would have, but without
/// hidden objects. Asks the user nothing, and does not change the destination.
std::unique_ptr<TGDB> CopiesToShow(TGPtr<TGDB> source, TGPtr<TGDB> destination, TGLayerFilter layers,
                                   PasteLayers onto);

/// Copies one object, scaled around the origin, and returns the area to repaint.
TGRect PasteObjToLayer(TGPtr<TGDB> destination, const TGObjectSpec& object, std::shared_ptr<TGLayer> layer,
                       TGPoint origin, double scale);

/// Returns the layer with this name. If there is none, creates it, with the look of the original layer.
std::shared_ptr<TGLayer> NewPasteLayer(TGPtr<TGDB> db, const QString& name,
                                       const std::shared_ptr<TGLayer>& original = nullptr);
/// Sets the color, the opacity and whether the layer is printed, as in the original.
void TakeLook(TGLayer& layer, const TGLayer& original);

/// Returns the layer for all references, and creates it if there is none. Also creates missing layers with
/// which the content of this reference is shown. New layers are placed right below the current one, where
/// they hide nothing that is drawn next, but above existing layers that lie below them in the reference, too.
/// If the reference comes from another drawing, they look like those of the same name there.
std::shared_ptr<TGLayer> LayerForReference(TGPtr<TGDB> db, const TGObject& reference,
                                           TGPtr<TGDB> source = nullptr);

/// Whether a layer with such objects has no layer of the same name in the destination.
bool NeedsNewLayers(TGPtr<TGDB> source, TGPtr<TGDB> destination, TGObjectTest objects, TGLayerFilter layers);
/// If pasting such objects through layers would add layers to the destination, asks the user. Returns false
/// if the user cancels.
bool AcceptsNewLayers(TGPtr<TGDB> source, TGPtr<TGDB> destination, TGObjectTest objects,
                      TGLayerFilter layers);
