#pragma once

#include "QuorCommon/TGPoly.h"
#include "QuorCommon/TGPolygonRef.h"

#include <iosfwd>
#include <vector>

enum class TPolyOp { Difference, Intersection, ExclusiveOr, Union };

/// One closed outline of a region, or of a hole in it. The first vertex is not repeated at the end.
class T_contour
{
public:
    T_contour() = default;
    explicit T_contour(const TGRect& rect);
    explicit T_contour(const TGPoly& polygon); // from the last vertex to the first
    explicit T_contour(const TGPolygonRef& polygon);
    T_contour(std::istream& in, bool withHoleFlags);
    void Put(std::ostream& out, bool withHoleFlags) const;

    /// Closed by its repeated first point, not by its flag.
    TGPolygonRef ConvertToFPoly() const;

    int size() const { return int(vertices.size()); }
    std::vector<TGPoint>& Vertices() { return vertices; }
    const std::vector<TGPoint>& Vertices() const { return vertices; }
    TGRect Bounds() const { return PointBounds<double>(vertices); }

    bool isHole = false;
    std::vector<TGPoint> vertices;
};

/// A region that contours bound by the even-odd rule.
class T_clip_polygon
{
public:
    T_clip_polygon() = default;
    explicit T_clip_polygon(const TGRect& rect) : mContours{T_contour(rect)} {}
    explicit T_clip_polygon(const TGPolygonRef& polygon) : mContours{T_contour(polygon)} {}
    T_clip_polygon(std::istream& in, bool withHoleFlags) { Get(in, withHoleFlags); }

    void AddContour(const T_contour& contour) { mContours.push_back(contour); }
    void AddContour(const TGPolygonRef& polygon); // from the last point to the first

    T_clip_polygon Clip(const T_clip_polygon& other, TPolyOp operation) const;

    int NumContours() const { return int(mContours.size()); }
    const std::vector<T_contour>& Contours() const { return mContours; }
    TGPolygonRef ConvertToFPoly(int contour) const { return mContours[contour].ConvertToFPoly(); }
    TGRect Bounds() const;

    /// Text: the number of contours, and for each the number of vertices, the hole flag when asked for, and
    /// the vertices. Reading stops where the text ends or makes no sense.
    void Put(std::ostream& out, bool withHoleFlags) const;
    void Get(std::istream& in, bool withHoleFlags);

private:
    std::vector<T_contour> mContours;
};

std::ostream& operator<<(std::ostream& out, const T_clip_polygon& polygon);

/// The contour moved outward by the distance, or inward by a negative one. Corners are mitred, and cut off
/// where the point would lie more than so many distances away. A contour can fall into several, or vanish.
T_clip_polygon OffsetContour(const T_contour& contour, double distance, double longestMitre = 2);

/// What any of the contours covers, whichever way round each of them runs.
T_clip_polygon UnionOf(const std::vector<T_contour>& contours);

/// The result may be one of the operands. Its contours do not overlap, and each part is followed by its
/// holes.
void T_polygon_clip(TPolyOp operation, const T_clip_polygon& subject, const T_clip_polygon& clip,
                    T_clip_polygon& result);
