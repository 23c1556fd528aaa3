#pragma once

#include "Platform/NotificationCenter.h"
#include "Tessagramdb/Commands/TGPickboardItem.h"

#include <QWidget>

class TGPickboard;

/// Shows a tool and its tool tip. Clicks go to the parent view. Screen readers identify it by its class.
class ToolItemView : public QWidget
{
    Q_OBJECT

public:
    ToolItemView(std::shared_ptr<TGPickboard> pickboard, TGPickboardItemRef tool, QWidget* parent);

    const std::shared_ptr<TGPickboard>& pickboard() const { return mPickboard; }
    const TGPickboardItemRef& tool() const { return mTool; }
    QString description() const;

    /// Chooses the tool like a click. For the keyboard and screen readers.
    virtual void press();

protected:
    bool event(QEvent* event) override;
    void paintEvent(QPaintEvent* event) override;
    /// Further actions for the last line of the tool tip.
    virtual QStringList hints() const { return {}; }

private:
    std::shared_ptr<TGPickboard> mPickboard;
    TGPickboardItemRef mTool;
    bool mIsCurrent;
    Platform::NotificationObserver mToolObserver;
};

/// The MIME type of a dragged tool. The data is the address of the dragged view, and only valid within the
/// program.
inline const QString TGPasteboardTypeTool = QStringLiteral("application/vnd.tessagram.pasteboard.tool");

/// A tool in a palette's window. It accepts dropped tools, but a drop changes nothing.
class ToolItemViewForWindow : public ToolItemView
{
public:
    ToolItemViewForWindow(std::shared_ptr<TGPickboard> pickboard, TGPickboardItemRef tool, QWidget* parent);

    /// Whether it represents a closed row with other tools. This is shown in the cell.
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

/// A tool in a menu, which closes when the tool is chosen. The tool with the keyboard focus is highlighted,
/// and moving the pointer over a tool focuses it.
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
