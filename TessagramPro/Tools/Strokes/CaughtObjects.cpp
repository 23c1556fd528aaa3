#include "TessagramPro/Tools/Strokes/CaughtObjects.h"

#include "TessagramPro/Geometry/LineAgainstObjects.h"
#include "TessagramPro/Geometry/PlaneRects.h"
#include "TessagramPro/Operations/FernSelection.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"

namespace {

CaughtObjects Caught(TGPtr<TGDB> db, const TGRect& within, TGObjectTestFunction which, const auto& isMeant)
{
    CaughtObjects found;
    TGObjectIterator objects(db, false, which, RequestedLayers);
    objects.Within(within);
    while (objects.Next()) {
        if (isMeant(objects.Spec()))
            found.push_back(objects.Spec());
    }
    return found;
}

} // namespace

CaughtObjects CrossedObjects(TGPtr<TGDB> db, TGPoint a, TGPoint b, TGObjectTestFunction which)
{
    const TGRect span(a, b);
    return Caught(db, span, which, [&](const TGObjectSpec& object) {
        return NaiveSectCDRect(object->Bounds(), span) && LineCrossesObj(a, b, *object);
    });
}

CaughtObjects EnclosedObjects(TGPtr<TGDB> db, const TGObject& area, TGObjectTestFunction which)
{
    return Caught(db, area.Bounds(), which,
                  [&](const TGObjectSpec& object) { return AnyObjIsIn(area, object); });
}

CaughtObjects ShownOf(const CaughtObjects& objects)
{
    constexpr size_t kMostShown = 1000;
    CaughtObjects shown;
    for (size_t index = 0; index < objects.size(); index += 1 + objects.size() / (kMostShown + 1))
        shown.push_back(objects[index]);
    return shown;
}

void ShowCaught(TGPtr<TGDB> db, TGStrokeworks* env, const CaughtObjects& objects)
{
    Draw(db, env, ShownOf(objects), kHiliteFillDraw, true);
}
