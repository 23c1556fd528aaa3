#include "Tessagramdb/Files/PreviewPicture.h"

#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <algorithm>
#include <cmath>

void PreviewPicture::Invalidate(const TGRect& rect)
{
    if (image.isNull() || rect.Null())
        return;
    constexpr double kCell = 64; // so that many small changes result in few parts
    // When the user has zoomed in, thin pens and point marks cover a smaller area than in this picture.
    const double margin = TGUserDefaults::SelectionHandleRadius() + 2 / pixelsPerPoint;
    const auto cell = [&](double edge, int most) {
        return int(std::clamp(std::floor(edge * pixelsPerPoint / kCell), -1.0, most / kCell + 1) * kCell);
    };
    const QPoint from(cell(rect.left - margin, image.width()), cell(rect.top - margin, image.height()));
    const QPoint to(cell(rect.right + margin, image.width()), cell(rect.bottom + margin, image.height()));
    stale += QRect(from, to + QPoint(kCell - 1, kCell - 1)) & image.rect();
}
