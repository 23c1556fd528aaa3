#include "Tessagramdb/Attributes/Changes/MiscPalSettings.h"
#include "Tessagramdb/Attributes/Changes/TGToolAttr.h"
#include "Tessagramdb/Files/SharedResourceStreams.h"

#include "Tessagramdb/RecordStreams.h"

TEST(MiscPalSettings, KeepEverything)
{
    MiscPalSettings settings;
    settings.SetOvalRad(3);
    settings.SetNumSides(8);
    settings.SetArcTextInfo(TGTextStyleRecord());
    settings.dimDefaults[9].SetTolerance2(0.25);
    const MiscPalSettings copy = Streamed(settings);
    EXPECT_EQ(Written(copy), Written(settings));
    EXPECT_EQ(copy.NumSides(), 8);
    EXPECT_EQ(copy.AtrcTextInfo().Font(), TGTextStyleRecord().Font());
    EXPECT_EQ(copy.dimDefaults[9].Tolerance2(), 0.25);
}

// The size is that in a drawing file, where the tables have already written the colors.
TEST(MiscPalSettings, HaveTheSizeOfDrawingFiles)
{
    TGSimpleStream stream(TGStreamBase::kNoHeader);
    stream.SetStreamVersion(94);
    PutRCP(stream, kBlackColor());
    const auto start = stream.CurPos();
    MiscPalSettings settings;
    settings.SetArcTextInfo(TGTextStyleRecord(u"Courier"_qs, 10, 0, kBlackColor(), {}, 1));
    settings.Put(stream);
    EXPECT_EQ(stream.CurPos() - start, 26 + 63 + 61 + 61 + 240);
}

TEST(MiscPalSettings, OldDrawingsHoldOnlyTheSizesOfText)
{
    MiscPalSettings settings;
    TGTextStyleRecord style = settings.TextInfo();
    style.SetFontSize(17.8);
    settings.SetTextInfo(style);
    style.SetFontSize(0.5);
    settings.SetDTextInfo(style);
    const MiscPalSettings copy = Streamed(settings, 69);
    EXPECT_EQ(copy.TextInfo().Font(), Platform::Font(u"Helvetica"_qs, 17));
    EXPECT_EQ(copy.DTextInfo().FontSize(), 9);
    EXPECT_EQ(copy.dimDefaults[1].Accuracy(), 7);
}
