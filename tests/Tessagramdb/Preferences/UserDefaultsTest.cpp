/*
 * Reads, changes and resets preferences through TGUserDefaults and compares them with what lies in
 * the store underneath and with the notifications that go out. The values are shared by the whole
 * process, so each test starts from a reset. Later tests cover what is kept in forms of its own:
 * attribute tables, window frames, moves, records in stream form, tool settings and the gradient.
 * Several of them damage stored data on purpose, since reading it must fail without spoiling the
 * value the caller holds.
 */
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include "BMUtilities/PreferenceManager.h"
#include "BMUtilities/TGUnitRecord.h"
#include "Platform/Defaults.h"
#include "Platform/NotificationCenter.h"
#include "Platform/UserFile.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/Attributes/Changes/TGToolAttr.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Attributes/TGGradient.h"
#include "Tessagramdb/Attributes/Tables/SharedResourceTable.h"
#include "Tessagramdb/Attributes/Tables/TGAttributeTables.h"
#include "Tessagramdb/Commands/TGToolID.h"
#include "Tessagramdb/Preferences/StoredRecord.h"
#include "Tessagramdb/Preferences/TGMoveSettings.h"

#include <gmock/gmock.h>

#include <numbers>

using Platform::Color;
using Platform::NotificationCenter;

namespace {

class UserDefaults : public testing::Test
{
protected:
    void SetUp() override { TGUserDefaults::Reset(); }
};

/// Counts how often a notification is posted.
class Counter
{
public:
    // The callback holds a pointer to this counter, so a counter has to stay where it was built.
    // It counts as long as it lives.
    explicit Counter(const QString& name)
        : mObserver(NotificationCenter::Default().Observe(name, [this](const auto&) { ++count; }))
    {
    }

    // Declared before the observer: it is zero before the first notification can arrive, and it
    // still exists while the observer is being removed.
    int count = 0;

private:
    Platform::NotificationObserver mObserver;
};

} // namespace

TEST_F(UserDefaults, StartWithTheDefaults)
{
    EXPECT_EQ(TGUserDefaults::BackgroundColor(), Color(1, 1, 1));
    EXPECT_EQ(TGUserDefaults::GuidelineColor(), Color(0.01, 0.67, 0.92));
    EXPECT_TRUE(TGUserDefaults::AllLayers());
    EXPECT_EQ(TGUserDefaults::MaxUndos(), 1'000'000);
    // Kept in radians; this is 45 degrees.
    EXPECT_EQ(TGUserDefaults::ChamferAng(), std::numbers::pi / 4);
    EXPECT_EQ(TGUserDefaults::DimRadString(), u"^^ R"_qs);
    EXPECT_EQ(TGUserDefaults::ReferenceNamePrefix(), u"Custom"_qs);
    EXPECT_TRUE(TGUserDefaults::TornOffWindowIDs().isEmpty());
    EXPECT_TRUE(TGUserDefaults::GuidelineGridIncr().Null());
}

TEST_F(UserDefaults, ChangesAreStoredAndAnnouncedOnce)
{
    const Counter counter(TGUserDefaults::_HideHatches_ChangeNotification);
    // The setter returns the value from before, hence false and then true. The second call changes
    // nothing, so it isn't announced.
    EXPECT_FALSE(TGUserDefaults::SetHideHatches(true));
    EXPECT_TRUE(TGUserDefaults::SetHideHatches(true));
    EXPECT_TRUE(TGUserDefaults::HideHatches());
    EXPECT_TRUE(CPreferenceManager::GetBoolean(u"TX10_HideHatches"_qs));
    EXPECT_EQ(counter.count, 1);

    TGUserDefaults::ResetHideHatches();
    EXPECT_FALSE(TGUserDefaults::HideHatches());
    // A reset removes the key instead of storing the default under it.
    EXPECT_FALSE(Platform::Defaults::Standard().Contains(u"TX10_HideHatches"_qs));
    TGUserDefaults::ResetHideHatches();
    // One for the change and one for each of the two resets.
    EXPECT_EQ(counter.count, 3) << "a reset is announced even when nothing was stored";
}

TEST_F(UserDefaults, KeepValuesOfEveryKind)
{
    TGUserDefaults::SetGuidelineColor(Color(0.1, 0.2, 0.3, 0.4));
    TGUserDefaults::SetSmartClickTolerance(7);
    TGUserDefaults::SetPickSlop(0.1);
    TGUserDefaults::SetDimLineString(u"L ^^"_qs);
    TGUserDefaults::SetRecentImportFiles({u"/a"_qs, u"/b"_qs});
    // A point with one coordinate of zero must come back as it is, not as an empty one.
    TGUserDefaults::SetGuidelineGridIncr({0, 3});
    EXPECT_EQ(TGUserDefaults::GuidelineColor(), Color(0.1, 0.2, 0.3, 0.4));
    EXPECT_EQ(TGUserDefaults::SmartClickTolerance(), 7);
    EXPECT_EQ(TGUserDefaults::PickSlop(), 0.1);
    // Index 7 leads to the string for lines, which was set above.
    EXPECT_EQ(TGUserDefaults::IndexedDimString(7), u"L ^^"_qs);
    EXPECT_EQ(TGUserDefaults::RecentImportFiles(), (QVariantList{u"/a"_qs, u"/b"_qs}));
    EXPECT_EQ(TGUserDefaults::GuidelineGridIncr(), TGPoint(0, 3));
}

TEST_F(UserDefaults, ATemporaryValueIsSeenAndAnnounced)
{
    // This read comes before the change, so a value remembered from it would show up in the next
    // checks.
    EXPECT_FALSE(TGUserDefaults::CrosshairOn());
    const Counter counter(TGUserDefaults::_CrosshairOn_ChangeNotification);
    {
        // Writes past the setter, straight to the key. The preference has to follow when the value
        // comes and again when it goes, with one notification each.
        const Platform::TemporaryDefault shown(u"TX10_CrosshairOn"_qs, true);
        EXPECT_TRUE(TGUserDefaults::CrosshairOn());
    }
    EXPECT_FALSE(TGUserDefaults::CrosshairOn());
    EXPECT_EQ(counter.count, 2);
}

TEST_F(UserDefaults, ObserversMayReadWhileEverythingIsReset)
{
    TGUserDefaults::SetSnapAperture(5);
    TGUserDefaults::SetAllLayers(false);
    std::vector<double> seen;
    const Platform::NotificationObserver observer = NotificationCenter::Default().Observe(
        TGUserDefaults::_SnapAperture_ChangeNotification, [&](const auto&) {
            // The observer must already see the default of 9 and not the old 5, and it must be
            // called just once.
            seen.push_back(TGUserDefaults::SnapAperture());
            // A first read in the middle of Reset must not disturb it; AllLayers is checked below
            // to see that the reset got to its end.
            TGUserDefaults::RulerHeight(); // read for the first time
        });
    TGUserDefaults::Reset();
    EXPECT_EQ(seen, std::vector<double>{9});
    EXPECT_EQ(TGUserDefaults::SnapAperture(), 9);
    EXPECT_TRUE(TGUserDefaults::AllLayers());
}

TEST_F(UserDefaults, PreferencesOfAnotherVersionAreRemoved)
{
    TGUserDefaults::SetRulerWidth(20);
    // The version matches, so the stored width survives.
    TGUserDefaults::InitPreference();
    EXPECT_EQ(TGUserDefaults::RulerWidth(), 20);

    // One below and one above the current 1027: newer preferences are given up just like older
    // ones.
    for (const int version : {1026, 1028}) {
        TGUserDefaults::SetRulerWidth(20);
        CPreferenceManager::Set(TGUserDefaults::preferencesVersionKey, version);
        // Puts the preferences into their file, which InitPreference then sets aside. Each round
        // expects one such file, so the one from the first round must not turn up in the second.
        ASSERT_TRUE(Platform::Defaults::Standard().Save());
        TGUserDefaults::InitPreference();
        EXPECT_EQ(
            Platform::UserFile::TakeFilesSetAside(Platform::UserFile::Unusable::ofAnotherVersion).size(), 1)
            << "whose user is to hear of it";
        // Back to the default, and the next line shows that the store has its current version
        // again.
        EXPECT_EQ(TGUserDefaults::RulerWidth(), 16);
        EXPECT_EQ(CPreferenceManager::GetInt(TGUserDefaults::preferencesVersionKey), 1027);
    }
}

TEST_F(UserDefaults, AttributeTablesAreKeptFromOneStartToTheNext)
{
    // Holds on to the table from before, whose contents must match after the new start.
    const auto dashes = AttributeTables().DashTable();
    AttributeTables().ColorTable()->assign({kRedColor(), kWhiteColor()});
    TGUserDefaults::WritePreferences();
    // Emptied after writing, so that the two colours can come from nowhere but the store.
    AttributeTables().ColorTable()->clear();
    TGUserDefaults::InitPreference();
    EXPECT_THAT(*AttributeTables().ColorTable(), testing::ElementsAre(kRedColor(), kWhiteColor()));
    EXPECT_EQ(*AttributeTables().DashTable(), *dashes);
}

TEST_F(UserDefaults, GreekTextSizeReachesTheDrawingSurface)
{
    const Counter redraws(u"TGInvalDrawingWindowsNotification"_qs);
    TGUserDefaults::SetGreekSize(5, false);
    TGUserDefaults::SetGreekSize(5, false);
    // The second call sets the same size and must not cause another redraw.
    EXPECT_EQ(redraws.count, 1);
    EXPECT_EQ(TGStrokeworks::GetGreekingSize(), 5);

    // The second reset finds the default in place already; it must still leave preference, store
    // and drawing surface at 2.
    for (int i = 0; i < 2; ++i) {
        TGUserDefaults::Reset();
        EXPECT_EQ(TGUserDefaults::GreekSize(), 2);
        EXPECT_EQ(CPreferenceManager::GetDouble(u"GreekTextSize"_qs), 2);
        EXPECT_EQ(TGStrokeworks::GetGreekingSize(), 2);
    }
}

TEST_F(UserDefaults, WindowsAndFiltersAreKeptByName)
{
    EXPECT_TRUE(TGUserDefaults::GetWindowRect(u"Layers"_qs).Null());
    TGUserDefaults::SetWindowRect(u"Layers"_qs, {1, 2, 3, 4});
    // Written straight under the window's plain key. It must not win over the frame that
    // SetWindowRect has stored.
    CPreferenceManager::Set(u"TX10.WindowRect.Layers"_qs, TGRect(5, 6, 7, 8).Dictionary());
    EXPECT_EQ(TGUserDefaults::GetWindowRect(u"Layers"_qs), TGRect(1, 2, 3, 4)) << "moved on another screen";
    // 72 points to an inch and 2.54 centimetres to an inch make 28.35 points.
    EXPECT_NEAR(TGUserDefaults::OffsetSnap().h, 72 / 2.54, 1e-9) << "a centimetre, in metric countries";

    EXPECT_FALSE(TGUserDefaults::EyeDropperFilters(20));
    TGUserDefaults::SetEyeDropperFilters(20, true);
    EXPECT_TRUE(TGUserDefaults::EyeDropperFilters(20));
    // Filter 0 is on without having been set, while filter 2 is off. Setting 20 must not spill
    // over to 2, although the numbers start alike.
    EXPECT_TRUE(TGUserDefaults::EyeDropperFilters(0));
    EXPECT_FALSE(TGUserDefaults::EyeDropperFilters(2));
}

TEST_F(UserDefaults, MovesAreKeptInTheirOrder)
{
    TGMoveSettings moves;
    EXPECT_EQ(moves.Current(), TGMoveData({0, 0}, TGMoveMode::relative));
    moves.Current() = {{1, 2}, TGMoveMode::byAngle};
    moves.Recents() = {{{3, 4}, TGMoveMode::absolute}, {{5, 6}, TGMoveMode::relative}};
    TGUserDefaults::SetMoveSettings(moves);

    const TGMoveSettings read(TGUserDefaults::MoveSettings());
    EXPECT_EQ(read.Current(), moves.Current());
    EXPECT_EQ(read.Recents(), moves.Recents());

    // The settings turn into a map, which is the form they are stored in. Bytes where a list
    // belongs give no recent moves, but the current one is still read.
    QVariantMap damaged = moves;
    damaged.insert(u"recents"_qs, QByteArray("no list"));
    EXPECT_TRUE(TGMoveSettings(damaged).Recents().empty());
    EXPECT_EQ(TGMoveSettings(damaged).Current(), moves.Current());
}

TEST_F(UserDefaults, RecordsAreKeptInTheirStreamForm)
{
    const QString key = u"TX10.TestRecord"_qs;
    const TGUnitRecord feet(kFeet, 2);
    TGUnitRecord read(kMetres, 3);
    // Nothing is stored yet: the call reports false.
    EXPECT_FALSE(GetStoredRecord(key, read));
    SetStoredRecord(key, feet);
    // The first 50 bytes of a good record, so reading starts well and then runs out of data. The
    // record passed in must keep its metres rather than end up half filled.
    CPreferenceManager::Set(u"TX10.Damaged"_qs, CPreferenceManager::GetData(key).left(50));
    EXPECT_FALSE(GetStoredRecord(u"TX10.Damaged"_qs, read));
    EXPECT_EQ(read, TGUnitRecord(kMetres, 3));
    // Storing over a record that can't be read first saves its bytes under the same key with
    // ".damaged" added, so nothing is lost for good.
    SetStoredRecord(u"TX10.Damaged"_qs, read);
    EXPECT_EQ(CPreferenceManager::GetData(u"TX10.Damaged.damaged"_qs),
              CPreferenceManager::GetData(key).left(50));
    EXPECT_TRUE(GetStoredRecord(key, read));
    EXPECT_EQ(read, feet);
}

TEST_F(UserDefaults, EveryToolKeepsItsAttributes)
{
    TGToolAttr attributes;
    attributes.Attributes().SetPenSize(3);
    // No settings are stored for this tool, so the call returns false and leaves the caller's pen
    // size of 3 alone.
    EXPECT_FALSE(TGUserDefaults::GetToolSettings(lineToolID, attributes));
    EXPECT_EQ(attributes.Attributes().PenSize(), 3);
    TGUserDefaults::SetToolSettings(lineToolID, attributes);
    TGToolAttr read;
    // Settings belong to one tool: those of the line tool must not show up for the oval tool.
    EXPECT_FALSE(TGUserDefaults::GetToolSettings(ovalToolID, read));
    EXPECT_TRUE(TGUserDefaults::GetToolSettings(lineToolID, read));
    EXPECT_EQ(read.Attributes().PenSize(), 3);

    TGTextStyleRecord style;
    style.SetFontSize(33);
    TGUserDefaults::SetNotationToolTextStyle(lineToolID, style);
    EXPECT_EQ(TGUserDefaults::NotationToolTextStyle(lineToolID).FontSize(), 33);
    // A tool without a stored style gets that of a fresh record, not the 33 of the other tool.
    EXPECT_EQ(TGUserDefaults::NotationToolTextStyle(ovalToolID).FontSize(), TGTextStyleRecord().FontSize());

    // The key under which SetToolSettings has stored the attributes, one for each tool by its
    // UUID.
    const QString key = u"TX10.TGToolAttr_"_qs + lineToolID.UUIDString();
    QByteArray damaged = CPreferenceManager::GetData(key);
    // Changes one letter of a class name inside the stream. The data keeps its length, so it is
    // the name that makes reading fail, not a missing end.
    damaged[damaged.indexOf("CMCo")] = 'X'; // an unknown class
    CPreferenceManager::Set(key, damaged);
    EXPECT_FALSE(TGUserDefaults::GetToolSettings(lineToolID, read));
}

TEST_F(UserDefaults, TheGradientInUseIsKept)
{
    EXPECT_FALSE(TGUserDefaults::DefaultGradient());
    TGGradient gradient;
    gradient.SetName(u"Dusk"_qs);
    TGUserDefaults::SetDefaultGradient(TGSharedResource<TGGradient>(gradient));
    // Setting no gradient is ignored, and the last one stays in use.
    TGUserDefaults::SetDefaultGradient(nullptr);
    ASSERT_TRUE(TGUserDefaults::DefaultGradient());
    EXPECT_EQ(TGUserDefaults::DefaultGradient()->Name(), u"Dusk"_qs);
}
