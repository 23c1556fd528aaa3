#pragma once

#include <cstddef>

namespace Platform {

/// Allocates memory for millions of values of equal size. Thousands of them share a slab, which the system
/// provides at once instead of page by page. Returned memory is reused for new values. Main thread only.
class SlabMemory
{
public:
    explicit SlabMemory(std::size_t valueSize) : mValueSize(valueSize) {}
    SlabMemory(const SlabMemory&) = delete;
    SlabMemory& operator=(const SlabMemory&) = delete;

    void* Take();
    void GiveBack(void* place);

private:
    struct FreePlace
    {
        FreePlace* next;
    };

    std::size_t mValueSize;
    FreePlace* mFree = nullptr;
    char* mFresh = nullptr; ///< start of the unused part of the newest slab
    char* mEnd = nullptr;
};

} // namespace Platform
