/*
 * Rounds the corner between two picked objects, or between two sides of one polygon. The
 * constructor sorts the picks by kind and stores two functions: mCircle turns a radius into a
 * fillet, and mRadius turns a pointer position into a radius. RadiusAt supplies the radius that
 * Arc and Place expect. Both of these go through Calc, so the arc that is shown and the arc that
 * is placed follow the same rules. If no pair of functions was stored, Calc finds nothing.
 */
#include "TessagramPro/Tools/Corners/FilletJob.h"

#include "BMUtilities/SystemExtensions.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Geometry/ObjectEnds.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Geometry/PlaneRects.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Tools/Corners/CornerPieces.h"
#include "TessagramPro/Tools/Corners/FilletOutline.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Layers/StLayerOfList.h"

using T = TGObjectType;

namespace {

enum class Side { none, line, circle, outline };

Side SideOf(const TGObject& object)
{
    TGPoint centre;
    double radius = 0;
    if (object.ObjectType() == T::line)
        return Side::line;
    // Circles are tested before general shapes, so that they get the exact solutions. An elliptic
    // object that isn't a circle goes on to the outline test.
    if (IsElliptic(object) && IsCircle(object.UnRtRect(), centre, radius))
        return Side::circle;
    return IsShape(object) || IsSplineID(&object) ? Side::outline : Side::none;
}

} // namespace

bool CanFillet(const TGObject& object)
{
    return SideOf(object) != Side::none;
}

FilletJob::FilletJob(TGPtr<TGDB> db, const FilletRec& settings, const CornerPick& first,
                     const CornerPick& second)
    : mDB(db), mSet(settings), mFirst(first), mSecond(second), mNear(second.where)
{
    const Side a = SideOf(first.Object()), b = SideOf(second.Object());
    // Two picks on one object are settled first, because the kinds alone would look like an
    // ordinary pair. For an object of another type than those listed, mCircle stays empty and no
    // fillet is found.
    if (first.object.TheObjS() == second.object.TheObjS()) {
        if (first.Object().WhatObjInSet(T::rect, T::rtRect, T::poly))
            FilletOnePoly();
    } else if (a == Side::line && b == Side::line) {
        FilletLineLine();
    } else if (a == Side::line && b == Side::circle) {
        FilletLineCircle(first, second);
    } else if (a == Side::circle && b == Side::line) {
        FilletLineCircle(second, first);
    } else if (a == Side::circle && b == Side::circle) {
        FilletCircleCircle();
    } else {
        FilletTwoOutlines();
    }
}

void FilletJob::FilletLineLine()
{
    const TGLine a = mFirst.Object().Line(), b = mSecond.Object().Line();
    // The lines are copied into the function, but the picks are read through `this`. A copied or
    // moved job would still refer to the picks of the first one.
    mCircle = [=, this](double radius, TGPoint) {
        return GetLLFillet(a, b, mFirst.where, mSecond.where, radius);
    };
    mRadius = [=, this](TGPoint pointer) {
        return GetLLFilletRad(a, b, mFirst.where, mSecond.where, pointer);
    };
}

void FilletJob::FilletLineCircle(const CornerPick& linePick, const CornerPick& circlePick)
{
    const TGLine line = linePick.Object().Line();
    const TGRect circle = circlePick.Object().UnRtRect();
    // The line's pick is used here whichever object was picked first. The arguments arrive with
    // the line in front, so mFirst and mSecond can't tell which is which.
    mNear = linePick.where;
    mCircle = [=, onLine = linePick.where, onCircle = circlePick.where](double radius, TGPoint near) {
        return GetLCFillet(line, circle, onLine, onCircle, near, radius);
    };
    mRadius = [=, onCircle = circlePick.where](TGPoint pointer) {
        return GetLCFilletRad(line, circle, onCircle, pointer);
    };
}

void FilletJob::FilletCircleCircle()
{
    const TGRect a = mFirst.Object().UnRtRect(), b = mSecond.Object().UnRtRect();
    mCircle = [=, this](double radius, TGPoint near) {
        return GetCCFillet(a, b, mFirst.where, mSecond.where, near, radius);
    };
    mRadius = [=, this](TGPoint pointer) {
        return GetCCFilletRad(a, b, mFirst.where, mSecond.where, pointer);
    };
}

void FilletJob::FilletTwoOutlines()
{
    const FilletOutline a(mDB, mFirst, mSecond.where), b(mDB, mSecond, mFirst.where);
    mNear = MidPt(mFirst.where, mSecond.where);
    mCircle = [=](double radius, TGPoint near) { return GetOutlineFillet(a, b, near, radius); };
    // The radius is the pointer's distance from the second outline. The first one has no influence
    // on it.
    mRadius = [=](TGPoint pointer) { return b.DistanceTo(pointer); };
}

/// The polygon doesn't change. The arc becomes a separate object.
void FilletJob::FilletOnePoly()
{
    const auto corner = GoodOnePoly(mDB, mFirst.Outline(), mFirst.where, mSecond.where);
    if (!corner)
        return;
    // Both lines start at the corner, so their p2 ends can serve as picks and keep the fillet
    // within the angle of the polygon.
    const TGLine a(corner->corner, corner->firstEnd), b(corner->corner, corner->secondEnd);
    const double reach = std::min(a.Length(), b.Length());
    mCircle = [=](double radius, TGPoint) {
        const auto circle = GetLLFillet(a, b, a.p2, b.p2, radius);
        // Both touching points are equally far from the corner, so testing one against the shorter
        // side covers both. The tolerance lets the widest radius through.
        const bool fits = circle && LineLength(a.p1, circle->touch1) < reach + 1e-6;
        return fits ? circle : std::nullopt;
    };
    const double opening = IncludedAngle(GetAngle(a.p1, a.p2), GetAngle(b.p1, b.p2));
    // The largest radius whose touching points are still on both sides. Sides of 4 and 6 at a
    // right angle give tan(45) * 4 = 4.
    const double widest = std::tan(Degrees2Radians(opening / 2)) * reach;
    mRadius = [=](TGPoint pointer) { return std::min(GetLLFilletRad(a, b, a.p2, b.p2, pointer), widest); };
    mShiftIsLeast = true;
}

double FilletJob::FixedRadius() const
{
    // `layer` isn't used by name, but must exist while the radius is read.
    const StLayerOfList layer(mDB, ListForBoth(mDB, mFirst, mSecond));
    return mSet.Radius(mDB);
}

double FilletJob::RadiusAt(TGPoint pointer, bool shift) const
{
    const double fixed = FixedRadius();
    if (!mRadius || (shift && !mShiftIsLeast))
        return fixed;
    const double radius = mRadius(pointer);
    // With mShiftIsLeast, Shift makes the fixed radius a lower limit: with 5 fixed, a pointer
    // radius of 3 becomes 5, and 8 stays 8. A radius of 0 means that there is no fillet, and isn't
    // raised.
    return shift && radius > 0 ? std::max(radius, fixed) : radius;
}

// Works on copies and leaves the drawing as it is. If one line can't be cut, the whole result is
// dropped, so that Place doesn't trim just one side. The result points to the picks in this job
// and must not outlive it.
std::optional<FilletJob::Result> FilletJob::Calc(double radius, TGPoint near) const
{
    const auto circle = mCircle ? mCircle(radius, near) : std::nullopt;
    if (!circle)
        return {};
    Result result{*circle, {}};
    for (const CornerPick* pick : {&mFirst, &mSecond}) {
        if (!mSet.TrimItems || pick->Object().ObjectType() != T::line || !pick->MayChange())
            continue;
        TGObject line = pick->Object().Copy();
        const TGLine whole = line.Line();
        if (!CutAtCorner(whole.PerpendicularPt(circle->centre), whole.PerpendicularPt(circle->corner), line))
            return {};
        result.lines.emplace_back(pick, std::move(line));
    }
    return result;
}

TGObject FilletJob::ArcOf(const FilletCircle& circle) const
{
    // SetArc needs an object that is already an arc. It takes its look from the first pick, but
    // without arrowheads.
    TGObject arc = NewEdgeLike(JoinablePath(mFirst.Object()), T::arc);
    circle.SetArc(mSet.OutsideFillet, arc);
    RemoveArrows(arc);
    return arc;
}

TGObject FilletJob::Arc(double radius, TGPoint pointer) const
{
    const auto result = Calc(radius, pointer);
    return result ? ArcOf(result->circle) : TGObject();
}

bool FilletJob::Place(double radius, TGPoint pointer) const
{
    // Calculated before SetUndo, so that a radius that doesn't fit leaves no empty undo step.
    const auto result = Calc(radius, pointer);
    if (!result) {
        BMU::TGSysBeep();
        return false;
    }
    mDB->SetUndo();
    SetObjectInList(ArcOf(result->circle), mDB, ListForBoth(mDB, mFirst, mSecond));
    for (const auto& [pick, line] : result->lines)
        ReplacePicked(mDB, *pick, line);
    if (!result->lines.empty())
        PlaySnipSnd();
    return true;
}
