#include "Tessagramdb/Drawing/TGDrawingContainer.h"

#include "Harness/Pictures.h"

#include "Platform/Graphics/GraphicsContext.h"
#include "Platform/Pdf/PdfPage.h"
#include "Strokeworks/TGStrokeworks.h"

#include <QCoreApplication>
#include <QImage>

#include <cstdlib>

namespace {

template <typename Drawing>
QImage Picture(Drawing draw)
{
    QImage image(60, 60, QImage::Format_RGB32);
    image.fill(Qt::white);
    Platform::GraphicsContext context(&image, Platform::GraphicsContext::Axis::Down);
    draw(TGStrokeworks::Create(&context, 1, true, 0.1).get());
    return image;
}

void DrawCorner(TGStrokeworks* env)
{
    env->SetFillColor(Platform::Colors::Red);
    env->FillRect({10, 20, 30, 25});
    env->FillRect({10, 20, 15, 50});
}

} // namespace

TEST(DrawingContainer, ReplaysWhatWasRecordedLast)
{
    TGDrawingContainer container({10, 20, 50, 50}, 1, true, 0.1);
    EXPECT_FALSE(container.Strokeworks());
    const QImage nothing = Picture([&](TGStrokeworks* env) { container.Replay(env); });
    EXPECT_TRUE(SamePicture(nothing, Picture([](TGStrokeworks*) {}), "nothing"));

    container.BeginRecording();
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
    EXPECT_EQ(page.MediaBox(), QRectF(0, 0, 40.25, 30.5));
    EXPECT_EQ(page.CropBox(), page.MediaBox());
    const QByteArray program = QCoreApplication::applicationName().toUtf8();
    EXPECT_TRUE(container.PDFData().contains("/Creator (" + program + ')'));
    EXPECT_TRUE(container.PDFData().contains("/Title (" + program + "TGDrawingContainer)"));
}

// Readers repair a damaged table without a word, but printers may not.
TEST(DrawingContainer, SaysWhereEachPartOfTheFileIs)
{
    TGDrawingContainer container({0, 0, 50, 50}, 1, true, 0.1);
    container.BeginRecording();
    container.Strokeworks()->SetShadow({2, -2}, 3);
    DrawCorner(container.Strokeworks());
    container.EndRecording();

    const QByteArray pdf = container.PDFData();
    const auto numberBehind = [](const QByteArray& text, const char* word) {
        return std::atoll(text.constData() + text.lastIndexOf(word) + qstrlen(word));
    };
    const QList<QByteArray> table = pdf.sliced(numberBehind(pdf, "startxref")).split('\n');
    int streams = 0;
    for (int number = 0; number < numberBehind(table.at(1), "0 "); ++number) {
        const QByteArray entry = table.at(2 + number);
        if (!entry.endsWith("n "))
            continue;
        const QByteArray object = pdf.sliced(entry.first(10).toLongLong());
        EXPECT_TRUE(object.startsWith(QByteArray::number(number) + " 0 obj\n")) << number;
        const QByteArray start = "\nstream\n";
        const qsizetype head = object.indexOf(start);
        if (head < 0 || head > object.indexOf("\nendobj\n"))
            continue;
        const qsizetype end = head + start.size() + numberBehind(object.first(head), "/Length ");
        EXPECT_TRUE(object.sliced(end).startsWith("\nendstream\n")) << number;
        ++streams;
    }
    EXPECT_EQ(streams, 5) << "the page, and two shadows with their masks";
}
