/*
 * Checks that points bent by DistortMapper come back to within a millionth, and that a bent bitmap
 * is transparent where the quad leaves its box. The corners run from the upper left over the upper
 * right and lower right to the lower left.
 */
#include "TessagramPro/Tools/TransformPoints/DistortMapper.h"

#include "Tessagramdb/Object/TGObject.h"

#include <gtest/gtest.h>

#include <QImage>

namespace {

const TGRect kBox(200, 100, 240, 200);

TEST(DistortMapper, GoesThereAndBack)
{
    const DistortMapper::Corners quads[] = {
        DistortMapper(kBox).quad,
        {{{210, 100}, {250, 100}, {240, 200}, {200, 200}}}, // sheared
        {{{215, 100}, {225, 100}, {240, 200}, {200, 200}}}, // two sides parallel
        {{{200, 130}, {240, 100}, {240, 200}, {200, 170}}}, // the other two
        {{{170, 110}, {300, 60}, {250, 230}, {190, 180}}},
        {{{300, 60}, {170, 110}, {190, 180}, {250, 230}}}, // flipped
    };
    DistortMapper mapper(kBox);
    for (const DistortMapper::Corners& quad : quads) {
        mapper.quad = quad;
        for (const TGPoint point : {TGPoint(200, 100), {240, 200}, {240, 130}, {207, 181}, {233, 109}}) {
            TGPoint travelled = point;
            mapper.DistortPt(travelled);
            mapper.UnDistortPt(travelled);
            EXPECT_LT(LineLength(travelled, point), 1e-6);
        }
    }
}

TEST(DistortMapper, PixelsOutsideTheFrameAreClear)
{
    QImage black(40, 100, QImage::Format_RGB32);
    black.fill(Qt::black);
    TGObject bitmap(TGObjectType::bits);
    bitmap.SetImage(black);
    bitmap.SetDestRect(kBox);
    bitmap.SetCropRect(kBox);

    DistortMapper mapper(kBox);
    // The left edge now runs from (230, 100) to (200, 200). In row 10 it is at 227, so column 10,
    // at 210, is outside and column 35, at 235, inside.
    mapper.quad[0].h += 30;
    const QImage bent = mapper.MapBitsObj(bitmap).Image();
    EXPECT_EQ(qAlpha(bent.pixel(10, 10)), 0);
    EXPECT_EQ(bent.pixel(35, 10), qRgb(0, 0, 0));
    EXPECT_EQ(bent.pixel(10, 90), qRgb(0, 0, 0));
}

} // namespace
