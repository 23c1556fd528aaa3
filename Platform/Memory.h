#pragma once

#include <cstddef>

namespace Platform {

/// The machine's physical memory, in bytes.
double MemorySize();

/// Call this for new memory that is about to be filled. If the block is long enough, the system provides it
/// in large pages. With small pages, that takes as long as reading a file into it.
void UseLargePages(void* memory, std::size_t size);

} // namespace Platform
