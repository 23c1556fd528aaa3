/*
 * Checks how data from old drawings is turned into current objects and settings. The tests write
 * records field by field into a TGSimpleStream, in the order in which the readers take them, so
 * the order of the Put calls must not change. Get hands the bytes to the method table of an object
 * type, and the object that comes back may have another type than the one asked for, such as
 * kAdvText for oldText. Settings lie as items in a TGCollection instead, from which they are
 * copied into a TGDB.
 */
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Files/LegacySettings.h"
#include "Tessagramdb/Files/OldObjectStreams.h"
#include "Tessagramdb/Files/TGCollection.h"
#include "Tessagramdb/Files/TGSimpleStream.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Text/TGText.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using T = TGObjectType;

// Data that only old drawings contain. The records are written here in the same way as by those versions.

namespace {

TGObject Get(T type, TGSimpleStream& written, qint64 version)
{
    TGSimpleStream stream(written.StreamData(), TGStreamBase::kNoHeader);
    stream.SetStreamVersion(version);
    TGObject object(type);
    MethodTable(type).Get(&object, stream);
    // The reader must use up exactly what was written, for damaged records too, or whatever
    // follows in a drawing would be read from the wrong place.
    EXPECT_TRUE(stream.Good());
    EXPECT_EQ(stream.BytesLeft(), 0);
    return object;
}

/// The record of an old text: bounds, an angle, and small numbers.
QByteArray TextRecord(const TGRect& bounds, double angle)
{
    TGSimpleStream record(TGStreamBase::kNoHeader);
    record.PutTGRect(bounds);
    record.PutDouble(angle);
    record.PutChars(nullptr, 24);
    return record.StreamData();
}

TEST(OldText, KeepsCharactersRunsPlaceAndAngle)
{
    TGSimpleStream runs(TGStreamBase::kNoHeader);
    // The number of runs comes first. One run begins at character 0 with size 10, the other at 3
    // with size 18, and both have font number 21, which is expected back as Helvetica.
    runs.PutSInt16(2);
    for (const auto& [start, face, size] : {std::tuple(0, 0, 10), {3, 1, 18}}) {
        runs.PutSInt32(start);
        runs.PutSInt32(0);
        runs.PutSInt16(21);
        runs.PutUInt8(quint8(face));
        runs.PutUInt8(0);
        runs.PutSInt16(qint16(size));
        runs.PutRGBColor({0xFFFF, 0, 0});
    }
    TGSimpleStream stream(TGStreamBase::kNoHeader);
    stream.PutData(TextRecord({0, 0, 50, 10}, 0));
    // Announces that more fields follow the record; the next test writes false here and ends its
    // stream.
    stream.PutBool(true);
    stream.PutSInt32(0);
    // The place must come from this rectangle and not from the record or the next one. Likewise
    // the angle must be the 0.25 at the end, not the 0 in the record or the 1 below.
    stream.PutTGRect({10, 20, 110, 60});
    stream.PutTGRect({0, 0, 1, 1});
    stream.PutDouble(1);
    stream.PutBool(false);
    // In Mac Roman 9A is ö and A7 is ß. The literal is split because e is a hexadecimal digit and
    // would otherwise belong to the escape before it.
    stream.PutData("Gr\x9A\xA7"
                   "e");
    stream.PutData(runs.StreamData());
    for (int i = 0; i < 3; ++i)
        stream.PutData({});
    stream.PutDouble(0.25);

    const TGObject object = Get(T::oldText, stream, 40);
    ASSERT_EQ(object.ObjectType(), T::kAdvText);
    const TGTextDataRef text = object.TextData();
    EXPECT_EQ(text->GetText(), QStringLiteral("Größe"));
    EXPECT_EQ(text->Bounds().TopLeft(), TGPoint(10, 20));
    EXPECT_EQ(text->Angle(), 0.25);
    EXPECT_EQ(text->TextFontName(), QStringLiteral("Helvetica"));
}

TEST(OldText, TurnsRedOrGoesWhenItsRecordIsDamaged)
{
    struct Case
    {
        TGRect bounds;
        double angle;
        bool valid;
    };
    // An angle of exactly 1000 is still accepted. The other two cases have one bad value each, an
    // angle just above that and a height of 0.5.
    for (const auto& [bounds, angle, valid] :
         {Case{{0, 0, 50, 10}, 1000, true}, {{0, 0, 50, 10}, 1000.5, false}, {{0, 0, 50, 0.5}, 0, false}}) {
        TGSimpleStream stream(TGStreamBase::kNoHeader);
        stream.PutData(TextRecord(bounds, angle));
        stream.PutBool(false);
        const TGObject object = Get(T::oldText, stream, 40);
        EXPECT_EQ(object.ObjectType(), valid ? T::kAdvText : T::empty) << angle;
        EXPECT_EQ(object.FillColor() == kRedColor(), !valid);
    }
}

TEST(OldBitmap, BecomesAPicture)
{
    TGSimpleStream stream(TGStreamBase::kNoHeader);
    stream.SetStreamVersion(40);
    stream.PutUInt16(0);
    stream.PutTGRect({100, 100, 108, 102}); // the visible part …
    stream.PutSRect({0, 0, 8, 2});          // … of these pixels
    stream.PutSRect({0, 0, 16, 2});
    stream.PutSInt16(2);
    stream.PutDouble(0.5);
    // With 2 bytes per row the rows are 8000 and 0001, so the first pixel of the upper row and the
    // last of the lower one are set. Set bits become black and the others transparent.
    stream.PutData(QByteArray::fromHex("80000001"));
    stream.PutUInt32(0);

    const TGObject object = Get(T::bits, stream, 40);
    const QImage image = object.Image();
    ASSERT_EQ(image.size(), QSize(16, 2));
    EXPECT_EQ(image.pixelColor(0, 0), QColor(Qt::black));
    EXPECT_EQ(image.pixelColor(1, 0).alpha(), 0);
    EXPECT_EQ(image.pixelColor(15, 1), QColor(Qt::black));
    // The visible part shows 8 of the 16 columns on 8 points, so the whole picture needs 16 points
    // and its right edge moves from 108 to 116.
    EXPECT_EQ(object.DestRect(), TGRect(100, 100, 116, 102));
    EXPECT_EQ(object.RotationAngle(), 0.5);
}

TEST(OldBitmap, WithColoursHidesWhatIsBehindIt)
{
    TGSimpleStream map(TGStreamBase::kNoHeader);
    map.PutChars(nullptr, 8);
    // The high bit marks a picture with colours, and the rest is the length of a row, 2 bytes. The
    // stream below has the same value where the plain bitmap has its 2.
    map.PutUInt16(0x8002);
    // Top, left, bottom and right, for a picture 2 wide and 1 high.
    for (const int side : {0, 0, 1, 2})
        map.PutSInt16(qint16(side));
    map.PutChars(nullptr, 18);
    for (const int value : {8, 1, 8}) // bits per pixel, components, bits per component
        map.PutSInt16(qint16(value));
    map.PutChars(nullptr, 20);
    TGSimpleStream stream(TGStreamBase::kNoHeader);
    stream.SetStreamVersion(40);
    stream.PutUInt16(0);
    stream.PutTGRect({0, 0, 2, 1});
    stream.PutSRect({0, 0, 2, 1});
    stream.PutSRect({0, 0, 2, 1});
    stream.PutUInt16(0x8002);
    stream.PutDouble(0);
    // One byte per pixel, each the number of a colour in the table below: 0 is white and 1 is red.
    // White must come out opaque, unlike the clear bits of a plain bitmap.
    stream.PutData(QByteArray::fromHex("0001"));
    stream.PutData(map.StreamData());
    stream.PutData(QByteArray::fromHex("0000000000000001"
                                       "0000ffffffffffff"
                                       "0001ffff00000000"));

    const QImage image = Get(T::bits, stream, 40).Image();
    ASSERT_EQ(image.size(), QSize(2, 1));
    EXPECT_EQ(image.pixelColor(0, 0), QColor(Qt::white));
    EXPECT_EQ(image.pixelColor(1, 0), QColor(Qt::red));
}

/// Snap settings as an item in the drawing's collection, with the angles 1 to 10.
QByteArray SnapItem()
{
    TGSimpleStream item(TGStreamBase::kNoHeader);
    item.PutUInt32(0x00010000);
    for (int angle = 1; angle <= 10; ++angle)
        item.PutDouble(angle);
    item.PutDouble(7); // the nudge
    item.PutChars(nullptr, 44);
    return item.StreamData();
}

TEST(OldSettings, AreTakenFromTheCollection)
{
    TGCollection collection;
    collection.AddItem(FourCharCode("Snap"), 0, SnapItem());
    // Read as a big-endian double these eight bytes are 2, the zoom that is expected below.
    collection.AddItem(FourCharCode("TX55"), 0, QByteArray::fromHex("4000000000000000"));
    TGDB db;
    GetSnapInformation(&db, collection, 32);
    // Ten angles are stored but nine are taken: version 32 leaves out the tenth and version 31 the
    // fifth, so the rule changes between these two.
    EXPECT_THAT(db.ConstrainAngles(), ElementsAre(1, 2, 3, 4, 5, 6, 7, 8, 9));
    GetSnapInformation(&db, collection, 31);
    EXPECT_THAT(db.ConstrainAngles(), ElementsAre(1, 2, 3, 4, 6, 7, 8, 9, 10));
    EXPECT_FALSE(db.ObjectSnap());
    EXPECT_TRUE(db.GridSnap());
    EXPECT_EQ(db.NudgeAmount(), 7);
    GetDeeperZoomInfo(&db, collection);
    EXPECT_EQ(db.Zoom(), 2);

    // Must come after the settings are read, since it removes both items.
    RemoveObsoleteCollections(collection);
    EXPECT_EQ(collection.CountItems(), 0u);
}

TEST(OldSettings, OfAnotherSizeChangeNothing)
{
    TGCollection collection;
    // This item is twenty bytes too long, and the next has 4 bytes instead of 8. Both are ignored
    // as a whole, so the angles and the zoom of a new drawing stay.
    collection.AddItem(FourCharCode("Snap"), 0, SnapItem() + "12345678901234567890");
    collection.AddItem(FourCharCode("TX55"), 0, QByteArray(4, 1));
    TGDB db;
    const std::vector<double> angles = db.ConstrainAngles();
    GetSnapInformation(&db, collection, 40);
    GetDeeperZoomInfo(&db, collection);
    EXPECT_EQ(db.ConstrainAngles(), angles);
    EXPECT_EQ(db.Zoom(), 1);
}

} // namespace
