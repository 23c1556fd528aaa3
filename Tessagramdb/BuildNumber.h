#pragma once

#include <string>
#include <string_view>

/// The day on which the library was built, as the number yymmdd.
long GetTessagramBuildNum();
/// The same as a letter for the year, one for the month and two digits for the day: "ZK19".
std::string GetTessagramBuildString();

/// For a date as the compiler writes it: "Nov 19 2026". An unknown month is the thirteenth.
long BuildNumberOfDate(std::string_view date);
std::string BuildStringOfNumber(long number);
