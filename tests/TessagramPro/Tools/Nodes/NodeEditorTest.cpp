/*
 * Checks the tools that draw polygons, Bézier paths, splines and B-splines by their nodes, and
 * that open such objects again for editing. A test gives a scene, a gesture and the expected
 * shapes; ExpectDrawn begins with an empty drawing, while ExpectEdited first opens an object with
 * an Alt-click. Both go through ExpectWork, which ends the entry with a key and plays the queued
 * input before the shapes are compared. Further tests cover undo, changing tools or printing in
 * the middle of an entry, linked copies and conversion between kinds. Many expected shapes come
 * from the same functions that build the scenes.
 */
#include "Tessagram/Application/Commands.h"
#include "TessagramPro/Geometry/SplineCurve.h"
#include "TessagramPro/Operations/SplineObjects.h"
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/Tools/Nodes/ComplexPoly.h"
#include "TessagramPro/Tools/Nodes/NodePath.h"
#include "TessagramPro/Tools/Offsets/LinkedOffsets.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"

namespace {

using T = TGObjectType;

// The points come in threes: a control, its node and the other control. A corner has both controls
// on the node, so it is written as {a, a, a}.
TGObject Path(const std::vector<TGPoint>& points)
{
    return PolyShape(points, T::bez);
}

/// The base with a linked copy beside it.
TGObject Linked(const TGObject& base)
{
    TGObject object = NewLinkedOffsets(base);
    const aParOffSpec spec(kOutside, 20);
    TGObject parallel;
    spec.SetParOffObj(base, true, true, parallel);
    AppendLinkedOffset(spec, parallel, object);
    return object;
}

/// For tools that draw outlines, and edit their nodes.
class NodeEditing : public ProceduralScenario
{
protected:
    /// By default, Return finishes the entry.
    void ExpectDrawn(const TGToolID& tool, const std::function<void()>& gesture, const Shapes& result,
                     Qt::Key last = Qt::Key_Return)
    {
        ExpectWork({}, tool, gesture, result, last);
    }
    /// An Alt-click at `grip` opens the object for editing.
    void ExpectEdited(const TGToolID& tool, const TGObject& object, const TGPoint& grip,
                      const std::function<void()>& gesture, const TGObject& result,
                      Qt::Key last = Qt::Key_Return)
    {
        // The opening click and the check of the remark are queued ahead of the gesture, so the
        // check runs when the object has just been opened and before anything is edited.
        const auto work = [&] {
            Holding(Qt::Key_Alt, [&] { Clicking(grip); });
            player->Do([] { EXPECT_TRUE(ToolRemark().startsWith("Drag the points")); });
            gesture();
        };
        ExpectWork({object}, tool, work, {result}, last);
    }
    // Calls can be nested to hold two keys, in which case the inner key is released first.
    void Holding(Qt::Key key, const std::function<void()>& gesture)
    {
        player->KeyDown(key);
        gesture();
        player->KeyUp(key);
    }
    void Corners(const std::vector<TGPoint>& points)
    {
        for (const TGPoint& point : points)
            Clicking(point);
    }

    // The corners a to d go round a quadrangle and e lies inside it. The point `side` is the
    // middle of the edge from a to b, where a press takes hold of the edge and not of a corner.
    static constexpr TGPoint a{100, 100}, b{300, 120}, c{260, 280}, d{90, 250}, e{200, 200}, side{200, 110};

private:
    void ExpectWork(const Shapes& scene, const TGToolID& tool, const std::function<void()>& gesture,
                    const Shapes& result, Qt::Key last)
    {
        const auto work = [&] {
            gesture();
            // An empty key means that the gesture must finish the entry by itself.
            if (last != Qt::Key())
                Tapping(last);
            player->Run();
        };
        Expect(scene, tool, work, result);
        // Snap points that serve only during an entry must be gone, however it ended.
        EXPECT_TRUE(db->TemporarySnapPoints().empty());
    }
};

TEST_F(NodeEditing, CornersAreDraggedAddedAndDeleted)
{
    const TGObject open = PolyShape({a, b, c, d}), closed = PolyShape({a, b, c, d, a});
    const auto expect = [&](const TGObject& scene, const std::function<void()>& gesture,
                            const std::vector<TGPoint>& points) {
        ExpectEdited(fwPolygonToolID, scene, side, gesture, PolyShape(points));
    };
    const TGPoint shift(10, 20);
    expect(open, [&] { Dragging(b, e); }, {a, e, c, d});
    const TGPoint nudge(0, 3);
    // The same move of 3 units is ignored when the press lasts 0.2 seconds, and carried out after
    // 0.4.
    for (const double seconds : {0.2, 0.4}) // a hasty click only trembles
        expect(open, [&] { Pressing(b).After(seconds).Release(At(b + nudge)); },
               {a, seconds < 0.3 ? b : b + nudge, c, d});
    // In a closed polygon the first point is stored again at the end, and both have to move.
    expect(closed, [&] { Dragging(a, e); }, {e, b, c, d, e});
    // Where two corners lie on each other inside the outline, only the first follows the drag.
    expect(PolyShape({a, b, b, c, d, a}), [&] { Dragging(b, e); }, {a, e, b, c, d, a});
    // With A held, the dragged point lines up with a corner close to its position: 263 becomes
    // 260, the h of c, while 311 has no corner near it and stays.
    expect(open,
           [&] {
               Pressing(d).KeyDown(Qt::Key_A, "a"), Releasing({263, 311}).KeyUp(Qt::Key_A);
           },
           {a, b, c, {c.h, 311}});
    // A click on an empty place continues the outline from its last corner. After a click on the
    // first corner, as in the next case, it continues from there.
    expect(open, [&] { Clicking(e); }, {a, b, c, d, e});
    expect(open, [&] { Corners({a, e}); }, {e, a, b, c, d});
    // Dropping one end close to the other closes the outline: d moves onto a exactly and isn't
    // kept beside it.
    expect(open, [&] { Dragging(d, a + TGPoint(1, 1)); }, {a, b, c, a});
    expect(open, [&] { Clicking(e), Dragging({150, 170}, a); }, {a, b, c, d, e, a});
    // Alt pressed during the drag cuts the closed outline open at b. One end goes along to e, the
    // other stays at b, and the order now starts at the cut.
    expect(closed, [&] { Pressing(b).KeyDown(Qt::Key_Alt), Releasing(e).KeyUp(Qt::Key_Alt); },
           {e, c, d, a, b});
    // When Alt is held before the press, dragging an edge puts a new corner into it. Without Alt,
    // as further below, the edge moves with both its corners.
    expect(open, [&] { Holding(Qt::Key_Alt, [&] { Dragging(side, e); }); }, {a, e, b, c, d});
    expect(closed, [&] { Clicking(b), Tapping(Qt::Key_Delete); }, {a, c, d, a});
    expect(open, [&] { Clicking(b), Tapping(Qt::Key_Right); }, {a, b + TGPoint(db->NudgeAmount(), 0), c, d});
    expect(open, [&] { Dragging(side, side + shift); }, {a + shift, b + shift, c, d});
    // Shift adds c to the chosen corners, so dragging c by (100, 100) takes a along by the same
    // amount.
    expect(open, [&] { Clicking(a), Holding(Qt::Key_Shift, [&] { Clicking(c); }), Dragging(c, c + a); },
           {a + a, b, c + a, d});
}

TEST_F(NodeEditing, ARegionStaysWholeWhereItsOutlineRunsToTheHole)
{
    // The outline closes at a, runs to the hole at (180, 180), goes round it, and returns to a by
    // the same way. So a stands in the list three times and the first corner of the hole twice.
    std::vector<TGPoint> corners{a, b, c, d, a}, curve;
    for (const TGPoint& corner : {TGPoint(180, 180), {220, 180}, {200, 220}, {180, 180}, a})
        corners.push_back(corner);
    // The pen tool gets the same outline as a path, where a corner is its node three times.
    for (const TGPoint& corner : corners)
        curve.insert(curve.end(), 3, corner);
    for (const auto& [tool, whole] :
         {std::pair(fwPolygonToolID, PolyShape(corners)), {fwPenToolID, PolyShape(curve, T::bez)}}) {
        const std::vector<TGPoint> before = whole.PolygonRef().Points();
        const auto expect = [&](const std::function<void()>& gesture, const TGPoint& from,
                                const TGPoint& to) {
            std::vector<TGPoint> moved = before;
            // All points at the old position must move together. If one stayed behind, the way to
            // the hole would split and the region would no longer be whole.
            std::ranges::replace(moved, from, to);
            ExpectEdited(tool, whole, side, gesture, PolyShape(moved, whole.ObjectType()));
        };
        for (const TGPoint& corner : {a, TGPoint(180, 180)}) {
            const TGPoint nudge(db->NudgeAmount(), 0);
            expect([&] { Dragging(corner, {140, 150}); }, corner, {140, 150});
            // Alt during the drag would cut an ordinary closed outline at this corner. Here it
            // must move the corner just as a plain drag does.
            expect(
                [&] {
                    Pressing(corner).KeyDown(Qt::Key_Alt), Releasing({140, 150}).KeyUp(Qt::Key_Alt);
                },
                corner, {140, 150}); // before the press, Alt would open another shape
            expect([&] { Clicking(corner), Tapping(Qt::Key_Right); }, corner, corner + nudge);
            // Deleting such a corner is refused: the expected shape is the old one, and a remark
            // about the hole gives the reason.
            expect([&] { Clicking(corner), Tapping(Qt::Key_Delete); }, corner, corner);
            EXPECT_TRUE(ToolRemark().contains("hole"));
        }
    }
}

TEST_F(NodeEditing, ALookChangesNothingAndEscapeGivesAllUp)
{
    const TGObject circle = CircleShape({200, 200}, 50), polygon = PolyShape({a, b, c});
    const TGPoint top(200, 150);
    // The circle is opened as a path of nodes, but without an edit it must come back as a circle
    // and not as that path.
    ExpectEdited(
        fwPenToolID, circle, top, [] {}, circle);
    ExpectEdited(
        fwPenToolID, circle, top, [&] { Dragging(top, a); }, circle, Qt::Key_Escape);
    ExpectDrawn(
        fwPenToolID,
        [&] {
            Corners({a, b, c});
        },
        {}, Qt::Key_Escape);
    // A movement of one unit with Alt held is still the click that opens the object. It must not
    // count as a drag that puts a corner into the edge.
    const auto waver = [&] {
        Holding(Qt::Key_Alt, [&] { Pressing(side), Releasing(side + TGPoint(1, 0)); });
        Tapping(Qt::Key_Return).Run();
    };
    Expect({polygon}, fwPolygonToolID, waver, {polygon});

    const auto editLocked = [&] {
        db->CurrentList()[0].SetLocked(true);
        waver();
    };
    Expect({polygon}, fwPolygonToolID, editLocked, {polygon});
}

TEST_F(NodeEditing, UndoWalksBackMoveByMove)
{
    const auto chord = [&](Qt::Key key) { Holding(Qt::Key_Control, [&] { Tapping(key); }); };
    // Two drags and one added corner make three steps. Three undos take them all back, and the
    // redo with Shift brings only the first one again, so a is at d and b is where it was.
    const auto gesture = [&] {
        Dragging(a, d), Dragging(b, e), Clicking(a);
        chord(Qt::Key_Z), chord(Qt::Key_Z), chord(Qt::Key_Z);
        Holding(Qt::Key_Shift, [&] { chord(Qt::Key_Z); });
    };
    ExpectEdited(fwPolygonToolID, PolyShape({a, b, c}), side, gesture, PolyShape({d, b, c}));
}

TEST_F(NodeEditing, AnotherToolKeepsWhatIsDone)
{
    // The tool is changed while the entry is still open. The Return that ExpectEdited adds
    // afterwards comes too late to have stored the result.
    const auto gesture = [&] {
        Dragging(a, d);
        player->Do([] { Choose(selectionToolID); });
    };
    ExpectEdited(fwPolygonToolID, PolyShape({a, b, c}), side, gesture, PolyShape({d, b, c}));
    // The typed fields haven't been confirmed when the tool changes, but they count: 5 and 2
    // inches are 360 and 144 units.
    const auto type = [&] {
        Clicking(b), Tapping(Qt::Key_Tab).Type(u"5\""_qs), Tapping(Qt::Key_Tab).Type(u"2\""_qs);
        player->Do([] { Choose(selectionToolID); });
    };
    ExpectEdited(fwPolygonToolID, PolyShape({a, b, c, a}), side, type, PolyShape({a, {360, 144}, c, a}));
}

TEST_F(NodeEditing, AfterACancelledPrintAPathGoesOnAndIsKept)
{
    const auto printAndCancel = [&] {
        // The second step runs while the print dialog is open. No object may be hidden then, not
        // even one that is being edited, or it would be absent from the print.
        player->Do([] { PerformCommand(cmdPrint); }).Do([&] {
            EXPECT_TRUE(std::ranges::none_of(Objects(), &TGObject::Hidden));
            ASSERT_TRUE(QApplication::activeModalWidget());
            QApplication::activeModalWidget()->close();
        });
    };
    ExpectDrawn(fwPenToolID, [&] { Clicking(a), printAndCancel(), Clicking(b); }, {Path({a, a, a, b, b, b})});
    ExpectEdited(
        fwPolygonToolID, PolyShape({a, b, c}), side, [&] { printAndCancel(), Dragging(a, d); },
        PolyShape({d, b, c}));
}

TEST_F(NodeEditing, TheKeysThatZoomDoSo)
{
    const auto gesture = [&] {
        // The digits come during an entry but must reach the zoom. The second one returns to a
        // zoom of 1 before b is clicked, and the path goes on from a as if nothing had happened.
        player->KeyDown(Qt::Key_1, "1").KeyUp(Qt::Key_1).Do([&] { EXPECT_GT(db->Zoom(), 1); });
        player->KeyDown(Qt::Key_3, "3").KeyUp(Qt::Key_3).Do([&] { EXPECT_EQ(db->Zoom(), 1); });
        Clicking(b);
    };
    ExpectDrawn(fwPenToolID, [&] { Clicking(a), gesture(); }, {Path({a, a, a, b, b, b})});
}

TEST_F(NodeEditing, ThePenDrawsCornersAndCurves)
{
    // Dragging from a node places the control that follows it at the pointer and the one before it
    // at the same distance on the opposite side.
    const TGPoint pull(20, 10);
    ExpectDrawn(fwPenToolID, [&] { Corners({a, b, c}); }, {Path({a, a, a, b, b, b, c, c, c})});
    ExpectDrawn(fwPenToolID, [&] { Dragging(a, a + pull), Dragging(c, c + pull); },
                {Path({a - pull, a, a + pull, c - pull, c, c + pull})});
    // One node alone makes no path, so Return stores nothing.
    ExpectDrawn(fwPenToolID, [&] { Clicking(a); }, {});
    // Two nodes at the same position would be invisible, so nothing is stored.
    ExpectDrawn(fwPenToolID, [&] { Clicking({144, 144}), Typing({u"2\""_qs, u"2\""_qs}); }, {});
}

TEST_F(NodeEditing, WithPOrTHeldAControlStandsOnAnObjectOrTouchesIt)
{
    // The point called `corner` is on the circle at 45 degrees, where the tangent runs along (1,
    // 1).
    const double radius = 50, slant = radius * std::sqrt(0.5);
    const TGPoint centre(200, 200), top(200, 150), corner = centre + TGPoint(slant, -slant), pull(40, -10);
    // These are the parts of the pull (40, -10) along the two diagonals: 15 gives (15, 15) and 25
    // gives (25, -25). T keeps the part that touches the object, P the part that stands upright on
    // it.
    const double along = (pull.h + pull.v) / 2, across = (pull.h - pull.v) / 2;
    const struct
    {
        TGObject object;
        Qt::Key key;
        TGPoint node, control;
    } rows[] = {
        {CircleShape(centre, radius), Qt::Key_T, top, {pull.h, 0}},
        {CircleShape(centre, radius), Qt::Key_P, top, {0, pull.v}},
        {CircleShape(centre, radius), Qt::Key_T, corner, {along, along}},
        {LineShape({100, 100}, {300, 300}), Qt::Key_P, centre, {across, -across}},
        {Path({{100, 150}, {100, 150}, {160, 150}, {240, 150}, {300, 150}, {300, 150}}),
         Qt::Key_P,
         top,
         {0, pull.v}},
    };
    for (const auto& [object, key, node, control] : rows) {
        SCOPED_TRACE(testing::Message() << node.h << ", " << char(key));
        const auto gesture = [&, key = key, node = node] {
            player->KeyDown(key, key == Qt::Key_P ? "p" : "t");
            Dragging(node, node + pull);
            // The key is released before the next click, so d becomes an ordinary corner.
            player->KeyUp(key);
            Clicking(d);
            Tapping(Qt::Key_Return).Run();
        };
        Expect({object}, fwPenToolID, gesture,
               {object, Path({node - control, node, node + control, d, d, d})});
    }
}

TEST_F(NodeEditing, NodesOfCurvesAreConvertedAndControlsDragged)
{
    // The corner has the same distance from both neighbors.
    const TGPoint m(200, 140), n(300, 100), third(LineLength(a, m) / 3, 0), middle = (a + m) / 2;
    // Both neighbors of m are at the same height, so its smooth controls lie on a horizontal line.
    // Each is a third of the leg away: the leg is about 107.7 long, which gives 35.9.
    const TGObject corner = Path({a, a, a, m, m, m, n, n, n});
    const TGObject smooth = Path({a, a, a, m - third, m, m + third, n, n, n});
    const auto expect = [&](const TGObject& scene, const std::function<void()>& gesture,
                            const std::vector<TGPoint>& points) {
        ExpectEdited(fwPenToolID, scene, a + TGPoint(3, 1), gesture, Path(points));
    };
    const auto click = [&](const TGPoint& where) { Holding(Qt::Key_Alt, [&] { Clicking(where); }); };
    // An Alt-click on a node turns a corner into a smooth node, and a smooth node back into a
    // corner. On a control it withdraws that control alone.
    expect(
        corner, [&] { click(m); }, smooth.PolygonRef().Points());
    expect(
        smooth, [&] { click(m); }, corner.PolygonRef().Points());
    expect(smooth, [&] { click(m + third); }, {a, a, a, m - third, m, m, n, n, n});
    // The opposite control turns to stay in line but keeps its own length: it ends 35.9 above the
    // node, though the dragged one is only 30 below.
    expect(smooth, [&] { Dragging(m + third, m + TGPoint(0, 30)); },
           {a, a, a, m - TGPoint(0, third.h), m, m + TGPoint(0, 30), n, n, n});
    const TGPoint down(0, 40);
    // With Ctrl held, dragging the segment shifts both its controls by the full 40 units and
    // leaves the nodes in place.
    expect(corner, [&] { Holding(Qt::Key_Control, [&] { Dragging(middle, middle + down); }); },
           {a, a, a + down, m + down, m, m, n, n, n});
    // An Alt-click on the segment adds a node there. Its controls reach halfway to the neighbors,
    // and in the middle of the leg that is a quarter of it on each side.
    expect(corner, [&] { click(middle), Dragging(middle, e); },
           {a, a, a, e - (m - a) / 4, e, e + (m - a) / 4, m, m, m, n, n, n});
    // A quarter of the way along, halfway to the neighbors is 1/8 of the leg on one side and 3/8
    // on the other. Both controls move along when the node is dragged to e.
    const TGPoint quarter = a + (m - a) / 4;
    expect(corner, [&] { click(quarter), Dragging(quarter, e); },
           {a, a, a, e - (m - a) / 8, e, e + (m - a) * 3 / 8, m, m, m, n, n, n});
}

/// As splines are stored: the first node is repeated at the end, and control points that belong to no segment
/// are on their node.
TEST_F(NodeEditing, TheLegsThatMeetWhereAClosedPathBeginsKeepTheirControls)
{
    // The controls p and q at the closing node don't lie in one line, so the result shows whether
    // each leg has kept its own.
    const TGPoint p(20, 30), q(-30, 10);
    // The stored path has a + p only at its start and a + q only at its end. After the edit both
    // copies of the node carry both controls, with the pair unchanged although another node was
    // dragged.
    ExpectEdited(
        fwPenToolID, Path({a, a, a + p, b - q, b, b + q, c, c, c, a + q, a, a}), b, [&] { Dragging(c, e); },
        Path({a + q, a, a + p, b - q, b, b + q, e, e, e, a + q, a, a + p}));
}

TEST(PathNodes, AreSmoothAcrossTheDirectionOfZeroDegrees)
{
    // The path arrives at about 359.8 degrees and leaves at about 0.1. The turn is 0.3 degrees and
    // not nearly a full circle, so the node is smooth. In the second case it turns by 5.7 degrees
    // and is a corner.
    EXPECT_TRUE(PathNode({-100, 0.3}, {0, 0}, {100, 0.2}).IsSmooth());
    EXPECT_FALSE(PathNode({-100, 0}, {0, 0}, {100, 10}).IsSmooth());
}

TEST_F(NodeEditing, ACurveFollowsItsNodes)
{
    // This is the global record that the tool draws with. The expected curves are made from it
    // too, so both have the same end effects in each round.
    aSplineRec& settings = gSpline;
    const auto spline = [&](const std::vector<TGPoint>& nodes) {
        TGObject object;
        ConvertPolyToSpline(settings, PolyShape(nodes), object);
        return object;
    };
    for (const qint32 effect : {kFreeEnd, kMirrorEnd}) {
        settings.EndEffect1 = settings.EndEffect2 = effect;
        ExpectDrawn(fwSplineToolID, [&] { Corners({a, b, c, d}); }, {spline({a, b, c, d})});
        ExpectEdited(
            fwSplineToolID, spline({a, b, c, d}), b, [&] { Clicking(e); }, spline({a, b, c, d, e}));
    }
    // Back to the default settings, for the cases below and for later tests.
    settings = {};
    // A click on the first node closes the curve. Two distinct nodes, as in the next case, make a
    // plain line, and the repeated click adds no third one.
    ExpectDrawn(fwSplineToolID, [&] { Corners({a, b, c, a}); }, {spline({a, b, c, a})});
    ExpectDrawn(fwSplineToolID, [&] { Corners({a, b, b}); }, {LineShape(a, b)});
    ExpectDrawn(fwBSplineToolID, [&] { Corners({a, b, c, d, d}); }, {PolyShape({a, b, c, d}, T::smooth)});
    // Clicks near the nodes are sufficient.
    const TGPoint beside(2, -1), near(6, 3);
    for (const TGPoint& offset : {beside, near}) {
        // With no key at the end, the click beside the first node must both close the curve and
        // finish it, and the node must be stored exactly at a.
        ExpectDrawn(fwSplineToolID, [&] { Corners({a, b, c, a + offset}); }, {spline({a, b, c, a})}, {});
        ExpectDrawn(fwBSplineToolID,
                    [&] {
                        Corners({a, b, c, a + offset});
                    },
                    {PolyShape({a, b, c, a}, T::smooth)}, {});
    }
    // The tolerance is the same on the screen in every view.
    window->showView({0, 0}, 0.25);
    // At a zoom of 0.25, an offset of (24, 12) in the drawing is again (6, 3) on the screen.
    ExpectDrawn(fwSplineToolID, [&] { Corners({a, b, c, a + near * 4}); }, {spline({a, b, c, a})}, {});
    ExpectDrawn(fwBSplineToolID,
                [&] {
                    Corners({a, b, c, a + near * 4});
                },
                {PolyShape({a, b, c, a}, T::smooth)}, {});
    window->showView({0, 0}, 1);
    // A click beside the last node finishes the curve too, but leaves it open and adds no node.
    ExpectDrawn(fwSplineToolID, [&] { Corners({a, b, c, c + beside}); }, {spline({a, b, c})}, {});
    ExpectEdited(
        fwBSplineToolID, PolyShape({a, b, c, d}, T::smooth), a, [&] { Dragging(b, e); },
        PolyShape({a, e, c, d}, T::smooth));
}

TEST_F(NodeEditing, ATypedPointClosesACurveOnTheFirstOneAndNowhereElse)
{
    // First the typed point is exactly a, then one unit beside it. A click that close would close
    // the curve, but typed numbers are meant as they are.
    for (const double beside : {0, 1}) {
        const TGPoint last = a + TGPoint(beside, 0);
        const auto type = [&] {
            db->SetEffectiveUnits__(TGUnitRecord(kInches, 1));
            // Otherwise the corners could move to the grid and no longer match the expected shape.
            db->SetGridSnap(false);
            Corners({a, b, c});
            player->Move(At(e));
            // Fields are in inches, so a position in drawing units is typed as a division: 100 /
            // 72 gives 100 units.
            Typing({u"%1 / 72"_qs.arg(last.h), u"%1 / 72"_qs.arg(last.v)});
        };
        // Closing on the first point finishes the entry, while the point beside it leaves the
        // curve open and needs Return.
        const Qt::Key end = beside ? Qt::Key_Return : Qt::Key();
        ExpectDrawn(fwBSplineToolID, type, {PolyShape({a, b, c, last}, T::smooth)}, end);
        TGObject spline;
        ConvertPolyToSpline(gSpline, PolyShape({a, b, c, last}), spline);
        ExpectDrawn(fwSplineToolID, type, {spline}, end);
    }
}

TEST_F(NodeEditing, SaysWhatAToolEdits)
{
    // This path has real curves, which a polygon can't hold. The polygon tool therefore says what
    // it can edit and leaves the path as it is.
    const TGObject curve = Path({a, a, a + TGPoint(60, 30), b - TGPoint(0, 30), b, b});
    Given({curve});
    Choose(fwPolygonToolID);
    Holding(Qt::Key_Alt, [&] { Clicking(a); });
    player->Run();
    EXPECT_EQ(RemarkOfLastPress(), kPolyEditTakes);
    EXPECT_TRUE(SameShapes(Objects(), {curve}));
}

TEST_F(NodeEditing, LinkedCopiesFollowTheirBase)
{
    const auto spline = [](const std::vector<TGPoint>& nodes) {
        TGObject object;
        ConvertPolyToSpline({}, PolyShape(nodes), object);
        return object;
    };
    // The expected object is built anew from the edited base, so the copy must lie where a fresh
    // offset of that base would.
    ExpectEdited(
        fwPolygonToolID, Linked(PolyShape({a, b, c, d})), side, [&] { Dragging(b, e); },
        Linked(PolyShape({a, e, c, d})));
    ExpectEdited(
        fwBSplineToolID, Linked(PolyShape({a, b, c, d}, T::smooth)), a, [&] { Dragging(b, e); },
        Linked(PolyShape({a, e, c, d}, T::smooth)));
    ExpectEdited(
        fwSplineToolID, Linked(spline({a, b, c, d})), b, [&] { Dragging(b, e); },
        Linked(spline({a, e, c, d})));
}

TEST_F(NodeEditing, WithAltAndShiftAnObjectBecomesTheToolsKind)
{
    const TGObject polygon = PolyShape({a, b, c, d});
    TGObject spline;
    ConvertPolyToSpline(gSpline, polygon, spline);
    // Each row gives the tool, the object before, and the same outline as the tool's own kind. The
    // linked polygon must keep its copy, and the path can become a polygon because it has only
    // corners.
    const std::tuple<TGToolID, TGObject, TGObject> rows[] = {
        {fwPenToolID, polygon, Path({a, a, a, b, b, b, c, c, c, d, d, d})},
        {fwBSplineToolID, polygon, PolyShape({a, b, c, d}, T::smooth)},
        {fwSplineToolID, polygon, spline},
        {fwBSplineToolID, Linked(polygon), Linked(PolyShape({a, b, c, d}, T::smooth))},
        {fwPolygonToolID, Path({a, a, a, b, b, b, c, c, c, d, d, d}), polygon},
    };
    for (const auto& [tool, before, after] : rows) {
        Given({before});
        Choose(tool);
        // No Return follows: the click alone converts the object, and one undo brings the former
        // kind back.
        Holding(Qt::Key_Shift, [&] { Holding(Qt::Key_Alt, [&] { Clicking(side); }); });
        player->Run();
        ASSERT_EQ(Objects().size(), 1u);
        EXPECT_EQ(Objects()[0].ObjectType(), after.ObjectType());
        EXPECT_TRUE(SameShapes(Objects(), {after}));
        Undo();
        EXPECT_TRUE(SameShapes(Objects(), {before}));
        db->Clear();

        // The page is empty now. With Shift alone, a click that hits nothing goes to the selection
        // tool.
        Holding(Qt::Key_Shift, [&] { Clicking(side); });
        player->Run();
        EXPECT_EQ(Chosen(), selectionToolID);
    }
}

TEST_F(NodeEditing, TheArrowDragsTheHandlesOfASplineAndReshapeOpensIt)
{
    aSplineRec settings;
    TGObject before, after;
    ConvertPolyToSpline(settings, PolyShape({a, b, c, d}), before);
    ConvertPolyToSpline(settings, PolyShape({a, e, c, d}), after);
    // Handles belong to selected objects, so the spline is selected before its node is dragged.
    const auto work = [&] {
        db->SelectAll();
        Dragging(b, e).Run();
    };
    Expect({before}, selectionToolID, work, {after});

    // Reshape opens the selected spline for editing without an Alt-click. From there the drag
    // works as in the spline tool and Return stores it.
    const auto reshape = [&] {
        db->SelectAll();
        player->Do([&] { document->reshape(); });
        Dragging(b, e), Tapping(Qt::Key_Return).Run();
    };
    Expect({before}, selectionToolID, reshape, {after});
}

TEST_F(NodeEditing, PanesShowASplineAsTheCurveThatItIs)
{
    TGObject spline;
    ConvertPolyToSpline({}, PolyShape({a, b, c, d}), spline);
    // The fill belongs to the curve inside the group. The panes must show it, and name the object
    // a spline, although it is stored as a group.
    spline.GroupList()[0].SetFillPattern(kWhitePat());
    Given({spline});
    db->SelectAll();
    player->Run();
    EXPECT_EQ(db->GetSelectionInfo()->Attributes().FillPattern(), kWhitePat());
    ASSERT_TRUE(db->EditTitleField());
    EXPECT_EQ(db->EditTitleField()->text(), u"Edit - Spline"_qs);
}

} // namespace
