#pragma once

#include "Tessagramdb/Commands/TGKeyCommand.h"
#include "Tessagramdb/Forms/BMDialogBase.h"

class QButtonGroup;
class QVBoxLayout;
class TGKeyCommandEntryView;

/// Edits the shortcuts of one command. While it has the keyboard every key goes into the selected entry,
/// Return and Escape too, so OK and Cancel are clicked.
class TGKeyCommandEntryDialog : public BMDialogBase
{
public:
    /// `command` is null for one that has no shortcuts yet.
    TGKeyCommandEntryDialog(const QString& name, TGKeyCommandRef command);

    /// Without those of empty entries.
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
