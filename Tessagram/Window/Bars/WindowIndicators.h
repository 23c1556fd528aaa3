#pragma once

#include "Tessagramdb/Forms/Form.h"

#include <QStatusBar>

class PositionReadout;
class QLabel;
class QToolButton;
class TGSnapIndicatorView;

/// The line below the canvas: where the pointer is and what it snaps to, the current layer, how many objects
/// are selected, and the scale.
class WindowIndicators : public QStatusBar, private Form
{
public:
    explicit WindowIndicators(TGPtr<TGDB> db);

    PositionReadout* locationIndicatorView() const { return mLocationIndicatorView; }
    TGSnapIndicatorView* snapIndicatorView() const { return mSnapIndicatorView; }

protected:
    void paintEvent(QPaintEvent* event) override;

private:
    void DidRefresh() override;
    void menuNeedsUpdate(QMenu& scaleMenu);

    PositionReadout* const mLocationIndicatorView;
    TGSnapIndicatorView* const mSnapIndicatorView;
    QLabel* const mLayerNameField;
    QLabel* const mSelectedCount;
    QToolButton* const mScalePopup;
};
