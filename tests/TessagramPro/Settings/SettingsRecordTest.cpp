/*
 * Checks how a settings struct travels to a property list file and back, and what becomes of
 * unusable entries, damaged files and changes made by another program. The tests fill a Store,
 * send it through WriteSettingsFile and ReadSettingsFile, and compare whole records by the text
 * that Written makes of them. What was last read or written under a file name decides how the next
 * write to it is merged, so the tests use different names and the order of calls within a test
 * matters. The last test covers a record that goes through a binary stream instead.
 */
#include "TessagramPro/Settings/SettingsRecord.h"

#include "Harness/AlertAnswers.h"
#include "Platform/PropertyList.h"
#include "Platform/Text/TextAttributes.h"
#include "Platform/UserFile.h"
#include "Strokeworks/Gradient.h"
#include "TessagramPro/Settings/BaseOffset.h"
#include "TessagramPro/Settings/PlistUtils.h"
#include "TessagramPro/Settings/SettingsFile.h"
#include "TessagramPro/Settings/ToolSettings.h"
#include "TessagramPro/Tools/Dimensions/DimLineSettings.h"
#include "Tessagramdb/Attributes/TGTextStyleRecord.h"
#include "Tessagramdb/Files/TGSimpleStream.h"

#include <gtest/gtest.h>

#include <QDir>
#include <QFile>

namespace {

// The struct passes itself to its base as template argument, so the base can reach Keys without a
// virtual function. The initial values here are what a test gets back for an entry that can't be
// used.
struct Store : SettingsRecord<Store>
{
    short Count = 2;
    TGPoint Apex{72, 72};
    RGBColor Color = kRedRGB;
    aExtArcSetting Arc;
    aDimLineRec Dimension;
    std::vector<BaseOffset> Favourites;
    TGTextStyleRecord Style;
    TGGradientData Gradient;

    // This one list serves both directions, as Store has no other code for reading or writing. The
    // strings are the keys in the file, so a renamed one no longer finds its stored value.
    void Keys(SettingKeys& key)
    {
        // The last two arguments are the limits. A stored 0 lies outside them and leaves Count at
        // 2.
        key("Count", Count, 1, 100);
        key("Apex", Apex);
        key("Color", Color);
        key("Arc", Arc);
        key("Dimension", Dimension);
        key("Favourites", Favourites);
        key("Style", Style);
        key("Gradient", Gradient);
    }
};

QVariantMap Map(const char* key, const QVariant& value)
{
    return {{key, value}};
}

std::string Written(const Store& store)
{
    return Platform::PropertyList::Write(Setting::To(store)).toStdString();
}

} // namespace

TEST(SettingsRecord, ComesBackFromItsFile)
{
    Store store;
    store.Count = 7;
    store.Apex = {10, 20};
    store.Color = {1, 2, 65535};
    store.Arc.SizeUnit = kSizeInInches;
    store.Dimension.EngChoice = kEngFeetAndInches;
    // The first entry keeps its defaults and the second is changed below, so both the length and
    // the order of the list must survive.
    store.Favourites.resize(2);
    store.Favourites[1].TheOffset = 0.1;
    store.Favourites[1].TheUnits.SetScale(48);
    store.Style = {"Times", 9, 0, kRedColor(), Platform::TextAlignment::Right, 1};
    store.Gradient.SetType(kRadialGradient);
    store.Gradient.Colors().push_back({0.5, 0, 0, 0.5, 0.25});
    ASSERT_TRUE(WriteSettingsFile("Example.plist", store));
    EXPECT_EQ(ReadSettingsFile("Example.plist")["Apex"], (QVariantMap{{"x", 10.0}, {"y", 20.0}}));

    Store read;
    ReadSettingsFile("Example.plist", read);
    // Half of 65535 is 32767.5, which comes back as 32767. The fourth number, written as 0.5,
    // comes back as 1, so the expected stop is adjusted in both respects before the comparison.
    store.Gradient.Colors().back().SetColor(32767.0 / 65535, 0, 0, 1); // stops are read with 16 bits
    EXPECT_EQ(Written(read), Written(store));
    EXPECT_EQ(read.Dimension.DiaSuffix, u"Ø"_qs);
    EXPECT_EQ(read.Favourites.at(1).TheUnits.Scale(), 48);
    EXPECT_EQ(read.Style.FontSize(), 9);
    EXPECT_EQ(read.Gradient.Colors().at(2), TGGradientColor(32767.0 / 65535, 0, 0, 1, 0.25));
}

TEST(SettingsRecord, WhatIsOfNoUseCountsAsMissing)
{
    const QByteArray style = Setting::To(TGTextStyleRecord("Times", 9, 0, kRedColor(), {}, 1)).toByteArray();
    // Each entry must leave the record at its defaults. 65536 + 5 would turn into a valid 5 if it
    // were cut to 16 bits before the limits are checked. The altered style keeps its length, so
    // only the class name in it is wrong.
    const QVariantMap useless[] = {
        Map("Count", "12"),
        Map("Count", 0),
        Map("Count", 65536 + 5),
        Map("Count", QVariantList{3}),
        Map("Apex", 3),
        Map("Apex", Map("x", qInf())),
        Map("Color", Map("r", -1)),
        Map("Arc", Map("TheRadius", qQNaN())),
        Map("Arc", Map("TheRadius", -1.0)),
        Map("Arc", Map("SizeUnit", 3)),
        Map("Arc", Map("ToScale", "yes")),
        Map("Dimension", Map("EngChoice", 3)),
        Map("Dimension", Map("RadSuffix", 4)),
        Map("Favourites", QVariantList{1, "two"}),
        Map("Style", style.chopped(9)),
        Map("Style", QByteArray(style).replace("CMCo", "XMCo")), // an unknown class
        Map("Gradient", "none"),
    };
    for (const QVariantMap& content : useless) {
        Store store;
        store.Read(content);
        EXPECT_EQ(Written(store), Written(Store())) << Platform::PropertyList::Write(content).constData();
    }

    // Valid values beside an invalid one still count, and so do numbers of another type.
    Store store;
    // Here 5.0 fills a short and 1 counts as true, while "mm" is no number for SizeUnit and is
    // skipped without spoiling its neighbours in the same nested record.
    store.Read({{"Count", 5.0}, {"Arc", QVariantMap{{"TheRadius", 36}, {"SizeUnit", "mm"}, {"ToScale", 1}}}});
    EXPECT_EQ(store.Count, 5);
    EXPECT_EQ(store.Arc.TheRadius, 36);
    EXPECT_TRUE(store.Arc.ToScale);
    EXPECT_EQ(NSReadEnum("Mode", Map("Mode", 7), 1), 7);
    // 70000 gives way to the fallback 1; cut to 16 bits it would have become 4464.
    EXPECT_EQ(NSReadEnum("Mode", Map("Mode", 70000), 1), 1);
}

TEST(SettingsRecord, ADamagedFileIsKeptBesideTheNewOne)
{
    QFile file(UserLibraryPreferencesPath("Damaged.plist"));
    ASSERT_TRUE(file.open(QIODevice::WriteOnly));
    // The text breaks off within a key. Its 21 bytes are counted again below in the copy that is
    // kept.
    file.write("<plist><dict><key>Cou");
    file.close();

    // This must exist before the file is read, because the alert comes up during the calls below.
    // One answer is enough for reading and writing together.
    const AlertAnswers alerts({"OK"});
    Store store;
    ReadSettingsFile("Damaged.plist", store);
    EXPECT_TRUE(WriteSettingsFile("Damaged.plist", store));
    EXPECT_EQ(ReadSettingsFile("Damaged.plist")["Count"], 2);
    EXPECT_EQ(QFile(file.fileName() + ".damaged").size(), 21);
    EXPECT_EQ(alerts.Texts().size(), 1);
}

TEST(SettingsRecord, OnlyWhatWasChangedHereReplacesWhatAnotherProgramHasStored)
{
    const QString path = UserLibraryPreferencesPath("Shared.plist");
    WriteSettingsFile("Shared.plist", QVariantMap{{"Ours", 1}, {"Theirs", 1}});
    // Writing through UserFile goes past WriteSettingsFile, as another program would, so the
    // values last known here remain 1 and 1.
    Platform::UserFile::Write(path, {{"Ours", 1}, {"Theirs", 2}});
    // Ours differs from the last known 1 and is stored as 3. Theirs is still the known 1, so it
    // counts as unchanged here and the 2 in the file stays.
    WriteSettingsFile("Shared.plist", QVariantMap{{"Ours", 3}, {"Theirs", 1}});
    EXPECT_EQ(ReadSettingsFile("Shared.plist"), (QVariantMap{{"Ours", 3}, {"Theirs", 2}}));
    const auto unchanged = Platform::FileState::Of(path);
    EXPECT_TRUE(WriteSettingsFile("Shared.plist", ReadSettingsFile("Shared.plist")));
    EXPECT_EQ(Platform::FileState::Of(path), unchanged); // not written again

    Store store; // two programs have both started without a file
    ReadSettingsFile("Begun.plist", store);
    Platform::UserFile::Write(UserLibraryPreferencesPath("Begun.plist"), {{"Count", 7}});
    // Only Apex differs from what was read. Count is still the default 2 and must not overwrite
    // the 7 in the file.
    store.Apex = {1, 1};
    WriteSettingsFile("Begun.plist", store);
    ReadSettingsFile("Begun.plist", store);
    EXPECT_EQ(store.Count, 7);
    EXPECT_EQ(store.Apex, TGPoint(1, 1));

    // Nested records are merged value by value, so both changes to Arc survive. A color is taken
    // as a whole, since green from one side and blue from the other could add up to a color that
    // neither has chosen.
    Store theirs = store; // changes one value of a record, and a color that both change
    theirs.Arc.TheRadius = 5;
    theirs.Color = {0, 65535, 0};
    Platform::UserFile::Write(UserLibraryPreferencesPath("Begun.plist"), Setting::To(theirs).toMap());
    store.Arc.AppendAsBez = !store.Arc.AppendAsBez;
    store.Color = {0, 0, 65535};
    WriteSettingsFile("Begun.plist", store);
    // From here on, theirs serves as the expected result: it keeps its own radius and takes the
    // two values that were changed in store.
    theirs.Arc.AppendAsBez = store.Arc.AppendAsBez;
    theirs.Color = store.Color;
    ReadSettingsFile("Begun.plist", store);
    EXPECT_EQ(Written(store), Written(theirs));

    const QString list = UserLibraryPreferencesPath("List.plist");
    WriteListFile("List.plist", {"old", "gone"});
    Platform::PropertyList::WriteFile(list, QVariantList{"old", "gone", "theirs"});
    // Compared with the list last written here, "gone" was removed and "ours" added. Both changes
    // are applied to the list now in the file, where "theirs" stays and "ours" goes to the end.
    WriteListFile("List.plist", {"old", "ours"});
    EXPECT_EQ(ReadListFile("List.plist"), (QVariantList{"old", "theirs", "ours"}));
}

TEST(SettingsRecord, AFailedWriteIsReportedOnce)
{
    // A directory of that name stands where the file should go, so the write fails however often
    // it is tried.
    ASSERT_TRUE(QDir().mkpath(UserLibraryPreferencesPath("Blocked.plist")));
    const AlertAnswers alerts({"OK"});
    for (int time = 0; time < 2; ++time)
        EXPECT_FALSE(WriteSettingsFile("Blocked.plist", QVariantMap{{"Count", 2}}));
    EXPECT_EQ(alerts.Texts().size(), 1);
    EXPECT_TRUE(alerts.Texts().value(0).endsWith("will not be replaced."));
}

TEST(SettingsRecord, ASectionLineGoesThroughAStream)
{
    aStdSectRec section;
    section.ShtStr = "B2";
    section.TailType = 3;
    section.ArchFontSize = 10.7;
    section.ReversedText = true;
    TGSimpleStream out(TGStreamBase::kNoHeader);
    section.Put(out);
    EXPECT_EQ(out.StreamSize(), 8 + 3 + 24 + 2 + 4 + 5);

    // Both streams are opened with kNoHeader, so they agree on where the data begins.
    TGSimpleStream in(out.StreamData(), TGStreamBase::kNoHeader);
    aStdSectRec read;
    read.Get(in);
    // The stream drops the fraction of the font size, 10.7 becoming 10, so the original is
    // adjusted before the comparison.
    section.ArchFontSize = 10;
    EXPECT_EQ(Setting::To(read), Setting::To(section));
    EXPECT_EQ(read.GetMinLength(8), 32);

    // Put writes the negative size without complaint; it is Get that refuses it, and B1Dia ends as
    // 31.5.
    section.B1Dia = -5;
    TGSimpleStream damaged(TGStreamBase::kNoHeader);
    section.Put(damaged);
    TGSimpleStream again(damaged.StreamData(), TGStreamBase::kNoHeader);
    read.Get(again);
    EXPECT_EQ(read.B1Dia, 31.5);
}
