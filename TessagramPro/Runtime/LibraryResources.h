#pragma once

#include "Platform/Bundle.h"

#include <QCursor>

#include <optional>

// The library's pictures, cursors and texts: what lies in Resources/TessagramPro.

const Platform::Bundle& TessagramProBundle();
QString TessagramProPath();
QString TessagramProResourcePath();
/// The path of a resource, whose name begins with a slash.
QString GetTessagramProResourceString(const QString& name);

/// The key itself where the string table does not hold it.
QString GetTessagramProLocalizedNSString(const QString& key);
QString GetTessagramProLocalizedCStr255(const QString& key);

/// The name begins with a slash: "/Gear.svg". Null when there is no such picture.
QImage AllocImageFW(const QString& name);
/// The same; a missing picture is logged.
QImage CreateImageRefFW(const QString& name);

/// From the picture NAME.svg, with its hot spot at (x, y). A missing picture is logged.
std::optional<QCursor> NewFWCursor(const QString& name, short x, short y);
