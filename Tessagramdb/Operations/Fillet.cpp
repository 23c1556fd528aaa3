/*
 * Rounds corners between straight sides and changes the lines or the polygon to meet the arc.
 * Fillet() does the geometry for both Fillet2Lines() and FilletPoly(), on copies of the sides, and
 * both return before changing the drawing if it fails. On success the copies end at the tangent
 * points: Fillet2Lines() extends, trims or splits each line there, and FilletPoly() puts a row of
 * points between them in place of the corner.
 */
#include "Tessagramdb/Operations/Fillet.h"

#include "BMUtilities/SystemExtensions.h"
#include "QuorCommon/ArcFunctions.h"
#include "QuorCommon/TGAngles.h"
#include "QuorCommon/Turns.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/Corner.h"
#include "Tessagramdb/Geometry/Intersections.h"
#include "Tessagramdb/Geometry/ObjectPolygons.h"
#include "Tessagramdb/Geometry/Pieces.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Operations/ReplaceWithPieces.h"
#include "Tessagramdb/Operations/TrimExtend.h"
#include "Tessagramdb/Preferences/PreferredLength.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

namespace {

constexpr double kSmallestSine = 1e-9;

TGPoint Moved(const TGPoint& point, double distance, double direction)
{
    return point + TGPoint(std::cos(direction), std::sin(direction)) * distance;
}

/// The tangent points are as far from the vertex as the pick, but always a little inside both lines.
double AutomaticTangentDistance(const Corner& corner, const TGPoint& pick)
{
    constexpr double kMargin = 0.5;
    const double most = std::min(corner.first.farthest, corner.second.farthest) - kMargin;
    const double least = std::max(corner.first.nearest, corner.second.nearest) + kMargin;
    const double distance = LineLength(pick, corner.vertex);
    // The upper limit is tested first, so it wins if a short side leaves `most` below `least`.
    // With sides from 0 to 10 and 0 to 30, a pick 40 away gives 9.5.
    return distance > most ? most : std::max(distance, least);
}

/// Points from one end of the fillet to the other, including both. Empty if the fillet is too flat for a
/// single step.
std::vector<TGPoint> FilletPoints(const TGRect& circle, double start, double sweep, const TGPoint& from,
                                  const TGPoint& to)
{
    // Rounding down makes each step at least the calculated angle: a sweep of 90° with a step
    // angle of 20° gives 4 steps of 22.5°, so 5 points.
    const int steps = int(std::abs(sweep) / CalculateStepAngle(circle, kOutlineTolerance));
    if (steps <= 0)
        return {};
    std::vector<TGPoint> points;
    for (int i = 0; i <= steps; ++i)
        points.push_back(GetArcPt(circle, start - kPi / 2 + sweep * i / steps, 0));
    // The arc may run from `to` to `from`, but the caller needs the order of the outline. The
    // exact tangent points then replace the calculated ends.
    if (LineLength(points.front(), from) > LineLength(points.front(), to))
        std::ranges::reverse(points);
    points.front() = from;
    points.back() = to;
    return points;
}

} // namespace

void FilletArcPts(double radius, double halfAngle, double bisector, double direction1, double direction2,
                  TGPoint vertex, TGPoint& centre, TGPoint& tangent1, TGPoint& tangent2)
{
    // With radius 20 and a half angle of 45°, the center is 28.3 from the vertex and the tangent
    // points are 20 from it.
    const double toCentre = radius / std::sin(halfAngle);
    const double toTangent = toCentre * std::cos(halfAngle);
    centre = Moved(vertex, toCentre, bisector);
    tangent1 = Moved(vertex, toTangent, direction1);
    tangent2 = Moved(vertex, toTangent, direction2);
}

void SetArcAngle(TGRect circle, TGPoint p1, TGPoint p2, double& start, double& sweep)
{
    const auto [low, high] = std::minmax({FPtToFAngle(circle, p1), FPtToFAngle(circle, p2)});
    start = low;
    sweep = high - low;
    // Angles of 10° and 280° give 270°, which becomes -90°, the short way round.
    PinAngleToPeriod(sweep, kPi);
    if (!TGUserDefaults::FilletInsideAngle())
        PinAngleRadians(sweep);
}

bool Fillet(TGPoint pick, TGPoint& a1, TGPoint& a2, TGPoint& b1, TGPoint& b2, double& start, double& sweep,
            TGRect& circle, bool extendAllowed, bool useGivenRadius, double radius)
{
    const std::optional<Corner> corner = Corner::At(pick, {a1, a2}, {b1, b2});
    if (!corner)
        return false;
    const double direction1 = corner->Direction(corner->first),
                 direction2 = corner->Direction(corner->second);
    // Directions of 350° and 10° differ by -340°, which becomes 20°. The bisector needs the sign;
    // only the half angle drops it.
    double opening = direction2 - direction1;
    PinAngleToPeriod(opening, kPi);
    const double halfAngle = std::abs(opening) / 2;
    // The inverse of FilletArcPts(), so that the tangent points land at the chosen distance.
    if (!useGivenRadius)
        radius = AutomaticTangentDistance(*corner, pick) * std::tan(halfAngle);
    // FilletArcPts() divides by this sine. The negated comparison also rejects a NaN radius, and
    // the negative one that results if a side ends within the margin of the vertex.
    if (std::sin(halfAngle) < kSmallestSine || !(radius > 0) || !std::isfinite(radius))
        return false;

    TGPoint centre, tangent1, tangent2;
    FilletArcPts(radius, halfAngle, direction1 + opening / 2, direction1, direction2, corner->vertex, centre,
                 tangent1, tangent2);
    // Removes rounding errors, so that horizontal and vertical lines stay exactly so.
    tangent1 = PerpendicularPt(a1, a2, tangent1);
    tangent2 = PerpendicularPt(b1, b2, tangent2);
    // Needs the original ends, so a1 to b2 may be overwritten only after this test.
    if (!extendAllowed && !(InFptBounds(a1, a2, tangent1, kFilletExtentMargin) &&
                            InFptBounds(b1, b2, tangent2, kFilletExtentMargin)))
        return false;

    circle = TGRect(centre, radius, radius);
    SetArcAngle(circle, tangent1, tangent2, start, sweep);
    a1 = corner->first.keptEnd;
    a2 = tangent1;
    b1 = tangent2;
    b2 = corner->second.keptEnd;
    return true;
}

bool Fillet2Lines(TGPtr<TGDB> db, TGPoint pick, TGObjectSpec first, TGObjectSpec second, TGRect& circle,
                  double& start, double& sweep, double radius, bool useGivenRadius, bool separate,
                  bool extend, bool trim)
{
    TGLine a = first->Line(), b = second->Line();
    TGPoint vertex;
    if (!LineXLine(a, b, vertex) ||
        !Fillet(pick, a.p1, a.p2, b.p1, b.p2, start, sweep, circle, extend, useGivenRadius, radius))
        return false;

    // A line that was extended already ends at the tangent point, so it is neither trimmed nor
    // cut. `trim` takes precedence over `separate`.
    const auto fit = [&](const TGObjectSpec& line, const TGPoint& tangent) {
        if (extend && ExtendLineWithUndo(db, line, tangent))
            return RemoveArrowAt(*line, tangent);
        if (trim)
            DeleteFilletEnd(db, line, tangent, vertex);
        else if (separate)
            SeparateLine(db, line, tangent);
    };
    fit(first, a.p2);
    fit(second, b.p1);
    return true;
}

void RemoveArrowAt(TGObject& lineOrArc, const TGPoint& point)
{
    TGLine ends = lineOrArc.Line();
    if (lineOrArc.WhatObjInSet(TGObjectType::arc, TGObjectType::rtArc))
        lineOrArc.GetArcPoints(ends.p1, ends.p2);
    if (LineLength(ends.p1, point) < LineLength(ends.p2, point))
        lineOrArc.SetArrowAtStart(false);
    else
        lineOrArc.SetArrowAtEnd(false);
}

void SeparateLine(TGPtr<TGDB> db, TGObjectSpec object, TGPoint point)
{
    const TGLine line = object->Line();
    Pieces pieces(object);
    pieces.AddLine(line.p1, point);
    pieces.AddLine(point, line.p2);
    std::vector<TGObject> halves = pieces.Take();
    for (TGObject& half : halves)
        RemoveArrowAt(half, point);
    // A point at 12 on a line from 0 to 10 would give overlapping halves, 0 to 12 and 12 to 10, so
    // such a line stays whole.
    if (halves.size() == 2 && InFptBounds(line.p1, line.p2, point, kCoincidence))
        ReplaceKeepingSelection(db, object, std::move(halves));
}

void DeleteFilletEnd(TGPtr<TGDB> db, TGObjectSpec object, TGPoint point, TGPoint dropped)
{
    constexpr double kAbreastWithin = 1e-6;
    const TGLine line = object->Line();
    // Positive if `dropped` is further along the line than the point. On a line from 0 to 100, a
    // point at 80 and a vertex at 100 give 20, so 0 to 80 remains.
    const double ahead = (dropped - point).Dot(line.Delta().Normalized());
    const bool keepsStart = std::abs(ahead) > kAbreastWithin
                                ? ahead > 0
                                : LineLength(line.p1, point) >= LineLength(line.p2, point);
    const TGLine rest = keepsStart ? TGLine(line.p1, point) : TGLine(point, line.p2);

    // If the fillet reaches the kept end, nothing of the line remains.
    Pieces pieces(object);
    if (rest.Delta().Dot(line.Delta()) > 0)
        pieces.AddLine(rest.p1, rest.p2);
    std::vector<TGObject> kept = pieces.Take();
    for (TGObject& piece : kept)
        RemoveArrowAt(piece, point);
    ReplaceKeepingSelection(db, object, std::move(kept));
}

bool FilletPoly(TGPtr<TGDB> db, TGObject& polygon, long index, long& added)
{
    added = 0;
    std::vector<TGPoint> points = polygon.PolygonRef().Points();
    if (polygon.Closed() && !points.empty() && points.front() != points.back())
        points.push_back(points.front());
    const long last = long(points.size()) - 1;
    const bool atSeam = index == 0 || index == last;
    if (index < 0 || index > last || last < 2 || (atSeam && !polygon.Closed())) {
        BMU::TGSysBeep(1);
        return false;
    }

    const long corner = atSeam ? 0 : index;
    // In a closed square of 5 points, indexes 0 and 4 are the same corner, with the sides 3 to 0
    // and 0 to 1.
    TGLine in(points[(atSeam ? last : corner) - 1], points[corner]), out(points[corner], points[corner + 1]);
    TGRect circle;
    double start, sweep;
    constexpr bool kExtend = false, kGivenRadius = true;
    // The pick only selects the corner here, since the radius is given.
    if (!Fillet(MidPt(in.p1, out.p2), in.p1, in.p2, out.p1, out.p2, start, sweep, circle, kExtend,
                kGivenRadius, PREFERRED_LENGTH(FilletRadius).On(db))) {
        BMU::TGSysBeep(1);
        return false;
    }

    const std::vector<TGPoint> rounded = FilletPoints(circle, start, sweep, in.p2, out.p1);
    // Counts as success, with `added` still 0 and the polygon unchanged.
    if (rounded.empty())
        return true;
    points.insert(points.erase(points.begin() + corner), rounded.begin(), rounded.end());
    // The last point still repeats the old corner, and must match the new first point to close the
    // outline.
    if (atSeam)
        points.back() = points.front();
    added = long(rounded.size());

    TGPolygonRef outline(points);
    outline.SetClosed(polygon.Closed());
    // Must come before SetPolygonRef(), while the polygon still has its old outline; the second
    // call covers the new one.
    db->InvalObject(&polygon);
    polygon.SetPolygonRef(outline);
    db->InvalObject(&polygon);
    return true;
}
