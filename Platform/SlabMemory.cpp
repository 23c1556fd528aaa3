/*
 * Hands out places of one fixed size: first those that were given back, then the unused rest of
 * the newest slab, and only then a new slab.
 */
#include "Platform/SlabMemory.h"

#include "Platform/Memory.h"

#include <cstdlib>
#include <new>
#include <utility>

namespace {

constexpr std::size_t kSlabSize = std::size_t(2) << 20; // the size of a large memory page

#ifdef TESSAGRAM_SANITIZE
constexpr bool kIsWatched = true; // sanitizers only track memory from the heap
#else
constexpr bool kIsWatched = false;
#endif

char* NewSlab()
{
    void* const slab = std::aligned_alloc(kSlabSize, kSlabSize);
    if (!slab)
        throw std::bad_alloc();
    Platform::UseLargePages(slab, kSlabSize);
    return static_cast<char*>(slab);
}

} // namespace

void* Platform::SlabMemory::Take()
{
    if (kIsWatched)
        return ::operator new(mValueSize);
    if (mFree)
        return std::exchange(mFree, mFree->next);
    // Both pointers start as null, so the first call gets a slab too. With values of 48 bytes, the
    // last 32 bytes of a slab stay unused.
    if (std::size_t(mEnd - mFresh) < mValueSize) {
        mFresh = NewSlab();
        mEnd = mFresh + kSlabSize;
    }
    return std::exchange(mFresh, mFresh + mValueSize);
}

void Platform::SlabMemory::GiveBack(void* place)
{
    if (kIsWatched)
        return ::operator delete(place);
    // The link is stored in the returned place itself, so values must be at least as large as a
    // pointer.
    mFree = new (place) FreePlace{mFree};
}
