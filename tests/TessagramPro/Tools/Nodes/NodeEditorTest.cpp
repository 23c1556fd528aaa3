#include "TessagramPro/Geometry/SplineCurve.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Operations/SplineObjects.h"
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/Runtime/BindTools.h"
#include "TessagramPro/Tools/Nodes/ComplexPen.h"
#include "TessagramPro/Tools/Nodes/ComplexPoly.h"
#include "TessagramPro/Tools/Nodes/ComplexSpline.h"

namespace {

using T = TGObjectType;

struct Pen : ComplexPen
{
    explicit Pen(TGPtr<TGDB> db) : ComplexPen({}, db) {}
};

/// Edits the object under the click; beside everything it draws.
template <typename Editor>
const ToolProcedures kTool{.draw = [](TGPtr<TGDB> db, TGPoint click) {
    Editor editor(db);
    TGObjectSpec picked;
    return PickOneObjS(db, click, picked) ? editor.ReshapeObj(click, picked) : editor.ToolDraw(click);
}};

TGObject Path(const std::vector<TGPoint>& points)
{
    return PolyShape(points, T::bez);
}

/// Each editor is bound in turn to one item of the palette.
class NodeEditing : public ProceduralScenario
{
protected:
    /// Return keeps the result.
    template <typename Editor>
    void ExpectEdited(const Shapes& scene, const std::function<void()>& gesture, const Shapes& result,
                      Qt::Key last = Qt::Key_Return)
    {
        Choose(selectionToolID);
        BindTool(linearMoveToolID, kTool<Editor>);
        const auto work = [&] {
            gesture();
            Tapping(last);
            player->Run();
        };
        Expect(scene, linearMoveToolID, work, result);
        EXPECT_TRUE(db->TemporarySnapPoints().empty());
    }
    void Holding(Qt::Key key, const std::function<void()>& gesture)
    {
        player->KeyDown(key);
        gesture();
        player->KeyUp(key);
    }

    static constexpr TGPoint a{100, 100}, b{300, 120}, c{260, 280}, d{90, 250}, e{200, 200}, side{200, 110};
};

TEST_F(NodeEditing, CornersAreDraggedAddedAndDeleted)
{
    const Shapes open{PolyShape({a, b, c, d})}, closed{PolyShape({a, b, c, d, a})};
    const auto expect = [&](const Shapes& scene, const std::function<void()>& gesture,
                            const std::vector<TGPoint>& points) {
        ExpectEdited<ComplexPoly>(scene,
                                  [&] {
                                      Clicking(side);
                                      gesture();
                                  },
                                  {PolyShape(points)});
    };
    expect(open, [&] { Dragging(b, e); }, {a, e, c, d});
    expect(closed, [&] { Dragging(a, e); }, {e, b, c, d, e});
    expect(open, [&] { Clicking(e); }, {a, b, c, d, e});
    expect(open, [&] { Clicking(a), Clicking(e); }, {e, a, b, c, d});
    expect(open, [&] { Dragging(d, a + TGPoint(1, 1)); }, {a, b, c, a});
    expect(open, [&] { Clicking(e), Dragging({150, 170}, a); }, {a, b, c, d, e, a});
    expect(closed, [&] { Pressing(b).KeyDown(Qt::Key_Alt), Releasing(e).KeyUp(Qt::Key_Alt); },
           {e, c, d, a, b});
    expect(open, [&] { Holding(Qt::Key_Alt, [&] { Dragging(side, e); }); }, {a, e, b, c, d});
    expect(closed, [&] { Clicking(b), Tapping(Qt::Key_Delete); }, {a, c, d, a});
    expect(open, [&] { Dragging(side, side + TGPoint(10, 20)); },
           {a + TGPoint(10, 20), b + TGPoint(10, 20), c, d});
    expect(open, [&] { Clicking(a), Holding(Qt::Key_Shift, [&] { Clicking(c); }), Dragging(c, c + a); },
           {a + a, b, c + a, d});
}

TEST_F(NodeEditing, ALookChangesNothingAndEscapeGivesAllUp)
{
    const TGObject circle = CircleShape({200, 200}, 50);
    const TGPoint top(200, 150);
    ExpectEdited<Pen>({circle}, [&] { Clicking(top); }, {circle});
    ExpectEdited<Pen>(
        {circle}, [&] { Clicking(top), Dragging(top, a); }, {circle}, Qt::Key_Escape);
    ExpectEdited<ComplexPoly>({PolyShape({a, b, c})},
                              [&] { Pressing(side), Releasing(side + TGPoint(1, 0)); },
                              {PolyShape({a, b, c})});

    ExpectEdited<ComplexPoly>({PolyShape({a, b, c})},
                              [&] {
                                  db->CurrentList()[0].SetLocked(true);
                                  Clicking(side), Dragging(b, d);
                              },
                              {PolyShape({a, b, c})});
}

TEST_F(NodeEditing, UndoWalksBackMoveByMove)
{
    const auto chord = [&](Qt::Key key) { Holding(Qt::Key_Control, [&] { Tapping(key); }); };
    ExpectEdited<ComplexPoly>({PolyShape({a, b, c})},
                              [&] {
                                  Clicking(side), Dragging(a, d), Dragging(b, e), Clicking(a);
                                  chord(Qt::Key_Z), chord(Qt::Key_Z), chord(Qt::Key_Z);
                                  Holding(Qt::Key_Shift, [&] { chord(Qt::Key_Z); });
                              },
                              {PolyShape({d, b, c})});
}

TEST_F(NodeEditing, AnotherToolKeepsWhatIsDone)
{
    ExpectEdited<ComplexPoly>({PolyShape({a, b, c})},
                              [&] {
                                  Clicking(side), Dragging(a, d);
                                  player->Do([] { Choose(selectionToolID); });
                              },
                              {PolyShape({d, b, c})});
}

TEST_F(NodeEditing, ThePenDrawsCornersAndCurves)
{
    const TGPoint pull(20, 10);
    ExpectEdited<Pen>({}, [&] { Clicking(a), Clicking(b), Clicking(c); },
                      {Path({a, a, a, b, b, b, c, c, c})});
    ExpectEdited<Pen>({}, [&] { Dragging(a, a + pull), Dragging(c, c + pull); },
                      {Path({a - pull, a, a + pull, c - pull, c, c + pull})});
    ExpectEdited<Pen>({}, [&] { Clicking(a); }, {});
    ExpectEdited<Pen>(
        {}, [&] { Clicking(a), Clicking(b), Clicking(c); }, {}, Qt::Key_Escape);
}

TEST_F(NodeEditing, NodesOfCurvesAreConvertedAndControlsDragged)
{
    // The corner is as far from one neighbour as from the other.
    const TGPoint m(200, 140), n(300, 100), third(LineLength(a, m) / 3, 0), start = (a + m) / 2;
    const TGObject corner = Path({a, a, a, m, m, m, n, n, n});
    const TGObject smooth = Path({a, a, a, m - third, m, m + third, n, n, n});
    const auto expect = [&](const TGObject& scene, const std::function<void()>& gesture,
                            const TGObject& result) {
        ExpectEdited<Pen>({scene},
                          [&] {
                              Clicking(a + TGPoint(3, 1)); // on the curve and on the line
                              gesture();
                          },
                          {result});
    };
    const auto click = [&](const TGPoint& where) { Holding(Qt::Key_Alt, [&] { Clicking(where); }); };
    expect(
        corner, [&] { click(m); }, smooth);
    expect(
        smooth, [&] { click(m); }, corner);
    expect(
        smooth, [&] { click(m + third); }, Path({a, a, a, m - third, m, m, n, n, n}));
    expect(
        smooth, [&] { Dragging(m + third, m + TGPoint(0, 30)); },
        Path({a, a, a, m - TGPoint(0, third.h), m, m + TGPoint(0, 30), n, n, n}));
    expect(
        corner, [&] { Holding(Qt::Key_Control, [&] { Dragging(start, start + TGPoint(0, 40)); }); },
        Path({a, a, a + TGPoint(0, 40), m + TGPoint(0, 40), m, m, n, n, n}));
    expect(
        corner, [&] { click(start), Dragging(start, e); },
        Path({a, a, a, e - (m - a) / 4, e, e + (m - a) / 4, m, m, m, n, n, n}));
}

TEST_F(NodeEditing, TheCurveOfASplineFollowsItsNodes)
{
    for (const qint32 effect : {kFreeEnd, kMirrorEnd}) {
        aSplineRec settings;
        settings.EndEffect1 = settings.EndEffect2 = effect;
        const auto spline = [&](const std::vector<TGPoint>& nodes) {
            TGObject object;
            ConvertPolyToSpline(settings, PolyShape(nodes), object);
            return object;
        };
        const TGObject scene = spline({a, b, c, d});
        ExpectEdited<ComplexSpline>({scene}, [&] { Clicking(b), Clicking(e); }, {spline({a, b, c, d, e})});
    }
}

} // namespace
