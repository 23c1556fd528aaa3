#include "Platform/Input/Cursor.h"

#include <QGuiApplication>
#include <QPixmap>
#include <QPointer>
#include <QWidget>

#include <vector>

namespace Platform {

namespace {

struct Cursors
{
    QCursor current;
    std::vector<QPointer<QWidget>> canvases;
};

Cursors& Shared()
{
    static Cursors* const cursors = new Cursors; // never destroyed: no QCursor may outlive the application
    return *cursors;
}

} // namespace

QCursor CursorWithPicture(const QPixmap& picture, QPoint hotSpot)
{
    // On X11, Qt does not scale the hot spot. Without this, users would click beside the crosshair.
    const double scale = QGuiApplication::platformName() == u"xcb" ? picture.devicePixelRatio() : 1;
    return QCursor(picture, int((hotSpot.x() + 0.5) * scale), int((hotSpot.y() + 0.5) * scale));
}

void SetCursor(const QCursor& cursor)
{
    Cursors& shared = Shared();
    if (cursor == shared.current)
        return; // tools set the cursor at every mouse movement
    shared.current = cursor;
    std::erase(shared.canvases, nullptr);
    for (const auto& canvas : shared.canvases)
        canvas->setCursor(cursor);
}

QCursor CurrentCursor()
{
    return Shared().current;
}

void AddCanvasForCursor(QWidget& canvas)
{
    Shared().canvases.push_back(&canvas);
    canvas.setCursor(Shared().current);
}

} // namespace Platform
