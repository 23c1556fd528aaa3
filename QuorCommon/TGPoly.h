#pragma once

#include "QuorCommon/TGLine.h"

#include <vector>

class TGPolygonRef;

/// A polygon or polyline as a value: vertices and a closed flag. A closed one does not store its first vertex
/// twice.
///
/// Edge i leads from vertex i to the next one, the last vertex's edge back to vertex 0. Containment and
/// intersection take all edges. Lengths and positions t (0 at vertex 0, 1 at the path's end) take the closing
/// edge only of a closed polygon, and those by a length table never.
class TGPoly
{
public:
    using LengthTable = std::vector<double>; // the length of the open path up to each vertex

    TGPoly() = default;
    explicit TGPoly(const TGRect& rect);                 // closed
    explicit TGPoly(const std::vector<TGPoint>& points); // closed
    explicit TGPoly(const TGPolygonRef& polygon);
    operator TGPolygonRef() const; // a closed one ends with its first vertex again
    std::ostream& PutTo(std::ostream& out) const;

    bool Closed() const { return mClosed; }
    void Close(bool closed = true) { mClosed = closed; }
    bool Empty() const { return mPoints.empty(); }
    int size() const { return int(mPoints.size()); }
    int LastIndex() const { return size() - 1; }
    int LastGeometryEdge() const { return size() - 1; }
    int LastEdge() const { return size() - (mClosed ? 1 : 2); }
    const std::vector<TGPoint>& Points() const { return mPoints; }
    friend bool operator==(const TGPoly& a, const TGPoly& b)
    {
        return a.mClosed == b.mClosed && a.mPoints == b.mPoints;
    }

    const TGPoint& GetPt(int i) const { return mPoints[i]; }
    void SetPt(int i, const TGPoint& p);
    void Append(const TGPoint& p, bool keepDuplicates = true);
    void AppendUnique(const TGPoint& p) { Append(p, false); }
    void Append(const TGPoly& other, bool keepDuplicates); // both open
    void Insert(int i, const TGPoint& p);
    void Delete(int i);
    void Clear();
    void Reverse();

    TGLine GetEdge(int i) const { return {mPoints[i], mPoints[i == LastIndex() ? 0 : i + 1]}; }
    void GetEdge(int i, TGPoint& start, TGPoint& end) const;

    TGRect Bounds() const;
    bool BoundsValid() const { return mBoundsValid; }
    void CalcBounds() const;
    void InvalBounds() { mBoundsValid = false; }

    void Transform(const TGMatrix3x3& matrix);
    void Offset(const TGPoint& d);
    void Scale(double s);
    void Rotate(double angle);
    void Map(const TGRect& from, const TGRect& to);

    bool Contains(const TGPoint& p) const; // even-odd
    bool Contains(const TGPoly& other) const;
    bool Intersects(const TGLine& line) const;
    bool Intersects(const TGPoly& other) const;
    /// 0 when the inside lies toward the negative angles of the first edge, else 1.
    int Direction() const;

    double Length() const;
    TGPoint TPt(double t) const;
    static void BuildLTable(const TGPoly& polygon, LengthTable& table);
    /// Along the open path; without a table it makes one for this call.
    TGPoint TPt(double t, const LengthTable* table) const;
    /// Becomes n points (2 or more) at equal distances along its open path.
    void DistributePoints(int n, const LengthTable* table);
    TGPoint CalcPtFromEnd(double distance, bool fromStart) const;
    void TrimEnd(double distance, bool atStart);
    /// The t of the path's point nearest to p.
    double FindTValue(const TGPoint& p) const;

    /// Appends the part between t0 and t1.
    void GetTRange(double t0, double t1, TGPoly& out) const;
    void RemoveTRange(double t0, double t1, TGPoly& outA, TGPoly& outB) const;
    TGPoint Divide(double t, TGPoly& outA, TGPoly& outB) const;

    /// The points where the outline crosses a horizontal line, in the order of the edges. An edge on the line
    /// gives both its ends.
    void FindHIntercepts(double v, std::vector<TGPoint>& out) const;
    /// The same into an array of max + 1 points.
    void FindHIntercepts(double v, int max, int& count, TGPoint* out) const;
    bool FindMinAndMaxIntercepts(double v, double& min, double& max) const;
    /// The pieces of a line that lie inside, by growing h, or by growing v when the line is steep.
    std::vector<TGLine> Clip(const TGLine& line) const;
    /// An edge, or all of them, cut wherever other edges cross.
    std::vector<TGLine> CreateEdgeIntersections(int i) const;
    std::vector<TGLine> CreateClippedEdgeSegments() const;
    /// The outline as loops that do not cross themselves.
    std::vector<TGPoly> Simplify() const;

private:
    std::vector<TGPoint> mPoints;
    mutable TGRect mBounds;
    mutable bool mBoundsValid = false;
    bool mClosed = false;
};

template <std::same_as<double> T>
using TGTPoly = TGPoly;
