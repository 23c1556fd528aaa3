/*
 * Records which objects a stroke crosses, and where. The constructor gathers them, AddGuideLines
 * can append the crossed guides, and the other methods only read the list. HiliteTrimInfoList
 * draws the objects, and CrossLine gives the stretch of the stroke between its outermost
 * crossings.
 */
#include "TessagramPro/Tools/Strokes/TrimInfoRec.h"

#include "TessagramPro/Geometry/LineAgainstObjects.h"
#include "TessagramPro/Geometry/PlaneLines.h"
#include "TessagramPro/Operations/FernSelection.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"

using T = TGObjectType;

TrimInfoRec::TrimInfoRec(TGPtr<TGDB> db, const TGLine& line, TGObjectTestFunction which) : stroke(line)
{
    // The test does the collecting, because the crossing point is known only there. The list that
    // CatchObjects returns is not needed.
    CatchObjects(db, line.Bounds(), which, RequestedLayers, [&](const TGObjectSpec& object) {
        TGPoint crossing;
        const bool isMet =
            object->WhatObjInSet(T::line, T::dimLine, T::rtArc, T::arc, T::poly, T::smooth, T::bez) &&
            GotPtOnObj(line.p1, line.p2, *object, crossing);
        if (isMet)
            objects.push_back({object, crossing});
        return isMet;
    });
}

void TrimInfoRec::AddGuideLines(TGPtr<TGDB> db)
{
    for (const TGObjectSpec& guide : CrossedGuides(db, stroke.p1, stroke.p2)) {
        TGPoint a, b, crossing;
        guide->GetLinePts(a, b);
        GoodIntersection(a, b, stroke.p1, stroke.p2, crossing);
        objects.push_back({guide, crossing});
    }
}

void TrimInfoRec::HiliteTrimInfoList(TGPtr<TGDB> db, TGStrokeworks* env) const
{
    CaughtObjects struck;
    for (const aTrimObjRec& each : objects)
        struck.push_back(each.object);
    constexpr size_t kMostShown = 500; // their results are drawn, too
    // The last argument turns off the marks once more than kMostMarked objects are struck.
    Draw(db, env, ShownOf(struck, kMostShown), kHiliteFillDraw, struck.size() <= kMostMarked);
}

TGLine TrimInfoRec::CrossLine() const
{
    // With no crossings, the result is a line of no length at the end of the stroke.
    if (objects.empty())
        return {stroke.p2, stroke.p2};
    // The dot product orders crossings along the stroke. For a stroke from (0, 0) to (10, 0),
    // crossings at 7 and 2 give 70 and 20, so the result runs from 2 to 7.
    const auto along = [this](const aTrimObjRec& each) {
        return (each.crossPt - stroke.p1).Dot(stroke.Delta());
    };
    const auto [first, last] = std::ranges::minmax_element(objects, {}, along);
    return {first->crossPt, last->crossPt};
}
