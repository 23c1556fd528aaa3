/*
 * Supplies cursors by number, from a table of standard shapes and SVG pictures, and converts old
 * bitmap cursors to images. A request goes from GetTessagramCursor() through the table search to a
 * cache, which makes each cursor at its first use. Failures travel back as an empty optional, and
 * the functions that must deliver or set a cursor replace it with a standard shape.
 */
#include "BMUtilities/Cursors.h"

#include "Platform/Bundle.h"
#include "Platform/Input/Cursor.h"
#include "QuorCommon/TGLog.h"

#include <QHash>
#include <QPixmap>
#include <QtEndian>

namespace {

struct CursorRow
{
    long id;
    const char* picture; // null for a standard cursor
    double x;
    double y;
    Qt::CursorShape shape = Qt::ArrowCursor;
};

// Named rows, because the functions that return these cursors directly pass the same row as the
// table does and so share its cache entry.
constexpr CursorRow kSmallPlus = {kToolCursor, "TG.small.plus", 9.5, 9.5};
constexpr CursorRow kDrag = {611, "TG.drag", 6.5, 2.5};
constexpr long kNoCursor = 626;

constexpr CursorRow kCursors[] = {
    {0, nullptr, 0, 0, Qt::ArrowCursor},
    {1, "TG.drag.copy", 6.5, 2.5},
    {5, nullptr, 0, 0, Qt::CrossCursor},
    {9, nullptr, 0, 0, Qt::OpenHandCursor},
    {102, nullptr, 0, 0, Qt::IBeamCursor},
    {603, "plusCursor", 7, 7},
    {605, "TG.lasso.cursor", 10.5, 14.5},
    {kTargetCursor, "TG.target.cursor", 9, 9},
    {kPointingHandCursor, "TG.hand.point.left", 1.5, 7},
    kSmallPlus,
    {609, "finger.cursor", 3.5, 0.5},
    kDrag,
    {629, "filledBlueEyedropper3", 1, 15},
    {630, "filledBlueEyedropper1", 1, 15},
    {634, "arrow.up.and.down.and.arrow.left.and.right", 9.5, 9.5},
    {635, nullptr, 0, 0, Qt::SizeHorCursor},
    {636, nullptr, 0, 0, Qt::SizeVerCursor},
    {650, "TG.small.plus", 9.5, 9.5},
    {651, "TG.small.plus.close", 9.5, 9.5},
    {652, "TG.small.plus.plus", 9.5, 9.5},
    {653, "TG.small.plus.minus", 9.5, 9.5},
    {654, "TG.drag", 6.5, 2.5},
    {655, "TG.small.plus.segment", 9.5, 9.5},
    {660, "TG.pen", 5, 1},
    {661, "TG.pen.close", 5, 1},
    {662, "TG.pen.curve", 5, 1},
    {663, "TG.drag", 6.5, 2.5},
    {664, "TG.pen.minus", 5, 1},
    {665, "TG.pen.plus", 5, 1},
    {700, "TG.zoom.cross.cursor", 10, 10},
};

std::optional<QCursor> MakeCursor(const CursorRow& row)
{
    // For rows without a picture, only the shape counts and the hot spot in the table is ignored.
    if (!row.picture)
        return QCursor(row.shape);
    return TGCursorFromAssetCatalog(row.picture, row.x, row.y);
}

// Cached, since tools request their cursor at every mouse movement.
std::optional<QCursor> CachedCursor(const CursorRow& row)
{
    // Failed loads are stored, too, so a missing picture is tried only once for each number. The
    // map is deliberately left undeleted: its cursors are not destroyed at exit, when the
    // application object may be gone.
    static QHash<long, std::optional<QCursor>>* const cursors = new QHash<long, std::optional<QCursor>>;
    const auto found = cursors->constFind(row.id);
    return found != cursors->constEnd() ? *found : *cursors->insert(row.id, MakeCursor(row));
}

std::optional<QCursor> FindCursor(long id)
{
    for (const CursorRow& row : kCursors) {
        if (row.id == id)
            return CachedCursor(row);
    }
    static int unknown = 0;
    // The count starts at 0 and is tested before it is increased, so the first 11 requests for
    // unknown numbers are logged as faults. kNoCursor is tested first and doesn't use up this
    // count.
    if (id != kNoCursor && unknown++ <= 10)
        TGLogFault("Unimplemented: cursorID: %ld", id);
    return std::nullopt;
}

} // namespace

std::optional<QCursor> GetTessagramCursor(long id)
{
    const std::optional<QCursor> cursor = FindCursor(id);
    if (!cursor)
        TGLog("No cursor. cursorID: %ld", id);
    return cursor;
}

void SetIDCursor(long id, bool)
{
    const std::optional<QCursor> cursor = GetTessagramCursor(id);
    if (!cursor)
        TGTrace("cursor: %ld", id);
    // The arrow also stands in for 626, so "no cursor" doesn't hide the pointer.
    Platform::SetCursor(cursor.value_or(Qt::ArrowCursor));
}

QCursor TGSmallPlusCursor()
{
    return CachedCursor(kSmallPlus).value_or(Qt::CrossCursor);
}

QCursor TGDragCursor()
{
    return CachedCursor(kDrag).value_or(Qt::ArrowCursor);
}

std::optional<QCursor> TGCursorFromAssetCatalog(const QString& name, double x, double y)
{
    const std::optional<QCursor> cursor = CursorFromPicture(u":/BMUtilities/%1.svg"_qs.arg(name), x, y);
    if (!cursor)
        TGTrace("Couldn't load cursor from asset catalog.");
    return cursor;
}

std::optional<QCursor> CursorFromPicture(const QString& path, double x, double y)
{
    const QImage picture = Platform::ReadPicture(path);
    if (picture.isNull())
        return std::nullopt;
    // The hot spot is cut to whole pixels: (9.5, 9.5) becomes (9, 9), and (3.5, 0.5) becomes (3,
    // 0).
    return Platform::CursorWithPicture(QPixmap::fromImage(picture), {int(x), int(y)});
}

QImage CreateImageFromCursorRecord(const QByteArray& record)
{
    constexpr int kSide = 16;
    constexpr int kPlane = kSide * 2; // bytes
    // Both planes must be present, 32 bytes each. Bytes after the first 64 are ignored.
    if (record.size() < 2 * kPlane)
        return {};
    QImage image(kSide, kSide, QImage::Format_RGBA8888);
    for (int y = 0; y < kSide; ++y) {
        const quint16 bits = qFromBigEndian<quint16>(record.constData() + 2 * y);
        // The mask plane follows the whole image plane: for row 3, the image bits start at byte 6
        // and the mask bits at byte 38.
        const quint16 mask = qFromBigEndian<quint16>(record.constData() + kPlane + 2 * y);
        for (int x = 0; x < kSide; ++x) {
            // The highest bit is the leftmost pixel: x = 0 tests 0x8000, and x = 15 tests 0x0001.
            const quint16 pixel = 0x8000 >> x;
            // The image bit wins, so a pixel is black even where the mask is clear. Mask alone
            // gives white, neither gives transparent.
            image.setPixelColor(x, y, bits & pixel ? Qt::black : mask & pixel ? Qt::white : Qt::transparent);
        }
    }
    return image;
}
