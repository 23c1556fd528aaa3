#pragma once

#include <QString>
#include <QVariant>

/// Converts values from property lists and dictionaries to the type that the caller wants: a number to text,
/// or text to a number. Text is converted up to the end of the number at its start, so "12 mm" is 12.
namespace Platform {

bool IsNumber(const QVariant& value);
bool ToBool(const QVariant& value);
/// Rounds toward zero, and clamps to the range of qlonglong.
qlonglong ToInteger(const QVariant& value);
double ToReal(const QVariant& value);
/// Returns null unless the value is text or a number.
QString ToText(const QVariant& value);

} // namespace Platform
