#pragma once

#include "TessagramPro/Dialogs/FWDialog.h"

/// A window with a few paragraphs and a button that closes it: `StairToolHelp().RunDialog()`.
class HelpWindow : public FWDialog
{
protected:
    HelpWindow(const QString& windowName, const QString& title, const QStringList& paragraphs);
};

/// Explains the line styles.
struct DoorToolHelp : HelpWindow
{
    DoorToolHelp();
};

struct InsulationFillToolHelp : HelpWindow
{
    InsulationFillToolHelp();
};

struct ProjectionLineToolHelp : HelpWindow
{
    ProjectionLineToolHelp();
};

struct StairToolHelp : HelpWindow
{
    StairToolHelp();
};
