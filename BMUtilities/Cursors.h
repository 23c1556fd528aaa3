#pragma once

#include <QCursor>
#include <QImage>

#include <optional>

/// The small cross, for tools without their own cursor.
inline constexpr long kToolCursor = 608;
/// For tools that pick objects.
inline constexpr long kTargetCursor = 606;
/// For tools that drag a frame.
inline constexpr long kPointingHandCursor = 607;
inline constexpr long kArrowCursor = 0;

/// The application's cursor with this number. Returns nothing for 626, which means no cursor, and for unknown
/// numbers, which are logged.
std::optional<QCursor> GetTessagramCursor(long id);

/// Sets the cursor with this number, or the arrow if there is none. The second parameter is ignored.
void SetIDCursor(long id, bool = false);

QCursor TGSmallPlusCursor();
QCursor TGDragCursor();

/// Loads a cursor from this library's resources. The hot spot is at (x, y).
std::optional<QCursor> TGCursorFromAssetCatalog(const QString& name, double x, double y);
/// Loads a cursor from any SVG file or resource, at the resolution of the screen.
std::optional<QCursor> CursorFromPicture(const QString& path, double x, double y);

/// Converts a cursor in an old record: 16 rows of 16 image bits, then 16 rows of mask bits. Returns null if
/// the record is too short.
QImage CreateImageFromCursorRecord(const QByteArray& record);
