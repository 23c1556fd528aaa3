/*
 * Stacks the wrappers of a tab in a scroll area, and keeps the one in use steady when those above
 * it change their height. noteInUse() records a wrapper and its distance from the top of the
 * visible area; when that wrapper moves, eventFilter() scrolls until the distance is the same
 * again. The record is renewed when the pointer enters a wrapper, when one is revealed, and when
 * the user scrolls.
 */
#include "Tessagram/Inspectors/InspectorViewController.h"

#include "Tessagram/Controls/Bars.h"
#include "Tessagram/Inspectors/InspectorWrapper.h"

#include <QMoveEvent>
#include <QScrollBar>

InspectorViewController::InspectorViewController()
{
    setFrameShape(NoFrame);
    setFocusPolicy(Qt::NoFocus);
    setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    setWidgetResizable(true);
    auto* const stack = new QWidget;
    mStackView = NewTightLayout(QBoxLayout::TopToBottom, stack);
    mStackView->addStretch();
    setWidget(stack);
    const auto followUser = [this] { noteInUse(mInUse); };
    // Queued, since Qt emits actionTriggered before the scroll bar takes its new value. setValue()
    // doesn't emit it, so the corrections in eventFilter() don't renew the record.
    connect(verticalScrollBar(), &QScrollBar::actionTriggered, this, followUser, Qt::QueuedConnection);
}

void InspectorViewController::addController(InspectorWrapper* wrapper)
{
    const bool grows = wrapper->sizePolicy().verticalPolicy() != QSizePolicy::Fixed;
    // The index is the number of wrappers so far, which keeps the stretch from the constructor at
    // the end.
    mStackView->insertWidget(int(mControllers.size()), wrapper, grows ? 1 : 0);
    mControllers.push_back(wrapper);
    wrapper->installEventFilter(this);
}

void InspectorViewController::scrollToTop()
{
    verticalScrollBar()->setValue(0);
}

void InspectorViewController::reveal(InspectorWrapper& wrapper)
{
    ensureWidgetVisible(&wrapper, 0, 0);
    noteInUse(&wrapper);
}

void InspectorViewController::noteInUse(const QWidget* wrapper)
{
    mInUse = wrapper;
    // With the wrapper at 300 and the scroll bar at 120, the place is 180. If the wrapper then
    // moves to 350, eventFilter() scrolls to 170.
    mPlaceInView = wrapper ? wrapper->y() - verticalScrollBar()->value() : 0;
}

bool InspectorViewController::eventFilter(QObject* watched, QEvent* event)
{
    // The filter is installed only on wrappers, so the cast is valid.
    if (event->type() == QEvent::Enter)
        noteInUse(static_cast<QWidget*>(watched));
    else if (event->type() == QEvent::Move && watched == mInUse) // the scroll bar is updated later
        QMetaObject::invokeMethod(
            this, [this] { verticalScrollBar()->setValue(mInUse->y() - mPlaceInView); },
            Qt::QueuedConnection);
    return QScrollArea::eventFilter(watched, event);
}

/// Always includes the width of the scroll bar, so that the canvas keeps its width when it appears.
QSize InspectorViewController::minimumSizeHint() const
{
    return {widget()->minimumSizeHint().width() + verticalScrollBar()->sizeHint().width(),
            QScrollArea::minimumSizeHint().height()};
}

bool InspectorViewController::event(QEvent* event)
{
    // The content may need another width now, so the parent's layout has to ask for
    // minimumSizeHint() again.
    if (event->type() == QEvent::LayoutRequest)
        updateGeometry();
    return QScrollArea::event(event);
}
