/*
 * Checks how linked copies are rebuilt from their base, and how the records that describe them are
 * stored. The tests build a group with the base first and a copy on each side, change the base or
 * the records, call RebuildParaOffsetObj and compare the members that are left. A copy's distance
 * and look must outlast the copy itself, since a rebuild may have to make it anew from its record.
 */
#include "TessagramPro/Tools/Offsets/LinkedOffsets.h"

#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Scenes.h"

using T = TGObjectType;

namespace {

/// The base with a linked copy on each side.
TGObject BothSides(const TGObject& base, double distance)
{
    // The base must go in first and the sides in this order, because the tests address the outside
    // copy as member 1 and the inside copy as member 2.
    TGObject linked = NewLinkedOffsets(base);
    for (const aDirection side : {kOutside, kInside}) {
        const aParOffSpec spec(side, distance);
        TGObject parallel;
        spec.SetParOffObj(base, true, true, parallel);
        AppendLinkedOffset(spec, parallel, linked);
    }
    return linked;
}

testing::AssertionResult Shows(const TGObject& linked, const std::vector<TGObject>& members)
{
    return SameShapes(LiveObjects(linked.GroupList()), members);
}

// Only member 0 is exchanged, so the copies are out of date until the rebuild.
void ReplaceBase(const TGObject& base, TGObject& linked)
{
    linked.GroupList()[0] = base;
    RebuildParaOffsetObj(linked);
}

} // namespace

TEST(FernAttrRec, StoresNumbersAsSwappedFloats)
{
    FernAttrRec record;
    record.penColor = {0x1234, 0, 0xFFFE};
    const QByteArray stored = HostToFernAttrRec(record);
    EXPECT_EQ(stored.size(), 64);
    EXPECT_EQ(stored.first(8).toHex(), "00000000e0079037");
    // The three 16-bit parts of the colour start at byte 32, high byte first.
    EXPECT_EQ(stored.sliced(32, 6).toHex(), "12340000fffe");
    EXPECT_EQ(FernAttrRecToHost(stored).penColor, record.penColor);

    for (const double size : {0.0, 0.5, 0.1, 18.566929, 1e-30, 12345.678, -3.0}) {
        record.penSize = size;
        // The size passes through a float, so 0.1 comes back as float(0.1) and not as the double.
        EXPECT_EQ(FernAttrRecToHost(HostToFernAttrRec(record)).penSize, float(size));
    }
    // Walks through the fraction bits of the floats from 16 to just below 32. The odd step of 127
    // makes the low bits vary too.
    for (quint32 digits = 0; digits < 0x800000; digits += 127) {
        record.penSize = std::bit_cast<float>(0x41800000 | digits);
        ASSERT_EQ(FernAttrRecToHost(HostToFernAttrRec(record)).penSize, record.penSize);
    }
}

TEST(LinkedOffsets, FollowTheirBase)
{
    TGObject linked = BothSides(LineShape({0, 0}, {100, 0}), 5);
    linked.GroupList()[1].SetPenColor(kRedColor());
    ReplaceBase(LineShape({0, 50}, {0, 0}), linked);
    EXPECT_TRUE(Shows(
        linked, {LineShape({0, 50}, {0, 0}), LineShape({-5, 50}, {-5, 0}), LineShape({5, 50}, {5, 0})}));
    EXPECT_EQ(linked.GroupList()[1].PenColor(), kRedColor());
    EXPECT_TRUE(linked.GroupList()[2].Selected());

    // Another kind of base leads to another kind of copy, whether the old copies were removed first or not.
    const TGObject corner = PolyShape({{0, 0}, {100, 0}, {100, 100}});
    // In the second round the red colour can come only from the record.
    for (const bool forgets : {false, true}) {
        if (forgets)
            NullifyRestOfList(linked);
        ReplaceBase(corner, linked);
        EXPECT_TRUE(Shows(linked, {corner, PolyShape({{0, -5}, {105, -5}, {105, 100}}),
                                   PolyShape({{0, 5}, {95, 5}, {95, 100}})}));
        EXPECT_EQ(linked.GroupList()[1].PenColor(), kRedColor());
    }
}

TEST(LinkedOffsets, ACopyWithoutRoomComesBackWithItsLook)
{
    const TGObject wide = BoxShape(T::rect, {0, 0, 100, 80}), flat = BoxShape(T::rect, {0, 0, 100, 8});
    TGObject linked = BothSides(wide, 5);
    linked.GroupList()[2].SetDash(TGSharedResource<TGDashedLine>(TGDashedLine()));
    ReplaceBase(flat, linked);
    // At distance 5 the inside copy would be 8 - 2 * 5 = -2 high, so it is missing from the live
    // members while its record stays.
    EXPECT_TRUE(Shows(linked, {flat, BoxShape(T::rect, {-5, -5, 105, 13})}));
    // The dash must also survive being stored while its copy is absent.
    linked.Unflatten(linked.Flatten());
    ReplaceBase(wide, linked);
    EXPECT_TRUE(
        Shows(linked, {wide, BoxShape(T::rect, {-5, -5, 105, 85}), BoxShape(T::rect, {5, 5, 95, 75})}));
    EXPECT_TRUE(linked.GroupList()[2].Dashed());
}

TEST(LinkedOffsets, ABareMemberTakesTheLookOfItsRecord)
{
    TGObject linked = BothSides(LineShape({0, 0}, {100, 0}), 5);
    linked.GroupList()[1].SetLineWidth(3);
    NullifyRestOfList(linked);
    // The member is blanked after NullifyRestOfList, so the width of 3 must already be in its
    // record by then.
    linked.GroupList()[1] = TGObject();
    RebuildParaOffsetObj(linked);
    EXPECT_EQ(linked.GroupList()[1].PenSize(), 3);
    EXPECT_EQ(linked.GroupList()[1].PenPattern(), kBlackPat());
}

TEST(LinkedOffsets, RecordsAreStoredAsTheyAlwaysWere)
{
    const TGObject linked = BothSides(LineShape({0, 0}, {100, 0}), 1);
    const QByteArray records = linked.GroupData().Data();
    // Two copies at 80 bytes each.
    EXPECT_EQ(records.size(), 160);
    EXPECT_EQ(records.first(16).toHex(), "3ff00000000000000100000102030405");
}

TEST(LinkedOffsets, DamagedRecordsChangeNothing)
{
    const TGObject base = LineShape({0, 0}, {100, 0});
    const QByteArray sound = BothSides(base, 5).GroupData().Data();
    QByteArray endless = sound;
    // The distance comes first in a record as a big-endian double. With these two bytes in front,
    // the 5 turns into infinity.
    endless.replace(0, 2, "\x7f\xf0");
    // In turn: no records, one byte less than a whole record, one record with an infinite
    // distance, and six records for two copies.
    for (const QByteArray& records :
         {QByteArray(), sound.first(79), endless.first(80), sound + sound + sound}) {
        TGObject linked = BothSides(base, 5);
        linked.GroupData().SetData(records);
        const std::vector<TGObject> before = LiveObjects(linked.GroupList());
        RebuildParaOffsetObj(linked);
        EXPECT_TRUE(Identical(LiveObjects(linked.GroupList()), before)) << records.size();
    }
    // Here the records are sound, but there is no base to make copies from.
    TGObject empty = NewLinkedOffsets(base);
    empty.GroupList().clear();
    empty.GroupData().SetData(sound);
    RebuildParaOffsetObj(empty);
    EXPECT_TRUE(empty.GroupList().empty());
}
