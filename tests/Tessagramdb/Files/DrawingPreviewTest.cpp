/*
 * Checks the reduced PDF that DrawingPreview makes of a drawing, and the picture from
 * DrawingPicture. Each test fills an A0 drawing in memory, then draws the result back into a
 * QImage to look at single pixels, or adds up the image sizes found in the PDF's bytes. At the
 * default scale of Shown one pixel covers ten points, so pixel 212 shows place 2120. Thousands of
 * objects are added where a test needs a large drawing; its picture is kept between calls, so the
 * order of calls matters there.
 */
#include "Tessagramdb/Files/DrawingPreview.h"

#include "Platform/Graphics/GraphicsContext.h"
#include "Platform/Pdf/PdfPage.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/TGShadow.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGRedraw.h"
#include "Tessagramdb/Files/BuiltInTranslators.h"
#include "Tessagramdb/Object/PlacedContent.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Text/CreateTextObject.h"

#include <gtest/gtest.h>

#include <QRegularExpression>

#include <functional>

using T = TGObjectType;

namespace {

const TGPoint kA0(3370, 2384);

TGObject With(TGObject object, const TGSharedResource<TGColor>& fill)
{
    object.SetFillPattern(kBlackPat());
    object.SetFillColor(fill);
    return object;
}

// The offset {100, -100} puts the shadow to the right and below, as the pixels tested further down
// show. A box that ends at 2200 has a shadow that ends near 2300.
TGObject Shadowed(TGObject object)
{
    object = With(object, kRedColor());
    object.SetShadow(TGSharedResource<TGShadow>(TGShadow(1, {100, -100}, 10, kBlackColor())));
    return object;
}

TGObject Box(const TGRect& rect)
{
    TGObject box(T::rect);
    box.SetDataRect(rect);
    return box;
}

/// The number of pixels in all color images, without their masks, which have the same size.
double PixelsIn(const QByteArray& pdf)
{
    // The keys must stand in just this order; an image written otherwise would count as nothing,
    // so the first test also asks for a least number of pixels.
    const QRegularExpression size(
        R"(/Width (\d+)\s+/Height (\d+)\s+/BitsPerComponent 8\s+/ColorSpace /DeviceRGB)");
    double pixels = 0;
    for (const QRegularExpressionMatch& match : size.globalMatch(QString::fromLatin1(pdf)))
        pixels += match.captured(1).toDouble() * match.captured(2).toDouble();
    return pixels;
}

QImage Shown(const QByteArray& pdf, double pixelsPerPoint = 0.1)
{
    QImage image((QSizeF(kA0.h, kA0.v) * pixelsPerPoint).toSize(), QImage::Format_RGB32);
    image.fill(Qt::white);
    Platform::GraphicsContext context(&image);
    context.Concat(QTransform::fromScale(pixelsPerPoint, pixelsPerPoint));
    Platform::PdfPage::Read(pdf).at(0).Draw(context);
    return image;
}

} // namespace

TEST(DrawingPreview, HasOneBudgetOfPixelsHoweverManyShadowsThereAre)
{
    // At one pixel per point, ten squares of 2000 points would need 10 × 2000 × 2000 = 4e7 pixels,
    // far over the limit of 7e6, so the resolution has to fall as shadows are added.
    for (const auto& [count, side] : {std::pair(1, 2000.0), {10, 2000.0}, {150, 200.0}}) {
        TGDB db;
        db.SetDrawingSize(kA0);
        for (int i = 0; i < count; ++i) { // each is smaller, since equal shadows share an image
            const double start = 2200 - side + i * 0.5;
            db.CurrentList().Append(&db, Shadowed(Box({start, start, 2200, 2200})));
        }
        const QByteArray preview = DrawingPreview(&db);
        EXPECT_GT(PixelsIn(preview), 1e5);
        EXPECT_LT(PixelsIn(preview), 7e6) << count;
        const QImage shown = Shown(preview);
        // 2120 is inside even the smallest box, which starts at 2000 + 149 × 0.5 = 2074.5. 2250 is
        // past the boxes but in their shadow, and 2400 is past both.
        EXPECT_EQ(shown.pixelColor(212, 212), QColor(Qt::red));
        EXPECT_LT(shown.pixelColor(225, 225).red(), 30) << "the shadow";
        EXPECT_EQ(shown.pixelColor(240, 225), QColor(Qt::white));
    }
}

TEST(DrawingPreview, ShowsTextOfALargeDrawingThatNobodyCanReadAsPaleBlocks)
{
    TGDB db;
    db.SetDrawingSize(kA0);
    const auto write = [&db](double size, const TGPoint& place) {
        TGObject text;
        CreateTextObject(u"MMMMMMMM"_qs, size, true, false, 0, place, text);
        db.CurrentList().Append(&db, text);
        return text.Bounds();
    };
    const TGRect small = write(4, {1000, 500}), large = write(100, {1000, 1000});
    for (int i = 0; i < 5'000; ++i)
        db.CurrentList().Append(&db, Box({3000, 2000, 3100, 2100}));
    const QImage picture = Shown(DrawingPreview(&db), 0.6);
    const auto darkest = [&](const TGRect& rect) {
        const double scale = picture.width() / kA0.h;
        const QRect pixels =
            QRectF(rect.left * scale, rect.top * scale, rect.Width() * scale, rect.Height() * scale)
                .toAlignedRect();
        int value = 255;
        for (int y = pixels.top(); y <= pixels.bottom(); ++y)
            for (int x = pixels.left(); x <= pixels.right(); ++x)
                value = std::min(value, qGray(picture.pixel(x, y)));
        return value;
    };
    // At 0.6 pixels per point, text of size 4 is only about 2.4 pixels high. It must be paler than
    // 200 yet darker than 250, since an empty sheet would give 255.
    EXPECT_LT(darkest(large), 20);
    EXPECT_GT(darkest(small), 200);
    EXPECT_LT(darkest(small), 250);
}

TEST(DrawingPreview, OfALargeDrawingIsPaintedAnewWhereItHasChanged)
{
    TGDB db;
    db.SetDrawingSize(kA0);
    // Places in a grid of 100 by 100, 33 points apart across. The widths run from 10 to 39, so
    // some boxes overlap their neighbour and have to be repainted along with it.
    for (int i = 0; i < 10'000; ++i) {
        const TGPoint place(i % 100 * 33, i / 100 * 23);
        db.CurrentList().Append(&db, Box({place, place + TGPoint(10 + i % 30, 20)}));
    }
    TGObject mark(T::point);
    mark.SetDataPoint({1000, 1000});
    db.CurrentList().Append(&db, mark);
    db.CurrentList().Append(&db, Shadowed(Box({2000, 1500, 2300, 1600})));
    db.SetZoom(64); // so that thin pens and marks need little room
    // Leaves a picture behind for the first change to mend.
    DrawingPreview(&db);

    // Compares the preview mended after act with one painted from nothing once the kept picture is
    // forgotten. All pixels must match, so remains at the old place or a gap at the new one fail.
    // The second preview also leaves a complete picture for the next change.
    const auto change = [&](const char* what, const std::function<void()>& act) {
        db.UnselectAll();
        act();
        const QImage mended = Shown(DrawingPreview(&db), 0.6);
        db.ForgetPreviewPicture();
        EXPECT_EQ(mended, Shown(DrawingPreview(&db), 0.6)) << what;
    };
    const auto select = [&](unsigned long place) { db.CurrentList()[place].SetSelected(true); };
    change("moved", [&] {
        select(5'050);
        select(10'000);
        MoveSelection(&db, {333, 222});
    });
    change("undone", [&] { db.Undo(); });
    change("shadow moved", [&] {
        select(10'001);
        MoveSelection(&db, {-500, 10});
    });
    change("deleted", [&] {
        select(7'000);
        db.SetUndo();
        // Comes before the deletion, while the selected objects are still there to tell which area
        // needs painting.
        db.InvalSelection();
        db.DeleteUndoSelected();
    });
}

TEST(DrawingPreview, ShowsPagesOfALargeDrawingAsSoonAsTheyAreKnown)
{
    TGDB page;
    page.SetDrawingSize({300, 300});
    page.CurrentList().Append(&page, With(Box({0, 0, 300, 300}), kRedColor()));
    TGObject placed;
    ASSERT_TRUE(CreatePDF(WritePDF(&page), placed));
    placed.SetDestRect({1000, 1000, 1300, 1300});
    placed.SetCropRect(placed.DestRect());
    TGDB db;
    db.SetDrawingSize(kA0);
    for (int i = 0; i < 10'001; ++i)
        db.CurrentList().Append(&db, Box({3000, 2000, 3100, 2100}));
    db.CurrentList().Append(&db, placed);
    // Pixel 115 is in the middle of the placed page. It has no colour in the first preview, as the
    // page is not rendered yet; once DrawingPicture has rendered it, the next preview shows its
    // red.
    const auto shown = [&db] { return Shown(DrawingPreview(&db)).pixelColor(115, 115); };
    EXPECT_EQ(shown().saturation(), 0) << "saving does not wait";
    DrawingPicture(&db, 1);
    EXPECT_GT(shown().saturation(), 250);
}

TEST(DrawingPreview, ShrinksALargeImage)
{
    TGDB db;
    db.SetDrawingSize(kA0);
    QImage image(2000, 2000, QImage::Format_RGB32);
    image.fill(Qt::red);
    TGObject bitmap(T::bits);
    bitmap.SetImage(image);
    bitmap.SetDestRect({100, 100, 400, 400});
    bitmap.SetCropRect(bitmap.DestRect());
    db.CurrentList().Append(&db, bitmap);
    const QByteArray preview = DrawingPreview(&db);
    // The image covers 300 × 300 points, so one pixel per point makes 9e4 and stays below the
    // limit, while the original has 4e6.
    EXPECT_LT(PixelsIn(preview), 1e5);
    EXPECT_TRUE(preview.contains("/DCTDecode")) << "a photo without loss would be larger than its own file";
    EXPECT_EQ(Shown(preview).pixelColor(25, 25), QColor(254, 0, 0)) << "JPEG is not exact";
}

TEST(DrawingPicture, ShowsAllThatIsSeenOfAShapeThatComesFromFarAway)
{
    TGDB db;
    db.SetDrawingSize(kA0);
    TGObject wedge(T::poly);
    wedge.SetPolygonRef(TGPolygonRef(std::vector<TGPoint>{{3000, 1000}, {3000, 2000}, {-1e6, -1e5}}));
    db.CurrentList().Append(&db, Shadowed(wedge));
    const QImage picture = DrawingPicture(&db, 0.1);
    // Pixel 5 is about 55 points from the left edge. There the wedge reaches from about 703 to
    // 1700, so 1200 is inside, and 2000 is below both the wedge and its shadow, which ends near
    // 1790.
    EXPECT_EQ(picture.pixelColor(290, 190), QColor(Qt::red));
    EXPECT_EQ(picture.pixelColor(5, 120), QColor(Qt::red));
    EXPECT_EQ(picture.pixelColor(5, 200), QColor(Qt::white));
}
