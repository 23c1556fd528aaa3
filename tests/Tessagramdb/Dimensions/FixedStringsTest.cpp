/*
 * Checks the search for \x02 tolerance marks and ^ number marks, whose positions count from one
 * and are returned through references.
 */
#include "Tessagramdb/Dimensions/FixedStrings.h"

#include <gtest/gtest.h>

TEST(FixedStrings, ToleranceMarkersAreCountedFromOne)
{
    using Found = std::tuple<bool, short, short>;
    const auto find = [](auto function, QString text) {
        short first = -1, second = -1;
        const bool found = function(text.replace(u'|', u'\x02'), first, second);
        return Found(found, first, second);
    };
    EXPECT_EQ(find(FindTolerance1, u"^5^|+1||-2|"_qs), Found(true, 4, 7));
    EXPECT_EQ(find(FindTolerance2, u"^5^|+1||-2|"_qs), Found(true, 8, 11));
    // Without a closing mark, the second position is one past the end: four characters give 5.
    EXPECT_EQ(find(FindTolerance1, u"a|bc"_qs), Found(false, 2, 5));
    EXPECT_EQ(find(FindTolerance1, {}), Found(false, 1, -1));
    EXPECT_EQ(find(FindTolerance2, u"|1|"_qs), Found(false, 4, 3));
}

TEST(FixedStrings, TheOldNumberMakesRoomForANewOne)
{
    QString text = u"2x^12.5^ mm"_qs;
    short position = -1;
    DeleteOldDim(text, position);
    EXPECT_EQ(text, u"2x^^ mm"_qs);
    // The second ^ is now the fourth character, where a new number can go in.
    EXPECT_EQ(position, 4);
    DeleteOldDim(text = u"a^b"_qs, position);
    EXPECT_EQ(text, u"a^b"_qs);
    EXPECT_EQ(position, 0);
}
