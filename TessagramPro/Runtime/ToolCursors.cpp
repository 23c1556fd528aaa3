/*
 * Builds each tool cursor on first use, keeps it for the rest of the run, and chooses which one to
 * show. A name is looked up among the application's own cursors first, and only otherwise is a
 * picture composed from its recipe. SetToolCursor looks at the modifier keys and hands over to
 * SetFallOutCursor while Shift is down.
 */
#include "TessagramPro/Runtime/ToolCursors.h"

#include "BMUtilities/Cursors.h"
#include "Platform/Input/Cursor.h"
#include "QuorCommon/TGLog.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/CursorPictures.h"
#include "TessagramPro/Runtime/ModKeys.h"

#include <QGuiApplication>
#include <QPixmap>

#include <string_view>

namespace {

std::optional<QCursor> ApplicationsCursor(std::string_view name)
{
    if (name == "targetCsr")
        return GetTessagramCursor(kTargetCursor);
    if (name == "smallPlusCsr")
        return GetTessagramCursor(kToolCursor);
    return std::nullopt;
}

QCursor MakeCursor(const char* name, QPoint hotSpot, const char* recipe)
{
    if (const std::optional<QCursor> cursor = ApplicationsCursor(name))
        return *cursor;
    // The picture is composed for the pixel ratio at the first use of the cursor. Since the result
    // is kept, a bad recipe is logged once per cursor, and the cross stays in its place.
    const QImage picture = ComposeCursorPicture(recipe, hotSpot, qGuiApp->devicePixelRatio());
    if (picture.isNull()) {
        TGLog("The recipe of a cursor has an unknown word: %s", name);
        return Qt::CrossCursor;
    }
    return Platform::CursorWithPicture(QPixmap::fromImage(picture), hotSpot);
}

} // namespace

// Never freed, since a cursor must not be freed after the application object.
#define TG_CURSOR(name, x, y, recipe)                                                                        \
    QCursor Fernworks::name()                                                                                \
    {                                                                                                        \
        static const QCursor* const cursor = new QCursor(MakeCursor(#name, {x, y}, recipe));                 \
        return *cursor;                                                                                      \
    }
#include "TessagramPro/Runtime/ToolCursors.inc"
#undef TG_CURSOR

void SetFallOutCursor(const QCursor& own)
{
    Platform::SetCursor(WillFallOutOnShiftClick() ? Fernworks::fallOutCursor() : own);
}

void SetToolCursor(const QCursor& own)
{
    // With either of these two combinations nothing is set, so the cursor that is already showing
    // stays.
    const ModKeys keys = GetModKeys();
    if (keys != kOptionCommand && keys != kShiftOptionCommand)
        ShiftKeyIsDown() ? SetFallOutCursor(own) : Platform::SetCursor(own);
}

void SetAMovePtsCursor(bool selectObjectsMode, long numberSelected)
{
    // The number of selected objects matters only in the mode that selects objects; there, zero
    // gives the plain arrow.
    if (!selectObjectsMode)
        Platform::SetCursor(Fernworks::plusWithExplosion());
    else if (numberSelected != 0)
        Platform::SetCursor(Fernworks::plusWithExposionAndHandles());
    else
        Platform::SetCursor(Qt::ArrowCursor);
}
