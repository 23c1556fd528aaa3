#pragma once

#include <QString>
#include <QVariant>

/// Values out of property lists and dictionaries, read as the type that the caller wants: a number as text
/// and text as a number. Text counts as the number that it begins with, "12 mm" as 12.
namespace Platform {

bool IsNumber(const QVariant& value);
bool ToBool(const QVariant& value);
/// Cut towards zero, and held at the ends of the range.
qlonglong ToInteger(const QVariant& value);
double ToReal(const QVariant& value);
/// Null for anything but text and numbers.
QString ToText(const QVariant& value);

} // namespace Platform
