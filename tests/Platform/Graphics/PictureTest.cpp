/*
 * Checks how Picture reads, reduces, keeps and releases its pixels, and what it refuses to show.
 * The helpers make files filled with dark cyan, so that one pixel in the middle tells whether a
 * certain picture or style was drawn. Copies of a Picture share what was packed, and pixels that
 * were read can be driven out by later pictures, so the order of calls within a test matters.
 * Size() can answer before any pixels are read, but turns empty once reading has failed.
 */
#include "Platform/Graphics/Picture.h"

#include "Platform/Graphics/PicturesInView.h"
#include "Platform/Text/TextAttributes.h"

#include <gtest/gtest.h>

#include <QBuffer>
#include <QFile>
#include <QImageReader>
#include <QPainter>
#include <QStringEncoder>
#include <QTemporaryDir>
#include <QtEndian>

#include <vector>

using Platform::Picture;

namespace {

QByteArray File(const QSize& size, const char* format)
{
    QImage image(size, QImage::Format_RGB32);
    image.fill(Qt::darkCyan);
    QBuffer file;
    EXPECT_TRUE(image.save(&file, format));
    return file.data();
}

QByteArray Svg(const QByteArray& content)
{
    return "<svg xmlns='http://www.w3.org/2000/svg' xmlns:xlink='http://www.w3.org/1999/xlink' width='9' "
           "height='9'>" +
           content + "</svg>";
}

// The address goes into the attribute unescaped, so that callers can pass character and entity
// references. It must not contain a single quote.
QByteArray ImageAt(const QByteArray& address)
{
    return Svg("<image width='9' height='9' xlink:href='" + address + "'/>");
}

QByteArray Embedded(const QByteArray& picture)
{
    return ImageAt("data:image/any;base64," + picture.toBase64());
}

/// Opens a huge picture that can't be read. Cached pictures are released to make room before reading fails.
void DriveOutWhatWasRead()
{
    QByteArray file = File({1, 1}, "bmp");
    // Only the header grows; the pixel data remains that of one pixel. The size can therefore be
    // told, but the read fails.
    for (const int place : {18, 22}) // width and height
        qToLittleEndian(12'000, file.data() + place);
    const Picture huge(file);
    // This must come before Image(), as a failed read takes the size away.
    EXPECT_EQ(huge.Size(), QSize(12'000, 12'000));
    EXPECT_TRUE(huge.Image().isNull());
}

} // namespace

TEST(Picture, IsReadAsFinelyAsItIsShown)
{
    const QSize whole(803, 601);
    const Picture photo(File(whole, "jpg")), drawing(File(whole, "png"));
    for (const Picture& picture : {photo, drawing}) {
        EXPECT_EQ(picture.Size(), whole);
        // Asking for the size must not have read pixels at any scale.
        EXPECT_FALSE(picture.HasRead(0));
    }
    // A JPEG is read at the smallest halving that is still fine enough, with sides rounded up. For
    // 0.1 that is 1/8: 803 / 8 = 100.4 gives 101, and 601 / 8 = 75.1 gives 76. For 0.2 it is 1/4,
    // which is why HasRead(0.25) holds below and HasRead(0.26) doesn't.
    EXPECT_EQ(photo.Reduced(0.1).size(), QSize(101, 76));
    EXPECT_EQ(photo.Reduced(0.2).size(), QSize(201, 151));
    EXPECT_EQ(photo.Reduced(0.1).size(), QSize(101, 76)) << "it would be grainy otherwise";
    EXPECT_TRUE(photo.HasRead(0.25));
    EXPECT_FALSE(photo.HasRead(0.26));
    EXPECT_EQ(drawing.Reduced(0.1).size(), QSize(101, 76));
    EXPECT_EQ(drawing.Reduced(0).size(), whole) << "reducing it would only take time";
    for (const Picture& picture : {photo, drawing}) {
        EXPECT_EQ(picture.Scaled({40, 30}).size(), QSize(40, 30));
        EXPECT_EQ(picture.Image().size(), whole);
        EXPECT_EQ(picture.Size(), whole);
    }
}

TEST(Picture, OfManyPixelsIsSmoothedWithoutSeams)
{
    QImage plan(1500, 2001, QImage::Format_RGB888);
    plan.fill(Qt::white);
    QPainter painter(&plan);
    painter.setPen(QPen(Qt::black, 10));
    // The lines slant, so their edges fall on different rows across the width, and a shift between
    // neighboring rows shows up as a difference in gray.
    for (int y = 0; y < plan.height(); y += 50)
        painter.drawLine(0, y, plan.width(), y + 30);
    painter.end();
    const QSize size(150, 201);
    const QImage whole = plan.scaled(size, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
    const QImage scaled = Picture(plan).Scaled(size);
    EXPECT_EQ(scaled.format(), whole.format());
    int furthest = 0;
    for (int y = 0; y < size.height(); ++y)
        for (int x = 0; x < size.width(); ++x)
            furthest = std::max(furthest, std::abs(qGray(scaled.pixel(x, y)) - qGray(whole.pixel(x, y))));
    // The result needn't equal Qt's smooth scaling of the whole picture, but no pixel may be 20 or
    // more of 255 grays away from it.
    EXPECT_LT(furthest, 20);
}

TEST(Picture, IsReducedWithoutLosingThinLines)
{
    // Both sides are odd, so halving rounds them up to 34 and 18, and the last column and row have
    // no partner to be averaged with.
    QImage plan(67, 35, QImage::Format_RGB32);
    plan.fill(Qt::white);
    for (int y = 0; y < plan.height(); ++y)
        for (const int x : {5, 30, 66}) // one in the last column, which has no neighbor
            plan.setPixel(x, y, 0);
    // The one-bit formats are the hard case: they hold only two colors, yet their halves must
    // contain gray.
    for (const QImage::Format format :
         {QImage::Format_Mono, QImage::Format_MonoLSB, QImage::Format_Indexed8, QImage::Format_Grayscale8,
          QImage::Format_RGB32, QImage::Format_ARGB32}) {
        const QImage half = Picture(plan.convertToFormat(format)).Reduced(0.5);
        // The test has to stop here on a wrong size, since the loop below would read pixels
        // outside the image.
        ASSERT_EQ(half.size(), QSize(34, 18)) << format;
        // Column 5 is averaged with the white column 4 into column 2, and 30 with 31 into 15: (0 +
        // 255) / 2 gives 128. Column 66 stands alone, so column 33 stays black. Row 17 comes from
        // the single row 34.
        for (int x = 0; x < half.width(); ++x)
            for (const int y : {0, 17})
                EXPECT_NEAR(qGray(half.pixel(x, y)),
                            x == 33             ? 0
                            : x == 2 || x == 15 ? 128
                                                : 255,
                            1)
                    << format << " " << x;
    }
}

TEST(Picture, StaysReadAsLongAsThereIsRoomOrAWindowShowsIt)
{
    std::vector<Picture> pictures;
    for (int number = 0; number < 6; ++number) // 100 megabytes each, uncompressed
        pictures.emplace_back(
            Picture("<svg xmlns='http://www.w3.org/2000/svg' width='5000' height='5000'><circle r='" +
                    QByteArray::number(number) + "'/></svg>"));
    {
        // While this view lives, all five pictures are read, and they must still be there after it
        // has gone.
        const Platform::PicturesInView view(1);
        for (std::size_t number = 0; number < 5; ++number)
            EXPECT_FALSE(pictures[number].Image().isNull());
    }
    // HasRead counts as use, so the order matters: 1 becomes the picture used longest ago and 0
    // the latest, although 0 was read first.
    for (const std::size_t number : {1, 2, 3, 4, 0})
        EXPECT_TRUE(pictures[number].HasRead(1)) << number;
    for (const std::size_t next : {2, 3})
        const Platform::PicturesInView view(next);
    // Reading the sixth picture needs room, which comes from picture 1. Its size stays known
    // without the pixels.
    EXPECT_FALSE(pictures[5].Image().isNull());
    EXPECT_TRUE(pictures[0].HasRead(1)) << "it was asked for last";
    EXPECT_FALSE(pictures[1].HasRead(1));
    EXPECT_EQ(pictures[1].Size(), QSize(5000, 5000));
}

TEST(Picture, ThatIsTooLargeForTheMemoryIsAsLargeEachTimeItIsRead)
{
    const int limit = QImageReader::allocationLimit();
    // The limit is in megabytes and holds for the whole process, so it is put back at the end. At
    // four bytes a pixel, 1000 x 800 takes 3.2 million bytes and doesn't fit, while half of each
    // side takes 800,000 and does.
    QImageReader::setAllocationLimit(1);
    const Picture photo(File({1000, 800}, "jpg"));
    for (const int time : {1, 2}) {
        // The second round must start from the full size again; halving what the first one gave
        // would end at 250 x 200.
        EXPECT_EQ(photo.Image().size(), QSize(500, 400)) << time;
        DriveOutWhatWasRead();
        EXPECT_FALSE(photo.HasRead(1));
    }
    QImageReader::setAllocationLimit(limit);
}

TEST(Picture, IsPackedOnceForAllItsCopies)
{
    int times = 0;
    // The result is the number of the call, so a second packing would show as "2".
    const auto pack = [&times](const QImage&) { return QByteArray::number(++times); };
    const Picture made(QImage(2, 2, QImage::Format_RGB32)), copy = made;
    for (const Picture& picture : {made, copy, made})
        EXPECT_EQ(picture.Packed(pack), "1");
    const QByteArray file = File({2, 2}, "png");
    // A picture made from a file gives back that file, and an empty one gives nothing, both
    // without calling pack.
    EXPECT_EQ(Picture(file).Packed(pack), file);
    EXPECT_EQ(Picture().Packed(pack), QByteArray());
}

TEST(Picture, HasNoSizeOnceItIsFoundDamagedButKeepsItsFile)
{
    for (const QByteArray& file : {File({300, 200}, "png").chopped(60), File({300, 200}, "jpg").first(300),
                                   QByteArray("\xff\xd8\xff")}) {
        const Picture picture(file);
        // Reading comes first because the damage may lie behind an intact header, which alone
        // would still tell a size.
        EXPECT_TRUE(picture.Image().isNull());
        EXPECT_TRUE(picture.Size().isEmpty());
        EXPECT_EQ(picture.File(), file);
    }
}

TEST(Picture, ShowsNothingOfOtherFiles)
{
    // The folder is deleted with this object, so it must outlive the loop below. Without the
    // files, nothing could be shown and the test would prove nothing.
    const QTemporaryDir folder;
    const auto write = [&folder](const QString& name, const QByteArray& content) {
        QFile file(folder.filePath(name));
        EXPECT_TRUE(file.open(QFile::WriteOnly) && file.write(content) == content.size());
        return file.fileName().toHtmlEscaped().toUtf8();
    };
    const QByteArray picture = write("other.png", File({9, 9}, "png"));
    const QByteArray style =
        "<?xml-stylesheet type=\"text/css\" href=\"" + write("other.css", "rect { fill: #008080 }") + "\"?>";
    const QByteArray black = "<rect width='9' height='9'/>";
    // The same picture is named in several ways: plainly, with a space, a line break and escaped
    // slashes, through an entity, through a default attribute, inside an embedded drawing and in
    // UTF-16. The style sheet, before or inside the drawing, would turn the black square dark
    // cyan.
    const QByteArray files[] = {
        ImageAt(picture),
        ImageAt(" \n" + QByteArray(picture).replace("/", "&#47;")),
        "<!DOCTYPE svg [<!ENTITY other '" + picture + "'>]>" + ImageAt("&other;"),
        "<!DOCTYPE svg [<!ATTLIST image xlink:href CDATA '" + picture + "'>]>" +
            Svg("<image width='9' height='9'/>"),
        style + Svg(black),
        Svg(style + black),
        Embedded(ImageAt(picture)),
        QStringEncoder(QStringEncoder::Utf16, QStringEncoder::Flag::WriteBom)(QString(ImageAt(picture))),
    };
    for (const QByteArray& file : files)
        for (const QImage& image : {Picture(file).Image(), Platform::TextPicture::FromData(file).Image()}) {
            // The drawing itself must still come out at its own size; only the outside content is
            // left out.
            EXPECT_EQ(image.size(), QSize(9, 9)) << file.data();
            EXPECT_NE(image.pixelColor(4, 4), QColor(Qt::darkCyan)) << file.data();
        }
}

TEST(Picture, ShowsWhatItContains)
{
    QByteArray file = File({9, 9}, "png");
    // Each round wraps the file in one more drawing. At depth 3 the PNG lies within four of them
    // and is shown; the fifth is too many.
    for (int depth = 0; depth <= 4; ++depth) {
        file = Embedded(file);
        EXPECT_EQ(Picture(file).Image().pixelColor(4, 4) == QColor(Qt::darkCyan), depth <= 3) << depth;
    }
    const QByteArray shared = Svg("<defs><rect id='a' width='9' height='9' fill='#008080'/></defs>"
                                  "<use xlink:href='#a'/>");
    // A reference within the same file is followed, even with a stray tag after the end of the
    // drawing.
    EXPECT_EQ(Picture(shared + "<svg>").Image().pixelColor(4, 4), QColor(Qt::darkCyan));
}

TEST(Picture, ThatShowsItsPartsTooOftenIsNotRead)
{
    QByteArray parts = "<rect id='part0' width='9' height='9'/>";
    // Each part shows the one before it 1000 times, so part 3 stands for 1000 x 1000 x 1000
    // squares, though the file has only 3000 references. Size() alone must already turn it down.
    for (int part = 1; part < 4; ++part)
        parts += "<g id='part" + QByteArray::number(part) + "'>" +
                 ("<use xlink:href='#part" + QByteArray::number(part - 1) + "'/>").repeated(1000) + "</g>";
    EXPECT_TRUE(
        Picture("<svg xmlns:xlink='http://www.w3.org/1999/xlink'>" + parts + "</svg>").Size().isEmpty());
}
