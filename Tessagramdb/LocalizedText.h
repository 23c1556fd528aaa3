#pragma once

#include <QString>

/// Returns the text for a key from one of the program's string tables, or the key itself if the table lacks
/// it.
QString LocalizedText(const QString& key, const QString& table = QStringLiteral("Localizable"));
