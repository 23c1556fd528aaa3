/*
 * Checks the settings of dimensions: how units, visibility and flags act on each other, and which
 * bytes the settings take in a stream of a given version.
 */
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"

#include "Tessagramdb/Files/TGCollection.h"

#include "BMUtilities/FourCharCode.h"
#include "Tessagramdb/RecordStreams.h"

TEST(DimDefaults, UnitsStayShownOrHidden)
{
    DimDefaults defaults(0, 8, 1, kFeetAndInches, 0);
    defaults.SetUnits(kMetres);
    EXPECT_TRUE(defaults.ShowUnits());
    defaults.SetShowUnits(false);
    // Units that are set while hidden are stored, but they do not become visible again.
    defaults.SetUnits(kMillimetres);
    EXPECT_FALSE(defaults.ShowUnits());
    EXPECT_EQ(defaults.Units(), kMillimetres);
    defaults.SetShowUnits(true);
    EXPECT_TRUE(defaults.ShowUnits());
    EXPECT_EQ(defaults.Units(), kMillimetres);

    defaults.SetAngleUnits(EAUnits(-kBearing));
    EXPECT_EQ(defaults.AngleUnits(), kBearing);
    EXPECT_FALSE(defaults.ShowUnits());
}

TEST(DimDefaults, FlagsOfOldDrawingsComeFromTheirCollection)
{
    constexpr unsigned kTag = FourCharCode("DDF!");
    TGCollection collection;
    // The bytes 1, 2 are read high byte first, as 0x102, and replace the old 0x10. No collection,
    // an item of three bytes or no such item leaves the flags as they were.
    collection.AddItem(kTag, 3, QByteArray("\1\2"));
    collection.AddItem(kTag, 4, QByteArray("\1\2\3"));
    DimDefaults defaults(0, 0, 0, 0, 0x10);
    defaults.GetFlagsPatch(nullptr, 3);
    defaults.GetFlagsPatch(&collection, 4);
    defaults.GetFlagsPatch(&collection, 5);
    EXPECT_EQ(defaults.Flags(), 0x10);
    defaults.GetFlagsPatch(&collection, 3);
    EXPECT_EQ(defaults.Flags(), 0x102);
    EXPECT_TRUE(defaults.Flag(8));
    defaults.SetFlag(8, false);
    EXPECT_EQ(defaults.Flags(), 0x2);
}

TEST(DimensionSettings, HaveTheFormOfTheirVersion)
{
    TGDimensionSettings settings;
    settings.SetExLen(1);
    settings.SetOSLen(2);
    settings.SetJustification(3);
    settings.SetWitnessExtend(4);
    settings.SetWitShort(5);
    settings.SetCDLeadLen(6);
    settings.SetVertTxtJust(2);
    // The sign is dropped: 0.5 is read back, before and after streaming.
    settings.SetTextPercentage(-0.5);
    settings.SetTextSpacing(8);
    settings.SetArrowOSAngle(9);
    settings.SetMinInsideLen(10);
    settings.SetStackHt(11);
    settings.SetLeaderTextOffset(12);
    EXPECT_EQ(settings.TextPercentage(), 0.5);

    const QByteArray bytes = Written(settings);
    EXPECT_EQ(bytes.size(), 92);
    const TGDimensionSettings copy = Streamed(settings, 94, short(2));
    EXPECT_EQ(Written(copy), bytes);
    EXPECT_EQ(copy.TextPercentage(), 0.5);
    EXPECT_EQ(copy.LeaderTextOffset(), 12);
    EXPECT_EQ(Streamed(settings, 27, short(2)).LeaderTextOffset(), 8);

    TGDimensionSettings old;
    // The last eight bytes are cut off, and with 1 in place of 2 the reader does without them: the
    // percentage becomes 1, while the stack height is still found.
    Read(old, Written(settings, 27).chopped(8), 27, short(1));
    EXPECT_EQ(old.TextPercentage(), 1);
    EXPECT_EQ(old.StackHt(), 11);
}
