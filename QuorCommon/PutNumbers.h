#pragma once

#include <initializer_list>
#include <iosfwd>

/// Writes numbers as text, separated by spaces, each in the shortest form that reads back as the same value.
std::ostream& PutNumbers(std::ostream& out, std::initializer_list<double> numbers);
