#pragma once

#include <QWidget>

/// What a drawing window holds between its toolbars and its indicators: the strip of the tool's settings, and
/// below it the body.
class SidebarsSplitViewController : public QWidget
{
public:
    /// Takes both over.
    SidebarsSplitViewController(QWidget* sidebarView, QWidget* bodyView);

    void addBarOnTop(QWidget* bar);

    bool inspectorCollapsed() const { return mSidebarView->isHidden(); }
    void expandInspector() { mSidebarView->show(); }
    void collapseInspector();
    void toggleInspector() { inspectorCollapsed() ? expandInspector() : collapseInspector(); }

private:
    QWidget* const mSidebarView;
};
