/*
 * Works out how many decimals a size needs on screen, and which color goes with its unit. Some
 * sizes reveal by their value alone that they were typed. The others are recognized by the list of
 * noted sizes, which NoteTypedSize fills and DecimalsOf searches by exact value in points.
 */
#include "TessagramPro/Settings/SizeUnit.h"

#include "TessagramPro/Runtime/LibraryVariables.h"
#include "TessagramPro/Runtime/ProceduralTool.h"

std::vector<double> gTypedSizes;

namespace {

constexpr int kMostDecimals = 6;

const StoredSetting kStored("TypedSizes", gTypedSizes);

/// Whether this cannot be a tool's first size, so that the user must have typed it.
bool CanOnlyBeTyped(aFWSizeUnit unit, double points)
{
    // 2.5 millimeters are about 7.087 points, no whole number of quarter points, so they were
    // typed. 36 points are 12.7 millimeters but also 144 quarters, so they stay ambiguous.
    constexpr int kPartsOfAPoint = 4, kMostOfMillimetres = 4;
    const int decimals = DecimalsFor(points / PointsIn(unit));
    if (unit != kSizeInMillimetres)
        return decimals < kMostDecimals;
    return decimals <= kMostOfMillimetres && std::fmod(points * kPartsOfAPoint, 1) != 0;
}

} // namespace

int DecimalsFor(double value, int least)
{
    int decimals = least;
    // For 2.5 the first pass is 0.5 away from a whole number, the second tests 25 and stops with
    // 1.
    for (; decimals < kMostDecimals; ++decimals) {
        const double shifted = value * std::pow(10, decimals);
        if (std::abs(shifted - std::round(shifted)) < 1e-7)
            break;
    }
    return decimals;
}

int DecimalsOf(aFWSizeUnit unit, double points)
{
    const bool isTyped =
        CanOnlyBeTyped(unit, points) || std::ranges::find(gTypedSizes, points) != gTypedSizes.end();
    return isTyped ? DecimalsFor(points / PointsIn(unit), DecimalsOf(unit)) : DecimalsOf(unit);
}

void NoteTypedSize(aFWSizeUnit unit, double points)
{
    constexpr size_t kMostSizes = 100;
    // A size that already shows all its decimals needs no entry. This also keeps a noted size from
    // being added again.
    if (DecimalsOf(unit, points) >= DecimalsFor(points / PointsIn(unit)))
        return;
    gTypedSizes.push_back(points);
    if (gTypedSizes.size() > kMostSizes)
        gTypedSizes.erase(gTypedSizes.begin());
}

Platform::Color ColorOf(aFWSizeUnit unit)
{
    if (unit == kSizeInMillimetres)
        return NSMetricMeasureColor();
    return unit == kSizeInInches ? NSEnglishMeasureColor() : Platform::Color();
}
