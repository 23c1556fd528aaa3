#pragma once

#include <QFrame>

class QLabel;
class ToolMenuView;

/// All tools over the sheet, for the keyboard, which never gets to the palette's window. The arrows go from
/// tool to tool, Return takes the one that is marked, and Escape none.
class ToolMenu : public QFrame
{
public:
    static void popUpOver(QWidget& sheet);

private:
    explicit ToolMenu(QWidget& sheet);

    void describe(const QWidget* tool);
    void fitTo(const QRect& room);

    ToolMenuView* const mTools;
    QLabel* const mDescription;
};
