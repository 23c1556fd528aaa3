/*
 * Keeps its pages in two places: mTabViewItems has all of them, in the order in which they were
 * added, and the tab widget has the visible ones. Hiding takes a page out of the tab widget only,
 * so indexOf() tells whether a page is visible, and a hidden one can be put back later.
 */
#include "Tessagram/Inspectors/TGTabbedInspectorController.h"

#include "Tessagram/Controls/Bars.h"

#include <QTabBar>

#include <algorithm>

TGTabbedInspectorController::TGTabbedInspectorController()
{
    setDocumentMode(true);
    setTabBarAutoHide(true);
    setFocusPolicy(Qt::NoFocus);
    tabBar()->setFocusPolicy(Qt::NoFocus);
    tabBar()->setExpanding(true);
    // Tabs take no focus, so a field on the old page would otherwise keep the keyboard.
    connect(this, &QTabWidget::tabBarClicked, this, [this] { TakeKeyboardOutOf(*this); });
}

void TGTabbedInspectorController::addTabWithLabel(const QString& label, const QString& identifier,
                                                  QWidget* controller)
{
    controller->setObjectName(identifier);
    controller->setWindowTitle(label);
    mTabViewItems.push_back(controller);
    addTab(controller, label);
}

QWidget* TGTabbedInspectorController::itemWithIdentifier(const QString& identifier) const
{
    const auto found = std::ranges::find(mTabViewItems, identifier, &QObject::objectName);
    return found != mTabViewItems.end() ? *found : nullptr;
}

bool TGTabbedInspectorController::showsTabWithIdentifier(const QString& identifier) const
{
    return indexOf(itemWithIdentifier(identifier)) >= 0;
}

void TGTabbedInspectorController::hideTabWithIdentifier(const QString& identifier)
{
    // removeTab() does not delete the page, and ignores the -1 of a tab that is hidden or unknown.
    removeTab(indexOf(itemWithIdentifier(identifier)));
}

void TGTabbedInspectorController::showTabWithIdentifier(const QString& identifier)
{
    if (QWidget* const item = itemWithIdentifier(identifier); item && indexOf(item) < 0)
        addTab(item, item->windowTitle());
}

void TGTabbedInspectorController::restoreVisibleTabViewItems()
{
    int place = 0;
    for (const QWidget* item : mTabViewItems) {
        showTabWithIdentifier(item->objectName());
        // The places before this one are already right. With A hidden, the tabs B, C become B, C,
        // A, and moving A to 0 gives A, B, C.
        tabBar()->moveTab(indexOf(item), place++);
    }
}

void TGTabbedInspectorController::selectTabViewItemWithIdentifier(const QString& identifier)
{
    // Selecting the current tab again must not take the keyboard from a field in it.
    if (!showsTabWithIdentifier(identifier) || identifier == selectedTabViewItem())
        return;
    TakeKeyboardOutOf(*this);
    setCurrentWidget(itemWithIdentifier(identifier));
}

QString TGTabbedInspectorController::selectedTabViewItem() const
{
    return currentWidget() ? currentWidget()->objectName() : QString();
}
