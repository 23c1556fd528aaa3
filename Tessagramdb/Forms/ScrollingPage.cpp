#include "Tessagramdb/Forms/ScrollingPage.h"

#include <QEvent>
#include <QScreen>
#include <QScrollBar>

ScrollingPage::ScrollingPage(QWidget* page) : QScrollArea(page->parentWidget())
{
    setFrameShape(NoFrame);
    setFocusPolicy(Qt::NoFocus);
    setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    setWidgetResizable(true);
    setWidget(page);
    page->setAutoFillBackground(false); // shows the background of the window
    viewport()->setAutoFillBackground(false);
}

void ScrollingPage::MeasureWindow()
{
    const int around = window()->sizeHint().height() - sizeHint().height();
    mRoom = RoomForWindow(*this).height() - around;
    for (QWidget* outer = this; !outer->isWindow(); outer = outer->parentWidget())
        outer->updateGeometry(); // before the window is shown, Qt only tells the next layout
}

QSize ScrollingPage::OnScreen(QSize whole) const
{
    whole = whole.expandedTo(widget()->minimumSize()); // strips have a fixed height
    constexpr int kLinesAround = 9;                    // space for tabs, buttons and the window frame
    const int room =
        mRoom.value_or(screen()->availableGeometry().height() - kLinesAround * fontMetrics().lineSpacing());
    const int bar = whole.height() > room ? verticalScrollBar()->sizeHint().width() : 0;
    return {whole.width() + bar, std::min(whole.height(), room)};
}

/// Updates the size when rows appear or disappear.
bool ScrollingPage::eventFilter(QObject* watched, QEvent* event)
{
    if (watched == widget() && event->type() == QEvent::LayoutRequest)
        updateGeometry();
    return QScrollArea::eventFilter(watched, event);
}

QSize RoomForWindow(const QWidget& window)
{
    constexpr QSize kTitleBar(0, 30); // an estimate: the real height is only known after the window is shown
    return window.screen()->availableGeometry().size() - kTitleBar;
}
