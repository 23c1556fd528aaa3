#pragma once

#include <QSplitter>

class TGCanvasScrollView;
class TGRulerOriginView;
class TGRulerView;

/// The body of a drawing window: the canvas with its rulers.
class CanvasSplitViewController : public QSplitter
{
public:
    explicit CanvasSplitViewController(TGCanvasScrollView& drawingScrollView);

    bool rulersVisible() const;
    void setRulersVisible(bool visible);
    /// The drawing was scrolled or zoomed, or counts in other units.
    void invalidateRulers();

private:
    TGRulerOriginView* const mRulerOriginView;
    TGRulerView* const mHorizontalRulerView;
    TGRulerView* const mVerticalRulerView;
};
