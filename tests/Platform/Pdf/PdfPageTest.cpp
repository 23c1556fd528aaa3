#include "Platform/Pdf/PdfPage.h"

#include "Platform/Graphics/GraphicsContext.h"
#include "Platform/Pdf/PdfContent.h"
#include "Platform/Pdf/PdfLayers.h"

#include <gtest/gtest.h>

#include <QBuffer>
#include <QCoreApplication>
#include <QEventLoop>
#include <QImage>
#include <QPdfWriter>
#include <QThread>
#include <QTimer>

using namespace Platform;

namespace {

/// A PDF page with a red square, 20 points wide, in the corner at the origin of the media box. The file has
/// no cross-reference table, which readers rebuild.
QByteArray RedCorner(const QByteArray& entries, const QByteArray& pageEntries = {},
                     const QByteArray& objects = {})
{
    const QByteArray content = "1 0 0 rg 100 200 20 20 re f";
    // The first entries go into the page tree, from which the page inherits them like its media
    // box; pageEntries go into the page itself. The box runs from (100, 200) to (200, 260), so it
    // is 100 × 60 points.
    return "%PDF-1.4\n1 0 obj <</Type /Catalog /Pages 2 0 R>> endobj\n"
           "2 0 obj <</Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [100 200 200 260] " +
           entries + ">> endobj\n3 0 obj <</Type /Page /Parent 2 0 R /Contents 4 0 R /Resources <<>> " +
           pageEntries + ">> endobj\n" + objects + "4 0 obj <</Length " + QByteArray::number(content.size()) +
           ">> stream\n" + content + "\nendstream endobj\ntrailer <</Root 1 0 R>>\n%%EOF\n";
}

QImage Draw(const PdfPage& page, QSize size, const QTransform& toBase)
{
    QImage image(size, QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::white);
    // Without Axis::Down, y grows upwards. The lower left corner of the page therefore lands in
    // the bottom row, 59 in an image of 60 rows.
    GraphicsContext context(&image);
    context.Concat(toBase);
    page.Draw(context);
    return image;
}

/// A file with a page of 100 × 60 points that shows a blue frame, then this page.
QByteArray InAFile(const PdfPage& page)
{
    QBuffer file;
    file.open(QIODevice::WriteOnly);
    // Outlives the writer, because the layers are applied to the finished file.
    PdfLayers layers;
    {
        // The inner block ends context and writer before file.data() is read; until then the PDF
        // is incomplete.
        QPdfWriter writer(&file);
        writer.setPageSize(QPageSize(QSizeF(100, 60), QPageSize::Point, {}, QPageSize::ExactMatch));
        writer.setPageMargins({});
        GraphicsContext context(&writer);
        context.KeepLayers(&layers);
        // Blue and the width of 4 are still set when the page is drawn, so a page that relies on
        // the initial pen would show if they leaked into it.
        context.SetStrokePaint(Colors::Blue);
        context.StrokeRect({80, 40, 10, 10}, 4);
        context.Concat(QTransform::fromTranslate(-page.MediaBox().left(), -page.MediaBox().top()));
        page.Draw(context);
    }
    return layers.AppliedTo(file.data());
}

} // namespace

TEST(PdfPage, KnowsItsBoxesAndRotation)
{
    const std::vector<PdfPage> plain = PdfPage::Read(RedCorner(""));
    ASSERT_EQ(plain.size(), 1u);
    EXPECT_EQ(plain[0].MediaBox(), QRectF(100, 200, 100, 60));
    EXPECT_EQ(plain[0].CropBox(), plain[0].MediaBox());
    EXPECT_EQ(plain[0].Rotation(), 0);

    const std::vector<PdfPage> turned = PdfPage::Read(RedCorner("/CropBox [150 210 190 250] /Rotate -90"));
    ASSERT_EQ(turned.size(), 1u);
    EXPECT_EQ(turned[0].CropBox(), QRectF(150, 210, 40, 40));
    // A rotation is brought into the range from 0 to 359, so -90 becomes 270.
    EXPECT_EQ(turned[0].Rotation(), 270);

    // Without a media box the page falls back to US Letter, 612 × 792 points.
    const QByteArray withoutSize = RedCorner("").replace("/MediaBox", "/NotABox");
    EXPECT_EQ(PdfPage::Read(withoutSize).at(0).MediaBox(), QRectF(0, 0, 612, 792));
}

TEST(PdfPage, DrawsTheMediaBoxUnturnedWhateverTheReaderWouldShow)
{
    // The crop box of the second file leaves out the red square, which must be drawn all the same,
    // and the rotation must not move it.
    for (const char* entries : {"", "/CropBox [150 210 190 250] /Rotate 90"}) {
        const PdfPage page = PdfPage::Read(RedCorner(entries)).at(0);
        const QImage image = Draw(page, {100, 60}, QTransform::fromTranslate(-100, -200));
        // The square fills columns 0 to 19 and rows 40 to 59. These four points lie just inside
        // and just outside its edges.
        EXPECT_EQ(image.pixel(0, 59), qRgb(255, 0, 0));
        EXPECT_EQ(image.pixel(19, 40), qRgb(255, 0, 0));
        EXPECT_EQ(image.pixel(20, 59), qRgb(255, 255, 255));
        EXPECT_EQ(image.pixel(0, 39), qRgb(255, 255, 255));

        // At high zoom, only a part of the page is rendered: here the corner at (120, 220) in the middle.
        for (const double zoom : {200, 2000}) {
            // Moves the corner to the origin, scales, then moves it to the middle of the 40 × 40
            // image, so red lies left of and below it. At a zoom of 2000 the whole page would be
            // 200000 × 120000 pixels.
            const QTransform zoomed = QTransform::fromTranslate(-120, -220) *
                                      QTransform::fromScale(zoom, zoom) * QTransform::fromTranslate(20, 20);
            const QImage part = Draw(page, {40, 40}, zoomed);
            EXPECT_EQ(part.pixel(18, 21), qRgb(255, 0, 0)) << zoom;
            EXPECT_EQ(part.pixel(22, 21), qRgb(255, 255, 255)) << zoom;
            EXPECT_EQ(part.pixel(18, 17), qRgb(255, 255, 255)) << zoom;
        }
    }
}

TEST(PdfPage, StandsInForItselfInWindowsUntilItIsRendered)
{
    const PdfPage page = PdfPage::Read(RedCorner("/In /Windows")).at(0);
    // Has the same look but different bytes. Drawing it gives the expected pictures without
    // rendering anything for the first page.
    const PdfPage other = PdfPage::Read(RedCorner("/On /Paper")).at(0);
    const QTransform whole = QTransform::fromTranslate(-100, -200),
                     near = whole * QTransform::fromScale(7, 7);
    const QTransform moved = near * QTransform::fromTranslate(-30, -50);
    QRectF standIn;
    const auto inWindow = [&](const QTransform& toBase) {
        // Must exist before Draw and still be there when the area is read.
        const PdfStandIns standIns;
        const QImage image = Draw(page, {100, 60}, toBase);
        standIn = standIns.Area();
        return image;
    };
    const auto whenRendered = [&](const QTransform& toBase) {
        QImage image = inWindow(toBase);
        // Each round draws again, then sleeps until an event arrives. This ends only if finished
        // rendering wakes the event loop.
        while (!standIn.isNull()) {
            QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
            image = inWindow(toBase);
        }
        return image;
    };

    // This pixel lies in the red square, so a gray one shows that nothing of the page is known
    // yet.
    const QColor waiting = inWindow(whole).pixelColor(5, 55);
    EXPECT_TRUE(waiting.saturation() == 0 && waiting.value() < 255);
    EXPECT_EQ(standIn, QRectF(0, 0, 100, 60));
    EXPECT_EQ(whenRendered(whole), Draw(other, {100, 60}, whole));

    // The picture at seven times the size is not ready, but the smaller one is, and stands in for
    // it: already red, though not yet sharp.
    EXPECT_EQ(inWindow(near).pixelColor(5, 55), QColor(Qt::red));
    EXPECT_FALSE(standIn.isNull());
    EXPECT_EQ(Draw(page, {100, 60}, moved), Draw(other, {100, 60}, moved)) << "only windows show stand-ins";
    EXPECT_EQ(whenRendered(near), Draw(other, {100, 60}, near));

    // All three views have been drawn sharply above, so they must now appear at once.
    for (const QTransform& seenBefore : {moved, whole, near}) {
        EXPECT_EQ(inWindow(seenBefore), Draw(other, {100, 60}, seenBefore));
        EXPECT_TRUE(standIn.isNull());
    }
}

TEST(PdfPage, IsDrawnAsItIsKnownForWhoDoesNotWait)
{
    const PdfPage page = PdfPage::Read(RedCorner("/In /Preview")).at(0);
    const QTransform whole = QTransform::fromTranslate(-100, -200);
    const auto preview = [&] {
        // Draws whatever is known already but does not ask for the page to be rendered.
        const PdfStandIns standIns(PdfStandIns::Wish::None);
        // With parentheses, g++ would ask for the area first.
        return std::pair{Draw(page, {100, 60}, whole), standIns.Area().isNull()};
    };
    // The second round would find a sharp picture if the first had started rendering in spite of
    // Wish::None.
    for (int again = 0; again < 2; ++again) {
        const auto [unknown, isSharp] = preview();
        EXPECT_EQ(unknown.pixelColor(5, 55).saturation(), 0);
        EXPECT_FALSE(isSharp);
        QThread::msleep(200); // the delay before windows render a page
        QCoreApplication::processEvents();
    }
    // Outside a PdfStandIns the page is rendered on the spot, and the preview can then use that
    // picture.
    const QImage sharp = Draw(page, {100, 60}, whole);
    EXPECT_EQ(preview(), std::pair(sharp, true));
}

TEST(PdfPage, FillsNoMemoryWhileSomebodyZoomsOnAndOn)
{
    const PdfPage page = PdfPage::Read(RedCorner("/For /Zooming")).at(0);
    // Asking has an effect: a view that is missing is requested by the Draw. The loop in waitFor
    // depends on this.
    const auto isRendered = [&](double zoom) {
        const PdfStandIns standIns;
        Draw(page, {100, 60},
             QTransform::fromTranslate(-150, -230) * QTransform::fromScale(zoom, zoom) *
                 QTransform::fromTranslate(50, 30));
        return standIns.Area().isNull();
    };
    const auto waitFor = [&](int zoom) {
        while (!isRendered(zoom))
            QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
    };
    // At a zoom of 44 the whole page has 4400 × 2640 pixels, about 11.6 million; at 55, the last
    // one, about 18 million.
    constexpr int kFirst = 44; // each zoom needs about 12 million pixels
    for (int zoom = kFirst; zoom < kFirst + 12; ++zoom)
        waitFor(zoom);
    // After eleven more zooms the oldest picture must have been dropped.
    EXPECT_FALSE(isRendered(kFirst));
    waitFor(kFirst);

    // Lets the event loop run for three seconds instead of sleeping, so that timers can do their
    // work.
    QEventLoop pause;
    QTimer::singleShot(std::chrono::seconds(3), &pause, &QEventLoop::quit);
    pause.exec();
    EXPECT_FALSE(isRendered(kFirst + 6)) << "half of the memory is free again";
}

TEST(PdfPage, ShowsMarkupsAndFilledInFields)
{
    // Four green squares, 10 points wide. The first is a stamp, the second a form field, and the others are
    // hidden.
    QByteArray objects = "9 0 obj <</Type /XObject /Subtype /Form /BBox [0 0 10 10] /Length 25>> stream\n"
                         "0 1 0 rg 0 0 10 10 re f  \nendstream endobj\n";
    // The annotation flags are those of the PDF standard: 4 allows printing, 2 hides the
    // annotation, and 32 keeps it off the screen.
    const char* const kinds[] = {"/Subtype /Stamp /F 4", "/Subtype /Widget /FT /Tx /T (name) /F 4",
                                 "/Subtype /Stamp /F 2", "/Subtype /Stamp /F 32"};
    for (int i = 0; i < 4; ++i) {
        // The squares begin 30, 50, 70 and 90 points from the left edge of the page, so the pixels
        // checked below lie in the middle of each.
        const QByteArray left = QByteArray::number(130 + 20 * i), right = QByteArray::number(140 + 20 * i);
        objects += QByteArray::number(5 + i) + " 0 obj <</Type /Annot " + kinds[i] + " /Rect [" + left +
                   " 200 " + right + " 210] /AP <</N 9 0 R>> >> endobj\n";
    }
    const QByteArray file = RedCorner("", "/Annots [5 0 R 6 0 R 7 0 R 8 0 R]", objects);
    const QImage image = Draw(PdfPage::Read(file).at(0), {100, 60}, QTransform::fromTranslate(-100, -200));
    const QRgb green = qRgb(0, 255, 0), white = qRgb(255, 255, 255);
    EXPECT_EQ(image.pixel(5, 55), qRgb(255, 0, 0));
    EXPECT_EQ(image.pixel(35, 55), green);
    EXPECT_EQ(image.pixel(55, 55), green);
    EXPECT_EQ(image.pixel(75, 55), white);
    EXPECT_EQ(image.pixel(95, 55), white);
    // As many as the squares that show: the red one and two green ones.
    EXPECT_EQ(ReadPdfContent(file).size(), 3u);
}

TEST(PdfPage, HidesLayersThatAreSwitchedOff)
{
    // Only the red square belongs to the layer; the green one lies outside the marked part.
    const QByteArray content = "/OC /Notes BDC 1 0 0 rg 100 200 20 20 re f EMC 0 1 0 rg 130 200 10 10 re f";
    for (const char* look : {"/OFF [6 0 R]", "/BaseState /OFF", "/OFF []", "/ON [6 0 R]"}) {
        // Only the empty /OFF list leaves the layer visible. In the last case the layer is listed
        // as ON, but its own usage entry switches it off for viewing.
        const bool isHidden = !QByteArray(look).endsWith("[]");
        const char* const usage = look[2] == 'N' ? " /Usage <</View <</ViewState /OFF>> >>" : "";
        const QByteArray layers = "<</OCGs [6 0 R] /D <<" + QByteArray(look) + ">> >>";
        const QByteArray file =
            "%PDF-1.5\n1 0 obj <</Type /Catalog /Pages 2 0 R /OCProperties " +
            (look[1] == 'O' ? "7 0 R" : layers) +
            ">> endobj\n2 0 obj <</Type /Pages /Kids [3 0 R] /Count 1>> endobj\n"
            "3 0 obj <</Type /Page /Parent 2 0 R /MediaBox [100 200 200 260] /Contents 4 0 R "
            "/Resources <</Properties <</Notes 6 0 R>> >> >> endobj\n"
            "6 0 obj <</Type /OCG /Name (Notes)" +
            usage + ">> endobj\n7 0 obj " + layers + " endobj\n4 0 obj <</Length " +
            QByteArray::number(content.size()) + ">> stream\n" + content +
            "\nendstream endobj\ntrailer <</Root 1 0 R>>\n%%EOF\n";
        const PdfPage page = PdfPage::Read(file).at(0);
        const auto cornerOf = [](const PdfPage& shown, int y) {
            return Draw(shown, {100, 60}, QTransform::fromTranslate(-100, -200)).pixel(5, y);
        };
        EXPECT_EQ(cornerOf(page, 55), isHidden ? qRgb(255, 255, 255) : qRgb(255, 0, 0)) << look;
        // Turned over, the square moves from the bottom rows to the top, so row 5 there must match
        // row 55 here. The state of the layer has to survive being written and read again.
        EXPECT_EQ(cornerOf(PdfPage::Read(page.TurnedOver()).at(0), 5), cornerOf(page, 55)) << look;
        // With a hidden layer the page goes into the file as an image; otherwise it stays a
        // drawing.
        EXPECT_EQ(InAFile(page).contains("/Subtype /Image"), isHidden) << look;
    }
}

TEST(PdfPage, StartsWithItsOwnPenInAFile)
{
    // The new content is padded to the same 27 bytes as the old, because /Length was written
    // before the replacement.
    const QByteArray line =
        RedCorner("").replace("1 0 0 rg 100 200 20 20 re f", "9 w 100 210 m 120 210 l S  ");
    const QByteArray kept = InAFile(PdfPage::Read(line).at(0));
    const QImage image = Draw(PdfPage::Read(kept).at(0), {100, 60}, {});
    // The frame's upper side lies at y = 50 and is 4 wide, so it covers row 10 from the top.
    EXPECT_EQ(image.pixel(85, 10), qRgb(0, 0, 255));
    // The page sets a width but no color, so its line must be black, not the blue set before it.
    EXPECT_EQ(image.pixel(5, 50), qRgb(0, 0, 0));
}

TEST(PdfPage, StaysLinesInAFileUnlessItIsDamaged)
{
    QByteArray file = RedCorner("/CropBox [150 210 190 250]", "/TrimBox [150 210 190 250]");
    const QByteArray kept = InAFile(PdfPage::Read(file).at(0));
    EXPECT_FALSE(kept.contains("/Subtype /Image"));
    const QImage image = Draw(PdfPage::Read(kept).at(0), {100, 60}, {});
    EXPECT_EQ(image.pixel(5, 55), qRgb(255, 0, 0));
    EXPECT_EQ(image.pixel(25, 55), qRgb(255, 255, 255));
    // Claims that the plain content is compressed, which makes it unreadable. Such a page is put
    // into the file as an image.
    EXPECT_TRUE(InAFile(PdfPage::Read(file.replace("<</Length", "<</Filter /FlateDecode /Length")).at(0))
                    .contains("/Subtype /Image"));

    const char* const damagedFont =
        "5 0 obj <</Filter [/FlateDecode] /Length 5>> stream\nnoise\nendstream endobj\n";
    file = RedCorner("", "/Resources <</Font <</F 5 0 R>> >>", damagedFont);
    // A font that cannot be decoded must still leave a file that can be read and has its one page.
    EXPECT_EQ(PdfPage::Read(InAFile(PdfPage::Read(file).at(0))).size(), 1u);
}

TEST(PdfPage, ReadsNothingFromWhatIsNoPdf)
{
    EXPECT_TRUE(PdfPage::Read("").empty());
    EXPECT_TRUE(PdfPage::Read("a letter").empty());
    // The first 60 bytes hold the header and the catalog but break off where the page tree begins.
    EXPECT_TRUE(PdfPage::Read(RedCorner("").first(60)).empty());
}
