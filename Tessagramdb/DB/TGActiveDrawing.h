#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/DB/TGDBApplication.h"

#include <QString>

#include <memory>
#include <vector>

class QLabel;
class QTimer;
class QWidget;
class TGDB;
class TGLayer;
class TGObject;
class TGObjectList;
class TGObjectSpec;
class TGTextStyleRecord;

/// The drawing in front, which commands and tools work on when nobody hands them one.
TGPtr<TGDB> ActiveDrawingWindow();
/// Gives the previous one. Observers hear of the change before it takes effect and find the new drawing in
/// the payload under "TGDB".
TGPtr<TGDB> SetActiveDrawingWindow(TGPtr<TGDB> db);
TGPtr<TGDBDocument> ActiveDrawingDocument();

/// Of the active drawing; kept for the process while there is none.
const TGTextStyleRecord& CurrentTextAttributes();
void SetCurrentTextAttributes(const TGTextStyleRecord& attributes);

/// True: each drawing window has its own edit bar. False: one edit bar is shared.
bool UseEmbeddedEditView();
void SetUseEmbeddedEditView(bool embedded);
QLabel* EditTitleField();
void SetEditTitleField(QLabel* field);
std::vector<QWidget*> EditViewLabels();
void SetEditViewLabels(const std::vector<QWidget*>& labels);
std::vector<QWidget*> EditViewEditFields();
void SetEditViewEditFields(const std::vector<QWidget*>& fields);

// While a tool works, picks and walks reach locked layers too, so that it can measure there and snap to them.
// So whatever changes objects asks these. A member of a group does not know its layer: ask about the group.

/// Whether a tool may change the object without a question: neither it nor its layer is locked.
bool ToolMayChange(const TGObject& object);
/// The object's layer, if that is locked.
std::shared_ptr<TGLayer> LockedLayerOf(const TGObject& object);
/// Where a tool puts what belongs beside the object: in its list, or on the current layer while its own is
/// locked.
TGObjectList ListBeside(const TGObjectSpec& object);
/// Where a tool puts what it has made of the object: in the wanted list, or beside the object where that
/// would measure it at another scale.
TGObjectList ListForResult(TGPtr<TGDB> db, const TGObjectList& wanted, const TGObjectSpec& source);
/// The same for the member of a group, which lies on the layer with that list.
TGObjectList ListForResult(TGPtr<TGDB> db, const TGObjectList& wanted, const TGObjectList& layerList);
/// Asks the user about the locked layers that these objects lie on, and unlocks them.
bool LayersUnlockedOrPermissionGranted(const std::vector<TGObjectSpec>& objects);
/// Nothing on a locked layer is selected, and undo brings nothing back there that is.
void SetLayerLocked(TGPtr<TGDB> db, const std::shared_ptr<TGLayer>& layer, bool on);

bool OKToUnlock();
bool SelectedObjLocked(TGPtr<TGDB> db);
/// Asks, but unlocks nothing; TGDB's own member also unlocks.
bool UnlockedOrModifyPermissionGranted(TGPtr<TGDB> db);
/// Hidden objects do not count.
bool EmptyLayerContents(TGPtr<TGDB> db, std::shared_ptr<TGLayer> layer);
/// Whether the layer can go without a question: it is empty, and has no hidden objects either.
bool NothingWouldBeMissed(TGPtr<TGDB> db, const std::shared_ptr<TGLayer>& layer);
bool ButtonIsPressed();

/// Makes the selection tool current; with the flag only when the present tool does not work on the selection.
void ResetPalette(bool onlyIfNeeded);
QTimer* ResetPaletteWithDelay(double seconds);
