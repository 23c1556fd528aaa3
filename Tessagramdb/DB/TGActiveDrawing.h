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

bool OKToUnlock();
bool SelectedObjLocked(TGPtr<TGDB> db);
/// Asks, but unlocks nothing; TGDB's own member also unlocks.
bool UnlockedOrModifyPermissionGranted(TGPtr<TGDB> db);
bool EmptyLayerContents(TGPtr<TGDB> db, std::shared_ptr<TGLayer> layer);
bool ButtonIsPressed();

/// Makes the selection tool current; with the flag only when the present tool does not work on the selection.
void ResetPalette(bool onlyIfNeeded);
QTimer* ResetPaletteWithDelay(double seconds);
