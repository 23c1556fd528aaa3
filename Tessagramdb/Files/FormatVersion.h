#pragma once

#include <QtGlobal>

/// The versions of the file format, for drawings and libraries alike. A stream of an older version is read
/// as it was written then; one of a newer version is refused.
namespace FormatVersion {

constexpr qint64 kOldest = 18;
constexpr qint64 kPrevious = 69; ///< can still be written
constexpr qint64 kCurrent = 94;

} // namespace FormatVersion
