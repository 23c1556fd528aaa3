#include "Tessagramdb/DB/PageGrid.h"

#include "Tessagramdb/DB/TGPrinting.h"

#include <algorithm>
#include <cmath>

namespace {

/// A remainder that is too small for another page. If paper sizes were rounded to whole points, as printers
/// report them, a drawing can be up to half a point too large for each page.
constexpr double kSliver = 2;
constexpr double kMostPagesASide = 1e4;

} // namespace

qint64 PageMeasure::PagesAlong(Side side, double length) const
{
    if (!(tile.*side > 0))
        return 1;
    const double further = std::ceil((length - tile.*side - kSliver) / step.*side);
    return qint64(std::clamp(1 + further, 1.0, kMostPagesASide));
}

double PageMeasure::LengthOfPages(Side side, qint64 pages) const
{
    return StartOfPage(side, pages - 1) + tile.*side;
}

TGPoint PageMeasure::WholePages(TGPoint size) const
{
    for (const Side side : {&TGPoint::h, &TGPoint::v}) {
        if (tile.*side > 0)
            size.*side = LengthOfPages(side, PagesAlong(side, size.*side));
    }
    return size;
}

PageMeasure MeasurePages(const TGPoint& room, double scale, double overlap)
{
    const double inForce = std::clamp(overlap, 0.0, std::max(std::min(room.h, room.v) / 2, 0.0));
    return {room / scale, (room - TGPoint(inForce, inForce)) / scale};
}

PageMeasure MeasurePages(const TGDB& db)
{
    QVariantMap options = db.PrintInfo().dictionary;
    const double scale = db.PrintScale();
    return MeasurePages(db.PrintableSize() * scale, scale, TGPrinting::PageOverlap(options));
}

PageGrid CutIntoPages(const TGPoint& area, const TGPoint& room, double scale, QVariantMap options)
{
    if (!(area.h > 0 && area.v > 0 && room.h > 0 && room.v > 0 && scale > 0))
        return {};
    if (TGPrinting::SinglePage(options))
        scale = std::min({scale, room.h / area.h, room.v / area.v});
    const PageMeasure pages = MeasurePages(room, scale, TGPrinting::PageOverlap(options));
    return {pages, scale, pages.PagesAlong(&TGPoint::h, area.h), pages.PagesAlong(&TGPoint::v, area.v)};
}
