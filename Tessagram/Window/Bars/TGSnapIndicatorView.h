#pragma once

#include "Tessagramdb/Snap/TGSnapState.h"

#include <QWidget>

/// The letters of the twelve kinds of snap, of which that of the last snap is lit.
class TGSnapIndicatorView : public QWidget
{
public:
    TGSnapIndicatorView();

    TGSnapType nowOn() const { return mNowOn; }
    void setNowOn(TGSnapType type);
    /// Empty for a kind that has none.
    QRect cellOf(TGSnapType type) const;

    QSize sizeHint() const override;
    QSize minimumSizeHint() const override;

protected:
    bool event(QEvent* event) override;
    void paintEvent(QPaintEvent* event) override;

private:
    void drawCellString(QPainter& painter, TGSnapType type) const;

    TGSnapType mNowOn = TGSnapType::none;
};
