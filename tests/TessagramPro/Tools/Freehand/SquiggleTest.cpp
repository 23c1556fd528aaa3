/*
 * Checks how lines, polygons and shapes are turned into hand-drawn strokes, how such strokes are
 * thinned, and how the command and the tool apply this to a document. The first tests use a
 * Squiggle directly and allow ranges, since its results vary. The tests on SquiggleWork change the
 * global settings, run the command or move the pointer, and then compare the kinds and the number
 * of objects. Undo is part of many of them, because one action has to be one step.
 */
#include "Tessagram/Application/Commands.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/Tools/Freehand/SimplifySquiggle.h"
#include "TessagramPro/Tools/Freehand/SquiggleObjects.h"
#include "Tessagramdb/Attributes/TGGradient.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/TGLiveArea.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/TGMenuHandler.h"
#include "Tessagramdb/Geometry/Cuts.h"

using T = TGObjectType;

namespace {

/// The largest distance of a stroke from the straight line between two points.
double Strays(const TGObject& stroke, TGPoint from, TGPoint to)
{
    double most = 0;
    for (const TGPoint& point : stroke.PolygonRef().Points())
        most = std::max(most, TGLine(from, to).Distance(point));
    return most;
}

TEST(Squiggle, ALineWobblesALittleRunsPastItsEndsAndNeverTwiceTheSameWay)
{
    Squiggle squiggle{aSquiggleRec()};
    const TGObject line = LineShape({100, 100}, {400, 500});
    // Both strokes come from the same Squiggle, which goes on varying from one call to the next.
    // That is why they differ although the line is the same.
    const TGObject stroke = squiggle.SquiggleLine(line), next = squiggle.SquiggleLine(line);
    EXPECT_GT(Strays(stroke, {100, 100}, {400, 500}), 0.2);
    EXPECT_LT(Strays(stroke, {100, 100}, {400, 500}), 2);
    // The stroke starts exactly 1.5 before the line. At the other end the overshoot may be
    // anything from 0 to 3.
    EXPECT_NEAR(LineLength(stroke.PolygonRef().front(), {100, 100}), 1.5, 1e-6);
    EXPECT_NEAR(LineLength(stroke.PolygonRef().back(), {400, 500}), 1.5, 1.5);
    EXPECT_LT(stroke.PolygonRef().size(), 80); // simplified from 278 samples
    EXPECT_NE(next.PolygonRef().Points(), stroke.PolygonRef().Points());
}

TEST(Squiggle, APathKeepsItsShapeAndStaysClosedWhenItIsNotThinned)
{
    aSquiggleRec set;
    // Zero switches thinning off, so the number of points below can be calculated.
    set.Simplify = 0;
    Squiggle squiggle(set);
    const TGObject outline = PolyShape({{0, 0}, {90, 0}, {90, 90}, {0, 90}, {0, 0}});
    const TGObject stroke = squiggle.SquigglePoly(outline);
    EXPECT_TRUE(stroke.Closed());
    EXPECT_EQ(stroke.PolygonRef().front(), stroke.PolygonRef().back());
    EXPECT_EQ(stroke.PolygonRef().size(), 202); // one every 1.8 of 360 units, and the first again
    // The points must lie in a band that reaches two units to either side of the square's outline.
    for (const TGPoint& point : stroke.PolygonRef().Points())
        EXPECT_TRUE(TGRect(-2, -2, 92, 92).Contains(point) && !TGRect(2, 2, 88, 88).Contains(point));
}

TEST(Squiggle, AnInkBlotLooksLikeThePenWhateverFillsTheShape)
{
    TGObject shape = CircleShape({}, 50);
    // Gradient, hatch and transparency belong to the fill of the shape. A blot that copied one of
    // them would no longer look like ink from the pen.
    shape.SetGradient(TGSharedResource<TGGradient>(TGGradient()));
    shape.SetHatch(TGSharedResource<TGHatchRecord>(TGHatchRecord()));
    shape.SetFillAlpha(0.2);
    const TGObject blot = InkBlob({}, shape, true);
    EXPECT_EQ(blot.FillPattern(), kBlackPat());
    EXPECT_FALSE(blot.Gradient() || blot.Hatch());
    EXPECT_EQ(blot.FillAlpha(), 1);
}

class SquiggleWork : public ProceduralScenario
{
protected:
    // The settings are global, so they are reset before and after a test, and no test depends on
    // the one before.
    SquiggleWork() { gSquiggleSet = {}; }
    ~SquiggleWork() override { gSquiggleSet = {}; }

    void Command()
    {
        db->SelectAll();
        PerformCommand(cmdSquiggle, document);
    }
    std::vector<T> Kinds() const
    {
        std::vector<T> kinds;
        for (const TGObject& object : Objects())
            kinds.push_back(object.ObjectType());
        return kinds;
    }

    const TGObject filled = [] {
        TGObject box = BoxShape(T::rect, {100, 100, 200, 200});
        box.SetFillPattern(kBlackPat());
        return box;
    }();
};

TEST_F(SquiggleWork, TheCommandPutsSeparateStrokesInPlaceInOneStep)
{
    gSquiggleSet.DoBlobs = true;
    Given({LineShape({100, 300}, {300, 300}), filled, BoxShape(T::oval, {400, 100, 400.5, 100.5})});
    Command();
    // The line becomes a stroke with a blot at either end, which makes 3. The rectangle becomes
    // its fill and four sides of 3 objects, which makes 13. With the circle there are 17.
    EXPECT_EQ(Kinds().size(), 3 + (1 + 4 * 3) + 1u); // the tiny circle stays
    EXPECT_EQ(Kinds().back(), T::oval);
    Undo();
    EXPECT_EQ(Kinds(), (std::vector{T::line, T::rect, T::oval}));
}

TEST_F(SquiggleWork, AHatchAndALabelStayWithTheWholeRectangle)
{
    TGObject hatched = BoxShape(T::rect, {100, 100, 200, 200});
    hatched.SetFillPattern(kNonePat());
    TGObject labelled = hatched.Copy();
    hatched.SetHatch(TGSharedResource<TGHatchRecord>(TGHatchRecord()));
    labelled.SetLiveArea(TGSharedResource<TGLiveArea>(TGLiveArea()));
    for (const TGObject& rectangle : {hatched, labelled}) {
        db->Clear();
        Given({rectangle});
        Command();
        // The fill pattern of both rectangles is none, so Filled can be true here only because of
        // the hatch.
        const auto hasMore = [](const TGObject& stroke) { return stroke.Filled() || stroke.LiveArea(); };
        EXPECT_EQ(Objects().size(), 5);
        // Four strokes replace the outline, and a single further object carries the hatch or the
        // label. Repeating it on the strokes would show it several times.
        EXPECT_EQ(std::ranges::count_if(Objects(), hasMore), 1);
    }
}

TEST_F(SquiggleWork, ARectangleWithoutAnOutlineGetsNone)
{
    TGObject area = filled.Copy();
    area.SetPenPattern(kNonePat());
    Given({area});
    Command();
    ASSERT_EQ(Objects().size(), 1);
    EXPECT_TRUE(Objects()[0].Filled() && !Objects()[0].PenPattern());
}

TEST_F(SquiggleWork, NothingLockedIsChangedByCommandOrTool)
{
    const TGObject line = LineShape({100, 300}, {300, 300});
    Given({line});
    // The lock is set on the object in the document, after Given has put it there.
    db->CurrentList()[0].SetLocked(true);
    Command();
    Choose(kSquiggleToolID);
    Click({200, 300});
    // This drag crosses the line at (200, 300), so the tool meets it by a click and by a stroke.
    Drag({200, 250}, {200, 350});
    EXPECT_TRUE(SameShapes(Objects(), {line}));
}

TEST_F(SquiggleWork, SimplifyThinsTheSelectedPolygonsAndLeavesTheRest)
{
    std::vector<TGPoint> curve;
    for (int angle = 0; angle <= 180; angle += 5)
        curve.push_back(RadialPt({300, 300}, angle, 100));
    const TGObject arch = PolyShape(curve), corners = PolyShape({{50, 50}, {90, 50}, {90, 90}, {50, 90}});
    Given({arch, corners, LineShape({10, 10}, {20, 20}), arch});
    db->SelectAll();
    // Locking comes after selecting, so the second arch is selected and still must not change.
    db->CurrentList()[3].SetLocked(true);
    const auto simplify = std::ranges::find(TGMenuHandler::All(), u"Simplify"_qs, &TGMenuHandler::Title);
    ASSERT_NE(simplify, TGMenuHandler::All().end());
    simplify->performWithExternalHandler(db);
    const Shapes simpler = Objects();
    ASSERT_EQ(simpler.size(), 4);
    // The arch has 37 points, one for every 5 degrees from 0 to 180, so 17 to 20 may remain.
    EXPECT_NEAR(double(simpler[0].PolygonRef().size()), curve.size() / 2., 2);
    EXPECT_EQ(simpler[0].PolygonRef().back(), curve.back());
    EXPECT_TRUE(SameShapes({simpler[1], simpler[3]}, {corners, arch}));
    EXPECT_TRUE(std::ranges::all_of(simpler, &TGObject::Selected));
    Undo();
    EXPECT_TRUE(SameShapes({Objects()[0]}, {arch}));
}

TEST(Squiggle, TheCutToAHoleIsNeitherDrawnNorThinned)
{
    TGPolygonRef frame(TGRect(0, 0, 200, 100));
    CombinePolys(frame, TGPolygonRef(TGRect(60, 20, 120, 60))); // the cut runs almost straight into the hole
    frame.SetClosed(true);
    TGObject region(T::poly);
    region.SetPolygonRef(frame);
    SimplifySquigglePoly(1, region);
    // The cut and the side of the hole it leads to are nearly in line. Thinning that took them for
    // one line would drop the corner between them.
    EXPECT_EQ(region.PolygonRef().Points(), frame.Points());

    const TGObject stroke = Squiggle(aSquiggleRec()).SquigglePoly(region);
    EXPECT_TRUE(stroke.Closed());
    const std::vector<TGPolygonRef> outlines = OutlinesWithoutCuts(stroke.PolygonRef());
    ASSERT_EQ(outlines.size(), 2);
    // Either side may stray by about two units, hence a tolerance of 4 for a width.
    EXPECT_NEAR(outlines[0].Bounds().Width(), 200, 4);
    EXPECT_NEAR(outlines[1].Bounds().Width(), 60, 4);
}

TEST_F(SquiggleWork, ATapOnShiftChangesFromWholeGroupsToTheirParts)
{
    TGObject group(T::grp);
    group.GroupList().Append(db, LineShape({100, 100}, {300, 100}));
    group.GroupList().Append(db, LineShape({100, 200}, {300, 200}));
    group.GroupList().Append(db, LineShape({100, 300}, {300, 300}))->SetHidden(true); // stays as it is
    group.SetPenAlpha(0.5);
    Given({group});
    Choose(kSquiggleToolID);
    const auto changed = [&] {
        // Undo at the end of this function gives the next click the same untouched group. A click
        // on the first line changes both visible parts in one mode and that line alone in the
        // other.
        Click({200, 100});
        EXPECT_EQ(Objects()[0].PenAlpha(), 0.5);
        const TGObjectList parts = Objects()[0].GroupList();
        const size_t count = std::ranges::count(parts, T::poly, &TGObject::ObjectType);
        Undo();
        return count;
    };
    const auto tap = [&] {
        Move({400, 300});
        // Shift goes down and up again without a pointer movement in between, which makes it a
        // tap.
        player->KeyDown(Qt::Key_Shift).After(0.05).KeyUp(Qt::Key_Shift).Run();
        Move({410, 300});
    };
    EXPECT_EQ(changed(), 2);
    tap();
    EXPECT_EQ(changed(), 1);
    tap();
    EXPECT_EQ(changed(), 2);
}

TEST_F(SquiggleWork, TheToolMakesOneObjectOfEachThatIsClickedOrCrossed)
{
    Given({filled, LineShape({300, 100}, {300, 200}), LineShape({340, 100}, {340, 200}),
           BoxShape(T::rect, {305, 220, 335, 240})});
    Choose(kSquiggleToolID);
    Click({100, 150});
    EXPECT_EQ(Kinds(), (std::vector{T::grp, T::line, T::line, T::rect}));
    // The path falls one unit for each unit to the right. It crosses the first line at (300, 170),
    // leaves the rectangle's right side at (335, 205), above its top, and passes the second line
    // at 210, below its end at 200.
    Drag({280, 150}, {360, 230}); // past the rectangle
    EXPECT_EQ(Kinds(), (std::vector{T::grp, T::poly, T::line, T::rect}));
    // The click and the drag are separate steps, so two are undone.
    Undo(), Undo();
    EXPECT_EQ(Kinds(), (std::vector{T::rect, T::line, T::line, T::rect}));
}

} // namespace
