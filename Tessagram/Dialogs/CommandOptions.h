#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Forms/SharedFormWindow.h"

class Form;
class TGDB;
class TGDrawingDocument;

// Small windows for the preferences that steer a command or a snap.

// These stop the program, and store on OK.

void DistanceSnapOptions();
void OffsetSnapOptions();
void PercentSnapOptions();
void DoRunMenuAttachOptControl();
/// Whether symbols along a path are groups or instances, and whether symbols are scaled.
void SetSymbolPlacement();
/// The distance of parallel polygons; true for OK.
bool ModalParallelPolygon(TGPtr<TGDB> db);

/// The rows of the window "Attach Options", which store at once.
void AddAttachOptions(Form& form);

/// The handler of a command that shows a window of options, in a drawing's menus only.
template <typename Window>
void ShowOptions(TGDrawingDocument&)
{
    SharedFormWindow::sharedDialog<Window>().showWindow();
}
