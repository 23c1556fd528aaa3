#pragma once

#include <QtGlobal>

/// The versions of the file format, for drawings and libraries. Older versions are read according to their
/// own format; newer versions are refused.
namespace FormatVersion {

constexpr qint64 kOldest = 18;
constexpr qint64 kPrevious = 69; ///< can still be written
constexpr qint64 kCurrent = 94;

} // namespace FormatVersion
