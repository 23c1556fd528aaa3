#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Forms/SharedFormWindow.h"

class Form;
class TGDB;
class TGDrawingDocument;

// Small windows for the options of a command or a snap.

// These are modal, and store their values on OK.

void DistanceSnapOptions();
void OffsetSnapOptions();
void PercentSnapOptions();
void DoRunMenuAttachOptControl();
/// Whether symbols are scaled to the drawing.
void SetSymbolPlacement();
/// Asks for the distance of parallel polygons. Returns true for OK.
bool ModalParallelPolygon(TGPtr<TGDB> db);

/// Adds the controls of the window "Attach Options", which store their values at once.
void AddAttachOptions(Form& form);

/// A command handler that shows an options window. Only the menus of a drawing have the command.
template <typename Window>
void ShowOptions(TGDrawingDocument&)
{
    SharedFormWindow::sharedDialog<Window>().showWindow();
}
