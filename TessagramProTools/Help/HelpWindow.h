#pragma once

#include "TessagramPro/Dialogs/FWDialog.h"

/// In the order of the table in HelpPages.cpp.
enum HelpPage {
    LinearMoveToolHelp,
    DuplicateToolHelp,
    DistributeToolHelp,
    RepeatToolHelp,
    RotateToolHelp,
    RadialRepeatToolHelp,
    RadialDuplicateToolHelp,
    RadialDistributeToolHelp,
    BalloonTextHelp,
    kNumberOfHelpPages
};

/// Says what a tool does, shows it in a picture, and gives the gesture in steps.
class HelpWindow : public FWDialog
{
public:
    HelpWindow(TGPtr<TGDB> db, HelpPage page);
};

/// A procedure for docks and presses, `Help(ShowHelp<RotateToolHelp>)`, and for the Help button of a dialog.
template <HelpPage page>
void ShowHelp(TGPtr<TGDB> db)
{
    HelpWindow(db, page).RunDialog();
}
