#pragma once

#include <cstddef>

namespace Platform {

/// Bytes of memory that the machine has.
double MemorySize();

/// For memory that is about to be filled: where it is long enough, the system hands it out in large pages. In
/// small ones that takes as long as reading a file into them.
void UseLargePages(void* memory, std::size_t size);

} // namespace Platform
