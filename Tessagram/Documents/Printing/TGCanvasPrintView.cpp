/*
 * Lays a drawing out over sheets of paper when the view is constructed, and later draws the
 * resulting pages to a printer. The layout works on a copy of the job, may turn its paper, and
 * leaves behind the margins, the usable room, the page grid and one corner, all of which printing
 * then reads. Page numbers run through the pages of the first sheet, then those of the second, and
 * so on. Each page moves its own part of the drawing to that same corner. Positions on the paper
 * are points from its top left, which the painter scales to the printer's dots.
 */
#include "Tessagram/Documents/Printing/TGCanvasPrintView.h"

#include "Platform/Graphics/GraphicsContext.h"
#include "Strokeworks/ScopeGuards.h"
#include "Strokeworks/StandardColors.h"
#include "Strokeworks/TGGraphicsPrintEnvironment.h"
#include "Tessagramdb/DB/PaperSizes.h"
#include "Tessagramdb/DB/TGDBScope.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/Drawing/LTGPrintSpec.h"
#include "Tessagramdb/Object/TGObject.h"

#include <QDateTime>
#include <QLocale>
#include <QPaintEngine>
#include <QPainter>
#include <QPrinter>

namespace {

constexpr double kThinnestLine = 0.001;
constexpr double kPageBreakWidth = 0.25;
constexpr double kPreviewPixels = 2; // for each point on the paper
constexpr double kCropMarkWidth = 0.25;
constexpr double kStampSize = 7;

} // namespace

TGCanvasPrintView::TGCanvasPrintView(TGPtr<TGDB> db, const Platform::PrintInfo& job) : mDB(db), mJob(job)
{
    layOutPages();
}

void TGCanvasPrintView::layOutPages()
{
    QVariantMap& options = mJob.dictionary;
    const TGPrintSource source = TGPrinting::PrintSource(options);
    mMargins = TGPrinting::Margins(mJob);
    const bool fillsPaper = source == TGPrintSource::drawing && FillsItsPaper(*mDB, mJob.format);
    // This drawing is printed in its orientation on the screen, whatever the job's orientation is.
    const TGPoint drawing = mDB->DrawingSize() * mJob.format.scale;
    // Only the direction counts. A drawing of 800 by 600 is wide and a page of 595 by 842 is not,
    // so the page is turned. The paper size is read again below, because it depends on this.
    if (const QSizeF page = mJob.PaperSize();
        fillsPaper && (drawing.h > drawing.v) != (page.width() > page.height())) {
        using Orientation = Platform::PageFormat::Orientation;
        mJob.format.orientation = mJob.format.IsLandscape() ? Orientation::Portrait : Orientation::Landscape;
    }
    const TGPoint paper = mPaper = TGPoint(mJob.PaperSize());
    // A drawing with visible margins includes them, and so has the size of the whole paper.
    const bool isWholePaper =
        mDB->MarginsOn() && source == TGPrintSource::drawing && paper == mDB->PaperSize();
    const QMarginsF kept = isWholePaper ? QMarginsF() : mMargins;
    // A drawing that fills its paper gets a room of its own scaled size around the middle of the
    // paper, so the margins don't shrink or shift it.
    mRoom = fillsPaper ? TGRect(paper / 2, drawing.h / 2, drawing.v / 2)
                       : TGRect(kept.left(), kept.top(), paper.h - kept.right(), paper.v - kept.bottom());
    // Leaves the grid as it was initialized, with no pages, so scale() falls back to that of the
    // job.
    if (source == TGPrintSource::selection && mDB->CountSelected() == 0)
        return;
    mPrinted = mDB->PrintRect(source);
    const TGPoint size(mPrinted.right - mPrinted.left, mPrinted.bottom - mPrinted.top);
    const TGPoint room(mRoom.right - mRoom.left, mRoom.bottom - mRoom.top);
    mPages = CutIntoPages(size, room, mJob.format.scale, options);

    // Don't center along a side that needs several pages: the pages must fit together.
    mCorner = {mRoom.left, mRoom.top};
    const TGPrintDestination location = TGPrinting::PrintPageLocation(options);
    if (location == TGPrintDestination::topLeft)
        return;
    TGPoint middle = mRoom.MidPt();
    if (location == TGPrintDestination::centerOfPaper)
        for (const auto side : {&TGPoint::h, &TGPoint::v}) {
            // The middle of the paper is used only as far as the drawing stays in the room.
            // Example: the paper is 600 wide, the room goes from 20 to 540 and the drawing takes
            // 500. Then `free` is 10, and the middle may lie between 270 and 290, so 300 becomes
            // 290 and the drawing ends exactly at 540.
            const double free = std::max(room.*side - size.*side * mPages.scale, 0.0) / 2;
            middle.*side = std::clamp(paper.*side / 2, middle.*side - free, middle.*side + free);
        }
    const TGPoint centred = middle - size * mPages.scale / 2;
    if (mPages.columns == 1)
        mCorner.h = centred.h;
    if (mPages.rows == 1)
        mCorner.v = centred.v;
}

TGRect TGCanvasPrintView::rectForPage(qint64 page) const
{
    // There must be at least one column. With 3 columns, page 4 is in column 1 of row 1. Pages
    // begin one step apart but show a whole tile, so a tile larger than the step repeats a strip
    // of its neighbour. The last column and row are cut at the end of the printed part.
    const double left = mPrinted.left + double(page % mPages.columns) * mPages.step.h;
    const double top = mPrinted.top + double(page / mPages.columns) * mPages.step.v;
    return TGRect(left, top, left + mPages.tile.h, top + mPages.tile.v) & mPrinted;
}

bool TGCanvasPrintView::print(QPrinter& printer, Platform::PdfLayers* layers)
{
    const StPrinting onPaper(TGPrinting::PrintPoints(mJob.dictionary));
    TGObject::gEnableLayerGrayPatForTrans |= TGPrinting::PrintGrayPatterns(mJob.dictionary);
    const StTGDBZoom zoom(mDB, 1);

    const qint64 pages = pageCount() * std::max<qint64>(std::ssize(mSheets), 1);
    // The job counts pages from 1, this function from 0. With 3 pages for each of 2 sheets, a job
    // for pages 5 to 99 gives `first` 4 and `count` 2. A job that starts at page 7 gives 0, and
    // returns before painting begins.
    const qint64 first = std::max<qint64>(mJob.settings.firstPage, 1) - 1;
    const qint64 count = std::min<qint64>(pages, mJob.settings.lastPage) - first;
    printer.setFullPage(true); // this class applies the margins
    printer.setPageOrientation(mJob.format.IsLandscape() ? QPageLayout::Landscape : QPageLayout::Portrait);
    QPainter painter;
    if (count <= 0 || !painter.begin(&printer))
        return false;
    const qint64 copies = printer.supportsMultipleCopies() ? 1 : printer.copyCount(); // a file gets one
    for (qint64 done = 0; done < count * copies; ++done) {
        if (done > 0 && !printer.newPage())
            return false;
        // For 3 pages and 2 copies, collating gives 0 1 2 0 1 2, otherwise 0 0 1 1 2 2. Printing
        // the last page first reverses the order within these.
        const qint64 inCopy = printer.collateCopies() ? done % count : done / copies;
        const qint64 page =
            first + (printer.pageOrder() == QPrinter::LastPageFirst ? count - 1 - inCopy : inCopy);
        std::optional<StSheetLook> sheet;
        // With 3 pages for each sheet, page 4 is page 1 of the sheet with index 1. The look lasts
        // for one pass of the loop.
        if (!mSheets.empty())
            sheet.emplace(mDB, mSheets[page / pageCount()]);
        const double dotsInAPoint = printer.resolution() / 72.0;
        painter.setTransform(QTransform::fromScale(dotsInAPoint, dotsInAPoint));
        Platform::GraphicsContext context(&painter);
        context.SetDrawsToScreen(false);
        context.KeepLayers(layers);
        if (painter.paintEngine()->type() == QPaintEngine::Picture)
            context.LimitPictures(kPreviewPixels); // a preview keeps the images of all pages in memory
        drawPage(context, page % pageCount());
    }
    // The printer's state is tested after end(), since finishing the output can still fail.
    return painter.end() && printer.printerState() != QPrinter::Error;
}

void TGCanvasPrintView::drawPage(Platform::GraphicsContext& context, qint64 page)
{
    QVariantMap& options = mJob.dictionary;
    const TGRect shown = rectForPage(page);
    TGGraphicsPrintEnvironment env(&context, kThinnestLine);
    {
        const StGraphicsState state(&env);
        // The last step applies first: the page's part moves to the origin, is scaled, and then
        // moves to the corner. With `shown.left` 100, a scale of 0.5 and a corner at 20, x = 140
        // lands at 40.
        context.Concat(QTransform()
                           .translate(mCorner.h, mCorner.v)
                           .scale(mPages.scale, mPages.scale)
                           .translate(-shown.left, -shown.top));
        context.ScaleShadows(mPages.scale);
        if (TGPrinting::TGPrintSettingPrintPageBreaks(options)) {
            // The border is where the next pages begin, and this one can be cut; on the last page, it is the
            // end of the drawing.
            const bool isLastColumn = page % mPages.columns == mPages.columns - 1;
            const bool isLastRow = page / mPages.columns == mPages.rows - 1;
            env.SetStrokeColor(TGGrayColor());
            // Divided by the scale, since the context multiplies by it: the line is equally thin
            // on paper at all scales.
            env.SetLineWidth(kPageBreakWidth / mPages.scale);
            env.StrokeRect(TGRect(shown.left, shown.top,
                                  isLastColumn ? shown.right : shown.left + mPages.step.h,
                                  isLastRow ? shown.bottom : shown.top + mPages.step.v));
        }
        if (TGPrinting::CropMarks(options) && TGPrinting::PrintSource(options) == TGPrintSource::drawing) {
            env.SetStrokeColor(TGBlackColor());
            env.SetLineWidth(kCropMarkWidth / mPages.scale);
            PrintCropMarks(&env, mDB, mPages.scale);
        }
        // Must come after the page border, which lies on the edge of `shown` and would lose the
        // outer half of its line.
        env.ClipToIntersection(shown);
        const bool isSelection = TGPrinting::PrintSource(options) == TGPrintSource::selection;
        mDB->DrawDB(&env, &shown, isSelection ? &TGObject::SelectedObjectTest : nullptr);
    }
    // Outside the block, so that the stamp is placed in points on the paper, without the drawing's
    // scale and clipping.
    if (TGPrinting::PrintTimestamp(options))
        drawTimeStamp(env);
}

void TGCanvasPrintView::drawTimeStamp(TGStrokeworks& env) const
{
    const QString now = QLocale().toString(QDateTime::currentDateTime(), QLocale::ShortFormat);
    env.SetTextSize(kStampSize);
    env.SetTextColor(TGBlackColor());
    env.DrawStringAtPoint(mJob.settings.jobName + u"   "_qs + now,
                          {mMargins.left(), mPaper.v - mMargins.bottom() - kStampSize / 2});
}
