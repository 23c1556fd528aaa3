/*
 * Checks the printing calls from page format to finished PDF. A session, settings and formats are
 * handles filled by create calls, and failures come back as a status. A job runs in a fixed order:
 * begin the document, then for each page begin it, fetch its context, draw and end it, and finally
 * end the document. The resulting file is read back and painted into an image, so both page sizes
 * and drawn positions are tested.
 */
#include "Shimlayer/PrintManager.h"

#include "Platform/Graphics/GraphicsContext.h"
#include "Platform/Pdf/PdfPage.h"
#include "QuorCommon/LogLines.h"

#include <QFile>
#include <QImage>
#include <QTemporaryDir>

#include <gtest/gtest.h>

#include <stdexcept>

using namespace PM;

namespace {

PMPageFormat SmallPaper()
{
    PMPageFormat format;
    // EXPECT is needed here, since ASSERT can only be used in functions that return void.
    EXPECT_EQ(PMCreatePageFormat(format), kNoError);
    format->paperName = u"Card"_qs;
    format->paperSize = {200, 300};
    // Left, top, right, bottom: the printable area is 160 by 240 and starts at (10, 20).
    format->printerMargins = {10, 20, 30, 40};
    return format;
}

TEST(PrintManager, RectanglesFollowScaleAndOrientation)
{
    const PMPageFormat format = SmallPaper();
    QRectF paper, page;
    EXPECT_EQ(PMSetScale(format, 50), kNoError);
    EXPECT_EQ(PMSetOrientation(format, 2), kNoError);
    EXPECT_EQ(PMGetAdjustedPaperRect(format, paper), kNoError);
    EXPECT_EQ(PMGetAdjustedPageRect(format, page), kNoError);
    // The origin is the corner of the printable area, so the paper begins at negative coordinates.
    // Turned, the left margin is 20 and the top margin 30; dividing by the scale 0.5 gives -40 and
    // -60, and the paper of 300 by 200 becomes 600 by 400.
    EXPECT_EQ(paper, QRectF(-40, -60, 600, 400));
    EXPECT_EQ(page, QRectF(0, 0, 480, 320));

    double scale = 0;
    // Rejected values must leave the format as it was, so the scale is still 50 afterwards.
    EXPECT_EQ(PMSetScale(format, 0), kGeneralError);
    EXPECT_EQ(PMSetOrientation(format, 5), kGeneralError);
    EXPECT_EQ(PMGetScale(format, scale), kNoError);
    EXPECT_EQ(scale, 50);
    EXPECT_EQ(PMGetScale(nullptr, scale), kGeneralError);
}

TEST(PrintManager, FormatAndSettingsTravelAsData)
{
    const PMPageFormat format = SmallPaper();
    PMSetOrientation(format, 4);
    QByteArray data;
    PMPageFormat readFormat;
    EXPECT_EQ(PMPageFormatCreateDataRepresentation(format, data), kNoError);
    ASSERT_EQ(PMPageFormatCreateWithDataRepresentation(data, readFormat), kNoError);
    // The contents are compared, as the two handles refer to different objects.
    EXPECT_EQ(*readFormat, *format);

    PMPrintSettings settings, readSettings;
    PMCreatePrintSettings(settings);
    PMSetFirstPage(settings, 2);
    PMSetCopies(settings, 3);
    PMPrintSettingsSetJobName(settings, u"Plan"_qs);
    EXPECT_EQ(PMPrintSettingsCreateDataRepresentation(settings, data), kNoError);
    ASSERT_EQ(PMPrintSettingsCreateWithDataRepresentation(data, readSettings), kNoError);
    EXPECT_EQ(*readSettings, *settings);

    // On the first round readFormat still holds the good format from above, so this also shows
    // that a failed read clears it.
    for (const QByteArray& damaged : {QByteArray(), QByteArray("<plist>"), data.first(data.size() / 2)}) {
        EXPECT_EQ(PMPageFormatCreateWithDataRepresentation(damaged, readFormat), kGeneralError);
        EXPECT_EQ(readFormat, nullptr);
    }
}

TEST(PrintManager, DefaultsReplaceWhatCannotBePrinted)
{
    PMPrintSession session;
    ASSERT_EQ(PMCreateSession(session), kNoError);
    const PMPageFormat format = SmallPaper();
    // Starts as true, so that false can only come from the call.
    bool changed = true;
    EXPECT_EQ(PMSessionValidatePageFormat(session, format, &changed), kNoError);
    EXPECT_FALSE(changed);
    format->paperSize = {0, 300};
    EXPECT_EQ(PMSessionValidatePageFormat(session, format, &changed), kNoError);
    EXPECT_TRUE(changed);
    EXPECT_GT(format->paperSize.width(), 100);
}

TEST(PrintManager, PrintsPagesIntoAFile)
{
    const QTemporaryDir folder;
    PMPrintSession session;
    PMPrintSettings settings;
    PMCreateSession(session);
    PMCreatePrintSettings(settings);
    // The place to write to must be set before the document begins.
    settings->outputFile = folder.filePath(u"plan.pdf"_qs);
    const PMPageFormat upright = SmallPaper();
    PMSetScale(upright, 200);
    const PMPageFormat lying = SmallPaper();
    PMSetOrientation(lying, 2);

    ASSERT_EQ(PMSessionBeginDocumentNoDialog(session, settings, upright), kNoError);
    for (const PMPageFormat& format : {upright, lying}) {
        ASSERT_EQ(PMSessionBeginPageNoDialog(session, format), kNoError);
        Platform::GraphicsContext* context = nullptr;
        ASSERT_EQ(PMSessionGetGraphicsContext(session, context), kNoError);
        EXPECT_FALSE(context->DrawsToScreen());
        context->SetFillPaint(Platform::Colors::Red);
        context->AddRect({0, 0, 20, 10});
        context->DrawPath(Platform::PathMode::Fill);
        EXPECT_EQ(PMSessionEndPageNoDialog(session), kNoError);
    }
    EXPECT_EQ(PMSessionEndDocumentNoDialog(session), kNoError);
    EXPECT_EQ(PMSessionError(session), kNoError);

    QFile file(settings->outputFile);
    ASSERT_TRUE(file.open(QIODevice::ReadOnly));
    const std::vector<Platform::PdfPage> pages = Platform::PdfPage::Read(file.readAll());
    ASSERT_EQ(pages.size(), 2u);
    // The media box is the whole paper, turned for the second page but not affected by the scale
    // of 200.
    EXPECT_EQ(pages[0].MediaBox().size(), QSizeF(200, 300));
    EXPECT_EQ(pages[1].MediaBox().size(), QSizeF(300, 200));

    // One pixel per unit of the paper, so page coordinates can be read as pixels.
    QImage image(200, 300, QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::white);
    {
        // The block ends the context before the pixels are examined.
        Platform::GraphicsContext context(&image);
        pages[0].Draw(context);
    }
    // The printable area starts at (10, 20), and the scale doubles the rectangle.
    for (const QPoint inside : {QPoint(11, 21), QPoint(48, 38)})
        EXPECT_EQ(image.pixelColor(inside), QColor(Qt::red));
    // The rectangle covers 10 to 50 across and 20 to 40 down. These points lie about two pixels
    // beyond each of its sides, clear of a softened edge.
    for (const QPoint outside : {QPoint(8, 21), QPoint(11, 18), QPoint(52, 38), QPoint(48, 42)})
        EXPECT_EQ(image.pixelColor(outside), QColor(Qt::white));
}

TEST(PrintManager, AJobWithoutAPlaceToGoFails)
{
    PMPrintSession session;
    PMPrintSettings settings;
    PMCreateSession(session);
    PMCreatePrintSettings(settings);
    settings->outputFile = u"/no/such/folder/plan.pdf"_qs;
    EXPECT_EQ(PMSessionBeginDocumentNoDialog(session, settings, SmallPaper()), kGeneralError);
    // After a failed start the session refuses pages and keeps the error for PMSessionError.
    EXPECT_EQ(PMSessionBeginPageNoDialog(session), kGeneralError);
    EXPECT_EQ(PMSessionError(session), kGeneralError);
}

TEST(PrintManager, ExceptionsAreLoggedAndBecomeAStatus)
{
    LogLines log;
    // The return type must be written out, because a body that only throws would be deduced as
    // void.
    EXPECT_EQ(Guarded("Print()", []() -> Status { throw std::runtime_error("no paper"); }), kGeneralError);
    ASSERT_EQ(log.lines.size(), 3);
    EXPECT_EQ(log.lines[0], "e.what(): no paper");
    EXPECT_EQ(log.lines[1], "Exception caught in: Print().");
    EXPECT_TRUE(log.lines[2].startsWith("Call stack: "));
    EXPECT_EQ(Guarded("Print()", [] { return Status(5); }), 5);
}

} // namespace
