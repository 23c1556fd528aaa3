#pragma once

#include "Tessagramdb/Commands/TGPickboardItem.h"

#include <QFrame>

class QLabel;
class ToolItemViewForMenu;
class ToolMenuView;

/// Shows the tools of all open palettes above the canvas. For the keyboard, since palette windows never get
/// the keyboard focus. The arrow keys go from tool to tool, Return chooses the marked tool, and Escape closes
/// the menu.
class ToolMenu : public QFrame
{
public:
    ~ToolMenu() override;
    static void popUpOver(QWidget& sheet);

protected:
    void keyPressEvent(QKeyEvent* event) override;

private:
    explicit ToolMenu(QWidget& sheet);

    std::vector<ToolItemViewForMenu*> items() const;
    ToolItemViewForMenu* neighbourOf(const QWidget& marked, const QPoint& way) const;
    void mark(const TGPickboardItemRef& tool);
    void describe(const QWidget* tool);
    void fitTo(const QRect& room);

    std::vector<ToolMenuView*> mPalettes;
    QLabel* const mDescription;
};
