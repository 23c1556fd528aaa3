#include "Tessagramdb/DB/PageGrid.h"

#include "Tessagramdb/DB/TGPrinting.h"

#include <algorithm>
#include <cmath>

namespace {

/// Papers are known to printers in whole points: less than that is not worth another page.
constexpr double kSliver = 1;
constexpr double kMostPagesASide = 1e4;

qint64 PagesAlong(double length, double tile, double step)
{
    return qint64(std::clamp(1 + std::ceil((length - tile - kSliver) / step), 1.0, kMostPagesASide));
}

} // namespace

PageGrid CutIntoPages(const TGPoint& area, const TGPoint& room, double scale, QVariantMap options)
{
    PageGrid pages{.scale = scale, .tile = {}, .step = {}};
    if (!(area.h > 0 && area.v > 0 && room.h > 0 && room.v > 0 && scale > 0))
        return pages;
    if (TGPrinting::SinglePage(options))
        pages.scale = std::min({scale, room.h / area.h, room.v / area.v});
    const double overlap = std::clamp(TGPrinting::PageOverlap(options), 0.0, std::min(room.h, room.v) / 2);
    pages.tile = room / pages.scale;
    pages.step = (room - TGPoint(overlap, overlap)) / pages.scale;
    pages.columns = PagesAlong(area.h, pages.tile.h, pages.step.h);
    pages.rows = PagesAlong(area.v, pages.tile.v, pages.step.v);
    return pages;
}
