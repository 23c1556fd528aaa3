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

/// The frontmost drawing. Commands and tools work on it unless they are given another drawing.
TGPtr<TGDB> ActiveDrawingWindow();
/// Returns the previous drawing. Observers are notified before the change takes effect, and find the new
/// drawing in the payload under "TGDB".
TGPtr<TGDB> SetActiveDrawingWindow(TGPtr<TGDB> db);
TGPtr<TGDBDocument> ActiveDrawingDocument();

/// The text attributes of the active drawing. If there is none, they are stored for the whole program.
const TGTextStyleRecord& CurrentTextAttributes();
void SetCurrentTextAttributes(const TGTextStyleRecord& attributes);

/// If true, each drawing window has its own edit bar. If false, all windows share one.
bool UseEmbeddedEditView();
void SetUseEmbeddedEditView(bool embedded);
QLabel* EditTitleField();
void SetEditTitleField(QLabel* field);
std::vector<QWidget*> EditViewLabels();
void SetEditViewLabels(const std::vector<QWidget*>& labels);
std::vector<QWidget*> EditViewEditFields();
void SetEditViewEditFields(const std::vector<QWidget*>& fields);

// While a tool is active, hit testing and iterators also return objects on locked layers, so that the tool
// can measure and snap there. Code that changes objects must therefore check these functions first. A member
// of a group does not know its layer, so pass the group instead.

/// Whether a tool may change the object without asking the user: neither the object nor its layer is locked.
bool ToolMayChange(const TGObject& object);
/// Returns the object's layer if that is locked, otherwise null.
std::shared_ptr<TGLayer> LockedLayerOf(const TGObject& object);
/// Returns the list for new objects that belong to this one: the same list or, if its layer is locked, that
/// of the current layer.
TGObjectList ListBeside(const TGObjectSpec& object);
/// Returns the list for objects that a tool has made from `source`: the wanted list or, if that has a
/// different scale, the list of the source.
TGObjectList ListForResult(TGPtr<TGDB> db, const TGObjectList& wanted, const TGObjectSpec& source);
/// The same for a member of a group. `layerList` is the list of the group's layer.
TGObjectList ListForResult(TGPtr<TGDB> db, const TGObjectList& wanted, const TGObjectList& layerList);
/// Asks the user whether to unlock the locked layers of these objects, and unlocks them.
bool LayersUnlockedOrPermissionGranted(const std::vector<TGObjectSpec>& objects);
/// When a layer is locked, its objects are deselected, and undo does not restore any selected objects there.
void SetLayerLocked(TGPtr<TGDB> db, const std::shared_ptr<TGLayer>& layer, bool on);

bool OKToUnlock();
bool SelectedObjLocked(TGPtr<TGDB> db);
/// Asks the user, but does not unlock anything. The member of TGDB with this name also unlocks.
bool UnlockedOrModifyPermissionGranted(TGPtr<TGDB> db);
/// Ignores hidden objects.
bool EmptyLayerContents(TGPtr<TGDB> db, std::shared_ptr<TGLayer> layer);
/// Whether the layer can be deleted without asking the user: it is empty, and has no hidden objects either.
bool NothingWouldBeMissed(TGPtr<TGDB> db, const std::shared_ptr<TGLayer>& layer);
bool ButtonIsPressed();

/// Makes the Selection Tool current. If `onlyIfNeeded` is true, keeps a current tool that works on the
/// selection.
void ResetPalette(bool onlyIfNeeded);
QTimer* ResetPaletteWithDelay(double seconds);
