#include "Tessagramdb/Geometry/FillScan.h"

#include "QuorCommon/TGLog.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr long kMostLines = 1'000'000;
constexpr std::size_t kMostCrossings = 4'000'000;

/// The visible horizontal lines, by number. The position of a line does not depend on which part is visible.
struct ScanLines
{
    ScanLines(const TGRect& bounds, double spacing, double offset, const TGRect* visible)
        : start(bounds.top + std::fmod(offset, spacing)), spacing(spacing)
    {
        const double top = visible ? std::max(bounds.top, visible->top) : bounds.top;
        const double bottom = visible ? std::min(bounds.bottom, visible->bottom) : bounds.bottom;
        unseen = std::ceil((top - start) / spacing);
        count = std::max(0.0, std::ceil((bottom - start) / spacing) - unseen);
    }

    double At(long line) const { return start + (unseen + double(line)) * spacing; }
    /// Returns the last line at or above v; the first line if v is not a number.
    long Before(double v) const
    {
        const double line = (v - start) / spacing - unseen;
        return line > 0 ? long(std::min(line, count)) : 0;
    }

    double start;
    double spacing;
    double unseen;
    double count;
};

struct Crossing
{
    long line;
    double h;

    auto operator<=>(const Crossing&) const = default;
};

/// An edge includes its upper end but not its lower end, so that a line through a vertex crosses the outline
/// once. Horizontal edges are never crossed.
void AddCrossings(const ScanLines& lines, const TGPoint& a, const TGPoint& b,
                  std::vector<Crossing>& crossings)
{
    const double upper = std::min(a.v, b.v), lower = std::max(a.v, b.v);
    const double slope = (a.h - b.h) / (a.v - b.v);
    for (long line = lines.Before(upper); double(line) < lines.count; ++line) {
        const double v = lines.At(line);
        if (!(v < lower) || crossings.size() > kMostCrossings)
            return;
        if (v >= upper)
            crossings.push_back({line, a.h - (a.v - v) * slope});
    }
}

} // namespace

std::vector<TGLine> CalcScrnFillLines(const TGPolygonRef& polygon, double spacing, double offset,
                                      const TGRect* visible)
{
    constexpr double kLeastSpacing = 0x1p-23;
    constexpr double kLeastLength = 1e-5;
    if (polygon.size() == 0)
        return {};
    const ScanLines lines(polygon.Bounds(), spacing, offset, visible);
    if (!(spacing >= kLeastSpacing && lines.count <= kMostLines)) {
        TGLogError("CalcScrnFillLines scanIncrement too small");
        return {};
    }

    const std::vector<TGPoint>& points = polygon.Points();
    std::vector<Crossing> crossings;
    for (std::size_t i = 0; i < points.size(); ++i)
        AddCrossings(lines, points[i], points[(i + 1) % points.size()], crossings);
    if (crossings.size() > kMostCrossings) {
        TGLogError("CalcScrnFillLines crosses the outline too often");
        return {};
    }
    std::ranges::sort(crossings);

    std::vector<TGLine> inside;
    inside.reserve(crossings.size() / 2);
    for (std::size_t i = 0; i + 1 < crossings.size();) {
        const Crossing &from = crossings[i], &to = crossings[i + 1];
        if (from.line != to.line) {
            ++i;
            continue;
        }
        const double v = lines.At(from.line);
        if (to.h - from.h > kLeastLength)
            inside.push_back({TGPoint(from.h, v), TGPoint(to.h, v)});
        i += 2;
    }
    return inside;
}
