#pragma once

#include "Platform/PrintInfo.h"
#include "Tessagramdb/DB/PageGrid.h"
#include "Tessagramdb/DB/TGPrinting.h"
#include "Tessagramdb/Layers/TGSheet.h"

namespace Platform {
class GraphicsContext;
class PdfLayers;
} // namespace Platform

/// Divides a drawing into pages and prints them. Lines stay lines and text stays text in the output.
class TGCanvasPrintView
{
public:
    /// The job defines what is printed, the paper and the layout.
    TGCanvasPrintView(TGPtr<TGDB> db, const Platform::PrintInfo& job);

    /// Prints these sheets one after the other, instead of the visible layers.
    void setSheetsToPrint(std::vector<TGSheet> sheets) { mSheets = std::move(sheets); }

    /// The number of pages for one sheet. 0 if there is nothing to print, or no room on the paper.
    qint64 pageCount() const { return mPages.columns * mPages.rows; }
    /// The job's scale, or a smaller one if everything must fit on one page.
    double scale() const { return pageCount() > 0 ? mPages.scale : mJob.format.scale; }
    /// The printer must be set to the job's paper. Returns false if the printer or its file fails, or if the
    /// job only asks for pages after the last one. For `layers`, see Platform::PrintWhole.
    bool print(QPrinter& printer, Platform::PdfLayers* layers = nullptr);

private:
    void layOutPages();
    /// The part of the drawing on a page. Pages are numbered from 0, row by row.
    TGRect rectForPage(qint64 page) const;
    void drawPage(Platform::GraphicsContext& context, qint64 page);
    void drawTimeStamp(TGStrokeworks& env) const;

    TGPtr<TGDB> mDB;
    Platform::PrintInfo mJob;
    std::vector<TGSheet> mSheets;

    // On the paper
    TGPoint mPaper;
    QMarginsF mMargins;
    TGRect mRoom;
    TGPoint mCorner; ///< of the printed part of the drawing
    TGRect mPrinted; ///< the printed part, in the coordinates of the drawing
    PageGrid mPages;
};
