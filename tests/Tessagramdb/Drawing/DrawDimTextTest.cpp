/*
 * Draws dimension texts, alone through DrawDimText and together with their lines through DrawItem.
 * The first test puts all table rows on one sheet and compares it with a stored picture. The other
 * two need no stored picture: they compare drawings with each other or measure an average colour,
 * to find out when a number gets a white ground behind it.
 */
#include "Tessagramdb/Drawing/DrawDimText.h"

#include "Harness/Pictures.h"
#include "Platform/Graphics/GraphicsContext.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Dimensions/DimensionText.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/DrawingPage.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Text/CreateTextObject.h"

#include <gtest/gtest.h>

#include <QImage>

#include <numbers>

namespace {

// One cell of the sheet. The number takes the place of ^^ in the template, \r starts a new line,
// and the angle is in radians.
struct Row
{
    const char* textTemplate;
    const char* number;
    const char* tolerance1;
    const char* tolerance2;
    short kind;
    bool stacked;
    double angle;
};

// Prefix and suffix are shown with all kinds of tolerances, and with several lines.
constexpr Row kRows[] = {
    {"2x ^^ deep", "12 3/4\"", "", "", kNoTolerance, true, 0},
    {"2x ^^ deep", "12 3/4\"", "", "", kNoTolerance, false, 0},
    {"^^ R", "25", "±0.1", "", kOneTolerance, false, 0},
    {"^^ mm", "25", "+0.10", "-0.05", kTwoTolerances, false, 0},
    {"^^", "", "25.1", "24.95", kLimits, false, 0},
    {"drill\r^^ mm", "25", "", "", kNoTolerance, false, 0},
    {"drill\r^^ mm", "25", "+0.10", "-0.05", kTwoTolerances, false, 0},
    {"^^", "1/2", "", "", kNoTolerance, true, std::numbers::pi / 4},
};

TEST(DrawDimText, ShowsEveryPartOfTheText)
{
    constexpr double kZoom = 2, kWidth = 110, kHeight = 50;
    // Two columns and four rows of cells, 110 × 50 units each, just hold the eight table rows. A
    // longer table needs a taller image.
    QImage image(int(2 * kWidth * kZoom), int(4 * kHeight * kZoom), QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::white);
    Platform::GraphicsContext context(&image, Platform::GraphicsContext::Axis::Down);
    context.Concat(QTransform::fromScale(kZoom, kZoom));
    const auto env = TGStrokeworks::Create(&context, kZoom, true, 0.01);

    int place = 0;
    for (const Row& row : kRows) {
        TGObject dimension(TGObjectType::dimLine);
        // Integer division gives the row: place 3 is in column 1 and row 1, so its middle is at
        // (165, 75).
        const TGPoint center((place % 2 + 0.5) * kWidth, (place / 2 + 0.5) * kHeight);
        dimension.SetTextRect(TGRect(center, 45, 18));
        dimension.SetTextFont(Platform::Font("LiberationSans", 12));
        dimension.SetTextSize(12);
        dimension.SetNumTolerances(row.kind);
        dimension.SetDimFlag(TGDimensionDataRef::horizontalFractionBar, row.stacked);
        dimension.SetDimText(
            AssembleDimensionText(row.textTemplate, row.number, row.tolerance1, row.tolerance2, row.kind));
        dimension.SetFillPattern(place == 0 ? kGrayPat() : kNonePat());
        DrawDimText(env.get(), &dimension, row.angle);
        ++place;
    }
    EXPECT_TRUE(MatchesPicture(image, "DrawDimText"));
    // The filled rectangle of the first cell begins at 55 - 45 = 10 and 25 - 18 = 7 units, or 20
    // and 14 pixels, so this corner lies outside it.
    QImage corner(18, 12, image.format());
    corner.fill(Qt::white);
    EXPECT_EQ(image.copy(corner.rect()), corner); // measuring leaves no marks
}

TEST(DrawDimText, NumbersStandOnWhiteWhereTheirFillOrTheirOwnLineWouldHideThem)
{
    TGObject length(TGObjectType::dimLine), angle(TGObjectType::dimArc), note;
    length.SetLinePts({10, 50}, {90, 50});
    length.SetDimFlag(TGDimensionDataRef::arrowsInside, true);
    // The circle has its top at (50, 50), where the number stands, so the arc runs through the
    // number just as the straight line does.
    angle.SetUnRtRect({10, 50, 90, 130});
    angle.SetStartAngle(-1);
    angle.SetArcAngle(2);
    for (TGObject* const dimension : {&length, &angle}) {
        dimension->SetTextRect(TGRect(TGPoint(50, 50), 20, 8));
        dimension->SetTextFont(Platform::Font("LiberationSans", 12));
        dimension->SetTextSize(12);
        dimension->SetDimText(AssembleDimensionText("^^", "100", "", "", kNoTolerance));
    }
    CreateTextObject(u"Note"_qs, 12, false, false, 0, {40, 50}, note);
    // Changes a copy, so that the drawings compared differ in their fill alone. Solid black has
    // the colour of the ink and would swallow the number.
    const auto drawn = [](const TGObject& object, const TGSharedResource<TGPattern>& fill,
                          double opacity = 1) {
        TGObject filled = object.Copy();
        filled.SetFillAlpha(opacity);
        filled.SetFillPattern(fill);
        filled.SetFillColor(kBlackColor());
        return DrawnOnPage({0, 0, 100, 100}, 2, [&](TGStrokeworks* env) { DrawItem(env, &filled); });
    };
    for (const TGObject& object : {length, angle}) {
        // The white fill is the measure. Solid black and no fill must look the same, whatever the
        // opacity of the missing fill, while gray and translucent fills are kept and look
        // different.
        const QImage readable = drawn(object, kWhitePat());
        EXPECT_EQ(drawn(object, kBlackPat()), readable) << qPrintable(object.ObjectName());
        EXPECT_EQ(drawn(object, kNonePat()), readable) << qPrintable(object.ObjectName());
        EXPECT_EQ(drawn(object, kNonePat(), 0.2), readable) << qPrintable(object.ObjectName());
        EXPECT_NE(drawn(object, kGrayPat()), readable) << qPrintable(object.ObjectName());
        EXPECT_NE(drawn(object, kBlackPat(), 0.2), readable) << qPrintable(object.ObjectName());
    }
    EXPECT_NE(drawn(note, kBlackPat()), drawn(note, kWhitePat())); // a text may be hidden by its own fill
}

TEST(DrawDimText, WhiteNumbersAreSeenOnADarkArea)
{
    TGObject length(TGObjectType::dimLine);
    length.SetLinePts({10, 50}, {90, 50});
    length.SetDimFlag(TGDimensionDataRef::arrowsInside, true);
    length.SetTextFont(Platform::Font("LiberationSans", 12));
    length.SetTextSize(12);
    length.SetDimText(AssembleDimensionText("^^", "100", "", "", kNoTolerance));
    length.SetPenColor(kWhiteColor());
    for (const double height : {20, 50}) { // above its line, and on it
        length.SetTextRect(TGRect(TGPoint(50, height), 20, 8));
        for (const TGSharedResource<TGPattern>& fill : {kWhitePat(), kNonePat()}) {
            length.SetFillPattern(fill);
            const QImage page = DrawnOnPage({0, 0, 100, 100}, 2, [&](TGStrokeworks* env) {
                env->SetFillColor(Platform::Color(0, 0, 1));
                env->FillRect({0, 0, 100, 100});
                DrawItem(env, &length);
            });
            // At zoom 2 the number is centred on (100, 2 * height), and this part lies within its
            // text rectangle of 80 × 32 pixels.
            const QImage number = page.copy(76, int(2 * height) - 12, 48, 24);
            // Scaling to one pixel averages the part. The blue ground has no red, so red measures
            // the share of white: above 20 the digits are there, below 128 no white patch fills
            // the space behind them.
            const int white =
                number.scaled(1, 1, Qt::IgnoreAspectRatio, Qt::SmoothTransformation).pixelColor(0, 0).red();
            EXPECT_GT(white, 20) << height;
            EXPECT_LT(white, 128) << height;
        }
    }
}

} // namespace
