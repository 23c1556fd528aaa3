/*
 * Shows three small windows: the choice of settings to reset, the instruction for safe mode and
 * the list of loaded plug-ins. The reset dialog only collects choices in its members, which the
 * caller reads after it has been confirmed. The command table at the end opens the other two.
 */
#include "Tessagram/Dialogs/ProgramDialogs.h"

#include "Tessagram/Application/Commands.h"
#include "Tessagramdb/External/TGExternal.h"
#include "Tessagramdb/Forms/SharedFormWindow.h"

#include <QDialogButtonBox>
#include <QHeaderView>
#include <QLineEdit>
#include <QTreeWidget>

TGResetTessagramDialog::TGResetTessagramDialog()
    : BMDialogBase(u"BM_ResetTessagram"_qs, u"Reset Tessagram"_qs)
{
    check({"mCustomToolPal", "Colors and lines of the tools"}, mCustomToolPal);
    check({"mGradientTemplates", "Saved gradients"}, mGradientTemplates);
    check({"mKeyCommand", "Keyboard shortcuts"}, mKeyCommand);
    check({"mPreferences", "Preferences"}, mPreferences);
}

bool TGResetTessagramDialog::DoResetTessagramControl()
{
    // The boxes keep their state between runs of the same object, so all are checked again. The
    // result only says that the user confirmed: with all boxes cleared it can still be true, which
    // ResetsAnything() tells apart.
    mCustomToolPal = mGradientTemplates = mKeyCommand = mPreferences = true;
    return runModal() == kAccepted;
}

SafeModeInstructionDialog::SafeModeInstructionDialog() : BMDialogBase(u"BM_SafeMode"_qs, u"Safe Mode"_qs)
{
    label({"instructions", "To start Tessagram without your own settings, quit it and run this command in a "
                           "terminal. Your settings stay as they are."});
    // The shell creates two new empty folders and names them as the places for settings and data,
    // for this one start. The program finds nothing of the user there, and the usual folders
    // aren't touched.
    auto* const command =
        new QLineEdit(u"XDG_CONFIG_HOME=$(mktemp -d) XDG_DATA_HOME=$(mktemp -d) tessagram"_qs);
    command->setReadOnly(true);
    // Two extra letters leave room for the frame, so that the whole command is visible without
    // scrolling.
    command->setMinimumWidth(command->fontMetrics().horizontalAdvance(command->text() + u"mm"_qs));
    custom("command", command);
    // There is nothing to cancel, so OK replaces the usual set of buttons.
    Buttons()->setStandardButtons(QDialogButtonBox::Ok);
}

namespace {

/// Lists what was loaded at the start: the program itself and its plug-ins.
struct TGLoaderDialog : SharedFormWindow
{
    TGLoaderDialog() : SharedFormWindow(u"TGLoaderDialog"_qs, u"Loaded Plug-ins"_qs)
    {
        auto* const table = new QTreeWidget;
        table->setHeaderLabels({Text(u"Name"_qs), Text(u"Maker"_qs)});
        table->setRootIsDecorated(false);
        table->setSelectionMode(QTreeWidget::NoSelection);
        table->setSizeAdjustPolicy(QTreeWidget::AdjustToContents);
        table->header()->setSectionResizeMode(QHeaderView::ResizeToContents);
        // Each item is created with the table as its parent, which adds it and owns it. The list
        // is filled once, when the window is built.
        for (const auto& external : TGExternal::All())
            new QTreeWidgetItem(table, {external->userFacingName(), external->vendorName()});
        custom("plugIns", table);
    }
};

void loader()
{
    SharedFormWindow::sharedDialog<TGLoaderDialog>().showWindow();
}

const Commands kCommands(Commands::KeepingTheEntry,
                         {{cmdLoader, loader},
                          {cmdSafeModeIns, [] { SafeModeInstructionDialog().DoSafeModeInstruction(); }}});

} // namespace
