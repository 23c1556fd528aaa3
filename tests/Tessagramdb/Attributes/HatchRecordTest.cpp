#include "Tessagramdb/Attributes/TGHatchRecord.h"

#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Lists/TGObjectList.h"
#include "Tessagramdb/Object/TGObject.h"

#include "Tessagramdb/RecordStreams.h"

#include <gmock/gmock.h>

#include <stdexcept>

namespace {

/// A hatch of one line.
TGHatchRecord Example()
{
    TGObject line(TGObjectType::line);
    line.SetLinePts({0, 0}, {10, 10});
    TGObject group(TGObjectType::grp);
    group.GroupList().Append(nullptr, line);
    TGHatchRecord hatch(group);
    hatch.SetAbsoluteScale(2);
    hatch.SetHatchScale(3);
    hatch.SetHatchAngle(0.5);
    hatch.SetHatchHasColor(true);
    hatch.SetHatchColor(kRedColor());
    hatch.SetHatchHasLineWeight(true);
    hatch.SetHatchLineWeight(0.25);
    hatch.SetHatchOrigin(2);
    return hatch;
}

} // namespace

TEST(HatchRecord, KeepsWhatTheVersionHolds)
{
    TGHatchRecord hatch = Example();
    hatch.SetHatchType(TGHatchType::vector);
    const TGHatchRecord copy = Streamed(hatch);
    EXPECT_EQ(Written(copy), Written(hatch));
    EXPECT_EQ(copy.HatchObject().GroupList().size(), 1u);
    EXPECT_EQ(copy.HatchColor(), kRedColor());
    EXPECT_EQ(copy.HatchOrigin(), 2);
    EXPECT_EQ(copy.HatchScale(), 48) << "no file holds it";

    EXPECT_EQ(Written(Streamed(hatch, 69), 69), Written(hatch, 69));
}

TEST(HatchRecord, TheObjectTellsTheType)
{
    TGHatchRecord hatch = Example();
    EXPECT_EQ(hatch.HatchType(), TGHatchType::unknown);
    hatch.SetHatchType(TGHatchType::hatch);
    EXPECT_EQ(hatch.HatchObject().LegacyObjectID(), int(FourCharCode("HATC")));
    EXPECT_EQ(TGHatchRecord(hatch.HatchObject()).HatchType(), TGHatchType::hatch);
}

TEST(HatchRecord, EqualLinesAreTheSameHatch)
{
    const TGHatchRecord hatch = Example();
    TGHatchRecord copy = hatch;
    EXPECT_EQ(copy, hatch);
    EXPECT_EQ(Example(), hatch);
    EXPECT_EQ(Streamed(hatch), Streamed(hatch));

    copy.SetHatchType(TGHatchType::vector);
    EXPECT_NE(copy, hatch);
    EXPECT_EQ(hatch.HatchObject().LegacyObjectID(), 0);
}

TEST(HatchRecord, BrokenDataLeavesTheObject)
{
    TGHatchRecord hatch;
    hatch.UnflattenHatchObject(Example().FlattenHatchObject());
    EXPECT_EQ(hatch.HatchObject().GroupList().size(), 1u);
    hatch.UnflattenHatchObject("noise");
    EXPECT_EQ(hatch.HatchObject().GroupList().size(), 1u);
}

TEST(HatchRecord, HatchesWithinHatchesComeToAnEnd)
{
    constexpr char kNull = 3; // for each shared value that these attributes don't have
    TGSimpleStream out(TGStreamBase::kNoHeader);
    for (int i = 0; i < 100'000; ++i) {
        out.PutChars("\4\1attr", 6);
        out.PutFloat(1);
        out.PutFloat(1);
        out.PutUInt32(0);
        for (int color = 0; color < 3; ++color)
            out.PutChar(kNull);
        out.PutFloat(1);
        out.PutUInt16(0);
        for (int value = 0; value < 5; ++value)
            out.PutChar(kNull);
        out.PutChars("\4\1hatc", 6);
    }
    TGSimpleStream in(out.StreamData(), TGStreamBase::kNoHeader);
    in.SetStreamVersion(94);
    TGHatchRecord hatch;
    EXPECT_THAT([&] { hatch.Get(in); },
                testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr("nested")));
}
