/*
 * Converts drawing objects to paths and back. ObjToPath() appends an outline, taking round shapes
 * from RoundOutline(), point lists from their polygon, and other kinds from ObjectToPoly(). In the
 * other direction, PlainObjectsOf() splits a path with Subpaths(), turns each piece into a Bezier
 * object with PathToObj() and simplifies it with OptimizeBez(). Bezier objects store three points
 * per node, a handle, the node and a handle, and the functions here depend on that order.
 */
#include "Tessagramdb/Object/PathObjects.h"

#include "QuorCommon/TGMatrix3x3.h"
#include "QuorCommon/TGPath.h"
#include "QuorCommon/Turns.h"
#include "Tessagramdb/Geometry/CBezierConvert.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

using T = TGObjectType;

TGPath TGObject::Path() const
{
    // An object whose record is not a path yields an empty path.
    const auto* data = RecordAs<TGPathDataRef>();
    return data ? data->Path() : TGPath();
}

void TGObject::SetPath(const TGPath& path)
{
    ReplaceRecord(TGPathDataRef(path));
}

namespace {

/// Splits a path into its subpaths.
class SubpathCollector : public TGPathActions
{
public:
    std::vector<TGPath> subpaths;

protected:
    // Each move starts a new path at the end of the list, and the segments that follow go there.
    void MoveTo(const TGPoint& point) override { subpaths.emplace_back().MoveTo(point); }
    void LineTo(const TGPoint& point) override { Open().LineTo(point); }
    void CurveTo(const TGPoint& control1, const TGPoint& control2, const TGPoint& end) override
    {
        Open().CurveTo(control1, control2, end);
    }
    void ClosePath() override { Open().ClosePath(); }

private:
    /// After ClosePath() without a MoveTo(), the next subpath starts where the closed one started.
    TGPath& Open()
    {
        if (subpaths.empty() || subpaths.back().empty())
            MoveTo(GetStartPt());
        return subpaths.back();
    }
};

} // namespace

std::vector<TGPath> Subpaths(const TGPath& path)
{
    SubpathCollector collector;
    path.ForAll(collector);
    return collector.subpaths;
}

void AddSubpaths(const TGPath& more, TGPath& path)
{
    more.ForAll([&path](const TGPoint& point) { path.MoveTo(point); },
                [&path](const TGPoint& point) { path.LineTo(point); },
                [&path](const TGPoint& control1, const TGPoint& control2, const TGPoint& end) {
                    path.CurveTo(control1, control2, end);
                },
                [&path] { path.ClosePath(); });
}

TGPath RoundOutline(const TGObject& object)
{
    const TGRect box = object.UnRtRect();
    const TGPoint radii = box.Size() / 2;
    TGPath outline;
    if (object.ObjectType() == T::rrect) {
        outline.RRect(box, object.OvalRad());
    } else if (object.WhatObjInSet(T::oval, T::rOval)) {
        outline.Arc(box.MidPt(), radii.h, radii.v, 0, 2 * kPi);
        outline.ClosePath();
    } else {
        // The object's angles are a quarter turn ahead of those of the path, so a start angle of 0
        // becomes -kPi / 2. The outline is not closed, which keeps the arc open.
        outline.Arc(box.MidPt(), radii.h, radii.v, object.StartAngle() - kPi / 2, object.ArcAngle());
    }
    // A plain oval is left out, so its outline stays unturned.
    if (object.WhatObjInSet(T::rrect, T::rtArc, T::rOval))
        outline.Transform(TGMatrix3x3().Rotate(object.RotationAngle(), box.MidPt()));
    return outline;
}

bool ObjToPath(const TGObject& object, TGPath& path)
{
    switch (object.ObjectType()) {
    case T::rrect:
    case T::rtArc:
    case T::rOval:
        AddSubpaths(RoundOutline(object), path);
        return true;
    case T::poly:
        FPolyToPath(object.PolygonRef(), object.Closed(), path);
        return true;
    case T::smooth:
        FPolySmoothToPath(object.PolygonRef(), object.Closed(), path);
        return true;
    case T::bez:
        FPolyBezToPath(object.PolygonRef(), object.Closed(), path);
        return true;
    case T::kPath: {
        TGPolygonRef curve;
        bool closed;
        // The path becomes a single curve first, so its subpaths end up joined as in PathToObj().
        // AddSubpaths() keeps them apart.
        PathToTGBezier(object.Path(), curve, closed);
        FPolyBezToPath(curve, closed, path);
        return true;
    }
    default: {
        const TGObject polygon = ObjectToPoly(object, TGUserDefaults::PolyError());
        // Without an outline, the caller's path stays untouched.
        if (polygon.EmptyObject())
            return false;
        FPolyToPath(polygon.PolygonRef(), polygon.Closed(), path);
        return true;
    }
    }
}

bool PathToObj(const TGPath& path, TGObject& object)
{
    constexpr int kPointsOfTwoNodes = 6;
    TGPolygonRef curve;
    bool closed = false;
    PathToTGBezier(path, curve, closed);
    // One node has only three points and can't form a segment. The object is reset, so nothing of
    // its former content remains.
    if (curve.size() < kPointsOfTwoNodes) {
        object = TGObject();
        return false;
    }
    object = TGObject(T::bez);
    object.SetPolygonRef(curve);
    object.SetClosed(closed);
    return true;
}

void OptimizeBez(TGObject& object)
{
    const TGPolygonRef curve = object.PolygonRef();
    TGPolygonRef polygon;
    // Nodes are at indices 1, 4, 7 and so on. With 6 points the loop visits 1 and 4 and stops at
    // 7.
    for (int node = 1; node + 1 < curve.size(); node += 3) {
        const TGPoint point = curve.GetPoint(node);
        // One handle off its node makes a curve. The object is changed only after the loop, so
        // returning here leaves it as it was.
        if (curve.GetPoint(node - 1) != point || curve.GetPoint(node + 1) != point)
            return;
        polygon.Append(point);
    }
    polygon.SetClosed(curve.Closed());
    object.SetPolygonRef(polygon);
    object.SetObjectType(T::poly);
    if (polygon.size() == 2)
        PolyToLine(&object);
}

std::vector<TGObject> PlainObjectsOf(const TGObject& path)
{
    std::vector<TGObject> objects;
    for (const TGPath& subpath : Subpaths(path.Path())) {
        TGObject plain;
        // Subpaths with fewer than two nodes are dropped, so there may be fewer objects than
        // subpaths.
        if (!PathToObj(subpath, plain))
            continue;
        OptimizeBez(plain);
        // PathToObj() creates a new object, so the look of the path has to be copied to it.
        plain.SetAttributeRef(path.AttributeRef());
        plain.Select();
        objects.push_back(plain);
    }
    return objects;
}
