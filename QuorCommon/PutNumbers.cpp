/*
 * Formats with std::to_chars, so the stream's locale and precision have no effect. The buffer is
 * long enough for the shortest form of any double.
 */
#include "QuorCommon/PutNumbers.h"

#include <charconv>
#include <ostream>

std::ostream& PutNumbers(std::ostream& out, std::initializer_list<double> numbers)
{
    const char* separator = "";
    for (const double number : numbers) {
        char text[32];
        const char* end = std::to_chars(text, text + sizeof text, number).ptr;
        out << separator;
        out.write(text, end - text);
        separator = " ";
    }
    return out;
}
