#pragma once

#include <QSplitter>

class TGCanvasScrollView;
class TGRulerOriginView;
class TGRulerView;

/// The body of a drawing window: the canvas with its rulers, and the sidebar.
class CanvasSplitViewController : public QSplitter
{
public:
    explicit CanvasSplitViewController(TGCanvasScrollView& drawingScrollView);

    /// At the right; it keeps its width when the window grows.
    void addSidebarView(QWidget* view);

    bool rulersVisible() const;
    void setRulersVisible(bool visible);
    /// The drawing was scrolled or zoomed, or counts in other units.
    void invalidateRulers();

private:
    TGRulerOriginView* const mRulerOriginView;
    TGRulerView* const mHorizontalRulerView;
    TGRulerView* const mVerticalRulerView;
};
