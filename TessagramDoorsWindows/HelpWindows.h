#pragma once

#include "TessagramPro/Dialogs/FWDialog.h"

/// A few paragraphs and a button that closes them: `StairToolHelp().RunDialog()`.
class HelpWindow : public FWDialog
{
protected:
    HelpWindow(const QString& windowName, const QString& title, const QStringList& paragraphs);
};

/// Of the line styles.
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
