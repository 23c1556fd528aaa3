/*
 * Plays pointer and key gestures on the extension arc tool and the joggle tool and compares the
 * objects they leave with exact shapes. The gestures start near an end of one horizontal line,
 * from which one arc or two opposite ones go on. Steps are queued on the player and take effect
 * when it runs. Both tools keep their settings in globals, so the tests choose a mode first and
 * write the settings after it.
 */
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/Settings/ToolSettings.h"

#include <numeric>

using T = TGObjectType;

namespace {

const TGObject kPipe = LineShape({100, 200}, {200, 200});

class ExtensionTools : public ProceduralScenario
{
protected:
    ExtensionTools() { db->SetEffectiveScale(1); }
    ~ExtensionTools() override
    {
        // These globals outlive the fixture, so a radius or AppendAsBez left by one test would
        // change the next.
        g2DExtArcSetting = {};
        g2DJoggleSetting = {};
    }

    /// Of the tool's buttons, the left one lets the pointer set the sizes, and the right one uses the
    /// settings.
    void ChooseMode(const TGToolID& tool, bool byPointer)
    {
        Choose(tool);
        const TGPoint button = OnDock(byPointer ? -50 : -25);
        player->Move(At({400, 300})).Move(At(button)).Click(At(button)).Run();
    }
    // Wraps the steps that gesture queues in a press and a release of T. The gesture must not call
    // Run itself, or the release would be left in the queue.
    void HoldingT(const std::function<void()>& gesture)
    {
        player->KeyDown(Qt::Key_T, "t");
        gesture();
        player->KeyUp(Qt::Key_T);
    }
};

TEST_F(ExtensionTools, AnArcGoesOnFromTheNearerEnd)
{
    ChooseMode(fwExtensionArcToolID, true);
    // Angles start at the top and grow clockwise. The arc leaves (200, 200) at 180, the bottom of
    // its circle, and a quarter turn back ends it at the pointer. Being tangent to the line there
    // and passing through (250, 150) makes the radius 50.
    ExpectOfAll({kPipe}, fwExtensionArcToolID,
                [&] {
                    Dragging({190, 200}, {250, 150});
                },
                {kPipe, ArcShape({200, 150}, 50, 180, -90)});
    ExpectOfAll({kPipe}, fwExtensionArcToolID,
                [&] {
                    Dragging({110, 200}, {50, 250});
                },
                {kPipe, ArcShape({100, 250}, 50, 0, -90)});
    // Straight ahead, there is no arc.
    ExpectOfAll({kPipe}, fwExtensionArcToolID, [&] { Dragging({190, 200}, {300, 200}); }, {kPipe});

    const TGObject tank = CircleShape({280, 220}, 40);
    // With T held, the arc ends where it touches the tank: the centres (200, 70) and (280, 220)
    // are 170 apart, which is 130 + 40. The touching point is 130/170 of the way, 61.176 across
    // and 114.706 down, a sweep of about 28.07 degrees.
    const double to = std::atan2(61.176, 114.706) * 180 / M_PI;
    ExpectOfAll({kPipe, tank}, fwExtensionArcToolID,
                [&] { HoldingT([&] {
                          Dragging({190, 200}, {320, 220});
                      }); },
                {kPipe, tank, ArcShape({200, 70}, 130, 180, -to)});
}

TEST_F(ExtensionTools, TheValuesOfAnArcAreTyped)
{
    const double inch = 72, length = 10 * inch / 25.4;
    db->SetEffectiveUnits__(TGUnitRecord(kMillimetres, 1));
    ChooseMode(fwExtensionArcToolID, true);
    // Types the radius first, then the sweep, with the button still down. The texts are captured
    // by value because the gesture runs after this call has returned.
    const auto typed = [&](const QString& sweep, const QString& radius = "10") {
        return [=, this] {
            Pressing({190, 200}).Move(At({250, 150}));
            Typing({radius, sweep}).Release(At({250, 150}));
        };
    };
    const auto arc = [&](double sweep) { return ArcShape({200, 200 - length}, length, 180, sweep); };
    ExpectOfAll({kPipe}, fwExtensionArcToolID, typed("180"), {kPipe, arc(-180)});
    // A sweep of 400 is cut to a full turn, a zero in either value leaves the line alone, and a
    // radius of -10 counts as 10.
    ExpectOfAll({kPipe}, fwExtensionArcToolID, typed("400"), {kPipe, arc(-360)});
    ExpectOfAll({kPipe}, fwExtensionArcToolID, typed("0"), {kPipe});
    ExpectOfAll({kPipe}, fwExtensionArcToolID, typed("90", "0"), {kPipe});
    ExpectOfAll({kPipe}, fwExtensionArcToolID, typed("90", "-10"), {kPipe, arc(-90)});
}

TEST_F(ExtensionTools, OnlyTheLastArcEndsWithTheArrowheadOfThatEnd)
{
    TGObject arrow = kPipe.Copy();
    arrow.SetArrowAtStart(true);
    for (const TGToolID& tool : {fwExtensionArcToolID, fwJoggleToolID}) {
        ChooseMode(tool, true);
        for (const bool fromTip : {true, false}) {
            Given({arrow});
            fromTip ? Dragging({110, 200}, {50, 250}) : Dragging({190, 200}, {250, 250});
            player->Run();
            const Shapes objects = Objects();
            ASSERT_EQ(objects.size(), tool == fwJoggleToolID ? 3u : 2u);
            for (size_t k = 1; k < objects.size(); ++k) {
                EXPECT_FALSE(objects[k].ArrowAtStart());
                // The line's arrowhead is at its start, (100, 200). Going on from there, the last
                // arc takes it over; from the other end, no arc gets one.
                EXPECT_EQ(objects[k].ArrowAtEnd(), fromTip && k + 1 == objects.size());
            }
            // The first Undo takes back the arcs, the second the given line, so the next round
            // counts from an empty list.
            Undo();
            Undo();
        }
    }
}

TEST_F(ExtensionTools, AnArcAndItsLineBecomeOnePath)
{
    ChooseMode(fwExtensionArcToolID, true);
    g2DExtArcSetting.AppendAsBez = true;
    Given({kPipe});
    Dragging({190, 200}, {250, 150}), player->Run();
    ASSERT_EQ(Objects().size(), 1);
    EXPECT_EQ(Objects()[0].ObjectType(), T::bez);
    // The line gives 100 and a quarter circle of radius 50 gives 25π, together about 178.54.
    // Bézier curves only approximate a circle, hence the wide tolerance.
    EXPECT_NEAR(ObjectPerimeter(&Objects()[0]), 100 + 25 * M_PI, 0.1);
    Undo();
    // A locked line is not merged, even with AppendAsBez still on.
    db->CurrentList().LastObject()->SetLocked(true);
    Dragging({190, 200}, {250, 150}), player->Run();
    EXPECT_TRUE(SameShapes(Objects(), {kPipe, ArcShape({200, 150}, 50, 180, -90)}));
}

TEST_F(ExtensionTools, TwoArcsLeadAPipeAside)
{
    ChooseMode(fwJoggleToolID, false);
    g2DJoggleSetting.Radius1 = 30;
    g2DJoggleSetting.Radius2 = 20;
    const auto length = [&] {
        const Shapes objects = Objects();
        return std::accumulate(objects.begin() + 1, objects.end(), 0.0,
                               [](double sum, const TGObject& arc) { return sum + ObjectPerimeter(&arc); });
    };
    // Two opposite arcs that turn by a lead aside by 50(1 - cos a) and onwards by 50 sin a, where
    // 50 is the sum of the radii. At 60 degrees that is 25 and 43.301; at 90 degrees both are 50,
    // so a pointer 200 away still ends at (250, 250).
    struct
    {
        TGPoint to, end;
    } const rows[] = {
        {{300, 175}, {243.301, 175}}, // an offset of half of both radii, with arcs of 60 degrees
        {{300, 225}, {243.301, 225}},
        {{300, 400}, {250, 250}}, // no farther than the radii allow
    };
    for (const auto& row : rows) {
        Given({kPipe});
        Dragging({190, 200}, row.to), player->Run();
        ASSERT_EQ(Objects().size(), 3);
        TGPoint start, end;
        Objects()[2].GetArcPoints(start, end);
        EXPECT_NEAR(LineLength(end, row.end), 0, 0.001);
        const double turn = row.end.v == 250 ? M_PI / 2 : M_PI / 3;
        EXPECT_NEAR(length(), turn * 50, 0.001);
        Undo();
        Undo();
    }
}

TEST_F(ExtensionTools, TheOffsetOfTwoArcsIsTypedAfterAClickOrInADrag)
{
    db->SetEffectiveUnits__(TGUnitRecord(kMillimetres, 1));
    // Even if the offset is very small on the screen.
    for (const auto& [byPointer, offset] : {std::pair(true, 10.0), {false, 10}, {false, 0.5}}) {
        ChooseMode(fwJoggleToolID, byPointer);
        g2DJoggleSetting.Radius1 = g2DJoggleSetting.Radius2 = 30;
        for (const bool clicks : {true, false}) {
            SCOPED_TRACE(std::string(byPointer ? "by the pointer" : "fixed") +
                         (clicks ? ", click" : ", drag"));
            Given({kPipe});
            clicks ? Clicking({195, 200}) : Pressing({195, 200}); // snaps to the end
            player->Move(At({300, 175}));
            Typing({QString::number(offset)});
            if (!clicks)
                player->Release(At({300, 175}));
            player->Run();
            EXPECT_EQ(db->Zoom(), 1);
            ASSERT_EQ(Objects().size(), 3);
            TGPoint start, end;
            Objects()[2].GetArcPoints(start, end);
            // The far end is the higher one, whichever way round the arc's points come. 10 mm are
            // 28.35 points, which puts it at 171.65.
            EXPECT_NEAR((start.v < end.v ? start : end).v, 200 - offset * 72 / 25.4, 0.001);
            Undo();
            Undo();
        }
    }
}

TEST_F(ExtensionTools, TwoArcsEndAlongWhatTheyAreLedTo)
{
    ChooseMode(fwJoggleToolID, true);
    const TGObject riser = LineShape({300, 200}, {300, 100});
    // Both arcs share this radius r. Their centres (200, 200 + r) and (300 - r, 200) must be 2r
    // apart, so 100 - r = r√3 and r = 100 / (1 + √3).
    const double radius = 36.6025404;
    // 60 degrees to the right, then 150 to the left.
    ExpectOfAll({kPipe, riser}, fwJoggleToolID, [&] { HoldingT([&] {
                                                          Dragging({190, 200}, {300, 200});
                                                      }); },
                {kPipe, riser, ArcShape({200, 200 + radius}, radius, 0, 60),
                 ArcShape({300 - radius, 200}, radius, 240, -150)});
    for (const TGPoint& nowhere : {TGPoint(200, 200), TGPoint(400, 200)}) {
        SCOPED_TRACE(nowhere.h);
        ExpectOfAll({kPipe}, fwJoggleToolID, [&] { Dragging({190, 200}, nowhere); }, {kPipe});
    }
}

} // namespace
