#pragma once

#include "Tessagramdb/Commands/TGPickboardItem.h"

#include <QFrame>

class QLabel;
class ToolItemViewForMenu;
class ToolMenuView;

/// The tools of all open palettes over the sheet, for the keyboard, which never gets to the palettes'
/// windows. The arrows go from tool to tool, Return takes the one that is marked, and Escape none.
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
