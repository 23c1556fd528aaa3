/*
 * Checks how attribute records compare, share their parts, travel through streams and look
 * themselves up in tables. The round trips all go through Streamed, which writes and reads with
 * the same version because the layout depends on it; two further tests fix exact bytes, one for
 * writing and one for reading. Parts such as colors and arrows are wrapped by Shared, and equal
 * values wrapped in separate calls have to count as equal, on which the comparisons rely.
 */
#include "Tessagramdb/Attributes/TGAttributeRec.h"

#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Attributes/TGGradient.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/TGLineEndType.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/TGPenRecord.h"
#include "Tessagramdb/Attributes/TGShadow.h"
#include "Tessagramdb/Attributes/Tables/SharedResourceTable.h"
#include "Tessagramdb/Files/TGSimpleStream.h"

#include <gmock/gmock.h>

namespace {

template <typename T>
TGSharedResource<T> Shared(const T& value)
{
    return TGSharedResource<T>(value);
}

/// A record in which every field that a stream contains differs from its default.
TGAttributeRec Everything()
{
    // A field left at its default would survive a round trip even if it were never written, so
    // each one set here is what lets the stream test notice a loss.
    TGAttributeRec record;
    record.SetPenAlpha(0.5);
    record.SetFillAlpha(0.25);
    record.SetPenSize(3);
    record.SetEndCaps(TGLineCap::square);
    record.SetLineJoin(TGLineJoin::bevel);
    record.SetPenColor(kRedColor());
    record.SetFillColor(kGreenColor());
    record.SetOverPrintColor(kYellowColor());
    record.SetPenPattern(kBlackPat());
    record.SetFillPattern(kGrayPat());
    record.SetArrow1(Shared(TGLineEndType({9, 3}, TGArrowType::arrow, 1)));
    record.SetArrow2(Shared(TGLineEndType({3, 0}, TGArrowType::ball, 0)));
    record.SetArrowAtEnd(true);
    record.SetDash(Shared(TGDashedLine(0, 0, {6, 3})));
    record.SetShadow(Shared(TGShadow()));
    return record;
}

// Writes the record and reads it back into a fresh one. Without a header the stream cannot tell
// its version, so both sides have to be set to the same number before they are used.
TGAttributeRec Streamed(const TGAttributeRec& record, qint64 version)
{
    TGSimpleStream out(TGStreamBase::kNoHeader);
    out.SetStreamVersion(version);
    record.Put(out);
    TGSimpleStream in(out.StreamData(), TGStreamBase::kNoHeader);
    in.SetStreamVersion(version);
    TGAttributeRec result;
    result.Get(in);
    EXPECT_TRUE(in.Good());
    // Bytes left over would mean that the reader skipped a field that was written, even if the
    // records happened to be equal.
    EXPECT_EQ(in.BytesLeft(), 0);
    return result;
}

} // namespace

TEST(AttributeRec, ObjectsThatLookAlikeShareOneRecord)
{
    TGAttributeRec a, b;
    // The same gray is built twice, once for each record, so equality has to come from the value
    // and not from one shared object.
    a.SetPenColor(Shared(TGColor(Platform::Color::Gray(0.3))));
    EXPECT_NE(a, b);
    b.SetPenColor(Shared(TGColor(Platform::Color::Gray(0.3))));
    EXPECT_EQ(a, b);
    EXPECT_EQ(Shared(a), Shared(b));
    b.SetArrowAtStart(true);
    EXPECT_NE(Shared(a), Shared(b));
}

TEST(AttributeRec, StreamsKeepAllButTheOverprint)
{
    const TGAttributeRec record = Everything();
    for (const qint64 version : {94, 69, 27})
        EXPECT_EQ(Streamed(record, version), record) << version;
    TGAttributeRec flat = record;
    // Version 19 does not keep the shadow, so the expected record is the same one without it.
    flat.SetShadow(nullptr);
    EXPECT_EQ(Streamed(record, 19), flat);

    // The gradient is added to a copy, so the round trips above run without one.
    TGAttributeRec graded = record;
    graded.SetGradient(Shared(TGGradient()));
    EXPECT_EQ(Streamed(graded, 94), graded);

    TGAttributeRec printed = record;
    // The overprint value is not expected to come back: the result must equal the record that
    // never had it.
    printed.SetOverPrint(0.5);
    EXPECT_EQ(Streamed(printed, 94), record);
}

// A line of a new drawing, as its file contains it.
TEST(AttributeRec, ALineHasItsFormInAFile)
{
    TGAttributeRec record;
    record.SetFillColor(kBlackColor());
    record.SetPenPattern(kBlackPat());

    TGSimpleStream stream(TGStreamBase::kNoHeader);
    stream.SetStreamVersion(94);
    // Pattern and color go into the stream ahead of the record, so they are already there when it
    // is written. Only the bytes from start on are compared, which leaves these two out.
    PutRCP(stream, kBlackPat());
    PutRCP(stream, kBlackColor());
    const qint64 start = stream.CurPos();
    PutRCP(stream, Shared(record));
    EXPECT_EQ(stream.StreamData().mid(start).toHex(),
              QByteArray::fromHex("0401 61747472 3F800000 3F800000 0000 0000"
                                  "0401 434D436F 01 00000001 FFFF FFFF FFFF"
                                  "05 00000001 05 00000001 3F800000 0000"
                                  "05 00000000 03 03 03 03 03 03 03 01 03 03")
                  .toHex());
}

TEST(AttributeRec, OldDrawingsHaveFewerFields)
{
    // Plain color values, round caps, and no patterns, arrows, dash or hatch.
    const QByteArray version18 =
        QByteArray::fromHex("3F000000 40000000 0001 0000 FFFF FFFF FFFF FFFF 0000 0000"
                            "0000 0000 0000 3F800000 0002 03 03 03 03 03 03");
    TGSimpleStream stream(version18, TGStreamBase::kNoHeader);
    // Must come before Get, because there is no header from which the stream could learn the
    // version.
    stream.SetStreamVersion(18);
    TGAttributeRec record;
    record.Get(stream);
    EXPECT_TRUE(stream.Good());
    EXPECT_EQ(stream.BytesLeft(), 0);

    // Names only the values that the old bytes set. Everything else has to be as in a new record,
    // so a field missing from the old layout must not be left with a stray value.
    TGAttributeRec expected;
    expected.SetPenAlpha(0.5);
    expected.SetPenSize(2);
    expected.SetLineJoin(TGLineJoin::round);
    expected.SetPenColor(kRedColor());
    expected.SetFillColor(kBlackColor());
    expected.SetArrowAtEnd(true);
    EXPECT_EQ(record, expected);
}

TEST(AttributeRec, TheHatchOfOneObjectCanBeMovedAlone)
{
    TGAttributeRec record;
    // Without a hatch there is nothing to move, and the call must not create one.
    record.SetHatchOrigin(4);
    EXPECT_EQ(record.Hatch(), nullptr);

    const TGSharedResource<TGHatchRecord> hatch = Shared(TGHatchRecord());
    record.SetHatch(hatch);
    // The record has to give itself a changed copy of the hatch. Writing into the shared one would
    // move the hatch of every other object that uses it, so the original must still have its
    // origin at 0.
    record.SetHatchOrigin(4);
    EXPECT_EQ(record.HatchOrigin(), 4);
    EXPECT_EQ(hatch->HatchOrigin(), 0);
}

TEST(AttributeRec, DictionariesNameOnlyTheValuesThatAreThere)
{
    const QVariantMap none = TGAttributeRec::NullAttributes();
    EXPECT_EQ(none.keys(), QStringList({"endCaps", "fillAlpha", "flags", "lineJoin", "overPrint",
                                        "overPrintColorID", "penAlpha", "penSize"}));
    // With no value at all, the number -1 stands in for the line cap.
    EXPECT_EQ(none.value("endCaps").toInt(), -1);
    // Everything() is called twice, so the two arrows are separate objects. Their keys agree only
    // because a key depends on the content.
    EXPECT_EQ(QVariantMap(Everything()).value("arrow1ID").toString(), Everything().Arrow1()->HashKey());
}

TEST(AttributeRec, FindsItsPenInATable)
{
    const auto table = std::make_shared<SharedResourceTable<TGPenRecord>>();
    for (const double size : {0.5, 1.0, 2.0})
        table->push_back(Shared(TGPenRecord(size)));
    TGAttributeRec record;
    // A new record has a width of 1, which is the second pen in the table.
    EXPECT_EQ(record.PenIndex(table), 1u);
    record.SetPenSize(7);
    // A width that is not in the table gives 0 as well, so the index alone does not tell a missing
    // pen from the first one.
    EXPECT_EQ(record.PenIndex(table), 0u);
}
