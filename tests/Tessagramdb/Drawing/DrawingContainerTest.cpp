#include "Tessagramdb/Drawing/TGDrawingContainer.h"

#include "Harness/Pictures.h"

#include "Platform/Graphics/GraphicsContext.h"
#include "Platform/Pdf/PdfPage.h"
#include "Strokeworks/TGStrokeworks.h"

#include <QCoreApplication>
#include <QImage>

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
