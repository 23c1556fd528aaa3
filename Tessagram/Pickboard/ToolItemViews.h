#pragma once

#include "Platform/NotificationCenter.h"
#include "Tessagramdb/Commands/TGPickboardItem.h"

#include <QWidget>

class TGPickboard;

/// Shows one tool, with its tip. Clicks go to the view that it lies in.
class ToolItemView : public QWidget
{
public:
    ToolItemView(std::shared_ptr<TGPickboard> pickboard, TGPickboardItemRef tool, QWidget* parent);

    const std::shared_ptr<TGPickboard>& pickboard() const { return mPickboard; }
    const TGPickboardItemRef& tool() const { return mTool; }
    QString description() const;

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

class ToolItemViewForMenu : public ToolItemView
{
public:
    using ToolItemView::ToolItemView;

    bool highlighted() const { return mHighlighted; }
    void setHighlighted(bool highlighted) { mHighlighted = highlighted; }

private:
    bool mHighlighted = false;
};
