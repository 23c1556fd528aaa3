/*
 * Checks the settings records of the symbols: how they are stored in a map, how they pass through
 * a binary stream and which values they refuse. Most tests compare whole records by their stored
 * form, so a field that goes astray shows up without being named. Reading starts from a default
 * record, and what is missing or unusable leaves the default standing. The last tests cover the
 * records' own calculations, for scales, slopes, vehicles and projection lines.
 */
#include "TessagramDoorsWindows/DoorWindDRec.h"
#include "TessagramPro/Geometry/Figures.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Files/TGSimpleStream.h"

namespace {

QVariantMap Stored(const DoorWindDRec& settings)
{
    return Setting::To(settings).toMap();
}

DoorWindDRec ReadFrom(const QVariantMap& stored)
{
    DoorWindDRec settings;
    settings.Read(stored);
    return settings;
}

TEST(SymbolSettings, FiveKeysStandBesideTheirRecordsAndAreReadOnlyWithThem)
{
    DoorWindDRec settings;
    settings.stdElevRec.Arrows[3] = {'X', true};
    settings.JunctionBoxSetting.BoxStr = u"J"_qs;
    QVariantMap stored = Stored(settings);
    // The letter of arrow 0 stands as a number, 78 for 'N', in the outer map, while the flag of
    // arrow 3 lies inside the record's own map. The junction box is split likewise, with BoxStr
    // left outside.
    EXPECT_EQ(stored["TheElevA0Char"], 78);
    EXPECT_EQ(stored["stdElevRec"].toMap()["TheElevA3Bool"], true);
    EXPECT_EQ(stored["JunctionBoxSetting"].toMap().keys(), QStringList{"Reversed"});
    EXPECT_EQ(Stored(ReadFrom(stored)), stored);

    aJunctionBoxRec box;
    // The box's Read gets the outer map and its own key, because BoxStr has to be fetched from
    // beside the record.
    box.Read("JunctionBoxSetting", stored);
    QVariantMap alone;
    box.Write("Box", alone);
    EXPECT_EQ(alone["BoxStr"], "J");

    // The loose keys are still in the map, but without their records they must have no effect.
    stored.remove("stdElevRec");
    stored.remove("JunctionBoxSetting");
    EXPECT_EQ(Stored(ReadFrom(stored)), Stored({}));
}

TEST(SymbolSettings, ValuesOfNoUseCountAsMissing)
{
    const std::tuple<const char*, const char*, QVariant> cases[] = {{"ArmorCable", "TheDia", 0},
                                                                    {"HighwaySymbol", "RoadSign", 18},
                                                                    {"ReceptSetting", "FaceDir", 4},
                                                                    {"LightFixSetting", "TheType", 8},
                                                                    {"TheAutoTurn", "TheVehicle", -1},
                                                                    {"SlopeSetting", "Run", 0},
                                                                    {"ProjLnSet", "LineMode", 3},
                                                                    {"Stair", "NbrOfRisers", 0},
                                                                    {"PanelToolSetting", "LastFOffset", 5},
                                                                    {"TheShingle", "Width", "wide"}};
    for (const auto& [record, key, value] : cases) {
        // An unknown key would be ignored and the comparison would pass for nothing, so the key is
        // first shown to exist.
        ASSERT_TRUE(Stored({})[record].toMap().contains(key)) << key;
        EXPECT_EQ(Stored(ReadFrom({{record, QVariantMap{{key, value}}}})), Stored({})) << key;
    }
}

TEST(SymbolSettings, AListOfOffsetsChangesOnlyThePlacesThatItFills)
{
    aPanelRec panel;
    // Places are filled by position. "two" is no number, so the second place keeps its 36, and the
    // short list leaves 12 and 6 alone. The third POffsetList value has no place and is dropped.
    panel.Read({{"FOffsetList", QVariantList{1, "two", 3}}, {"POffsetList", QVariantList{7, 8, 9}}});
    EXPECT_EQ(panel.FOffsetList, (std::array<double, 5>{1, 36, 3, 12, 6}));
    EXPECT_EQ(panel.POffsetList, (std::array<double, 2>{7, 8}));
}

// Writes a changed record to a stream, checks the size in bytes and reads it into a default
// record. The size is checked separately because a field left out by both Put and Get would go
// unnoticed if it held its default. Both streams go without a header, so the size counts the
// record alone.
template <typename Record>
void ExpectToSurviveStream(const QVariantMap& changes, qint64 size)
{
    Record written, read;
    written.Read(changes);
    TGSimpleStream out(TGStreamBase::kNoHeader);
    written.Put(out);
    EXPECT_EQ(out.StreamSize(), size);
    TGSimpleStream in(out.StreamData(), TGStreamBase::kNoHeader);
    read.Get(in);
    EXPECT_EQ(Setting::To(read), Setting::To(written));
}

TEST(SymbolSettings, SurviveAStream)
{
    ExpectToSurviveStream<aStdDetTitleRec>({{"BubType", 2}, {"ShtStr", "B-7"}, {"SizeUnit", 2}},
                                           1 + 28 + 8 + 2 + 1);
    ExpectToSurviveStream<aPlanTitleRec>({{"TitleStr", "ROOF"}, {"WhichArrow", 3}}, 17 + 1 + 2);
    ExpectToSurviveStream<aPanelRec>({{"POffsetList", QVariantList{7, 8}}, {"Linked", true}}, 2 + 4 + 56 + 5);
}

TEST(SymbolSettings, ListsAndLimits)
{
    // Index 19 is the last that names a scale. Beyond it, and below 0, just the prefix remains.
    for (const auto& [index, expected] : {std::pair{5, "SCALE: 1 1/2\" = 1'-0\""},
                                          {18, "SCALE: 1:100"},
                                          {19, "NOT TO SCALE"},
                                          {20, "SCALE: "},
                                          {-1, "SCALE: "}}) {
        QString text;
        SetScaleString(short(index), text);
        EXPECT_EQ(text, expected);
    }
    aFinishRec finish;
    // Indexes 19 and -1 name no entry and must leave the string of index 18 as it is.
    for (const short index : {18, 19, -1})
        finish.SetCurrStr(index);
    EXPECT_EQ(finish.CurrStr, "WT-");

    // A zero on either side is out of limits. Otherwise the ratio decides: 1 / 1000 is too flat
    // and 1210 / 10 = 121 too steep, while 0.0018 and 120 are still accepted below.
    for (const auto& [rise, run] : {std::pair{0, 864}, {432, 0}, {1, 1000}, {1210, 10}})
        EXPECT_TRUE(RiseRunOutofLimits(rise, run)) << rise;
    EXPECT_FALSE(RiseRunOutofLimits(1.8, 1000));
    EXPECT_FALSE(RiseRunOutofLimits(1200, 10));
}

TEST(SymbolSettings, VehiclesHaveTheirMeasures)
{
    AutoTurnRec turn;
    int vehicle = 0;
    for (const auto& [length, phases] : {std::pair{13622.4, 1}, {43200, 2}, {56160, 3}, {48384, 2}}) {
        turn.TheVehicle = TurningVehicle(vehicle++);
        EXPECT_EQ(turn.Length(), length);
        EXPECT_EQ(turn.Phases(), phases);
    }
    // The turn still holds the last vehicle, 48384 long. That exceeds the drawing at the default
    // scale, but at 1 : 150 it shrinks to about 323 and fits.
    TGDB db;
    db.SetDrawingSize({1000, 2000});
    EXPECT_TRUE(turn.TooBigForWindow(&db));
    // This is a copy, so the new scale takes effect only through SetDefaultUnits.
    TGUnitRecord units = db.DefaultUnits();
    units.SetScale(150);
    db.SetDefaultUnits(units);
    EXPECT_FALSE(turn.TooBigForWindow(&db));
}

TEST(ProjectionLines, TheReferenceLineRunsFromEdgeToEdge)
{
    TGDB db;
    db.SetDrawingSize({400, 300});
    ProjLineChoices choices;
    // Both points lie on y = 0.75 x, which meets the edges of the 400 by 300 drawing at two
    // opposite corners. The second line runs above the drawing and misses it, so the first one's
    // ends must remain.
    choices.SetReferenceLine(&db, {40, 30}, {80, 60});
    choices.SetReferenceLine(&db, {0, -5}, {10, -5});
    EXPECT_TRUE(Near(choices.PLPt1, {0, 0}));
    EXPECT_TRUE(Near(choices.PLPt2, {400, 300}));
}

TEST(ProjectionLines, EachModeMarksTheFoot)
{
    TGDB db;
    ProjLineChoices choices;
    TGPoint foot;
    TGObject mark;
    // The reference line stands at x = 234 here, and the mark reaches 18 to either side of the
    // foot. The second point lies on the line itself, where point and foot coincide and give no
    // direction, yet the mark is the same.
    for (const TGPoint picked : {TGPoint(100, 500), TGPoint(234, 500)}) {
        choices.GetProjLineObj(&db, picked, foot, mark);
        EXPECT_EQ(mark.Bounds(), TGRect(216, 500, 252, 500));
    }
    // In this mode the mark runs from the picked point to the foot, from 100 to 234. The next mode
    // leaves a single point at the foot.
    choices.LineMode = ProjectionMark::lineFromPoint;
    choices.GetProjLineObj(&db, {100, 50}, foot, mark);
    EXPECT_EQ(mark.Bounds(), TGRect(100, 50, 234, 50));
    choices.LineMode = ProjectionMark::point;
    choices.GetProjLineObj(&db, {100, 70}, foot, mark);
    EXPECT_TRUE(Near(mark.DataPoint(), {234, 70}));
}

} // namespace
