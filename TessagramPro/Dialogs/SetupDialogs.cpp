/*
 * Asks for the name of a new setup, or for the setup to delete. Both dialogs write to a variable
 * of the caller, so the result counts only after Cancelled() has been checked.
 */
#include "TessagramPro/Dialogs/SetupDialogs.h"

bool GetSetupName(QString& name)
{
    QString typed;
    SetupNameFWDialog dialog;
    dialog.DoRunSetupNameDialog(typed);
    if (dialog.Cancelled() || typed.isEmpty())
        return false;
    // Line feeds are stored as carriage returns.
    name = typed.replace(u'\n', u'\r');
    return true;
}

SetupNameFWDialog::SetupNameFWDialog() : FWDialog(nullptr, u"Add Setup"_qs)
{
    CloseButtonCancels();
}

void SetupNameFWDialog::DoRunSetupNameDialog(QString& name)
{
    label({"explanation", "Saves the current settings of the tool under this name"});
    TextLine({"mNameText", "Name:"}, name);
    RunDialog();
}

DeleteSetupFW::DeleteSetupFW() : FWDialog(nullptr, u"Delete Setup"_qs)
{
    CloseButtonCancels();
}

void DeleteSetupFW::RunDeleteSetup(const QStringList& names, short& deleteChoice)
{
    // Starts at "None" whatever the caller passed, so that confirming at once chooses no setup.
    deleteChoice = -1;
    FormChoices choices{{Text(u"None"_qs), -1}};
    for (int index = 0; index < names.size(); ++index)
        choices.emplace_back(names[index], index);
    choice({"mTheBtn", "Setup to delete:"}, {}, deleteChoice).Choices([choices] { return choices; });
    RunDialog();
}
