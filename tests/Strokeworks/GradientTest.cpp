/*
 * Checks gradients by the colours they leave on a canvas, and their stops, dictionary and hash by
 * value. Most drawings share a gradient with stops at 0.2 and 0.8, so the first and last fifth are
 * plain red and blue and can be compared exactly. The shading code is also called directly,
 * without a canvas, to compare images of different sizes.
 */
#include "Strokeworks/Gradient.h"
#include "Canvas.h"
#include "Platform/Graphics/Gradient.h"
#include "QuorCommon/LogLines.h"

#include <gtest/gtest.h>

namespace Colors = Platform::Colors;

namespace {

TGGradientData RedToBlue()
{
    TGGradientData gradient;
    gradient.Colors() = {{Colors::Red, 0.2}, {Colors::Blue, 0.8}};
    return gradient;
}

QPainterPath Square(double side)
{
    QPainterPath path;
    path.addRect(0, 0, side, side);
    return path;
}

TEST(Gradient, RunsFromStartToEndInsideThePath)
{
    TGGradientData gradient = RedToBlue();
    gradient.SetStart({10, 0});
    gradient.SetEnd({60, 0});
    Canvas canvas(2, 128);
    // Cancels the zoom of 2, so lengths equal pixels. From 10 to 60 the stops then fall at 10 +
    // 0.2 * 50 = 20 and 10 + 0.8 * 50 = 50, with the middle at 35. Pixels 2 and 98 lie outside the
    // ends and show the extended colours.
    canvas->SetGeometryTransform(QTransform::fromScale(0.5, 0.5));
    canvas->DrawGradient(Square(100), gradient);
    EXPECT_EQ(canvas.Inked(), QRect(0, 0, 100, 100));
    EXPECT_EQ(canvas.At(2, 50), QColor(Qt::red));
    EXPECT_EQ(canvas.At(18, 50), QColor(Qt::red));
    EXPECT_EQ(canvas.At(55, 50), QColor(Qt::blue));
    EXPECT_EQ(canvas.At(98, 50), QColor(Qt::blue));
    const QColor middle = canvas.At(35, 50);
    EXPECT_NEAR(middle.red(), 127, 6);
    EXPECT_NEAR(middle.blue(), 127, 6);
}

TEST(Gradient, LeavesHolesFreeWhicheverWayTheyRun)
{
    TGGradientData gradient = RedToBlue();
    gradient.SetEnd({64, 0});
    QPainterPath clockwise, counterclockwise;
    clockwise.addRect(16, 16, 32, 32);
    // The negative width covers the same square in the opposite direction. A winding fill would
    // close one of the two holes, so both together call for the even-odd rule.
    counterclockwise.addRect(48, 16, -32, 32);
    for (const QPainterPath& hole : {clockwise, counterclockwise}) {
        QPainterPath path = Square(64);
        path.addPath(hole);
        Canvas canvas;
        canvas->DrawGradient(path, gradient);
        EXPECT_EQ(canvas.At(8, 32), QColor(Qt::red));
        EXPECT_EQ(canvas.At(32, 32), QColor(Qt::white));
    }
}

TEST(Gradient, EndsWhereItIsNotExtended)
{
    TGGradientData gradient = RedToBlue();
    gradient.SetType(kRadialGradient);
    gradient.SetStart({32, 32});
    gradient.SetEnd({32, 32});
    gradient.SetEndRadius(20);
    gradient.SetExtendEnd(false);
    Canvas canvas;
    canvas->DrawGradient(Square(64), gradient);
    EXPECT_EQ(canvas.At(32, 32), QColor(Qt::red));
    // This point is 18 from the centre, past the blue stop at 0.8 * 20 = 16 but within the radius.
    // The next one is 24 away, where nothing may be drawn.
    EXPECT_EQ(canvas.At(32, 14), QColor(Qt::blue));
    EXPECT_EQ(canvas.At(32, 8), QColor(Qt::white));
}

TEST(Gradient, SmallImagesHaveTheShadesOfLargeOnes)
{
    using Platform::Gradient;
    Gradient gradient{.start = {3, 5}, .end = {150, 170}, .startRadius = 4, .endRadius = 60, .stops = {}};
    gradient.stops = {{0.1, Colors::Red}, {0.45, Platform::Color(0, 1, 0, 0.3)}, {0.9, Colors::Blue}};
    for (const auto kind : {Gradient::Kind::Linear, Gradient::Kind::Radial}) {
        gradient.kind = kind;
        QImage whole(160, 160, QImage::Format_ARGB32_Premultiplied), piece(40, 40, whole.format());
        gradient.Shade(whole, {});
        for (const QPoint corner : {QPoint(0, 0), QPoint(40, 80), QPoint(120, 120)}) {
            // Moving the gradient's space by the corner must reproduce that part of the large
            // image bit by bit. A shade may therefore depend on the position only, not on the size
            // of the image.
            gradient.Shade(piece, QTransform::fromTranslate(corner.x(), corner.y()));
            EXPECT_EQ(piece, whole.copy(QRect(corner, piece.size())));
        }
    }
}

TEST(Gradient, UnknownKindDrawsNothingAndSaysSo)
{
    TGGradientData gradient = RedToBlue();
    gradient.SetType(KGradientType(3));
    LogLines log;
    Canvas canvas;
    canvas->DrawGradient(Square(64), gradient);
    EXPECT_TRUE(canvas.Inked().isEmpty());
    // Comparing the full list also shows that nothing else was logged.
    EXPECT_EQ(log.lines, QStringList("Gradient type is unknown.  type: 3"));
}

TEST(Gradient, StopsKeepTheirValues)
{
    EXPECT_EQ(TGGradientColor(Colors::Red, 1.5).Percent(), 1);
    EXPECT_EQ(TGGradientColor(Colors::Red, -0.1).Percent(), 0);
    const TGGradientColor stop(0.1, 0.5, 0.3, 0.4, 0.6);
    EXPECT_EQ(TGGradientColor(stop.Dictionary()), stop);
    // 0.5 * 65535 is 32767.5, and the fraction is cut off rather than rounded up.
    EXPECT_EQ(stop.ColorRGB().green, 32767);
}

TEST(Gradient, HashTellsGradientsApart)
{
    // The second gradient is built separately, so the hash must come from the values. Alpha and
    // the extend flag have to take part in it.
    const TGGradientData gradient = RedToBlue();
    EXPECT_EQ(gradient.Hash(), RedToBlue().Hash());
    TGGradientData other = gradient;
    other.Colors()[1].SetAlpha(0.9);
    EXPECT_NE(other.Hash(), gradient.Hash());
    other = gradient;
    other.SetExtendEnd(false);
    EXPECT_NE(other.Hash(), gradient.Hash());
}

} // namespace
