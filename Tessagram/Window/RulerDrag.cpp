/*
 * Runs a nested event loop that shows guide lines in the snap view while the pointer is dragged.
 * Each pass shows the lines for the latest pointer position and then waits for the next event,
 * until a release, Escape or the end of the drawing.
 */
#include "Tessagram/Window/RulerDrag.h"

#include "Platform/Input/KeyTable.h"
#include "Platform/Input/NextEvent.h"
#include "Tessagram/Window/TGDrawingCanvas.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Snap/SnapKeys.h"

#include <QPointer>

namespace {

using Type = Platform::Event::Type;

void Show(TGDrawingCanvas& canvas, const std::vector<TGLine>& lines)
{
    canvas.snapView().reset();
    for (const TGLine& line : lines) {
        TGObject guideline(TGObjectType::guideLine);
        guideline.SetLine(line);
        canvas.snapView().objects().Append(canvas.db(), guideline);
    }
    canvas.update();
}

} // namespace

TGLine LineAcross(const TGRect& rect, Qt::Orientation orientation, const TGPoint& point)
{
    if (orientation == Qt::Horizontal)
        return {TGPoint(rect.left, point.v), TGPoint(rect.right, point.v)};
    return {TGPoint(point.h, rect.top), TGPoint(point.h, rect.bottom)};
}

bool DragOutOfRuler(TGDrawingCanvas& canvas, const Platform::Event& press,
                    const std::function<std::vector<TGLine>(const TGPoint&)>& linesAt)
{
    // The canvas can be destroyed while the loop waits, and then this becomes null.
    const QPointer<TGDrawingCanvas> isOpen(&canvas);
    const bool hadCrosshair = canvas.snapView().crosshairVisible();

    Platform::Event pointer = press;
    for (;;) {
        canvas.snapView().setCrosshairVisible(true);
        Show(canvas, linesAt(canvas.dbSnappedPtFromEvent(pointer)));
        // Checked after showing, so linesAt() also gets the point of the release.
        if (pointer.type == Type::LeftMouseUp)
            break;
        const Platform::Event event = *Platform::NextEvent(
            Platform::kKeyEvents | Platform::MaskOf(Type::LeftMouseDragged, Type::LeftMouseUp));
        if (!isOpen || !canvas.db())
            return false;
        if (event.type == Type::KeyDown && event.key == Platform::KeyTable::kEscape)
            break;
        // After a key, the next pass snaps the same pointer position again.
        if (event.IsMouse())
            pointer = event;
        else
            CheckEventForSnap(event);
    }
    Show(canvas, {});
    canvas.snapView().setCrosshairVisible(hadCrosshair);
    // After Escape, the pointer still holds the press or a drag, so the result is false.
    return pointer.type == Type::LeftMouseUp;
}
