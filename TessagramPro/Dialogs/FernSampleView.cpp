/*
 * Paints a sample box for a dialog: paintEvent provides the context, and drawRect erases to white,
 * draws the content and adds the frame. Subclasses replace either the whole of drawRect or only
 * drawMyContent, which otherwise calls the painter.
 */
#include "TessagramPro/Dialogs/FernSampleView.h"

#include "Strokeworks/ScopeGuards.h"
#include "TessagramPro/Feedback/SampleDrawing.h"
#include "TessagramPro/Icons/FernQuartzEnv.h"
#include "Tessagramdb/DB/TGDB.h"

FernSampleView::FernSampleView(QSize size, Painter painter) : mPainter(std::move(painter))
{
    setMinimumSize(size);
    setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
    // Qt no longer erases the background, so drawRect has to cover the whole view.
    setAttribute(Qt::WA_OpaquePaintEvent);
    setMouseTracking(true);
}

void FernSampleView::setDb(TGPtr<TGDB> db)
{
    mDB = db;
    update();
}

void FernSampleView::setDoDraw(bool draw)
{
    mDoDraw = draw;
    update();
}

void FernSampleView::paintEvent(QPaintEvent*)
{
    Platform::GraphicsContext context(this);
    // The methods below take their context from Current(), so this must come before drawRect.
    const StCurrentContext current(&context);
    drawRect();
}

void FernSampleView::drawRect()
{
    eraseAndDrawContent();
    frameSampleBox();
}

void FernSampleView::eraseAndDrawContent()
{
    const StContextState state;
    FernQuartzEnv env(Platform::GraphicsContext::Current());
    env.SetFillColor(kWhiteRGB);
    env.PaintRect(bounds());
    env.SetColor(kBlackRGB);
    if (mDoDraw && mDB)
        drawMyContent();
}

void FernSampleView::drawMyContent()
{
    if (mPainter)
        mPainter(*Platform::GraphicsContext::Current(), bounds());
}

void FernSampleView::frameSampleBox()
{
    FrameDialogSampleBox(bounds());
}
