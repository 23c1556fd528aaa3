/*
 * Keeps a pen's width in points, whatever unit it is shown in; the unit matters for the text and
 * for comparing records. The free functions fit widths to a zoom or a resized object and look them
 * up in a pen table. Table lookups and record comparison share SamePenSize(), so widths less than
 * 0.001 apart count as one.
 */
#include "Tessagramdb/Attributes/TGPenRecord.h"

#include "BMUtilities/NumberStrings.h"
#include "BMUtilities/TGStreamBase.h"
#include "Kitextras/Strings.h"
#include "Platform/Bundle.h"
#include "QuorCommon/Crc64.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Attributes/Tables/SharedResourceTable.h"
#include "Tessagramdb/Object/TGObject.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

namespace {

constexpr qint64 kFirstVersionWithFlag = 14;

constexpr const char* kSizeKey = "penSize";
constexpr const char* kUnitKey = "penUnit";

constexpr double kPointsPerInch = 72;
constexpr double kMillimetersPerInch = 25.4;

bool SamePenSize(double a, double b)
{
    return std::abs(a - b) < 0.001;
}

} // namespace

TGPenRecord::TGPenRecord(const QVariant& dictionary)
{
    const QVariantMap entries = dictionary.toMap();
    // A missing entry keeps the member's default instead of turning into 0.
    mPenSize = entries.value(kSizeKey, mPenSize).toDouble();
    mPenUnit = EPenUnit(entries.value(kUnitKey, int(mPenUnit)).toInt());
}

void TGPenRecord::SetLineWidth(double size)
{
    mPenSize = size;
    SetChanged();
}

void TGPenRecord::SetPenUnit(EPenUnit unit)
{
    mPenUnit = unit;
    SetChanged();
}

QString TGPenRecord::PenString() const
{
    const auto text = [](double size, const QString& unit) {
        return StringByRemovingTrailingZerosAndDecimal(NumToString_(size, 4)) +
               Platform::Bundle(u":/Tessagram"_qs).Text(unit);
    };
    switch (mPenUnit) {
    case EPenUnit::points:
        return text(mPenSize, u" pt"_qs);
    case EPenUnit::millimeters:
        // Goes from points to inches to millimeters: 36 points are 0.5 inches, or 12.7 mm.
        return text(mPenSize / kPointsPerInch * kMillimetersPerInch, u" mm"_qs);
    case EPenUnit::inches:
        return text(mPenSize / kPointsPerInch, u" in"_qs);
    }
    // Reached by a unit code outside the enum, which a file can bring in; the size is then shown
    // unconverted.
    return text(mPenSize, {});
}

bool TGPenRecord::operator==(const TGPenRecord& other) const
{
    return mPenUnit == other.mPenUnit && SamePenSize(mPenSize, other.mPenSize);
}

quint64 TGPenRecord::SelfHashID() const
{
    return crc64(crc64(0, &mPenSize, sizeof mPenSize), &mPenUnit, sizeof mPenUnit);
}

TGPenRecord::operator QVariantMap() const
{
    return {{kSizeKey, mPenSize}, {kUnitKey, qlonglong(mPenUnit)}};
}

void TGPenRecord::Put(TGStreamBase& stream) const
{
    stream.PutDouble(mPenSize);
    stream.PutSInt16(qint16(mPenUnit));
    if (stream.streamVersion >= kFirstVersionWithFlag)
        stream.PutBool(true);
}

void TGPenRecord::Get(TGStreamBase& stream)
{
    mPenSize = stream.GetDouble();
    mPenUnit = EPenUnit(stream.GetSInt16());
    // Read only to step over the flag that Put() adds from version 14 on.
    if (stream.streamVersion >= kFirstVersionWithFlag)
        stream.GetBool();
    SetChanged();
}

double GetScaledPenSize(double size, double minimumThinLine, double zoom, bool wysiwyg)
{
    // The product is the width on screen. With a minimum of 1, a width of 2 at zoom 0.25 would
    // show as 0.5, so 4 is returned, which shows as 1. The zoom must be above zero.
    if (size * zoom < minimumThinLine)
        return minimumThinLine / zoom;
    // Dividing by the zoom cancels the magnification: 2 at zoom 4 becomes 0.5 and still shows as
    // 2.
    return zoom > 1 && !wysiwyg ? size / zoom : size;
}

void ScalePenSize(TGObject& object, const TGRect& from, const TGRect& to)
{
    // Ignores extents close to zero, such as the width of a vertical line. Absolute values keep the weight of
    // mirrored objects positive.
    constexpr double kLeastExtent = 1e-6;
    // Stays infinite if both directions are skipped; the size is then not finite and the object
    // keeps its weight.
    double factor = std::numeric_limits<double>::infinity();
    for (const auto& [before, after] : {std::pair(from.Width(), to.Width()), {from.Height(), to.Height()}}) {
        if (std::abs(before) > kLeastExtent && std::abs(after) > kLeastExtent)
            factor = std::min(factor, std::abs(after / before));
    }
    const double size = object.PenSize() * factor;
    if (std::isfinite(size))
        object.SetLineWidth(std::round(size * 1000) / 1000);
}

bool PenSizeExists(double size, const TGPenTableRef& table, TGSharedResource<TGPenRecord>& found)
{
    unsigned long index = 0;
    // Without a match the caller's found is left as it was.
    if (!PenSizeExists(size, index, table))
        return false;
    found = (*table)[index];
    return true;
}

bool PenSizeExists(double size, unsigned long& index, const TGPenTableRef& table)
{
    // Skips null entries, ignores the unit and takes the first match. If there is none, index
    // becomes the table's size.
    const auto found = std::ranges::find_if(
        *table, [size](const auto& pen) { return pen && SamePenSize(pen->PenSize(), size); });
    index = found - table->begin();
    return found != table->end();
}

void AddPenSize(double size, unsigned long& index, const TGPenTableRef& table)
{
    // After a failed search index already names the place where the new pen lands: in a table of
    // five pens it is 5. So it is right whether the pen was found or added.
    if (!PenSizeExists(size, index, table))
        table->emplace_back(TGPenRecord(size));
}
