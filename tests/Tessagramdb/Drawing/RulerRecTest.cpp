/*
 * Writes rulers in several stream versions and reads them back, then reads units from hand-made
 * records. A ruler works on a unit record that it is given by pointer, so reading into the ruler
 * changes that record, and many checks look there. The hand-made record is laid out in one byte
 * order and turned into the other field by field.
 */
#include "Tessagramdb/Drawing/RulerRec.h"

#include "BMUtilities/FourCharCode.h"
#include "BMUtilities/TGUnitRecord.h"
#include "Tessagramdb/Files/TGCollection.h"
#include "Tessagramdb/RecordStreams.h"

#include <numbers>

namespace {

TGUnitRecord Metres()
{
    TGUnitRecord units(kMetres, 3);
    units.SetZeroPt({10, 20});
    units.SetScale(50);
    units.SetAngleUnits(kAzimuth);
    units.SetAngleAccuracy(2);
    units.SetReferenceAngle(std::numbers::pi);
    return units;
}

TEST(RulerRec, BringsTheUnitsOfTheDrawingAlong)
{
    struct Case
    {
        qint64 version;
        qsizetype size;
    };
    // Older versions take fewer bytes, and 45 is just below the first one that brings the grid
    // size back.
    for (const auto& [version, size] : {Case{94, 166}, {69, 154}, {45, 122}}) {
        TGUnitRecord units = Metres();
        RulerRec ruler(&units);
        units.SetZeroPt({10, 20});
        ruler.SetGridOn(false);
        const QByteArray bytes = Written(ruler, version);
        EXPECT_EQ(bytes.size(), size);

        TGUnitRecord read(kFeetAndInches, 5);
        RulerRec again(&read);
        Read(again, bytes, version);
        EXPECT_FALSE(again.GridOn());
        EXPECT_TRUE(again.RulerOn());
        EXPECT_EQ(again.StoredScale(), 50);
        EXPECT_EQ(read.Units(), kMetres);
        EXPECT_EQ(read.Accuracy(), 3);
        EXPECT_EQ(read.ZeroPt(), TGPoint(10, 20));
        EXPECT_EQ(read.AngleUnits(), kAzimuth);
        EXPECT_DOUBLE_EQ(read.ReferenceAngle(), std::numbers::pi);
        // Below version 46 the grid size does not come back, so the record must have another one
        // than was written.
        EXPECT_EQ(read.GridSize() == units.GridSize(), version >= 46);
    }
}

TEST(RulerRec, TakesTheUnitsOfOldDrawingsInEitherByteOrder)
{
    TGSimpleStream record(TGStreamBase::kNoHeader);
    record.PutSInt64(0x0001000000000000);
    for (const double value : {1, 2, 3, 4}) // zero point and grid
        record.PutDouble(value);
    record.PutSInt64(0x0100000000000000); // snaps, hides the units
    record.PutDouble(100);
    for (const int code : {int(kMetres), 2, 3, int(kHectares), 1, int(kGrads), 4, 0})
        record.PutSInt32(code);
    record.PutDouble(0.5);
    const QByteArray big = record.StreamData();
    QByteArray little = big;
    // These are the widths of the fields in the order written above, 96 bytes in sum. The first
    // eight bytes are a 2-byte number and 6 more; the flags are single bytes, which reversing
    // leaves as they are.
    for (int at = 0; const int width : {2, 6, 8, 8, 8, 8, 1, 1, 6, 8, 4, 4, 4, 4, 4, 4, 4, 4, 8}) {
        std::reverse(little.begin() + at, little.begin() + at + width);
        at += width;
    }

    // The first item is the number 2 in the byte order of the record. Four bytes that are 2 in
    // neither order leave the units untouched.
    const QByteArray bigTwo = QByteArray::fromHex("00000002"), littleTwo = QByteArray::fromHex("02000000");
    for (const auto& [version, bytes, valid] :
         {std::tuple(bigTwo, big, true), {littleTwo, little, true}, {QByteArray("none"), big, false}}) {
        TGCollection collection;
        collection.AddItem(FourCharCode("UNT5"), 0, version);
        collection.AddItem(FourCharCode("UNT5"), 1, bytes);
        TGUnitRecord units(kInches, 5);
        const TGUnitRecord before = units;
        // The temporary ruler writes through to units.
        RulerRec(&units).GetPatch(&collection);
        if (!valid) {
            EXPECT_EQ(units, before);
            continue;
        }
        EXPECT_EQ(units.GridSize(), TGPoint(3, 4));
        EXPECT_EQ(units.Scale(), 100);
        EXPECT_EQ(units.Units(), kMetres);
        EXPECT_EQ(units.AreaUnits(), kHectares);
        EXPECT_EQ(units.AngleUnits(), kGrads);
        EXPECT_EQ(units.ReferenceAngle(), 0.5);
        EXPECT_FALSE(units.ShowUnits());
    }
}

} // namespace
