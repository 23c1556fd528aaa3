#pragma once

#include "Tessagramdb/Forms/Form.h"

#include <QStatusBar>

class PositionReadout;
class QLabel;
class QToolButton;
class TGSnapIndicatorView;

/// The line below the canvas: the pointer's position and snap, the current layer, the number of selected
/// objects, and the scale.
class WindowIndicators : public QStatusBar, private Form
{
public:
    explicit WindowIndicators(TGPtr<TGDB> db);

    PositionReadout* locationIndicatorView() const { return mLocationIndicatorView; }
    TGSnapIndicatorView* snapIndicatorView() const { return mSnapIndicatorView; }

protected:
    void resizeEvent(QResizeEvent* event) override;
    void paintEvent(QPaintEvent* event) override;

private:
    void DidRefresh() override;
    void menuNeedsUpdate(QMenu& scaleMenu);
    /// In a narrow window, hides the number of selected objects.
    void makeRoomForScale();

    PositionReadout* const mLocationIndicatorView;
    TGSnapIndicatorView* const mSnapIndicatorView;
    QLabel* const mLayerNameField;
    QWidget* const mSelection; ///< the number of selected objects and its label
    QLabel* const mSelectedCount;
    QToolButton* const mScalePopup;
};
