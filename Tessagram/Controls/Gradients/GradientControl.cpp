/*
 * Turns mouse input into new current gradients, and draws sample pictures of gradients. A press
 * asks the subclass through mouseDown() whether a drag begins; each move, change of Shift and the
 * release then run drag(), which hands dragTo() a copy of the gradient to change. The result
 * becomes the current gradient, and reaches this view only when its owner calls setGradient().
 */
#include "Tessagram/Controls/Gradients/GradientControl.h"

#include "Tessagram/Controls/AttributePictures.h"
#include "Tessagramdb/Attributes/TGLineEndType.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/Object/TGObject.h"

#include <QCache>
#include <QCoreApplication>
#include <QMouseEvent>

void GradientControl::setGradient(const GradientRef& gradient)
{
    mGradient = gradient;
    update();
}

void GradientControl::mousePressEvent(QMouseEvent* event)
{
    if (event->button() != Qt::LeftButton || !mGradient)
        return;
    mPointer = event->position();
    // Qt passes a double-click on to mousePressEvent() by default, so the event type tells the two
    // apart.
    if (!mouseDown(mPointer, event->type() == QEvent::MouseButtonDblClick))
        return;
    // Each step starts again from this gradient, so steps don't add up, even though setGradient()
    // may replace mGradient during the drag.
    mAtPress = mGradient;
    qApp->installEventFilter(this); // for Shift, since the keyboard focus is elsewhere
}

void GradientControl::mouseMoveEvent(QMouseEvent* event)
{
    mPointer = event->position();
    drag();
}

void GradientControl::mouseReleaseEvent(QMouseEvent* event)
{
    if (event->button() != Qt::LeftButton)
        return;
    // The last step must run before mAtPress is cleared, since drag() does nothing without it. For
    // the same reason, a queued call that arrives after the release has no effect.
    mouseMoveEvent(event);
    mAtPress = nullptr;
    qApp->removeEventFilter(this);
}

/// Updates the drag when Shift changes, without waiting for a mouse move. The call is queued, so that the new
/// modifiers are known by then.
bool GradientControl::eventFilter(QObject*, QEvent* event)
{
    const bool isKey = event->type() == QEvent::KeyPress || event->type() == QEvent::KeyRelease;
    if (isKey && static_cast<QKeyEvent*>(event)->key() == Qt::Key_Shift)
        QMetaObject::invokeMethod(this, &GradientControl::drag, Qt::QueuedConnection);
    // The key event goes on to the widget that has the focus.
    return false;
}

void GradientControl::drag()
{
    if (!mAtPress)
        return;
    if (TGGradientData data = mAtPress->GetGradientData(); dragTo(mPointer, data))
        SetCurrentGradient(NamelessGradient(data));
}

TGObject GradientSample(const TGRect& rect, const TGGradientData& data)
{
    TGObject sample = SampleRectangle(rect);
    sample.SetPenPattern(kBlackPat());
    sample.SetFillPattern(kBlackPat());
    sample.SetGradient(NamelessGradient(data));
    return sample;
}

QImage GradientSwatch(const TGGradient& gradient)
{
    // Cached, since the panes need the whole library each time the tool or the selection changes.
    constexpr int kMostKept = 1000;
    static QCache<quint64, QImage> kept(kMostKept);
    const TGGradientData& data = gradient.GetGradientData();
    // The key is the hash of the data, so gradients that differ only in name share a picture. If
    // the device pixel ratio has changed, the picture is drawn again and replaces the old one.
    if (const QImage* const known = kept.object(data.Hash());
        known && known->devicePixelRatio() == qGuiApp->devicePixelRatio())
        return *known;
    const TGRect square(0, 0, 16, 16);
    const QImage swatch = CreateSampleImage(square, [&](TGStrokeworks* env) {
        const TGObject sample = GradientSample(square, data);
        DrawItem(env, &sample);
    });
    // The cache owns this copy and may delete it at a later insert; the caller gets an image of
    // its own.
    kept.insert(data.Hash(), new QImage(swatch));
    return swatch;
}

TGObject GradientArrow(const TGPoint& from, double length, double angle)
{
    TGLineEndType head({8.8, 3}, TGArrowType::arrow, 0);
    head.SetCurved(true);
    // Built at the origin, turned there, and moved to its place last. Length 20 and angle 0 give
    // an arrow from `from` to 20 further right.
    TGLine line({}, {length, 0});
    line.Rotate(-angle);

    TGObject arrow(TGObjectType::line);
    arrow.SetLine(line + from);
    arrow.SetArrow2(TGSharedResource<TGLineEndType>(head));
    arrow.SetArrowAtEnd(true);
    return arrow;
}
