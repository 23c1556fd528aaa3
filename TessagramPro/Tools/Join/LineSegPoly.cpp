/*
 * Splits a polygon into sides that can be changed one by one and puts them together again. Each
 * side caches its length and angle. Deleting only marks a side, so indexes stay valid until Purge
 * removes it. ConvertToPolygon doesn't look at the marks, so Purge has to come first.
 */
#include "TessagramPro/Tools/Join/LineSegPoly.h"

#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlaneLines.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "Tessagramdb/Object/TGObject.h"

#include <algorithm>

namespace {

constexpr double kSamePlace = 0.001;

} // namespace

LineSeg::LineSeg(TGPoint start, TGPoint end) : mA(start), mB(end)
{
    Measure();
}

// Must run after each change of an end point, or the cached values no longer fit the side.
void LineSeg::Measure()
{
    mLength = LineLength(mA, mB);
    mAngle = GetAngle(mA, mB);
}

void LineSeg::SetA(TGPoint point, double leastLength)
{
    mA = point;
    Measure();
    mIsShort = leastLength > mLength;
}

void LineSeg::SetB(TGPoint point, double leastLength)
{
    mB = point;
    Measure();
    mIsShort = leastLength > mLength;
}

void LineSeg::Reverse()
{
    // The length stays the same, so only the angle is computed anew.
    std::swap(mA, mB);
    mAngle = GetAngle(mA, mB);
}

bool LineSeg::Horizontal() const
{
    return IsHorizontal(mA, mB);
}

bool LineSeg::Vertical() const
{
    return IsVertical(mA, mB);
}

bool LineSeg::SameX(const LineSeg& other) const
{
    return std::abs(mA.h - other.mA.h) < kSamePlace;
}

bool LineSeg::SameY(const LineSeg& other) const
{
    return std::abs(mA.v - other.mA.v) < kSamePlace;
}

void LineSeg::AppendToHatch(TGObject& hatch) const
{
    AppendHatchPt(mA, hatch);
    AppendHatchPt(mB, hatch);
}

LineSegPoly::LineSegPoly(const TGObject& polygon) : mClosed(true)
{
    const std::vector<TGPoint>& points = polygon.PolygonRef().Points();
    // Makes one side fewer than there are points, and none for a single point. The closing side
    // exists only if the last point repeats the first.
    for (size_t index = 1; index < points.size(); ++index)
        mSegments.emplace_back(points[index - 1], points[index]);
}

long LineSegPoly::IndexPlus(long index, long offset) const
{
    const long count = long(mSegments.size()), sum = index + offset;
    // With 4 sides, 3 + 2 gives 1 and 0 - 1 gives 3. An offset larger than the number of sides
    // would leave the range.
    return sum >= count ? sum - count : sum < 0 ? sum + count : sum;
}

void LineSegPoly::LabelShort(double leastLength)
{
    // Unlike in SetA and SetB, a side of exactly this length counts as short.
    for (LineSeg& segment : mSegments)
        segment.SetIsShort(leastLength >= segment.Length());
}

void LineSegPoly::Purge()
{
    std::erase_if(mSegments, [](const LineSeg& segment) { return !segment.OK(); });
}

void LineSegPoly::ReverseAndPurge()
{
    Purge();
    // Both steps are needed: A-B, B-C first becomes B-C, A-B and then C-B, B-A, which is connected
    // again.
    std::ranges::reverse(mSegments);
    std::ranges::for_each(mSegments, &LineSeg::Reverse);
}

TGObject LineSegPoly::ConvertToPolygon() const
{
    std::vector<TGPoint> points;
    if (!mSegments.empty())
        points.push_back(mSegments.front().A());
    // The starts of later sides are ignored: (0,0)-(4,0) and (5,0)-(5,3) give (0,0), (4,0), (5,3).
    for (const LineSeg& segment : mSegments)
        points.push_back(segment.B());
    TGObject polygon(TGObjectType::poly);
    polygon.SetPolygonRef(TGPolygonRef(points));
    polygon.SetClosed(mClosed);
    return polygon;
}
