#pragma once

#include <QLatin1StringView>
#include <QUrl>

namespace Platform {

namespace TextAttribute {

/// QString, the address of a link. Also stored in files.
inline constexpr QLatin1StringView kLink{"Link"};

} // namespace TextAttribute

/// Completes the address that somebody typed: a host without scheme, an email address or a path. Returns an
/// empty URL for anything but web pages, email and files, since the text may come from a stranger.
QUrl LinkAddress(const QString& typed);

} // namespace Platform
