#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Lists/TGObjectList.h"
#include "Tessagramdb/Object/TGKindRecords.h"

#include <memory>
#include <vector>

class TGDB;
class TGLayer;

// References to other drawings are on a layer of their own. But each layer of their content is shown and
// hidden with the layer of this drawing that it is assigned to.

QString ReferencesLayerName();
/// Makes SelectedObjectsSkipRefsTest() show an alert for the next reference that it skips, and only for that
/// one.
void TellOfNextReferenceLeftBehind();
/// Updates the references after a layer was renamed.
void FollowRenamedLayer(TGPtr<TGDB> db, const QString& before, const QString& after);
/// Returns the current name of the layer that was created for the reference under this name.
QString LayerNameNow(const TGObject& reference, const QString& name);

/// The visible content of a reference: a list for each visible layer, the frontmost last. If db is null, all
/// layers.
std::vector<TGObjectList> ShownContent(TGPtr<TGDB> db, const TGObject& reference);

/// Appends what the visible references show on this layer: the objects, and for each list the reference that
/// they are from. With a test, only references that pass it.
void GetRefInfoForLayer(TGPtr<TGDB> db, std::shared_ptr<TGLayer> layer, std::vector<TGObjectList>& lists,
                        std::vector<TGReferenceDataRef>& references, TGObjectTest test = nullptr);
std::vector<TGObjectList> GetRefListsForLayer(TGPtr<TGDB> db, std::shared_ptr<TGLayer> layer);
bool LayerIsReferenced(TGPtr<TGDB> db, std::shared_ptr<TGLayer> layer);
/// The area of all references that show the named layer; null if there are none.
TGRect AccumulateLayerRefInval(TGPtr<TGDB> db, const QString& layerName);
