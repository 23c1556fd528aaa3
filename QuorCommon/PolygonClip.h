#pragma once

#include "QuorCommon/TGPoly.h"
#include "QuorCommon/TGPolygonRef.h"

#include <iosfwd>
#include <vector>

enum class TPolyOp { Difference, Intersection, ExclusiveOr, Union };

/// A closed outline of a region or of a hole in it. The first vertex is not repeated at the end.
class T_contour
{
public:
    T_contour() = default;
    explicit T_contour(const TGRect& rect);
    explicit T_contour(const TGPoly& polygon); // in reverse order
    explicit T_contour(const TGPolygonRef& polygon);
    T_contour(std::istream& in, bool withHoleFlags);
    void Put(std::ostream& out, bool withHoleFlags) const;

    /// The result repeats its first point at the end, and its Closed flag is not set.
    TGPolygonRef ConvertToFPoly() const;

    int size() const { return int(vertices.size()); }
    std::vector<TGPoint>& Vertices() { return vertices; }
    const std::vector<TGPoint>& Vertices() const { return vertices; }
    TGRect Bounds() const { return PointBounds<double>(vertices); }

    bool isHole = false;
    std::vector<TGPoint> vertices;
};

/// A region bounded by contours, with the even-odd rule.
class T_clip_polygon
{
public:
    T_clip_polygon() = default;
    explicit T_clip_polygon(const TGRect& rect) : mContours{T_contour(rect)} {}
    explicit T_clip_polygon(const TGPolygonRef& polygon) : mContours{T_contour(polygon)} {}
    T_clip_polygon(std::istream& in, bool withHoleFlags) { Get(in, withHoleFlags); }

    void AddContour(const T_contour& contour) { mContours.push_back(contour); }
    void AddContour(const TGPolygonRef& polygon); // in reverse order

    T_clip_polygon Clip(const T_clip_polygon& other, TPolyOp operation) const;

    int NumContours() const { return int(mContours.size()); }
    const std::vector<T_contour>& Contours() const { return mContours; }
    TGPolygonRef ConvertToFPoly(int contour) const { return mContours[contour].ConvertToFPoly(); }
    TGRect Bounds() const;

    /// As text: the number of contours, and for each contour the number of vertices, optionally the hole
    /// flag, and the vertices. Get stops at invalid or missing data.
    void Put(std::ostream& out, bool withHoleFlags) const;
    void Get(std::istream& in, bool withHoleFlags);

private:
    std::vector<T_contour> mContours;
};

std::ostream& operator<<(std::ostream& out, const T_clip_polygon& polygon);

/// Moves the contour outward, or inward if the distance is negative. Corners are mitered, but cut off if the
/// tip would be farther away than `longestMitre` times the distance. The result can have several contours or
/// none.
T_clip_polygon OffsetContour(const T_contour& contour, double distance, double longestMitre = 2);

/// The area covered by any of the contours, in whichever direction they run.
T_clip_polygon UnionOf(const std::vector<T_contour>& contours);

/// `result` may be one of the operands. Its contours don't overlap, and the holes of each part follow it.
void T_polygon_clip(TPolyOp operation, const T_clip_polygon& subject, const T_clip_polygon& clip,
                    T_clip_polygon& result);
