#pragma once

#include <QString>

/// The text of the program's string tables for a key; the key itself where a table does not hold it.
QString LocalizedText(const QString& key, const QString& table = QStringLiteral("Localizable"));
