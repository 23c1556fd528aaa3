#pragma once

#include "QuorCommon/TGPoint.h"

#include <QVariantMap>

/// How an area of the drawing is cut into printed pages. The sheet shows what the printer will do.
struct PageGrid
{
    double scale = 1; ///< less than was asked for, where one page is to hold all
    // In the drawing
    TGPoint tile; ///< what a page shows
    TGPoint step; ///< from one page to the next: a tile less the overlap
    qint64 columns = 0;
    qint64 rows = 0;
};

/// `room` is that on the paper, in points, and the options are those of TGPrinting. No pages where there is
/// nothing to print, or no room for it.
PageGrid CutIntoPages(const TGPoint& area, const TGPoint& room, double scale, QVariantMap options);
