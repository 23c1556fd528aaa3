#pragma once

#include <QTabWidget>

#include <vector>

/// Tabs that can be hidden without being deleted. Unknown identifiers are ignored.
class TGTabbedInspectorController : public QTabWidget
{
public:
    TGTabbedInspectorController();

    /// Takes ownership of the controller.
    void addTabWithLabel(const QString& label, const QString& identifier, QWidget* controller);
    /// Also finds hidden tabs; null if there is none.
    QWidget* itemWithIdentifier(const QString& identifier) const;

    bool showsTabWithIdentifier(const QString& identifier) const;
    void hideTabWithIdentifier(const QString& identifier);
    /// A tab that was hidden is added at the end.
    void showTabWithIdentifier(const QString& identifier);
    /// Shows all tabs in the order in which they were added.
    void restoreVisibleTabViewItems();

    /// Does nothing if the tab is hidden.
    void selectTabViewItemWithIdentifier(const QString& identifier);
    /// The identifier of the selected tab; null if no tab is visible.
    QString selectedTabViewItem() const;

private:
    std::vector<QWidget*>
        mTabViewItems; ///< objectName() is the identifier of each tab, windowTitle() its label
};
