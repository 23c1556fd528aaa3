#pragma once

#include <unicode/unum.h>

/// The user's notation of numbers, in the digits 0 to 9: what is typed is read in them, so it is written in
/// them. Whoever changes an attribute sets it each time.
UNumberFormat* UserNumberFormat();
