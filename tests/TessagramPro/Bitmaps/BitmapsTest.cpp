/*
 * Tests cutting bitmaps by a line or a polygon and mapping them through a transformation. The test
 * bitmap has a different color in each pixel, and Seen looks up which pixel an object shows at a
 * point of the drawing, taking its rotation, crop and transparency into account. Differences uses
 * this to check that two parts together show what the whole did, with no gap and no overlap. The
 * results are thus judged by what would be seen, however a part is stored.
 */
#include "TessagramPro/Bitmaps/BitmapUtilities.h"
#include "TessagramPro/Bitmaps/FernBitmapMapper.h"
#include "TessagramPro/Bitmaps/LineBitsCut.h"
#include "TessagramPro/Bitmaps/ObjectBitsCut.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGPattern.h"

#include <gtest/gtest.h>

#include <optional>

namespace {

/// The color of each pixel contains its position. The pixels are twice as wide as high.
TGObject Bitmap(const TGRect& crop = {100, 100, 220, 140}, double angle = 0)
{
    // The 60 by 40 pixels fill a rectangle of 120 by 40. The point (150, 115) therefore lies in
    // pixel (25, 15), whose red is 25 and green 15.
    QImage image(60, 40, QImage::Format_RGB32);
    for (int y = 0; y < image.height(); ++y)
        for (int x = 0; x < image.width(); ++x)
            image.setPixel(x, y, qRgb(x, y, 7));
    TGObject bitmap(TGObjectType::bits);
    bitmap.SetImage(image);
    bitmap.SetDestRect({100, 100, 220, 140});
    bitmap.SetCropRect(crop);
    bitmap.SetRotationAngle(angle);
    return bitmap;
}

// The edges run through the middle of pixels: 111.7 is 5.85 pixels from the left side of the
// image. A part that rounded its crop to whole pixels would show too much or too little.
constexpr TGRect kOddCrop{111.7, 103.8, 200.3, 134.2};

std::optional<QRgb> Seen(const TGObject& bitmap, TGPoint point)
{
    // Turns the point back into the upright frame of the bitmap, about the middle of the crop and
    // not of the whole image. The crop and the pixel can then be found as if there were no
    // rotation.
    RotatePtAboutFWRadians(point, bitmap.RotationAngle(), bitmap.CropRect().MidPt());
    if (!bitmap.CropRect().Contains(point))
        return {};
    const QImage image = bitmap.Image();
    const TGPoint place =
        (point - bitmap.DestRect().TopLeft()) / bitmap.DestRect().Size() * TGPoint(QSizeF(image.size()));
    const QRgb color = image.pixel(int(place.h), int(place.v));
    // A transparent pixel counts as nothing seen, just like a point outside the crop.
    return qAlpha(color) ? std::optional(color) : std::nullopt;
}

/// Counts the points where the two parts together don't show exactly once what the whole showed.
int Differences(const TGObject& whole, const TGObject& first, const TGObject& second)
{
    int count = 0;
    // The uneven steps make the samples fall at changing places within the pixels. The range is
    // larger than the bitmap, so a part that shows something outside the whole is counted too.
    for (double v = 50.013; v < 190; v += 1.37) {
        for (double h = 80.017; h < 240; h += 1.13) {
            const auto a = Seen(first, {h, v}), b = Seen(second, {h, v});
            count += (a && b) || (a ? a : b) != Seen(whole, {h, v});
        }
    }
    return count;
}

// Scales h and adds a share of v, which stays as it is. UnMapPoint is the exact inverse and needs
// an h other than 0. With (2, 0.5) the point (150, 115) goes to 300 + 57.5 = 357.5 and back to
// 150.
struct Shear : FernBitmapMapper
{
    explicit Shear(double h, double perV) : h(h), perV(perV) {}
    void MapPoint(TGPoint& p) override { p.h = p.h * h + p.v * perV; }
    void UnMapPoint(TGPoint& p) override { p.h = (p.h - p.v * perV) / h; }
    double h, perV;
};

TEST(Bitmaps, ALineCutLeavesEveryPixelWhereItWasSeen)
{
    const struct
    {
        // The part got with true depends on the kind of cut. For the straight ones it is the left
        // or upper part, for the slanted ones the right part, or the lower one for the flat line
        // from (90, 110).
        TGPoint a, b, inFirst;
        bool straight;
    } cuts[] = {
        {{151, 50}, {151, 190}, {120, 120}, true},   {{80, 120.4}, {240, 120.4}, {150, 106}, true},
        {{140, 90}, {160, 150}, {190, 120}, false},  {{90, 110}, {230, 125}, {150, 132}, false},
        {{160, 90}, {230, 135}, {198, 106}, false},  {{160, 90}, {90, 135}, {190, 130}, false},
        {{160, 150}, {230, 105}, {198, 132}, false}, {{160, 150}, {90, 105}, {190, 110}, false},
    };
    for (const TGObject& bitmap : {Bitmap(), Bitmap(kOddCrop), Bitmap(kOddCrop, 0.6)}) {
        // Copied, because the points are turned below to suit each bitmap. They turn with it, so a
        // straight cut stays straight in the bitmap's own frame.
        for (auto cut : cuts) {
            SCOPED_TRACE(testing::Message() << cut.a.h << ", " << cut.a.v << " to " << cut.b.h);
            for (TGPoint* point : {&cut.a, &cut.b, &cut.inFirst})
                RotatePtAboutFWRadians(*point, -bitmap.RotationAngle(), bitmap.CropRect().MidPt());
            LineBitsCut cutter(bitmap);
            TGPoint p, q;
            // Must come before StraightCut and TrimBitsObj, which work with the line that the
            // cutter got here.
            ASSERT_TRUE(cutter.GotCutsOnRect(cut.a, cut.b, p, q));
            EXPECT_EQ(cutter.StraightCut(), cut.straight);
            const TGObject first = cutter.TrimBitsObj(true);
            EXPECT_TRUE(Seen(first, cut.inFirst));
            EXPECT_EQ(Differences(bitmap, first, cutter.TrimBitsObj(false)), 0);
        }
    }
}

TEST(Bitmaps, AFillStaysUnderTheHalfThatHadIt)
{
    TGObject bitmap = Bitmap();
    // The test bitmap has no alpha channel, so it is converted first; otherwise the pixels could
    // not become transparent and let the fill through.
    QImage image = bitmap.Image().convertToFormat(QImage::Format_ARGB32);
    image.fill(Qt::transparent);
    image.setPixelColor(0, 0, Qt::blue);
    bitmap.SetImage(image);
    bitmap.SetFillPattern(kBlackPat());
    bitmap.SetFillColor(TGSharedResource<TGColor>(TGColor(Platform::Color(1, 0, 0))));
    LineBitsCut cutter(bitmap);
    TGPoint p, q;
    ASSERT_TRUE(cutter.GotCutsOnRect({140, 90}, {160, 150}, p, q));
    const TGObject right = cutter.TrimBitsObj(true), left = cutter.TrimBitsObj(false);
    const TGPoint corner(100.5, 100.5), inLeft(120, 120), inRight(190, 120);
    EXPECT_EQ(Seen(left, corner), qRgb(0, 0, 255));
    // Seen reads only the pixels of the image, so red here means that the fill has been painted
    // into them. Each half then needs no fill of its own.
    EXPECT_EQ(Seen(left, inLeft), qRgb(255, 0, 0));
    EXPECT_EQ(Seen(right, inRight), qRgb(255, 0, 0));
    EXPECT_FALSE(Seen(left, inRight));
    EXPECT_FALSE(Seen(right, inLeft));
    for (const TGObject& half : {left, right})
        EXPECT_FALSE(half.FillPattern()) << "it would cover the other one";
}

TEST(Bitmaps, ALineMustPassThrough)
{
    TGPoint p, q;
    LineBitsCut cutter(Bitmap());
    // The first line ends inside the bitmap, the second only touches the corner at (100, 100), and
    // the third runs along the top edge.
    EXPECT_FALSE(cutter.GotCutsOnRect({150, 50}, {150, 120}, p, q));
    EXPECT_FALSE(cutter.GotCutsOnRect({90, 110}, {110, 90}, p, q));
    EXPECT_FALSE(cutter.GotCutsOnRect({90, 100}, {230, 100}, p, q));
    // Falls 40 over a width of 240, so it is at 100 when h is 220, exactly the upper right corner,
    // and leaves through the left side at 120. The cutter must still work after three refusals.
    ASSERT_TRUE(cutter.GotCutsOnRect({280, 90}, {40, 130}, p, q)) << "through a corner";
    EXPECT_EQ(Differences(Bitmap(), cutter.TrimBitsObj(true), cutter.TrimBitsObj(false)), 0);
}

TEST(Bitmaps, APolygonPartsInsideFromOutside)
{
    const TGPolygonRef knife(std::vector<TGPoint>{{130, 80}, {185, 125}, {140, 128}});
    for (const TGObject& bitmap : {Bitmap(), Bitmap(kOddCrop, -1)}) {
        const ObjectBitsCut cutter(bitmap);
        const TGObject inside = cutter.TrimBitsObj(knife, true), outside = cutter.TrimBitsObj(knife, false);
        EXPECT_TRUE(Seen(inside, {155, 118}));
        // The knife is 55 wide, so the crop of the inner part has to shrink towards it. The outer
        // part reaches all sides and keeps its crop.
        EXPECT_LT(inside.CropRect().Width(), 70);
        EXPECT_EQ(outside.CropRect(), bitmap.CropRect());
        EXPECT_EQ(Differences(bitmap, inside, outside), 0);
    }
    EXPECT_TRUE(ObjectBitsCut(Bitmap()).TrimBitsObj(TGPolygonRef(TGRect(0, 0, 9, 9)), true).EmptyObject());
    EXPECT_EQ(TrimBitsObj(Bitmap(), TGPolygonRef(TGRect(0, 0, 160, 200)), false).CropRect(),
              TGRect(160, 100, 220, 140));
}

TEST(Bitmaps, MirroredTwiceTheVisiblePixelsAreTheSame)
{
    const TGObject bitmap = Bitmap({110, 105, 200, 130});
    Shear mirror(-1, 0);
    const TGObject once = mirror.MapBitsObj(bitmap), twice = mirror.MapBitsObj(once);
    // The crop starts 10 to the right and 5 down, which is 5 pixels each way, and 90 by 25 is 45
    // by 25 pixels. Images of different formats never compare equal, hence the conversion.
    const QImage visible = bitmap.Image().copy(5, 5, 45, 25).convertToFormat(QImage::Format_ARGB32);
    EXPECT_EQ(once.DestRect(), TGRect(-200, 105, -110, 130));
    EXPECT_EQ(once.Image(), visible.mirrored(true, false));
    EXPECT_EQ(twice.Image(), visible);
}

TEST(Bitmaps, MappedPixelsFollowTheirPoints)
{
    Shear shear(2, 0.5);
    for (const double angle : {0.0, 0.7}) {
        const TGObject bitmap = Bitmap(kOddCrop, angle), mapped = shear.MapBitsObj(bitmap);
        // A sheared or turned bitmap does not fill its upright image, so at least one of the upper
        // corners must be transparent.
        EXPECT_EQ(qAlpha(mapped.Image().pixel(mapped.Image().width() - 1, 0)) *
                      qAlpha(mapped.Image().pixel(0, 0)),
                  0);
        for (TGPoint point : {TGPoint(150, 115), TGPoint(170, 125)}) {
            const QRgb before = Seen(bitmap, point).value();
            shear.MapPoint(point);
            const QRgb after = Seen(mapped, point).value();
            // Resampling may take the neighbouring pixel, which differs by 1 in its color.
            EXPECT_NEAR(qRed(after), qRed(before), 1);
            EXPECT_NEAR(qGreen(after), qGreen(before), 1);
        }
    }
}

TEST(Bitmaps, WhatWouldBeTooLargeIsNotMapped)
{
    const TGObject bitmap = Bitmap();
    // NaN is there because every comparison with it is false, so a plain test for too large a size
    // would let it pass. The same UUID shows that the object itself came back.
    for (const double factor : {1e3, 1e300, double(NAN)})
        EXPECT_EQ(Shear(factor, 0).MapBitsObj(bitmap).UUID(), bitmap.UUID());
}

} // namespace
