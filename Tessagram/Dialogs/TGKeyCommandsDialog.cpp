// The window that lists all commands that can have a keyboard shortcut.

#include "BMUtilities/Alerts.h"
#include "Platform/PrintToFile.h"
#include "Platform/SendToPrinter.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Dialogs/KeyCommandOutline.h"
#include "Tessagram/Dialogs/TGKeyCommandEntryDialog.h"
#include "Tessagram/Documents/Files/FilePanels.h"
#include "Tessagramdb/Commands/KeyCommandList.h"
#include "Tessagramdb/Forms/ScrollingPage.h"
#include "Tessagramdb/Forms/SharedFormWindow.h"

#include <QFileDialog>
#include <QHeaderView>
#include <QPrintDialog>
#include <QPrinter>
#include <QScrollBar>
#include <QTextDocument>
#include <QTreeWidget>
#include <QVBoxLayout>

namespace {

using Item = TGKeyCommandChildItem;

constexpr QSize kFirstSize(560, 520);

// One line of the outline, with a copy of its item. Passing the parent to QTreeWidgetItem attaches
// the row and makes the tree its owner, so the rows created with new need no delete here.
struct Row : QTreeWidgetItem
{
    Row(QTreeWidgetItem* parent, const Item& shown)
        : QTreeWidgetItem(parent, {shown.name, ShortcutsText(shown.command)}), item(shown)
    {
        QFont titleFont = font(0);
        // An item without a meaning is a group: it is bold, and activating it opens nothing.
        titleFont.setBold(!item.meaning);
        setFont(0, titleFont);
        // The children are moved out of the copy, since from here on the child rows hold them.
        for (const Item& child : std::exchange(item.children, {}))
            new Row(this, child);
    }

    Item item;
};

// Lists the names from the top level down to the row, so "Print" inside "File" gives {"File",
// "Print"}. Unlike a pointer, this still identifies the row after reload() has built new ones. A
// null row gives an empty list, which ends the recursion.
QStringList outlinePathForItem(const QTreeWidgetItem* row)
{
    return row ? outlinePathForItem(row->parent()) << row->text(0) : QStringList();
}

/// The rows of an HTML table, with the groups and the commands that have a shortcut.
QString Html(const std::vector<Item>& items)
{
    QString rows;
    for (const Item& item : items) {
        const QString name = item.name.toHtmlEscaped();
        const QString keys = ShortcutsText(item.command).toHtmlEscaped();
        // A group gets a heading only if something inside it has a shortcut, so groups without any
        // vanish. An item without children yields an empty string and is treated as a command. The
        // inner rows are appended after arg(), so a % in them is left alone.
        if (const QString inner = Html(item.children); !inner.isEmpty())
            rows += u"<tr><td colspan=2><b>%1</b></td></tr>"_qs.arg(name) + inner;
        else if (!keys.isEmpty())
            rows += u"<tr><td>%1</td><td>%2</td></tr>"_qs.arg(name, keys);
    }
    return rows;
}

// Shows the commands as an outline and edits them through TGKeyCommandEntryDialog. Editing,
// loading a file and restoring the defaults all end in keep(), which saves the shortcuts and
// rebuilds the outline. The constructor leaves the outline empty; the first reload() fills it.
class TGKeyCommandsDialog : public SharedFormWindow
{
public:
    TGKeyCommandsDialog() : SharedFormWindow(u"KeyCommands"_qs, u"Keyboard Shortcuts"_qs, Own)
    {
        outlineView->setObjectName("outlineView");
        outlineView->setAccessibleName(windowTitle());
        outlineView->setHeaderLabels({Text(u"Command"_qs), Text(u"Keys (double-click to change)"_qs)});
        outlineView->header()->resizeSection(0, kFirstSize.width() / 2 + 30);
        // The cast holds because reload() puts only Row objects into the tree.
        connect(outlineView, &QTreeWidget::itemActivated, this,
                [this](QTreeWidgetItem* row) { openKeyPressWindowForItem(static_cast<Row*>(row)->item); });

        auto* const layout = new QVBoxLayout(this);
        layout->addWidget(outlineView); // first in the tab order, before the buttons
        auto* const buttons = new QHBoxLayout;
        const auto add = [&](const FormName& name, void (TGKeyCommandsDialog::*action)()) {
            buttons->addWidget(button(name, [this, action] { (this->*action)(); }).Widget());
        };
        add({"factoryDefaults", "Factory Settings…"}, &TGKeyCommandsDialog::factoryDefaultKeyCommands);
        buttons->addStretch();
        add({"print", "Print…"}, &TGKeyCommandsDialog::printDocument);
        add({"load", "Load…"}, &TGKeyCommandsDialog::loadKeyCommands);
        add({"save", "Save…"}, &TGKeyCommandsDialog::saveKeyCommands);

        layout->addLayout(buttons);
        resize(kFirstSize.boundedTo(RoomForWindow(*this)));
    }

    bool keepsKeys() const override { return true; }

    /// Keeps the expanded groups, the selection and the scroll position.
    void reload()
    {
        // clear() destroys the rows, so the state is remembered as paths of names and matched
        // against the new rows.
        QSet<QStringList> expanded;
        for (QTreeWidgetItemIterator each(outlineView); *each; ++each) {
            if ((*each)->isExpanded())
                expanded << outlinePathForItem(*each);
        }
        // An empty outline has no state to restore. In that case the groups at the top level,
        // whose path has one name, are expanded.
        const bool isFirst = outlineView->topLevelItemCount() == 0;
        const QStringList selected = outlinePathForItem(outlineView->currentItem());
        const int scrolled = outlineView->verticalScrollBar()->value();

        outlineView->clear();
        for (const Item& group : loadCommandItems())
            new Row(outlineView->invisibleRootItem(), group);
        for (QTreeWidgetItemIterator each(outlineView); *each; ++each) {
            const QStringList path = outlinePathForItem(*each);
            (*each)->setExpanded(isFirst ? path.size() == 1 : expanded.contains(path));
            if (path == selected)
                outlineView->setCurrentItem(*each);
        }
        // The scroll bar gets its new range only from a layout, and setValue() would otherwise be
        // limited by an outdated one. It comes last because setCurrentItem() can scroll as well.
        outlineView->doItemsLayout();
        outlineView->verticalScrollBar()->setValue(scrolled);
    }

protected:
    void changeEvent(QEvent* event) override
    {
        SharedFormWindow::changeEvent(event);
        // FollowStoredKeyCommands() is called only when this window has just become active, and
        // the outline is rebuilt only if it returns true.
        if (event->type() == QEvent::ActivationChange && isActiveWindow() && FollowStoredKeyCommands())
            reload();
    }

private:
    // The item is passed by value because its row can be destroyed while it is still needed:
    // activateWindow() can lead to changeEvent(), which may call reload() before the new shortcuts
    // are set.
    void openKeyPressWindowForItem(const Item item)
    {
        if (!item.meaning)
            return;
        TGKeyCommandEntryDialog typeKeyDialog(item.name, item.command);
        const bool isAccepted = typeKeyDialog.runModal() == BMDialogBase::kAccepted;
        activateWindow();
        outlineView->setFocus(); // the next command to change is often near
        if (!isAccepted)
            return;
        SetShortcutsOfItem(item, typeKeyDialog.shortcuts());
        keep();
    }

    void keep()
    {
        // A failure is reported, but the outline is still rebuilt.
        if (!TGKeyCommand::SaveKeyCmmds())
            Error(Text(u"The keyboard shortcuts could not be saved."_qs));
        reload();
    }

    QString nameFilter() const { return Text(u"Keyboard shortcuts (*.keys);;All files (*)"_qs); }

    void saveKeyCommands()
    {
        const QString extension = u"keys"_qs;
        QFileDialog panel(this, {}, {}, nameFilter());
        panel.setAcceptMode(QFileDialog::AcceptSave);
        panel.setDefaultSuffix(extension);
        panel.selectFile(Text(u"Key Commands.keys"_qs));
        if (panel.exec() != QDialog::Accepted)
            return;
        QString path = panel.selectedFiles().front();
        // Qt adds the default suffix only to a name that has none. "mine.KEYS" passes here, while
        // "mine.txt" goes on to AddExtension(), and if that returns false nothing is saved.
        const bool hasExtension = QFileInfo(path).suffix().compare(extension, Qt::CaseInsensitive) == 0;
        if (!hasExtension && !AddExtension(path, extension))
            return;
        if (!TGKeyCommand::SaveKeyCmmds(QUrl::fromLocalFile(path)))
            Error(Text(u"The keyboard shortcuts could not be saved."_qs), path);
    }

    void loadKeyCommands()
    {
        const QString path = QFileDialog::getOpenFileName(this, {}, {}, nameFilter());
        // An empty path means that the panel was cancelled. The warning comes only after a file
        // has been chosen.
        if (path.isEmpty() || !Confirm(Text(u"This operation cannot be undone."_qs)))
            return;
        // Only a file that could be read leads to keep(), so a failed load does not overwrite the
        // saved shortcuts.
        if (TGKeyCommand::LoadKeyCmmds(QUrl::fromLocalFile(path)))
            keep();
        else
            Error(Text(u"This file has no keyboard shortcuts that this version of Tessagram can read."_qs),
                  path);
    }

    void factoryDefaultKeyCommands()
    {
        if (!ConfirmLoss(
                Text(u"Restore key commands to their factory settings? This operation cannot be undone."_qs)))
            return;
        // Loading the defaults does not store them by itself; keep() does that.
        TGKeyCommand::LoadDefaultKeyCommands();
        keep();
    }

    void printDocument()
    {
        Platform::KeepLookingForPrinters();
        QPrinter printer;
        if (QPrintDialog(&printer, this).exec() != QDialog::Accepted)
            return;
        QTextDocument list;
        // The list is made from freshly loaded items, not from the rows, so collapsed groups are
        // printed too.
        list.setHtml(u"<table cellpadding=2>%1</table>"_qs.arg(Html(loadCommandItems())));
        // QTextDocument::print() returns nothing, so success is judged by the state of the printer
        // afterwards.
        const auto print = [&](Platform::PdfLayers*) {
            list.print(&printer);
            return printer.printerState() != QPrinter::Error;
        };
        if (QString problem; !Platform::PrintWhole(printer, print, &problem))
            Error(Text(u"The keyboard shortcuts could not be printed."_qs), problem);
    }

    QTreeWidget* const outlineView = new QTreeWidget;
};

void keyboardShortcuts()
{
    auto& window = SharedFormWindow::sharedDialog<TGKeyCommandsDialog>();
    // The window is shared between calls, so it is brought up to date each time before it is
    // shown. The first time, this fills it.
    window.reload();
    window.showWindow();
}

const Commands kCommands{Commands::KeepingTheEntry, {{cmdKeyboardShortcuts, keyboardShortcuts}}};

} // namespace
