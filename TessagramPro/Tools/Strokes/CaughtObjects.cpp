/*
 * Finds the objects that a segment, a path or an area catches, and highlights them. CatchObjects
 * does the common work: the iterator narrows the drawing to a rectangle and applies the type and
 * layer filters, then a callback makes the exact test. Guide lines are in a list of their own, so
 * CrossedGuides walks that list directly.
 */
#include "TessagramPro/Tools/Strokes/CaughtObjects.h"

#include "QuorCommon/TGPolygonRef.h"
#include "TessagramPro/Geometry/LineAgainstObjects.h"
#include "TessagramPro/Geometry/PlaneRects.h"
#include "TessagramPro/Operations/FernSelection.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"

#include <algorithm>

namespace {

bool Crosses(TGPoint a, TGPoint b, const TGObject& object)
{
    // The comparison of bounds is cheap and rejects most distant objects before the exact test
    // runs.
    return NaiveSectCDRect(object.Bounds(), TGRect(a, b)) && LineCrossesObj(a, b, object);
}

} // namespace

CaughtObjects CatchObjects(TGPtr<TGDB> db, const TGRect& within, TGObjectTestFunction which,
                           TGLayerFilter layers, const std::function<bool(const TGObjectSpec&)>& isMeant)
{
    CaughtObjects found;
    TGObjectIterator objects(db, false, which, layers);
    // Must be set before the first Next, and must cover the whole shape that isMeant tests, or
    // objects would be missed.
    objects.Within(within);
    while (objects.Next()) {
        if (isMeant(objects.Spec()))
            found.push_back(objects.Spec());
    }
    return found;
}

CaughtObjects CrossedObjects(TGPtr<TGDB> db, TGPoint a, TGPoint b, TGObjectTestFunction which,
                             TGLayerFilter layers)
{
    return CatchObjects(db, TGRect(a, b), which, layers,
                        [&](const TGObjectSpec& object) { return Crosses(a, b, *object); });
}

CaughtObjects CrossedObjects(TGPtr<TGDB> db, const std::vector<TGPoint>& path, TGObjectTestFunction which,
                             TGLayerFilter layers)
{
    return CatchObjects(db, TGPolygonRef(path).Bounds(), which, layers, [&](const TGObjectSpec& object) {
        // Here adjacent_find only asks whether some leg crosses the object. It stops at the first
        // such leg, so an object that is crossed twice is still added once. A path of 4 points has
        // 3 legs; one with fewer than 2 points catches nothing.
        return std::ranges::adjacent_find(
                   path, [&](TGPoint a, TGPoint b) { return Crosses(a, b, *object); }) != path.end();
    });
}

CaughtObjects CrossedGuides(TGPtr<TGDB> db, TGPoint a, TGPoint b)
{
    CaughtObjects found;
    if (!db->GuidelinesVisible())
        return found;
    TGListIterator guides(db->GuideLineList(), false, &TGObject::GuidelineObjectTest);
    for (TGObjectSpec guide; guides.Next(guide);) {
        TGPoint start, end, crossing;
        guide->GetLinePts(start, end);
        // Deleted guide lines can still be in the list, so they are skipped. The crossing point
        // itself isn't needed.
        if (!guide->Deleted() && GoodIntersection(start, end, a, b, crossing))
            found.push_back(guide);
    }
    return found;
}

CaughtObjects EnclosedObjects(TGPtr<TGDB> db, const TGObject& area, TGObjectTestFunction which,
                              TGLayerFilter layers)
{
    return CatchObjects(db, area.Bounds(), which, layers,
                        [&](const TGObjectSpec& object) { return AnyObjIsIn(area, object); });
}

CaughtObjects ShownOf(const CaughtObjects& objects, size_t most)
{
    CaughtObjects shown;
    // Takes objects at even steps through the list. With most at 1000, 1000 objects give a step of
    // 1 and are all shown; 1001 give a step of 2, so 501 are shown.
    for (size_t index = 0; index < objects.size(); index += 1 + objects.size() / (most + 1))
        shown.push_back(objects[index]);
    return shown;
}

void ShowCaught(TGPtr<TGDB> db, TGStrokeworks* env, const CaughtObjects& objects)
{
    // Only the drawing is thinned out; the caller's list stays complete for the action.
    Draw(db, env, ShownOf(objects), kHiliteFillDraw, true);
}
