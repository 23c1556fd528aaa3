/*
 * Trims and extends lines and arcs against a boundary, in several poses, with the functions in the
 * order the tool uses: preview, undo copies, trim. What happens depends on two things outside the
 * arguments, the current tool set by Choose and the preference TX10_TrimOptions. The picks matter
 * as much as the shapes: the picked part of the object is the one that stays, and the pick on the
 * boundary selects among several crossings. The last test cuts all selected lines at their
 * crossings in one go.
 */
#include "Tessagramdb/Operations/TrimExtend.h"

#include "../Scenes.h"
#include "Platform/Defaults.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Lists/TGUndoListChanges.h"
#include "Tessagramdb/Operations/TrimAllLines.h"

using T = TGObjectType;

namespace {

// Makes a tool with this ID the current one. It stays current after the test, so each test that
// calls TrimExtendObjects chooses its own first.
void Choose(const TGToolID& id)
{
    const auto tool = std::make_shared<TGPickboardItem>();
    tool->SetToolID(id);
    SetCurrentTool(tool);
}

struct Case
{
    const char* name;
    TGObject object, boundary;
    TGPoint objectPick, boundaryPick;
    std::vector<TGObject> result; ///< without the boundary if there is only one; empty if trimming fails
    // Value of TX10_TrimOptions: 0 changes the object alone, 1 trims or extends the boundary too,
    // and 2 cuts both at the crossing and keeps all pieces.
    int mode = 0;
};

/// Calls the same functions as the tool: a preview, undo copies, and the trim.
void Try(const Case& c)
{
    const Platform::TemporaryDefault mode("TX10_TrimOptions", c.mode);
    for (const Pose& pose : kPoses) {
        SCOPED_TRACE(testing::Message() << c.name << ", " << pose);
        Scene scene(pose, {c.object, c.boundary});
        const TGObjectSpec object = scene[0], boundary = scene[1];
        // A group can't be a boundary by itself, so its first object is passed along; for other
        // boundaries the spec is empty. It is looked up at each call, the second time after the
        // undo copies.
        const auto inner = [&] {
            return boundary->ObjectType() == T::grp ? boundary->GroupList().FirstObject() : TGObjectSpec();
        };
        const TGPoint objectPick = pose(c.objectPick), boundaryPick = pose(c.boundaryPick);
        // The preview has to agree with the trim: it returns no points exactly when the trim is to
        // fail, and it leaves the drawing as it is.
        EXPECT_EQ(GetTrimExtendPts(&scene.db, objectPick, boundaryPick, object, boundary, inner()).empty(),
                  c.result.empty());
        EXPECT_TRUE(scene.Unchanged());

        // Both objects are copied for undo before the trim, because modes 1 and 2 may change the
        // boundary as well.
        SetUndoOne(&scene.db, object);
        SetUndoOne(&scene.db, boundary);
        EXPECT_EQ(TrimExtendObjects(&scene.db, objectPick, boundaryPick, object, boundary, inner()),
                  !c.result.empty());
        std::vector<TGObject> expected = c.result;
        // A single result means that the boundary was left alone, so it is expected next to the
        // trimmed object. Cases with more results list everything that is to remain.
        if (expected.size() == 1)
            expected.push_back(c.boundary);
        // After a failed trim the undo copies exist, but the drawing must look the same.
        EXPECT_TRUE(expected.empty() ? scene.Unchanged() : scene.Shows(expected));
        EXPECT_TRUE(scene.UndoRestores());
    }
}

TGObject Level(double from, double to)
{
    return LineShape({from, 0}, {to, 0});
}

TGObject Upright(double h, double from, double to, T kind = T::line)
{
    return LineShape({h, from}, {h, to}, kind);
}

// Part of the circle of radius 50 around the origin. Angles are in degrees, from the top and
// clockwise, so Arc(0, 90) runs from (0, -50) to (50, 0).
TGObject Arc(double start, double sweep)
{
    return ArcShape({0, 0}, 50, start, sweep);
}

// The point of that circle at an angle counted as in Arc. GetArcPt counts from the right, hence
// the 90 degrees less: At(90) is (50, 0).
TGPoint At(double degrees)
{
    return GetArcPt({-50, -50, 50, 50}, DegToRad(degrees - 90), 0);
}

} // namespace

TEST(TrimExtend, Lines)
{
    Choose(trimExtendLineToolID);
    TGObject group(T::grp);
    group.GroupList().Append(nullptr, Upright(40, -20, 30));
    const TGObject line = Level(0, 100), across = Upright(40, -20, 30),
                   box = BoxShape(T::rect, {30, -20, 60, 20});
    // In "trim" the crossing is at 40 and the pick at 10, so 0 to 40 stays; a pick at 41 keeps 40
    // to 100. A boundary counts as endless: the upright from 10 to 30 still trims at v = 0, and an
    // arc stands for its full circle. Of a circle's two crossings the one nearer to the boundary
    // pick is used: (9, 4) is nearer to (10, 0) than to (-10, 0). Guide lines, groups, edges of a
    // box and circles aren't changed themselves, even in modes 1 and 2.
    const Case cases[] = {
        {"trim", line, across, {10, 1}, {40, 9}, {Level(0, 40)}},
        {"trim the other side", line, across, {41, 1}, {40, 9}, {Level(40, 100)}},
        {"a boundary that stops short", line, Upright(40, 10, 30), {90, 0}, {40, 20}, {Level(40, 100)}},
        {"extend", Level(0, 10), across, {1, 0}, {40, 9}, {Level(0, 40)}},
        {"a hair short, picked beyond", Level(0, 39.99), across, {41, 0}, {40, 9}, {Level(0, 40)}},
        {"parallel", line, LineShape({0, 9}, {50, 9}), {10, 0}, {10, 9}, {}},
        {"both", line, across, {10, 0}, {40, 9}, {Level(0, 40), Upright(40, 0, 30)}, 1},
        {"both run out",
         Level(0, 10),
         Upright(40, 10, 30),
         {5, 0},
         {40, 20},
         {Level(0, 40), Upright(40, 0, 30)},
         1},
        {"cut",
         line,
         across,
         {10, 0},
         {40, 9},
         {Level(0, 40), Level(40, 100), Upright(40, -20, 0), Upright(40, 0, 30)},
         2},
        {"cut and run out",
         line,
         Upright(40, 10, 30),
         {10, 0},
         {40, 20},
         {Level(0, 40), Level(40, 100), Upright(40, 0, 30)},
         2},
        {"no such mode", line, across, {10, 0}, {40, 9}, {}, 3},
        {"guide line", line, Upright(40, -20, 30, T::guideLine), {10, 0}, {40, 9}, {Level(0, 40)}, 2},
        {"group", line, group, {10, 0}, {40, 9}, {Level(0, 40)}, 1},
        {"edge", line, box, {10, 0}, {60.5, 9}, {Level(0, 60)}, 1},
        {"no edge", line, box, {10, 0}, {42, 3}, {}},
        {"circle", Level(-20, 20), CircleShape({0, 0}, 10), {15, 0}, {9, 4}, {Level(10, 20)}},
        {"the far crossing of an arc's circle",
         Level(-90, -70),
         Arc(0, 45),
         {-80, 0},
         At(40),
         {Level(-90, 50)}},
        {"a gap of a half", Level(-20, -10.5), CircleShape({0, 0}, 10), {-15, 0}, {-9, 4}, {Level(-20, -10)}},
        {"cut at a circle",
         Level(0, 20),
         CircleShape({0, 0}, 10),
         {5, 0},
         {9, 4},
         {Level(0, 10), Level(10, 20), CircleShape({0, 0}, 10)},
         2},
        {"a circle that is missed", line, CircleShape({50, 20}, 10), {5, 0}, {50, 10}, {}},
        {"ellipse", line, BoxShape(T::oval, {30, -20, 60, 20}), {5, 0}, {30, 0}, {}},
        {"an arc with the tool for lines", Arc(0, 180), across, At(10), {40, -20}, {}},
    };
    for (const Case& c : cases)
        Try(c);

    Choose(multiTrimExtendToolID);
    // With this tool the mode 2 has no effect: the line isn't cut in two and the boundary stays
    // whole.
    Try({"other tools change only the object", line, across, {10, 0}, {40, 9}, {Level(0, 40)}, 2});
}

TEST(TrimExtend, Arcs)
{
    Choose(trimExtendArcToolID);
    // A line from the centre to twice the radius, which crosses the circle once, at this angle.
    const auto ray = [](double degrees) { return LineShape({0, 0}, At(degrees) * 2.0); };
    // Sweeps run past 360: Arc(300, 150) ends at 90, and a ray at 20 meets it after 80 degrees,
    // which leaves a start part of 80 or an end part of 70. When extending, the end nearer to the
    // pick moves; with the start moved from 0 back to 200 the sweep is 160 + 90 = 250. A full turn
    // opens at its own start as well, so 45 to 90 remains. The circle around (80, 80) is 113 away,
    // more than the two radii of 50 together, though its box overlaps.
    const Case cases[] = {
        {"keep the start", Arc(300, 150), ray(20), At(310), At(20), {Arc(300, 80)}},
        {"keep the end", Arc(300, 150), ray(20), At(21), At(20), {Arc(20, 70)}},
        {"extend the end", Arc(0, 90), ray(200), At(80), At(200), {Arc(0, 200)}},
        {"extend the start", Arc(0, 90), ray(200), At(10), At(200), {Arc(200, 250)}},
        {"extend by a hair", Arc(30, 60), ray(29.9), At(35), At(29.9), {Arc(29.9, 60.1)}},
        {"full turn", Arc(45, 360), ray(90), At(60), At(90), {Arc(45, 45)}},
        {"circle", Arc(0, 180), CircleShape({50, 0}, 50), At(5), At(150), {Arc(0, 150)}},
        {"arc", Arc(0, 10), ArcShape({50, 0}, 50, 0, 90), At(9), {50, -50}, {Arc(0, 30)}},
        {"polygon", Arc(0, 180), PolyShape({{25, 0}, {25, 90}, {90, 90}}), At(5), {25, 50}, {Arc(0, 150)}},
        {"a circle that only its box meets", Arc(0, 180), CircleShape({80, 80}, 50), At(5), {45, 45}, {}},
        {"its own circle", Arc(0, 180), CircleShape({0, 0}, 50), At(5), At(90), {}},
        {"elliptic", ArcShape({-50, -20, 50, 20}, 0, 180), ray(90), {0, -20}, At(90), {}},
    };
    for (const Case& c : cases)
        Try(c);

    Scene scene({}, {Arc(30, 60), ray(30.2)});
    // The picked part would run from 30 to 30.2. The call still counts as done, but it leaves the
    // arc whole.
    EXPECT_TRUE(TrimExtendObjects(&scene.db, At(30), At(30), scene[0], scene[1], {}));
    EXPECT_TRUE(scene.Unchanged()) << "next to nothing would be left";
}

TEST(TrimExtend, SplitLinesKeepTheirArrowheadsAtTheOuterEnds)
{
    Choose(trimExtendLineToolID);
    const Platform::TemporaryDefault split("TX10_TrimOptions", 2);
    TGObject level = Level(0, 100), upright = Upright(40, -20, 30);
    level.SetArrowAtStart(true);
    upright.SetArrowAtEnd(true);
    // The same cut made in two ways: by TrimExtendObjects in mode 2, and by TrimAllLines on the
    // selection.
    for (const bool all : {false, true}) {
        Scene scene({}, {level, upright});
        scene.db.SelectAll();
        if (all)
            TrimAllLines(&scene.db);
        else
            TrimExtendObjects(&scene.db, {10, 0}, {40, 9}, scene[0], scene[1], {});
        ASSERT_EQ(scene.Objects().size(), 4u);
        for (const TGObject& piece : scene.Objects()) {
            // The two ends that had a head before the cut. The four new ends at (40, 0) must have
            // none, nor may the bare ends (100, 0) and (40, -20) gain one.
            const auto isTip = [](const TGPoint& end) {
                return end == TGPoint(0, 0) || end == TGPoint(40, 30);
            };
            EXPECT_EQ(piece.ArrowAtStart(), isTip(piece.Line().p1)) << all;
            EXPECT_EQ(piece.ArrowAtEnd(), isTip(piece.Line().p2)) << all;
        }
    }
}

TEST(TrimExtend, ThePreviewNamesTheOldEndAndTheNewOne)
{
    Choose(trimExtendLineToolID);
    Scene scene({}, {Level(0, 10), Upright(20, -5, 5)});
    EXPECT_EQ(GetTrimExtendPts(&scene.db, {5, 0}, {20, 2}, scene[0], scene[1], {}),
              (std::vector<TGPoint>{{10, 0}, {20, 0}}));
    // The scene holds two objects, so index 7 gives no boundary and the call reports failure.
    EXPECT_FALSE(TrimExtendObjects(&scene.db, {5, 0}, {20, 2}, scene[0], scene[7], {}));
}

TEST(TrimAllLines, MakesANetOfTheSelectedLinesInOneStep)
{
    std::vector<TGObject> lines{Level(0, 100),
                                Upright(40, -20, 30),
                                Upright(70, 0, 30),
                                LineShape({30, -10}, {50, 10}),
                                LineShape({0, 50}, {9, 50}),
                                Upright(10, -9, 9)};
    // Selects all but the last line. The unselected upright at 10 crosses the level line, yet it
    // neither cuts it nor is cut.
    std::for_each(lines.begin(), lines.end() - 1, [](TGObject& line) { line.Select(); });
    for (const Pose& pose : kPoses) {
        Scene scene(pose, lines);
        TrimAllLines(&scene.db);
        // Three lines meet at (40, 0), and the level line is still cut there just once, with no
        // empty piece between. The upright at 70 starts on the level line: it cuts that line but
        // stays whole itself.
        EXPECT_TRUE(scene.Shows({Level(0, 40), Level(40, 70), Level(70, 100), Upright(40, -20, 0),
                                 Upright(40, 0, 30), lines[2], LineShape({30, -10}, {40, 0}),
                                 LineShape({40, 0}, {50, 10}), lines[4], lines[5]}));
        EXPECT_TRUE(scene.UndoRestores());
    }
    // One selected arc among the lines is enough for nothing to be cut at all.
    lines.push_back(Arc(0, 90));
    lines.back().Select();
    Scene scene({}, lines);
    TrimAllLines(&scene.db);
    EXPECT_TRUE(scene.Unchanged());
}
