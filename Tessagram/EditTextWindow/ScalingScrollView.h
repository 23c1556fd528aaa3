// Nothing in the program calls this.

#pragma once

#include <QGraphicsView>

class QComboBox;

/// A scroll view with a pop-up menu for the zoom beside its horizontal scroll bar. The chosen zoom is stored
/// as a preference.
class ScalingScrollView : public QGraphicsView
{
public:
    explicit ScalingScrollView(QWidget* parent = nullptr);

    double scaleFactor() const { return transform().m11(); }
    /// With adjustPopup, uses the next factor that the menu offers.
    void setScaleFactor(double factor, bool adjustPopup);
    void setDisableScroll(bool disabled);

private:
    QComboBox* const mScalePopUpButton;
    QMetaObject::Connection mScrollLocks[2];
};
