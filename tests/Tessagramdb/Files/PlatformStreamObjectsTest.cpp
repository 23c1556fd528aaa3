/*
 * Checks the bytes in which colours, fonts, dictionaries and print settings stand in a stream, and
 * what reading makes of them. Data goes from the Put methods into StreamData() and from there, or
 * from bytes written by hand, into the Get methods of a second stream, which must be called in the
 * order of writing. Both sides count objects as they pass, so a later reference can name one by
 * its number alone. The last test reads page formats from dictionaries, without a stream.
 */
#include "Tessagramdb/Files/TGSimpleStream.h"

#include "BMUtilities/PrintInfoDictionary.h"
#include "Platform/Color.h"
#include "Platform/PrintInfo.h"
#include "Platform/Text/Font.h"

#include <QDateTime>
#include <QVariant>

#include <gtest/gtest.h>

using Platform::Color;
using Platform::Font;
using Platform::PageFormat;
using Platform::PrintInfo;

namespace {

// Tag 01 for a new object, encoding 01, the length 7 of the class name, the name, 0001, then red
// 1, green 0, blue 0 and alpha 0.5 as big-endian doubles: 47 bytes in all.
const QByteArray kRed = QByteArray::fromHex("01 01 00000007") + "NSColor" +
                        QByteArray::fromHex("0001 3FF0000000000000 0000000000000000 0000000000000000"
                                            "3FE0000000000000");

} // namespace

TEST(PlatformStreamObjects, AreWrittenOnceUnderTheirName)
{
    TGSimpleStream out(TGStreamBase::kNoHeader);
    out.PutColor(Color(1, 0, 0, 0.5));
    out.PutColor(Color());
    out.PutColor(Color(1, 0, 0, 0.5));
    // The null colour is the single byte 00. The repeated red is tag 02 with number 0, as red was
    // the first object.
    EXPECT_EQ(out.StreamData().toHex(), (kRed + QByteArray::fromHex("00 02 00000000")).toHex());
}

TEST(PlatformStreamObjects, FontsAreWrittenInFullEachTimeAndCounted)
{
    const QByteArray font = QByteArray::fromHex("01 01 00000006") + "NSFont" +
                            QByteArray::fromHex("00000005") + "Times" +
                            QByteArray::fromHex("4028000000000000 00000000");
    TGSimpleStream out(TGStreamBase::kNoHeader);
    out.PutFont(Font(u"Times"_qs, 12));
    out.PutFont(Font(u"Times"_qs, 12));
    out.PutColor(Color(1, 0, 0, 0.5));
    out.PutColor(Color(1, 0, 0, 0.5));
    // The two equal fonts take numbers 0 and 1, so the first colour is number 2 and its repetition
    // names that.
    const QByteArray expected = font + font + kRed + QByteArray::fromHex("02 00000002");
    EXPECT_EQ(out.StreamData().toHex(), expected.toHex());

    TGSimpleStream in(font + QByteArray::fromHex("02 00000000"), TGStreamBase::kNoHeader);
    in.GetFont();
    EXPECT_EQ(in.GetFont(), Font(u"Times"_qs, 12)) << "a number in place of a font is read too";
}

TEST(PlatformStreamObjects, ComeBackAsTheyWere)
{
    const Font font(u"Nowhere-Installed"_qs, 10.25, Font::Bold | Font::Condensed);
    const QVariantMap dictionary = {{"a", 1},
                                    {"b", QVariantList{0.5, "text", true, QVariantMap{{"c", "d"}}}}};
    PrintInfo info;
    info.format.orientation = PageFormat::Orientation::ReverseLandscape;
    info.format.paperSize = {600, 900};
    info.format.scale = 0.5;
    info.settings.copies = 2;
    info.dictionary = {{"TilesFrom", "left"}};

    TGSimpleStream out(TGStreamBase::kNoHeader);
    for (int i = 0; i < 2; ++i) {
        out.PutFont(font);
        out.PutDictionary(dictionary);
        out.PutDictionary(QVariant());
        out.PutDictionary(QVariantMap{{"date", QDateTime::currentDateTime()}});
        out.PutPrintInfo(info);
        out.PutColor(Color(0.1, 0.2, 0.3));
    }

    TGSimpleStream in(out.StreamData(), TGStreamBase::kNoHeader);
    for (int i = 0; i < 2; ++i) {
        EXPECT_EQ(in.GetFont(), font);
        EXPECT_EQ(in.GetDictionary().toMap(), dictionary);
        EXPECT_FALSE(in.GetDictionary().isValid());
        EXPECT_FALSE(in.GetDictionary().isValid()) << "a date has no form in JSON";
        EXPECT_EQ(in.GetPrintInfo(), info);
        EXPECT_EQ(in.GetColor(), Color(0.1, 0.2, 0.3));
    }
    // Nothing left over shows that the Get calls took exactly the bytes of their Put calls, even
    // for the date, which is lost.
    EXPECT_TRUE(in.Good());
    EXPECT_EQ(in.BytesLeft(), 0);
}

TEST(PlatformStreamObjects, WhatCannotBeReadIsCountedAndTold)
{
    // Encoding 00 with a length of 2: AABB is passed over and gives a null colour, yet the object
    // still takes number 0. That makes red number 1, which the reference at the end relies on.
    const QByteArray archive = QByteArray::fromHex("01 00 00000002 AABB");
    TGSimpleStream afterArchive(archive + kRed + QByteArray::fromHex("02 00000001"), TGStreamBase::kNoHeader);
    EXPECT_TRUE(afterArchive.GetColor().IsNull());
    EXPECT_EQ(afterArchive.GetColor(), Color(1, 0, 0, 0.5));
    EXPECT_EQ(afterArchive.GetColor(), Color(1, 0, 0, 0.5));
    EXPECT_TRUE(afterArchive.Good());

    // The length 2 covers "{x", which is no JSON. As the length tells where the next object
    // starts, the colour behind it is still read, and the damage shows in HasLoss() but not in
    // Good().
    const QByteArray dictionary =
        QByteArray::fromHex("01 01 0000000C") + "NSDictionary" + QByteArray::fromHex("00000002");
    TGSimpleStream afterDamage(dictionary + "{x" + kRed, TGStreamBase::kNoHeader);
    EXPECT_FALSE(afterDamage.GetDictionary().isValid());
    EXPECT_EQ(afterDamage.GetColor(), Color(1, 0, 0, 0.5));
    EXPECT_TRUE(afterDamage.Good() && afterDamage.HasLoss());

    const QByteArray damaged[] = {
        dictionary + "{",                              // shorter than its length says
        QByteArray::fromHex("02 00000000"),            // a reference to nothing
        QByteArray::fromHex("01 07"),                  // an unknown encoding
        QByteArray::fromHex("01 01 00000003") + "Bad", // an unknown class
        kRed.left(20),                                 // ends too early
    };
    for (const QByteArray& data : damaged) {
        TGSimpleStream in(data, TGStreamBase::kNoHeader);
        in.GetColor();
        EXPECT_FALSE(in.Good()) << data.toHex().constData();
    }
}

TEST(PlatformStreamObjects, PaperThatCannotBeIsRefused)
{
    // Orientation 9 is unknown and becomes Portrait. The margins leave 600 - 300 - 200 = 100
    // across; a right margin of 300 leaves 0, and then the whole format falls back to the default,
    // not just the margin.
    const QVariantMap geometry = {{"version", 1}, {"width", 600}, {"height", 800}, {"orientation", 9},
                                  {"top", 10},    {"left", 300},  {"bottom", 10},  {"right", 200}};
    const auto read = [&](const QString& key, const QVariant& value) {
        // Inserting under a key that is there replaces its value, so a call differs from geometry
        // in one entry.
        QVariantMap changed = geometry;
        changed.insert(key, value);
        return PrintInfoFromDictionary({{"TessagramPrintPaperGeometry", changed}}).format;
    };
    EXPECT_EQ(read("height", 801).paperSize, QSizeF(600, 801));
    EXPECT_EQ(read("height", 801).orientation, PageFormat::Orientation::Portrait);
    EXPECT_EQ(read("right", 300), PageFormat()) << "no room between the margins";
    EXPECT_EQ(read("width", "wide"), PageFormat());

    const QVariantMap onlySize = {{"NSPrintPaperSize", QVariantMap{{"x", 900}, {"y", 600}}}};
    EXPECT_EQ(PrintInfoFromDictionary(onlySize).PaperSize(), QSizeF(900, 600));
}
