/*
 * Checks where CreateTextObject places a text, for its overloads with plain settings, with a style
 * and with a font and angle. Ink draws the object on a page and measures the dark pixels, so the
 * position is judged by what is seen and not only by stored bounds. Tolerances allow for the space
 * beside the letters and for pixel edges.
 */
#include "Tessagramdb/Text/CreateTextObject.h"

#include "Platform/Text/RichText.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/TGTextStyleRecord.h"
#include "Tessagramdb/DrawingPage.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Text/TGText.h"

#include <gtest/gtest.h>

#include <numbers>

namespace {

/// The bounding rectangle of all dark pixels, in drawing units.
QRectF Ink(const TGObject& object)
{
    // Four pixels per unit make the measurement exact to a quarter of a unit.
    constexpr double kZoom = 4;
    const QImage page = DrawnOnPage({0, 0, 200, 200}, kZoom, [&](TGStrokeworks* env) { object.Draw(env); });
    // An empty rectangle adds nothing to a union, so the first dark pixel sets the bounds. Without
    // any, the result has no width or height.
    QRect ink;
    for (int y = 0; y < page.height(); ++y) {
        for (int x = 0; x < page.width(); ++x) {
            if (qGray(page.pixel(x, y)) < 128)
                ink |= QRect(x, y, 1, 1);
        }
    }
    return {ink.left() / kZoom, ink.top() / kZoom, ink.width() / kZoom, ink.height() / kZoom};
}

const Platform::Font kFont(QStringLiteral("LiberationSans"), 12);

} // namespace

TEST(CreateTextObject, TheBaselineLiesAtThePoint)
{
    TGObject object;
    EXPECT_TRUE(CreateTextObject("HHH", 40, true, false, 0, {50, 100}, object));
    EXPECT_EQ(object.TextData()->TextSize(), 40);
    EXPECT_TRUE(object.TextData()->TextBold() && object.TextData()->IsCaption());
    EXPECT_FALSE(object.FillPattern());
    const QRectF ink = Ink(object);
    // An H has no descender, so its lowest ink marks the baseline.
    EXPECT_NEAR(ink.bottom(), 100, 0.5);
    EXPECT_NEAR(ink.left(), 50, 5);
    // An empty text is refused.
    EXPECT_FALSE(CreateTextObject("", 40, true, false, 0, {50, 100}, object));
}

TEST(CreateTextObject, StylesAreCenteredOrNot)
{
    const TGTextStyleRecord style(kFont.WithSize(30), kRedColor(), Platform::TextAlignment::Center, 0);
    TGObject object;
    CreateTextObject("HOH", style, style.Alignment(), {100, 100}, TextBaseLoc::topLeft, object);
    EXPECT_EQ(object.TextData()->Bounds().TopLeft(), TGPoint(100, 100));
    EXPECT_EQ(object.TextData()->TextColor(), kRedColor());
    CreateTextObject("HOH", style, style.Alignment(), {100, 100}, TextBaseLoc::baselineCenter, object);
    // HOH is symmetric, so the middle of its ink is also the middle of the line.
    EXPECT_NEAR(Ink(object).center().x(), 100, 1);
    EXPECT_NEAR(Ink(object).bottom(), 100, 1);

    // The font lacks these letters, and the substitute font is higher.
    CreateTextObject(u"سلام"_qs, style, style.Alignment(), {100, 100}, TextBaseLoc::baselineCenter, object);
    const Platform::RichText& arabic = object.TextData()->GetWorkingView();
    // The first line's baseline counts from the top of the object, so the sum is its place in the
    // drawing, whatever the height of the substitute font.
    EXPECT_NEAR(object.Bounds().top + arabic.Lines().first().baseline, 100, 0.1);
}

TEST(CreateTextObject, TurnedTextsStayAtThePoint)
{
    TGObject object;
    CreateTextObject("HOH", kFont, 30, Platform::TextAlignment::Center, {100, 100}, std::numbers::pi / 2,
                     object);
    // After a quarter turn the line runs vertically, so it is centered along the height, and its
    // baseline is the left edge of the ink.
    EXPECT_NEAR(Ink(object).center().y(), 100, 1);
    EXPECT_NEAR(Ink(object).left(), 100, 1);
}
