/*
 * Builds one small transparent image with a drawing context on the first call, and returns the
 * same surface from then on. The function's static variable ensures that this happens once, even
 * with several threads.
 */
#include "Tessagramdb/Drawing/MeasureEnv.h"

#include "Platform/Graphics/GraphicsContext.h"
#include "Strokeworks/TGStrokeworks.h"

#include <QImage>

TGStrokeworks* GetMeasureEnv()
{
    // Never deleted, since text is still measured while the program ends.
    static TGStrokeworks* const environment = [] {
        auto* image = new QImage(10, 10, QImage::Format_ARGB32_Premultiplied);
        image->fill(Qt::transparent);
        auto* context = new Platform::GraphicsContext(image, Platform::GraphicsContext::Axis::Up);
        return TGStrokeworks::Create(context, 1, true, 0.01).release();
    }();
    return environment;
}
