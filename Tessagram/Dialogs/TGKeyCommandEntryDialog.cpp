/*
 * Records the shortcuts of one command, with a row for each. An event filter on the application
 * catches the keys meant for this dialog and gives each press to the row whose radio button is
 * checked. That row merges the press into its shortcut in take(), and setShortcut() then updates
 * its text and its conflict messages. At least one row exists at all times, so there is always one
 * to select. The command itself is not changed here: the caller reads shortcuts() after OK.
 */
#include "Tessagram/Dialogs/TGKeyCommandEntryDialog.h"

#include "BMUtilities/Alerts.h"
#include "Kitextras/Strings.h"
#include "Tessagramdb/Commands/KeyCommandList.h"
#include "Tessagramdb/StringTable.h"

#include <QApplication>
#include <QButtonGroup>
#include <QDialogButtonBox>
#include <QLabel>
#include <QRadioButton>
#include <QStyle>
#include <QToolButton>
#include <QVBoxLayout>

namespace {

constexpr char kTable[] = "KeyCommandEntry";
constexpr int kRoomForAShortcut = 220;

constexpr StringTable Said{kTable};

/// If commands share a shortcut, it runs the first one in the list that is enabled. A command without a
/// shortcut so far will be added at the end.
bool ComesFirst(const TGKeyCommandRef& holder, const TGKeyCommandRef& edited)
{
    // An edited command that is not in the list is found at end(), so every holder in the list
    // counts as coming first.
    return std::ranges::find(gTGkeyCmmds, holder) < std::ranges::find(gTGkeyCmmds, edited);
}

} // namespace

/// A shortcut with its buttons.
class TGKeyCommandEntryView : public QWidget
{
public:
    TGKeyCommandEntryView(const TGShortcut& shortcut, TGKeyCommandRef edited) : mEdited(std::move(edited))
    {
        selectedButton->setMinimumWidth(kRoomForAShortcut);
        warningButton->setIcon(style()->standardIcon(QStyle::SP_MessageBoxWarning));
        connect(warningButton, &QToolButton::clicked, this, [this] { duplicateWarningButtonAction(); });
        connect(clearButton, &QToolButton::clicked, this, [this] { setShortcut({}); });
        conflictLabel->setObjectName("conflictLabel");
        auto* const lines = new QVBoxLayout(this);
        lines->setContentsMargins({});
        lines->addLayout(mLayout);
        lines->addWidget(conflictLabel);
        // Has to follow the layout calls, which give the buttons and the label their parent.
        // Making a widget visible while it has no parent would open it as a window of its own.
        setShortcut(shortcut);
    }

    const TGShortcut& shortcut() const { return mShortcut; }

    /// Modifiers accumulate until the entry is cleared, since they can be a shortcut without another key. The
    /// keypad flag does not accumulate: it belongs to the key.
    void take(const Platform::Event& event)
    {
        // A key press replaces the character and adds its modifiers, while a change of modifiers
        // alone leaves the character as it is. Ctrl pressed and released, then K, gives Ctrl+K.
        const TGShortcut pressed = ShortcutFromEvent(event);
        const bool isKey = event.type == Platform::Event::Type::KeyDown;
        // A new key drops the keypad flag of the key before it. If only a modifier changes, the
        // earlier key stays, and so does its flag.
        const quint64 kept = mShortcut.Modifiers() & ~quint64(isKey ? Platform::Event::Keypad : 0);
        setShortcut({kept | pressed.Modifiers(), isKey ? pressed.Character() : mShortcut.Character()});
    }

private:
    // Must be declared before the buttons: members are initialized in the order of declaration,
    // and the initializers of the buttons call add(), which uses this layout. The order of the
    // buttons below is also their order in the row.
    QHBoxLayout* const mLayout = new QHBoxLayout;

public:
    QRadioButton* const selectedButton = add<QRadioButton>("selectedButton", "", "Record the next keys here");
    QToolButton* const warningButton = add<QToolButton>("warningButton", "", "Other commands use this key");
    QToolButton* const clearButton = add<QToolButton>("clearButton", "Clear", "Clear this shortcut");
    QToolButton* const plusButton = add<QToolButton>("plusButton", "+", "Add a shortcut");
    QToolButton* const minusButton = add<QToolButton>("minusButton", "−", "Remove this shortcut");
    QLabel* const conflictLabel = new QLabel;

private:
    template <typename Button>
    Button* add(const char* outlet, const char* title, const char* tip)
    {
        auto* const button = new Button;
        button->setObjectName(outlet);
        button->setText(Said(title));
        button->setToolTip(Said(tip));
        // The tip serves as the accessible name because a title such as "+" says too little when
        // read aloud.
        button->setAccessibleName(Said(tip));
        mLayout->setContentsMargins({});
        // The stretch is 1 for the radio button and 0 for the others, so the shortcut text takes
        // the spare width.
        mLayout->addWidget(button, std::is_same_v<Button, QRadioButton>);
        return button;
    }

    void setShortcut(const TGShortcut& shortcut)
    {
        mShortcut = shortcut;
        // A single & in the text of a button marks its mnemonic, so it is doubled to appear as
        // itself.
        selectedButton->setText(shortcut.Null() ? Said("(press keys)")
                                                : shortcut.Text().replace(u'&', u"&&"_qs));

        QStringList others, conflicts;
        for (const TGKeyCommandRef& holder : TGKeyCommand::CommandsMatchingShortcuts({shortcut})) {
            // The edited command may hold this shortcut already, which is no conflict. A null
            // mEdited has nothing to leave out.
            if (mEdited && &*holder == &*mEdited)
                continue;
            others << u'"' + holder->ItemPath() + u'"';
            // The label names only the part after the last ▸, so "File ▸ Print" becomes "Print",
            // while the tip has the full path. Both texts go into one arg() call, so a % in the
            // shortcut is not taken for a place marker.
            conflicts << Said(ComesFirst(holder, mEdited) ? "%1 is also the key of %2, which comes first"
                                                          : "%1 is also the key of %2, which comes after")
                             .arg(shortcut.Text(), holder->ItemPath().section(u'▸', -1).trimmed());
        }
        conflictLabel->setText(LiteralText(conflicts.join(u'\n')));
        conflictLabel->setVisible(!conflicts.isEmpty());
        warningButton->setVisible(!others.isEmpty());
        warningButton->setToolTip(LiteralText(Said("Conflicts with") + u'\n' + others.join(u'\n')));
    }

    void duplicateWarningButtonAction() const
    {
        TGStandardAlert1(2, warningButton->toolTip(),
                         Said("If several commands share a key, the first command that is available runs."),
                         Said("OK"));
    }

    const TGKeyCommandRef mEdited;
    TGShortcut mShortcut;
};

TGKeyCommandEntryDialog::TGKeyCommandEntryDialog(const QString& name, TGKeyCommandRef command)
    : BMDialogBase(kTable, u"Keyboard Shortcut"_qs, Own), mCommand(std::move(command)),
      stackView(new QVBoxLayout), mSelection(new QButtonGroup(this))
{
    auto* const title = new QLabel(name);
    title->setTextFormat(Qt::PlainText);
    auto* const layout = new QVBoxLayout(this);
    // Makes the window follow its contents as rows and conflict messages come and go.
    layout->setSizeConstraint(QLayout::SetFixedSize);
    layout->addWidget(title);
    layout->addLayout(stackView);
    layout->addWidget(
        new QLabel(Said("Every key is recorded, even Escape and Return. Click Clear to start again.")));
    layout->addWidget(Buttons());

    for (const TGShortcut& shortcut : mCommand ? mCommand->Shortcuts() : std::vector<TGShortcut>())
        addViewWithShortcut(shortcut);
    // An empty row stands in when there are no shortcuts, since front() below and remove() need at
    // least one entry.
    if (mEntries.empty())
        addViewWithShortcut({});
    // Each call of addViewWithShortcut() checks its new row, which leaves the last one selected.
    // This goes back to the first.
    mEntries.front()->selectedButton->setChecked(true);
    // Installed on the application so that keys are seen before the focused button gets them. Qt
    // removes the filter when the dialog is destroyed.
    qApp->installEventFilter(this);
}

std::vector<TGShortcut> TGKeyCommandEntryDialog::shortcuts() const
{
    std::vector<TGShortcut> all;
    for (const TGKeyCommandEntryView* entry : mEntries) {
        if (!entry->shortcut().Null())
            all.push_back(entry->shortcut());
    }
    return all;
}

bool TGKeyCommandEntryDialog::eventFilter(QObject* watched, QEvent* event)
{
    const QEvent::Type type = event->type();
    if (type != QEvent::KeyPress && type != QEvent::KeyRelease && type != QEvent::ShortcutOverride)
        return BMDialogBase::eventFilter(watched, event);
    // The filter sees the events of the whole program. Those for other windows pass, and so do
    // those for objects that are not widgets, such as the QWindow that receives a key before its
    // widgets do.
    const auto* const widget = qobject_cast<QWidget*>(watched);
    if (!widget || widget->window() != this)
        return false;
    for (TGKeyCommandEntryView* entry : mEntries) {
        if (type == QEvent::KeyPress && entry->selectedButton->isChecked())
            entry->take(Platform::EventFrom(*event));
    }
    // Accepting a ShortcutOverride makes Qt send the key as an ordinary press instead of running a
    // shortcut. Returning true keeps presses and releases from the focused widget, where Space
    // would click a button and Escape would close the dialog.
    event->accept();
    return true;
}

void TGKeyCommandEntryDialog::addViewWithShortcut(const TGShortcut& shortcut)
{
    auto* const entry = new TGKeyCommandEntryView(shortcut, mCommand);
    connect(entry->plusButton, &QToolButton::clicked, this, [this] { addViewWithShortcut({}); });
    connect(entry->minusButton, &QToolButton::clicked, this, [this, entry] { remove(entry); });
    stackView->addWidget(entry);
    mEntries.push_back(entry);
    // Radio buttons exclude one another by themselves only within one parent. Each row is a parent
    // of its own, so the group is needed to keep a single row recording.
    mSelection->addButton(entry->selectedButton);
    entry->selectedButton->setChecked(true);
    updateRemoveButtons();
}

void TGKeyCommandEntryDialog::remove(TGKeyCommandEntryView* entry)
{
    // The selection moves to the row after the removed one, or to the last row if there is none:
    // of three rows, removing the second selects the third. back() is valid because a single row
    // has no visible minus button.
    const auto next = mEntries.erase(std::ranges::find(mEntries, entry));
    if (entry->selectedButton->isChecked())
        (next == mEntries.end() ? mEntries.back() : *next)->selectedButton->setChecked(true);
    entry->hide();
    // The call comes from a click on a button inside the entry, so the entry must outlive the
    // signal. Hiding it takes it out of the layout at once.
    entry->deleteLater();
    updateRemoveButtons();
}

void TGKeyCommandEntryDialog::updateRemoveButtons()
{
    // Hiding the button on a single row is what keeps mEntries from becoming empty.
    for (const TGKeyCommandEntryView* entry : mEntries)
        entry->minusButton->setVisible(mEntries.size() > 1);
}
