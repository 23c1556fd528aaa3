#include "Tessagram/Application/MainMenu.h"

#include "QuorCommon/TGLog.h"
#include "Tessagram/Application/MenuItems.h"
#include "Tessagram/Documents/DocumentWindow.h"
#include "Tessagram/Tools/TGDrawingToolBase.h"
#include "Tessagramdb/LocalizedText.h"

#include <QKeyEvent>
#include <QMenuBar>

#include <algorithm>

namespace {

using Item = MenuItem;

/// An entry may have its own use for a command, as a polygon has for Undo while it is being drawn.
TGDrawingToolBase* ToolThatTakes(const Item& item)
{
    TGDrawingToolBase* const tool = TGDrawingToolBase::toolInSession();
    return tool && tool->validateUserInterfaceItem(item.command) ? tool : nullptr;
}

bool CanRun(const Item& item, TGDocument& document)
{
    return ToolThatTakes(item) || (item.run.Takes(document) && (!item.canRun || item.canRun(document)));
}

void Run(const Item& item, TGDocument& document)
{
    if (TGDrawingToolBase* const tool = ToolThatTakes(item))
        tool->performMenuCommand(item.command);
    else
        item.run(document);
}

/// The menus of one window: its items follow the drawing whenever a menu opens. Keys are looked up here, and
/// not by the actions, so that they have one place only.
class WindowMenus : public QObject
{
public:
    explicit WindowMenus(DocumentWindow& window) : QObject(&window), mWindow(window)
    {
        window.installEventFilter(this);
        QMenu* menu = nullptr;
        for (const Item& item : MenuItems()) {
            switch (item.kind) {
            case Item::Kind::menu:
                menu = window.menuBar()->addMenu(LocalizedText(QString::fromUtf8(item.title)));
                connect(menu, &QMenu::aboutToShow, this, [this, menu] { BringUpToDate(*menu); });
                break;
            case Item::Kind::submenu:
                menu = AddSubmenu(*menu, item);
                break;
            case Item::Kind::endOfSubmenu:
                HideIfEmpty(*menu);
                menu = static_cast<QMenu*>(menu->parent());
                break;
            case Item::Kind::separator:
                menu->addSeparator();
                break;
            case Item::Kind::command:
                if (item.title)
                    AddCommand(*menu, item);
                break;
            }
        }
        for (const QAction* each : window.menuBar()->actions())
            HideIfEmpty(*each->menu());
    }

protected:
    bool eventFilter(QObject* watched, QEvent* event) override
    {
        // What nobody in the window wanted has come up to the window itself.
        if (watched != &mWindow || event->type() != QEvent::KeyPress)
            return false;
        const auto& key = static_cast<const QKeyEvent&>(*event);
        const QKeyCombination pressed(key.modifiers() & ~Qt::KeypadModifier, Qt::Key(key.key()));
        TGDocument* const document = Document();
        for (const Item& item : MenuItems()) {
            const bool matches = key.key() != 0 && std::ranges::count(item.keys, pressed) > 0;
            if (matches && document && CanRun(item, *document)) {
                Run(item, *document);
                return true;
            }
        }
        return false;
    }

private:
    TGDocument* Document() const { return dynamic_cast<TGDocument*>(mWindow.document().Get()); }

    static void HideIfEmpty(QMenu& menu) { menu.menuAction()->setVisible(!menu.isEmpty()); }

    QMenu* AddSubmenu(QMenu& menu, const Item& item)
    {
        QMenu* const submenu = menu.addMenu(LocalizedText(QString::fromUtf8(item.title)));
        submenu->setParent(&menu, submenu->windowFlags());
        if (item.fill && item.fill.Takes(*Document()))
            submenu->addAction(QString()); // until it opens
        connect(submenu, &QMenu::aboutToShow, this, [this, submenu, &item] {
            if (!item.fill)
                return BringUpToDate(*submenu);
            submenu->clear();
            if (TGDocument* const document = Document())
                item.fill(*document, *submenu);
            if (submenu->isEmpty())
                submenu->addAction(LocalizedText(QStringLiteral("None")))->setEnabled(false);
        });
        return submenu;
    }

    void AddCommand(QMenu& menu, const Item& item)
    {
        QAction* const action = menu.addAction(Title(item, false));
        action->setData(item.command);
        action->setCheckable(item.isOn && !item.titleWhenOn);
        action->setVisible(item.run.Takes(*Document()));
        connect(action, &QAction::triggered, this, [this, &item] {
            if (TGDocument* const document = Document())
                Run(item, *document);
        });
    }

    static QString Title(const Item& item, bool isOn)
    {
        const QString title =
            LocalizedText(QString::fromUtf8(isOn && item.titleWhenOn ? item.titleWhenOn : item.title));
        const QString key = QKeySequence(item.keys.front()).toString(QKeySequence::NativeText);
        return key.isEmpty() ? title : title + u'\t' + key;
    }

    void BringUpToDate(const QMenu& menu)
    {
        TGDocument* const document = Document();
        for (QAction* action : menu.actions()) {
            const auto item = std::ranges::find(MenuItems(), action->data().toLongLong(), &Item::command);
            if (!document || !action->isVisible() || action->data().isNull() || item == MenuItems().end())
                continue;
            const bool isOn = item->isOn && item->isOn(*document);
            action->setEnabled(CanRun(*item, *document));
            action->setText(Title(*item, isOn));
            action->setChecked(isOn);
        }
    }

    DocumentWindow& mWindow;
};

} // namespace

void FillMainMenu(DocumentWindow& window)
{
    new WindowMenus(window);
}

qint64 TGCommandFromMenuItem(const QAction* item)
{
    const qint64 command = item ? item->data().toLongLong() : 0;
    if (command == 0)
        TGLogError("A menu item has no command: %s", item ? qUtf8Printable(item->text()) : "null");
    return command;
}
