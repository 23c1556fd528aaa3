#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/Settings/ToolSettings.h"

#include <QScopedValueRollback>

namespace {

class PolygonTools : public ProceduralScenario
{
protected:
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
    // At these turns the clicks lie on whole pixels.
    for (const double angle : {0.0, std::atan2(3, 4), std::atan2(4, -3)}) {
        const Pose pose{angle, {300, 200}};
        const TGPoint start = pose({0, 0}), along = pose({40, 0}), a = pose({120, 0}), b = pose({120, 70}),
                      c = pose({0, 70});
        ExpectDrawn(fwSquarePolygonToolID, {start, along, pose({120, 30}), pose({60, 70}), start},
                    {PolyShape({start, a, b, c, start})});
        ExpectDrawn(fwSquarePolygonToolID, {start, along, b, b}, {PolyShape({start, a, b})});
        ExpectDrawn(fwSquarePolygonToolID, {start, along, b}, {LineShape(start, a)}, Qt::Key_Return);
        ExpectDrawn(fwSquarePolygonToolID, {start, along, b}, {}, Qt::Key_Escape);
    }
}

TEST_F(PolygonTools, CornersAreRounded)
{
    const TGPoint a(100, 100), b(300, 100), c(300, 250);
    const QScopedValueRollback settings(g2DAuxPolySet);
    g2DAuxPolySet.mRadiused = g2DAuxPolySet.mDoBeziers = true;
    TGObject rounded;
    g2DAuxPolySet.FilletThePoly(db, PolyShape({a, b, c}), rounded);
    ExpectDrawn(fwPolygonToolID, {a, b, c, c}, {rounded});
    ExpectDrawn(fwPolygonToolID, {a, b, b}, {LineShape(a, b)});
}

} // namespace
