#include "TessagramPro/Tools/Strokes/TrimInfoRec.h"

#include "TessagramPro/Geometry/LineAgainstObjects.h"
#include "TessagramPro/Geometry/PlaneLines.h"
#include "TessagramPro/Operations/FernSelection.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"

using T = TGObjectType;

TrimInfoRec::TrimInfoRec(TGPtr<TGDB> db, const TGLine& line, TGObjectTestFunction which) : stroke(line)
{
    TGObjectIterator walk(db, false, which, RequestedLayers);
    walk.Within(line.Bounds());
    while (walk.Next()) {
        const TGObject& object = *walk.Object();
        TGPoint crossing;
        if (object.WhatObjInSet(T::line, T::dimLine, T::rtArc, T::arc, T::poly, T::smooth, T::bez) &&
            GotPtOnObj(line.p1, line.p2, object, crossing))
            objects.push_back({walk.Spec(), crossing});
    }
}

void TrimInfoRec::AddGuideLines(TGPtr<TGDB> db)
{
    if (!db->GuidelinesVisible())
        return;
    TGListIterator guides(db->GuideLineList(), false, &TGObject::VisibleObjectTest);
    while (guides.Next()) {
        if (guides.Object()->ObjectType() != T::guideLine)
            continue;
        TGPoint a, b, crossing;
        guides.Object()->GetLinePts(a, b);
        if (GoodIntersection(a, b, stroke.p1, stroke.p2, crossing))
            objects.push_back({guides.Spec(), crossing});
    }
}

void TrimInfoRec::HiliteTrimInfoList(TGPtr<TGDB> db, TGStrokeworks* env) const
{
    CaughtObjects struck;
    for (const aTrimObjRec& each : objects)
        struck.push_back(each.object);
    Draw(db, env, ShownOf(struck), kHiliteFillDraw, struck.size() <= kMostMarked);
}

TGLine TrimInfoRec::CrossLine() const
{
    if (objects.empty())
        return {stroke.p2, stroke.p2};
    const auto along = [this](const aTrimObjRec& each) {
        return (each.crossPt - stroke.p1).Dot(stroke.Delta());
    };
    const auto [first, last] = std::ranges::minmax_element(objects, {}, along);
    return {first->crossPt, last->crossPt};
}
