/*
 * Asks the callback for a new object at each repaint, draws it into an image, and puts that
 * between the white paper and the frame.
 */
#include "Tessagram/Controls/PaperSample.h"

#include "Tessagram/Controls/AttributePictures.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/Object/TGObject.h"

#include <QPainter>

PaperSample::PaperSample(Sample sample) : mSample(std::move(sample))
{
    setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Preferred);
}

void PaperSample::paintEvent(QPaintEvent*)
{
    const TGRect bounds(TGPoint(0, 0), TGPoint(width(), height()));
    const QImage picture = CreateSampleImage(bounds, [&](TGStrokeworks* env) {
        const TGObject sample = mSample(bounds);
        DrawItem(env, &sample);
    });
    QPainter painter(this);
    painter.fillRect(rect(), Qt::white);
    painter.drawImage(0, 0, picture);
    painter.setPen(Qt::black);
    // Without the -1, the right and bottom edges of the frame would fall just outside the widget.
    painter.drawRect(rect().adjusted(0, 0, -1, -1));
}
