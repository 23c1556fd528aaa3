/*
 * Both CRC routines give the well-known check values for the digits 1 to 9, and passing one call's
 * result as the next seed continues the same checksum.
 */
#include "QuorCommon/Crc64.h"

#include "QuorCommon/Crc32.h"

#include <gtest/gtest.h>

TEST(Crc64, ContinuesFromItsSeed)
{
    const std::uint64_t catalogued = 0xE9C6D914C4B8D9CA;
    EXPECT_EQ(crc64(0, "123456789", 9), catalogued);
    EXPECT_EQ(BMCRC64("123456789", 9, 0), catalogued);
    EXPECT_EQ(crc64(crc64(0, "1234", 4), "56789", 5), catalogued);
    EXPECT_EQ(crc64(0x1234, nullptr, 0), 0x1234u);
}

TEST(Crc32, IsTheStandardOneWithoutItsInversions)
{
    EXPECT_EQ(~BMCRC32("56789", 5, crc32(~0u, "1234", 4)), 0xCBF43926);
    EXPECT_EQ(crc32(7, nullptr, 0), 7u);
}
