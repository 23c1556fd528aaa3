#include "Tessagram/Inspectors/InspectorViewController.h"

#include "Tessagram/Controls/Bars.h"
#include "Tessagram/Inspectors/InspectorWrapper.h"

#include <QEvent>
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
}

void InspectorViewController::addController(InspectorWrapper* wrapper)
{
    const bool grows = wrapper->sizePolicy().verticalPolicy() != QSizePolicy::Fixed;
    mStackView->insertWidget(int(mControllers.size()), wrapper, grows ? 1 : 0);
    mControllers.push_back(wrapper);
}

void InspectorViewController::scrollToTop()
{
    verticalScrollBar()->setValue(0);
}

/// With room for the scroll bar whether it shows or not, so that the canvas keeps its width.
QSize InspectorViewController::minimumSizeHint() const
{
    return {widget()->minimumSizeHint().width() + verticalScrollBar()->sizeHint().width(),
            QScrollArea::minimumSizeHint().height()};
}

bool InspectorViewController::event(QEvent* event)
{
    if (event->type() == QEvent::LayoutRequest)
        updateGeometry();
    return QScrollArea::event(event);
}
