/*
 * Checks how attribute tables become property lists and how they are read again. Most values take
 * the path through Stored(): table, dictionary, text of a property list, dictionary, table.
 * TableOf() instead wraps one entry by hand, to try incomplete entries and the simpler keys that
 * people can write. The last test examines the tables that new drawings start with, whose order
 * and precision other code relies on.
 */
#include "Tessagramdb/Attributes/Tables/AttributeTablesFile.h"

#include "Kitextras/RGBColor.h"
#include "Platform/PropertyList.h"
#include "Tessagramdb/Attributes/TGAttributeStyle.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/TGLineEndType.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/TGPenRecord.h"
#include "Tessagramdb/Attributes/Tables/SharedResourceTable.h"
#include "Tessagramdb/Lists/TGObjectList.h"
#include "Tessagramdb/Object/TGObject.h"

#include <gmock/gmock.h>

#include <numbers>

namespace {

template <typename T>
using Table = SharedResourceTable<T>;

/// Converts the table to the text of a property list, and back.
template <typename T>
Table<T> Stored(const Table<T>& table)
{
    // The table is copied into a shared pointer because the conversion takes one. Going through
    // text, and not just through the dictionary, also shows that each value has a form that a
    // property list can hold.
    const QVariantMap dictionary = CreateDictionaryFromTable(std::make_shared<Table<T>>(table));
    const QByteArray text = Platform::PropertyList::Write(dictionary);
    EXPECT_FALSE(text.isEmpty());
    return *CreateTableFromDictionary<T>(Platform::PropertyList::Read(text));
}

QVariantMap TableOf(const QVariantMap& entry)
{
    return {{"TableEntries", QVariantList{entry}}};
}

} // namespace

TEST(AttributeTablesFile, TablesComeBackAsTheSameValues)
{
    // Each call builds a table of one type and compares it with its stored form, entry by entry
    // and in the same order.
    const auto check = []<typename T>(std::initializer_list<T> values) {
        Table<T> table;
        for (const T& value : values)
            table.emplace_back(value);
        EXPECT_EQ(Stored(table), table);
    };
    check({TGColor(Platform::Color(0.1, 0.2, 0.3, 0.4)), TGColor(Platform::Colors::White), TGColor()});
    check({TGPattern(TGGrayPattern()), TGPattern(TGWhitePattern())});
    check({TGPenRecord(0.25, EPenUnit::millimeters), TGPenRecord(2)});
    check({TGLineEndType({12, 4}, TGArrowType::ball, 5)});
    check({TGDashedLine(1, 2, {6, 3, 1, 3}), TGDashedLine()});
    // An empty list gives the compiler nothing to deduce T from, so the type is written out. An
    // empty table has to come back empty.
    check(std::initializer_list<TGColor>{});
}

TEST(AttributeTablesFile, ImagePatternsKeepTheirImage)
{
    QImage tile(2, 2, QImage::Format_ARGB32);
    tile.fill(Qt::green);
    TGPattern pattern;
    pattern.SetImage(tile);
    // Setting the image doesn't replace setting the type: the test does both before it expects an
    // image pattern back.
    pattern.SetPatternType(TGPattern::kImage);
    const Table<TGPattern> table = Stored(Table<TGPattern>{TGSharedResource<TGPattern>(pattern)});
    ASSERT_EQ(table.size(), 1u);
    EXPECT_EQ(table[0]->PatternType(), TGPattern::kImage);
    EXPECT_EQ(table[0]->GetImage().pixelColor(1, 1), QColor(Qt::green));
}

TEST(AttributeTablesFile, WhatIsMissingOrWrongLeavesTheDefault)
{
    // The entry has no lengths. What it does contain is still used, so the result is a centered
    // dash with offset 3 and an empty list of lengths.
    const auto dash = CreateTableFromDictionary<TGDashedLine>(TableOf({{"Offset", 3}, {"Centered", true}}));
    ASSERT_EQ(dash->size(), 1u);
    EXPECT_EQ(dash->front()->Hash(), TGDashedLine(1, 3, {}).Hash());

    // A list stands where a number is expected. The entry stays in the table with the default pen,
    // so that the positions of the entries after it wouldn't shift.
    const auto pen = CreateTableFromDictionary<TGPenRecord>(TableOf({{"PenSize", QVariantList()}}));
    ASSERT_EQ(pen->size(), 1u);
    EXPECT_EQ(pen->front()->Hash(), TGPenRecord().Hash());

    // Old tables contain pixel patterns, some of them without data.
    const auto pattern = CreateTableFromDictionary<TGPattern>(TableOf({{"PatternType", 1}}));
    ASSERT_EQ(pattern->size(), 1u);
    EXPECT_EQ(pattern->front(), kBlackPat());

    // Without any table the result is an empty table and not a null pointer, so callers can use it
    // without a test.
    EXPECT_TRUE(CreateTableFromDictionary<TGColor>(QVariant())->empty());
}

TEST(AttributeTablesFile, HatchesKeepTheirLinesAndTellTheirTypeByThem)
{
    Table<TGHatchRecord> table;
    // The hatch type isn't set here. After reading, it follows from the bounds of the lines: 0.05
    // × 10 is too narrow for a cell that repeats, which gives a hatch of lines, while 10 × 10
    // gives a vector hatch.
    for (const double width : {0.05, 10.0}) {
        TGObject line(TGObjectType::line), group(TGObjectType::grp);
        line.SetLinePts({0, 0}, {width, 10});
        group.GroupList().Append(nullptr, line);
        TGHatchRecord hatch(group);
        hatch.SetHatchAngle(0.5);
        hatch.SetHatchHasColor(true);
        hatch.SetHatchColor(kRedColor());
        table.emplace_back(hatch);
    }
    table = Stored(table);
    ASSERT_EQ(table.size(), 2u);
    EXPECT_EQ(table[0]->HatchType(), TGHatchType::hatch);
    EXPECT_EQ(table[1]->HatchType(), TGHatchType::vector);
    EXPECT_EQ(table[1]->HatchObject().Bounds(), TGRect(0, 0, 10, 10));
    EXPECT_EQ(table[1]->HatchAngle(), 0.5);
    EXPECT_TRUE(table[1]->HatchHasColor());
    EXPECT_EQ(table[1]->HatchColor(), kRedColor());
}

TEST(AttributeTablesFile, HatchesAndStylesCanBeWrittenByHand)
{
    const auto text = [](const char* entry) {
        return Platform::PropertyList::Read(QByteArray("<plist><dict>") + entry + "</dict></plist>").toMap();
    };
    // One line family at 45 degrees with a distance of 10 is enough for a hatch. The line made
    // from it is 10 long, and its angle is -π/4 because y grows downwards.
    const QVariantMap lines = text("<key>Lines</key><array><dict><key>Angle</key><real>45</real>"
                                   "<key>Distance</key><real>10</real></dict></array>");
    // Hatch lines stay lines when the program saves them, although they form an area that could be repeated.
    const auto hatches = Stored(*CreateTableFromDictionary<TGHatchRecord>(TableOf(lines)));
    ASSERT_EQ(hatches.size(), 1u);
    EXPECT_EQ(hatches[0]->HatchType(), TGHatchType::hatch);
    const TGLine line = hatches[0]->HatchObject().GroupList()[0].Line();
    EXPECT_NEAR(line.Length(), 10, 1e-9);
    EXPECT_NEAR(line.Angle(), -std::numbers::pi / 4, 1e-9); // rising

    // The first path reaches x = 12 and y = 6, the second y = 8. Together they cover 0, 0 to 12,
    // 8, and that is an area that can repeat.
    const QVariantMap paths =
        text("<key>Paths</key><array><string>0,0 12,0 12,6</string><string>3,8 4,8</string></array>");
    const auto patterns = CreateTableFromDictionary<TGHatchRecord>(TableOf(paths));
    EXPECT_EQ(patterns->front()->HatchType(), TGHatchType::vector);
    EXPECT_EQ(patterns->front()->HatchObject().Bounds(), TGRect(0, 0, 12, 8));

    // A style written by hand switches on just what it mentions. PenSize turns on the line weight
    // and Segments the dash, while colors and hatch stay off and leave objects as they are.
    const QVariantMap entry = text("<key>Name</key><string>Edge</string><key>PenSize</key><real>2</real>"
                                   "<key>Segments</key><array><real>9</real><real>3</real></array>");
    const auto styles = Stored(*CreateTableFromDictionary<TGAttributeStyle>(TableOf(entry)));
    ASSERT_EQ(styles.size(), 1u);
    EXPECT_EQ(styles[0]->Name(), "Edge");
    EXPECT_EQ(styles[0]->Attributes()->PenSize(), 2);
    EXPECT_EQ(styles[0]->Attributes()->Dash(), TGSharedResource<TGDashedLine>(TGDashedLine(0, 0, {9, 3})));
    EXPECT_TRUE(styles[0]->LineWtOn() && styles[0]->DashesOn());
    EXPECT_FALSE(styles[0]->PenColorOn() || styles[0]->FillColorOn() || styles[0]->HatchesOn());
}

TEST(AttributeTablesFile, ADamagedStyleIsLeftOut)
{
    TGAttributeStyle style;
    style.SetName("Wall");
    // The parentheses matter: they make a table of one entry, a copy of the given style.
    QVariantMap dictionary = CreateDictionaryFromTable(
        std::make_shared<Table<TGAttributeStyle>>(1, TGSharedResource<TGAttributeStyle>(style)));
    QVariantList entries = dictionary.take("TableEntries").toList();
    // Both bad entries come before the good one, so the reader has to go on after a failure. The
    // empty entry has no style data, the other has data that can't be read.
    entries.prepend(QVariantMap{{"CAttrStyleData", QByteArray("noise and nothing else")}});
    entries.prepend(QVariantMap());
    const auto table = CreateTableFromDictionary<TGAttributeStyle>(QVariantMap{{"TableEntries", entries}});
    ASSERT_EQ(table->size(), 1u);
    EXPECT_EQ(table->front()->Name(), "Wall");
    EXPECT_EQ(table->front()->Hash(), style.Hash());
}

TEST(AttributeTablesFile, NewDrawingsHaveSomethingToChooseFrom)
{
    // The tables are stored in the same form as in a file, so each has to be converted by its key
    // before it can be examined.
    const QVariantMap& tables = DefaultAttributeTables();
    const auto colors = CreateTableFromDictionary<TGColor>(tables.value(kColorTableKey));
    const auto dashes = CreateTableFromDictionary<TGDashedLine>(tables.value(kDashTableKey));
    const auto hatches = CreateTableFromDictionary<TGHatchRecord>(tables.value(kHatchTableKey));
    const auto patterns = CreateTableFromDictionary<TGPattern>(tables.value(kPatternTableKey));
    const auto pens = CreateTableFromDictionary<TGPenRecord>(tables.value(kPenTableKey));
    const auto arrows = CreateTableFromDictionary<TGLineEndType>(tables.value(kArrowTableKey));

    EXPECT_TRUE(colors->FindByHashID(kBlackColor()));
    EXPECT_TRUE(colors->FindByHashID(kWhiteColor()));
    // Menus show the first two patterns and the first hatch as none.
    EXPECT_EQ(patterns->at(2), kBlackPat());
    EXPECT_TRUE(hatches->at(0)->HatchObject().GroupList().empty());
    // The first hatch is empty and therefore exempt. Any other needs a cell with a width and a
    // height to repeat, unless it consists of hatch lines, which need no cell.
    for (const TGSharedResource<TGHatchRecord>& hatch : *hatches) {
        const TGRect cell = hatch->HatchObject().Bounds();
        EXPECT_TRUE(hatch == hatches->front() || (cell.Width() > 0 && cell.Height() > 0) ||
                    hatch->HatchType() == TGHatchType::hatch);
    }
    EXPECT_TRUE(pens->FindByHashID(TGSharedResource<TGPenRecord>(TGPenRecord())));
    EXPECT_FALSE(arrows->empty());

    // Drawings store colors with 16 bits, and no shorter dashes than these.
    for (const TGSharedResource<TGColor>& color : *colors)
        EXPECT_EQ(TGColor(RGBColor(*color)).Hash(), color->Hash());
    ASSERT_FALSE(dashes->empty());
    for (const TGSharedResource<TGDashedLine>& dash : *dashes) {
        // LastIndex() is itself a valid index, hence the <=. Lengths at even indexes must be at
        // least 2, those at odd indexes at least 1.
        for (unsigned short i = 0; i <= dash->LastIndex(); ++i)
            EXPECT_GE(dash->Dash(i), i % 2 ? 1 : 2);
    }
}
