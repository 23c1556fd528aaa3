#pragma once

#include "QuorCommon/TGAngles.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/InformArea.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGObject.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <random>
#include <sstream>
#include <vector>

// Rotated scenes must lead to rotated results. Each case is written once, without rotation and near the
// origin, and runs in every pose:
//
//     for (const Pose& pose : kPoses) {
//         Scene scene(pose, {LineShape({0, 0}, {100, 0})});
//         CutWithLine(&scene.db, pose(TGLine({40, -10}, {40, 10})));
//         EXPECT_TRUE(scene.Shows({LineShape({0, 0}, {40, 0}), LineShape({40, 0}, {100, 0})}));
//         EXPECT_TRUE(scene.UndoRestores());
//     }

// Shapes. Angles are in degrees. Those of arcs start at the top and run clockwise.

inline TGObject LineShape(const TGPoint& from, const TGPoint& to, TGObjectType kind = TGObjectType::line)
{
    TGObject line(kind);
    line.SetLinePts(from, to);
    return line;
}

/// For all kinds that are defined by a rectangle.
inline TGObject BoxShape(TGObjectType kind, const TGRect& box)
{
    TGObject shape(kind);
    shape.SetUnRtRect(box);
    return shape;
}

inline TGObject CircleShape(const TGPoint& centre, double radius)
{
    return BoxShape(TGObjectType::oval, TGRect(centre, radius, radius));
}

inline TGObject ArcShape(const TGRect& ellipse, double start, double sweep)
{
    TGObject arc = BoxShape(TGObjectType::arc, ellipse);
    arc.SetFillPattern({});
    arc.SetStartAngle(DegToRad(start));
    arc.SetArcAngle(DegToRad(sweep));
    return arc;
}

inline TGObject ArcShape(const TGPoint& centre, double radius, double start, double sweep)
{
    return ArcShape(TGRect(centre, radius, radius), start, sweep);
}

/// Closed if the last point equals the first.
inline TGObject PolyShape(const std::vector<TGPoint>& points, TGObjectType kind = TGObjectType::poly)
{
    TGObject polygon(kind);
    polygon.SetPolygonRef(TGPolygonRef(points));
    polygon.SetClosed(points.size() > 2 && points.front() == points.back());
    return polygon;
}

inline TGPoint RandomPoint(std::mt19937& random, double reach = 100)
{
    std::uniform_real_distribution<double> coordinate(-reach, reach);
    return {coordinate(random), coordinate(random)};
}

/// Rotates around the origin, then moves.
struct Pose
{
    double angle = 0;
    TGPoint shift;
    bool reversed = false; ///< draws lines, arcs and polygons in the opposite direction

    TGPoint operator()(TGPoint point) const
    {
        point.Rotate(angle);
        return point + shift;
    }

    TGLine operator()(const TGLine& line) const
    {
        const TGPoint a = (*this)(line.p1), b = (*this)(line.p2);
        return reversed ? TGLine(b, a) : TGLine(a, b);
    }

    /// Returns a copy. Rectangles, ovals and arcs may become their rotated kinds.
    TGObject operator()(const TGObject& object) const
    {
        using T = TGObjectType;
        TGObject posed = object.Copy();
        if (posed.WhatObjInSet(T::line, T::dimLine, T::guideLine)) {
            posed.SetLine((*this)(posed.Line()));
            return posed;
        }
        if (reversed && posed.WhatObjInSet(T::arc, T::rtArc))
            posed.ReverseArc();
        if (reversed && posed.WhatObjInSet(T::poly, T::smooth, T::bez))
            std::ranges::reverse(posed.PolygonRef().Points());
        if (angle != 0)
            posed.Rotate(nullptr, angle, {});
        posed.Offset(nullptr, shift);
        return posed;
    }

    friend std::ostream& operator<<(std::ostream& out, const Pose& pose)
    {
        return out << "turned by " << RadToDeg(pose.angle) << ", shifted to (" << pose.shift.h << ", "
                   << pose.shift.v << ")" << (pose.reversed ? ", reversed" : "");
    }
};

inline const Pose kPoses[] = {
    {0, {}, false},
    {0, {}, true},
    {DegToRad(90), {}, false},
    {DegToRad(180), {-300, 70}, true},
    {DegToRad(270), {250000, -130000}, false},
    {DegToRad(37), {11, 13}, false},
    {DegToRad(143.7), {-250000, 130000}, true},
    {DegToRad(301.3), {0.1, 0.7}, true},
};

// Comparing

/// Independent copies of all objects that are not deleted, in drawing order.
inline std::vector<TGObject> LiveObjects(const TGObjectList& list)
{
    std::vector<TGObject> live;
    for (const TGObject& object : list)
        if (object.NotEmptyObject() && !object.Deleted()) {
            live.push_back(object.Copy());
            live.back().SetLocked(object.Locked());
        }
    return live;
}

inline double TotalLength(const std::vector<TGObject>& objects)
{
    double length = 0;
    for (const TGObject& object : objects)
        length += ObjectPerimeter(&object);
    return length;
}

/// The points of an object's outline; for arcs, without the lines to the center. If there is no outline, two
/// corners of the bounds.
inline std::vector<TGPoint> Outline(TGObject object, double tolerance = 0.01)
{
    if (object.ObjectType() == TGObjectType::dimLine)
        return {object.Line().p1, object.Line().p2};
    object.SetFillPattern({});
    const TGPolygonRef outline = BuildObjectPoly(&object, tolerance);
    if (outline.size() == 0)
        return {object.Bounds().TopLeft(), object.Bounds().BottomRight()};
    return outline.Points();
}

/// Infinite if a coordinate is not a number.
inline double DistanceTo(const std::vector<TGPoint>& outline, const TGPoint& point)
{
    double nearest = INFINITY;
    for (std::size_t i = 0; i < outline.size(); ++i) {
        const TGLine edge(outline[i], outline[std::min(i + 1, outline.size() - 1)]);
        nearest = std::min(nearest, LineLength(edge.NearestPt(point), point));
    }
    return nearest;
}

/// Whether both objects have the same outline, in either direction and of any kind. If one of them is a
/// curve, the tolerance is at least 0.05.
inline bool SameShape(const TGObject& a, const TGObject& b, double tolerance = 1e-6);

/// Whether these are the same objects, in any order.
inline testing::AssertionResult SameShapes(std::vector<TGObject> actual,
                                           const std::vector<TGObject>& expected, double tolerance = 1e-6)
{
    const auto describe = [](const std::vector<TGObject>& objects) {
        std::ostringstream text;
        text.precision(10);
        for (const TGObject& object : objects) {
            const std::vector<TGPoint> outline = Outline(object);
            text << "\n  kind " << int(object.ObjectType()) << " from (" << outline.front().h << ", "
                 << outline.front().v << ") to (" << outline.back().h << ", " << outline.back().v
                 << "), length " << ObjectPerimeter(&object);
        }
        return text.str();
    };
    std::vector<TGObject> missing;
    for (const TGObject& wanted : expected) {
        const auto match = std::ranges::find_if(
            actual, [&](const TGObject& found) { return SameShape(found, wanted, tolerance); });
        if (match == actual.end())
            missing.push_back(wanted);
        else
            actual.erase(match);
    }
    if (missing.empty() && actual.empty())
        return testing::AssertionSuccess();
    return testing::AssertionFailure()
           << "\nmissing:" << describe(missing) << "\nsurplus:" << describe(actual);
}

inline bool SameShape(const TGObject& a, const TGObject& b, double tolerance)
{
    using T = TGObjectType;
    if (a.WhatObjInSet(T::grp, T::xtnlGrp) || b.WhatObjInSet(T::grp, T::xtnlGrp))
        return a.ObjectType() == b.ObjectType() &&
               SameShapes(LiveObjects(a.GroupList()), LiveObjects(b.GroupList()), tolerance);
    for (const TGObject* object : {&a, &b})
        if (object->WhatObjInSet(T::rrect, T::arc, T::rtArc, T::oval, T::rOval, T::smooth, T::bez, T::kPath))
            tolerance = std::max(tolerance, 0.05);
    const auto liesOn = [tolerance](const std::vector<TGPoint>& points, const std::vector<TGPoint>& outline) {
        return std::ranges::all_of(points,
                                   [&](const TGPoint& p) { return DistanceTo(outline, p) <= tolerance; });
    };
    const std::vector<TGPoint> first = Outline(a), second = Outline(b);
    return first == second || (liesOn(first, second) && liesOn(second, first)); // the first is usually enough
}

/// Compares exactly, including kinds, order, attributes and locks.
inline bool Identical(const std::vector<TGObject>& first, const std::vector<TGObject>& second)
{
    return std::ranges::equal(first, second, [](const TGObject& a, const TGObject& b) {
        if (a.ObjectType() != b.ObjectType() || a.Locked() != b.Locked() ||
            a.AttributeRef() != b.AttributeRef())
            return false;
        if (a.WhatObjInSet(TGObjectType::grp, TGObjectType::xtnlGrp))
            return Identical(LiveObjects(a.GroupList()), LiveObjects(b.GroupList()));
        return Outline(a, 1) == Outline(b, 1);
    });
}

/// A drawing that contains the objects in a pose. The undo step for the operation is already open.
class Scene
{
public:
    Scene(const Pose& pose, const std::vector<TGObject>& objects) : pose(pose)
    {
        db.SetUndo();
        for (const TGObject& object : objects) {
            TGObject* stored = db.CurrentList().Append(&db, pose(object));
            stored->SetSelected(object.Selected());
            stored->SetLocked(object.Locked());
        }
        mBefore = Objects();
        db.SetUndo();
    }

    /// The index includes deleted objects.
    TGObjectSpec operator[](unsigned long index) { return {index, db.CurrentList()}; }
    std::vector<TGObject> Objects() { return LiveObjects(db.CurrentList()); }
    const std::vector<TGObject>& Before() const { return mBefore; }

    /// Whether the drawing contains exactly these objects, which are given without the pose.
    testing::AssertionResult Shows(std::vector<TGObject> expected, double tolerance = 1e-6)
    {
        for (TGObject& object : expected)
            object = pose(object);
        return SameShapes(Objects(), expected, tolerance) << "\n" << pose;
    }

    testing::AssertionResult Unchanged()
    {
        if (Identical(Objects(), mBefore))
            return testing::AssertionSuccess();
        return testing::AssertionFailure()
               << "the drawing differs, " << pose << SameShapes(Objects(), mBefore).message();
    }

    testing::AssertionResult UndoRestores()
    {
        db.Undo();
        return Unchanged();
    }

    const Pose pose;
    TGDB db;

private:
    std::vector<TGObject> mBefore;
};

/// The text that the dimension shows.
inline QString TextOf(const TGObject& dimension)
{
    if (dimension.ObjectType() != TGObjectType::grp)
        return dimension.WhatObjInSet(TGObjectType::dimLine, TGObjectType::dimArc) ? dimension.DimText()
                                                                                   : QString();
    QString text;
    for (const TGObject& member : LiveObjects(dimension.GroupList()))
        text += TextOf(member);
    return text;
}
