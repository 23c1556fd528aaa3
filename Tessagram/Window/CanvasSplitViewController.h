#pragma once

#include <QSplitter>

class TGCanvasScrollView;
class TGRulerOriginView;
class TGRulerView;

/// The body of a drawing window: the canvas with its rulers, and the sidebar.
class CanvasSplitViewController : public QSplitter
{
    Q_OBJECT

public:
    explicit CanvasSplitViewController(TGCanvasScrollView& drawingScrollView);

    /// At the right; it keeps its width when the window grows.
    void addSidebarView(QWidget* view);
    /// What the user has chosen, by a command or by dragging the divider.
    bool sidebarVisible() const { return mSidebarIsWanted; }
    void setSidebarVisible(bool visible);
    void toggleSidebar() { setSidebarVisible(!sidebarVisible()); }
    /// An empty one is not shown, whatever was chosen.
    bool sidebarIsEmpty() const { return mSidebarIsEmpty; }
    void setSidebarIsEmpty(bool empty);

    bool rulersVisible() const;
    void setRulersVisible(bool visible);
    /// The drawing was scrolled or zoomed, or counts in other units.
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
    int mSidebarWidth = 0; ///< before the divider was taken hold of
};
