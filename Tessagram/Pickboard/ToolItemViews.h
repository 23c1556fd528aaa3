#pragma once

#include "Platform/NotificationCenter.h"
#include "Tessagramdb/Commands/TGPickboardItem.h"

#include <QWidget>

class TGPickboard;

/// Shows one tool, with its tip. Clicks go to the view that it lies in. Screen readers know it by its class.
class ToolItemView : public QWidget
{
    Q_OBJECT

public:
    ToolItemView(std::shared_ptr<TGPickboard> pickboard, TGPickboardItemRef tool, QWidget* parent);

    const std::shared_ptr<TGPickboard>& pickboard() const { return mPickboard; }
    const TGPickboardItemRef& tool() const { return mTool; }
    QString description() const;

    /// Takes the tool, as a click on it does. For the keyboard and for screen readers.
    virtual void press();

protected:
    bool event(QEvent* event) override;
    void paintEvent(QPaintEvent* event) override;
    /// What else can be done here, for the last line of the tip.
    virtual QStringList hints() const { return {}; }

private:
    std::shared_ptr<TGPickboard> mPickboard;
    TGPickboardItemRef mTool;
    bool mIsCurrent;
    Platform::NotificationObserver mToolObserver;
};

/// The data is the address of the view that is dragged, and means nothing outside the program.
inline const QString TGPasteboardTypeTool = QStringLiteral("application/vnd.tessagram.pasteboard.tool");

/// In a palette's window. It accepts a tool that is dropped on it, which changes nothing.
class ToolItemViewForWindow : public ToolItemView
{
public:
    ToolItemViewForWindow(std::shared_ptr<TGPickboard> pickboard, TGPickboardItemRef tool, QWidget* parent);

    /// It stands for a closed row with other tools, and says so.
    void setHidesOthers(bool hides);
    void dragTool();

protected:
    void paintEvent(QPaintEvent* event) override;
    void dragEnterEvent(QDragEnterEvent* event) override;
    void dropEvent(QDropEvent* event) override;
    QStringList hints() const override;

private:
    bool mHidesOthers = false;
};

/// In a menu, which closes when the tool is taken. It is highlighted while it has the keyboard, and the
/// pointer brings it that.
class ToolItemViewForMenu : public ToolItemView
{
public:
    ToolItemViewForMenu(std::shared_ptr<TGPickboard> pickboard, TGPickboardItemRef tool, QWidget* parent);

    bool highlighted() const { return hasFocus(); }
    void setHighlighted(bool highlighted) { highlighted ? setFocus() : clearFocus(); }

    void press() override;

protected:
    void paintEvent(QPaintEvent* event) override;
    void enterEvent(QEnterEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;

private:
    void take(bool withOptions);
};
