/*
 * Routes Edit menu commands to the QLineEdit that is being typed in. Both methods look up the
 * focused field afresh, so no state is kept between them. validateUserInterfaceItem decides
 * whether the field claims a command and whether it is enabled. performCommand then carries it out
 * and needs a field with the focus, which any answer other than notMine implies.
 */
#include "Tessagram/Application/TextFieldCommands.h"

#include "Tessagram/Application/KeyDispatch.h"
#include "Tessagramdb/Clipboard/Clipboard.h"
#include "Tessagramdb/Commands/MenuCommands.h"

#include <QApplication>
#include <QClipboard>
#include <QLineEdit>

namespace {

QLineEdit* FocusedField()
{
    QWidget* const widget = QApplication::focusWidget();
    auto* const field = qobject_cast<QLineEdit*>(widget);
    // Editable combo boxes and spin boxes have the focus themselves, instead of their text field.
    return field || !IsTextField(widget) ? field
                                         : widget->findChild<QLineEdit*>({}, Qt::FindDirectChildrenOnly);
}

// Copy is handled apart in performCommand: QLineEdit::copy is a const method, so its pointer does
// not fit this type.
constexpr std::pair<qint64, void (QLineEdit::*)()> kActions[] = {
    {cmdUndo, &QLineEdit::undo},   {cmdRedo, &QLineEdit::redo}, {cmdCut, &QLineEdit::cut},
    {cmdPaste, &QLineEdit::paste}, {cmdClear, &QLineEdit::del}, {cmdSelectAll, &QLineEdit::selectAll},
};

} // namespace

TGCommandTarget::Answer TextFieldCommands::validateUserInterfaceItem(qint64 command)
{
    const QLineEdit* const field = FocusedField();
    if (!field)
        return Answer::notMine;
    const auto enabledIf = [](bool can) { return can ? Answer::enabled : Answer::disabled; };
    switch (command) {
    case cmdUndo:
        return field->isUndoAvailable() ? Answer::enabled : Answer::notMine;
    case cmdRedo:
        return field->isRedoAvailable() ? Answer::enabled : Answer::notMine;
    // Cut and Clear change the text, so a read-only field refuses them but still allows Copy.
    case cmdCut:
    case cmdClear:
        return enabledIf(field->hasSelectedText() && !field->isReadOnly());
    case cmdCopy:
        return enabledIf(field->hasSelectedText());
    case cmdPaste:
        return enabledIf(!field->isReadOnly() &&
                         ClipboardOffers({kPasteboardTypeString, kPasteboardTypeFileURL}));
    case cmdSelectAll:
        return enabledIf(!field->text().isEmpty());
    default:
        return Answer::notMine;
    }
}

void TextFieldCommands::performCommand(qint64 command)
{
    QLineEdit* const field = FocusedField();
    // Paste stops here if AskForCopy returns false, before the field changes. Validation looks
    // only at the types on offer, not at the text itself.
    if (command == cmdPaste && !AskForCopy([] { return !QGuiApplication::clipboard()->text().isEmpty(); }))
        return;
    if (command == cmdCopy)
        field->copy();
    for (const auto& [number, action] : kActions) {
        if (number == command)
            (field->*action)();
    }
}
