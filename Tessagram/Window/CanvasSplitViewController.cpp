#include "Tessagram/Window/CanvasSplitViewController.h"

#include "Tessagram/Window/TGCanvasScrollView.h"
#include "Tessagram/Window/TGDrawingCanvas.h"
#include "Tessagram/Window/TGRulerOriginView.h"
#include "Tessagram/Window/TGRulerView.h"

#include <QGridLayout>

namespace {

constexpr int kLeastBodyWidth = 340;
constexpr int kGreatestSidebarWidth = 460;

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
    view->setMaximumWidth(kGreatestSidebarWidth);
    addWidget(view);
    setStretchFactor(0, 1);
}

bool CanvasSplitViewController::rulersVisible() const
{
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
    mHorizontalRulerView->update();
    mVerticalRulerView->update();
}
