/*
 * Simulates a drag by posting one mouse event each time the event loop is about to wait, and
 * returns once the release has been handled.
 */
#pragma once

#include <QAbstractEventDispatcher>
#include <QCoreApplication>
#include <QEventLoop>
#include <QMouseEvent>
#include <QWidget>

/// Drags the mouse over the canvas. Sends the next event whenever the program has finished painting and is
/// idle.
inline void DragThroughFrames(QWidget& canvas, int frames)
{
    // Also the context of the connection, which therefore ends with this function, before the
    // captured variables are gone.
    QEventLoop loop;
    int step = 0;
    QObject::connect(QAbstractEventDispatcher::instance(), &QAbstractEventDispatcher::aboutToBlock, &loop,
                     [&] {
                         if (step > frames)
                             return loop.quit();
                         // With 3 frames: a press, two moves and a release. There has to be at
                         // least one frame, or no release is sent.
                         const bool isFirst = step == 0, isLast = step == frames;
                         const QPointF place =
                             isFirst ? QPointF(100, 100) : QPointF(150 + step * 7 % 60, 150 + step * 11 % 50);
                         const auto type = isFirst  ? QEvent::MouseButtonPress
                                           : isLast ? QEvent::MouseButtonRelease
                                                    : QEvent::MouseMove;
                         ++step;
                         // The queue takes ownership of the event. A move names no changed button
                         // but holds the left one.
                         QCoreApplication::postEvent(
                             &canvas, new QMouseEvent(type, place, canvas.mapToGlobal(place),
                                                      isFirst || isLast ? Qt::LeftButton : Qt::NoButton,
                                                      isLast ? Qt::NoButton : Qt::LeftButton, {}));
                     });
    loop.exec();
}
