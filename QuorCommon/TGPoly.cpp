/*
 * Keeps a polygon as a list of vertices with a closed flag, and answers questions about it by
 * walking its edges. Changing the points marks the cached bounds stale, and the next Bounds() call
 * recomputes them. Positions t are fractions of the length: FindTValue turns a point into t, TPt
 * turns t into a point, and GetTRange, RemoveTRange and Divide cut the outline at such positions,
 * appending the pieces to the caller's polygons. A length table lets repeated lookups search
 * instead of summing the edges again.
 */
#include "QuorCommon/TGPoly.h"

#include "QuorCommon/PutNumbers.h"
#include "QuorCommon/TGMatrix3x3.h"
#include "QuorCommon/TGPolygonRef.h"

#include <cassert>
#include <limits>
#include <ostream>

TGPoly::TGPoly(const TGRect& rect)
    : mPoints{rect.TopLeft(), rect.TopRight(), rect.BottomRight(), rect.BottomLeft()}, mClosed(true)
{
}

TGPoly::TGPoly(const std::vector<TGPoint>& points) : mPoints(points), mClosed(true) {}

TGPoly::TGPoly(const TGPolygonRef& polygon) : mPoints(polygon.Vertices()), mClosed(polygon.Closed()) {}

TGPoly::operator TGPolygonRef() const
{
    TGPolygonRef polygon(mPoints);
    // The result spells out the closing edge, so a closed A B C becomes A B C A. A list that
    // already ends at its first point is left as it is.
    const bool repeatsFirst = size() > 1 && mPoints.front() == mPoints.back();
    if (mClosed && !Empty() && !repeatsFirst)
        polygon.Append(mPoints.front());
    polygon.SetClosed(mClosed);
    return polygon;
}

std::ostream& TGPoly::PutTo(std::ostream& out) const
{
    PutNumbers(out, {double(mClosed), double(size())});
    for (const TGPoint& point : mPoints)
        point.PutTo(out << ' ');
    return out;
}

void TGPoly::SetPt(int i, const TGPoint& p)
{
    mPoints[i] = p;
    InvalBounds();
}

void TGPoly::Append(const TGPoint& p, bool keepDuplicates)
{
    if (!keepDuplicates && !Empty() && mPoints.back() == p)
        return;
    mPoints.push_back(p);
    InvalBounds();
}

void TGPoly::Append(const TGPoly& other, bool keepDuplicates)
{
    assert(!mClosed && !other.mClosed);
    // The fixed count and the copied point let a polygon be appended to itself: the loop ends, and
    // growing the vector can't invalidate the argument.
    for (int i = 0, count = other.size(); i < count; ++i)
        Append(TGPoint(other.mPoints[i]), keepDuplicates);
}

void TGPoly::Insert(int i, const TGPoint& p)
{
    mPoints.insert(mPoints.begin() + i, p);
    InvalBounds();
}

void TGPoly::Delete(int i)
{
    mPoints.erase(mPoints.begin() + i);
    InvalBounds();
}

void TGPoly::Clear()
{
    // The closed flag survives. An empty polygon has null bounds, so the cache can be marked valid
    // at once.
    mPoints.clear();
    mBounds.SetNull();
    mBoundsValid = true;
}

void TGPoly::Reverse()
{
    std::ranges::reverse(mPoints);
    InvalBounds();
}

void TGPoly::GetEdge(int i, TGPoint& start, TGPoint& end) const
{
    const TGLine edge = GetEdge(i);
    start = edge.p1;
    end = edge.p2;
}

TGRect TGPoly::Bounds() const
{
    if (!mBoundsValid)
        CalcBounds();
    return mBounds;
}

void TGPoly::CalcBounds() const
{
    mBounds = PointBounds<double>(mPoints);
    mBoundsValid = true;
}

void TGPoly::Transform(const TGMatrix3x3& matrix)
{
    for (TGPoint& point : mPoints)
        matrix.Transform(point);
    InvalBounds();
}

void TGPoly::Offset(const TGPoint& d)
{
    Transform(TGMatrix3x3().Translate(d));
}

void TGPoly::Scale(double s)
{
    Transform(TGMatrix3x3().Scale(s));
}

void TGPoly::Rotate(double angle)
{
    Transform(TGMatrix3x3().Rotate(angle));
}

void TGPoly::Map(const TGRect& from, const TGRect& to)
{
    Transform(TGMatrix3x3().Map(from, to));
}

// Even-odd test: counts the edges crossed to the left of p, and an odd number means inside.
// Starting at the last point includes the closing edge even if the polygon is open.
bool TGPoly::Contains(const TGPoint& p) const
{
    if (Empty() || !Bounds().Contains(p))
        return false;
    bool isInside = false;
    TGPoint d = mPoints.back();
    for (const TGPoint& e : mPoints) {
        // The range includes its lower end but not its upper one, so a vertex shared by a rising
        // and a falling edge isn't miscounted. Horizontal edges have an empty range, which also
        // keeps the division from being by zero.
        if (std::min(d.v, e.v) <= p.v && p.v < std::max(d.v, e.v) &&
            p.h > d.h - (d.v - p.v) * (d.h - e.h) / (d.v - e.v))
            isInside = !isInside;
        d = e;
    }
    return isInside;
}

bool TGPoly::Contains(const TGPoly& other) const
{
    if (other.Empty())
        return true;
    if (!Bounds().Contains(other.Bounds()))
        return false;
    return other.size() == 1 ||
           std::ranges::all_of(other.mPoints, [&](const TGPoint& p) { return Contains(p); });
}

// Tests a point one unit to the side of the first edge's middle, so that edge needs a length. For
// a rectangle built from (0, 0) to (10, 10), that point is (5, -1), which is outside, so the
// result is 1.
int TGPoly::Direction() const
{
    const TGLine edge = GetEdge(0);
    const TGPoint d = edge.Delta() / edge.Length();
    return Contains(edge.MidPt() + TGPoint(d.v, -d.h)) ? 0 : 1;
}

double TGPoly::Length() const
{
    double length = 0;
    for (int i = 0; i <= LastEdge(); ++i)
        length += GetEdge(i).Length();
    return length;
}

TGPoint TGPoly::TPt(double t) const
{
    if (t == 0)
        return mPoints.front();
    // Needs at least one point. With edges of 30 and 10, t = 0.5 asks for distance 20, two thirds
    // along the first edge. If t is above 1 or rounding carries the distance past the last edge,
    // the loop falls through to the end point.
    if (t != 1) {
        const double wanted = t * Length();
        double before = 0;
        for (int i = 0; i <= LastEdge(); ++i) {
            const TGLine edge = GetEdge(i);
            const double length = edge.Length();
            if (wanted <= before + length)
                return length == 0 ? edge.p1 : edge.TPt((wanted - before) / length);
            before += length;
        }
    }
    return mClosed ? mPoints.front() : mPoints.back();
}

// Entry i is the distance from the first point to point i, without a closing edge. The table must
// be empty on entry, or its indices won't match the points.
void TGPoly::BuildLTable(const TGPoly& polygon, LengthTable& table)
{
    table.reserve(polygon.mPoints.size());
    table.push_back(0);
    for (int i = 1; i < polygon.size(); ++i)
        table.push_back(table.back() + LineLength(polygon.mPoints[i - 1], polygon.mPoints[i]));
}

TGPoint TGPoly::TPt(double t, const LengthTable* table) const
{
    if (t < 1e-4)
        return mPoints.front();
    LengthTable ownTable;
    if (!table) {
        BuildLTable(*this, ownTable);
        table = &ownTable;
    }
    const double wanted = std::min(t, 1.0) * table->back();
    // Finding the first entry greater than the wanted distance keeps the divisor below positive,
    // even with duplicate points. In a table of 0, 30, 30, 40, distance 30 gives k = 2 and
    // fraction 0.
    const auto end = std::ranges::upper_bound(*table, wanted);
    if (end == table->end())
        return mPoints.back();
    const auto k = end - table->begin() - 1;
    return ::TPt(mPoints[k], mPoints[k + 1], (wanted - (*table)[k]) / ((*table)[k + 1] - (*table)[k]));
}

void TGPoly::DistributePoints(int n, const LengthTable* table)
{
    LengthTable ownTable;
    if (!table) {
        BuildLTable(*this, ownTable);
        table = &ownTable;
    }
    // TPt still reads the old points, so the new ones are collected separately. With n = 5 they
    // lie at t = 0, 0.25, 0.5, 0.75 and 1. A table passed by the caller no longer fits afterward.
    std::vector<TGPoint> points(n);
    for (int i = 0; i < n; ++i)
        points[i] = TPt(double(i) / (n - 1), table);
    mPoints = std::move(points);
    mClosed = false;
    InvalBounds();
}

TGPoint TGPoly::CalcPtFromEnd(double distance, bool fromStart) const
{
    const double length = Length();
    const double t = length == 0 ? 0 : distance / length;
    return TPt(fromStart ? t : 1 - t, nullptr);
}

void TGPoly::TrimEnd(double distance, bool atStart)
{
    if (!(distance > 0 && distance < Length()))
        return;
    // The cut point must be found before the points are reversed or erased. Reversing lets the
    // same loop trim either end.
    const TGPoint end = CalcPtFromEnd(distance, atStart);
    if (!atStart)
        Reverse();
    // For points at 0, 10, 20 and 30 on a line and a distance of 15, this drops the first two, and
    // the cut point at 15 goes in front of 20.
    int removed = 0;
    for (double length = 0; length < distance && removed < LastIndex(); ++removed)
        length += LineLength(mPoints[removed], mPoints[removed + 1]);
    mPoints.erase(mPoints.begin(), mPoints.begin() + removed);
    Insert(0, end);
    if (!atStart)
        Reverse();
}

double TGPoly::FindTValue(const TGPoint& p) const
{
    double nearest = std::numeric_limits<double>::max();
    double position = 0;
    double length = 0;
    for (int i = 0; i <= LastEdge(); ++i) {
        const TGLine edge = GetEdge(i);
        const TGPoint q = edge.TPt(edge.FindTValue(p));
        const double distance = LineLength(p, q);
        // On a tie, the earlier edge wins.
        if (distance < nearest) {
            nearest = distance;
            position = length + LineLength(edge.p1, q);
        }
        length += edge.Length();
    }
    return length == 0 ? 0 : position / length;
}

void TGPoly::GetTRange(double t0, double t1, TGPoly& out) const
{
    const double length = Length();
    out.Append(TPt(t0));
    double position = 0;
    for (int i = 0; i <= LastEdge(); ++i) {
        const TGLine edge = GetEdge(i);
        position += edge.Length();
        // Takes the vertices strictly between the cuts, since the cut points are added separately.
        // With four edges of 10, the range 0.25 to 0.75 yields the points at 10, 20 and 30.
        if (position >= t1 * length)
            break;
        if (position > t0 * length)
            out.AppendUnique(edge.p2);
    }
    out.AppendUnique(TPt(t1));
}

void TGPoly::RemoveTRange(double t0, double t1, TGPoly& outA, TGPoly& outB) const
{
    if (t0 > t1) {
        GetTRange(t1, t0, outA);
    } else if (mClosed) {
        // The two remaining pieces meet at the start point, so they join into one that runs from
        // t1 through the start to t0. outB is scratch space here and ends up empty. Both outputs
        // must be open, as Append asserts.
        GetTRange(0, t0, outB);
        GetTRange(t1, 1, outA);
        outA.Append(outB, false);
        outB.Clear();
    } else {
        GetTRange(0, t0, outA);
        GetTRange(t1, 1, outB);
    }
}

TGPoint TGPoly::Divide(double t, TGPoly& outA, TGPoly& outB) const
{
    // Removing an empty range leaves the cut point at the end of one piece and the start of the
    // next, or at both ends of the single piece from a closed polygon.
    RemoveTRange(t, t, outA, outB);
    return TPt(t);
}
