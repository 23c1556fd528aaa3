#pragma once

#include "Platform/Bundle.h"

#include <QCursor>

#include <optional>

// The library's pictures, cursors and texts, which are in Resources/TessagramPro.

const Platform::Bundle& TessagramProBundle();
QString TessagramProPath();
QString TessagramProResourcePath();
/// Returns the path of a resource. The name must start with a slash.
QString GetTessagramProResourceString(const QString& name);

/// Returns the key itself if the string table does not contain it.
QString GetTessagramProLocalizedNSString(const QString& key);
QString GetTessagramProLocalizedCStr255(const QString& key);

/// The name must start with a slash: "/Gear.svg". Returns a null image if there is no such picture.
QImage AllocImageFW(const QString& name);
/// Like AllocImageFW, but logs a missing picture.
QImage CreateImageRefFW(const QString& name);

/// Creates a cursor from the picture NAME.svg, with its hot spot at (x, y). Logs a missing picture.
std::optional<QCursor> NewFWCursor(const QString& name, short x, short y);
