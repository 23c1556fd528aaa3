#pragma once

#include <QByteArray>

namespace Platform {

/// Returns a picture's file as it can be given to the toolkit, which follows each reference in an SVG file to
/// other files. Those are left out. Other formats are returned as they are. Empty if the file could harm.
QByteArray SafePicture(const QByteArray& file);

} // namespace Platform
