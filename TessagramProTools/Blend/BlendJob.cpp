/*
 * Computes the steps of a blend and puts them into the drawing. The constructor copies both
 * objects and makes the copies alike, Reverse and Shift change only these copies, and Steps
 * interpolates between them. BlendOurObjects then inserts the steps next to the original objects.
 * Apart from SetDivisions and the two limits, the methods that change or blend need a job for
 * which CanBlend is true.
 */
#include "TessagramProTools/Blend/BlendJob.h"

#include "TessagramPro/Feedback/ToolColors.h"
#include "TessagramPro/Geometry/PointLists.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Operations/PolygonObjects.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"

#include <numbers>

using T = TGObjectType;
using K = BlendKind;

aBlendSet gBlendSet;

namespace {

TGSharedResource<TGColor> Mixed(const TGSharedResource<TGColor>& a, const TGSharedResource<TGColor>& b,
                                double share)
{
    return FernColor(BlendColors(FernColor(a).RGB(), FernColor(b).RGB(), share)).ColorRef();
}

void BlendAttributes(const TGObject& first, const TGObject& second, double share, TGObject& object)
{
    const auto between = [share](double a, double b) { return a + (b - a) * share; };
    object.SetPenPattern(first.PenPattern());
    object.SetFillPattern(first.FillPattern());
    object.SetArrow1(first.Arrow1());
    object.SetArrow2(first.Arrow2());
    object.SetArrowAtStart(first.ArrowAtStart());
    object.SetArrowAtEnd(first.ArrowAtEnd());
    object.SetPenColor(Mixed(first.PenColor(), second.PenColor(), share));
    object.SetFillColor(Mixed(first.FillColor(), second.FillColor(), share));
    object.SetLineWidth(between(first.PenSize(), second.PenSize()));
    object.SetPenAlpha(between(first.PenAlpha(), second.PenAlpha()));
    object.SetFillAlpha(between(first.FillAlpha(), second.FillAlpha()));
}

void BlendElevations(const TGObject& first, const TGObject& second, double share, TGObject& object)
{
    // Without an elevation on both sides there is nothing to interpolate, and the step gets none.
    if (double a, b; HasZElevation(&first, a) && HasZElevation(&second, b))
        StoreZElevation(a + (b - a) * share, &object);
}

bool IsTurned(const TGObject& object)
{
    return object.WhatObjInSet(T::rtRect, T::rOval);
}

/// Keeps the box in place, but numbers its corners from the next one.
void ShiftCorners(TGObject& box, double turn)
{
    // Swapping the sides and adding a quarter turn cancel out: a box of 40 by 20 at 0 degrees
    // becomes one of 20 by 40 at 90 degrees.
    const TGRect rect = box.UnRtRect();
    box.SetUnRtRect(TGRect(rect.MidPt(), rect.Height() / 2, rect.Width() / 2));
    box.SetRotationAngle(box.RotationAngle() + turn);
}

} // namespace

BlendJob::BlendJob(const TGObject& first, const TGObject& second, const aBlendSet& settings)
    : mKind(BlendKindOf(first, second)), mFirst(first.Copy()), mSecond(second.Copy())
{
    SetDivisions(settings.TheDivs);
    if (!mKind)
        return;
    MakeAlike(*mKind, settings.BunchedUp, mFirst, mSecond);
    if (*mKind == K::lines && settings.RectifyLines)
        RectifyTwoLines(mFirst, mSecond);
}

void BlendJob::SetDivisions(short divisions)
{
    // Divisions must not be 0. With 4 divisions the steps run from 0.25 to 0.75, with 2 both ends
    // are 0.5.
    mDivisions = divisions;
    mFirstBlend = 1.0 / divisions;
    mLastBlend = 1 - mFirstBlend;
}

bool BlendJob::CanReverse() const
{
    // An empty mKind compares less than any kind, so this is false without a blend. The comparison
    // relies on the kinds made of point lists coming last in BlendKind.
    return mKind == K::lines || mKind >= K::polygons;
}

void BlendJob::Reverse()
{
    ReverseObject(mFirst);
}

bool BlendJob::CanShift() const
{
    if (mKind == K::rectangles || mKind == K::ellipses)
        return IsTurned(mFirst) || IsTurned(mSecond);
    return mKind >= K::polygons && (mFirst.Closed() || mSecond.Closed());
}

void BlendJob::Shift(bool left)
{
    if (mKind == K::rectangles || mKind == K::ellipses)
        return ShiftCorners(IsTurned(mFirst) ? mFirst : mSecond, (left ? 0.5 : -0.5) * std::numbers::pi);
    // Call this only if CanShift is true: if neither outline is closed, the second one would be
    // taken.
    TGObject& shifted = mFirst.Closed() ? mFirst : mSecond;
    const TGPolygonRef points = shifted.PolygonRef();
    if (mKind == K::beziers)
        left ? ShiftClosedBezUp(points) : ShiftClosedBezDown(points);
    else
        left ? ShiftClosedPolyUp(points) : ShiftClosedPolyDown(points);
}

std::vector<BlendJob::Step> BlendJob::Steps() const
{
    std::vector<Step> steps;
    // Two divisions give a single step at mFirstBlend, and the test avoids dividing by zero. Four
    // divisions with the default ends give 0.25, 0.5 and 0.75.
    const double step = mDivisions > 2 ? (mLastBlend - mFirstBlend) / (mDivisions - 2) : 0;
    for (short number = 1; number < mDivisions; ++number) {
        const double share = mFirstBlend + (number - 1) * step;
        steps.push_back({share, ShapeBetween(*mKind, mFirst, mSecond, share)});
        // Attributes use the number of the step instead of its share, so colors and widths stay
        // between those of the two objects even if the shares leave the range from 0 to 1.
        BlendAttributes(mFirst, mSecond, double(number) / mDivisions, steps.back().object);
        BlendElevations(mFirst, mSecond, share, steps.back().object);
    }
    return steps;
}

void BlendJob::BlendOurObjects(TGPtr<TGDB> db, TGObjectSpec first, TGObjectSpec second) const
{
    const bool isOneList = first.List() == second.List();
    long above = first.Index(); // index of the topmost step that was placed above the first object
    for (const auto& [share, object] : Steps()) {
        const bool isBeyond = share > 1;
        // A step whose neighbor lies on a locked layer goes through SetTheObject instead, and the
        // indexes stay as they are.
        if (LockedLayerOf(isBeyond ? second : first)) {
            SetTheObject(db, object);
            continue;
        }
        TGObjectList list = isBeyond ? second.List() : first.List();
        const TGObject& source = isBeyond ? *second : *first;
        // Steps beyond the second object go above it, steps at or before the first go directly
        // below that one, and the others are stacked above it in turn. With the first object at 3,
        // two steps in between get 4 and 5.
        const long place = isBeyond ? ++second.Index() : share <= 0 ? first.Index() : above + 1;
        InsertBeside(source, object, db, list, (unsigned long)place);
        if (isBeyond)
            continue;
        ++above;
        if (share <= 0)
            ++first.Index();
        // An insertion at or below the second object in the same list moves it up by one, so its
        // index has to follow.
        if (isOneList && second.Index() >= place)
            ++second.Index();
    }
}
