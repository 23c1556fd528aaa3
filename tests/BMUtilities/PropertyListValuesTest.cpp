/*
 * Checks the conversion of colours, numbers and bytes to property list values and back. Each
 * conversion back returns whether the value was complete. An incomplete colour is still written,
 * with zeros for what could not be read, whereas a failed number leaves its variable alone.
 */
#include "BMUtilities/PropertyListValues.h"

#include "Kitextras/RGBColor.h"
#include "Platform/Color.h"

#include <QDateTime>

#include <gtest/gtest.h>

using Platform::Color;

TEST(PropertyListValues, ColoursAreDictionariesOfTheirComponents)
{
    const QVariantMap red = {
        {"ColorKind", "RGB"}, {"alpha", 1.0}, {"red", 1.0}, {"green", 0.0}, {"blue", 0.0}};
    EXPECT_EQ(CreateCFType(Platform::Colors::Red), QVariant(red));
    // The components of this type run to 65535, which is stored as 1.0, so both types give the
    // same dictionary.
    EXPECT_EQ(CreateCFType(RGBColor{65535, 0, 0}), QVariant(red));

    struct
    {
        const char* name;
        QVariantMap stored;
        Color color;
        // The expected result. Reading stops at the first component that is missing: without
        // green, the blue of 1 is dropped too, and the colour becomes (1, 0, 0).
        bool complete;
    } const rows[] = {
        {"red", red, Platform::Colors::Red, true},
        {"gray", {{"ColorKind", "Gray"}, {"gray", 0.5}}, Color::Gray(0.5), true},
        {"cyan",
         {{"ColorKind", "CMYK"}, {"cyan", 1}, {"magenta", 0}, {"yellow", 0}, {"black", 0}, {"alpha", 0.5}},
         Color(0, 1, 1, 0.5),
         true},
        {"without green", {{"ColorKind", "RGB"}, {"red", 1}, {"blue", 1}}, Color(1, 0, 0), false},
        {"unknown kind", {{"ColorKind", "Lab"}}, Color(), false},
        {"nothing", {}, Color(), false},
    };
    for (const auto& row : rows) {
        Color color;
        EXPECT_EQ(CFTypeToValue(row.stored, color), row.complete) << row.name;
        EXPECT_EQ(color, row.color) << row.name;
    }

    RGBColor old = {1, 2, 3};
    EXPECT_FALSE(CFTypeToValue(QVariantMap{{"red", 1}, {"green", 0.5}}, old));
    // 0.5 * 65535 = 32767.5 is cut off, not rounded. The missing blue replaces the old 3 by 0.
    EXPECT_EQ(old, (RGBColor{65535, 32767, 0}));
}

TEST(PropertyListValues, WhatIsNoNumberLeavesTheValue)
{
    double value = 7;
    EXPECT_FALSE(CFTypeToValue(QDateTime::currentDateTime(), value));
    EXPECT_FALSE(CFTypeToValue({}, value));
    EXPECT_EQ(value, 7);
    EXPECT_TRUE(CFTypeToValue(u"2.5"_qs, value));
    EXPECT_EQ(value, 2.5);

    std::string bytes = "old";
    EXPECT_FALSE(CFTypeToValue(u"text"_qs, bytes));
    // The length is given because the text would otherwise end at the zero byte. All three bytes
    // must survive.
    EXPECT_TRUE(CFTypeToValue(CreateCFType(std::string("a\0b", 3)), bytes));
    EXPECT_EQ(bytes.size(), 3u);
}
