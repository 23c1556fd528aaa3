// Nothing in the program calls this.

#pragma once

#include <QString>

#include <cstdarg>

// A formatter that gives the same text in every locale. It knows no flags, widths or precisions:
//
//   %d %u %ld %lu %lld %llu   integers
//   %f                        a double, with up to 19 significant digits behind the point and at least one
//   %s                        a C string in Latin-1
//   %@                        a const QString*, which may be null
//   %%                        the sign itself
//
// Any other directive writes nothing and takes no argument.

QString RTStringWithFormat(const char* format, ...);
QString RTStringWithFormatAndArguments(const QString& format, va_list arguments);
