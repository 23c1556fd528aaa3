/*
 * Plays pointer and key gestures with the linear pattern tool and looks at the objects that end up
 * in the drawing. The fixture fills the global settings, adopts a small triangle as the seed and
 * chooses the tool. A test then adds a path, acts on it and reads the copies through Places() or
 * Objects(). In most tests the path comes first in the list and the copies follow it.
 */
#include "TessagramPro/Operations/SplineObjects.h"
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/Settings/ToolSettings.h"
#include "TessagramPro/Tools/Marks/CloneObject.h"
#include "TessagramPro/Tools/Patterns/LinePatSettings.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/CurrentSymbol.h"

using T = TGObjectType;

namespace {

class LinearPatternTool : public ProceduralScenario
{
protected:
    LinearPatternTool()
    {
        // The settings are global and outlive a test, so they are reset before and after each one.
        set = {};
        set.PatMode = PatternSeed::clone;
        set.SpacingMode = PatternSpacing::fixed;
        set.ToScale = false;
        set.OnPSpacing = 50;
        // The copies are then separate objects, which Places() relies on.
        set.PlaceGroup = false;
        Given({PolyShape({{600, 400}, {620, 400}, {600, 370}, {600, 400}})}); // asymmetrical, to see rotation
        // The seed is adopted first and its original deleted afterwards, so that only the path and
        // the copies are counted. The point (600, 400) is the first corner of the triangle and
        // becomes the point that lies on the path.
        AdoptCloneObject(db, {600, 400});
        db->CurrentList()[0].SetDeleted(true);
        Choose(fwLinearPatterningToolID);
    }
    ~LinearPatternTool() override { set = {}; }

    /// The position of the first corner of each copy.
    std::vector<TGPoint> Places(size_t first) const
    {
        std::vector<TGPoint> places;
        for (size_t i = first; i < Objects().size(); ++i)
            places.push_back(Objects()[i].PolyPoints(0));
        return places;
    }

    aLinePatRec& set = g2DLinPatSetting;
};

TEST_F(LinearPatternTool, SetsTurnedCopiesAtTheSpacingFromWhereThePointerIs)
{
    Given({LineShape({100, 300}, {100, 100})}); // upward
    Drag({100, 250}, {140, 290});
    const std::vector<TGPoint> places = Places(1);
    ASSERT_EQ(places.size(), 4);
    // The place of release counts, not that of the press: (140, 290) is level with a point 10
    // along the path. From there the copies go up in steps of 50, and the last, at 140, still fits
    // with its length of 20.
    for (size_t i = 0; i < 4; ++i)
        EXPECT_LT(LineLength(places[i], TGPoint(100, 290 - 50. * i)), 0.01);
    const TGObject copy = Objects()[1]; // its sides ran right and up, and here run up and left
    EXPECT_LT(LineLength(copy.PolyPoints(1), places[0] + TGPoint(0, -20)), 0.01);
    EXPECT_LT(LineLength(copy.PolyPoints(2), places[0] + TGPoint(-30, 0)), 0.01);
}

TEST_F(LinearPatternTool, ATapOnAltMirrorsSymbolsToo)
{
    TGSymbolDataRef symbol;
    symbol.List().Append(db, LineShape({600, 400}, {620, 370}));
    db->AddSymbol(symbol);
    TGObject group(T::grp);
    group.GroupList().Append(db, db->SymbolList()[0].Copy());
    group.GroupList().Append(db, LineShape({600, 400}, {630, 350}));
    // This group replaces the triangle of the fixture as the seed. Its symbol and its line both
    // lie above the adopted point.
    Given({group});
    AdoptCloneObject(db, {600, 400});
    db->CurrentList().LastObject()->SetDeleted(true);
    Given({LineShape({100, 200}, {140, 200})});
    // Alt goes down and up in the middle of the drag, so the mirroring has to last after the key
    // is released. On a path to the right both members would lie above 200, and mirrored they lie
    // below.
    Pressing({100, 200}).Move(At({110, 200})).KeyDown(Qt::Key_Alt).KeyUp(Qt::Key_Alt);
    Releasing({120, 200}).Run();
    ASSERT_EQ(Objects().size(), 2);
    for (const TGObject& member : Objects()[1].GroupList())
        EXPECT_GT(member.Bounds().MidPt().v, 200);
}

TEST_F(LinearPatternTool, TheRowCanBeginWhereThePathWasClicked)
{
    Given({LineShape({100, 300}, {100, 100})});
    Clicking({100, 260}).After(1).Click(At({101, 260})).Run();
    // The copies begin at 260, 210 and 160. One at 110 would reach to 90, past the end of the path
    // at 100.
    ASSERT_EQ(Places(1).size(), 3);
    EXPECT_LT(LineLength(Places(1)[0], TGPoint(100, 260)), 0.01);
}

TEST_F(LinearPatternTool, FollowsAnArcAtATypedOffsetAndCanLieBehindIt)
{
    set.SpacingMode = PatternSpacing::distribute;
    set.NbrObjs = 6;
    set.OnPOffset = 20;
    set.PlaceBehind = true;
    Given({CircleShape({300, 250}, 100)});
    Drag({400, 250}, {460, 250});
    ASSERT_EQ(Objects().size(), 7);
    // Placed behind, the copies come before the circle in the list, so they are read from index 0.
    EXPECT_EQ(Objects().back().ObjectType(), T::oval);
    for (size_t i = 0; i < 6; ++i)
        EXPECT_NEAR(LineLength(Objects()[i].PolyPoints(0), {300, 250}), 120, 0.01);
}

TEST_F(LinearPatternTool, FollowsTheOutlineOfARegionThatWasPressed)
{
    const TGObject region = PolyShape({{100, 100},
                                       {500, 100},
                                       {500, 400},
                                       {100, 400},
                                       {100, 100},
                                       {200, 200},
                                       {300, 200},
                                       {300, 300},
                                       {200, 300},
                                       {200, 200},
                                       {100, 100}});
    // The rim of the hole is 400 long and the outer one 1400, which gives 8 and 28 copies. The
    // link between the two, from (100, 100) to (200, 200), belongs to neither and must not be
    // followed or counted.
    for (const auto& [press, length] : {std::pair(TGPoint(250, 200), 400), {{250, 100}, 1400}}) {
        db->Clear();
        Given({region});
        Drag(press, press + TGPoint(20, 10));
        EXPECT_EQ(Places(1).size(), length / 50);
        for (const TGPoint& place : Places(1))
            EXPECT_EQ(TGRect(200, 200, 300, 300).Contains(place), length == 400);
    }
}

TEST_F(LinearPatternTool, FollowsASplineAsItDoesItsCurve)
{
    TGObject spline;
    ConvertPolyToSpline({}, PolyShape({{100, 300}, {200, 200}, {300, 300}, {400, 200}}), spline);
    const TGObject curve = spline.GroupList()[0].Copy();
    for (const double offset : {0, 20}) {
        set.OnPOffset = offset;
        std::vector<TGPoint> places[2];
        for (const TGObject& path : {spline, curve}) {
            db->Clear();
            Given({path});
            Drag({200, 200}, {100, 300});
            // Index 0 holds the copies along the spline, index 1 those along its bare curve. The
            // two must be equal point for point.
            places[path.ObjectType() == T::bez] = Places(1);
        }
        EXPECT_GE(places[0].size(), 6u);
        EXPECT_EQ(places[0], places[1]);
    }
}

TEST_F(LinearPatternTool, SetsInstancesOfTheCurrentSymbolAndBringsItIntoTheDrawing)
{
    TGDB library;
    TGSymbolDataRef tree;
    tree.List().Append(&library, LineShape({0, 0}, {20, 0}));
    library.AddSymbol(tree);
    SetCurrentSymbol(&library, library.SymbolList()[0]);
    set.PatMode = PatternSeed::symbol;
    Given({LineShape({100, 300}, {100, 100})});
    Drag({100, 250}, {140, 290});
    // Done before the assertions, because a failed ASSERT leaves the test at once and the current
    // symbol would still refer to the library, which ends with it.
    SetCurrentSymbol(nullptr, TGObject());
    ASSERT_EQ(Objects().size(), 5);
    // The symbol came from another drawing and must be added to this one only once for the four
    // instances.
    EXPECT_EQ(db->SymbolList().size(), 1);
    for (size_t i = 1; i < 5; ++i) {
        EXPECT_EQ(Objects()[i].ObjectType(), T::user);
        EXPECT_LT(LineLength(Objects()[i].SymbolPt(), TGPoint(100, 290 - 50. * double(i - 1))), 0.01);
        // The symbol is a level line of 20, so a height of 20 shows that the instance was turned
        // upright.
        EXPECT_NEAR(Objects()[i].Bounds().Height(), 20, 0.01);
    }
}

TEST_F(LinearPatternTool, EscapeAndAUselessSpacingPlaceNothing)
{
    Given({LineShape({100, 100}, {400, 100})});
    const quint64 before = UndoPlace();
    // The parts are queued from left to right and played together by the one Run(). Escape comes
    // while the button is still down, so the release after it must place nothing.
    Pressing({200, 100}).Move(At({250, 130})), Tapping(Qt::Key_Escape), Releasing({250, 130}).Run();
    for (const double spacing : {0.0, 0.001}) {
        set.OnPSpacing = spacing;
        // Clears the remark, so that the second round can't pass on the words of the first.
        SayInStrip({});
        Drag({200, 100}, {250, 130});
        EXPECT_EQ(ToolRemark(), u"Too many: increase the spacing");
    }
    EXPECT_EQ(Objects().size(), 1);
    // Nothing was placed, so there must be no step to undo either.
    EXPECT_EQ(UndoPlace(), before);
}

TEST_F(LinearPatternTool, DrawsThePathWithThePen)
{
    set.TheToolMode = PatternPath::drawnWithPen;
    const auto expectAdvice = [] { EXPECT_TRUE(ToolRemark().startsWith("Click for corners")); };
    // The advice is checked inside the sequence, before the first corner and again after it.
    player->Move(At({100, 100})).Do(expectAdvice);
    Clicking({100, 100}).Move(At({200, 100})).Do(expectAdvice);
    // The pointer goes on to (320, 140), but only clicks make corners, so Return ends a path of
    // 200. With steps of 50 it takes four copies.
    Clicking({300, 100}).Move(At({320, 140}));
    Tapping(Qt::Key_Return).Run();
    EXPECT_EQ(Objects().size(), 4); // without the path
}

} // namespace
