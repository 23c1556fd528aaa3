/*
 * Draws polygons and lines with tools from the palette and checks corners, closing, undo, typed
 * sides, arrowheads and rounding. Gestures are queued on the player and take effect in `Run`,
 * while calls such as `Choose` and `Undo` outside the queue act at once, so their order around
 * `Run` matters. Several tests draw repeatedly in one drawing and undo after each pass, because
 * they then read the stored result as the first object. Settings and palette attributes are shared
 * between tools, so the tests that change them put them back.
 */
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/Settings/ToolSettings.h"
#include "Tessagramdb/Attributes/Changes/ChangeAttributes.h"
#include "Tessagramdb/Attributes/TGPattern.h"

#include <QScopedValueRollback>

namespace {

class PolygonTools : public ProceduralScenario
{
protected:
    // With `Key_unknown` no key is tapped, and the clicks themselves have to end the polygon.
    void ExpectDrawn(const TGToolID& tool, const std::vector<TGPoint>& clicks, const Shapes& result,
                     Qt::Key last = Qt::Key_unknown)
    {
        const auto work = [&] {
            for (const TGPoint& point : clicks)
                Clicking(point);
            if (last != Qt::Key_unknown)
                Tapping(last);
            player->Run();
        };
        Expect({}, tool, work, result);
    }
};

TEST_F(PolygonTools, ASquarePolygonHasRightAnglesAtAnyTurn)
{
    // With these angles, the clicks are on whole pixels.
    for (const double angle : {0.0, std::atan2(3, 4), std::atan2(4, -3)}) {
        // The slanted angles belong to a triangle with sides 3, 4 and 5, so a length of 40 has
        // legs of 32 and 24.
        const Pose pose{angle, {300, 200}};
        const TGPoint start = pose({0, 0}), along = pose({40, 0}), a = pose({120, 0}), b = pose({120, 70}),
                      c = pose({0, 70});
        for (const TGPoint& beside : {TGPoint(), {-6, 7}}) {
            // The second click gives only the direction of the first side. The third, at 120 along
            // it, fixes its length, the fourth fixes the height of 70, and the click near the
            // start adds both the corner c and the last side.
            ExpectDrawn(fwSquarePolygonToolID,
                        {start, along, pose({120, 30}), pose({60, 70}), start + beside},
                        {PolyShape({start, a, b, c, start})});
            EXPECT_EQ(db->LastClick(), start);
        }
        // The first click on b fixes the corner a, the second places b itself and ends the line
        // there. With one click on b, as in the next check, Return therefore leaves a single side.
        ExpectDrawn(fwSquarePolygonToolID, {start, along, b, b}, {PolyShape({start, a, b})});
        ExpectDrawn(fwSquarePolygonToolID, {start, along, b}, {LineShape(start, a)}, Qt::Key_Return);
        ExpectDrawn(fwSquarePolygonToolID, {start, along, b}, {}, Qt::Key_Escape);
    }
}

TEST_F(PolygonTools, UndoTakesBackOneCornerAndAnotherToolKeepsThem)
{
    const TGToolID chainDimension(TGUUID::Literal("76d28366-e0d2-4599-93bf-e43fc7f2bfb9"));
    // Keys go up in the order they went down, so Control is released before Z.
    const auto chord = [&](const std::vector<Qt::Key>& keys) {
        for (const Qt::Key key : keys)
            player->KeyDown(key);
        for (const Qt::Key key : keys)
            player->KeyUp(key);
    };
    for (const TGToolID& tool :
         {fwPolygonToolID, fwSquarePolygonToolID, fwParallelPolygonToolID, chainDimension}) {
        SCOPED_TRACE(TGPickboard::GetToolByToolID(tool)->ToolName().toStdString());
        // Draws the same five corners each time and lets `end` finish them. One undo must then
        // remove the whole shape, which also leaves the drawing empty for the next pass.
        const auto drawn = [&](const std::function<void()>& end) {
            Choose(tool);
            for (const TGPoint& corner : {TGPoint(100, 100), {300, 100}, {260, 160}, {200, 220}, {180, 260}})
                Clicking(corner);
            end();
            player->Run();
            EXPECT_FALSE(InEntry());
            const Shapes result = Objects();
            Undo();
            EXPECT_TRUE(Objects().empty());
            return result;
        };
        const Shapes finished = drawn([&] { Tapping(Qt::Key_Return); });
        EXPECT_FALSE(finished.empty());
        // Seven corners become five after two undos, six after the redo and five again after the
        // last undo, so the shape must equal the one drawn without the extra clicks.
        const auto takeBack = [&] {
            Clicking({400, 330}), Clicking({450, 250});
            chord({Qt::Key_Control, Qt::Key_Z}), chord({Qt::Key_Control, Qt::Key_Z});
            chord({Qt::Key_Control, Qt::Key_Shift, Qt::Key_Z}), chord({Qt::Key_Control, Qt::Key_Z});
            Tapping(Qt::Key_Return);
        };
        EXPECT_TRUE(SameShapes(drawn(takeBack), finished));
        // The tool is changed from within the queue, since a direct call would happen before the
        // clicks are played.
        EXPECT_TRUE(SameShapes(drawn([&] { player->Do([] { Choose(selectionToolID); }); }), finished));
    }
}

TEST_F(PolygonTools, ASquarePolygonGoesOnAfterUndoWhileItsSecondSideIsTyped)
{
    // Undo arrives while a length is being entered. The later clicks must work as after plain
    // clicks on (100, 100) and (200, 100): the first side is still horizontal, and (300, 150)
    // extends it to h = 300.
    const auto draw = [&] {
        Clicking({100, 100}), Clicking({200, 100}), Tapping(Qt::Key_Tab);
        player->KeyDown(Qt::Key_Control).KeyDown(Qt::Key_Z).KeyUp(Qt::Key_Z).KeyUp(Qt::Key_Control);
        Tapping(Qt::Key_Escape);
        Clicking({300, 150}), Clicking({300, 150}).Run();
    };
    Expect({}, fwSquarePolygonToolID, draw, {PolyShape({{100, 100}, {300, 100}, {300, 150}})});
}

TEST_F(PolygonTools, AThinStripOfTypedSidesKeepsItsCorners)
{
    for (const TGToolID& tool : {fwPolygonToolID, fwSquarePolygonToolID}) {
        // The second and third sides of a square polygon have their direction already, so only a
        // length is typed for them.
        const auto type = [&](const QString& length, const QString& angle) {
            Typing(tool == fwPolygonToolID ? QStringList{length, angle} : QStringList{length});
        };
        // A steel plate in a plan is even thinner. The pointer may already be where the last click closes the
        // polygon.
        for (const auto& [thickness, leaves] : {std::pair(1.44, true), {1.44, false}, {0.288, true}}) {
            const auto draw = [&] {
                Clicking({100, 100}).Move(At({300, 100}));
                Typing({u"2\""_qs, u"0"_qs}), player->Move(At({244, 200}));
                // Thicknesses of 1.44 and 0.288 points are typed as 0.02 and 0.004 inches. The
                // pointer is below the first side at that moment, and the strip lies on that side.
                type(QString::number(thickness / 72) + u'"', u"90"_qs), player->Move(At({50, 102}));
                type(u"2\""_qs, u"180"_qs);
                if (leaves)
                    player->Move(At({60, 60}));
                // The last corner is as close to the start as the strip is thin. The click must
                // count as one on the first corner and store five points; taken for the last
                // corner, it would end an open line of four.
                Clicking({100, 100}).Run();
                EXPECT_EQ(Objects()[0].PolygonRef().size(), 5) << "the last side is missing";
            };
            const double far = 100 + thickness;
            Expect({}, tool, draw, {PolyShape({{100, 100}, {244, 100}, {244, far}, {100, far}, {100, 100}})});
        }
    }
    // For a square polygon, the closing click draws the last two sides.
    for (const auto& [first, second] : {std::pair(u"2\""_qs, u"0.02\""_qs), {u"0.02\""_qs, u"2\""_qs}}) {
        const auto draw = [&] {
            Clicking({100, 100}).Move(At({300, 100}));
            Typing({first, u"0"_qs}), player->Move(At({244, 200}));
            Typing({second}), player->Move(At({60, 60}));
            Clicking({100, 100}).Run();
        };
        // The typed sides are 144 and 1.44 points long, in either order. The corner below the
        // start is not typed and comes from the closing click.
        const TGPoint far = first == u"2\""_qs ? TGPoint(244, 101.44) : TGPoint(101.44, 244);
        Expect({}, fwSquarePolygonToolID, draw,
               {PolyShape({{100, 100}, {far.h, 100}, far, {100, far.v}, {100, 100}})});
    }
}

TEST_F(PolygonTools, ATypedSideClosesThePolygonOnlyWhereItsNumberIsRounded)
{
    // The last side is the diagonal of two equal sides, and it closes the triangle if it is the
    // true length rounded as typed. For 3000 that is 4242.64, so 4243 closes and 4240 does not.
    // The gap alone does not decide: 4.24 metres is also 2.64 mm short at the same scale, yet it
    // closes, because 4.2426 is rounded to two decimals there.
    const struct
    {
        EUnits units;
        double scale;
        QString side, last, angle;
        bool closes;
    } kTriangles[] = {
        {kMillimetres, 50, "3000", "4243", "135", true},
        {kMillimetres, 50, "3000", "4240", "135", false},
        {kMillimetres, 50, "2000", "2828", "135.02", true},
        {kMetres, 50, "3", "4.24", "135", true},
        {kMetres, 500, "14", "19.75", "135", false},
        {kFractionalInches, 1, "3", "4 1/4", "135", false},
        {kFractionalInches, 12, "30", "42 7/16", "135", true},
    };
    for (const auto& [kind, scale, side, last, angle, closes] : kTriangles) {
        TGUnitRecord units(kind, 3);
        units.SetScale(scale);
        db->SetDefaultUnits(units);
        Choose(fwPolygonToolID);
        Clicking({100, 100}).Move(At({300, 100}));
        Typing({side, u"0"_qs}), player->Move(At({316, 300}));
        Typing({side, u"-90"_qs}), player->Move(At({50, 102}));
        // Checked inside the queue, before Return, because Return would end an open line too and
        // hide whether the typed side had closed it.
        Typing({last, angle}).Do([&] { EXPECT_EQ(InEntry(), !closes) << last.toStdString(); });
        Tapping(Qt::Key_Return).Run();
        ASSERT_EQ(Objects().size(), 1);
        EXPECT_EQ(Objects()[0].Closed(), closes) << last.toStdString();
        Undo();
    }
}

TEST_F(PolygonTools, ARectangleOfTypedLengthsClosesWhileThePointerPointsTheWay)
{
    TGUnitRecord units(kMetres, 2);
    units.SetScale(100);
    units.SetGridSnap(false);
    db->SetDefaultUnits(units);
    // Points on paper for one metre at a scale of 1 to 100, about 28.35, so 3.37 metres are about
    // 95.5 points.
    const double metre = 72 / 0.0254 / 100;
    const TGPoint start(300, 200);
    for (const TGPoint& way : {TGPoint(1, 1), {-1, 1}, {1, -1}, {-1, -1}}) {
        for (const auto& [last, closes] : {std::pair(4.13, true), {4.1, false}}) {
            const TGPoint far(start.h + way.h * 3.37 * metre, start.v + way.v * 4.13 * metre);
            const auto type = [&](const TGPoint& pointed, double length) {
                // Only a length is typed, so the direction comes from the pointer, which is on a
                // whole pixel while the corners are not.
                player->Move(At({std::round(pointed.h), std::round(pointed.v)}));
                Typing({QString::number(length)});
            };
            Choose(fwPolygonToolID);
            Clicking(start);
            type({far.h, start.v}, 3.37);
            type(far, 4.13);
            type({start.h, far.v}, 3.37);
            // The pointer stops halfway along the last side, so it is the typed length that
            // reaches the start, not the pointer. With 4.1 instead of 4.13 the line stays open.
            type({start.h, (start.v + far.v) / 2}, last);
            player->Do([&] { EXPECT_EQ(InEntry(), !closes); });
            Tapping(Qt::Key_Return).Run();
            ASSERT_EQ(Objects().size(), 1);
            const TGPolygonRef points = Objects()[0].PolygonRef();
            EXPECT_EQ(Objects()[0].Closed(), closes);
            ASSERT_EQ(points.size(), 5);
            // Closing must not stretch or shorten a side, so the typed lengths are measured again
            // between the stored points.
            for (const auto& [side, length] : {std::pair(0, 3.37), {1, 4.13}, {2, 3.37}, {3, last}})
                EXPECT_NEAR(LineLength(points.GetPoint(side), points.GetPoint(side + 1)), length * metre,
                            1e-6);
            Undo();
        }
    }
}

TEST_F(PolygonTools, AnOpenLineGetsTheArrowheadsThatAreChosen)
{
    for (const TGToolID& tool : {fwPenToolID, fwSplineToolID, fwBSplineToolID, fwSquarePolygonToolID}) {
        const TGPickboardItemRef item = TGPickboard::GetToolByToolID(tool);
        // The arrowhead is set on the palette item itself, so its attributes are kept here and put
        // back at the end of the pass.
        const TGAttributeRec before = item->Attributes();
        TGAttributeRec look = before;
        look.SetArrowAtEnd(true);
        item->SetAttributes(look);
        Choose(tool);
        Clicking({100, 100}), Clicking({250, 100}), Clicking({250, 220}), Tapping(Qt::Key_Return).Run();
        ASSERT_EQ(Objects().size(), 1);
        const TGObject line = Objects()[0];
        // Where a tool stores a group, the arrowhead is looked for on its first member.
        EXPECT_TRUE((line.ObjectType() == TGObjectType::xtnlGrp ? line.GroupList()[0] : line).ArrowAtEnd())
            << item->ToolName().toStdString();
        Undo();
        item->SetAttributes(before);
    }
}

TEST_F(PolygonTools, CornersAreRounded)
{
    const TGPoint a(100, 100), b(300, 100), c(300, 250);
    const QScopedValueRollback settings(g2DAuxPolySet);
    g2DAuxPolySet.mRadiused = g2DAuxPolySet.mDoBeziers = true;
    TGObject rounded;
    // The expected shape is made with the same settings as the tool uses, so they must be set
    // before this call.
    g2DAuxPolySet.FilletThePoly(db, PolyShape({a, b, c}), rounded);
    ExpectDrawn(fwPolygonToolID, {a, b, c, c}, {rounded});
    // Two corners have no angle between them to round, so a plain line remains.
    ExpectDrawn(fwPolygonToolID, {a, b, b}, {LineShape(a, b)});

    g2DAuxPolySet.mDoBeziers = false;
    const TGPickboardItemRef tool = TGPickboard::GetToolByToolID(fwPolygonToolID);
    const TGToolAttr usual = tool->ToolAttributes();
    // Without Béziers a closed rounded polygon is a group, but with a fill it has to be one path.
    // The pass without a fill comes first, before a pattern is set.
    for (const bool isFilled : {false, true}) {
        Choose(fwPolygonToolID);
        if (isFilled)
            DoSetFillPattern(db, kBlackPat());
        Clicking(a), Clicking(b), Clicking(c), Clicking(a).Run();
        ASSERT_EQ(Objects().size(), 1u);
        EXPECT_EQ(Objects()[0].ObjectType(), isFilled ? TGObjectType::bez : TGObjectType::grp);
        EXPECT_TRUE(!isFilled || Objects()[0].Filled());
        Undo();
    }
    tool->SetToolAttributes(usual);
}

} // namespace
