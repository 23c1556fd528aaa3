#pragma once

#include "Tessagramdb/Snap/TGSnapState.h"

#include <QWidget>

/// Shows a letter for each of the twelve kinds of snap, and highlights the last snap.
class TGSnapIndicatorView : public QWidget
{
public:
    TGSnapIndicatorView();

    TGSnapType nowOn() const { return mNowOn; }
    void setNowOn(TGSnapType type);
    /// Empty if the kind has no cell.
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
