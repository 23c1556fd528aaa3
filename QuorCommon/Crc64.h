#pragma once

#include <cstddef>
#include <cstdint>

/// The system's content hash: the bytes' 64-bit check value, continued from a seed. Hashing a range in
/// pieces, each with the previous result as its seed, gives the value of the whole range; nothing hashed
/// gives the seed.
std::uint64_t crc64(std::uint64_t seed, const void* bytes, std::size_t count);

inline std::uint64_t BMCRC64(const void* bytes, std::size_t count, std::uint64_t seed)
{
    return crc64(seed, bytes, count);
}
