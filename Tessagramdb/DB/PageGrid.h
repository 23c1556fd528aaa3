#pragma once

#include "QuorCommon/TGPoint.h"

#include <QVariantMap>

class TGDB;

/// How pages are arranged side by side in a drawing. Used for printing, for showing page breaks and for
/// measuring.
struct PageMeasure
{
    using Side = double TGPoint::*;

    TGPoint tile; ///< the part of the drawing that a page shows
    TGPoint step; ///< the distance between adjacent pages: a tile minus the overlap

    /// The number of pages that cover a length. Returns 1 if the margins leave no room.
    qint64 PagesAlong(Side side, double length) const;
    double LengthOfPages(Side side, qint64 pages) const;
    /// The first page is page 0.
    double StartOfPage(Side side, qint64 page) const { return double(page) * step.*side; }
    /// Returns the size of the pages that cover this size. A side for which the margins leave no room is not
    /// changed.
    TGPoint WholePages(TGPoint size) const;
};

/// `room`, the printable size of the paper, and `overlap` are in points on paper.
PageMeasure MeasurePages(const TGPoint& room, double scale, double overlap);
/// Uses the paper, margins, overlap and scale of the drawing's last print job. Ignores that the job may have
/// been scaled down to fit one page.
PageMeasure MeasurePages(const TGDB& db);

/// How an area of the drawing is divided into printed pages. The canvas shows the same pages that are
/// printed.
struct PageGrid : PageMeasure
{
    double scale = 1; ///< smaller than requested if everything must fit on one page
    qint64 columns = 0;
    qint64 rows = 0;
};

/// `room` is the printable size of the paper in points, and `options` are those of TGPrinting. Returns no
/// pages if the area is empty or there is no room for it.
PageGrid CutIntoPages(const TGPoint& area, const TGPoint& room, double scale, QVariantMap options);
