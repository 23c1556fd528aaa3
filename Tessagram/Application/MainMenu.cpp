/*
 * Turns the flat table of MenuItems() into menus, either for the menu bar of a window or for the
 * one menu that has no window. MenuMaker reads the rows in order, leaves out commands without a
 * handler and drops menus that end up without items. When a menu opens, it first refills itself if
 * its command has a fill, then updates state and key text through BringUpToDate. Served looks up
 * the document at that moment, not when the menu is made. A key command for an item of a filled
 * submenu uses the same Refill on a temporary menu that is not shown.
 */
#include "Tessagram/Application/MainMenu.h"

#include "BMUtilities/SystemExtensions.h"
#include "Kitextras/Views.h"
#include "QuorCommon/TGLog.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Application/MenuItems.h"
#include "Tessagram/Documents/DocumentWindow.h"
#include "Tessagram/Tools/TGDrawingToolBase.h"
#include "Tessagramdb/Commands/TGCommandTarget.h"
#include "Tessagramdb/Commands/TGKeyCommand.h"
#include "Tessagramdb/Commands/TGMenuItem.h"
#include "Tessagramdb/Forms/FormPane.h"
#include "Tessagramdb/LocalizedText.h"

#include <QApplication>
#include <QKeyEvent>
#include <QMenuBar>

#include <optional>

namespace {

using Kind = MenuItem::Kind;

/// The document that the items of a menu act on: that of their window or, without a window, the frontmost
/// one.
class Served
{
public:
    // Leaves mDocument without a value, which stands for "no window" and differs from a window
    // whose document pointer is null.
    Served() = default;
    explicit Served(TGPtr<TGDBDocument> document) : mDocument(document) {}

    TGDocument* Document() const
    {
        // Null if the window's document is gone or is no TGDocument. It doesn't fall back to the
        // frontmost document then, so a command can't reach another window's drawing.
        return mDocument ? dynamic_cast<TGDocument*>(mDocument->Get()) : FrontDocument();
    }
    // Without a window there is no fixed document to ask, so the menu gets the items for all kinds
    // of documents.
    bool Has(const Command& command) const { return !mDocument || command.IsOfferedFor(Document()); }

private:
    std::optional<TGPtr<TGDBDocument>> mDocument;
};

/// The menu item of a row and its handler.
class CommandItem : public TGMenuItem
{
public:
    CommandItem(const MenuItem& row, Served served) : TGMenuItem({}, row.command), mRow(row), mServed(served)
    {
        setSeparator(false);
        setText(LocalizedText(row.title));
        if (row.tip)
            setToolTip(LocalizedText(row.tip));
        // Captures the number and a copy of Served, but no document. An item of the menu without a
        // window thus acts on the document that is frontmost when it is chosen.
        SetAction([number = row.command, served] { PerformCommand(number, served.Document()); });
    }

    void BringUpToDate()
    {
        const CommandState state = StateOfCommand(mRow.command, mServed.Document());
        setEnabled(state.isEnabled);
        // A row with titleWhenOn shows its state by its wording and gets no check mark: "Hide
        // Hatches" becomes "Show Hatches" while hatches are hidden.
        setText(LocalizedText(state.isOn && mRow.titleWhenOn ? mRow.titleWhenOn : mRow.title));
        // An item that is off stays checkable if its command has an isOn. FindCommand can't return
        // null here, since AddRow makes items only for commands that it has found.
        setCheckable(!mRow.titleWhenOn && (state.isOn || FindCommand(mRow.command)->isOn));
        setChecked(state.isOn);
    }

private:
    // A reference into the table of MenuItems(), which lasts as long as the program. A row made on
    // the fly would dangle.
    const MenuItem& mRow;
    Served mServed;
};

/// A menu item that opens a submenu.
class SubmenuItem : public TGMenuItem
{
public:
    SubmenuItem(const MenuItem& row, Served served)
        : TGMenuItem(LocalizedText(row.title), row.command), mServed(served)
    {
        setText(LocalizedText(row.title)); // the constructor escapes the & of the mnemonic
    }

    void BringUpToDate()
    {
        // A submenu whose number belongs to no command, and which only groups other items, keeps
        // its enabled state.
        if (FindCommand(Command()))
            setEnabled(StateOfCommand(Command(), mServed.Document()).isEnabled);
    }

private:
    Served mServed;
};

// Accepts null and actions of other classes, such as separators: each cast then gives null and
// nothing happens. CurrentMenuItem relies on this.
void BringUpToDate(QAction* action)
{
    if (auto* const item = dynamic_cast<CommandItem*>(action))
        item->BringUpToDate();
    if (auto* const item = dynamic_cast<SubmenuItem*>(action))
        item->BringUpToDate();
    // Applies also to the items of AddMenuItem, which are neither of the two classes above. Items
    // that open a submenu, or have the number 0, get no key text.
    if (auto* const item = dynamic_cast<TGMenuItem*>(action); item && item->Command() != 0 && !item->menu())
        item->ShowKey(KeyTextOfCommand(item->Command(), item->Title()));
}

/// Returns the keyboard focus to the previous widget when the menu closes. Qt leaves it on the menu bar,
/// which ignores typed letters.
class Menu : public QMenu
{
public:
    explicit Menu(QWidget& holder) : QMenu(&holder)
    {
        // Queued, so that when the user moves from one menu of the bar to the next,
        // GiveKeyboardBack finds the next one open and leaves the focus alone.
        connect(this, &QMenu::aboutToHide, this, &Menu::GiveKeyboardBack, Qt::QueuedConnection);
    }

protected:
    void keyPressEvent(QKeyEvent* event) override
    {
        const bool closes = event->matches(QKeySequence::Cancel);
        QMenu::keyPressEvent(event);
        if (closes)
            GiveKeyboardBack(); // the next key may already be in the event queue
    }

private:
    void GiveKeyboardBack()
    {
        // Null for submenus and for the menus without a window, whose parent is another menu. Only
        // a menu directly below a menu bar has a focus to give back.
        QWidget* const bar = qobject_cast<QMenuBar*>(parentWidget());
        if (!bar || !bar->hasFocus() || QApplication::activePopupWidget())
            return;
        // Makes the menu bar release the focus, without other objects seeing the key.
        QKeyEvent escape(QEvent::KeyPress, Qt::Key_Escape, Qt::NoModifier);
        // Calls the event function directly, which goes around event filters. The cast is needed
        // because event is public in QObject but protected in the widget classes.
        static_cast<QObject*>(bar)->event(&escape);
    }
};

/// If a text editor handles the submenu, its items run commands, which reach the editor. Otherwise, each item
/// keeps its own action.
void OfferToTextEditor(QMenu& menu, qint64 submenu)
{
    // Must run after the submenu is filled, since it replaces the actions that the fill function
    // has set.
    TGCommandTarget* const editor = TGCommandTarget::TextEditor();
    if (!editor || editor->validateUserInterfaceItem(submenu) == TGCommandTarget::Answer::notMine)
        return;
    for (QAction* const action : AllMenuItems(&menu)) {
        auto* const item = dynamic_cast<TGMenuItem*>(action);
        // A grid of colors triggers the hidden items behind it, and stays enabled.
        action->setEnabled(item ? StateOfCommand(item->Command()).isEnabled
                                : qobject_cast<QWidgetAction*>(action) != nullptr);
        if (item)
            item->SetAction([number = item->Command()] { PerformCommand(number); });
    }
}

void Refill(QMenu& menu, const Command& command, TGDocument* document)
{
    // Deletes the items of the last opening too, as they have this menu as their parent. Without
    // it, they would pile up with each opening.
    menu.clear();
    if (command.fill.Takes(document))
        command.fill(document, menu);
    OfferToTextEditor(menu, command.number);
    // Keeps the submenu from opening as an empty box. isEmpty counts only visible items, so a menu
    // with nothing but hidden ones gets this line as well.
    if (menu.isEmpty())
        menu.addAction(LocalizedText(u"None"_qs))->setEnabled(false);
}

/// Goes through the rows once, and makes items for the commands that have a handler.
class MenuMaker
{
public:
    explicit MenuMaker(Served served) : mServed(served) {}

    void Fill(QWidget& bar)
    {
        while (!mRows.empty())
            AddMenu(bar, Take());
    }

private:
    // Moves mRows one row on and returns the row that was first. There must be a row left, which
    // both callers check.
    const MenuItem& Take() { return std::exchange(mRows, mRows.subspan(1)).front(); }

    // Calls itself through AddRow for nested submenus. It uses up the rows of its menu even if
    // none of them gives an item, so that they can't land in the holder. The row of the next
    // top-level menu is left for Fill.
    void AddMenu(QWidget& holder, const MenuItem& row)
    {
        QMenu* const menu = NewMenu(holder, nullptr);
        bool hasItems = false;
        bool hasItemBefore = false;
        while (!mRows.empty() && mRows.front().kind != Kind::menu) {
            const MenuItem& next = Take();
            if (next.kind == Kind::endOfSubmenu)
                break;
            const qsizetype before = menu->actions().size();
            AddRow(*menu, next, hasItemBefore);
            // Compares the number of actions, since a row without a handler adds nothing. With 4
            // actions before and 4 after, an alternate in the next row has no item to belong to.
            // Separators don't count, so a menu of separators alone is deleted.
            hasItemBefore = next.kind != Kind::separator && menu->actions().size() > before;
            hasItems |= hasItemBefore;
        }
        if (hasItems)
            Hang(*menu, holder, row);
        else
            delete menu;
    }

    void AddRow(QMenu& menu, const MenuItem& row, bool hasItemBefore)
    {
        if (row.kind == Kind::separator)
            return void(menu.addSeparator());
        if (row.kind == Kind::submenu)
            return AddMenu(menu, row);
        const Command* const command = FindCommand(row.command);
        if (!command || !mServed.Has(*command))
            return;
        // Hung up without a look at its contents, as it is still empty and is filled each time it
        // opens.
        if (command->fill)
            return Hang(*NewMenu(menu, command), menu, row);

        auto* const item = new CommandItem(row, mServed);
        // addAction doesn't take ownership, so the parent has to delete the item.
        item->setParent(&menu);
        menu.addAction(item);
        if (row.kind == Kind::alternate && hasItemBefore)
            item->SetAlternateUnlessAllAreShown(BMU::kOptionKey);
    }

    QMenu* NewMenu(QWidget& holder, const Command* filler) const
    {
        auto* const menu = new Menu(holder);
        menu->setToolTipsVisible(true);
        QObject::connect(menu, &QMenu::aboutToShow, menu, [menu, filler, served = mServed] {
            // Comes before the loop, so that the new items are brought up to date as well.
            if (filler)
                Refill(*menu, *filler, served.Document());
            for (QAction* const action : menu->actions())
                BringUpToDate(action);
        });
        return menu;
    }

    void Hang(QMenu& menu, QWidget& holder, const MenuItem& row) const
    {
        auto* const item = new SubmenuItem(row, mServed);
        item->setParent(&holder);
        // An action doesn't own its menu. Both are children of the holder and go with it.
        item->setMenu(&menu);
        holder.addAction(item);
    }

    Served mServed;
    // Starts with the whole table and is used up by Fill, so each MenuMaker serves for one bar.
    std::span<const MenuItem> mRows = MenuItems();
};

} // namespace

void MakeMainMenu()
{
    if (ApplicationMainMenu())
        return;
    SetApplicationMainMenu(new QMenu);
    MenuMaker({}).Fill(*ApplicationMainMenu());
    // Runs while the application object is being destroyed. A widget must not outlive it, as a
    // static object would.
    qAddPostRoutine([] { delete ApplicationMainMenu(); });
}

void FillMainMenu(DocumentWindow& window)
{
    // Only adds menus, so a second call for the same window would show them twice.
    MenuMaker(Served(window.document())).Fill(*window.menuBar());
}

void menuNeedsUpdate(QMenu* menu)
{
    if (menu)
        emit menu->aboutToShow();
}

TGMenuItem* CurrentMenuItem(qint64 command)
{
    TGMenuItem* const item = FindMenuItemMatchingCommand(command);
    BringUpToDate(item);
    return item;
}

void PopUpContextMenu(std::unique_ptr<QMenu> menu, const QPoint& onDesktop)
{
    if (!menu || menu->isEmpty())
        return;
    for (QAction* const action : menu->actions())
        BringUpToDate(action);
    // From here on the menu deletes itself. popup returns at once, so a unique_ptr would destroy
    // the menu while it is open.
    menu->setAttribute(Qt::WA_DeleteOnClose);
    menu.release()->popup(onDesktop);
}

void CheckMenuItem(QAction& item, bool checked)
{
    item.setCheckable(true);
    item.setChecked(checked);
}

TGMenuItem* AddMenuItem(QMenu& menu, const QString& title, qint64 command, std::function<void()> action)
{
    auto* const item = new TGMenuItem(title, command, [command, action = std::move(action)] {
        // Looked up when the item is chosen. An item that belongs to no filled submenu also
        // cancels the entry and finishes typing, and both happen before the action runs.
        if (const Command* const submenu = FindSubmenuOfItem(command); !submenu || !submenu->keepsEntry) {
            TGDrawingToolBase::cancelToolInSession();
            FinishTyping();
        }
        action();
    });
    item->setParent(&menu);
    menu.addAction(item);
    return item;
}

bool PerformMenuKeyCommand(const TGKeyCommand& key)
{
    // A number with a command of its own needs no menu. Otherwise its item may exist only while a
    // submenu is filled, so that submenu is made here.
    const Command* const filler =
        FindCommand(key.MenuCommand()) ? nullptr : FindSubmenuOfItem(key.MenuCommand());
    if (!filler)
        return PerformCommand(key.MenuCommand());
    if (!StateOfCommand(filler->number).isEnabled)
        return false;

    // Lives only for this call, so the item must be triggered before the function returns.
    QMenu menu;
    Refill(menu, *filler, FrontDocument());
    for (QMenu* const submenu : AllMenus(&menu))
        menuNeedsUpdate(submenu); // the faces of a font are added when they are first shown
    for (QAction* const action : AllMenuItems(&menu)) {
        auto* const item = dynamic_cast<TGMenuItem*>(action);
        // Hidden items exist only for keyboard shortcuts, and always report that they are disabled.
        if (item && (item->isEnabled() || !item->isVisible()) &&
            key.MatchesMenuItem(item->Command(), item->Title())) {
            item->trigger();
            return true;
        }
    }
    return false;
}

qint64 TGCommandFromMenuItem(const QAction* action)
{
    // Null for a null action too, which is then logged as "null".
    if (const auto* const item = dynamic_cast<const TGMenuItem*>(action))
        return item->Command();
    TGLogError("A menu item has no command: %s", action ? qUtf8Printable(action->text()) : "null");
    return 0;
}
