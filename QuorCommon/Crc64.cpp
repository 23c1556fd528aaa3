#include "QuorCommon/Crc64.h"

#include <QtEndian>

#include <array>

namespace {

using Table = std::array<std::uint64_t, 256>;

// Entry i of table 0 is the CRC of byte i. Entry i of table n is the CRC of byte i followed by n zero bytes.
// With eight tables, eight bytes are processed in one step.
constexpr std::array<Table, 8> MakeTables()
{
    constexpr std::uint64_t reflectedPolynomial = 0x95AC9329AC4BC9B5;
    std::array<Table, 8> tables{};
    for (std::uint64_t i = 0; i < 256; ++i) {
        std::uint64_t value = i;
        for (int bit = 0; bit < 8; ++bit)
            value = (value >> 1) ^ (value & 1 ? reflectedPolynomial : 0);
        tables[0][i] = value;
    }
    for (std::size_t n = 1; n < 8; ++n) {
        for (std::size_t i = 0; i < 256; ++i)
            tables[n][i] = tables[0][tables[n - 1][i] & 0xFF] ^ (tables[n - 1][i] >> 8);
    }
    return tables;
}

constexpr std::array<Table, 8> kTables = MakeTables();

} // namespace

std::uint64_t crc64(std::uint64_t seed, const void* bytes, std::size_t count)
{
    auto byte = static_cast<const std::uint8_t*>(bytes);
    std::uint64_t crc = seed;
    for (; count >= 8; count -= 8, byte += 8) {
        const std::uint64_t word = crc ^ qFromLittleEndian<quint64>(byte);
        crc = 0;
        for (int n = 0; n < 8; ++n)
            crc ^= kTables[7 - n][(word >> (8 * n)) & 0xFF];
    }
    for (; count > 0; --count, ++byte)
        crc = kTables[0][(crc ^ *byte) & 0xFF] ^ (crc >> 8);
    return crc;
}
