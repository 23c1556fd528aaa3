#include "QuorCommon/Crc32.h"

#include <zlib.h>

std::uint32_t crc32(std::uint32_t seed, const void* bytes, std::size_t count)
{
    // zlib inverts both, and returns its initial value if there are no bytes.
    return count == 0 ? seed : ~std::uint32_t(crc32_z(~seed, static_cast<const Bytef*>(bytes), count));
}
