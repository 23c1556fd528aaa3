/*
 * Works out the chamfer for two picks once, in the constructor, and then hands it out as an edge
 * for feedback or puts it in the drawing. Both kinds of corner are reduced to two sides that start
 * at the corner; SetCut turns these into the two end points of the edge and makes the first
 * decision on mFits. The branch that called it can then only narrow that decision, by checking
 * that the cut lies within what it cuts. Edge and Place just read these results, so one job serves
 * one pair of picks and one state of the settings.
 */
#include "TessagramPro/Tools/Corners/ChamferJob.h"

#include "BMUtilities/SystemExtensions.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Operations/PolygonObjects.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Layers/StLayerOfList.h"

using T = TGObjectType;

namespace {

/// Returns the line from the corner to the end that is kept: the end on the side of the click, or the far end
/// if the line doesn't cross the corner.
TGLine KeptSide(const TGObject& line, TGPoint click, TGPoint corner)
{
    TGPoint a, b;
    line.GetLinePts(a, b);
    // The vectors from the corner to the two ends point in opposite directions just when the
    // corner lies between them. An end exactly at the corner gives 0, counts as not crossed, and
    // leaves the other end as the one to keep.
    const bool isCrossed = (a - corner).Dot(b - corner) < 0;
    // The click is first dropped onto the line, so a click beside it counts too. For a line from
    // (0, 0) to (10, 0) with the corner at (4, 0), a click at (1, 2) gives (-3, 0); its dot
    // product with (-4, 0) is 12, so the start is kept.
    const TGPoint way = PerpendicularPt(a, b, click) - corner;
    const bool keepsStart =
        isCrossed ? (a - corner).Dot(way) > 0 : LineLength(corner, a) > LineLength(corner, b);
    return {corner, keepsStart ? a : b};
}

} // namespace

bool CanChamfer(const TGObject& object)
{
    return object.WhatObjInSet(T::line, T::rect, T::rtRect, T::poly);
}

// Keeps references to the picks, which must therefore outlive the job, but a copy of the settings.
ChamferJob::ChamferJob(TGPtr<TGDB> db, const ChamferRec& settings, const CornerPick& first,
                       const CornerPick& second)
    : mDB(db), mSet(settings), mFirst(first), mSecond(second)
{
    // A line paired with a shape, or picked twice, takes neither branch, so mFits stays false and
    // there is no edge.
    const bool bothLines = first.Object().ObjectType() == T::line && second.Object().ObjectType() == T::line;
    const bool same = first.object.TheObjS() == second.object.TheObjS();
    if (bothLines && !same)
        ChamferLineLine();
    else if (same && !bothLines)
        ChamferPoly();
}

void ChamferJob::ChamferLineLine()
{
    mFirstPiece = mFirst.Object().Copy();
    mSecondPiece = mSecond.Object().Copy();
    TGPoint a1, a2, b1, b2, corner;
    mFirstPiece.GetLinePts(a1, a2);
    mSecondPiece.GetLinePts(b1, b2);
    if (!Intersection(a1, a2, b1, b2, corner))
        return;
    SetCut(KeptSide(mFirstPiece, mFirst.where, corner), KeptSide(mSecondPiece, mSecond.where, corner));
    const auto fits = [&](const CornerPick& pick, TGPoint cut, TGObject& piece) {
        // CutAtCorner both tests and trims the piece. Where nothing is to be trimmed, the edge may
        // start beyond the end of the line, so the test is skipped.
        return !mSet.TrimItems || !pick.MayChange() || CutAtCorner(cut, corner, piece);
    };
    mFits = mFits && fits(mFirst, mCut.p1, mFirstPiece) && fits(mSecond, mCut.p2, mSecondPiece);
}

void ChamferJob::ChamferPoly()
{
    mFirstPiece = mFirst.Outline();
    mCorner = GoodOnePoly(mDB, mFirstPiece, mFirst.where, mSecond.where);
    if (!mCorner)
        return;
    const TGLine first(mCorner->corner, mCorner->firstEnd), second(mCorner->corner, mCorner->secondEnd);
    SetCut(first, second);
    const auto lies = [](TGPoint cut, const TGLine& side) {
        // The tolerance admits a cut at the very end of the side: a length of 100 on a side of 100
        // puts it on the next corner.
        return LineLength(side.p1, cut) <= side.Length() + 1e-6;
    };
    mFits = mFits && lies(mCut.p1, first) && lies(mCut.p2, second);
    if (mFits)
        mFirstPiece = BuildNewPoly();
}

void ChamferJob::SetCut(const TGLine& firstSide, const TGLine& secondSide)
{
    // Stays in scope for both conversions below. It is made for the same list into which Place
    // puts the edge.
    const StLayerOfList layer(mDB, ListForBoth(mDB, mFirst, mSecond));
    const double length = ScaleToLocal(mDB, mSet.Length1);
    double otherLength = ScaleToLocal(mDB, mSet.Length2);
    if (mSet.LgtAndAng) {
        // The triangle that is cut off has its third angle at the second side.
        const double atCorner =
            IncludedAngle(GetAngle(firstSide.p1, firstSide.p2), GetAngle(secondSide.p1, secondSide.p2));
        // By the law of sines: with 90 degrees at the corner and an angle of 30 the third is 60,
        // so a length of 54 gives 54 * 0.5 / 0.866, about 31.2, on the second side.
        const double third = 180 - atCorner - mSet.TheAngle;
        // The edge would run parallel to the second side or away from it, and the division below
        // would be by a sine near 0. mFits stays false.
        if (third < 0.01)
            return;
        otherLength = length * std::sin(Degrees2Radians(mSet.TheAngle)) / std::sin(Degrees2Radians(third));
    }
    mCut = {firstSide.p1 + firstSide.Delta().Normalized() * length,
            secondSide.p1 + secondSide.Delta().Normalized() * otherLength};
    mFits = length > 0 && otherLength > 0;
}

TGObject ChamferJob::BuildNewPoly() const
{
    const bool closed = mFirstPiece.Closed();
    // The index in mCorner counts within this same split of the outlines, so it must be made as in
    // GoodOnePoly.
    std::vector<TGPolygonRef> outlines = OutlinesWithoutCuts(mFirstPiece.PolygonRef());
    std::vector<TGPoint> points = outlines[mCorner->outline].Points();
    // A closed outline repeats its first point at the end. That copy is taken off here and added
    // again after the change, so that a cut at point 0 also reaches the end.
    if (closed)
        points.pop_back();
    // The points must follow the direction of the outline: first the cut on the side that leads
    // into the corner, then the one on the side that leaves it. For a square A B C D cut at A,
    // this gives the cut on DA, the cut on AB, B, C, D.
    points[mCorner->index] = mCorner->backwards ? mCut.p2 : mCut.p1;
    points.insert(points.begin() + mCorner->index + 1, mCorner->backwards ? mCut.p1 : mCut.p2);
    if (closed)
        points.push_back(points.front());
    outlines[mCorner->outline] = TGPolygonRef(points);
    TGPolygonRef whole = outlines.front();
    for (size_t k = 1; k < outlines.size(); ++k)
        CombinePolys(whole, outlines[k]);

    TGObject polygon = NewObjectLike(mFirstPiece, T::poly);
    polygon.SetPolygonRef(whole);
    polygon.SetClosed(closed);
    PurgePoly(polygon, polygon);
    return polygon;
}

TGObject ChamferJob::Edge() const
{
    if (!mFits)
        return {};
    TGObject edge = NewEdgeLike(mFirst.Object(), T::line);
    edge.SetLine(mCut);
    RemoveArrows(edge);
    return edge;
}

bool ChamferJob::Place() const
{
    if (!mFits) {
        BMU::TGSysBeep();
        return false;
    }
    const bool cutsShape = mCorner && mSet.TrimItems && mFirst.MayChange();
    // Opened only once the chamfer is known to fit, and before the first change to the drawing.
    mDB->SetUndo();
    // A shape that is rebuilt already contains the new edge as one of its sides.
    if (!cutsShape)
        SetObjectInList(Edge(), mDB, ListForBoth(mDB, mFirst, mSecond));
    if (!mSet.TrimItems)
        return true;
    ReplacePicked(mDB, mFirst, mFirstPiece);
    if (cutsShape)
        mFirst.object.TheObjS()->Select(); // there is no separate edge to select
    else if (!mCorner)
        ReplacePicked(mDB, mSecond, mSecondPiece);
    PlaySnipSnd();
    return true;
}
