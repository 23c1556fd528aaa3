/*
 * Checks the drawing of sample objects and small icon shapes by rendering them into an image, then
 * reading single pixels or comparing whole pictures. InSampleView supplies the page and makes its
 * context current, because calls such as NSDrawItem and DrawEditDataPoint are given no context.
 * GreenBox supplies a box with known edges, and AllShapes gathers many outlines into one path that
 * a single Stroke draws.
 */
#include "TessagramPro/Feedback/SampleDrawing.h"

#include "../../Tessagramdb/DrawingPage.h"
#include "Harness/Pictures.h"
#include "Strokeworks/ScopeGuards.h"
#include "TessagramPro/Feedback/PathShapes.h"
#include "TessagramPro/Icons/FernQuartzEnv.h"
#include "TessagramPro/Operations/GradientEditing.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Object/TGObject.h"

#include <gtest/gtest.h>

namespace {

QImage InSampleView(const QSizeF& size, double scale, const std::function<void(FernQuartzEnv)>& draw)
{
    return DrawnOnPage({{0, 0}, size}, scale, [&](TGStrokeworks* env) {
        const StCurrentContext current(env->Context());
        draw(FernQuartzEnv(env->Context()));
        // The context must still report drawing to the screen after the callback, so a routine
        // that leaves it in another state is caught here.
        EXPECT_TRUE(env->Context()->DrawsToScreen());
    });
}

TGObject GreenBox(const TGRect& rect)
{
    TGObject box(TGObjectType::rect);
    box.SetDataRect(rect);
    box.SetLineWidth(2);
    box.SetFillPattern(kBlackPat());
    box.SetFillColor(kGreenColor());
    return box;
}

TEST(SampleDrawing, PensDoNotFollowTheScale)
{
    // The pen of 2 straddles the edge at 8 and covers 7 to 9, so pixel 7 is black and pixel 9 is
    // already green.
    const QImage plain = InSampleView({48, 48}, 1, [](auto env) { env.DrawObj(GreenBox({8, 8, 40, 40})); });
    EXPECT_EQ(plain.pixelColor(7, 20), QColor(Qt::black));
    EXPECT_EQ(plain.pixelColor(9, 20), QColor(Qt::green));
    for (const double scale : {4.0, 0.5}) {
        // At scale 4 the view is 12 by 12 and the box runs from 2 to 10, which again fills the
        // same 48 pixels. A pen that followed the scale would be 8 pixels wide, so the picture
        // would differ from the plain one.
        const QImage scaled = InSampleView(QSizeF(48, 48) / scale, scale, [&](auto) {
            NSDrawItemScaled(GreenBox(TGRect(8, 8, 40, 40) / scale), scale);
        });
        EXPECT_TRUE(SamePicture(scaled, plain, "ScaledSample")) << scale;
    }
}

TEST(SampleDrawing, AGradientMayHaveAnyNumberOfStops)
{
    TGGradientData stops;
    stops.Colors().clear();
    for (int i = 0; i < 200; ++i)
        stops.Colors().emplace_back(i < 150 ? Platform::Colors::Red : Platform::Colors::Blue, i / 199.0);
    TGObject box = GreenBox({0, 0, 100, 100});
    box.SetGradient(TGSharedResource<TGGradient>(TGGradient(stops)));
    const QImage filled = InSampleView({100, 100}, 1, [&](auto) { NSDrawItem(box); });
    EXPECT_EQ(filled.pixelColor(70, 50), QColor(Qt::red));
    EXPECT_EQ(filled.pixelColor(80, 50), QColor(Qt::blue));
    // Framing leaves the inside of the box unpainted, although the box has a gradient.
    EXPECT_EQ(InSampleView({100, 100}, 1, [&](auto) { NSFrameItem(box); }).pixelColor(50, 50),
              QColor(Qt::white));
}

QPainterPath AllShapes()
{
    QPainterPath path({20, 20});
    // Steps 28 to the right from wherever the previous shape left the current position, so the
    // order of the calls sets the layout.
    const auto next = [&]() -> QPainterPath& {
        path.moveTo(path.currentPosition() + QPointF(28, 0));
        return path;
    };
    appendBezierPathWithCrossOfSize(path, 10);
    appendBezierPathWithHorizontalLineOfSize(next(), 10);
    appendBezierPathWithXOfSize(next(), 10);
    appendBezierPathWithDiamondOfSize(next(), 10);
    appendBezierPathWithTriangleOfSize(next(), 10);
    appendBezierPathWithCircleOfSize(next(), 20);
    appendBezierPathWithRegularPolygonOfSize(next(), 10, 5);
    appendBezierPathWithRegularPolygonOfSize(path, 10, 0);
    appendBezierPathWithExplodePt(next());
    appendBezierPathWithMoveArrow(next());
    appendBezierPathWithArrowOfWidth(next(), 12, 5, true);
    appendBezierPathWithScrollWheelIconOfSize(next(), 26);
    appendBezierPathWithMouseOfSize(next(), 26);
    appendBezierPathWithScrollWheelOfSize(path, 26);

    QPainterPath arrow;
    appendBezierPathWithCurvedArrow(arrow, {8, 24}, true);
    path.addPath(arrow.translated(10, 60));
    appendBezierPathWithReririrLogoInRect(path, {30, 44, 64, 32});
    path.addPath(CreateNibblePath(TranslateScale(104, 60, 15, 15)));
    path.addPath(CreateFreehandPath(TranslateScale(144, 60, 15, 15)));
    TGObject smooth(TGObjectType::smooth);
    smooth.SetPolygonRef(TGPolygonRef(TGRect(170, 45, 200, 75)));
    appendBezierPathWithTGPoly(path, &smooth);
    appendBezierPathWithTGSmooth(path, &smooth);
    path.addPath(CreateBSplinePath(TGPolygonRef({{210, 45}, {240, 45}, {240, 75}})));
    return path;
}

TEST(SampleDrawing, ShapesKnobsAndFrame)
{
    const QImage sheet = InSampleView({350, 120}, 2, [](FernQuartzEnv env) {
        env.AddPath(AllShapes());
        env.Stroke();
        NSDrawWorldGuideLine({10, 100}, {110, 100});
        // The two low bits of i run through the four combinations of the two flags.
        for (int i = 0; i < 4; ++i)
            DrawEditDataPoint(TGPoint(20 + 26 * i, 100), i & 1, i & 2);
        TGObject hues = GreenBox({130, 88, 330, 112});
        hues.SetGradient(TGSharedResource<TGGradient>(GetHueSlotGradient(0)));
        env.DrawObj(hues);
        FrameDialogSampleBox({0, 0, 350, 120});
    });
    EXPECT_TRUE(MatchesPicture(sheet, "Samples", kEveryStroke));
}

} // namespace
