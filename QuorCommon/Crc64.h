#pragma once

#include <cstddef>
#include <cstdint>

/// The 64-bit CRC with which the program hashes content, continued from a seed. To hash a range in pieces,
/// pass each result as the seed for the next piece. Without any bytes, returns the seed.
std::uint64_t crc64(std::uint64_t seed, const void* bytes, std::size_t count);

inline std::uint64_t BMCRC64(const void* bytes, std::size_t count, std::uint64_t seed)
{
    return crc64(seed, bytes, count);
}
