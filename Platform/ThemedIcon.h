#pragma once

#include <QIcon>
#include <QString>

namespace Platform {

/// Returns an icon from an SVG file or resource. Its `currentColor` is replaced by the text color of the
/// desktop theme, and #e8590c by the accent color. The icon is rendered for each size and for the current
/// colors, so it can be kept when the theme changes to dark. Returns a null icon if the file doesn't exist.
QIcon ThemedIcon(const QString& svgPath);

/// Does the same for a picture drawn on white: black becomes the text color, colors become the accent color,
/// and white becomes transparent.
QImage ThemedPicture(const QImage& onWhite);

/// The current color of `currentColor`.
QColor IconInk(QIcon::Mode mode);

} // namespace Platform
