#pragma once

#include <QLatin1StringView>
#include <QUrl>

namespace Platform {

namespace TextAttribute {

/// QString, the address that the words lead to. Files hold it too.
inline constexpr QLatin1StringView kLink{"Link"};

} // namespace TextAttribute

/// The whole address of what somebody typed: a host without its scheme, a mail address, a path. Empty where a
/// text must not lead, which is anywhere but to pages, mail and files: its author may be a stranger.
QUrl LinkAddress(const QString& typed);

} // namespace Platform
