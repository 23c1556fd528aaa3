#pragma once

#include <initializer_list>
#include <iosfwd>

/// Writes numbers as text with a blank between them, each in the shortest form that reads back the same.
std::ostream& PutNumbers(std::ostream& out, std::initializer_list<double> numbers);
