/*
 * Tests three tools that work with what is already there: one places the current symbol, one lays
 * a break symbol over lines and may cut them, and one attaches two objects to each other. The
 * section break and attach tests mostly hand a scene, clicks and the expected drawing to a helper
 * that compares them. What the tools do with the objects depends on stored options, which have to
 * be set before the clicks. Symbols come from a separate drawing, so placing one also has to bring
 * its definition along.
 */
#include "BMUtilities/PreferenceManager.h"
#include "Harness/AlertAnswers.h"
#include "Tessagram/Tools/ToolScenario.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/CurrentSymbol.h"
#include "Tessagramdb/Operations/Attach.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/ToolsInHand.h"

namespace {

using T = TGObjectType;

struct SymbolTool : Scenario
{
};

struct SectionBreakTool : ToolScenario
{
    static void Cutting(int option) { CPreferenceManager::Set(u"SBreakTool_TrimSetting"_qs, option); }

    /// The arcs of the symbol bulge by a tenth of its length, which makes their radius 0.3625 times the
    /// length.
    static TGObject Symbol(const TGPoint& from, const TGPoint& to)
    {
        // An arc over half the length L with a bulge of L/10 has the radius (L²/16 + L²/100) /
        // (L/5) = 0.3625 L. For a length of 100 the radius is 36.25, the centres lie 26.25 beside
        // the axis, and half the opening is about 43.6 degrees.
        const double length = LineLength(from, to), radius = 0.3625 * length, inset = radius - length / 10;
        const double half = RadToDeg(std::asin(length / 4 / radius));
        // The arcs are laid out along the horizontal axis from the origin; the pose then turns
        // them and moves them to the first point. Two arcs enclose the first half of the length
        // and one spans the second, so swapping the points gives another symbol.
        const Pose pose{(to - from).Angle(), from};
        TGObject group(T::grp);
        group.GroupList().Append(nullptr, pose(ArcShape({length / 4, inset}, radius, -half, 2 * half)));
        group.GroupList().Append(nullptr, pose(ArcShape({length / 4, -inset}, radius, 180 - half, 2 * half)));
        group.GroupList().Append(nullptr, pose(ArcShape({length * 0.75, inset}, radius, -half, 2 * half)));
        return group;
    }
};

struct AttachTool : ToolScenario
{
    ~AttachTool() override { TGUserDefaults::ResetAttachConvOpt(); }

    /// Also skips the half second after which the program returns to the Selection Tool.
    void ExpectOfClicks(const Shapes& scene, const std::vector<TGPoint>& clicks, const Shapes& result)
    {
        Expect(scene, attachToolID, clicks, result);
        // Takes only active timers that belong directly to the application, and makes them due at
        // the next pass through the event loop.
        for (QTimer* timer : qApp->findChildren<QTimer*>(Qt::FindDirectChildrenOnly))
            if (timer->isActive())
                timer->start(0);
        QCoreApplication::processEvents();
        EXPECT_EQ(Chosen(), selectionToolID);
    }
};

} // namespace

TEST_F(SymbolTool, AsksForASymbolInTheStripThenShowsItAndPlacesItWhereTheButtonIsReleased)
{
    {
        const AlertAnswers noAlerts;
        Choose(symbolToolID);
        EXPECT_EQ(ToolRemark(), u"Choose or create a symbol in the sidebar's Symbols tab"_qs);
        // Without a current symbol the click must store nothing and still leave the user a remark.
        Click({100, 100});
        EXPECT_TRUE(Objects().empty());
        EXPECT_FALSE(ToolRemark().isEmpty());
    }
    // The symbol lives in a drawing of its own, so the list of symbols in db is empty until one is
    // placed.
    TGDB library;
    TGSymbolDataRef door;
    door.List().Append(&library, LineShape({0, 0}, {40, 30}));
    library.AddSymbol(door);
    SetCurrentSymbol(&library, library.SymbolList()[0]);

    const QImage empty = Seen();
    Move({200, 200});
    EXPECT_NE(Seen(), empty);
    Press({200, 200});
    // Given up between press and release, the symbol must not have been added to the drawing's
    // list, nor the drawing marked as changed.
    Key(Qt::Key_Escape);
    Release({200, 200});
    EXPECT_EQ(db->SymbolList().size(), 0u);
    EXPECT_FALSE(db->ChangedSinceSave());

    Drag({200, 200}, {300, 250});
    ASSERT_EQ(Objects().size(), 1u);
    // The symbol goes to the end of the drag, not to its beginning.
    EXPECT_EQ(Objects()[0].SymbolPt(), TGPoint(300, 250));
    EXPECT_EQ(db->SymbolList().size(), 1u);
    Undo();
    EXPECT_TRUE(Objects().empty());
}

TEST_F(SectionBreakTool, LandsOnTheLinesAndCutsThemAsTheOptionSays)
{
    // The clicks are 2 and 1 points off the lines. With object snap off, it is the tool itself
    // that must bring the ends to (200, 100) and (210, 200).
    db->SetObjectSnap(false);
    const Shapes shaft{LineShape({100, 100}, {500, 100}), LineShape({500, 200}, {100, 200})};
    const TGObject symbol = Symbol({200, 100}, {210, 200});
    const TGObject upperLong = LineShape({200, 100}, {500, 100}),
                   lowerLong = LineShape({210, 200}, {500, 200});
    // Options 0 and 3 leave the lines whole. Option 1 cuts each where the symbol meets it, and 2
    // also removes the shorter piece: of 100 to 500 cut at 200, the part from 200 to 500 stays.
    const std::pair<int, Shapes> cases[] = {
        {0, {shaft[0], shaft[1], symbol}},
        {3, {shaft[0], shaft[1], symbol}},
        {1,
         {LineShape({100, 100}, {200, 100}), upperLong, LineShape({100, 200}, {210, 200}), lowerLong,
          symbol}},
        {2, {upperLong, lowerLong, symbol}},
    };
    for (const auto& [option, result] : cases) {
        Cutting(option);
        Expect(shaft, sectionBreakToolID, {{200, 102}, {210, 199}}, result);
    }

    Cutting(1);
    // Both ends lie on the same line, which falls into three pieces. The symbol still runs in the
    // order of the clicks, from 300 to 200.
    Expect({shaft[0]}, sectionBreakToolID, {{300, 101}, {200, 101}},
           {LineShape({100, 100}, {200, 100}), LineShape({200, 100}, {300, 100}),
            LineShape({300, 100}, {500, 100}), Symbol({300, 100}, {200, 100})});
    // Two clicks on one point give no length, so nothing is placed and nothing is cut.
    Expect(shaft, sectionBreakToolID, {{200, 100}, {200, 100}}, shaft);
}

TEST_F(SectionBreakTool, LeavesArrowheadsAtTheOuterEndsAlone)
{
    TGObject arrow = LineShape({100, 100}, {500, 100});
    arrow.SetArrowAtStart(true);
    arrow.SetArrowAtEnd(true);
    for (const int option : {1, 2}) {
        Cutting(option);
        db->Clear();
        Given({arrow});
        Choose(sectionBreakToolID);
        Clicks({{200, 100}, {200, 180}});
        // A piece may have an arrowhead only at 100 or 500, where the line ended before; the cut
        // at 200 gets none. It is asked of whichever pieces are left, since option 2 removes one.
        for (const TGObject& piece : Objects())
            if (piece.ObjectType() == T::line) {
                EXPECT_EQ(piece.ArrowAtStart(), piece.Line().p1.h == 100);
                EXPECT_EQ(piece.ArrowAtEnd(), piece.Line().p2.h == 500);
            }
    }
}

TEST_F(SectionBreakTool, ATypedLengthEndsWhereItEndsAndCutsWhatLiesThere)
{
    const auto level = [](double v) { return LineShape({100, v}, {500, v}); };
    const auto cut = [](double v) {
        return Shapes{LineShape({100, v}, {200, v}), LineShape({200, v}, {500, v})};
    };
    const auto typed = [this](const TGPoint& pointer) {
        // Captures the pointer by value, because the function runs after typed has returned.
        return [=, this] {
            Click({200, 100});
            Move(pointer);
            Key(Qt::Key_Tab);
            Type("2\"");
            Key(Qt::Key_Return);
            Click(pointer);
        };
    };
    Cutting(1);
    // Two inches are 144 points, so the symbol ends at (200, 244), although the pointer at (201,
    // 180) is on another line. That line is merely crossed and stays whole; one at 244 is cut.
    const TGObject symbol = Symbol({200, 100}, {200, 244});
    Shapes result{cut(100)[0], cut(100)[1], level(180), symbol};
    Expect({level(100), level(180)}, sectionBreakToolID, typed({201, 180}), result);
    result.insert(result.end(), {cut(244)[0], cut(244)[1]});
    Expect({level(100), level(180), level(244)}, sectionBreakToolID, typed({201, 180}), result);
}

TEST_F(SectionBreakTool, OffTheLinesItKeepsToTheAnglesUnlessShiftIsHeld)
{
    Choose(sectionBreakToolID);
    Clicks({{100, 100}, {103, 200}});
    // The end at 103 is brought to 100, straight below the first click; left as clicked, the
    // middle would be at 101.5.
    EXPECT_NEAR(Objects().at(0).Bounds().MidPt().h, 100, 1e-6);
    Expect({}, sectionBreakToolID,
           [&] {
               Click({100, 100});
               // Here Shift frees the end from the allowed angles, so the symbol ends exactly at
               // (103, 200).
               Hold(Qt::Key_Shift);
               Click({103, 200});
               LetGo(Qt::Key_Shift);
           },
           {Symbol({100, 100}, {103, 200})});
}

TEST_F(AttachTool, JoinsTheTwoThatAreClickedAndNothingElse)
{
    const Shapes scene{LineShape({100, 100}, {200, 100}), LineShape({200, 100}, {200, 200}),
                       LineShape({200, 200}, {300, 300}), CircleShape({400, 100}, 30)};
    // The third line also begins at (200, 200), but was not clicked and must stay apart.
    const Shapes joined{PolyShape({{100, 100}, {200, 100}, {200, 200}}), scene[2], scene[3]};
    ExpectOfClicks(scene, {{130, 100}, {200, 170}}, joined);
    // The second click hits the first line again and does not count as the other object.
    ExpectOfClicks(scene, {{130, 100}, {170, 100}, {200, 170}}, joined);
    // A circle has no ends to attach, whether it is clicked first or second.
    ExpectOfClicks(scene, {{430, 100}}, scene);
    ExpectOfClicks(scene, {{130, 100}, {430, 100}}, scene);

    TGObject group(T::grp);
    group.GroupList().Append(nullptr, LineShape({400, 300}, {500, 300}));
    // The member of a group is refused both as the first and as the second object.
    for (const std::vector<TGPoint>& clicks : {std::vector<TGPoint>{{430, 300}}, {{130, 100}, {430, 300}}}) {
        ExpectOfClicks({scene[0], group}, clicks, {scene[0], group});
        EXPECT_EQ(RemarkOfLastPress(), u"It belongs to a group. Ungroup that first"_qs);
    }

    const TGObject curve =
        PolyShape({{200, 100}, {200, 100}, {200, 100}, {200, 200}, {200, 200}, {200, 200}}, T::bez);
    // With the default option a line and a curve are not joined; the remark has to name the place
    // where that can be changed.
    ExpectOfClicks({scene[0], curve}, {{130, 100}, {200, 170}}, {scene[0], curve});
    EXPECT_TRUE(RemarkOfLastPress().contains("Attach Options")) << RemarkOfLastPress().toStdString();

    TGUserDefaults::SetAttachConvOpt(kAttachAsBeziers);
    // These two lines share no end. The attempt must fail without having turned them into curves
    // or left anything selected.
    ExpectOfClicks(scene, {{130, 100}, {270, 270}}, scene);
    EXPECT_EQ(Objects()[0].ObjectType(), T::line);
    EXPECT_EQ(db->CountSelected(), 0u);
    Choose(attachToolID);
    // A drag from one object to the other does the same as two clicks.
    Drag({130, 100}, {200, 170});
    EXPECT_EQ(Objects().back().ObjectType(), T::bez);
}
