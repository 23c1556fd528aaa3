/*
 * An editable list of nudge distances, kept in step with the text, list and amount stored in the
 * database. Choosing an entry, pressing Return or leaving the field goes through
 * controlTextDidEndEditing(), which stores a usable value and then rebuilds the list. The keyboard
 * returns to the canvas only after a choice or key press whose text was accepted.
 */
#include "Tessagram/Window/Bars/TGNudgeToolbarItem.h"

#include "Kitextras/Strings.h"
#include "Tessagram/Controls/Bars.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/TypedValues.h"
#include "Tessagramdb/Forms/FormPane.h"
#include "Tessagramdb/Forms/FormWidgets.h"

#include <QKeyEvent>

#include <cmath>

TGNudgeToolbarItem::TGNudgeToolbarItem(TGPtr<TGDB> db) : mDB(db)
{
    constexpr int kLetters = 9;
    setObjectName(u"nudgeComboBox"_qs);
    setEditable(true);
    setCompleter(nullptr);
    setInsertPolicy(NoInsert);
    setFocusPolicy(Qt::ClickFocus);
    setMinimumContentsLength(kLetters);
    setSizeAdjustPolicy(AdjustToMinimumContentsLengthWithIcon);
    Describe(*this, WindowText("How far an arrow key moves the selection"));
    connect(this, &QComboBox::activated, this, [this] {
        if (controlTextDidEndEditing())
            ReturnKeyboardToCanvas();
    });
}

void TGNudgeToolbarItem::validate()
{
    // Refreshing now would overwrite what the user is typing.
    if (hasFocus())
        return;
    QStringList shown;
    // showNudges() inserts each text at the top, so stored 1, 5, 10 appears as 10, 5, 1.
    // Prepending restores the stored order for the comparison.
    for (int i = 0; i < count(); ++i)
        shown.prepend(itemText(i));
    if (shown != mDB->NudgeStrings() || currentText() != mDB->NudgeString())
        showNudges(); // tells screen readers of each text
}

void TGNudgeToolbarItem::showNudges()
{
    clear();
    for (const QString& text : mDB->NudgeStrings())
        insertItem(0, text);
    setCurrentIndex(findText(mDB->NudgeString()));
    // Needed when the current text is not in the list, since findText() then gives -1 and no entry
    // is selected.
    setEditText(mDB->NudgeString());
}

/// Returns false if the text is invalid.
bool TGNudgeToolbarItem::controlTextDidEndEditing()
{
    const QString text = currentText().trimmed();
    if (!mDB || text == mDB->NudgeString())
        return true;
    // Text that cannot be parsed becomes 0 and so fails the same test as zero and negative
    // distances.
    const double amount = ParseUnits(text, mDB->EffectiveUnits()).value_or(0);
    const bool isUsable = amount > 0 && std::isfinite(amount);
    if (isUsable) {
        if (!mDB->NudgeStrings().contains(text))
            mDB->SetNudgeStrings(mDB->NudgeStrings() << text);
        mDB->SetNudgeString(text);
        mDB->SetNudgeAmount(amount);
    } else {
        SayRefused(*this, text, true);
    }
    showNudges();
    return isUsable;
}

void TGNudgeToolbarItem::keyPressEvent(QKeyEvent* event)
{
    if (IsPadDecimal(*event)) {
        QKeyEvent typed(event->type(), event->key(), Qt::NoModifier, DecimalSeparator());
        return keyPressEvent(&typed);
    }
    const bool isEscape = event->key() == Qt::Key_Escape;
    if (!isEscape && event->key() != Qt::Key_Return && event->key() != Qt::Key_Enter) {
        const QSignalBlocker goesOn(this); // an arrow key only shows the next value, without choosing it
        return QComboBox::keyPressEvent(event);
    }
    // Restoring the stored text first discards the typed one, so the call below normally finds
    // nothing to change and the keyboard goes back.
    if (isEscape)
        showNudges();
    if (controlTextDidEndEditing())
        ReturnKeyboardToCanvas();
}

void TGNudgeToolbarItem::focusOutEvent(QFocusEvent* event)
{
    // Opening a popup, such as the list itself, takes the focus without ending the edit.
    if (event->reason() != Qt::PopupFocusReason)
        controlTextDidEndEditing();
    QComboBox::focusOutEvent(event);
}
