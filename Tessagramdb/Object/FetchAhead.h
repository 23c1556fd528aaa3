#pragma once

#include "Tessagramdb/Object/TGObject.h"

#include <cstddef>

/// Prefetches an object that a loop over objects will reach soon. `place` is the loop's current index. In a
/// large drawing the objects are far apart in memory, and waiting for each takes longer than processing it.
template <typename Objects>
void FetchAhead(const Objects& objects, std::size_t place)
{
    constexpr std::size_t kWhile = 16, kCacheLine = 64;
    if (place + kWhile >= std::size_t(objects.size()))
        return;
    const TGObject* const object = objects[place + kWhile];
    for (std::size_t at = 0; at < sizeof *object; at += kCacheLine)
        __builtin_prefetch(reinterpret_cast<const char*>(object) + at);
}
