#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Lists/TGObjectList.h"
#include "Tessagramdb/Object/TGKindRecords.h"

#include <memory>
#include <vector>

class TGDB;
class TGLayer;

// References to other drawings lie on a layer of their own, but each part of their content shows with the
// layer of this drawing that it belongs to.

QString ReferencesLayerName();
/// The next reference that SelectedObjectsSkipRefsTest leaves behind is told of, and no further one.
void TellOfNextReferenceLeftBehind();
/// The layer has got a new name, and what references show with it follows.
void FollowRenamedLayer(TGPtr<TGDB> db, const QString& before, const QString& after);
/// What the layer that was made for a reference under this name is called since.
QString LayerNameNow(const TGObject& reference, const QString& name);

/// What one reference shows now, a list for each visible layer, the frontmost last. Without a drawing, all.
std::vector<TGObjectList> ShownContent(TGPtr<TGDB> db, const TGObject& reference);

/// What all references, or those that pass the test, show with the layer: the objects, and the reference that
/// they are from.
void GetRefInfoForLayer(TGPtr<TGDB> db, std::shared_ptr<TGLayer> layer, std::vector<TGObjectList>& lists,
                        std::vector<TGReferenceDataRef>& references, TGObjectTest test = nullptr);
std::vector<TGObjectList> GetRefListsForLayer(TGPtr<TGDB> db, std::shared_ptr<TGLayer> layer);
bool LayerIsReferenced(TGPtr<TGDB> db, std::shared_ptr<TGLayer> layer);
/// Around all references that show the named layer; null when there are none.
TGRect AccumulateLayerRefInval(TGPtr<TGDB> db, const QString& layerName);
