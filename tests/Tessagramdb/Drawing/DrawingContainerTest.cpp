/*
 * Records drawing commands in a TGDrawingContainer and checks the resulting PDF, both by its raw
 * bytes and by how it looks. The visual checks paint the same commands twice, once directly and
 * once by way of the container, and compare the two small images. Commands have to come between
 * BeginRecording and EndRecording; only after that do the tests replay the container or read its
 * PDF data.
 */
#include "Tessagramdb/Drawing/TGDrawingContainer.h"

#include "Harness/Pictures.h"

#include "Platform/Graphics/GraphicsContext.h"
#include "Platform/Pdf/PdfPage.h"
#include "Strokeworks/TGStrokeworks.h"

#include <QBuffer>
#include <QCoreApplication>
#include <QImage>
#include <QImageWriter>

namespace {

// Runs the drawing on a white image of 60 by 60 pixels. The Strokeworks object is a temporary that
// lives until draw returns, so the callback must not keep the pointer. The arguments 1, true and
// 0.1 are those the containers get, so both sides of a comparison start alike.
template <typename Drawing>
QImage Picture(Drawing draw)
{
    QImage image(60, 60, QImage::Format_RGB32);
    image.fill(Qt::white);
    Platform::GraphicsContext context(&image, Platform::GraphicsContext::Axis::Down);
    draw(TGStrokeworks::Create(&context, 1, true, 0.1).get());
    return image;
}

// Two bars that share a corner at (10, 20). The shape is not symmetrical, so a flipped, turned or
// shifted replay gives a different picture.
void DrawCorner(TGStrokeworks* env)
{
    env->SetFillColor(Platform::Colors::Red);
    env->FillRect({10, 20, 30, 25});
    env->FillRect({10, 20, 15, 50});
}

QByteArray File(const QImage& image, const char* format)
{
    // The buffer need not be opened first, as QImageWriter opens a closed device itself.
    QBuffer file;
    EXPECT_TRUE(QImageWriter(&file, format).write(image));
    return file.data();
}

} // namespace

TEST(DrawingContainer, ReplaysWhatWasRecordedLast)
{
    TGDrawingContainer container({10, 20, 50, 50}, 1, true, 0.1);
    // There is nothing to draw on before BeginRecording, and replaying an empty container is
    // allowed and paints nothing.
    EXPECT_FALSE(container.Strokeworks());
    const QImage nothing = Picture([&](TGStrokeworks* env) { container.Replay(env); });
    EXPECT_TRUE(SamePicture(nothing, Picture([](TGStrokeworks*) {}), "nothing"));

    container.BeginRecording();
    // Covers the whole area, so any remainder of this first recording would show up behind the
    // corner recorded next.
    container.Strokeworks()->FillRect({10, 20, 50, 50});
    container.EndRecording();
    container.BeginRecording();
    EXPECT_EQ(Platform::GraphicsContext::Current(), container.Context());
    DrawCorner(container.Strokeworks());
    container.EndRecording();
    EXPECT_FALSE(Platform::GraphicsContext::Current());

    const auto pages = Platform::PdfPage::Read(container.PDFData());
    ASSERT_EQ(pages.size(), 1u);
    EXPECT_EQ(pages[0].MediaBox().size(), QSizeF(40, 30));
    EXPECT_TRUE(SamePicture(Picture([&](TGStrokeworks* env) { container.Replay(env); }), Picture(DrawCorner),
                            "replayed"));
}

TEST(DrawingContainer, GivesAPageOfExactlyItsSizeThatSaysWhoMadeIt)
{
    TGDrawingContainer container({10, 20, 50.25, 50.5}, 1, true, 0.1);
    container.BeginRecording();
    DrawCorner(container.Strokeworks());
    container.EndRecording();
    const Platform::PdfPage page = Platform::PdfPage::Read(container.PDFData()).at(0);
    // The size is 50.25 - 10 by 50.5 - 20, with the fractions kept, and the box starts at 0
    // although the container's area starts at (10, 20).
    EXPECT_EQ(page.MediaBox(), QRectF(0, 0, 40.25, 30.5));
    EXPECT_EQ(page.CropBox(), page.MediaBox());
    const QByteArray program = QCoreApplication::applicationName().toUtf8();
    // PDF writes such strings in parentheses and escapes some characters, so this search relies on
    // a program name that needs no escaping.
    EXPECT_TRUE(container.PDFData().contains("/Creator (" + program + ')'));
    EXPECT_TRUE(container.PDFData().contains("/Title (" + program + "TGDrawingContainer)"));
    EXPECT_FALSE(container.PDFData().contains("/Metadata")); // would have an empty title
}

TEST(DrawingContainer, KeepsEachPictureOnceAndAsItCameWhereReadersShowItAlike)
{
    // Flat red on the left third and a gradient on the rest. The largest values are 5 * 47 = 235
    // and 8 * 31 = 248, so no channel overflows.
    QImage image(48, 32, QImage::Format_RGB32);
    for (int y = 0; y < image.height(); ++y)
        for (int x = 0; x < image.width(); ++x)
            image.setPixel(x, y, x < 16 ? qRgb(250, 20, 20) : qRgb(5 * x, 8 * y, 90));
    QImage translucent = image.convertToFormat(QImage::Format_ARGB32);
    translucent.setPixel(3, 3, qRgba(0, 0, 0, 100));
    const struct
    {
        const char* format;
        QImage image;
        const char* keeps;     ///< a PDF entry that is only there if the file's own bytes are kept
        qsizetype missing = 0; ///< at the end of the file
    } rows[] = {
        {"jpeg", image, "/DCTDecode"},
        {"jpeg", image.convertToFormat(QImage::Format_Grayscale8), "/DCTDecode"},
        {"png", image, "/Predictor 15"},
        {"png", image.convertToFormat(QImage::Format_Grayscale8), "/Predictor 15"},
        {"png", image.convertToFormat(QImage::Format_Indexed8), "/Predictor 15"},
        {"png", image.convertToFormat(QImage::Format_Mono), "/Predictor 15"},
        {"jpeg", image, nullptr, 100},
        {"png", translucent, nullptr},
        {"png", image.convertToFormat(QImage::Format_RGBX64), nullptr},
        {"bmp", image, nullptr},
    };
    // Each row draws one picture at two sizes and expects it once in the PDF. Where keeps is null,
    // the file's bytes cannot be used as they are: it is cut short, has transparency or 16 bits
    // per channel, or is a BMP. The check is then that no JPEG data appears.
    for (const auto& row : rows) {
        SCOPED_TRACE(&row - rows);
        const Platform::Picture picture(File(row.image, row.format).chopped(row.missing));
        const auto draw = [&](TGStrokeworks* env) {
            env->DrawImage(picture, {0, 0, 48, 32});
            env->DrawImage(picture, {0, 40, 30, 60});
        };
        TGDrawingContainer container({0, 0, 60, 60}, 1, true, 0.1);
        container.BeginRecording();
        draw(container.Strokeworks());
        container.EndRecording();
        const QByteArray pdf = container.PDFData();
        EXPECT_EQ(pdf.count("/Subtype /Image"), row.image.hasAlphaChannel() ? 2 : 1) << "a mask is one too";
        EXPECT_EQ(pdf.count(row.keeps ? row.keeps : "/DCTDecode"), row.keeps ? 1 : 0);
        EXPECT_TRUE(SamePicture(Picture([&](TGStrokeworks* env) { container.Replay(env); }), Picture(draw),
                                "picture", {.level = 40, .share = 0.05}));
    }
}

TEST(DrawingContainer, LayersAndSharpShadowsStayLinesAndTextAndLookAsOnScreen)
{
    QImage photo(16, 16, QImage::Format_RGB32);
    photo.fill(Qt::green);
    const Platform::Picture picture(File(photo, "jpeg"));
    const auto drawCross = [](TGStrokeworks* env) {
        env->SetLineWidth(6);
        env->SetStrokeColor(Platform::Colors::Blue);
        env->StrokeLine({5, 15}, {35, 15});
        env->StrokeLine({20, 5}, {20, 30});
    };
    const auto draw = [&](TGStrokeworks* env) {
        env->SetFillColor(Platform::Colors::Red);
        env->FillRect({0, 10, 60, 20});
        env->SetAlpha(0.5);
        // The layer ends at y = 26 while the upright line runs to 30, so its lower end must be
        // missing in both pictures.
        env->BeginTransparencyLayer(TGRect(0, 0, 40, 26)); // clips the cross
        drawCross(env);
        env->DrawImage(picture, {2, 2, 14, 14});
        env->SetAlpha(0.5);
        env->BeginTransparencyLayer();
        env->FillRect({24, 0, 40, 30});
        env->EndTransparencyLayer();
        env->EndTransparencyLayer();

        env->SetAlpha(1);
        env->SetShadowWithColor({6, -4}, 0, Platform::Colors::Black, 0.5);
        // Fill and outline are painted as one and cast a single shadow. The outline reaches from
        // (8, 34) to (32, 52), and with the shadow's shift of 6 and 4 it still fits the given
        // area.
        env->DrawAsOne({0, 30, 60, 60}, [&] {
            env->SetFillColor(Platform::Colors::Red);
            env->FillRect({10, 36, 30, 50});
            env->SetLineWidth(4);
            env->StrokeRect({10, 36, 30, 50});
        });
        env->SetAlpha(0.5);
        env->DrawAsOne({0, 30, 60, 60}, [&] { env->FillRect({42, 34, 50, 52}); });
        env->SetAlpha(1);
        env->DrawImage(picture, {42, 2, 54, 8});
    };
    TGDrawingContainer container({0, 0, 60, 60}, 1, true, 0.1, TGDrawingContainer::Page::forOtherPrograms);
    container.BeginRecording();
    draw(container.Strokeworks());
    container.EndRecording();
    const QByteArray pdf = container.PDFData();
    // The photo is drawn twice but stored once. A count above 1 would also reveal a layer or
    // shadow that was turned into pixels.
    EXPECT_EQ(pdf.count("/Subtype /Image"), 1) << "the photo";
    const QImage printed = Picture([&](TGStrokeworks* env) {
        // PDF pages have their y axis pointing up. This maps y to 60 - y, so 10 becomes 50; it is
        // needed because the page is drawn directly here and not through Replay.
        env->Context()->Concat({1, 0, 0, -1, 0, 60});
        Platform::PdfPage::Read(pdf).at(0).Draw(*env->Context());
    });
    EXPECT_TRUE(SamePicture(printed, Picture(draw), "layers", {.level = 40, .share = 0.01}));
}
