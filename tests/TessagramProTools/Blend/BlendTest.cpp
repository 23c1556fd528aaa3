/*
 * Checks blending, which draws intermediate shapes between two given ones, from both ends: as a
 * tool operated by mouse and as a bare job object. The tool tests run in a scenario with a
 * document, compare the object list and the undo position before and after a drag, and share the
 * global gBlendSet. The shape tests need no document: they build a BlendJob from two objects and
 * compare its middle step in position, area, angle, corner count or elevation with values worked
 * out by hand.
 */
#include "TessagramPro/Dialogs/FWDialog.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/ToolBench.h"
#include "TessagramProTools/Blend/BlendJob.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/ToolRemark.h"

using T = TGObjectType;

namespace {

/// The step in the middle.
TGObject Middle(const TGObject& first, const TGObject& second, aBlendSet settings = {})
{
    // Taking step 0 as the middle relies on the default settings yielding a single step. An empty
    // object means that the pair can't be blended, so callers test EmptyObject() for a refusal.
    const BlendJob job(first, second, settings);
    return job.CanBlend() ? job.Steps()[0].object : TGObject();
}

TGObject Turned(T kind, double degrees)
{
    TGObject box = BoxShape(kind, {0, 0, 100, 40});
    box.SetRotationAngle(DegToRad(degrees));
    return box;
}

class BlendTool : public ProceduralScenario
{
protected:
    // The settings are global, so they are put back here; otherwise the four divisions or the
    // preview of one test would carry over into the next.
    ~BlendTool() override { gBlendSet = {}; }
};

} // namespace

TEST_F(BlendTool, PutsStepsBetweenTwoShapes)
{
    // The two lines run in opposite directions. Joining start to start would make the steps cross
    // over, while the expected steps all run from h 100 to 300.
    TGObject top = LineShape({100, 100}, {300, 100}), bottom = LineShape({300, 400}, {100, 400});
    bottom.SetLineWidth(5);
    const TGObject above = CircleShape({500, 100}, 30);
    Given({top, bottom, above});
    // Four divisions mean three new objects, at v = 175, 250 and 325, which is 100 + 75 * step.
    gBlendSet.TheDivs = 4;
    gBlendSet.PreviewDlog = false;
    Choose(fwBlendToolID);
    const quint64 before = UndoPlace();
    Drag({200, 100}, {200, 400});
    const std::vector<TGObject> all = Objects();
    // Three given shapes and three steps. The steps take places 1 to 3, directly above the first
    // shape and not on top of the whole drawing.
    ASSERT_EQ(all.size(), 6);
    for (int step = 1; step < 4; ++step) {
        const double v = 100 + 75 * step;
        EXPECT_TRUE(SameShape(all[size_t(step)], LineShape({100, v}, {300, v})))
            << "the second runs the other way";
        // The pen grows from 1 to 5 in four equal parts, so the steps have 2, 3 and 4.
        EXPECT_EQ(all[size_t(step)].PenSize(), 1 + step);
    }
    // A single undo takes back all three steps, since they are recorded together.
    Undo();
    EXPECT_EQ(UndoPlace(), before);

    // With the preview on, the drag opens a dialog. Cancelling it must leave neither objects nor
    // an undo step behind.
    gBlendSet.PreviewDlog = true;
    Dragging({200, 100}, {200, 400}).Do([] { OpenDialog<FWDialog>().CancelPressed(); });
    player->Run();
    EXPECT_EQ(UndoPlace(), before);
    EXPECT_EQ(Objects().size(), 3);
}

TEST_F(BlendTool, TheStripSaysWhatItTakes)
{
    Given({LineShape({100, 100}, {300, 100}), GroupOf({LineShape({100, 200}, {300, 200})})});
    Choose(fwBlendToolID);
    Drag({200, 200}, {200, 100});
    EXPECT_EQ(RemarkOfLastPress(), "It belongs to a group. Ungroup that first");
    Press({500, 400}), Release({500, 400});
    // The first drag began on the grouped line, this one ends on it. Either end is refused with
    // the same remark.
    Drag({200, 100}, {200, 200});
    EXPECT_EQ(RemarkOfLastPress(), "It belongs to a group. Ungroup that first");
}

TEST(BlendShapes, EveryPairMeetsInTheMiddle)
{
    const std::vector<TGPoint> corners{{0, 0}, {60, 0}, {60, 60}, {0, 60}, {0, 0}};
    TGObject dot(T::point);
    dot.SetDataPoint({30, 30});
    const std::vector<TGObject> shapes{
        dot,
        LineShape({0, 0}, {60, 60}),
        BoxShape(T::rect, {0, 0, 60, 60}),
        ArcShape({30, 30}, 30, 0, 300),
        CircleShape({30, 30}, 30),
        PolyShape(corners),
        PolyShape(corners, T::smooth),
        ObjectToPoly(CircleShape({30, 30}, 30), 1),
    };
    // Each ordered pair is tried, including a shape with its own kind, so both directions of every
    // conversion are covered.
    for (const TGObject& first : shapes)
        for (const TGObject& second : shapes) {
            TGObject moved = second.Copy();
            // The shift moves the centre from h 30 to 230, so the middle must lie near (30 + 230)
            // / 2 = 130.
            moved.Offset(nullptr, {200, 0});
            const TGObject middle = Middle(first, moved);
            ASSERT_FALSE(middle.EmptyObject())
                << int(first.ObjectType()) << " and " << int(second.ObjectType());
            EXPECT_LT(LineLength(middle.Bounds().MidPt(), {130, 30}), 12)
                << int(first.ObjectType()) << " and " << int(second.ObjectType());
        }
    EXPECT_TRUE(Middle(shapes[0], TGObject(T::user)).EmptyObject());
    EXPECT_TRUE(Middle(shapes[5], PolyShape({{5, 5}})).EmptyObject()) << "it has no side";
}

/// Wherever a polygon starts, and in whatever direction it was drawn.
TEST(BlendShapes, TheMiddleIsOfASizeBetweenTheTwo)
{
    const TGRect square{0, 0, 60, 60};
    // The triangle starts at its lower left corner and is also given reversed. Its area is 1800,
    // against 3600 for the square and 7200 for the wide box.
    const std::vector<TGPoint> triangle{{0, 60}, {60, 60}, {30, 0}, {0, 60}};
    const std::vector<TGObject> shapes{BoxShape(T::rect, square),
                                       BoxShape(T::rect, {0, 0, 180, 40}),
                                       Turned(T::rtRect, 30),
                                       Turned(T::rOval, 100),
                                       CircleShape({30, 30}, 30),
                                       PolyShape(triangle),
                                       PolyShape({triangle.rbegin(), triangle.rend()}),
                                       PolyShape(triangle, T::smooth)};
    const auto isDrawn = [](const TGObject& shape) { return shape.WhatObjInSet(T::poly, T::smooth); };
    for (const TGObject& first : shapes)
        for (const TGObject& second : shapes) {
            // Two drawn outlines are left out; the expectation about the area covers pairs with at
            // least one other shape.
            if (isDrawn(first) && isDrawn(second))
                continue;
            // The braces matter: for a list, std::minmax returns copies, whereas with two
            // arguments it would return references to temporaries that are already gone.
            const auto [smaller, larger] = std::minmax({ObjectArea(&first), ObjectArea(&second)});
            const TGObject step = Middle(first, second);
            const double middle = ObjectArea(&step);
            // Ten percent of slack is allowed on both sides. For the circle (2827) and the square
            // (3600), the middle may lie between about 2545 and 3960.
            EXPECT_TRUE(middle > smaller * 0.9 && middle < larger * 1.1)
                << int(first.ObjectType()) << " and " << int(second.ObjectType()) << ": " << middle;
        }
}

TEST(BlendShapes, TurnsTheShortWay)
{
    const struct
    {
        // From 350 to 10 the short way is 20 degrees through 0; a plain average would give 180.
        // Likewise -170 equals 190, so its middle with 170 is 180 and not 0.
        double first, second, middle;
    } kCases[] = {{170, 190, 180}, {350, 10, 0}, {-170, 170, 180}, {20, 60, 40}};
    for (const auto& each : kCases) {
        const TGObject middle = Middle(Turned(T::rtRect, each.first), Turned(T::rtRect, each.second));
        EXPECT_TRUE(SameShape(middle, Turned(T::rtRect, each.middle))) << each.first;
    }
    // Both arcs cover 90 to 270 degrees, but the second is drawn backwards. Averaging the raw
    // numbers would give a start of 180 and a sweep of 0, an arc without length.
    const TGObject lower = ArcShape({0, 0}, 10, 90, 180), back = ArcShape({40, 0}, 10, 270, -180);
    EXPECT_TRUE(SameShape(Middle(lower, back), ArcShape({20, 0}, 10, 90, 180))) << "it stays the lower half";
}

TEST(BlendShapes, CornersAreSpreadOrRepeated)
{
    const TGObject triangle = PolyShape({{0, 0}, {40, 0}, {0, 40}, {0, 0}});
    const TGObject hexagon = PolyShape({{10, 0}, {30, 0}, {40, 20}, {30, 40}, {10, 40}, {0, 20}, {10, 0}});
    // The triangle has three corners and the hexagon six. The step takes the larger number, plus
    // the repeated first point that closes it: 7.
    EXPECT_EQ(Middle(triangle, hexagon).PolygonRef().size(), 7);
    EXPECT_FALSE(SameShape(Middle(triangle, hexagon), Middle(triangle, hexagon, {.BunchedUp = true})));
    aBlendSet broken;
    // A single division would leave no place for a step, so the value read must not stay at 1.
    broken.Read({{"TheDivs", 1}});
    EXPECT_EQ(broken.TheDivs, kLeastDivisions);
}

TEST(BlendShapes, EachStepStandsAsHighAsItsPlace)
{
    // The lines are 100 apart in v and 10 in elevation, so on the way between them the elevation
    // is a tenth of v.
    TGObject low = LineShape({0, 0}, {100, 0}), high = LineShape({0, 100}, {100, 100});
    StoreZElevation(0, &low);
    StoreZElevation(10, &high);
    BlendJob job(low, high, {.TheDivs = 3});
    job.FirstBlend() = 0.1;
    // A place above 1 lies beyond the second shape. The elevation has to go on in proportion
    // there: at v = 150 it would be 15.
    job.LastBlend() = 1.5;
    for (const BlendJob::Step& step : job.Steps()) {
        double elevation = 0;
        EXPECT_TRUE(HasZElevation(&step.object, elevation));
        EXPECT_NEAR(elevation, step.object.Line().p1.v / 10, 1e-6);
    }
}
