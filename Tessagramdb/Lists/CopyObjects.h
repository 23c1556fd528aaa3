#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Lists/TGIterators.h"

#include <memory>

class TGDB;

// From one drawing into another, as the user's preferences for pasting say.

enum class PasteLayers { asPreferred, current, through };

/// Copies the objects onto the destination's current layer or, through layers, onto those with the names of
/// their own; layers that are missing are added when the user agrees. References go to theirs. One undo step.
/// The copies end up selected, and nothing else. Gives all of them: what is hidden does not count as
/// selected.
std::vector<TGObjectSpec> CopySrcToDst(TGPtr<TGDB> source, TGPtr<TGDB> destination, TGObjectTest objects,
                                       TGLayerFilter layers, PasteLayers onto = PasteLayers::asPreferred);

/// A drawing that holds what CopySrcToDst would bring now, as it would look; what is hidden is left out.
/// Nothing is asked, and the destination stays as it is.
std::unique_ptr<TGDB> CopiesToShow(TGPtr<TGDB> source, TGPtr<TGDB> destination, TGLayerFilter layers,
                                   PasteLayers onto);

/// Copies one object, scaled about the origin, and gives what has to be drawn again.
TGRect PasteObjToLayer(TGPtr<TGDB> destination, const TGObjectSpec& object, std::shared_ptr<TGLayer> layer,
                       TGPoint origin, double scale);

/// The layer with that name; a new one when there is none.
std::shared_ptr<TGLayer> NewPasteLayer(TGPtr<TGDB> db, const QString& name);

/// The layer that all references lie on. It is added when there is none, and so are those with which the
/// content of this one shows: right below the current one, where nothing that is drawn next is hidden, but
/// above layers that the drawing has already and that lie below them in the other one, too.
std::shared_ptr<TGLayer> LayerForReference(TGPtr<TGDB> db, const TGObject& reference);

/// Whether a layer with such objects has no namesake in the destination.
bool NeedsNewLayers(TGPtr<TGDB> source, TGPtr<TGDB> destination, TGObjectTest objects, TGLayerFilter layers);
