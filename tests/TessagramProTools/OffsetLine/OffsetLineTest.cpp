/*
 * Checks where the offset tool puts its lines, which distance counts and what Undo, Escape and
 * typing do. The constructor stores a known set of options, chooses the tool and draws a level
 * axis at 300, so that a result can be given as a list of heights to Has. Options are changed
 * through Set and the card's mode, where mode 0 takes the stored distance and mode 1 that of the
 * pointer.
 */
#include "Platform/Defaults.h"
#include "Tessagram/Application/Commands.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolServices.h"
#include "TessagramProTools/Favorites/FavoriteOffsets.h"
#include "TessagramProTools/SettingScenario.h"

namespace {

class OffsetLine : public SettingScenario
{
protected:
    OffsetLine()
    {
        Set("OffLnSet", QVariantMap{{"TheOffset", 40.0},
                                    {"DeckOffset", 70.0},
                                    {"ToScale", true},
                                    {"NbrOffsets", 1},
                                    {"PlaceGuides", false},
                                    {"DualOffset", false},
                                    {"ClickChoice", 0}});
        FindToolCard(fwOffsetLineToolID)->mode->SetMode(0);
        Choose(fwOffsetLineToolID);
        Given({axis});
    }
    static TGObject Level(double v) { return LineShape({100, v}, {400, v}); }
    testing::AssertionResult Has(std::vector<double> heights) const
    {
        Shapes lines{axis};
        for (const double v : heights)
            lines.push_back(Level(v));
        return SameShapes(Objects(), lines);
    }

    const TGObject axis = Level(300);
};

TEST_F(OffsetLine, GoesToTheSideOfThePointer)
{
    Dragging({200, 300}, {220, 260}).Run();
    EXPECT_TRUE(Has({260}));
    Undo();
    // With Alt there is a line on both sides, 40 away, wherever the pointer is.
    With({Qt::Key_Alt}, [&] { Dragging({200, 300}, {220, 310}); });
    EXPECT_TRUE(Has({260, 340}));
    Undo();
    SetScale(10);
    Dragging({200, 300}, {220, 310}).Run();
    // At 1 : 10 the 40 points are 4 on paper.
    EXPECT_TRUE(Has({304}));
}

TEST_F(OffsetLine, TakesEachEdgeThatItHighlights)
{
    const Platform::TemporaryDefault currentLayerOnly("TX10_AllLayers", false);
    db->AddLayer();
    ASSERT_TRUE(Objects().empty());
    // The axis is on the other layer, but its edge can still be taken. The new line lands on the
    // current layer.
    Dragging({200, 300}, {220, 260}).Run();
    EXPECT_TRUE(SameShapes(Objects(), {Level(260)}));
}

TEST_F(OffsetLine, HasTheColorOfTheLayerWhereItLies)
{
    const TGSharedResource<TGColor> red{TGColor(Platform::Colors::Red)};
    db->AddLayer();
    db->CurrentLayer()->SetLayerColor(true, red);
    const auto colorOfNew = [&](int layer) {
        Dragging({200, 300}, {220, 260}).Run();
        const Shapes lines = LiveObjects(db->GetLayer(layer)->LayerList());
        return lines.empty() ? TGSharedResource<TGColor>() : lines.back().PenColor();
    };
    EXPECT_EQ(colorOfNew(0), axis.PenColor());
    Undo();
    Set("OffLnSet", QVariantMap{{"OnCurrLayer", true}});
    EXPECT_EQ(colorOfNew(1), red);
    // The constructor does not set this option, so the test has to put it back itself.
    Set("OffLnSet", QVariantMap{{"OnCurrLayer", false}});
}

TEST_F(OffsetLine, CountsAndDoublesByThePointer)
{
    FindToolCard(fwOffsetLineToolID)->mode->SetMode(1);
    Set("OffLnSet", QVariantMap{{"NbrOffsets", 2}, {"DualOffset", true}});
    Dragging({200, 300}, {220, 320}).Run();
    // The pointer is 20 away, which replaces the stored 40. A count of 2, doubled, gives four
    // lines at steps of 20.
    EXPECT_TRUE(Has({320, 340, 360, 380}));
    // An invalid count is ignored.
    Set("OffLnSet", QVariantMap{{"NbrOffsets", 70000}, {"ClickChoice", 9}});
    EXPECT_EQ(Setting("OffLnSet").toMap()["NbrOffsets"], 2);
}

TEST_F(OffsetLine, ADistanceThatIsTypedInTheOptionsCounts)
{
    ToolModeRec& mode = *FindToolCard(fwOffsetLineToolID)->mode;
    for (const bool isDual : {false, true}) {
        Set("OffLnSet", QVariantMap{{"DualOffset", isDual}});
        // Set anew in each round, because typing a distance can change it: a single distance
        // brings back mode 0, while with two distances mode 1 stays.
        mode.SetMode(1);
        player->Do([this] { CallCurrentToolDialog(db); }).Do([&] {
            Enter(OpenDialog(), "Offset:Global", "7");
            EXPECT_EQ(mode.TheMode(), isDual ? 1 : 0);
            OpenDialog().reject();
        });
        player->Run();
    }
}

TEST_F(OffsetLine, OnPaperTheTypedDistanceStaysTheSameSize)
{
    SetScale(10);
    player->Do([this] { CallCurrentToolDialog(db); }).Do([&] {
        Enter(OpenDialog(), "Offset:Global", "10");
        Enter(OpenDialog(), "With Alt:", "20");
        OpenDialog().accept();
    });
    player->Run();
    const QVariantMap lengths = Setting("OffLnSet").toMap();
    // The 10 inches are 720 points in true size and 72 on paper at 1 : 10. The 20 inches for Alt
    // are 1440 and 144.
    EXPECT_EQ(lengths["TheOffset"], 720);
    EXPECT_EQ(lengths["OnPOffset"], 72);
    EXPECT_EQ(lengths["OnPDeckOff"], 144);
}

TEST_F(OffsetLine, AFavoriteDistanceCountsAsSoonAsItIsChosen)
{
    struct Favorites : FavoriteOffsets
    {
        Favorites() : FavoriteOffsets("org.tessagram.FernworksFavoriteOffsets.plist", "FavoriteOffsets", {})
        {
        }
    } favorites;
    BaseOffset favorite;
    favorite.TheOffset = 25;
    favorites.AddSetup(favorite);
    favorites.WriteOut();
    Choose(selectionToolID);
    // Choosing the tool again brings the new favorite into its dock. It can then be deleted from
    // the file at once, so that it does not outlast the test.
    Choose(fwOffsetLineToolID);
    favorites.DeleteSetup(0);
    favorites.WriteOut();

    const ToolCard& card = *FindToolCard(fwOffsetLineToolID);
    card.mode->SetMode(1);
    card.dock().back().press(db, {});
    Dragging({200, 300}, {220, 260}).Run();
    // The favorite's 25 gives 300 - 25 = 275. If the mode set above still counted, the line would
    // be under the pointer at 260.
    EXPECT_TRUE(Has({275}));
}

TEST_F(OffsetLine, InAChainEachClickGoesOnFromTheLineBefore)
{
    Set("OffLnSet", QVariantMap{{"ClickChoice", 1}});
    Dragging({200, 300}, {220, 330});
    Clicking({220, 360});
    Clicking({230, 390});
    Tapping(Qt::Key_Escape).Run();
    // Each line is 40 from the one before, on the side of the click: 360 is below 340, so the next
    // is at 380.
    EXPECT_TRUE(Has({340, 380, 420}));
    Undo();
    EXPECT_TRUE(Has({340, 380})) << "Undo takes the last one back";
    Redo();
    EXPECT_TRUE(Has({340, 380, 420}));
    for (int line = 0; line < 3; ++line)
        Undo();
    Dragging({200, 300}, {220, 330});
    Clicking({220, 360}).Move(At({220, 400})).Do([] { PerformCommand(cmdSelectAll); }).Run();
    EXPECT_TRUE(Has({340, 380})) << "a command ends it as well";
}

TEST_F(OffsetLine, ATypedChainGoesOnTheWayItWent)
{
    Set("OffLnSet", QVariantMap{{"ClickChoice", 1}});
    Pressing({200, 300}).Move(At({220, 290}));
    Typing({"1"});
    Releasing({220, 290});
    Typing({"1"});
    Typing({"-0.5"});
    Tapping(Qt::Key_Escape).Run();
    // The first inch goes up, as the pointer did: 300 - 72 = 228. The second goes on to 156, and
    // minus half an inch goes back 36 to 192.
    EXPECT_TRUE(Has({228, 156, 192}));
}

TEST_F(OffsetLine, EscapeLeavesAllAsItWas)
{
    const quint64 place = UndoPlace();
    Pressing({200, 300}).Move(At({200, 350}));
    Tapping(Qt::Key_Escape);
    Releasing({200, 350}).Run();
    EXPECT_TRUE(Has({}));
    EXPECT_EQ(UndoPlace(), place);
}

TEST_F(OffsetLine, PlacesGuideLines)
{
    Set("OffLnSet", QVariantMap{{"PlaceGuides", true}});
    const size_t before = LiveObjects(db->GuideLineList()).size();
    Dragging({200, 300}, {220, 330}).Run();
    EXPECT_TRUE(Has({}));
    EXPECT_EQ(LiveObjects(db->GuideLineList()).size(), before + 1);
    SetScale(10);
    db->AddLayer()->SetEffectiveScale(50);
    Dragging({200, 300}, {220, 310}).Run();
    // The axis's layer is at 1 : 10, so 40 becomes 4. At the 1 : 50 of the new layer it would be
    // 0.8.
    EXPECT_NEAR(db->GuideLineList().LastObject()->Line().p1.v, 304, 1e-6) << "as on the axis's layer";
}

} // namespace
