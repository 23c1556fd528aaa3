#include "Tessagramdb/Attributes/Tables/SharedResourceTable.h"

#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Attributes/TGLineEndType.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/TGPenRecord.h"
#include "Tessagramdb/Files/TGSimpleStream.h"

#include <gmock/gmock.h>

#include <stdexcept>

using testing::ElementsAre;

namespace {

using ColorRef = TGSharedResource<TGColor>;

ColorRef Gray(double white)
{
    return ColorRef(TGColor(Platform::Color::Gray(white)));
}

std::string Hex(const QByteArray& bytes)
{
    return bytes.toHex().toStdString();
}

TGSimpleStream Reading(const char* hex)
{
    return TGSimpleStream(QByteArray::fromHex(hex), TGStreamBase::kNoHeader);
}

// The bytes of "CMCo" and "dash", and the contents of a white color.
#define CMCO "434D436F"
#define DASH "64617368"
#define WHITE_BODY "01 00000001 FFFF FFFF FFFF"

} // namespace

TEST(SharedResource, EqualValuesAreOneObject)
{
    EXPECT_EQ(Gray(0.25), Gray(0.25));
    EXPECT_NE(Gray(0.25), Gray(0.75));
    EXPECT_EQ(kWhiteColor(), Gray(1));

    TGColor changed(*Gray(0.25));
    changed.SetColor(Platform::Colors::Red);
    EXPECT_EQ(ColorRef(changed), kRedColor());
}

TEST(SharedResource, ValuesAreWrittenOnceAndThenNamedByTheirNumber)
{
    TGSimpleStream stream(TGStreamBase::kNoHeader);
    stream.SetStreamVersion(94);
    PutRCP(stream, ColorRef());
    PutRCP(stream, TGSharedResource<TGPenRecord>(TGPenRecord(2, EPenUnit::inches)));
    PutRCP(stream, kWhiteColor());
    PutRCP(stream, kWhiteColor());
    const char* const expected = "03"
                                 "0401 70656E72 4000000000000000 0003 01"
                                 "0401" CMCO WHITE_BODY "05 00000001";
    EXPECT_EQ(Hex(stream.StreamData()), Hex(QByteArray::fromHex(expected)));
}

TEST(SharedResource, TablesOfANewDrawingHaveTheirForm)
{
    TGSimpleStream stream(TGStreamBase::kNoHeader);
    stream.SetStreamVersion(94);
    SharedResourceTable<TGPattern>{kBlackPat()}.Put(stream);
    SharedResourceTable<TGColor>{kBlackColor()}.Put(stream);
    SharedResourceTable<TGPenRecord>{TGSharedResource<TGPenRecord>(TGPenRecord())}.Put(stream);
    const TGSharedResource<TGDashedLine> dash(TGDashedLine(0, 0, {10, 5}));
    SharedResourceTable<TGDashedLine>{dash, dash}.Put(stream);
    SharedResourceTable<TGLineEndType>{
        TGSharedResource<TGLineEndType>(TGLineEndType({8, 2}, TGArrowType::arrow, 0))}
        .Put(stream);

    const QByteArray expected =
        "00000001 0401 70617474 0000 FFFFFFFFFFFFFFFF"
        "00000001 0401 434D436F 01 00000001 0000 0000 0000"
        "00000001 0401 70656E72 3FF0000000000000 0001 01"
        "00000002 0401 64617368 0001 0000000000000000 0000000000000000"
        "4024000000000000 4014000000000000" +
        QByteArray(20 * 16, '0') +
        "01 05 00000003"
        "00000001 0401 61726F77 00000001 0001 0000 4000000000000000 4020000000000000 01";
    EXPECT_EQ(Hex(stream.StreamData()), Hex(QByteArray::fromHex(expected)));
}

TEST(SharedResource, ATableComesBackFromAStreamAsTheSameValues)
{
    const SharedResourceTable<TGColor> written{kRedColor(), Gray(0.2), nullptr, kRedColor()};
    TGSimpleStream out(TGStreamBase::kNoHeader);
    written.Put(out);

    SharedResourceTable<TGColor> table{kBlackColor()};
    TGSimpleStream in(out.StreamData(), TGStreamBase::kNoHeader);
    table.Get(in);
    // 0.2 of 65535 is a whole number, so 16 bits hold it.
    EXPECT_THAT(table, ElementsAre(kBlackColor(), kRedColor(), Gray(0.2), nullptr, kRedColor()));
    EXPECT_TRUE(in.Good());
    EXPECT_EQ(in.BytesLeft(), 0);
}

// The second white is replaced with the first, since they are equal. A later reference to it must still work.
TEST(SharedResource, AReferenceToAReplacedValueIsSound)
{
    TGSimpleStream stream = Reading("0401" CMCO WHITE_BODY "0401" CMCO WHITE_BODY "04 02 00000001"
                                    "05 00000002");
    for (int i = 0; i < 4; ++i) {
        ColorRef color;
        GetRCP(stream, color);
        EXPECT_EQ(color, kWhiteColor()) << i;
    }
    EXPECT_TRUE(stream.Good());
}

TEST(SharedResource, AStreamThatHoldsSomethingElseIsRefused)
{
    const char* const rows[] = {
        "0401" DASH "0001", // a dash instead of a color
        "0401 3F3F3F3F",    // no valid class
        "06",               // no valid tag
        "05 00000000",      // an unused number
    };
    for (const char* bytes : rows) {
        TGSimpleStream stream = Reading(bytes);
        ColorRef color = kRedColor();
        EXPECT_THROW(GetRCP(stream, color), std::runtime_error) << bytes;
        EXPECT_EQ(color, nullptr) << bytes;
    }

    TGSimpleStream stream = Reading("FFFFFFFF 0401" CMCO WHITE_BODY);
    SharedResourceTable<TGColor> table;
    table.Get(stream);
    EXPECT_TRUE(table.empty());
    EXPECT_FALSE(stream.Good());
}

TEST(SharedResource, TablesAreSearchedFromAnIndexOn)
{
    const auto pen = [](double size) { return TGSharedResource<TGPenRecord>(TGPenRecord(size)); };
    const SharedResourceTable<TGPenRecord> table{pen(1), nullptr, pen(2), pen(1)};
    constexpr size_t kNone = 99;
    EXPECT_EQ(table.FindIndex(pen(1.0005), kNone), 0u); // no visible difference
    EXPECT_EQ(table.FindIndex(pen(1), kNone, 1), 3u);
    EXPECT_EQ(table.FindIndex(pen(3), kNone), kNone);
    EXPECT_EQ(table.FindIndex(nullptr, kNone), kNone);
    EXPECT_FALSE(table.FindByHashID(pen(1.0005)));
    EXPECT_TRUE(table.FindByHashID(pen(2), 2));
    EXPECT_FALSE(table.FindByHashID(pen(2), 3));

    EXPECT_EQ(table.GetItem(2), pen(2));
    EXPECT_EQ(table.GetItem(4), pen(1)); // the default
}
