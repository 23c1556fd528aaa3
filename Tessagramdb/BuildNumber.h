#pragma once

#include <string>
#include <string_view>

/// The library's build date as the number yymmdd.
long GetTessagramBuildNum();
/// The build date with a letter for the year, a letter for the month and two digits for the day: "ZK19".
std::string GetTessagramBuildString();

/// Converts a date in the form of __DATE__, "Nov 19 2026". An unknown month counts as 13.
long BuildNumberOfDate(std::string_view date);
std::string BuildStringOfNumber(long number);
