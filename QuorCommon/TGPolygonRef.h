#pragma once

#include "QuorCommon/TGLine.h"

#include <memory>
#include <span>
#include <vector>

class QPainterPath;

/// What the handles to one polygon share.
struct PolygonData
{
    PolygonData();
    PolygonData(const PolygonData& other); // without the path
    PolygonData& operator=(const PolygonData&) = delete;
    ~PolygonData();

    TGRect bounds;
    std::vector<TGPoint> points;
    std::unique_ptr<QPainterPath> path; // made when first asked for
    bool boundsValid = false;
    bool closed = false;
};

/// A handle to a polygon. Copies share the polygon: what one changes all see. Copy() makes an independent
/// one. Whoever changes the points through Vertices() or Points() calls InvalBounds() afterwards.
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
    /// Whether both are the same polygon, not only alike.
    friend bool operator==(const TGPolygonRef&, const TGPolygonRef&) = default;

    int size() const { return int(mData->points.size()); }
    int LastIndex() const { return size() - 1; }
    const TGPoint& front() const { return mData->points.front(); }
    const TGPoint& back() const { return mData->points.back(); }
    std::vector<TGPoint>& Vertices() { return mData->points; }
    const std::vector<TGPoint>& Vertices() const { return mData->points; }
    std::vector<TGPoint>& Points() { return mData->points; }
    const std::vector<TGPoint>& Points() const { return mData->points; }

    /// Beyond the ends (0, 0).
    TGPoint GetPoint(int i) const { return Has(i) ? mData->points[i] : TGPoint(); }
    void SetPoint(int i, const TGPoint& p); // beyond the ends nothing
    void Append(const TGPoint& p);
    void Append(const std::vector<TGPoint>& points);
    void Insert(int i, const TGPoint& p);
    void Delete(int i, int count);
    void Resize(int count);

    // Replace all points: by so many (0, 0), by others, or by a rectangle turned about its middle, closed.
    void CFPolygonCreate(int count);
    void CFPolygonCreate(const std::vector<TGPoint>& points);
    void CFPolygonCreate(const TGRect& rect, double angle);

    bool Closed() const { return mData->closed; }
    void SetClosed(bool closed);
    /// Closed, or its ends lie closer together than the tolerance.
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

    /// Two less than points: of a polygon that repeats its first point, the closing edge is left out.
    int EdgeCount() const { return size() - 2; }
    int GeometryEdgeCount() const;
    TGLine GetEdge(int i) const; // the last point's edge leads back to the first

    /// Even-odd; the polygon counts as closed.
    bool Contains(const TGPoint& p) const;
    bool Contains(const TGRect& rect, bool all) const; // all corners or any
    bool Contains(const TGPolygonRef& other, bool all) const;

    /// Straight segments through the points, closed when the ends lie within 0.5.
    QPainterPath CreateOutline() const;
    /// The path as the installed builder makes it; empty without one.
    QPainterPath CreatePath() const;
    /// The same, kept until the polygon changes.
    QPainterPath GetPath() const;
    /// The drawing surface installs the one builder of the process at start.
    static void SetBuilPathProc(PathBuilder builder);

private:
    bool Has(int i) const { return i >= 0 && i < size(); }
    template <typename Change>
    void ChangePoints(Change change);

    std::shared_ptr<PolygonData> mData;
};

/// Even-odd; the last point is joined to the first.
bool PtInPoly(const TGPoint& p, std::span<const TGPoint> points);
