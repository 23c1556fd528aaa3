/*
 * Checks a store of byte arrays, each found by a tag and a number, and its flat form. Flatten and
 * Unflatten must agree on every byte, and data that does not fit together must leave the target as
 * it was. The code -5751 stands both for an item that is not there and for data that cannot be
 * read.
 */
#include "Tessagramdb/Files/TGCollection.h"

#include "BMUtilities/FourCharCode.h"

#include <gtest/gtest.h>

namespace {

constexpr unsigned kABCD = FourCharCode("ABCD");
constexpr unsigned kTest = FourCharCode("TEST");
constexpr unsigned kZZZZ = FourCharCode("ZZZZ");

TGCollection Example()
{
    TGCollection collection;
    collection.AddItem(kABCD, 7, QByteArray("\1\2\3"));
    collection.AddItem(kTest, -1, QByteArray("four"));
    collection.AddItem(kZZZZ, 1, QByteArray(""));
    return collection;
}

} // namespace

TEST(Collection, ItemsAreOrderedByNumberThenTag)
{
    TGCollection collection;
    for (const auto& [tag, id] : {std::pair{kTest, 1}, {kABCD, -1}, {kABCD, 2}, {kZZZZ, 1}})
        collection.AddItem(tag, id, QByteArray("x"));
    std::vector<std::pair<unsigned, int>> order;
    for (unsigned i = 0; i < collection.CountItems(); ++i) {
        // The references point into the new entry, so the call below fills the list directly.
        auto& [tag, id] = order.emplace_back();
        collection.GetIndexedItemInfo(i, &tag, &id, nullptr, nullptr);
    }
    // Numbers compare as unsigned, which puts -1 after 2. Among equal numbers the tag decides, so
    // TEST comes before ZZZZ.
    const std::vector<std::pair<unsigned, int>> expected{{kTest, 1}, {kZZZZ, 1}, {kABCD, 2}, {kABCD, -1}};
    EXPECT_EQ(order, expected);
}

TEST(Collection, ReplacingAndRemovingLeaveTheOtherItemsWhole)
{
    TGCollection collection = Example();
    collection.AddItem(kABCD, 7, QByteArray("much longer than before"));
    collection.AddItem(kTest, -1, QByteArray("4444"));
    EXPECT_EQ(collection.CountItems(), 3u);
    EXPECT_EQ(collection.GetItem(kABCD, 7), "much longer than before");
    EXPECT_EQ(collection.RemoveItem(kABCD, 7), 0);
    EXPECT_EQ(collection.RemoveItem(kABCD, 7), -5751);
    // A null array means that there is no such item. An item without bytes is empty but not null,
    // as the checks of kZZZZ show.
    EXPECT_TRUE(collection.GetItem(kABCD, 7).isNull());
    EXPECT_EQ(collection.GetItem(kTest, -1), "4444");
    EXPECT_EQ(collection.GetItem(kZZZZ, 1), "");
    EXPECT_FALSE(collection.GetItem(kZZZZ, 1).isNull());
    EXPECT_TRUE(collection.TagExists(kZZZZ));
    EXPECT_FALSE(collection.TagExists(kABCD));
}

TEST(Collection, AnIndexedItemFillsNoMoreThanItsBuffer)
{
    TGCollection collection;
    collection.AddItem(kTest, 1, QByteArray("0123456789"));
    char buffer[] = "------";
    // On the way in, size is the room in the buffer, and on the way out the full length of the
    // item. Four bytes are copied without a terminator, yet the caller learns that there are 10.
    unsigned size = 4;
    EXPECT_EQ(TGGetIndexedCollectionItem(&collection, 0, &size, buffer), 0);
    EXPECT_STREQ(buffer, "0123--");
    EXPECT_EQ(size, 10u);
    EXPECT_EQ(TGGetIndexedCollectionItem(&collection, -1, &size, buffer), -5751);
}

TEST(Collection, HasOneFlatForm)
{
    EXPECT_EQ(TGCollection().Flatten().toHex(' '), "00 01 00 00 40 00 00 00 00 00 00 00 00 00 00 00");
    TGCollection collection;
    collection.AddItem(kABCD, 7, QByteArray("\1\2\3"));
    // The 12 bytes of the header end with the number of items. Each item has 16 bytes with tag,
    // number and, at the end, its place, counted from the start of the data part. That part starts
    // with its size, 8 here: 4 for the item's length, 3 for its bytes and 1 to fill up to a
    // multiple of four.
    EXPECT_EQ(collection.Flatten().toHex(' '), "00 01 00 00 40 00 00 00 00 00 00 01 "
                                               "41 42 43 44 00 00 00 07 00 00 00 00 00 00 00 04 "
                                               "00 00 00 08 00 00 00 03 01 02 03 00");

    TGCollection copy;
    EXPECT_EQ(copy.Unflatten(Example().Flatten()), 0);
    EXPECT_EQ(copy, Example());
    EXPECT_NE(copy, collection);
}

TEST(Collection, LargeItemsComeBack)
{
    TGCollection collection, copy;
    collection.AddItem(kTest, 1, QByteArray(11'000'000, 'x'));
    EXPECT_EQ(copy.Unflatten(collection.Flatten()), 0);
    EXPECT_EQ(copy, collection);

    collection.AddItem(kTest, 2, QByteArray(100'000'001, 'x'));
    // Too much data gives a null array, not a part of the items.
    EXPECT_TRUE(collection.Flatten().isNull());
}

TEST(Collection, DamagedDataChangesNothing)
{
    const QByteArray flat = Example().Flatten();
    TGCollection collection;
    collection.AddItem(kTest, 1, QByteArray("kept"));
    const TGCollection before = collection;

    for (qsizetype size = 0; size < flat.size(); ++size)
        EXPECT_EQ(collection.Unflatten(flat.first(size)), -5751) << size;

    // The data part follows the header and three entries, at byte 60. The places below are the
    // highest bytes of the item count, the data size and the first item's length, so each becomes
    // huge or negative.
    const qsizetype dataSize = 12 + 3 * 16;
    for (const qsizetype place : {qsizetype(8), dataSize, dataSize + 4}) { // each a number of items or bytes
        for (const char byte : {'\x7F', '\xFF'}) {
            QByteArray damaged = flat;
            damaged[place] = byte;
            EXPECT_EQ(collection.Unflatten(damaged), -5751) << place;
        }
    }
    QByteArray longer = flat + '\0';
    // The size is raised with the added byte, so the total is right and only the surplus byte
    // after the last item is wrong.
    ++longer[dataSize + 3];
    EXPECT_EQ(collection.Unflatten(longer), -5751);
    EXPECT_EQ(collection, before);
}

TEST(Collection, DescribesItsBytes)
{
    TGCollection collection;
    collection.AddItem(kABCD, 7, QByteArray("\1\x80"));
    // The number 7 runs straight into the tag in hexadecimal, 41424344. Bytes are printed as
    // signed values, so 80 appears extended to ffffff80.
    EXPECT_EQ(collection.Description(), "(Collection) c = \n  'ABCD'(7) 741424344\n    1 ffffff80 \n\n");
}
