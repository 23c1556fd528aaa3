/*
 * Reports the size of memory and requests large pages for big blocks.
 */
#include "Platform/Memory.h"

#include <sys/mman.h>
#include <unistd.h>

#include <cstdint>

double Platform::MemorySize()
{
    return double(sysconf(_SC_PHYS_PAGES)) * double(sysconf(_SC_PAGESIZE));
}

void Platform::UseLargePages(void* memory, std::size_t size)
{
    constexpr std::uintptr_t kLargePage = 2 << 20;
    // Only large pages that lie wholly inside count: 3 MB from address 1 MB give 2 to 4.
    const std::uintptr_t first = (std::uintptr_t(memory) + kLargePage - 1) / kLargePage * kLargePage;
    const std::uintptr_t end = (std::uintptr_t(memory) + size) / kLargePage * kLargePage;
    if (first < end)
        // just a hint; errors are harmless
        madvise(reinterpret_cast<void*>(first), end - first, MADV_HUGEPAGE);
}
