/*
 * Arranges a drawing window as a splitter: pane 0 holds the canvas with its rulers, pane 1 the
 * sidebar. The sidebar shows only while it is both wanted and not empty; the two conditions are
 * stored separately and combined in one place. addSidebarView() has to run before either condition
 * is set, since showing and hiding use the view that it creates. Mouse events on the splitter
 * handle are watched to turn a drag into a hidden sidebar or a new default width.
 */
#include "Tessagram/Window/CanvasSplitViewController.h"

#include "Tessagram/Controls/Bars.h"
#include "Tessagram/Window/TGCanvasScrollView.h"
#include "Tessagram/Window/TGDrawingCanvas.h"
#include "Tessagram/Window/TGRulerOriginView.h"
#include "Tessagram/Window/TGRulerView.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QEvent>
#include <QGridLayout>

namespace {

constexpr int kLeastBodyWidth = 340;
constexpr int kLeastSidebarWidth = 200;
constexpr int kGreatestSidebarDigits = 60; // in digits, since panes grow with the font

} // namespace

CanvasSplitViewController::CanvasSplitViewController(TGCanvasScrollView& drawingScrollView)
    : mRulerOriginView(new TGRulerOriginView(drawingScrollView)),
      mHorizontalRulerView(new TGRulerView(Qt::Horizontal, drawingScrollView)),
      mVerticalRulerView(new TGRulerView(Qt::Vertical, drawingScrollView))
{
    auto* const body = new QWidget;
    body->setMinimumWidth(kLeastBodyWidth);
    auto* const layout = new QGridLayout(body);
    layout->setContentsMargins({});
    layout->setSpacing(0);
    layout->addWidget(mRulerOriginView, 0, 0);
    layout->addWidget(mHorizontalRulerView, 0, 1);
    layout->addWidget(mVerticalRulerView, 1, 0);
    layout->addWidget(&drawingScrollView, 1, 1);
    addWidget(body);
    setCollapsible(0, false);
    connect(drawingScrollView.documentView(), &TGDrawingCanvas::rulerEchoChanged, this,
            &CanvasSplitViewController::invalidateRulers);
}

void CanvasSplitViewController::addSidebarView(QWidget* view)
{
    // The sidebar itself must have no minimum width, since that would replace the one that its panes need.
    mSidebarView = new QWidget;
    // If a digit is 8 pixels wide, the sidebar can grow to 480 pixels.
    mSidebarView->setMaximumWidth(kGreatestSidebarDigits * fontMetrics().horizontalAdvance(u'0'));
    QBoxLayout* const column = NewTightLayout(QBoxLayout::TopToBottom, mSidebarView);
    // In a vertical layout a strut sets the least width, so this works without a minimum on the
    // sidebar widget.
    column->addStrut(kLeastSidebarWidth);
    column->addWidget(view);
    addWidget(mSidebarView);
    // Only the body stretches, so resizing the window leaves the sidebar's width alone.
    setStretchFactor(0, 1);
    setSizes({kLeastBodyWidth, TGUserDefaults::SidebarWidth()});
    // Handle 1 lies before pane 1 and exists only after that pane is added.
    handle(1)->installEventFilter(this);
}

void CanvasSplitViewController::setSidebarVisible(bool visible)
{
    // Without a change there is no signal.
    if (std::exchange(mSidebarIsWanted, visible) == visible)
        return;
    showSidebarAsChosen();
    emit sidebarVisibilityChanged(visible);
}

void CanvasSplitViewController::setSidebarIsEmpty(bool empty)
{
    mSidebarIsEmpty = empty;
    showSidebarAsChosen();
}

void CanvasSplitViewController::showSidebarAsChosen()
{
    // Emptiness does not alter the user's wish, so a wanted sidebar returns by itself once it has
    // content.
    const bool isShown = mSidebarIsWanted && !mSidebarIsEmpty;
    if (!isShown)
        TakeKeyboardOutOf(*mSidebarView);
    mSidebarView->setVisible(isShown);
}

/// Closing the sidebar by dragging hides it. It reopens with its previous width. Any other width is also that
/// of new windows.
bool CanvasSplitViewController::eventFilter(QObject*, QEvent* event)
{
    // Remembers the width before the drag, for the comparisons at release.
    if (event->type() == QEvent::MouseButtonPress)
        mSidebarWidth = sizes().back();
    if (event->type() == QEvent::MouseButtonRelease && sizes().back() == 0) {
        // Restores the width before hiding: sizes of 1000 and 0 with a remembered 250 become 750
        // and 250.
        setSizes({sizes().front() - mSidebarWidth, mSidebarWidth});
        setSidebarVisible(false);
    } else if (event->type() == QEvent::MouseButtonRelease && sizes().back() != mSidebarWidth) {
        TGUserDefaults::SetSidebarWidth(sizes().back());
    }
    // The handle still has to process the event itself, or dragging would stop working.
    return false;
}

bool CanvasSplitViewController::rulersVisible() const
{
    // isHidden() reports the explicit setting, so the answer is also right before the window is
    // shown. One view can answer for all three, as they are switched together.
    return !mRulerOriginView->isHidden();
}

void CanvasSplitViewController::setRulersVisible(bool visible)
{
    mRulerOriginView->setVisible(visible);
    mHorizontalRulerView->setVisible(visible);
    mVerticalRulerView->setVisible(visible);
}

void CanvasSplitViewController::invalidateRulers()
{
    // update() only schedules painting, so frequent signals are merged into fewer repaints.
    mHorizontalRulerView->update();
    mVerticalRulerView->update();
}
