#pragma once

#include "QuorCommon/TGLine.h"

#include <vector>

class TGPolygonRef;

/// A polygon or polyline with value semantics: vertices and a closed flag. A closed polygon does not repeat
/// its first vertex at the end.
///
/// Edge i connects vertex i to the next one. The edge of the last vertex leads back to vertex 0. Containment
/// and intersections use all edges. Lengths and positions t (0 at vertex 0, 1 at the end of the path) include
/// the last edge only if the polygon is closed. Functions with a length table never include it.
class TGPoly
{
public:
    using LengthTable = std::vector<double>; // length of the open path up to each vertex

    TGPoly() = default;
    explicit TGPoly(const TGRect& rect);                 // closed
    explicit TGPoly(const std::vector<TGPoint>& points); // closed
    explicit TGPoly(const TGPolygonRef& polygon);
    operator TGPolygonRef() const; // if closed, repeats the first vertex at the end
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
    void Append(const TGPoly& other, bool keepDuplicates); // both must be open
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

    bool Contains(const TGPoint& p) const; // uses the even-odd rule
    bool Contains(const TGPoly& other) const;
    bool Intersects(const TGLine& line) const;
    bool Intersects(const TGPoly& other) const;
    /// 0 if the inside is to the left of edge 0, seen with v downward, otherwise 1.
    int Direction() const;

    double Length() const;
    TGPoint TPt(double t) const;
    static void BuildLTable(const TGPoly& polygon, LengthTable& table);
    /// The point at t on the open path. Without a table, computes one for this call.
    TGPoint TPt(double t, const LengthTable* table) const;
    /// Replaces the points by n points (at least 2) at equal distances along the open path.
    void DistributePoints(int n, const LengthTable* table);
    TGPoint CalcPtFromEnd(double distance, bool fromStart) const;
    void TrimEnd(double distance, bool atStart);
    /// The position t of the path's nearest point to p.
    double FindTValue(const TGPoint& p) const;

    /// Appends the part between t0 and t1.
    void GetTRange(double t0, double t1, TGPoly& out) const;
    void RemoveTRange(double t0, double t1, TGPoly& outA, TGPoly& outB) const;
    TGPoint Divide(double t, TGPoly& outA, TGPoly& outB) const;

    /// The points where the outline intersects a horizontal line, in the order of the edges. For an edge on
    /// the line, returns both its ends.
    void FindHIntercepts(double v, std::vector<TGPoint>& out) const;
    /// The same for an array with room for max + 1 points.
    void FindHIntercepts(double v, int max, int& count, TGPoint* out) const;
    bool FindMinAndMaxIntercepts(double v, double& min, double& max) const;
    /// The parts of a line that are inside the polygon, in order of increasing h, or v if the line is steep.
    std::vector<TGLine> Clip(const TGLine& line) const;
    /// Splits one edge, or all edges, at the intersections with other edges.
    std::vector<TGLine> CreateEdgeIntersections(int i) const;
    std::vector<TGLine> CreateClippedEdgeSegments() const;
    /// Converts the outline to loops that don't intersect themselves.
    std::vector<TGPoly> Simplify() const;

private:
    std::vector<TGPoint> mPoints;
    mutable TGRect mBounds;
    mutable bool mBoundsValid = false;
    bool mClosed = false;
};

template <std::same_as<double> T>
using TGTPoly = TGPoly;
