/*
 * Checks the commands that align selected objects with each other and with the grid. Some tests
 * call AlignObj directly on one object with a unit record; the others build a scene, select
 * everything, run the command and look at the resulting list, in places also at undo. An object's
 * defining points go to the nearest grid points, unless that would collapse a small shape or make
 * a circle oval. Groups, symbols and free curves keep their place.
 */
#include "Tessagramdb/Operations/AlignToGrid.h"

#include "BMUtilities/TGUnitRecord.h"
#include "Tessagramdb/Commands/MenuCommands.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/SampleObjects.h"
#include "Tessagramdb/Scenes.h"
#include "Tessagramdb/Text/CreateTextObject.h"

using T = TGObjectType;

namespace {

// The units come by value with the grid replaced, so a scene can pass its own defaults and keep
// their other settings.
TGUnitRecord GridOf(double step, TGUnitRecord units = {})
{
    units.SetGridSize({step, step});
    units.SetGridSnap(true);
    return units;
}

} // namespace

TEST(Align, SidesAndMiddlesMeetThoseOfTheSelection)
{
    // The selection spans (0, -80, 50, 0), because the point at the origin counts although it has
    // no size. The box's center is at x = 40 and the selection's at 25, hence -15; its middle is
    // at -15 and the selection's at -40, hence -25.
    const std::pair<long, TGPoint> moves[] = {{cmdAlignLeft, {-30, 0}},   {cmdAlignCenter, {-15, 0}},
                                              {cmdAlignRight, {0, 0}},    {cmdAlignTop, {0, -60}},
                                              {cmdAlignMiddle, {0, -25}}, {cmdAlignBottom, {0, 10}}};
    const TGRect box(30, -20, 50, -10);
    for (const auto& [command, move] : moves) {
        Scene scene({}, {TGObject(T::point), BoxShape(T::rect, box), LineShape({10, -80}, {20, -70})});
        scene.db.SelectAll();
        scene.db.AlignObjectSidesCommand(command);
        EXPECT_EQ(scene.Objects()[1].Bounds(), box + move) << command;
        EXPECT_TRUE(scene.UndoRestores());
    }
}

TEST(Align, LockedObjectsStayAndASingleOneLeads)
{
    // The circles start with their left sides at 10, 30 and 60. With only the second locked, the
    // others go to its 30. With two locked there is no single leader; the free circle is already
    // the leftmost, so nothing moves.
    for (const auto& [locked, lefts] :
         {std::pair{1, std::vector<double>{30, 30, 30}}, {2, std::vector<double>{10, 30, 60}}}) {
        Scene scene({}, {CircleShape({15, 0}, 5), CircleShape({35, 20}, 5), CircleShape({65, 40}, 5)});
        scene.db.SelectAll();
        for (int i = 1; i <= locked; ++i)
            scene[i]->SetLocked(true);
        scene.db.AlignObjectSidesCommand(cmdAlignLeft);
        for (std::size_t i = 0; i < lefts.size(); ++i)
            EXPECT_EQ(scene.Objects()[i].Bounds().left, lefts[i]);
    }
}

TEST(Align, TheDefiningPointsOfEveryKindGoToTheGrid)
{
    const TGUnitRecord units = GridOf(7);
    for (const TGObject& sample : SampleObjects()) {
        SCOPED_TRACE(sample.ObjectName().toStdString());
        // Tells which points of a kind are to land on the grid: the corners for lines and
        // polygons, the control points for smooth shapes, the visible part for pictures, and only
        // the top left where the size has to stay.
        const auto defining = [](const TGObject& object) -> std::vector<TGPoint> {
            if (object.WhatObjInSet(T::line, T::guideLine, T::dimLine, T::poly))
                return Outline(object);
            if (object.ObjectType() == T::smooth)
                return object.PolygonRef().Points();
            if (object.WhatObjInSet(T::bits, T::pict, T::pdf))
                return {object.CropRect().TopLeft(), object.CropRect().BottomRight()};
            if (object.ObjectType() == T::kRef)
                return {object.Bounds().TopLeft()};
            if (object.ObjectType() == T::kAdvText)
                return {object.UnRtRect().TopLeft()};
            return {object.UnRtRect().TopLeft(), object.UnRtRect().BottomRight()};
        };
        TGObject object = sample.Copy();
        // The shift takes the points off the grid.
        object.Offset(nullptr, {1, 2});
        const TGObject before = object.Copy();
        AlignObj(&object, units);
        // These kinds are left where they are, even though they are off the grid.
        if (object.WhatObjInSet(T::grp, T::xtnlGrp, T::user, T::bez, T::kPath, T::vector)) {
            EXPECT_EQ(object.Bounds(), before.Bounds());
            continue;
        }
        std::vector<TGPoint> expected = defining(before);
        for (TGPoint& point : expected)
            point = units.GridPoint(point);
        // Without this, a sample that already lay on the grid would pass even if nothing had been
        // aligned.
        EXPECT_NE(expected, defining(before));
        EXPECT_EQ(defining(object), expected);
    }
}

TEST(Align, APlugInAlignsItsOwnKind)
{
    const TGUUID kind;
    // Registration takes the address of the table, so it is static and outlives the test. The
    // remaining entries are null.
    static TGMethodTable methods{};
    methods.AlignObj = [](TGObject* object, const TGUnitRecord&) { object->GroupData().SetData("aligned"); };
    AddXTNLObject(kind, nullptr, &methods);
    TGObject object(T::xtnlGrp, kind);
    AlignObj(&object, GridOf(10));
    EXPECT_EQ(object.GroupData().Data(), "aligned");
}

TEST(Align, TheGridCommandIsOneStep)
{
    // With a step of 10, 3 and 4 go to 0, and 18 and 19 go to 20.
    Scene scene({}, {BoxShape(T::rect, {3, 4, 18, 19})});
    scene.db.SetDefaultUnits(GridOf(10, scene.db.DefaultUnits()));
    scene.db.SelectAll();
    scene.db.AlignToGridCommand();
    EXPECT_EQ(scene.Objects()[0].Bounds(), TGRect(0, 0, 20, 20));
    EXPECT_TRUE(scene.UndoRestores());
}

TEST(Align, WhatIsSmallerThanTheGridIsMovedAsItIs)
{
    const TGUnitRecord units = GridOf(50);
    // With a step of 50, both ends of the first line would land on (0, 0) and it would vanish, so
    // it moves whole by what its first end needs: (-8, -3). One thin direction is enough, as for
    // the rectangle of 12 by 70. Circles and arcs go by the corner of the full circle's box: (54,
    // 49) to (50, 50) is (-4, 1).
    const std::pair<TGObject, TGPoint> cases[] = {
        {LineShape({8, 3}, {20, 12}), {-8, -3}},
        {LineShape({8, 3}, {20, 12}, T::dimLine), {-8, -3}},
        {BoxShape(T::rect, {40, 60, 52, 130}), {10, -10}},
        {CircleShape({60, 55}, 6), {-4, 1}},
        {BoxShape(T::rrect, {40, 60, 52, 70}), {10, -10}},
        {ArcShape({60, 55}, 6, 20, 100), {-4, 1}},
        {PolyShape({{60, 45}, {140, 70}, {139, 73}, {59, 48}, {60, 45}}), {-10, 5}},
        {PolyShape({{60, 45}, {64, 70}}), {-10, 5}},
    };
    for (const auto& [object, way] : cases) {
        TGObject aligned = object.Copy(), moved = object.Copy();
        AlignObj(&aligned, units);
        moved.Offset(nullptr, way);
        EXPECT_TRUE(SameShape(aligned, moved)) << object.ObjectName().toStdString();
    }
}

TEST(Align, WhatLiesHalfAStepBesideTheGridKeepsItsSize)
{
    const TGUnitRecord units(kMillimetres, 2);
    const double step = units.GridSize().h;
    for (int steps = -40; steps < 40; ++steps) {
        // Both corners lie exactly between two grid lines, where a tiny rounding error decides the
        // direction. Rounded separately, the width of 25 steps could become 24 or 26. The loop
        // covers both sides of zero.
        const TGPoint corner = TGPoint(steps + 0.5, 0.5) * step, size = TGPoint(25, 10) * step;
        TGObject piece = BoxShape(T::rect, {corner, corner + size});
        AlignObj(&piece, units);
        EXPECT_TRUE(EqualTPt(piece.Bounds().Size(), size, 1e-9)) << steps;
    }
}

TEST(Align, ACircleStaysOneAndEqualOnesStayEqual)
{
    // Rounding each side of the first box would give 30 by 20. Instead the corner goes to (0, 10)
    // and the size of 24 becomes 20 both ways. The second circle has the same size, so it gets 20
    // too, where separate rounding would give 30. The third is no circle, and its sides are
    // rounded one by one.
    const std::pair<TGRect, TGRect> cases[] = {
        {{3, 6, 27, 30}, {0, 10, 20, 30}},
        {{-7, 14, 17, 38}, {-10, 10, 10, 30}},
        {{3, 6, 27, 36}, {0, 10, 30, 40}}, // not a circle
    };
    for (const T kind : {T::oval, T::rOval, T::arc, T::rtArc})
        for (const auto& [box, aligned] : cases) {
            TGObject object = BoxShape(kind, box);
            AlignObj(&object, GridOf(10));
            EXPECT_EQ(object.UnRtRect(), aligned) << int(kind);
        }
}

TEST(Align, ATextKeepsItsLinesAndADimensionThatStaysIsTold)
{
    Scene scene({}, {});
    TGObject text, dimension(T::grp);
    CreateTextObject("Hall", 12, false, false, 0, {33, 14}, text);
    dimension.SetSpecialGroupKind(TGGroupType::linearDim);
    dimension.GroupList().Append(nullptr, LineShape({3, 4}, {48, 4}, T::dimLine));
    for (const TGObject& object : {text, dimension})
        scene.db.CurrentList().Append(&scene.db, object);
    scene.db.SetDefaultUnits(GridOf(25, scene.db.DefaultUnits()));
    scene.db.SelectAll();
    scene.db.AlignToGridCommand();
    // The scene holds objects of its own, so the local text still has the bounds from before the
    // command. Only the sizes are compared, since the text may move but not stretch.
    const TGRect before = text.Bounds(), after = scene.Objects()[0].Bounds();
    EXPECT_NEAR(after.Width(), before.Width(), 1e-9);
    EXPECT_NEAR(after.Height(), before.Height(), 1e-9);
    // The dimension group is not aligned, and the user learns of it through this remark.
    EXPECT_EQ(RemarkOfLastPress(), "Dimensions were not moved: check them");
}
