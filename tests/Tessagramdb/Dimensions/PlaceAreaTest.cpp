/*
 * Runs the command that writes the area and perimeter of the selected objects into the drawing,
 * and compares the new texts with ones formatted from expected numbers. Written() selects
 * everything in a Scene, runs the command and collects the texts, while Texts() formats the
 * expected pair in the units of the same scene. The lists are compared in order. The options live
 * in TGUserDefaults, outside the scene, so a test that changes one has to reset it afterwards.
 */
#include "Tessagramdb/Dimensions/PlaceArea.h"

#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Dimensions/LengthText.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Scenes.h"
#include "Tessagramdb/Text/TGText.h"

using T = TGObjectType;

namespace {

/// Runs the command on all objects, which must not change, and returns the texts that it creates.
QStringList Written(Scene& scene)
{
    scene.db.SelectAll();
    CalcSelectedAreas(&scene.db);
    QStringList texts;
    std::vector<TGObject> others;
    // Texts are told apart by type alone, so a scene that started with a kAdvText would have it
    // counted as created.
    for (const TGObject& object : scene.Objects())
        if (object.ObjectType() == T::kAdvText)
            texts += object.TextData()->GetText();
        else
            others.push_back(object);
    EXPECT_TRUE(SameShapes(others, scene.Before()));
    return texts;
}

TGObject Grouped(const std::vector<TGObject>& members)
{
    TGObject group(T::grp);
    for (const TGObject& member : members)
        group.GroupList().Append(nullptr, member);
    return group;
}

// Both numbers are in drawing units: a box of 144 by 72 has the area 144 * 72 and the perimeter 2
// * (144 + 72) = 432.
QStringList Texts(Scene& scene, double area, double perimeter)
{
    const TGUnitRecord units = scene.db.EffectiveUnits();
    return {AreaToString(units, area), PerimeterToString(units, perimeter)};
}

} // namespace

TEST(PlaceArea, WritesTwoTextsOntoAnObjectInOneStep)
{
    for (const Pose& pose : kPoses) {
        Scene scene(pose, {BoxShape(T::rect, {0, 0, 144, 72})});
        EXPECT_EQ(Written(scene), Texts(scene, 144 * 72, 432));
        const TGPoint area = scene[1]->TextRect().MidPt(), perimeter = scene[2]->TextRect().MidPt();
        EXPECT_LT(area.v, perimeter.v);
        // The point midway between both texts may miss the middle of the box, (72, 36) before
        // posing, by less than half a text height.
        EXPECT_LT(LineLength(MidPt(area, perimeter), pose(TGPoint(72, 36))),
                  scene[1]->TextRect().Height() / 2);
        EXPECT_TRUE(scene[0]->Selected());
        EXPECT_TRUE(scene.UndoRestores());
    }
}

TEST(PlaceArea, PiecesThatMeetAreOneOutline)
{
    Scene scene({}, {LineShape({-72, 0}, {72, 0}), ArcShape({}, 72, -90, 180)});
    TGUserDefaults::SetPlaceAreaOptionsArea(false);
    // The line is the diameter of the half circle, which gives 144 + 72π. mid(1) drops the area
    // from the expected pair, so the 0 is not compared.
    EXPECT_EQ(Written(scene), Texts(scene, 0, 144 + 72 * std::numbers::pi).mid(1));
    TGUserDefaults::ResetPlaceAreaOptionsArea();

    // The sides are listed out of order, so they have to be joined by where their ends meet. The
    // third side is 360 long, and 216 + 288 + 360 = 864.
    Scene corner({},
                 {LineShape({0, 0}, {216, 0}), LineShape({0, 288}, {0, 0}), LineShape({216, 0}, {0, 288})});
    EXPECT_EQ(Written(corner), Texts(corner, 216 * 288 / 2, 864));
    EXPECT_TRUE(corner.UndoRestores());
}

TEST(PlaceArea, AGroupGetsWhatItsMembersWouldGet)
{
    const std::vector<TGObject> rooms{BoxShape(T::rect, {0, 0, 72, 72}), BoxShape(T::rect, {100, 0, 244, 72}),
                                      LineShape({0, 100}, {50, 100}, T::dimLine)};
    Scene scene({}, {Grouped({rooms[0], Grouped({rooms[1], rooms[2]})})});
    EXPECT_EQ(Written(scene), Texts(scene, 72 * 72, 288) + Texts(scene, 144 * 72, 432));
    EXPECT_TRUE(scene.UndoRestores());
}

TEST(PlaceArea, TheLinesOfAGroupAreOnlyMeasuredWhereTheyFormAShape)
{
    const TGObject wall = BoxShape(T::rect, {0, 0, 144, 36});
    const std::vector<TGObject> faces{LineShape({0, 0}, {144, 0}), LineShape({0, 36}, {144, 36})},
        ends{LineShape({144, 0}, {144, 36}), LineShape({0, 36}, {0, 0})},
        corner{LineShape({0, 72}, {144, 72}), LineShape({144, 72}, {144, 216})};
    // The two faces lie on the long edges of the wall and must not add texts of their own.
    Scene straight({}, {Grouped({wall, faces[0], faces[1]})});
    EXPECT_EQ(Written(straight), Texts(straight, 144 * 36, 360));
    Scene withCorner({}, {Grouped({wall, corner[0], corner[1]})});
    EXPECT_EQ(Written(withCorner), Texts(withCorner, 144 * 36, 360));
    Scene ofLines({}, {Grouped({faces[0], faces[1], ends[0], ends[1], corner[0]})});
    EXPECT_EQ(Written(ofLines), Texts(ofLines, 144 * 36, 360));
    // The outline leaves a gap from 40 to 72 in one side of a square. The area is that of the full
    // square, but the perimeter lacks the 32 units of the gap.
    const TGObject roomWithDoorway = PolyShape({{40, 0}, {0, 0}, {0, 144}, {144, 144}, {144, 0}, {72, 0}});
    Scene flat({}, {Grouped({wall, roomWithDoorway})});
    EXPECT_EQ(Written(flat), Texts(flat, 144 * 36, 360) + Texts(flat, 144 * 144, 4 * 144 - 32));
    TGObject floor = roomWithDoorway;
    floor.SetPenPattern(kNonePat());
    floor.SetFillPattern(kBlackPat());
    std::vector<TGObject> room{PolyShape({{40, 0}, {0, 0}, {0, 144}, {40, 144}}),
                               PolyShape({{72, 144}, {144, 144}, {144, 0}, {72, 0}})};
    for (TGObject& part : room)
        part.SetFillPattern(kNonePat());
    room.insert(room.begin(), floor);
    Scene withTwoDoors({}, {Grouped(room)});
    EXPECT_EQ(Written(withTwoDoors), Texts(withTwoDoors, 144 * 144, 4 * 144 - 32)) << "walls have no area";
    // Without a closed shape in the group, both lines are measured singly, each with area 0 and
    // length 144.
    Scene withoutShape({}, {Grouped(faces)});
    EXPECT_EQ(Written(withoutShape), Texts(withoutShape, 0, 144) + Texts(withoutShape, 0, 144));
}

TEST(PlaceArea, ObjectsAreMeasuredOneByOneOrTogether)
{
    const std::vector<TGObject> rooms{BoxShape(T::rect, {0, 0, 72, 72}), BoxShape(T::rect, {100, 0, 244, 72}),
                                      LineShape({0, 100}, {50, 100}, T::dimLine)};
    Scene single({}, rooms), together({}, rooms);
    EXPECT_EQ(Written(single), Texts(single, 72 * 72, 288) + Texts(single, 144 * 72, 432));
    TGUserDefaults::SetCumulative(true);
    // One pair of texts holds the sums: (72 + 144) * 72 for the area and 288 + 432 = 720 for the
    // perimeter.
    EXPECT_EQ(Written(together), Texts(together, 216 * 72, 720));
    TGUserDefaults::ResetCumulative();

    TGObject level(T::xtnlGrp);
    level.GroupList().Append(nullptr, BoxShape(T::oval, {0, 0, 9, 9}));
    Scene nothing({}, {rooms[2], level});
    EXPECT_TRUE(Written(nothing).empty());
}
