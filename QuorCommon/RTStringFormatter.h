// Nothing in the program calls this.

#pragma once

#include <QString>

#include <cstdarg>

// Formats text in the same way in every locale. Flags, widths and precisions are not supported:
//
//   %d %u %ld %lu %lld %llu   integers
//   %f                        a double, with 1 to 19 significant digits after the decimal point
//   %s                        a C string in Latin-1
//   %@                        a const QString*, which may be null
//   %%                        a percent sign
//
// Any other directive writes nothing and takes no argument.

QString RTStringWithFormat(const char* format, ...);
QString RTStringWithFormatAndArguments(const QString& format, va_list arguments);
