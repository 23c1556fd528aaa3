/*
 * Builds an armored cable along a line or Bezier curve. Two short seed curves are repeated along
 * the path and each row of copies is joined to one long outline. Lines between matching nodes of
 * the two outlines then show the turns. The outlines may be closed to one filled shape, and a
 * center line may be added, which is extended beyond the ends of an open curve. The helpers rely
 * on the same point layout: an outer control, the first node, then two controls and a node for
 * each segment, and a last outer control.
 */
#include "TessagramDoorsWindows/Symbols/ArmorCable.h"

#include "TessagramDoorsWindows/Symbols/SymbolParts.h"
#include "TessagramDoorsWindows/Walls/OpeningParts.h"
#include "TessagramPro/Geometry/BezierPoints.h"
#include "TessagramPro/Geometry/Crossings.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Operations/BezierShapes.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramPro/Tools/Patterns/LinearPattern.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Operations/StoreObjects.h"

using T = TGObjectType;

ArmorCableRec gArmorCableSetting;

namespace {

bool CanCarryCable(const TGObject& path)
{
    return path.WhatObjInSet(T::line, T::bez) && !path.Bounds().Size().Null();
}

TGObject CenterLineOf(const TGPtr<TGDB>& db, const TGObject& path, double radius)
{
    // A line gets a fresh object whose points are set below. A curve is copied, so that styling
    // and extending it leave the path alone.
    TGObject centerLine = path.ObjectType() == T::line ? TGObject(T::line) : path.Copy();
    GetCenterlineStyle(&centerLine);
    if (path.ObjectType() == T::line)
        SetCtrLine(db, path.Line().p1, path.Line().p2, centerLine);
    else if (!path.Closed())
        ExtendBezierCenterline(radius, centerLine);
    return centerLine;
}

/// Returns the parameter at which the segment, extended beyond one of its ends, first meets a line at this
/// distance.
std::optional<double> CrossingBeyond(const TGBezier& segment, bool atStart, double distance)
{
    TGPoint p0, p1, p2, p3;
    segment.Get(p0, p1, p2, p3);
    // The curve leaves its end in the direction from the neighboring control to the end. The line
    // to be crossed stands at right angles to that direction, at the given distance.
    const TGPoint end = atStart ? p0 : p3, control = atStart ? p1 : p2;
    // If both points coincide, there is no direction to extend in.
    if (control == end)
        return {};
    // This is the index of the last crossing, not their number, so -1 means none.
    short last = -1;
    double t[3];
    GetFernBezXs(p0, p1, p2, p3, RadialPt(end, GetAngle(control, end), distance),
                 RotatePtMinus90(end, control), atStart, !atStart, last, t);
    // Beyond the start, the nearest crossing is the largest negative one, so the ascending list is
    // searched backward. From -0.4, -0.05 and 0.6, the result is -0.05.
    if (atStart)
        std::reverse(t, t + last + 1);
    for (const double crossing : std::span(t, last + 1))
        if (atStart ? crossing < 0 : crossing > 1)
            return crossing;
    return {};
}

/// Makes a segment begin or end at this parameter.
void MoveEnd(TGObject& curve, long index, bool start, double t)
{
    const TGPolygonRef points = curve.PolygonRef();
    TGPoint p0, p1, p2, p3, q0, q2, r0, r1, there;
    GetBezPts(points, index, p0, p1, p2, p3);
    // Splits the cubic at t by repeated interpolation. Outside 0 to 1 this extends the same cubic,
    // so the existing part keeps its shape. With t = 1.25, the new segment covers 0 to 1.25 of the
    // old one.
    CalcFullBez(p0, p1, p2, p3, t, q0, q2, r0, r1, there);
    if (start) {
        SetBezNodePt(there, index, points);
        SetBezSegment(points, index, r1, q2, p3);
    } else {
        SetBezSegment(points, index, q0, r0, there);
    }
    MendOuterControls(curve);
}

} // namespace

void ArmorCableRec::Keys(SettingKeys& key)
{
    key.AboveZero("TheDia", TheDia);
    key("SplineDraw", SplineDraw);
    key("Outline", Outline);
    key("Opaque", Opaque);
    key("HasCenterLine", HasCenterLine);
}

void ArmorCable::GetSeedObjects(double diameter, TGObject& left, TGObject& right) const
{
    // clang-format off
    constexpr TGPoint kSwelling[] = {{0, -0.372},
        {0.058, -0.452}, {0.151, -0.5},   {0.25, -0.5},
        {0.349, -0.5},   {0.442, -0.452}, {0.5, -0.372}};
    // Both seeds are in units of the diameter and are scaled below. For a diameter of 72, each is
    // 36 long and its distance from the axis varies between about 26.8 and 36.
    constexpr TGPoint kPinched[] = {{0, 0.5},
        {0.099, 0.5},   {0.192, 0.452}, {0.25, 0.372},
        {0.308, 0.452}, {0.401, 0.5},   {0.5, 0.5}};
    // clang-format on
    left = CurveThrough(kSwelling);
    right = CurveThrough(kPinched);
    for (TGObject* seed : {&left, &right}) {
        seed->PolygonRef().Scale(diameter);
        seed->SetChanged();
    }
}

void ArmorCable::PathToCable(const TGPtr<TGDB>& db, const TGObject& path, TGObject& cable) const
{
    const TGObject course = path; // the caller may have passed the same object for both
    // Emptied before the checks, so a path that can't carry a cable leaves an empty group and not
    // the previous contents.
    cable = TGObject(T::grp);
    const double radius = ScaleToLocal(mScale, mSettings.TheDia / 2);
    if (!CanCarryCable(course) || !(radius > 0))
        return;

    TGObject left, right;
    GetSeedObjects(2 * radius, left, right);
    for (TGObject* outline : {&left, &right}) {
        *outline = GetBigBez(*outline, course);
        // The tool's attributes come first, so that the outline style can then replace them.
        ApplyToolAttributesToObject(*outline);
        if (mSettings.Outline)
            GetOutlineStyle(outline);
    }
    TGObject turns = GetCrossLines(left, right);
    GetHairlineStyle(&turns);

    const TGObjectList parts = cable.GroupList();
    // The filled shape enters the list before the turns and the center line, so that drawing in
    // list order puts these on top of the white.
    if (mSettings.Opaque) {
        JoinTwoBeziers(left, right);
        left.SetFillPattern(kWhitePat());
        SelectAppendObj(left, parts);
    } else {
        SelectAppendObj(left, parts);
        SelectAppendObj(right, parts);
    }
    SelectAppendObj(turns, parts);
    if (mSettings.HasCenterLine)
        SelectAppendObj(CenterLineOf(db, course, radius), parts);
}

TGObject GetBigBez(const TGObject& seed, const TGObject& path)
{
    LinearPatSpec spec;
    spec.SetEndToEndSpacing(kFudgeNearest);
    const TGObjectList copies;
    LinearPattern pattern(spec, copies);
    if (path.ObjectType() == T::line) {
        pattern.HandleLine(seed, path, 0);
    } else if (path.ObjectType() == T::bez) {
        // The pattern follows straight sides, so a curve is first turned into a polygon within the
        // tolerance. Any other type of path adds no copies, and the result is an empty curve.
        TGObject polygon;
        ObjToPoly(&path, polygon, kOutlineTolerance);
        pattern.HandlePoly(seed, polygon, 0);
    }
    return JoinBeziers(copies);
}

TGObject JoinBeziers(const TGObjectList& list)
{
    TGObject joined(T::bez);
    TGPolygonRef points = joined.PolygonRef();
    for (const TGObject& path : list) {
        TGPolygonRef piece = path.PolygonRef().Copy();
        if (LastSegmentIndex(piece) < 0)
            continue;
        const TGPoint start = BezNodePt(piece, true, 0), end = BezNodePt(piece, false, 0);
        // The first piece supplies the outer control and the start. A later piece whose start and
        // end coincide is appended unchanged, because the stretch would divide by zero.
        if (points.size() == 0) {
            StartBezPts(joined, piece.front(), start);
        } else if (start != end) {
            // The end stays fixed while the start moves to the end of the previous piece. If a
            // piece runs from 10 to 20 and the previous one ended at 8, the stretch is 12 / 10 =
            // 1.2, and the start lands on 20 - 12 = 8.
            const double stretch = LineLength(end, points.back()) / LineLength(end, start);
            const double turn = GetDeltaAngle(GetAngle(end, start), GetAngle(end, points.back()));
            for (TGPoint& point : piece.Points()) {
                RotatePtAbout(point, turn, end);
                ScalePtAbout(point, stretch, stretch, end);
            }
        }
        // Leaves out both outer controls and the first node, which the previous piece already
        // supplied. A seed of two segments adds 6 of its 9 points.
        points.Append(std::vector(piece.Points().begin() + 2, piece.Points().end() - 1));
    }
    if (points.size() > 0)
        EndBez(joined, points.back());
    return joined;
}

TGObject GetCrossLines(const TGObject& a, const TGObject& b)
{
    TGObject lines(T::vector);
    const long last = std::min(LastSegmentIndex(a.PolygonRef()), LastSegmentIndex(b.PolygonRef()));
    // A seed has two segments, so a step of 2 gives one line for each copy. With 6 segments, the
    // lines start at nodes 0, 2 and 4 of a and end at nodes 1, 3 and 5 of b.
    for (long segment = 0; segment <= last; segment += 2) {
        AppendHatchPt(BezNodePt(a.PolygonRef(), true, segment), lines);
        AppendHatchPt(BezNodePt(b.PolygonRef(), true, segment + 1), lines);
    }
    return lines;
}

void JoinTwoBeziers(TGObject& a, const TGObject& b)
{
    TGPolygonRef points = a.PolygonRef();
    const std::vector<TGPoint> other = b.PolygonRef().Points();
    // The outer controls at the ends of a and b become the two controls of the joining segment.
    // Reversing all points also puts the controls of b in the right order for the way back.
    points.Append(std::vector(other.rbegin(), other.rend()));
    // The three copies serve as the second control of the closing segment, its final node, and the
    // new outer control.
    points.Append(std::vector(3, points.GetPoint(0)));
    a.SetClosed(true);
    MendOuterControls(a);
}

void ExtendBezierCenterline(double distance, TGObject& curve)
{
    // Farther out, a cubic curve soon leaves its course.
    constexpr double kEarliest = -0.075, kLatest = 1.25;
    const long last = LastSegmentIndex(curve.PolygonRef());
    if (last < 0)
        return;

    if (const auto t = CrossingBeyond(GetBezSegment(curve.PolygonRef(), 0), true, distance);
        t && *t > kEarliest)
        MoveEnd(curve, 0, true, *t);
    // The segment is fetched again here. If the curve has only one, its start may just have moved,
    // and t must refer to the new points.
    if (const auto t = CrossingBeyond(GetBezSegment(curve.PolygonRef(), last), false, distance);
        t && *t < kLatest)
        MoveEnd(curve, last, false, *t);
}
