#pragma once

#include <QWidget>

/// The part of a drawing window between its toolbars and its indicators: the Tool Settings, and the body
/// below them.
class SidebarsSplitViewController : public QWidget
{
public:
    /// Takes ownership of both.
    SidebarsSplitViewController(QWidget* sidebarView, QWidget* bodyView);

    void addBarOnTop(QWidget* bar);

    bool inspectorCollapsed() const { return mSidebarView->isHidden(); }
    void expandInspector() { mSidebarView->show(); }
    void collapseInspector();
    void toggleInspector() { inspectorCollapsed() ? expandInspector() : collapseInspector(); }

private:
    QWidget* const mSidebarView;
};
