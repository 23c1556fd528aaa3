/*
 * Plays the gestures of a tool that breaks a line where it passes another object: from the line to
 * that object, by a drag or by two picks. The tests compare the shapes left, with gaps of 9 units
 * to either side of the crossing, for lines, polygons and filled shapes. Dimensions get a covering
 * oval instead of a cut. The rest covers what is refused, with the remark shown for it, and
 * gestures that must leave no trace in the undo history.
 */
#include "Platform/Defaults.h"
#include "TessagramPro/ProceduralScenario.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Dimensions/InformArea.h"

namespace {

class LineBreakTool : public ProceduralScenario
{
protected:
    // The two cross at (250, 200), so the gap in the pipe runs from 241 to 259.
    const TGObject pipe = LineShape({100, 200}, {400, 200});
    const TGObject duct = LineShape({250, 100}, {250, 300});
};

TEST_F(LineBreakTool, DragsFromTheLineToWhatItPasses)
{
    const Shapes broken{LineShape({100, 200}, {241, 200}), LineShape({259, 200}, {400, 200})};
    // At the crossing itself, the pipe is in front.
    for (const TGPoint end : {TGPoint(250, 140), TGPoint(250, 200)})
        Expect({duct, pipe}, fwLineBreakToolID,
               [&] {
                   Dragging({150, 200}, end).Run();
               },
               {duct, broken[0], broken[1]});
}

TEST_F(LineBreakTool, WhatItPassesMayHaveLainOutsideTheWindow)
{
    const TGPoint scrolled(1000, 0);
    Given({LineShape({1250, 100}, {1250, 300}), LineShape({100, 200}, {400, 200})});
    Choose(fwLineBreakToolID);
    // The scroll is queued between the two clicks, so the line is picked in one view and the
    // object it passes in another.
    Clicking({150, 200}).Do([&] { window->showView(scrolled, 1); });
    // Clicks are given in window coordinates, so the scrolled distance is taken off the point in
    // the drawing.
    Clicking(TGPoint(1250, 140) - scrolled).Run();
    // The line ended at 400 and grows to 1250 - 9 = 1241, which shows that the object from the
    // second view was found.
    EXPECT_TRUE(SameShape(Objects().back(), LineShape({100, 200}, {1241, 200})));
}

TEST_F(LineBreakTool, OneSideOfAPolygonIsBroken)
{
    TGObject bent = PolyShape({{100, 200}, {400, 200}, {400, 300}});
    bent.SetFillPattern(kNonePat());
    const auto drag = [&] { Dragging({150, 200}, {250, 140}).Run(); };
    const auto strike = [&] {
        // The stroke begins and ends 50 units away from the polygon, so the side is picked by
        // being crossed and not by lying under the press.
        Pressing({150, 150}).After(0.3).Move(At({150, 250})).Release(At({150, 250}));
        Clicking({250, 140}).Run();
    };
    for (const std::function<void()>& gesture : {std::function<void()>(drag), std::function<void()>(strike)})
        Expect({duct, bent}, fwLineBreakToolID, gesture,
               {duct, PolyShape({{100, 200}, {241, 200}}), PolyShape({{259, 200}, {400, 200}, {400, 300}})});
    // A closed polygon becomes open, in whatever direction it was drawn, and whichever side was drawn last.
    const std::vector<TGPoint> corners{{100, 200}, {400, 200}, {400, 300}, {100, 300}};
    // The outline starts behind the gap and runs around to its other end. All eight variants below
    // have to give this one shape.
    const TGObject open = PolyShape({{259, 200}, {400, 200}, {400, 300}, {100, 300}, {100, 200}, {241, 200}});
    for (int first = 0; first < 4; ++first)
        for (const bool isReversed : {false, true}) {
            std::vector<TGPoint> ring = corners;
            std::ranges::rotate(ring, ring.begin() + first);
            // Must follow the rotation: a ring closed before it would have the doubled corner
            // somewhere in the middle.
            ring.push_back(ring.front());
            if (isReversed)
                std::ranges::reverse(ring);
            TGObject tank = PolyShape(ring);
            tank.SetClosed(true);
            db->Clear();
            Given({duct, tank});
            Choose(fwLineBreakToolID);
            drag();
            // The duct and one polygon: a gap in a closed outline opens it but does not divide it.
            ASSERT_EQ(Objects().size(), 2u);
            std::vector<TGPoint> left = Objects()[1].PolygonRef().Points();
            // The result keeps the direction in which the tank was drawn, so a reversed one is
            // turned back before it is compared.
            if (isReversed)
                std::ranges::reverse(left);
            EXPECT_TRUE(SameShape(PolyShape(left), open));
        }
}

TEST_F(LineBreakTool, AFilledShapeKeepsItsAreaHoweverManySidesAreBroken)
{
    TGObject room = BoxShape(TGObjectType::rect, {100, 200, 400, 280});
    room.SetFillPattern(kBlackPat());
    const double area = ObjectArea(&room);
    Given({room, duct});
    Choose(fwLineBreakToolID);
    // The second drag works on what the first one left, so the shape has to stay breakable after
    // losing part of its outline.
    for (const double side : {200, 280})
        Dragging({150, side}, {250, 140}).Run();
    double filled = 0;
    // Only filled parts count. The sum would be too small if the fill were lost and too large if
    // two parts carried it.
    for (const TGObject& part : Objects())
        filled += part.Filled() ? ObjectArea(&part) : 0;
    EXPECT_NEAR(filled, area, 1e-6);
}

TEST_F(LineBreakTool, SaysWhatItTakes)
{
    const TGObject ring = CircleShape({200, 200}, 50);
    // The press hits the leftmost point of the circle, so the tool does find an object there and
    // refuses it for its kind.
    Expect({duct, ring}, fwLineBreakToolID, [&] { Dragging({150, 200}, {250, 140}).Run(); }, {duct, ring});
    EXPECT_EQ(RemarkOfLastPress(), "Works on lines, polygons, rectangles and dimensions");

    // The curve runs straight down h 250 just as the duct does, so it is refused as a crossing
    // because of its type and not its course.
    TGObject curve = PolyShape({{250, 100}, {250, 100}, {250, 170}, {250, 230}, {250, 300}, {250, 300}},
                               TGObjectType::bez);
    curve.SetFillPattern(kNonePat());
    Expect({curve, pipe}, fwLineBreakToolID, [&] { Dragging({150, 200}, {250, 140}).Run(); }, {curve, pipe});
    EXPECT_EQ(RemarkOfLastPress(), "Breaks at lines, arcs and ellipses, not at other curves");

    db->Clear();
    Given({duct});
    db->SelectAll();
    // Only the duct becomes part of a symbol. The pipe is a plain line, so the remark is about the
    // object at the end of the drag.
    db->CreateSymbolFromSelection();
    Given({pipe});
    Dragging({150, 200}, {250, 140}).Run();
    EXPECT_EQ(RemarkOfLastPress(), "It is part of a symbol: convert that to objects first");
}

TEST_F(LineBreakTool, ADimensionIsCoveredAndNotCut)
{
    TGObject dimension(TGObjectType::dimLine);
    dimension.SetLine({{100, 200}, {400, 200}});
    dimension.SetDimFlags(1); // the arrows are inside
    const auto drag = [&] { Dragging({150, 200}, {250, 140}).Run(); };
    TGDimensionSettings fromThePart = db->DimensionSetup();
    fromThePart.SetWitShort(0);
    db->SetDimensionSetup(fromThePart);
    Given({dimension, duct});
    Choose(fwLineBreakToolID);
    drag();
    // The dimension stays whole and the oval is added between it and the duct, 9 units around the
    // crossing at (250, 200).
    ASSERT_EQ(Objects().size(), 3u);
    EXPECT_EQ(Objects()[1].ObjectType(), TGObjectType::oval); // hides the dimension, under the duct
    EXPECT_EQ(Objects()[1].Bounds(), TGRect(241, 191, 259, 209));
    EXPECT_FALSE(Objects()[1].PenPattern()) << "it would be seen on a gray layer";
    // Takes back the break and then the given objects, so that the next scene starts empty.
    Undo(), Undo();

    Given({duct});
    const std::shared_ptr<TGLayer> plan = db->CurrentLayer();
    db->AddLayer();
    // The dimension now lies on a layer above the duct, the reverse of the order before.
    Given({dimension});
    for (const bool editsAllLayers : {true, false}) {
        const Platform::TemporaryDefault allLayers("TX10_AllLayers", editsAllLayers);
        drag();
        ASSERT_EQ(Objects().size(), 2u);
        EXPECT_EQ(Objects()[0].ObjectType(), TGObjectType::oval); // hides the duct, under the dimension
        // The cover belongs to the dimension's layer, whether or not editing spans all layers; the
        // layer of the duct must gain nothing.
        EXPECT_EQ(LiveObjects(plan->LayerList()).size(), 1u);
        Undo();
    }
    // The line at 450 lies past the end of the dimension. A plain line would grow towards it, but
    // a dimension must not change.
    Expect({dimension, LineShape({450, 100}, {450, 300})}, fwLineBreakToolID,
           [&] {
               Dragging({150, 200}, {450, 140}).Run();
           },
           {dimension, LineShape({450, 100}, {450, 300})});

    TGObject radius(TGObjectType::grp), leader = PolyShape({{100, 200}, {400, 200}, {410, 210}});
    radius.SetSpecialGroupKind(TGGroupType::radDim);
    // The dimension inside the group now ends at 100, so only the leader passes the duct at 250
    // and the cover has to be found through it.
    dimension.SetLine({{40, 200}, {100, 200}});
    leader.SetFillPattern(kNonePat());
    for (const TGObject& part : {dimension, leader})
        radius.GroupList().Append(nullptr, part);
    db->Clear();
    Given({duct, radius});
    drag();
    ASSERT_EQ(Objects().size(), 3u) << "at its leader";
    EXPECT_EQ(Objects()[1].Bounds(), TGRect(241, 191, 259, 209));
}

TEST_F(LineBreakTool, LeavesAloneWhatIsLockedMissedOrGivenUp)
{
    Given({pipe, duct});
    // Adding a line and undoing it leaves a step to redo, whose survival proves at the end that
    // none of the gestures recorded a command.
    Given({LineShape({0, 0}, {9, 9})});
    Undo();
    db->CurrentList()[0].SetLocked(true);
    const quint64 place = UndoPlace();
    Choose(fwLineBreakToolID);
    // Fails because the pipe is locked. The next drag starts on the free duct but ends where there
    // is nothing to break at.
    Dragging({150, 200}, {250, 140}).Run();
    Dragging({250, 140}, {330, 290}).Run();
    Pressing({250, 140}).Move(At({150, 200}));
    // Escape comes while the button is still down; the release after it must not complete the
    // break.
    Tapping(Qt::Key_Escape);
    Releasing({150, 200}).Run();
    EXPECT_TRUE(SameShapes(Objects(), {pipe, duct}));
    EXPECT_EQ(UndoPlace(), place);
    EXPECT_TRUE(document->UndoManager()->CanRedo());
}

} // namespace
