#pragma once

#include <QTabWidget>

#include <vector>

/// Tabs that can be hidden without being lost. An identifier that names no tab is ignored.
class TGTabbedInspectorController : public QTabWidget
{
public:
    TGTabbedInspectorController();

    /// Takes the controller over.
    void addTabWithLabel(const QString& label, const QString& identifier, QWidget* controller);
    /// Shown or hidden; null when there is none.
    QWidget* itemWithIdentifier(const QString& identifier) const;

    bool showsTabWithIdentifier(const QString& identifier) const;
    void hideTabWithIdentifier(const QString& identifier);
    /// One that was hidden comes last.
    void showTabWithIdentifier(const QString& identifier);
    /// All of them, in the order in which they were added.
    void restoreVisibleTabViewItems();

    /// Only one that is shown.
    void selectTabViewItemWithIdentifier(const QString& identifier);
    /// Its identifier; null while no tab is shown.
    QString selectedTabViewItem() const;

private:
    std::vector<QWidget*>
        mTabViewItems; ///< each bears its identifier as its name, and its label as its title
};
