/*
 * Unites the regions of all paint events that reach the widget, by watching it as an event filter
 * that lets every event pass on.
 */
#pragma once

#include <QPaintEvent>
#include <QWidget>

/// Collects the region that a widget repaints.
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
