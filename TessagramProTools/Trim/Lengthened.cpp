/*
 * Intersects two objects as if they were extended, and picks the intersections nearest to a click.
 * The constructor reduces an object to one of a few forms, and CrossingsWith splits both sides
 * into separate outlines and intersects them pair by pair. Place turns an intersection into a
 * position along the object, with 0 and 1 at its ends. Holds and FirstFrom rest on that scale, so
 * a change to it affects both.
 */
#include "TessagramProTools/Trim/Lengthened.h"

#include "QuorCommon/TGAngles.h"
#include "QuorCommon/Turns.h"
#include "TessagramPro/Geometry/BezierPoints.h"
#include "TessagramPro/Geometry/Crossings.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Geometry/PlaneLines.h"
#include "TessagramPro/Geometry/PlaneRects.h"
#include "TessagramPro/Operations/BezierShapes.h"
#include "TessagramPro/Operations/LegPicking.h"
#include "TessagramProTools/Trim/MoveEnd.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Geometry/ArcSpan.h"
#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Object/ObjectToPoly.h"

#include <map>

using T = TGObjectType;

namespace {

// Tolerance for a point that lies slightly before the start of an arc. Place shows how it is
// applied.
constexpr double kSameAngle = DegToRad(0.002);
constexpr double kAtEnd = 1e-5; ///< fraction of the length

/// If there are several, only those in view count: beyond its ends, a curve can turn anywhere.
std::vector<Crossing> CurveCrossings(TGPtr<TGDB> db, const TGObject& curve, const TGLine& line)
{
    const TGPolygonRef path = curve.PolygonRef();
    const long lastSegment = LastSegmentIndex(path);
    std::vector<Crossing> found;
    for (long segment = 0; segment <= lastSegment; ++segment) {
        TGPoint p0, p1, p2, p3;
        GetBezPts(path, segment, p0, p1, p2, p3);
        // Only the outer ends of an open path are extended. If the control point there coincides
        // with the end, that end isn't extended.
        const bool goesOnBefore = segment == 0 && !curve.Closed() && p0 != p1;
        const bool goesOnAfter = segment == lastSegment && !curve.Closed() && p2 != p3;
        short last;
        // A cubic segment meets a line in at most three points. `last` is the index of the last
        // one found, so the loop below does nothing if it is negative.
        double t[3];
        GetFernBezXs(p0, p1, p2, p3, line.p1, line.p2, goesOnBefore, goesOnAfter, last, t);
        if (goesOnBefore)
            StripMinTs(last, t);
        if (goesOnAfter)
            StripMaxTs(last, t);
        for (short i = 0; i <= last; ++i) {
            // A hit at parameter 0.25 of segment 2 becomes 2.25. One before the start of the curve
            // becomes negative, such as -0.3.
            found.push_back({{}, double(segment) + t[i]});
            CalcBez(p0, p1, p2, p3, t[i], found.back().point);
        }
    }
    // A single crossing is kept even if it is out of view. With several, the result can become
    // empty.
    if (found.size() > 1)
        std::erase_if(found, [view = db->ViewRect()](const Crossing& crossing) {
            return !view.Contains(crossing.point);
        });
    return found;
}

/// IntLineNOval treats each segment as an infinite line, so points beyond its ends are left out.
void OutlineEllipseCrossings(const TGObject& outline, const TGObject& ellipse, TGPolygonRef& points)
{
    const TGPolygonRef corners = outline.PolygonRef();
    for (int leg = 0; leg < corners.LastIndex(); ++leg) {
        const TGPoint a = corners.GetPoint(leg), b = corners.GetPoint(leg + 1);
        TGPolygonRef found;
        IntLineNOval(a, b, ellipse, found);
        for (const TGPoint& point : found.Points())
            if (PtinLine(a, b, point))
                points.Append(point);
    }
}

} // namespace

// A pick near a corner can give two legs, and one inside the polygon none. The constructor relies
// on this: just one leg means that a side was picked.
std::vector<int> PickedLegs(TGPtr<TGDB> db, const TGObject& polygon, TGPoint pick)
{
    const TGPolygonRef corners = polygon.PolygonRef();
    const double tolerance = GetTestPenWidth(db, polygon.Attributes());
    std::vector<int> legs;
    for (int leg = 0; leg < corners.LastIndex(); ++leg)
        if (MyTestLine(db, corners.GetPoint(leg), corners.GetPoint(leg + 1), pick, tolerance))
            legs.push_back(leg);
    return legs;
}

// The form is chosen by the first test that fits, and an object that fits none keeps
// Form::nothing, for which no crossings are found. A curve that can't be converted to a Bezier
// curve ends up the same way.
Lengthened::Lengthened(TGPtr<TGDB> db, const TGObject& object, TGPoint pick)
{
    if (::IsStraight(object)) {
        mForm = Form::line;
        object.GetLinePts(mLine.p1, mLine.p2);
    } else if (object.ObjectType() == T::dimArc || IsElliptic(object)) {
        mForm = Form::ellipse;
        mShape = object;
    } else if (object.WhatObjInSet(T::smooth, T::bez)) {
        mForm = CurveToBezier(object, mShape) ? Form::curve : Form::nothing;
    } else if (object.WhatObjInSet(T::rect, T::rtRect, T::rrect, T::poly)) {
        mForm = Form::outline;
        // The path is kept even if the form becomes a line below, because Whole needs it to return
        // to the outline.
        mShape = PenPath(object);
        if (const std::vector<int> legs = PickedLegs(db, mShape, pick); legs.size() == 1) {
            mForm = Form::line;
            mLine = {mShape.PolygonRef().GetPoint(legs[0]), mShape.PolygonRef().GetPoint(legs[0] + 1)};
        }
    }
}

Lengthened Lengthened::Whole() const
{
    Lengthened whole = *this;
    if (mShape.ObjectType() == T::poly)
        whole.mForm = Form::outline;
    return whole;
}

double Lengthened::Place(const Crossing& crossing) const
{
    // Projects the point onto the line. From (0, 0) to (10, 0), a crossing at (5, 0) gives 0.5 and
    // one at (15, 0) gives 1.5.
    if (mForm == Form::line)
        return (crossing.point - mLine.p1).Dot(mLine.Delta()) / mLine.Delta().LengthSquared();
    // On a curve of three segments, position 1.5 becomes 0.5.
    if (mForm == Form::curve)
        return crossing.onCurve / double(LastSegmentIndex(mShape.PolygonRef()) + 1);
    if (!IsArc())
        return 0;
    const ArcSpan span(mShape);
    // Measuring starts kSameAngle early and subtracts it again, so a point just before the start
    // gets a tiny negative place instead of almost a full turn. For an arc of 90° from 30°, a
    // point at 29.9995° gives -0.0005 / 90, not about 4.
    return (TurnBetween(span.low - kSameAngle, ArcAngleOf(mShape, crossing.point)) - kSameAngle) /
           span.length;
}

bool Lengthened::Holds(const Crossing& crossing) const
{
    // Accepts places from 0 to 1, with a margin of kAtEnd on both sides. A shape without ends has
    // place 0 throughout, so its crossings count as held.
    return std::abs(Place(crossing) - 0.5) <= 0.5 + kAtEnd;
}

std::vector<Crossing> Lengthened::FirstFrom(TGPoint pick, const std::vector<Crossing>& crossings) const
{
    // A full turn in units of the arc's length, which is 4 for an arc of 90°. It is 0 for other
    // forms, so the shifts below have no effect on them.
    const double turn = IsArc() ? kFullTurn / ArcSpan(mShape).length : 0;
    double picked = Place({pick, mForm == Form::curve ? PositionOn(mShape, pick) : 0});
    // A pick in the gap of an arc is moved to the nearer end. With a turn of 4 the middle of the
    // gap is 2.5, so a pick at 3.5 becomes -0.5, just before the start.
    picked -= picked > (1 + turn) / 2 ? turn : 0;
    std::map<double, Crossing> between, atEnds, beyond;
    for (const Crossing& crossing : crossings) {
        const double place = Place(crossing);
        // If the pick is in the first half, a crossing past the end is counted backwards from the
        // start: with a turn of 4, place 3 becomes -1. Crossings at the same place replace each
        // other in the map, so duplicates count once.
        if (!Holds(crossing)) // an arc is extended from the picked end
            beyond[place > 1 && picked <= 0.5 ? place - turn : place] = crossing;
        else
            (std::abs(place - 0.5) < 0.5 - kAtEnd ? between : atEnds)[place] = crossing;
    }
    const auto& counted = !between.empty() ? between : !atEnds.empty() ? atEnds : beyond;
    // Finds the neighbors of the pick. With crossings at 0.2, 0.7 and 0.9 and a pick at 0.4, the
    // result is 0.7, then 0.2. On a side without crossings, nothing is added.
    const auto next = counted.lower_bound(picked);
    std::vector<Crossing> first;
    if (next != counted.end())
        first.push_back(next->second);
    if (next != counted.begin())
        first.push_back(std::prev(next)->second);
    return first;
}

std::vector<Lengthened> Lengthened::WithoutCuts() const
{
    if (mForm != Form::outline && mForm != Form::curve)
        return {*this};
    std::vector<Lengthened> outlines;
    // Each entry is a copy of this object with another path, so it keeps the form.
    for (const TGPolygonRef& outline : PathsWithoutCuts(mShape))
        outlines.emplace_back(*this).mShape.SetPolygonRef(outline);
    return outlines;
}

std::vector<Crossing> Lengthened::CrossingsWith(TGPtr<TGDB> db, const Lengthened& other) const
{
    std::vector<Crossing> crossings;
    for (const Lengthened& outline : WithoutCuts())
        for (const Lengthened& otherOutline : other.WithoutCuts())
            std::ranges::copy(outline.CrossingsOfOutlines(db, otherOutline), std::back_inserter(crossings));
    return crossings;
}

// A curve with a line is handled first, because only CurveCrossings fills in onCurve. For other
// pairs, the earlier form in the enumeration goes first: an ellipse with a line becomes
// line.Points(ellipse). Reordering Form would break this.
std::vector<Crossing> Lengthened::CrossingsOfOutlines(TGPtr<TGDB> db, const Lengthened& other) const
{
    if (mForm == Form::curve && other.mForm == Form::line)
        return CurveCrossings(db, mShape, other.mLine);
    if (mForm == Form::line && other.mForm == Form::curve)
        return CurveCrossings(db, other.mShape, mLine);
    std::vector<Crossing> crossings;
    for (const TGPoint& point : mForm <= other.mForm ? Points(other) : other.Points(*this))
        crossings.push_back({point});
    return crossings;
}

/// The form of `other` must be the same, or come later in the enumeration.
std::vector<TGPoint> Lengthened::Points(const Lengthened& other) const
{
    TGPolygonRef points;
    if (mForm == Form::line && other.mForm == Form::line) {
        if (TGPoint point; Intersection(mLine.p1, mLine.p2, other.mLine.p1, other.mLine.p2, point))
            points.Append(point);
    } else if (mForm == Form::line && other.mForm == Form::outline) {
        GetLinePolyInx(mLine.p1, mLine.p2, other.mShape, false, points);
    } else if (mForm == Form::line && other.mForm == Form::ellipse) {
        IntLineNOval(mLine.p1, mLine.p2, other.mShape, points);
    } else if (mForm == Form::outline && other.mForm == Form::outline) {
        // Outlines whose bounds don't meet can't cross, which saves comparing their segments.
        if (NaiveSectCDRect(mShape.Bounds(), other.mShape.Bounds()))
            GetPolyPolyInx(mShape, other.mShape, points);
    } else if (mForm == Form::outline && other.mForm == Form::ellipse) {
        OutlineEllipseCrossings(mShape, other.mShape, points);
    } else if (mForm == Form::ellipse && other.mForm == Form::ellipse) {
        IntOvalNOval(mShape, other.mShape, points);
    }
    return points.Points();
}
