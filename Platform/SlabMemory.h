#pragma once

#include <cstddef>

namespace Platform {

/// Memory for millions of values of one size. Thousands of them lie together in a slab, which the system
/// hands out at once instead of page by page. What is given back serves the next values. For the main thread.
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
    char* mFresh = nullptr; ///< from here to the end of the newest slab nothing was taken yet
    char* mEnd = nullptr;
};

} // namespace Platform
