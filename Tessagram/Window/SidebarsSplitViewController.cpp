/*
 * Stacks a view that can be hidden above a body that gets the spare height.
 */
#include "Tessagram/Window/SidebarsSplitViewController.h"

#include "Tessagram/Controls/Bars.h"

SidebarsSplitViewController::SidebarsSplitViewController(QWidget* sidebarView, QWidget* bodyView)
    : mSidebarView(sidebarView)
{
    QBoxLayout* const column = NewTightLayout(QBoxLayout::TopToBottom, this);
    column->addWidget(sidebarView);
    column->addWidget(bodyView, 1);
}

void SidebarsSplitViewController::addBarOnTop(QWidget* bar)
{
    // Index 0 puts each new bar above the earlier ones.
    static_cast<QBoxLayout*>(layout())->insertWidget(0, bar);
}

void SidebarsSplitViewController::collapseInspector()
{
    TakeKeyboardOutOf(*mSidebarView);
    mSidebarView->hide();
}
