#pragma once

#include "TessagramPro/Dialogs/FWDialog.h"

// The two questions about a tool's named setups.

/// False, and the name stays, when the user cancels or types none.
bool GetSetupName(QString& name);

class SetupNameFWDialog : public FWDialog
{
public:
    SetupNameFWDialog();
    /// The name follows the field, also in a run that is cancelled.
    void DoRunSetupNameDialog(QString& name);
};

class DeleteSetupFW : public FWDialog
{
public:
    DeleteSetupFW();
    /// The choice is the place of a name, or -1. It counts only if the run was not cancelled.
    void RunDeleteSetup(const QStringList& names, short& deleteChoice);
};

// As the doors and windows know them.
using SetupNameDWDialog = SetupNameFWDialog;
using DeleteSetupDW = DeleteSetupFW;
