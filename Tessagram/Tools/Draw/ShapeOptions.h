#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Object/TGObjectType.h"

#include <memory>

class QWidget;
class TGDB;

// The options of round rectangles, regular polygons and points: as a strip, and as a dialog for whoever else
// makes such objects. All are preferences.

std::unique_ptr<QWidget> TGRoundRectangleToolOptionsController();
void DoRoundRectangleOptions(TGPtr<TGDB> db);

std::unique_ptr<QWidget> TGRegularPolygonToolOptionsController();
void DoRegularPolygonOptions(TGPtr<TGDB> db);
/// A stored number of sides that gives no polygon becomes the nearest that does.
void KeepNumberOfSidesInRange();

std::unique_ptr<QWidget> TGPointToolOptionsController();
void ModalPointAct();
/// For a style and a size of the caller's own.
void ModalPointAct(TGPointStyle& style, long& size);
