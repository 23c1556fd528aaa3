/*
 * Adds the geometry of the paper to the dictionary of print settings, and restores it from there.
 * Writing stores it twice: as a plain paper size, and as a versioned entry with margins and
 * orientation. Reading first takes both entries out and lets PrintInfo parse the rest. It then
 * prefers the versioned entry, and falls back to the plain size if that entry is unusable.
 */
#include "BMUtilities/PrintInfoDictionary.h"

#include "Platform/PrintInfo.h"
#include "Platform/Values.h"
#include "QuorCommon/TGPoint.h"

#include <cmath>

using Platform::PageFormat;
using Platform::PrintInfo;

namespace {

const QString kPaperSize = u"NSPrintPaperSize"_qs;
const QString kGeometry = u"TessagramPrintPaperGeometry"_qs;
const QString kArchive = u"TessagramPrintInfoArchive"_qs; // written by another system
// TakeGeometry accepts only exactly this number. After a change, geometry in existing files is
// ignored and only their paper size is used.
constexpr int kGeometryVersion = 1;

QVariantMap GeometryOf(const PageFormat& format)
{
    return {{u"version"_qs, kGeometryVersion},
            {u"width"_qs, format.paperSize.width()},
            {u"height"_qs, format.paperSize.height()},
            {u"orientation"_qs, int(format.orientation)},
            {u"top"_qs, format.printerMargins.top()},
            {u"left"_qs, format.printerMargins.left()},
            {u"bottom"_qs, format.printerMargins.bottom()},
            {u"right"_qs, format.printerMargins.right()}};
}

bool LeavesRoom(const QSizeF& paper, const QMarginsF& margins)
{
    // The lower limit of 0 matters for negative margins: a width of 0 with margins of -5 and -5
    // would otherwise pass, as 0 > -10.
    return paper.width() > qMax(0.0, margins.left() + margins.right()) &&
           paper.height() > qMax(0.0, margins.top() + margins.bottom());
}

/// Reads the geometry if it leaves a printable area. Otherwise returns false.
bool TakeGeometry(const QVariantMap& stored, PageFormat& format)
{
    if (Platform::ToInteger(stored.value(u"version"_qs)) != kGeometryVersion)
        return false;
    bool complete = true;
    // Collects failures in `complete`, so the six numbers can be read first and tested once.
    const auto number = [&](const QString& key) {
        const QVariant value = stored.value(key);
        complete &= Platform::IsNumber(value) && std::isfinite(value.toDouble());
        return value.toDouble();
    };
    const QSizeF size(number(u"width"_qs), number(u"height"_qs));
    const QMarginsF margins(number(u"left"_qs), number(u"top"_qs), number(u"right"_qs), number(u"bottom"_qs));
    // `format` must still be unchanged here, because TakePaperSize continues with its margins
    // after a failure.
    if (!complete || !LeavesRoom(size, margins))
        return false;

    format.paperSize = size;
    format.printerMargins = margins;
    const qlonglong orientation = Platform::ToInteger(stored.value(u"orientation"_qs));
    const bool isKnown = orientation >= int(PageFormat::Orientation::Portrait) &&
                         orientation <= int(PageFormat::Orientation::ReverseLandscape);
    // An unknown orientation doesn't reject the geometry. The range is checked before the cast to
    // the enumeration.
    format.orientation = isKnown ? PageFormat::Orientation(orientation) : PageFormat::Orientation::Portrait;
    return true;
}

/// Reads the size of the paper in its actual orientation. Some files contain nothing else.
void TakePaperSize(const QVariant& stored, PageFormat& format)
{
    TGPoint size(stored.toMap());
    if (ValidatePoint(size) || !LeavesRoom(QSizeF(size), format.printerMargins))
        return;
    const bool isLandscape = size.h > size.v;
    // The format keeps the size upright and the rotation separately: a stored size of 792 x 612
    // becomes 612 x 792 with Landscape. A square counts as Portrait.
    format.paperSize = isLandscape ? QSizeF(size.v, size.h) : QSizeF(size);
    format.orientation = isLandscape ? PageFormat::Orientation::Landscape : PageFormat::Orientation::Portrait;
}

} // namespace

QVariantMap PrintInfoToDictionary(const PrintInfo& info)
{
    QVariantMap stored = info.ToDictionary();
    stored.insert(kPaperSize, TGPoint(info.PaperSize()).Dictionary());
    stored.insert(kGeometry, GeometryOf(info.format));
    return stored;
}

PrintInfo PrintInfoFromDictionary(const QVariantMap& stored)
{
    QVariantMap values = stored;
    values.remove(kArchive);
    // take() also removes the entry, so PrintInfo::FromDictionary doesn't get to see it.
    const QVariantMap geometry = values.take(kGeometry).toMap();
    const QVariant paperSize = values.take(kPaperSize);
    PrintInfo info = PrintInfo::FromDictionary(values);
    // This has to follow FromDictionary, which creates the format that is changed here and whose
    // margins limit the plain size.
    if (!TakeGeometry(geometry, info.format))
        TakePaperSize(paperSize, info.format);
    return info;
}
