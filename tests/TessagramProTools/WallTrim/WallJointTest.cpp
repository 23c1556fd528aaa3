/*
 * Checks TrimWalls against a table of joints, each given as lines before, objects after and an
 * outcome. Every joint is drawn around the origin, then turned, shifted, shuffled and partly
 * reversed, while the expected objects get the same turn and shift. A joint can therefore be added
 * as plain coordinates in one position, and the loop supplies the variations. Lines that come back
 * without pieces stand for themselves, so the comparison covers untouched lines as well as changed
 * ones.
 */
#include "TessagramProTools/WallTrim/WallJoint.h"

#include "Tessagramdb/Geometry/WallScenes.h"
#include "Tessagramdb/Scenes.h"

namespace {

using enum WallJoint::Outcome;

// Turns lines into drawing objects, so that results can be compared as shapes and arcs can be
// added to the same list.
std::vector<TGObject> Objects(const Lines& lines)
{
    std::vector<TGObject> objects;
    for (const TGLine& line : lines)
        objects.push_back(LineShape(line.p1, line.p2));
    return objects;
}

// Takes the first list by value, so constants such as kWall stay as they are when a case adds
// lines to them.
template <typename Thing>
std::vector<Thing> With(std::vector<Thing> things, const std::vector<Thing>& more)
{
    things.insert(things.end(), more.begin(), more.end());
    return things;
}

// Two faces, 10 apart, that run through the joint without a gap.
const Lines kWall = Paths({{{-200, -5}, {200, -5}}, {{-200, 5}, {200, 5}}});
// One long line at y = 0 and forty uprights from x = -20 to 19. Their starts repeat from -4 to 4,
// so some stick out past the line, some fall short and some already end on it: i = 0 starts at -4,
// i = 4 at 0 and i = 8 at 4.
const Lines kForty = [] {
    Lines lines{{{-400, 0}, {400, 0}}};
    for (int i = 0; i < 40; ++i)
        lines.emplace_back(TGPoint(i - 20, i % 9 - 4), TGPoint(i - 20, 200));
    return lines;
}();
const Lines kFortyTrimmed = [] {
    Lines lines = kForty;
    // Starts at 1 because index 0 is the long line, which must stay whole.
    for (size_t i = 1; i < lines.size(); ++i)
        lines[i].p1.v = 0;
    return lines;
}();

const struct
{
    const char* name;
    // With 0 the corners stay square. With 10, faces that would meet at (-5, 5) are each cut back
    // by 10, to (-15, 5) and (-5, 15), and an arc around (-15, 15) joins them. The plain corner
    // and the L have a radius of 9 but expect no arcs, so a radius alone does not round every
    // joint.
    double radius;
    // Each line has to reach into the fence around the origin, which the test asserts before it
    // trims.
    Lines before;
    // The number of objects may differ from before. A gap that closes turns two lines into one. A
    // line through a wall becomes two: it follows y = 2x, so it stops at (-2.5, -5) and goes on
    // from (2.5, 5).
    std::vector<TGObject> after;
    // Compared apart from the shapes, as equal shapes can come about in different ways: the open T
    // and the ragged T both end as a clean T, yet one counts as closed and the other as trimmed.
    // With none, the lines must come back as they were.
    WallJoint::Outcome outcome;
} kJoints[] = {
    {"corner of two lines", 9, Paths({{{-200, 0}, {9, 0}}, {{0, 7}, {0, 200}}}), Objects(kCorner), trimmed},
    {"clean corner", 0, kCorner, Objects(kCorner), none},
    {"two lines that cross", 0, Paths({{{-200, 0}, {200, 0}}, {{0, -200}, {0, 200}}}),
     Objects(Paths({{{-200, 0}, {0, 0}, {200, 0}}, {{0, -200}, {0, 0}, {0, 200}}})), trimmed},
    {"gap in a line", 0, Paths({{{-200, 0}, {-8, 0}}, {{3, 0}, {150, 0}}}),
     Objects(Paths({{{-200, 0}, {150, 0}}})), closed},
    {"open end", 0, Paths({{{-200, -5}, {8, -5}}, {{-200, 5}, {-6, 5}}}), Objects(kCappedEnd), closed},
    {"capped end", 0, kCappedEnd, Objects({kCappedEnd[0], kCappedEnd[2]}), trimmed},
    {"line through a wall", 0, With(kWall, Lines{{{-100, -200}, {100, 200}}}),
     Objects(With(kWall, Lines{{{-100, -200}, {-2.5, -5}}, {{2.5, 5}, {100, 200}}})), trimmed},
    {"wall at a line", 0, Paths({{{-200, 5}, {200, 5}}, {{-5, 12}, {-5, 200}}, {{5, -3}, {5, 200}}}),
     Objects(Lines(kOpenT.begin() + 1, kOpenT.end())), trimmed},
    {"wall at a wall", 0, With(kWall, Lines{{{-5, 12}, {-5, 200}}, {{5, -9}, {5, 200}}}), Objects(kOpenT),
     trimmed},
    {"wall at a wall, with arcs", 10, With(kWall, Lines{{{-5, 12}, {-5, 200}}, {{5, -9}, {5, 200}}}),
     With(Objects(Paths({{{-200, -5}, {200, -5}},
                         {{-200, 5}, {-15, 5}},
                         {{15, 5}, {200, 5}},
                         {{-5, 15}, {-5, 200}},
                         {{5, 15}, {5, 200}}})),
          {ArcShape({-15, 15}, 10, 0, 90), ArcShape({15, 15}, 10, 270, 90)}),
     trimmed},
    {"open T", 0, Lines(kOpenT.begin() + 1, kOpenT.end()),
     Objects(Paths({{{-200, 5}, {200, 5}}, {{-5, 5}, {-5, 200}}, {{5, 5}, {5, 200}}})), closed},
    {"ragged T", 0,
     Paths({{{-200, 5}, {2, 5}}, {{200, 5}, {-9, 5}}, {{-5, 9}, {-5, 200}}, {{5, 0}, {5, 200}}}),
     Objects(Lines(kOpenT.begin() + 1, kOpenT.end())), trimmed},
    {"L", 9, Paths({{{-200, -5}, {0, -5}}, {{-200, 5}, {9, 5}}, {{-5, -9}, {-5, 200}}, {{5, 12}, {5, 200}}}),
     Objects(Paths({{{-200, -5}, {5, -5}, {5, 200}}, {{-200, 5}, {-5, 5}, {-5, 200}}})), trimmed},
    {"gap in a wall", 0,
     Paths({{{-200, -5}, {-9, -5}}, {{-200, 5}, {-9, 5}}, {{9, -5}, {200, -5}}, {{9, 5}, {200, 5}}}),
     Objects(kWall), closed},
    {"closed wall at a line", 0, Paths({{{-200, 5}, {200, 5}}, {{-5, 200}, {-5, 12}, {5, 12}, {5, 200}}}),
     Objects(Lines(kOpenT.begin() + 1, kOpenT.end())), trimmed},
    {"closed wall at a wall", 0, With(kWall, Paths({{{-5, 200}, {-5, 0}, {5, 0}, {5, 200}}})),
     Objects(kOpenT), trimmed},
    {"L of closed walls", 0,
     Paths({{{-200, -5}, {9, -5}, {9, 5}, {-200, 5}}, {{-5, 200}, {-5, -9}, {5, -9}, {5, 200}}}),
     Objects(Paths({{{-200, -5}, {5, -5}, {5, 200}}, {{-200, 5}, {-5, 5}, {-5, 200}}})), trimmed},
    {"closed wall that touches a wall", 0, With(kWall, Paths({{{-5, 200}, {-5, 5}, {5, 5}, {5, 200}}})),
     Objects(kOpenT), trimmed},
    {"line at a line, beside a closed wall", 0,
     Paths({{{-200, 0}, {200, 0}}, {{-20, 7}, {-20, 200}}, {{200, 15}, {8, 15}, {8, 22}, {200, 22}}}),
     Objects(
         Paths({{{-200, 0}, {200, 0}}, {{-20, 0}, {-20, 200}}, {{200, 15}, {8, 15}, {8, 22}, {200, 22}}})),
     extended},
    {"crossing", 0, kCrossing, Objects(kOpenCrossing), trimmed},
    {"crossing, with arcs", 10, kCrossing,
     With(Objects(Paths({{{-200, -5}, {-15, -5}},
                         {{15, -5}, {200, -5}},
                         {{-200, 5}, {-15, 5}},
                         {{15, 5}, {200, 5}},
                         {{-5, -200}, {-5, -15}},
                         {{-5, 15}, {-5, 200}},
                         {{5, -200}, {5, -15}},
                         {{5, 15}, {5, 200}}})),
          {ArcShape({-15, 15}, 10, 0, 90), ArcShape({15, 15}, 10, 270, 90), ArcShape({-15, -15}, 10, 90, 90),
           ArcShape({15, -15}, 10, 180, 90)}),
     trimmed},
    {"forty lines at one", 0, kForty, Objects(kFortyTrimmed), trimmed},
    {"faces in three pieces", 0,
     Paths({{{-20, -5}, {20, -5}},
            {{26, -5}, {200, -5}},
            {{-150, -5}, {-25, -5}},
            {{-20, 5}, {20, 5}},
            {{26, 5}, {200, 5}},
            {{-150, 5}, {-25, 5}}}),
     Objects(Paths({{{-150, -5}, {200, -5}}, {{-150, 5}, {200, 5}}})), closed},
    {"no joint", 0, Paths({{{-200, -5}, {200, -5}}, {{-200, 5}, {200, 5}}, {{0, 8}, {0, 200}}}),
     Objects(Paths({{{-200, -5}, {200, -5}}, {{-200, 5}, {200, 5}}, {{0, 8}, {0, 200}}})), none},
};

} // namespace

TEST(WallJoint, EveryJointIsCleanedUpAtEveryAngleInAnyOrder)
{
    // The fixed seed repeats the same sequence of random numbers in each run, so a failure can be
    // reproduced.
    std::mt19937 random(5);
    for (const auto& joint : kJoints) {
        // Gives 52 angles, from 0 to 357. No multiple of 7 in this range except 0 is a multiple of
        // 90, so nearly all poses have slanting lines and rounded coordinates.
        for (int degrees = 0; degrees < 360; degrees += 7) {
            const Pose pose{DegToRad(degrees), {300.1, 700.7}};
            Lines lines;
            // About half of the lines swap their ends, because the result must not depend on the
            // direction in which a line was drawn.
            for (const TGLine& line : joint.before)
                lines.push_back(random() % 2 ? TGLine(pose(line.p1), pose(line.p2))
                                             : TGLine(pose(line.p2), pose(line.p1)));
            std::ranges::shuffle(lines, random);
            // The fence takes the same turn and shift as the lines, so it covers the same part of
            // the joint in each pose.
            const TGPolygonRef fence(TGRect(pose.shift, 30, 30), pose.angle);
            ASSERT_TRUE(
                std::ranges::all_of(lines, [&](const TGLine& line) { return ReachesInto(fence, line); }));

            // Inside the loop this name hides the outcome of the same name, so the expected
            // outcome has to come from joint.outcome.
            const WallJoint trimmed = TrimWalls(lines, fence, joint.radius);
            std::vector<TGObject> result, expected;
            // The trimmed lines are in the order of the input. One without pieces is unchanged and
            // the input line is used; an empty list of pieces means that the line is gone and adds
            // nothing.
            for (size_t index = 0; index < lines.size(); ++index)
                for (const TGLine& piece : trimmed.lines[index].pieces.value_or(Lines{lines[index]}))
                    result.push_back(LineShape(piece.p1, piece.p2));
            // WallArc and ArcShape measure angles from different axes and in opposite directions.
            // A start of 90 with a sweep of -90 becomes a start of 0 with a sweep of 90.
            for (const WallArc& arc : trimmed.arcs)
                result.push_back(ArcShape(arc.centre, arc.radius, 90 - arc.start, -arc.sweep));
            for (const TGObject& object : joint.after)
                expected.push_back(pose(object));
            ASSERT_TRUE(SameShapes(result, expected)) << joint.name << " at " << degrees;
            ASSERT_EQ(trimmed.outcome, joint.outcome) << joint.name << " at " << degrees;
        }
    }
}
