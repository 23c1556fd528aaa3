#pragma once

#include "Platform/Error.h"
#include "Platform/ReplaceFile.h"

#include <QByteArray>
#include <QString>
#include <QVariant>

/// Property lists in XML. Supported types are QVariantMap, QVariantList, QString, QByteArray, QDateTime,
/// bool, integers (qlonglong, or qulonglong if too large for that) and double. Reading returns the types that
/// were written.
namespace Platform::PropertyList {

inline constexpr int kMaximumNesting = 100;

/// Returns an invalid value if the data is no property list. The error tells where.
QVariant Read(const QByteArray& data, Error* error = nullptr);
QVariant ReadFile(const QString& path, Error* error = nullptr);

/// Returns an empty array if a value can't be stored in a property list. The error tells which one.
QByteArray Write(const QVariant& value, Error* error = nullptr);
/// Replaces the file completely, or leaves it unchanged and returns false.
bool WriteFile(const QString& path, const QVariant& value, Error* error = nullptr,
               const MayReplace& mayReplace = {});

} // namespace Platform::PropertyList
