#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Object/TGObjectType.h"

#include <memory>

class QWidget;
class TGDB;

// The options of round rectangles, regular polygons and points: for the Tool Settings, and as dialogs for
// other code that creates such objects. All are preferences.

std::unique_ptr<QWidget> TGRoundRectangleToolOptionsController();
void DoRoundRectangleOptions(TGPtr<TGDB> db);

std::unique_ptr<QWidget> TGRegularPolygonToolOptionsController();
void DoRegularPolygonOptions(TGPtr<TGDB> db);
/// If the stored number of sides allows no polygon, changes it to the nearest number that does.
void KeepNumberOfSidesInRange();

std::unique_ptr<QWidget> TGPointToolOptionsController();
void ModalPointAct();
/// Changes a style and a size of the caller instead of the preferences.
void ModalPointAct(TGPointStyle& style, long& size);
