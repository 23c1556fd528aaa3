// Nothing in the program calls this.

#pragma once

#include <cstddef>
#include <cstdint>

/// The standard CRC-32, continued from a seed. Like crc64, it inverts neither the seed nor the result.
std::uint32_t crc32(std::uint32_t seed, const void* bytes, std::size_t count);

inline std::uint32_t BMCRC32(const void* bytes, std::size_t count, std::uint32_t seed)
{
    return crc32(seed, bytes, count);
}
