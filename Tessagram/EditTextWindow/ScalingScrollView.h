// Nothing in the program calls this.

#pragma once

#include <QGraphicsView>

class QComboBox;

/// A scroll view with a pop-up of zooms beside its horizontal scroll bar. The user's choice is a preference.
class ScalingScrollView : public QGraphicsView
{
public:
    explicit ScalingScrollView(QWidget* parent = nullptr);

    double scaleFactor() const { return transform().m11(); }
    /// With the pop-up adjusted, the factor becomes the next one that it offers.
    void setScaleFactor(double factor, bool adjustPopup);
    void setDisableScroll(bool disabled);

private:
    QComboBox* const mScalePopUpButton;
    QMetaObject::Connection mScrollLocks[2];
};
