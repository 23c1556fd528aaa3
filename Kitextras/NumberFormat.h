#pragma once

#include <unicode/unum.h>

/// The user's number format, but always with the digits 0 to 9, which are also expected in typed numbers. All
/// callers share the object, so set every attribute that you need before each use.
UNumberFormat* UserNumberFormat();
