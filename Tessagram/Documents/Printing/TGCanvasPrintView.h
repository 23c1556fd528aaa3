#pragma once

#include "Platform/PrintInfo.h"
#include "Tessagramdb/DB/PageGrid.h"
#include "Tessagramdb/DB/TGPrinting.h"
#include "Tessagramdb/Layers/TGSheet.h"

namespace Platform {
class GraphicsContext;
class PdfLayers;
} // namespace Platform

/// Cuts a drawing into pages and prints them, with lines as lines and texts as texts.
class TGCanvasPrintView
{
public:
    /// The job says what is printed, and how it lies on which paper.
    TGCanvasPrintView(TGPtr<TGDB> db, const Platform::PrintInfo& job);

    /// Each of them in turn, instead of the layers as they are.
    void setSheetsToPrint(std::vector<TGSheet> sheets) { mSheets = std::move(sheets); }

    /// Of one sheet. 0 when there is nothing to print, or no room on the paper.
    qint64 pageCount() const { return mPages.columns * mPages.rows; }
    /// The job's, or less where all is to go on one page.
    double scale() const { return pageCount() > 0 ? mPages.scale : mJob.format.scale; }
    /// The printer has the job's paper. False when it, or its file, has refused, and when the job asks
    /// only for pages beyond the last. See Platform::PrintWhole for the layers.
    bool print(QPrinter& printer, Platform::PdfLayers* layers = nullptr);

private:
    void layOutPages();
    /// What of the drawing the page shows, row by row from 0.
    TGRect rectForPage(qint64 page) const;
    void drawPage(Platform::GraphicsContext& context, qint64 page);
    void drawTimeStamp(TGStrokeworks& env) const;

    TGPtr<TGDB> mDB;
    Platform::PrintInfo mJob;
    std::vector<TGSheet> mSheets;

    // On the paper
    TGPoint mPaper;
    bool mFillsPaper = false;
    QMarginsF mMargins;
    TGRect mRoom;
    TGPoint mCorner; ///< of what a page shows
    TGRect mPrinted; ///< of the drawing
    PageGrid mPages;
};
