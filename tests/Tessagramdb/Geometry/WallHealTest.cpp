/*
 * Runs CleanUpWalls on a table of wall joints, each turned by every whole degree of a circle, and
 * compares what is left with the lines expected. A pose turns and moves a joint and its expected
 * result alike, while the marquee around it stays upright. The order and direction of the lines
 * are drawn at random, so the result must depend on neither. The answers come back by index, one
 * for each line passed in, and are gathered into one set of shapes before the comparison.
 */
#include "Tessagramdb/Geometry/WallHeal.h"

#include "QuorCommon/TGAngles.h"
#include "Tessagramdb/Geometry/WallScenes.h"
#include "Tessagramdb/Scenes.h"

#include <gtest/gtest.h>

namespace {

// Line ends at 100 or beyond lie far outside the marquee and have to come back where they were.
// The clean corner and the capped end must stay as they are, while the crossing and the open
// crossing turn into each other.
const struct
{
    const char* name;
    Lines before;
    // New ends are intersections: in "line through a wall" the line has a slope of 2, so it meets
    // the wall sides at heights -5 and 5 at -2.5 and 2.5, and the piece between them goes.
    Lines after;
} kJoints[] = {
    {"two pieces", Paths({{{-200, 0}, {-8, 0}}, {{3, 0}, {150, 0}}}), Paths({{{-200, 0}, {150, 0}}})},
    {"two pieces that touch", Paths({{{-200, 0}, {0, 0}, {150, 0}}}), Paths({{{-200, 0}, {150, 0}}})},
    {"corner", Paths({{{-200, 0}, {9, 0}}, {{0, -7}, {0, 200}}}), kCorner},
    {"clean corner", kCorner, kCorner},
    {"open end", Paths({{{-200, -5}, {8, -5}}, {{-200, 5}, {-6, 5}}}), kCappedEnd},
    {"capped end", kCappedEnd, kCappedEnd},
    {"line through a wall",
     Paths({{{-200, -5}, {200, -5}}, {{-200, 5}, {200, 5}}, {{-100, -200}, {100, 200}}}),
     Paths({{{-200, -5}, {200, -5}},
            {{-200, 5}, {200, 5}},
            {{-100, -200}, {-2.5, -5}},
            {{2.5, 5}, {100, 200}}})},
    {"wall at a line", Paths({{{-200, 5}, {200, 5}}, {{-5, 12}, {-5, 200}}, {{5, -3}, {5, 200}}}),
     Lines(kOpenT.begin() + 1, kOpenT.end())},
    {"wall at a wall",
     Paths({{{-200, -5}, {200, -5}}, {{-200, 5}, {200, 5}}, {{-5, 12}, {-5, 200}}, {{5, -9}, {5, 200}}}),
     kOpenT},
    {"open T", Lines(kOpenT.begin() + 1, kOpenT.end()),
     Paths({{{-200, 5}, {200, 5}}, {{-5, 5}, {-5, 200}}, {{5, 5}, {5, 200}}})},
    {"ragged T", Paths({{{-200, 5}, {-9, 5}}, {{200, 5}, {2, 5}}, {{-5, 9}, {-5, 200}}, {{5, 0}, {5, 200}}}),
     Lines(kOpenT.begin() + 1, kOpenT.end())},
    {"T with sides too long",
     Paths({{{-200, -5}, {200, -5}},
            {{-200, 5}, {-5, 5}},
            {{200, 5}, {5, 5}},
            {{-5, -2}, {-5, 200}},
            {{5, 0}, {5, 200}}}),
     kOpenT},
    {"L", Paths({{{-200, -5}, {0, -5}}, {{-200, 5}, {9, 5}}, {{-5, -9}, {-5, 200}}, {{5, 12}, {5, 200}}}),
     Paths({{{-200, -5}, {5, -5}, {5, 200}}, {{-200, 5}, {-5, 5}, {-5, 200}}})},
    {"L with a short wall",
     Paths({{{-200, -5}, {0, -5}}, {{-200, 5}, {9, 5}}, {{-5, -9}, {-5, 20}}, {{5, 12}, {5, 20}}}),
     Paths({{{-200, -5}, {5, -5}, {5, 20}}, {{-200, 5}, {-5, 5}, {-5, 20}}})},
    {"T with a short wall", Paths({{{-200, 5}, {200, 5}}, {{-5, 12}, {-5, 22}}, {{5, -3}, {5, 22}}}),
     Paths({{{-200, 5}, {-5, 5}, {-5, 22}}, {{200, 5}, {5, 5}, {5, 22}}})},
    {"short wall at a wall",
     Paths({{{-200, -5}, {200, -5}}, {{-200, 5}, {200, 5}}, {{-5, 12}, {-5, 22}}, {{5, -9}, {5, 22}}}),
     Paths({{{-200, -5}, {200, -5}}, {{-200, 5}, {-5, 5}, {-5, 22}}, {{200, 5}, {5, 5}, {5, 22}}})},
    {"gap in a wall",
     Paths({{{-200, -5}, {-9, -5}}, {{-200, 5}, {-9, 5}}, {{9, -5}, {200, -5}}, {{9, 5}, {200, 5}}}),
     Lines(kCrossing.begin(), kCrossing.begin() + 2)},
    {"opening of a door",
     Paths({{{-200, -5}, {-9, -5}, {-9, 5}, {-200, 5}}, {{200, -5}, {9, -5}, {9, 5}, {200, 5}}}),
     Lines(kCrossing.begin(), kCrossing.begin() + 2)},
    {"opening of a door with a frame",
     Paths({{{-200, -5}, {-9, -5}, {-9, 5}, {-200, 5}},
            {{200, -5}, {9, -5}, {9, 5}, {200, 5}},
            {{-12, -5}, {-12, 5}},
            {{12, -5}, {12, 5}}}),
     Lines(kCrossing.begin(), kCrossing.begin() + 2)},
    {"crossing", kCrossing, kOpenCrossing},
    {"open crossing", kOpenCrossing, kCrossing},
};

TEST(WallHeal, EveryJointHealsAtEveryAngleInAnyOrder)
{
    // The fixed seed repeats the same choices on each run, so a failure can be reproduced.
    std::mt19937 random(5);
    for (const auto& joint : kJoints) {
        for (int degrees = 0; degrees < 360; ++degrees) {
            const Pose pose{DegToRad(degrees), {300.1, 700.7}};
            Lines lines;
            for (const TGLine& line : joint.before)
                lines.push_back(random() % 2 ? TGLine(pose(line.p1), pose(line.p2))
                                             : TGLine(pose(line.p2), pose(line.p1)));
            std::ranges::shuffle(lines, random);
            // A half side of 30 takes in the free ends of the short walls at each angle: the
            // farthest, (5, 22), is about 22.6 from the origin.
            const TGRect marquee(pose.shift - TGPoint(30, 30), pose.shift + TGPoint(30, 30));
            ASSERT_TRUE(
                std::ranges::all_of(lines, [&](const TGLine& line) { return InOrAcross(line, marquee); }));

            const std::vector<HealedLine> healed = CleanUpWalls(lines, marquee);
            std::vector<TGObject> result, expected;
            // An entry without a value means that the line stays as it is. An empty list adds
            // nothing, so that line is gone, and several pieces split it.
            for (size_t index = 0; index < lines.size(); ++index)
                for (const TGLine& piece : healed[index].value_or(Lines{lines[index]}))
                    result.push_back(LineShape(piece.p1, piece.p2));
            for (const TGLine& line : joint.after)
                expected.push_back(LineShape(pose(line.p1), pose(line.p2)));
            ASSERT_TRUE(SameShapes(result, expected)) << joint.name << " at " << degrees;
        }
    }
}

} // namespace
