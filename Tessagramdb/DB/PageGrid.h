#pragma once

#include "QuorCommon/TGPoint.h"

#include <QVariantMap>

class TGDB;

/// How pages lie side by side in a drawing: for whoever prints on them, shows them, or measures by them.
struct PageMeasure
{
    using Side = double TGPoint::*;

    TGPoint tile; ///< what a page shows
    TGPoint step; ///< from one page to the next: a tile less the overlap

    /// How many it takes to cover a length. One where margins leave no page.
    qint64 PagesAlong(Side side, double length) const;
    double LengthOfPages(Side side, qint64 pages) const;
    /// From 0.
    double StartOfPage(Side side, qint64 page) const { return double(page) * step.*side; }
    /// The size of the pages that cover it. A side stays as it is where margins leave no page.
    TGPoint WholePages(TGPoint size) const;
};

/// `room` and `overlap` are those on the paper, in points.
PageMeasure MeasurePages(const TGPoint& room, double scale, double overlap);
/// As the last print of the drawing took them, at its scale even if all was shrunk to one page then.
PageMeasure MeasurePages(const TGDB& db);

/// How an area of the drawing is cut into printed pages. The sheet shows what the printer will do.
struct PageGrid : PageMeasure
{
    double scale = 1; ///< less than was asked for, where one page is to hold all
    qint64 columns = 0;
    qint64 rows = 0;
};

/// `room` is that on the paper, in points, and the options are those of TGPrinting. No pages where there is
/// nothing to print, or no room for it.
PageGrid CutIntoPages(const TGPoint& area, const TGPoint& room, double scale, QVariantMap options);
