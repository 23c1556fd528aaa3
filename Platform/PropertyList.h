#pragma once

#include "Platform/Error.h"
#include "Platform/ReplaceFile.h"

#include <QByteArray>
#include <QString>
#include <QVariant>

/// Property lists in their XML form. Values are QVariantMap, QVariantList, QString, QByteArray, QDateTime,
/// bool, whole numbers (qlonglong, or qulonglong beyond its range) and double, and come back as what they
/// were.
namespace Platform::PropertyList {

inline constexpr int kMaximumNesting = 100;

/// Invalid when the data is no property list; the error says where.
QVariant Read(const QByteArray& data, Error* error = nullptr);
QVariant ReadFile(const QString& path, Error* error = nullptr);

/// Empty when a value has no form in a property list; the error names it.
QByteArray Write(const QVariant& value, Error* error = nullptr);
/// Replaces the file whole, or leaves it as it was and returns false.
bool WriteFile(const QString& path, const QVariant& value, Error* error = nullptr,
               const MayReplace& mayReplace = {});

} // namespace Platform::PropertyList
