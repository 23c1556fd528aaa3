/*
 * Edits, measures, hit-tests and converts polygons whose data is shared by all copies of a handle.
 * Bounds and path are caches in that shared data, filled on demand even through const methods.
 * Changes to the points of an existing polygon end in InvalBounds, which drops both caches, while
 * SetClosed drops only the path. The Contains functions all lead to PtInPoly, and GetPath gets its
 * path from the installed builder through CreatePath.
 */
#include "QuorCommon/TGPolygonRef.h"

#include "QuorCommon/TGMatrix3x3.h"

#include <QPainterPath>
#include <QVariantMap>

namespace {

constexpr const char* kPointsKey = "pts";
constexpr const char* kClosedKey = "closed";

TGPolygonRef::PathBuilder sPathBuilder = nullptr;

// Whether all points, or any of them, are in the polygon.
bool ContainsPoints(const TGPolygonRef& polygon, std::span<const TGPoint> points, bool all)
{
    // With no points to test, the answer is `all` itself: all_of gives true and any_of gives
    // false.
    const auto isInside = [&](const TGPoint& p) { return polygon.Contains(p); };
    return all ? std::ranges::all_of(points, isInside) : std::ranges::any_of(points, isInside);
}

} // namespace

// Defined here, like the destructor, because unique_ptr needs the complete QPainterPath, which the
// header only declares.
PolygonData::PolygonData() = default;

// The path stays null and is built again when the copy first needs it, but valid bounds carry
// over.
PolygonData::PolygonData(const PolygonData& other)
    : bounds(other.bounds), points(other.points), boundsValid(other.boundsValid), closed(other.closed)
{
}

PolygonData::~PolygonData() = default;

TGPolygonRef::TGPolygonRef() : mData(std::make_shared<PolygonData>()) {}

TGPolygonRef::TGPolygonRef(const TGRect& rect, double angle) : TGPolygonRef()
{
    CFPolygonCreate(rect, angle);
}

TGPolygonRef::TGPolygonRef(const std::vector<TGPoint>& points) : TGPolygonRef()
{
    mData->points = points;
}

TGPolygonRef::TGPolygonRef(const QVariantMap& dictionary) : TGPolygonRef()
{
    // Missing keys give an open polygon without points, since an invalid QVariant converts to
    // false or to an empty list.
    mData->closed = dictionary.value(kClosedKey).toBool();
    const QVariantList points = dictionary.value(kPointsKey).toList();
    mData->points.reserve(points.size());
    for (const QVariant& point : points)
        mData->points.emplace_back(point.toMap());
}

QVariantMap TGPolygonRef::Dictionary() const
{
    QVariantList points;
    points.reserve(size());
    for (const TGPoint& point : mData->points)
        points += point.Dictionary();
    return {{kPointsKey, points}, {kClosedKey, Closed()}};
}

QString TGPolygonRef::Description() const
{
    QString text = QStringLiteral("{\n");
    for (const TGPoint& point : mData->points)
        text += u'\t' + point.Description() + QStringLiteral(",\n");
    return text + QStringLiteral("}\n");
}

std::uint64_t TGPolygonRef::Hash() const
{
    // Chaining each point's hash into the next makes the order of the points count. The caches
    // stay out, so filling them doesn't change the hash.
    std::uint64_t hash = crc64(0, &mData->closed, 1);
    for (const TGPoint& point : mData->points) {
        const std::uint64_t pointHash = point.Hash();
        hash = crc64(hash, &pointHash, sizeof pointHash);
    }
    return hash;
}

TGPolygonRef TGPolygonRef::Copy() const
{
    TGPolygonRef copy = *this;
    copy.mData = std::make_shared<PolygonData>(*mData);
    return copy;
}

void TGPolygonRef::SetPoint(int i, const TGPoint& p)
{
    if (!Has(i))
        return;
    mData->points[i] = p;
    InvalBounds();
}

void TGPolygonRef::Append(const TGPoint& p)
{
    mData->points.push_back(p);
    InvalBounds();
}

void TGPolygonRef::Append(const std::vector<TGPoint>& points)
{
    const std::vector<TGPoint> added = points; // copied, since they may be the polygon's own points
    mData->points.insert(mData->points.end(), added.begin(), added.end());
    InvalBounds();
}

void TGPolygonRef::Insert(int i, const TGPoint& p)
{
    mData->points.insert(mData->points.begin() + i, p);
    InvalBounds();
}

void TGPolygonRef::Delete(int i, int count)
{
    // `i` and `count` must describe a range within the points, as it isn't checked here the way
    // SetPoint checks its index.
    if (count > 0) {
        const auto first = mData->points.begin() + i;
        mData->points.erase(first, first + count);
    }
    InvalBounds();
}

void TGPolygonRef::Resize(int count)
{
    mData->points.resize(count);
    InvalBounds();
}

void TGPolygonRef::CFPolygonCreate(int count)
{
    Resize(count);
}

void TGPolygonRef::CFPolygonCreate(const std::vector<TGPoint>& points)
{
    mData->points = points;
    InvalBounds();
}

void TGPolygonRef::CFPolygonCreate(const TGRect& rect, double angle)
{
    // GetPt takes the corner modulo 4, so point 4 repeats point 0 and the outline ends where it
    // began.
    mData->points.resize(5);
    for (int i = 0; i < 5; ++i)
        mData->points[i] = rect.GetPt(i);
    if (angle != 0)
        Rotate(angle, rect.MidPt());
    mData->closed = true;
    InvalBounds();
}

void TGPolygonRef::SetClosed(bool closed)
{
    if (mData->closed == closed)
        return;
    mData->closed = closed;
    // The bounds depend only on the points, so they stay valid.
    mData->path.reset();
}

bool TGPolygonRef::KindOfClosed(double tolerance) const
{
    // front() and back() need at least one point. The ends of a single point are at distance 0.
    return Closed() || (size() > 0 && LineLength(front(), back()) < tolerance);
}

TGRect TGPolygonRef::Bounds() const
{
    if (!mData->boundsValid)
        CalcBounds();
    return mData->bounds;
}

void TGPolygonRef::CalcBounds() const
{
    mData->bounds = PointBounds<double>(mData->points);
    mData->boundsValid = true;
}

void TGPolygonRef::InvalBounds()
{
    mData->boundsValid = false;
    mData->bounds.SetNull();
    mData->path.reset();
}

template <typename Change>
void TGPolygonRef::ChangePoints(Change change)
{
    for (TGPoint& point : mData->points)
        change(point);
    InvalBounds();
}

void TGPolygonRef::Offset(const TGPoint& d)
{
    ChangePoints([&](TGPoint& point) { point += d; });
}

void TGPolygonRef::Scale(double sh, double sv)
{
    if (sh != 1 || sv != 1)
        ChangePoints([&](TGPoint& point) { point.Scale(sh, sv); });
}

void TGPolygonRef::Rotate(double angle, const TGPoint& centre)
{
    const double sine = std::sin(angle), cosine = std::cos(angle);
    ChangePoints([&](TGPoint& point) {
        // Turns from +h toward +v: with angle pi/2 around (0, 0), the point (1, 0) goes to (0, 1).
        const TGPoint d = point - centre;
        point = centre + TGPoint(d.h * cosine - d.v * sine, d.h * sine + d.v * cosine);
    });
}

void TGPolygonRef::Map(const TGRect& from, const TGRect& to)
{
    Transform(TGMatrix3x3().Map(from, to));
}

void TGPolygonRef::Transform(const TGMatrix3x3& matrix)
{
    ChangePoints([&](TGPoint& point) { matrix.Transform(point); });
}

int TGPolygonRef::GeometryEdgeCount() const
{
    // The result is the index of the last edge for GetEdge. Four corners give 3, the edge back to
    // corner 0. Five points that repeat the first also give 3, which leaves out the edge without
    // length from point 4 to point 0.
    const bool repeatsFirst = size() > 0 && front() == back();
    return size() - (repeatsFirst ? 2 : 1);
}

TGLine TGPolygonRef::GetEdge(int i) const
{
    return {GetPoint(i), GetPoint(i <= size() - 2 ? i + 1 : 0)};
}

bool TGPolygonRef::Contains(const TGPoint& p) const
{
    return PtInPoly(p, mData->points);
}

bool TGPolygonRef::Contains(const TGRect& rect, bool all) const
{
    // Only the corners are tested, so with a concave polygon all of them can be inside while part
    // of the rectangle is outside.
    const TGPoint corners[] = {rect.TopLeft(), rect.TopRight(), rect.BottomRight(), rect.BottomLeft()};
    return ContainsPoints(*this, corners, all);
}

bool TGPolygonRef::Contains(const TGPolygonRef& other, bool all) const
{
    return ContainsPoints(*this, other.Vertices(), all);
}

QPainterPath TGPolygonRef::CreateOutline() const
{
    QPainterPath path;
    if (size() == 0)
        return path;
    path.moveTo(front());
    for (int i = 1; i < size(); ++i)
        path.lineTo(mData->points[i]);
    if (KindOfClosed(0.5))
        path.closeSubpath();
    return path;
}

QPainterPath TGPolygonRef::CreatePath() const
{
    return sPathBuilder ? sPathBuilder(*this) : QPainterPath();
}

QPainterPath TGPolygonRef::GetPath() const
{
    // Without a builder nothing is cached, so one installed later takes effect on the next call.
    if (!mData->path && sPathBuilder)
        mData->path = std::make_unique<QPainterPath>(CreatePath());
    return mData->path ? *mData->path : QPainterPath();
}

void TGPolygonRef::SetBuilPathProc(PathBuilder builder)
{
    // Paths that are already cached stay until their polygon changes.
    sPathBuilder = builder;
}

bool PtInPoly(const TGPoint& p, std::span<const TGPoint> points)
{
    bool isInside = false;
    if (points.empty())
        return isInside;
    TGPoint previous = points.back();
    for (const TGPoint& point : points) {
        // True if exactly one end of the edge is below p.v or level with it. A vertex on the row
        // thus isn't counted twice where the outline passes through it, and a horizontal edge
        // never counts, which keeps the division below from dividing by 0. In the square from (0,
        // 0) to (10, 10), p = (5, 5) has two such edges, at h = 0 and h = 10. Only the second is
        // to its right, so the flag flips once and p is inside.
        const bool crossesRow = (p.v < previous.v) == (p.v >= point.v);
        if (crossesRow && p.h < (p.v - point.v) * (previous.h - point.h) / (previous.v - point.v) + point.h)
            isInside = !isInside;
        previous = point;
    }
    return isInside;
}
