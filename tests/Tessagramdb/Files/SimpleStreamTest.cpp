/*
 * Checks how values, references and sections are laid out in a stream's bytes, and how reading
 * copes with bytes that are damaged or end early. Several tests write through one stream, hand its
 * StreamData() to another and read in the same order. Data without a header doesn't tell its
 * stream version, so both sides must set the same one before a value whose form depends on it.
 * Good() turns false on a failed read, while the stream stays usable. Further tests cover files,
 * the class registrar and unit records.
 */
#include "Tessagramdb/Files/TGSimpleStream.h"

#include "BMUtilities/TGUnitRecord.h"
#include "BMUtilities/UBMRegistrar.h"
#include "Kitextras/RGBColor.h"
#include "QuorCommon/TGRect.h"

#include <QFile>
#include <QTemporaryDir>
#include <QTemporaryFile>

#include <gmock/gmock.h>

#include <functional>
#include <limits>
#include <stdexcept>

namespace {

const auto kNoHeader = TGStreamBase::kNoHeader;
const auto kWithHeader = TGStreamBase::kWithHeader;

/// The bytes that `write` produces with this stream version, in hexadecimal.
template <typename Writer>
QByteArray Written(qint64 version, Writer write)
{
    TGSimpleStream stream(kNoHeader);
    // Must come before write, as the version decides the form of several values.
    stream.SetStreamVersion(version);
    write(stream);
    return stream.StreamData().toHex(' ').toUpper();
}

} // namespace

TEST(SimpleStream, WritesValuesBigEndian)
{
    const TGPoint point(1, 2);
    // Pairs of versions show where a form changes. PutSPoint writes 16-bit numbers, y before x, at
    // 93 and doubles, x before y, at 94. PutString writes at 69 and nothing at 70. An offset has 4
    // bytes at 82 and 8 at 83.
    struct
    {
        const char* name;
        qint64 version;
        std::function<void(TGSimpleStream&)> write;
        const char* bytes;
    } const rows[] = {
        {"bool", 94, [](auto& s) { s.PutBool(true); }, "01"},
        {"sint16", 94, [](auto& s) { s.PutSInt16(-2); }, "FF FE"},
        {"uint32", 94, [](auto& s) { s.PutUInt32(0x01020304); }, "01 02 03 04"},
        {"sint64", 94, [](auto& s) { s.PutSInt64(-2); }, "FF FF FF FF FF FF FF FE"},
        {"float", 94, [](auto& s) { s.PutFloat(1); }, "3F 80 00 00"},
        {"double", 94, [](auto& s) { s.PutDouble(-2); }, "C0 00 00 00 00 00 00 00"},
        {"point", 93, [&](auto& s) { s.PutTGPoint(point); },
         "3F F0 00 00 00 00 00 00 40 00 00 00 00 00 00 00"},
        {"short point", 93, [&](auto& s) { s.PutSPoint(point); }, "00 02 00 01"},
        {"real point", 94, [&](auto& s) { s.PutSPoint(point); },
         "3F F0 00 00 00 00 00 00 40 00 00 00 00 00 00 00"},
        {"short rect", 93,
         [](auto& s) {
             // Left, top, right, bottom go out as top, left, bottom, right. -1.7 loses its
             // fraction and becomes -1 (FF FF); 65537 doesn't fit into 16 bits and is held at
             // 32767 (7F FF) instead of wrapping round to 1.
             s.PutSRect({-1.7, 1, 65537, 4});
         },
         "00 01 FF FF 00 04 7F FF"},
        {"colour", 94,
         [](auto& s) {
             s.PutRGBColor({1, 2, 0xFFFF});
         },
         "00 01 00 02 FF FF"},
        {"short text", 94, [](auto& s) { s.PutPStr(u"é\u4E2D"_qs); }, "02 8E 3F"},
        {"null short text", 94, [](auto& s) { s.PutPStr({}); }, "00"},
        {"byte string", 69, [](auto& s) { s.PutString("ab"); }, "00 02 61 62"},
        {"byte string, too new", 70, [](auto& s) { s.PutString("ab"); }, ""},
        {"text", 94, [](auto& s) { s.PutQString(u"é"_qs); }, "00 00 00 02 C3 A9"},
        {"null block", 94, [](auto& s) { s.PutData({}); }, "FF FF FF FF"},
        {"empty block", 94, [](auto& s) { s.PutData(""); }, "00 00 00 00"},
        {"null long block", 94, [](auto& s) { s.PutDataBig({}); }, "FF FF FF FF FF FF FF FF"},
        {"long block", 94, [](auto& s) { s.PutDataBig("a"); }, "00 00 00 00 00 00 00 01 61"},
        {"marker", 94, [](auto& s) { s.PutMarker(FourCharCode("LST_")); }, "4C 53 54 5F"},
        {"short offset", 82, [](auto& s) { s.WriteNullOffset(); }, "7F FF FF F7"},
        {"offset", 83, [](auto& s) { s.WriteNullOffset(); }, "00 00 00 00 7F FF FF F7"},
    };
    // Lengths count bytes, not characters: "é" has 2 in PutQString, for C3 A9. PutPStr has one
    // byte per character in Mac Roman, where é is 8E and 中 becomes a question mark, 3F. A length
    // of -1 keeps a null block apart from an empty one.
    for (const auto& row : rows)
        EXPECT_EQ(Written(row.version, row.write), row.bytes) << row.name;
}

TEST(SimpleStream, ReadsBackWhatItWrote)
{
    const TGPoint point(1.25, -3);
    const TGTRect<double> rect(1, 2, 3, 4.5);
    // 93 and 94 lie on either side of the change from 16-bit to double coordinates. The values for
    // PutSPoint and PutSRect are small whole numbers, so they survive both.
    for (const qint64 version : {69, 82, 93, 94}) {
        SCOPED_TRACE(version);
        TGSimpleStream out(kNoHeader);
        out.SetStreamVersion(version);
        out.PutBool(true);
        out.PutSInt8(-3);
        // 65000 needs the 16th bit, -70000 more than 16 bits and 1ull << 63 the topmost of 64, so
        // a wrong width or sign would show.
        out.PutUInt16(65000);
        out.PutSInt32(-70000);
        out.PutUInt64(1ull << 63);
        out.PutFloat(0.1f);
        out.PutDouble(0.1);
        out.PutTGPoint(point);
        out.PutTGRect(rect);
        out.PutSPoint({3, -4});
        out.PutSRect({-1, 2, 3, 4});
        out.PutPStr(QString(300, u'ü'));
        out.PutQString(u"Maßstab ½ 中"_qs);
        out.PutQString(u""_qs);
        out.PutQString({});
        out.PutData("");
        out.PutDataBig("bytes");

        TGSimpleStream in(out.StreamData(), kNoHeader);
        in.SetStreamVersion(version);
        EXPECT_TRUE(in.GetBool());
        EXPECT_EQ(in.GetSInt8(), -3);
        EXPECT_EQ(in.GetUInt16(), 65000);
        EXPECT_EQ(in.GetSInt32(), -70000);
        EXPECT_EQ(in.GetUInt64(), 1ull << 63);
        EXPECT_EQ(in.GetFloat(), 0.1f);
        EXPECT_EQ(in.GetDouble(), 0.1);
        EXPECT_TRUE(in.GetTGPoint() == point);
        EXPECT_TRUE(in.GetTGRect() == rect);
        EXPECT_TRUE(in.GetSPoint() == TGPoint(3, -4));
        EXPECT_TRUE(in.GetSRect() == TGTRect<double>(-1, 2, 3, 4));
        // The length of a short text is one byte, so 255 of the 300 characters are kept. The
        // values behind it must still line up.
        EXPECT_EQ(in.GetPStr(), QString(255, u'ü'));
        EXPECT_EQ(in.GetQString(), u"Maßstab ½ 中"_qs);
        EXPECT_EQ(in.GetQString(), u""_qs);
        EXPECT_TRUE(in.GetQString().isNull());
        const QByteArray empty = in.GetData();
        EXPECT_TRUE(empty.isEmpty() && !empty.isNull());
        EXPECT_EQ(in.GetDataBig(), "bytes");
        EXPECT_EQ(in.BytesLeft(), 0);
        EXPECT_TRUE(in.Good());
    }
}

TEST(SimpleStream, ZeroesNumbersThatNoDrawingCanHold)
{
    TGSimpleStream out(kNoHeader);
    // PutDouble() takes these values as they are; it is GetDouble() that turns infinity, NaN and
    // 1e12 into 0.
    for (const double value : {std::numeric_limits<double>::infinity(), std::nan(""), 1e12, 5.0})
        out.PutDouble(value);
    TGSimpleStream in(out.StreamData(), kNoHeader);
    for (const double expected : {0.0, 0.0, 0.0, 5.0})
        EXPECT_EQ(in.GetDouble(), expected);
    // The third double starts at 2 * 8 = 16. GetDouble_() returns it unchanged, which proves that
    // the stream holds the real value.
    in.SeekPos(16);
    EXPECT_EQ(in.GetDouble_(), 1e12);
}

TEST(SimpleStream, HeaderStandsBeforeTheFirstValue)
{
    TGSimpleStream out(kWithHeader);
    out.PutUInt8(7);
    EXPECT_EQ(out.StreamData().toHex(' '), "3f 3f 3f 3f 00 5e 03 8e 07");

    const TGSimpleStream in(out.StreamData(), kWithHeader);
    EXPECT_EQ(in.FileType(), FourCharCode("????"));
    EXPECT_EQ(in.streamVersion, 94);
    EXPECT_EQ(in.fileVersion, 910);
    // The constructor has read the header, so the position is already at the first value.
    EXPECT_EQ(in.CurPos(), 8);
}

TEST(SimpleStream, SectionsAreSkippedByTheirEnd)
{
    for (const qint64 version : {82, 83}) {
        TGSimpleStream out(kNoHeader);
        out.SetStreamVersion(version);
        // Keeps the place of the offset, which UpdateOffset() fills in once the end of the section
        // is known.
        const auto section = out.WriteNullOffset();
        out.PutMarker(FourCharCode("LYR_"));
        out.PutData(QByteArray(10000, 'x'));
        const qint64 size = out.StreamSize();
        out.UpdateOffset(section);
        EXPECT_EQ(out.StreamSize(), size);
        // Filling in the offset overwrites bytes further up and must return to the end, or the 42
        // would land inside the section.
        EXPECT_EQ(out.CurPos(), size);
        out.PutUInt8(42);

        TGSimpleStream in(out.StreamData(), kNoHeader);
        in.SetStreamVersion(version);
        // The marker stands right behind the offset, so its place shows the offset's width. After
        // both searches the position is still 0, where SkipSection() has to start.
        EXPECT_EQ(in.SeekMarker(FourCharCode("LYR_"), 1), version < 83 ? 4 : 8);
        EXPECT_EQ(in.SeekMarker(FourCharCode("PATS"), 0), TGStreamBase::kNullOffset);
        EXPECT_EQ(in.CurPos(), 0);
        in.SkipSection();
        EXPECT_EQ(in.GetUInt8(), 42);
    }
}

TEST(SimpleStream, WritesAnywhereAndGoesOnAfterItsDataWasTaken)
{
    TGSimpleStream out(kNoHeader);
    out.PutUInt16(0x0102);
    const QByteArray early = out.StreamData();
    // Seeking past the end doesn't lengthen the stream. The next write does, and fills the gap at
    // 2 and 3 with zeros.
    out.SeekPos(4);
    EXPECT_EQ(out.StreamSize(), 2);
    out.PutUInt8(5);
    // Null chars stand for zeros: two more bytes, 7 in all.
    out.PutChars(nullptr, 2);
    out.SeekPos(0);
    out.PutUInt8(9);
    EXPECT_EQ(out.StreamData().toHex(), "09020000050000");
    EXPECT_EQ(early.toHex(), "0102");
    // Reading and writing share one position: after the 9 at 0 it is 1.
    EXPECT_EQ(out.GetUInt8(), 2);
}

TEST(SimpleStream, SaysWhenTheDataEndsEarlyOrIsDamaged)
{
    // A failing read must give zero, null or false and make the stream no longer good. Lengths are
    // checked against the bytes that are there: CheckCount(2, 2) asks for 2 * 2 = 4 bytes where 2
    // are left.
    struct
    {
        const char* name;
        const char* bytes;
        std::function<void(TGSimpleStream&)> read;
    } const rows[] = {
        {"value past the end", "010203", [](auto& s) { EXPECT_EQ(s.GetUInt32(), 0u); }},
        {"block longer than the data", "7FFFFFF0 61", [](auto& s) { EXPECT_TRUE(s.GetData().isNull()); }},
        {"long block longer than the data", "7FFFFFFFFFFFFFFF 61",
         [](auto& s) { EXPECT_TRUE(s.GetDataBig().isNull()); }},
        {"long block of negative length", "8000000000000000 61",
         [](auto& s) { EXPECT_TRUE(s.GetDataBig().isNull()); }},
        {"short text past the end", "05 61", [](auto& s) { EXPECT_EQ(s.GetPStr(), QString()); }},
        {"count past the end", "00 00", [](auto& s) { EXPECT_FALSE(s.CheckCount(2, 2)); }},
        {"negative count", "00 00", [](auto& s) { EXPECT_FALSE(s.CheckCount(-1)); }},
        {"section that ends past the data", "0000000000000040 61",
         [](auto& s) {
             // The end 0x40 = 64 lies beyond the 9 bytes. The byte behind the offset must not be
             // taken for content, so the next read gives 0 and not 0x61.
             s.SkipSection();
             EXPECT_EQ(s.GetUInt8(), 0);
         }},
        {"section that ends before it starts", "0000000000000000 61",
         [](auto& s) {
             // An end of 0 would lead back to the offset itself.
             s.SkipSection();
             EXPECT_EQ(s.GetUInt8(), 0);
         }},
        {"number of no object", "00000001",
         [](auto& s) { EXPECT_EQ(s.template GetReference<int>(), nullptr); }},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        TGSimpleStream stream(QByteArray::fromHex(row.bytes), kNoHeader);
        // The section rows rely on this: at 94 an offset is 8 bytes wide.
        stream.SetStreamVersion(94);
        row.read(stream);
        EXPECT_FALSE(stream.Good());
    }

    // The remaining bytes can still be read.
    TGSimpleStream stream(QByteArray::fromHex("010203"), kNoHeader);
    // A failed read doesn't move the position, so 01 02 is there for the next one.
    EXPECT_EQ(stream.GetUInt32(), 0u);
    EXPECT_EQ(stream.GetUInt16(), 0x0102);
}

TEST(SimpleStream, ObjectsAreWrittenOnceAndNamedByNumberAfterwards)
{
    const int first = 1, second = 2;
    // PutReference() returns true when a null or a number has said all. On false it has written
    // just 01: the caller writes the object and calls AddReference(), which gives out numbers from
    // 0.
    const QByteArray written = Written(94, [&](TGSimpleStream& s) {
        EXPECT_TRUE(s.PutReference<int>(nullptr));
        EXPECT_FALSE(s.PutReference(&first));
        s.AddReference(&first);
        EXPECT_FALSE(s.PutReference(&second));
        s.AddReference(&second);
        EXPECT_TRUE(s.PutReference(&second));
    });
    EXPECT_EQ(written, "00 01 01 02 00 00 00 01");

    // GetReference() starts at the number, without the tag byte. Numbers run across types, so
    // number 1 is the double, and asking for an int there gives null rather than a wrong pointer.
    TGSimpleStream in(QByteArray::fromHex("00000001 00000000"), kNoHeader);
    in.AddReference(&first);
    const double other = 3;
    in.AddReference(&other);
    EXPECT_EQ(in.GetReference<int>(), nullptr) << "an object of another type";
    EXPECT_FALSE(in.Good());
    EXPECT_EQ(in.GetReference<int>(), &first);
}

TEST(SimpleStream, SharedValuesAreNamedByNumberAndClass)
{
    constexpr quint32 kPen = FourCharCode("penr");
    constexpr quint32 kDash = FourCharCode("dash");
    const auto value = std::make_shared<const int>(5);

    TGSimpleStream out(kNoHeader);
    EXPECT_TRUE(out.PutRCPReference(nullptr, kPen));
    EXPECT_FALSE(out.PutRCPReference(value, kPen));
    out.AddRCPReference(value, kPen);
    // The same value under another class code is a new entry: it is 04 again and then number 1,
    // while number 0 remains the pen.
    EXPECT_FALSE(out.PutRCPReference(value, kDash));
    out.AddRCPReference(value, kDash);
    EXPECT_TRUE(out.PutRCPReference(value, kDash));
    EXPECT_EQ(out.StreamData().toHex(), "03"
                                        "04"
                                        "04"
                                        "0500000001");

    const auto read = [&](const char* hex) {
        TGSimpleStream in(QByteArray::fromHex(hex), kNoHeader);
        in.AddRCPReference(value, kPen);
        TGStreamBase::SharedObject object;
        EXPECT_TRUE(in.GetRCPReference(object, kPen));
        return object;
    };
    EXPECT_EQ(read("03"), nullptr);
    EXPECT_EQ(read("0500000000"), value);
    // Returns the text of the exception, or "none", so that a call that doesn't throw shows up in
    // the comparison.
    const auto error = [&](const char* hex, quint32 classCode) -> std::string {
        TGSimpleStream in(QByteArray::fromHex(hex), kNoHeader);
        in.AddRCPReference(value, kPen);
        TGStreamBase::SharedObject object;
        try {
            in.GetRCPReference(object, classCode);
        } catch (const std::runtime_error& e) {
            return e.what();
        }
        return "none";
    };
    EXPECT_EQ(error("06", kPen), "Invalid RCP stream marker");
    EXPECT_EQ(error("0500000001", kPen), "Invalid RCP stream reference");
    EXPECT_EQ(error("0500000000", kDash), "RCP stream reference has unexpected class");
}

TEST(SimpleStream, FilesAreReplacedWholeAndRecognisedByTheirFirstBlock)
{
    QTemporaryDir folder;
    const QUrl url = QUrl::fromLocalFile(folder.filePath("drawing"));
    TGSimpleStream out(url, TGSimpleStream::kWrite, false, kWithHeader);
    out.SetFileType(FourCharCode("TX10"));
    for (int i = 0; i < 1000; ++i)
        out.PutDouble(i);
    // Nothing appears under the name until Close(), so no half-written drawing stands there
    // meanwhile.
    EXPECT_FALSE(QFile::exists(url.toLocalFile()));
    EXPECT_TRUE(out.Close());

    TGSimpleStream whole(url, TGSimpleStream::kRead, false, kWithHeader);
    EXPECT_EQ(whole.FileType(), FourCharCode("TX10"));
    EXPECT_EQ(whole.StreamData(), out.StreamData());
    // With true only the first block is read: 1024 of the 8 + 1000 * 8 = 8008 bytes, which include
    // the file type.
    EXPECT_EQ(TGSimpleStream(url, TGSimpleStream::kRead, true, kWithHeader).StreamSize(), 1024);

    const QUrl nowhere = QUrl::fromLocalFile(folder.filePath("missing/drawing"));
    EXPECT_FALSE(TGSimpleStream(nowhere, TGSimpleStream::kRead, false, kNoHeader).Good());
    // A stream that can't be written still takes values. Close() tells of the failure, so its
    // result matters.
    TGSimpleStream lost(nowhere, TGSimpleStream::kWrite, false, kNoHeader);
    lost.PutUInt8(1);
    EXPECT_FALSE(lost.Close());
    EXPECT_FALSE(lost.Good());
}

TEST(SimpleStream, AnOpenFileIsReadInPiecesAndMayEndMeanwhile)
{
    constexpr qint32 kNumbers = 700'000; // need more than two pieces
    const QByteArray block(3'000'000, 'x');
    TGSimpleStream out(kNoHeader);
    out.PutUInt8(1); // so that some numbers are split between two pieces
    for (qint32 i = 0; i < kNumbers; ++i)
        out.PutSInt32(i);
    out.PutData(block);
    out.PutUInt8(2);
    QTemporaryFile file;
    ASSERT_TRUE(file.open());
    ASSERT_EQ(file.write(out.StreamData()), out.StreamSize());

    TGSimpleStream in(file, kNoHeader);
    EXPECT_EQ(in.BytesLeft(), out.StreamSize());
    EXPECT_EQ(in.GetUInt8(), 1);
    // ASSERT stops at the first wrong number instead of reporting hundreds of thousands.
    for (qint32 i = 0; i < kNumbers; ++i)
        ASSERT_EQ(in.GetSInt32(), i);
    const TGStreamBase::Position end = in.CurPos();
    EXPECT_EQ(in.GetData(), block);
    // Goes far back, far ahead, a little back and far back again, so reading can't rely on moving
    // forwards. Number n starts at 1 + 4n because of the leading byte.
    for (const qint32 number : {5, 600'000, 599'990, 5}) {
        in.SeekPos(1 + 4 * TGStreamBase::Position(number));
        EXPECT_EQ(in.GetSInt32(), number);
    }
    EXPECT_EQ(in.StreamData(), out.StreamData());
    // StreamData() gives the whole file yet leaves the position behind number 5.
    EXPECT_EQ(in.GetSInt32(), 6);

    // Cuts the last number in half. The one before it, 699998, is still whole; the last gives 0
    // and leaves its 2 bytes unread, counted by the file's new length.
    ASSERT_TRUE(file.resize(end - 2));
    in.SeekPos(end - 8);
    EXPECT_EQ(in.GetSInt32(), kNumbers - 2);
    EXPECT_TRUE(in.Good());
    EXPECT_EQ(in.GetSInt32(), 0);
    EXPECT_FALSE(in.Good());
    EXPECT_EQ(in.BytesLeft(), 2);
}

TEST(Registrar, MakesRecordsOfTheRegisteredType)
{
    struct First
    {
        int value = 1;
    };
    struct Second : First
    {
    };
    UBMRegistrar::RegisterClass<First>(FourCharCode("frst"));
    EXPECT_EQ(UBMRegistrar::CreateObject<First>(FourCharCode("frst"))->value, 1);
    // The code makes a First, which is no Second, so asking for the derived type throws just as an
    // unregistered code does.
    EXPECT_THROW(UBMRegistrar::CreateObject<Second>(FourCharCode("frst")), std::runtime_error);
    EXPECT_THROW(UBMRegistrar::CreateObject<First>(FourCharCode("none")), std::runtime_error);
}

TEST(UnitRecord, ComesBackFromAStreamAsItWas)
{
    TGUnitRecord written(kFeetAndInches, 4);
    written.SetScale(48);
    written.SetZeroPt({1, 2});
    written.SetAngleUnits(kBearing);
    written.SetGlobalCoordinatePt({3, 4});
    written.SetShowUnits(false);
    TGSimpleStream out(kNoHeader);
    written.Put(out);
    EXPECT_EQ(out.StreamSize(), 102);

    // Starts from other arguments, so that units which Get() failed to set would differ.
    TGUnitRecord read(kMetres, 2);
    TGSimpleStream in(out.StreamData(), kNoHeader);
    read.Get(in);
    EXPECT_TRUE(read == written);
    EXPECT_EQ(in.BytesLeft(), 0);
}
