#pragma once

#include "Tessagramdb/Commands/TGKeyCommand.h"
#include "Tessagramdb/Forms/BMDialogBase.h"

class QButtonGroup;
class QVBoxLayout;
class TGKeyCommandEntryView;

/// Edits the shortcuts of one command. While the dialog has the keyboard focus, it records every key in the
/// selected entry, even Return and Escape, so OK and Cancel must be clicked.
class TGKeyCommandEntryDialog : public BMDialogBase
{
public:
    /// `command` is null if the command has no shortcuts yet.
    TGKeyCommandEntryDialog(const QString& name, TGKeyCommandRef command);

    /// Skips empty entries.
    std::vector<TGShortcut> shortcuts() const;

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    void addViewWithShortcut(const TGShortcut& shortcut);
    void remove(TGKeyCommandEntryView* entry);
    void updateRemoveButtons();

    const TGKeyCommandRef mCommand;
    QVBoxLayout* const stackView;
    QButtonGroup* const mSelection;
    std::vector<TGKeyCommandEntryView*> mEntries;
};
