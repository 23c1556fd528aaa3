#pragma once

#include "QuorCommon/TGLine.h"

#include <memory>
#include <span>
#include <vector>

class QPainterPath;

/// The data that all handles to a polygon share.
struct PolygonData
{
    PolygonData();
    PolygonData(const PolygonData& other); // does not copy the path
    PolygonData& operator=(const PolygonData&) = delete;
    ~PolygonData();

    TGRect bounds;
    std::vector<TGPoint> points;
    std::unique_ptr<QPainterPath> path; // created on demand
    bool boundsValid = false;
    bool closed = false;
};

/// A handle to a shared polygon: a change through one copy affects all copies. Copy() makes an independent
/// polygon. After changing points through Vertices() or Points(), call InvalBounds().
class TGPolygonRef
{
public:
    using PathBuilder = QPainterPath (*)(TGPolygonRef polygon);

    TGPolygonRef();
    explicit TGPolygonRef(const TGRect& rect, double angle = 0);
    explicit TGPolygonRef(const std::vector<TGPoint>& points);
    explicit TGPolygonRef(const QVariantMap& dictionary);
    QVariantMap Dictionary() const;
    QString Description() const;
    std::uint64_t Hash() const;

    TGPolygonRef Copy() const;
    const std::shared_ptr<PolygonData>& InnerPtr() const { return mData; }
    explicit operator bool() const { return mData != nullptr; }
    /// Whether both refer to the same polygon, not just to equal ones.
    friend bool operator==(const TGPolygonRef&, const TGPolygonRef&) = default;

    int size() const { return int(mData->points.size()); }
    int LastIndex() const { return size() - 1; }
    const TGPoint& front() const { return mData->points.front(); }
    const TGPoint& back() const { return mData->points.back(); }
    std::vector<TGPoint>& Vertices() { return mData->points; }
    const std::vector<TGPoint>& Vertices() const { return mData->points; }
    std::vector<TGPoint>& Points() { return mData->points; }
    const std::vector<TGPoint>& Points() const { return mData->points; }

    /// Returns (0, 0) if the index is out of range.
    TGPoint GetPoint(int i) const { return Has(i) ? mData->points[i] : TGPoint(); }
    void SetPoint(int i, const TGPoint& p); // does nothing if the index is out of range
    void Append(const TGPoint& p);
    void Append(const std::vector<TGPoint>& points);
    void Insert(int i, const TGPoint& p);
    void Delete(int i, int count);
    void Resize(int count);

    // These replace all points: by `count` points at (0, 0), by other points, or by a closed rectangle
    // rotated around its center.
    void CFPolygonCreate(int count);
    void CFPolygonCreate(const std::vector<TGPoint>& points);
    void CFPolygonCreate(const TGRect& rect, double angle);

    bool Closed() const { return mData->closed; }
    void SetClosed(bool closed);
    /// Whether the polygon is closed, or the distance between its ends is below the tolerance.
    bool KindOfClosed(double tolerance) const;

    TGRect Bounds() const;
    bool BoundsValid() const { return mData->boundsValid; }
    void CalcBounds() const;
    void InvalBounds();

    void Offset(const TGPoint& d);
    void Scale(double s) { Scale(s, s); }
    void Scale(double sh, double sv);
    void Rotate(double angle, const TGPoint& centre);
    void Map(const TGRect& from, const TGRect& to);
    void Transform(const TGMatrix3x3& matrix);

    /// Two less than the number of points: for a polygon that repeats its first point, leaves out the closing
    /// edge.
    int EdgeCount() const { return size() - 2; }
    int GeometryEdgeCount() const;
    TGLine GetEdge(int i) const; // the edge of the last point leads back to the first one

    /// Uses the even-odd rule, and treats the polygon as closed.
    bool Contains(const TGPoint& p) const;
    bool Contains(const TGRect& rect, bool all) const; // `all`: whether all corners must be inside, or any
    bool Contains(const TGPolygonRef& other, bool all) const;

    /// A path of straight segments. Closed if the distance between the ends is at most 0.5.
    QPainterPath CreateOutline() const;
    /// The path made by the installed builder. Empty if there is none.
    QPainterPath CreatePath() const;
    /// Like CreatePath, but cached until the polygon changes.
    QPainterPath GetPath() const;
    /// Installs the builder for the whole process. Strokeworks calls this at start.
    static void SetBuilPathProc(PathBuilder builder);

private:
    bool Has(int i) const { return i >= 0 && i < size(); }
    template <typename Change>
    void ChangePoints(Change change);

    std::shared_ptr<PolygonData> mData;
};

/// Uses the even-odd rule. The last point is connected to the first.
bool PtInPoly(const TGPoint& p, std::span<const TGPoint> points);
