#pragma once

#include <QPaintEvent>
#include <QWidget>

/// Gathers what a widget is asked to paint.
struct PaintedRegion : QObject
{
    explicit PaintedRegion(QWidget& widget) { widget.installEventFilter(this); }
    bool eventFilter(QObject*, QEvent* event) override
    {
        if (event->type() == QEvent::Paint)
            region += static_cast<QPaintEvent*>(event)->region();
        return false;
    }
    QRegion region;
};
