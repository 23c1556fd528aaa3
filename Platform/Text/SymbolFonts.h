#pragma once

#include <QString>

namespace Platform {

/// The normal character for a letter in the fonts Symbol and Wingdings, which few computers have, or for the
/// letter's private code in either font. Null if there is none.
QChar SignOf(QChar letter, const QString& family);

} // namespace Platform
