#pragma once

#include <QSplitter>

class TGCanvasScrollView;
class TGRulerOriginView;
class TGRulerView;

/// The main part of a drawing window: the canvas with its rulers, and the sidebar.
class CanvasSplitViewController : public QSplitter
{
    Q_OBJECT

public:
    explicit CanvasSplitViewController(TGCanvasScrollView& drawingScrollView);

    /// Adds the sidebar on the right. It keeps its width when the window is resized.
    void addSidebarView(QWidget* view);
    /// Whether the user wants the sidebar, chosen with a command or by dragging the divider.
    bool sidebarVisible() const { return mSidebarIsWanted; }
    void setSidebarVisible(bool visible);
    void toggleSidebar() { setSidebarVisible(!sidebarVisible()); }
    /// An empty sidebar is always hidden.
    bool sidebarIsEmpty() const { return mSidebarIsEmpty; }
    void setSidebarIsEmpty(bool empty);

    bool rulersVisible() const;
    void setRulersVisible(bool visible);
    /// Call this when the drawing has been scrolled or zoomed, or its units have changed.
    void invalidateRulers();

signals:
    void sidebarVisibilityChanged(bool visible);

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    void showSidebarAsChosen();

    TGRulerOriginView* const mRulerOriginView;
    TGRulerView* const mHorizontalRulerView;
    TGRulerView* const mVerticalRulerView;
    QWidget* mSidebarView = nullptr;
    bool mSidebarIsWanted = true;
    bool mSidebarIsEmpty = false;
    int mSidebarWidth = 0; ///< before the user pressed on the divider
};
