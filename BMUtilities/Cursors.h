#pragma once

#include <QCursor>
#include <QImage>

#include <optional>

/// The small cross that tools show unless they have a cursor of their own.
inline constexpr long kToolCursor = 608;
/// For tools that pick.
inline constexpr long kTargetCursor = 606;
/// For tools that draw a marquee.
inline constexpr long kPointingHandCursor = 607;
inline constexpr long kArrowCursor = 0;

/// The application's cursor of that number; none for 626 and for numbers without a cursor, which is logged.
std::optional<QCursor> GetTessagramCursor(long id);

/// The standard arrow where the number has no cursor. The flag has no effect.
void SetIDCursor(long id, bool = false);

QCursor TGSmallPlusCursor();
QCursor TGDragCursor();

/// Made from the named picture of this library's resources, with its hot spot at (x, y).
std::optional<QCursor> TGCursorFromAssetCatalog(const QString& name, double x, double y);
/// The same from any SVG file or resource, sharp at the screen's scale.
std::optional<QCursor> CursorFromPicture(const QString& path, double x, double y);

/// The picture of a cursor of old records: 16 rows of 16 image bits, then 16 rows of mask bits. Null when the
/// record is too short.
QImage CreateImageFromCursorRecord(const QByteArray& record);
