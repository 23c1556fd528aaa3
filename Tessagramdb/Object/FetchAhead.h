#pragma once

#include "Tessagramdb/Object/TGObject.h"

#include <cstddef>

/// In a large drawing the objects lie far apart in memory, and to wait for each takes longer than what is
/// done with it. So a walk that is at a place has the one that it will want in a while fetched already.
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
