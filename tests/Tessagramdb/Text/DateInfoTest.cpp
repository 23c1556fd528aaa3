/*
 * Checks that the date settings kept in a text object survive storing and reading, and that an
 * older binary form is still understood. Settings gathers what GetDateInfo returns, and Holding
 * builds an object with raw bytes as its date item.
 */
#include "Tessagramdb/Text/DateInfo.h"

#include "BMUtilities/FourCharCode.h"
#include "Tessagramdb/Attributes/TGTextStyleRecord.h"
#include "Tessagramdb/Object/TGObject.h"

#include <gtest/gtest.h>

namespace {

struct Settings
{
    bool ReadFrom(const TGObject& object) { return GetDateInfo(object, style, setting, flag); }

    TGTextStyleRecord style;
    signed char setting = 0;
    bool flag = false;
};

TGObject Holding(const QByteArray& item)
{
    TGObject object(TGObjectType::kAdvText);
    // Stores the bytes directly, without SetDateInfo, which is how old or damaged data can be
    // presented to the reader.
    object.SetCollectionData(FourCharCode("*Tgm"), int(FourCharCode("DATE")), unsigned(item.size()),
                             item.data());
    return object;
}

} // namespace

TEST(DateInfo, ComesBackAsItWasLastStored)
{
    TGObject object(TGObjectType::kAdvText);
    Settings read;
    EXPECT_FALSE(read.ReadFrom(object));
    TGTextStyleRecord style;
    SetDateInfo(style, 1, false, object);
    style.SetFontSize(31);
    // The second call replaces the first entry, so only its values may come back.
    SetDateInfo(style, -2, true, object);
    ASSERT_TRUE(read.ReadFrom(object));
    EXPECT_EQ(read.style.FontSize(), 31);
    EXPECT_EQ(read.setting, -2);
    EXPECT_TRUE(read.flag);
}

TEST(DateInfo, TheOldFormIsReadUnlessItIsCutShort)
{
    const QByteArray old = QByteArray::fromHex("00000001 0015 0000 4032000000000000 01 0000 0000 03 01");
    Settings read;
    // With the last byte missing, reading fails and the setting keeps its initial 0.
    EXPECT_FALSE(read.ReadFrom(Holding(old.chopped(1))));
    EXPECT_EQ(read.setting, 0);
    ASSERT_TRUE(read.ReadFrom(Holding(old)));
    EXPECT_EQ(read.style.FontSize(), 18);
    EXPECT_EQ(read.style.FontTraits(), 2u);
    EXPECT_EQ(read.setting, 3);
    EXPECT_TRUE(read.flag);
}
