/*
 * Checks the single attribute values: colors, patterns, dashes, pens and line ends. Streamed() and
 * Stored() send a value through a stream or a dictionary, and the tests compare hashes where the
 * comparison operator is too tolerant to notice a small loss. Older stream versions and old pixel
 * patterns are read as well. The remaining tests fix the numbers that drawing depends on, such as
 * scaled pen widths and the outlines of line ends.
 */
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Attributes/TGLineEndType.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/TGPenRecord.h"
#include "Tessagramdb/Attributes/Tables/SharedResourceTable.h"

#include "Kitextras/RGBColor.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Files/TGSimpleStream.h"
#include "Tessagramdb/Object/TGObject.h"

#include <gmock/gmock.h>

#include <QBuffer>

#include <cmath>
#include <cstdlib>

using testing::ElementsAre;

namespace {

QImage Tile(QColor color)
{
    QImage image(3, 2, QImage::Format_ARGB32);
    image.fill(color);
    return image;
}

/// Writes the value to a stream and reads it again. Checks that as much is read as was written.
template <typename T>
T Streamed(const T& value, qint64 version = 94)
{
    TGSimpleStream out(TGStreamBase::kNoHeader);
    // The version decides the layout of the data, so writer and reader must both be set to the
    // same one before the value passes through.
    out.SetStreamVersion(version);
    value.Put(out);
    // This known number follows the value directly. If Get() reads too few or too many bytes, the
    // number comes out wrong, even when the value itself looks right.
    out.PutUInt32(0x12345678);
    TGSimpleStream in(out.StreamData(), TGStreamBase::kNoHeader);
    in.SetStreamVersion(version);
    T result;
    result.Get(in);
    EXPECT_EQ(in.GetUInt32(), 0x12345678u);
    EXPECT_TRUE(in.Good());
    return result;
}

/// Converts the value to a dictionary, and back.
template <typename T>
T Stored(const T& value)
{
    // The conversion to QVariantMap writes the value, and the constructor from QVariant reads it.
    return T(QVariant(QVariantMap(value)));
}

} // namespace

TEST(AttributeValues, KeepTheirContentInStreamsAndDictionaries)
{
    const auto check = [](const auto& value) {
        EXPECT_EQ(Streamed(value).Hash(), value.Hash());
        // These values contain nothing that the older version can't hold. What gets lost there,
        // such as images, is tested separately.
        EXPECT_EQ(Streamed(value, 69).Hash(), value.Hash());
        EXPECT_EQ(Stored(value).Hash(), value.Hash());
    };
    check(TGColor(RGBColor{65535, 0, 32768}));
    check(TGPattern(TGGrayPattern()));
    check(TGDashedLine(1, 2.5, {31, 4, 2, 4}));
    check(TGPenRecord(0.25, EPenUnit::millimeters));
    check(TGLineEndType({12, 4}, TGArrowType::slash, 5));
}

TEST(Color, OnlyDictionariesKeepTheAlpha)
{
    const TGColor half(Platform::Color(1, 0, 0, 0.5));
    // Half-transparent red comes back from the stream as opaque red, while the dictionary returns
    // it unchanged.
    EXPECT_EQ(Streamed(half).Color(), Platform::Colors::Red);
    EXPECT_EQ(Stored(half).Color(), half.Color());
    EXPECT_EQ(TGColor(QVariant()).Color(), Platform::Colors::Black);
}

TEST(Color, TheDarkVariantFollowsTheColour)
{
    TGColor color(Platform::Colors::White);
    // Asking once before the change matters: a dark variant that was computed and kept for white
    // must not survive the change to black.
    const Platform::Color before = color.DarkModeColor();
    color.SetColor(Platform::Colors::Black);
    EXPECT_NE(color.DarkModeColor(), before);
}

TEST(Pattern, ImagesTravelInStreamsAndDictionaries)
{
    TGPattern pattern(TGGrayPattern());
    pattern.SetImage(Tile(Qt::red));
    pattern.SetPatternType(TGPattern::kImage);
    for (const TGPattern& copy : {Streamed(pattern), Stored(pattern)}) {
        EXPECT_EQ(copy.PatternType(), TGPattern::kImage);
        EXPECT_EQ(copy.GetImage().size(), QSize(3, 2));
        EXPECT_EQ(copy.GetImage().pixelColor(1, 1), QColor(Qt::red));
    }
    // Version 69 has no place for the image. The pattern falls back on its one-bit form, which is
    // still the gray it was created with.
    const TGPattern old = Streamed(pattern, 69);
    EXPECT_EQ(old.PatternType(), TGPattern::kOneBit);
    EXPECT_EQ(old.GetPattern(), TGGrayPattern());

    TGPattern other = pattern;
    other.SetImage(Tile(Qt::blue));
    // The operator treats both as equal although their images differ, and only the hash tells them
    // apart. Code that must notice a new image has to compare hashes.
    EXPECT_EQ(other, pattern);
    EXPECT_NE(other.Hash(), pattern.Hash());
}

TEST(Pattern, AnImageThatCannotBeReadIsNotLost)
{
    TGPattern pattern;
    pattern.SetImageData("noise");
    pattern.SetPatternType(TGPattern::kImage);
    // The data can't be converted to the requested format, so it is handed on as it is, whichever
    // format is asked for.
    EXPECT_EQ(Streamed(pattern).ImageData("tiff"), "noise");
    EXPECT_EQ(Stored(pattern).ImageData("png"), "noise");
}

TEST(Pattern, OnlyPhotosCanHaveManyPixels)
{
    // The image has 6 million pixels. In a single gray it shrinks to a tiny file, which is the
    // case that must be refused.
    QImage image(3000, 2000, QImage::Format_Grayscale8);
    // The image is captured by reference, so each call encodes what it contains at that moment.
    // The data is kept even where the image is refused.
    const auto pattern = [&image] {
        QBuffer file;
        EXPECT_TRUE(image.save(&file, "png"));
        TGPattern read;
        read.SetImageData(file.data());
        EXPECT_FALSE(read.ImageData("png").isEmpty());
        return read;
    };
    image.fill(Qt::gray);
    EXPECT_TRUE(pattern().GetImage().isNull()) << "a drawing of a few bytes would fill the memory";
    // Random bytes hardly compress. 100 rows of 3000 pixels add about 300,000 bytes to the file,
    // enough to make the same number of pixels plausible.
    for (int y = 0; y < 100; ++y)
        std::generate_n(image.scanLine(y), image.width(), [] { return uchar(std::rand()); });
    EXPECT_EQ(pattern().GetImage().size(), image.size());
}

// The pattern of an old drawing, with 2 × 1 pixels of 8 bits, white and red. Without colors, it is gray.
TEST(Pattern, PixelPatternsOfOldDrawingsBecomeImages)
{
    TGSimpleStream out(TGStreamBase::kNoHeader);
    out.PutSInt16(1);
    // The position after the pattern isn't known yet. A zero keeps its place, and the real
    // position is written over it below.
    const auto end = out.CurPos();
    out.PutSInt32(0);
    out.PutMarker(FourCharCode("PPAT"));
    out.PutSInt16(1);
    out.PutUInt32(1);
    out.PutUInt32(0);
    for (const int value : {0x8002, 0, 0, 1, 2, 0, 0})
        out.PutSInt16(qint16(value));
    for (int i = 0; i < 3; ++i)
        out.PutUInt32(0);
    for (const int value : {0, 8, 1, 8})
        out.PutSInt16(qint16(value));
    for (int i = 0; i < 3; ++i)
        out.PutUInt32(0);
    out.PutUInt32(24);
    out.PutUInt32(0);
    out.PutUInt32(1);
    for (const RGBColor& color : {RGBColor{0xFFFF, 0xFFFF, 0xFFFF}, RGBColor{0xFFFF, 0, 0}}) {
        out.PutSInt16(0);
        out.PutRGBColor(color);
    }
    // Each byte is an index into the two colors above: 0 is white and 1 is red. The length is
    // given because the text begins with a zero byte, where it would otherwise end.
    out.PutData(QByteArray("\0\1", 2));
    out.PutData("more");
    out.PutSInt16(0);
    out.PutData("map");
    PutPattern(TGGrayPattern(), out);
    out.PutUInt32(0); // only known to later versions
    const auto after = out.CurPos();
    // Now that the end is known, it goes into its reserved place. The writer must then return to
    // the end, or the next byte would overwrite the pattern.
    out.SeekPos(end);
    out.PutSInt32(qint32(after));
    out.SeekPos(after);
    // The reader arrives at this byte only if it uses the stored end position to pass over the
    // fields that it doesn't know.
    out.PutUInt8(42);

    TGSimpleStream in(out.StreamData(), TGStreamBase::kNoHeader);
    TGPattern pattern;
    pattern.Get(in);
    EXPECT_EQ(in.GetUInt8(), 42);
    EXPECT_EQ(pattern.PatternType(), TGPattern::kImage);
    // The one-bit pattern is kept beside the image, for versions that can't store images.
    EXPECT_EQ(pattern.GetPattern(), TGGrayPattern());
    ASSERT_EQ(pattern.GetImage().size(), QSize(2, 1));
    EXPECT_EQ(pattern.GetImage().pixelColor(1, 0), QColor(Qt::red));
}

TEST(Dash, LengthsAreReadAndSetByIndex)
{
    TGDashedLine dash;
    // The last index is set first, because it makes room for four lengths. Setting one beyond it,
    // as with index 4 below, changes nothing.
    dash.SetLastIndex(3);
    const double lengths[] = {31, 4, 2, 6};
    for (int i = 0; i < 4; ++i)
        dash.SetDash(i, lengths[i]);
    dash.SetDash(4, 7);
    EXPECT_THAT(dash.Dashes(), ElementsAre(31, 4, 2, 6));
    // An index without a length reads as 10.
    EXPECT_EQ(dash.Dash(5), 10);
    EXPECT_EQ(dash.Length(), 43);
    // The divisor 6 is the gap at index 3, and the long dash of 31 plays no part. Without lengths,
    // the threshold is infinite.
    EXPECT_EQ(dash.DashThreshold(), 1.875 / 6);
    EXPECT_EQ(TGDashedLine().DashThreshold(), INFINITY);

    TGDashedLine near = dash;
    // A difference of 0.05 is within the tolerance of the comparison, but it changes the hash.
    near.SetDash(0, 31.05);
    EXPECT_TRUE(near == dash);
    EXPECT_NE(near.Hash(), dash.Hash());
}

TEST(Dash, StreamsHoldFromOneTo22Lengths)
{
    const TGDashedLine empty = Streamed(TGDashedLine());
    // A stream can't hold an empty list, so one length of 0 takes its place. At the other end, 30
    // lengths are cut to 22.
    EXPECT_THAT(empty.Dashes(), ElementsAre(0));
    EXPECT_EQ(Streamed(TGDashedLine(0, 0, std::vector<double>(30, 1))).Dashes().size(), 22u);

    // In this old version each length takes one byte, so the 21 bytes of 5 become 21 lengths. The
    // stream is still good afterwards, so nothing was read beyond its end.
    TGSimpleStream old(QByteArray("\1\2\36", 3) + QByteArray(21, '\5'), TGStreamBase::kNoHeader);
    old.SetStreamVersion(10);
    TGDashedLine dash;
    dash.Get(old);
    EXPECT_EQ(dash.Dashes(), std::vector<double>(21, 5));
    EXPECT_TRUE(old.Good());
}

TEST(Dash, HasAFormAsText)
{
    const TGDashedLine dash(1, 0.5, {12.25, 4});
    EXPECT_EQ(dash.Flatten(), "Dash 0.5 1 1 12.25 4 ");
    TGDashedLine read;
    read.Unflatten(dash.Flatten());
    EXPECT_EQ(read.Hash(), dash.Hash());
}

TEST(Pen, ShowsItsWeightInItsUnit)
{
    EXPECT_EQ(TGPenRecord(0.5).PenString(), "0.5 pt");
    // Sizes are in points whatever the unit, which only governs the display: 1 × 25.4 / 72 is
    // 0.3528 mm, and 72 points are 1 inch.
    EXPECT_EQ(TGPenRecord(1, EPenUnit::millimeters).PenString(), "0.3528 mm");
    EXPECT_EQ(TGPenRecord(72, EPenUnit::inches).PenString(), "1 in");
    EXPECT_NE(TGPenRecord(1), TGPenRecord(1, EPenUnit::millimeters));
}

TEST(Pen, StrokesAsThinAsTheDeviceCanShow)
{
    // With wysiwyg, a pen is at least minimum / zoom wide: 0.25 at zoom 2 becomes 1 / 2 = 0.5.
    // Without it, the zoom is taken out of the pen, so 2 at zoom 4 becomes 0.5, but at zoom 0.5 it
    // stays 2 and doesn't grow to 4.
    struct
    {
        double size, minimum, zoom;
        bool wysiwyg;
        double width;
    } const rows[] = {
        {0.25, 1, 2, true, 0.5}, {2, 1, 4, false, 0.5}, {2, 1, 4, true, 2},
        {2, 1, 0.5, false, 2},   {2, 1, 0.5, true, 2},
    };
    for (const auto& row : rows)
        EXPECT_EQ(GetScaledPenSize(row.size, row.minimum, row.zoom, row.wysiwyg), row.width);
}

TEST(Pen, WeightsFollowTheirObjectIntoAnotherRectangle)
{
    // The smaller of both ratios counts: 1.5 in width and 3 in height give 1.5. A side of length 0
    // is passed over, the direction doesn't matter, and a point keeps its weight. The result is
    // rounded, so 1 / 3 becomes exactly 0.333.
    struct
    {
        const char* name;
        TGRect from, to;
        double weight;
    } const rows[] = {
        {"grown", {0, 0, 100, 100}, {0, 0, 150, 300}, 1.5},
        {"vertical line", {5, 0, 5, 100}, {5, 0, 5, 200}, 2},
        {"mirrored", {0, 0, 100, 100}, {100, 0, 0, 100}, 1},
        {"point", {5, 5, 5, 5}, {7, 7, 7, 7}, 1},
        {"three decimals", {0, 0, 3, 3}, {0, 0, 1, 1}, 0.333},
    };
    for (const auto& row : rows) {
        TGObject object;
        object.SetLineWidth(1);
        ScalePenSize(object, row.from, row.to);
        EXPECT_EQ(object.PenSize(), row.weight) << row.name;
    }
}

TEST(Pen, TablesGrowOnlyByNewWeights)
{
    const auto table = std::make_shared<SharedResourceTable<TGPenRecord>>();
    unsigned long index = 0;
    AddPenSize(0.5, index, table);
    AddPenSize(1, index, table);
    EXPECT_EQ(index, 1u);
    // 0.5005 is close enough to 0.5 to count as the same weight. The index then points to the
    // existing entry and the table doesn't grow.
    AddPenSize(0.5005, index, table);
    EXPECT_EQ(index, 0u);
    EXPECT_EQ(table->size(), 2u);
    EXPECT_FALSE(PenSizeExists(3, index, table));
    // For a weight that isn't found, the index is the size of the table, where a new entry would
    // go.
    EXPECT_EQ(index, 2u);
}

TEST(LineEnd, HasTheOutlineOfItsKind)
{
    const TGPoint at(12, 4);
    TGLineEndType end(at, TGArrowType::arrow, 0);
    // An open arrow has three points, from one wing over the tip at the origin to the other wing.
    // Only a filled one is closed, and only that has an anchor point for the fill.
    EXPECT_EQ(end.GetPath().elementCount(), 3);
    EXPECT_TRUE(end.FillAnchorPt().Null());
    const quint64 open = end.Hash();
    end.SetFilled(true);
    EXPECT_NE(end.Hash(), open);
    EXPECT_EQ(end.GetPath().toFillPolygon(), QPolygonF({{12, 4}, {0, 0}, {12, -4}, {12, 4}}));
    EXPECT_EQ(end.FillAnchorPt(), TGPoint(12, 0));
    EXPECT_EQ(end.Length(), 12);

    end = TGLineEndType({10, 3}, TGArrowType::arrow, 5);
    // With 5 as the third value, the anchor lies at 9.25 instead of 10, while the outline still
    // covers the full 10 × 6.
    EXPECT_TRUE(EqualTPt(end.FillAnchorPt(), TGPoint(9.25, 0), 1e-9));
    EXPECT_EQ(end.GetPath().boundingRect(), QRectF(0, -3, 10, 6));

    // The point 3, 4 lies on the circle, so its radius is √(9 + 16) = 5.
    end = TGLineEndType({3, 4}, TGArrowType::ball, 1);
    EXPECT_EQ(end.GetPath().boundingRect(), QRectF(-5, -5, 10, 10));
    EXPECT_EQ(end.Length(), 5);

    // The slash runs through the origin from one corner to the opposite one. It therefore takes
    // nothing from the line, and its length is 0.
    end.SetEndType(TGArrowType::slash);
    EXPECT_EQ(QPointF(end.GetPath().elementAt(0)), QPointF(-3, 4));
    EXPECT_EQ(QPointF(end.GetPath().elementAt(1)), QPointF(3, -4));
    EXPECT_EQ(end.Length(), 0);
}
