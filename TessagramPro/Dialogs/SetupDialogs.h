#pragma once

#include "TessagramPro/Dialogs/FWDialog.h"

// The two dialogs for a tool's named setups: to enter a name, and to delete a setup.

/// Returns false and does not change the name if the user cancels or enters nothing.
bool GetSetupName(QString& name);

class SetupNameFWDialog : public FWDialog
{
public:
    SetupNameFWDialog();
    /// The name is updated while the user types, even if the dialog is canceled later.
    void DoRunSetupNameDialog(QString& name);
};

class DeleteSetupFW : public FWDialog
{
public:
    DeleteSetupFW();
    /// `deleteChoice` becomes the index of the chosen name, or −1. It is only valid if the user has not
    /// canceled.
    void RunDeleteSetup(const QStringList& names, short& deleteChoice);
};

// The names that the plug-ins for doors and windows use.
using SetupNameDWDialog = SetupNameFWDialog;
using DeleteSetupDW = DeleteSetupFW;
