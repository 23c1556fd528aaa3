#pragma once

#include <QIcon>
#include <QString>

namespace Platform {

/// A picture of the program's own family, from an SVG file or resource. What it draws in `currentColor` takes
/// the colour of the desktop's text, and what it draws in #e8590c the accent. It is drawn anew for each size
/// and for the colours of the moment, so an icon may be kept while the desktop turns dark. Null when there is
/// no such file.
QIcon ThemedIcon(const QString& svgPath);

/// The same for a picture that was drawn in code on white: its black takes the colour of the text, its
/// colours the accent, and its white shows the ground.
QImage ThemedPicture(const QImage& onWhite);

/// What stands for `currentColor` now.
QColor IconInk(QIcon::Mode mode);

} // namespace Platform
