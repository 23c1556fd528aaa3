#include "Tessagramdb/Selection/LiveSelection.h"

#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Selection/TGHandles.h"
#include "Tessagramdb/Selection/TouchTests.h"

#include <algorithm>

namespace {

/// Whether a selection gesture may change the object at all.
bool Eligible(const TGObject& object, bool toggle)
{
    return object.NotEmptyObject() && !object.Deleted() && (toggle || !object.Selected()) &&
           object.CanSelect();
}

bool InMarquee(TGObject* object, const TGRect& rect, SelectionType type, bool toggle)
{
    if (type != SelectionType::enclosed && type != SelectionType::touching)
        return false;
    return rect.Contains(object->Bounds()) ||
           (type == SelectionType::touching && ObjTouchesRect(object, rect, toggle));
}

bool InPolygon(const TGObject& object, const TGPolygonRef& polygon)
{
    if (object.ObjectType() == TGObjectType::kRef) // has no points of its own to test
        return polygon.Contains(object.Bounds(), true);
    return object.IsContainedInPoly(polygon, true);
}

void AppendIndexes(TGListIterator objects, std::vector<long>& indexes)
{
    while (objects.Next()) {
        objects.Object()->Extents(); // updates the box: an outdated one would match every time
        indexes.push_back(objects.Spec().Index());
    }
}

template <typename Test>
TGAffectedObjects Those(const std::vector<TGObjectSpec>& candidates, Test affected)
{
    TGAffectedObjects objects;
    for (const TGObjectSpec& candidate : candidates)
        if (affected(static_cast<TGObject*>(candidate)))
            objects.emplace_back(candidate, candidate->Selected());
    return objects;
}

std::vector<TGObjectSpec> Near(const TGPtr<TGDB>& db, const TGPolygonRef& polygon)
{
    return MarqueeCandidates(db, polygon.Bounds(), false);
}

} // namespace

std::vector<TGObjectSpec> MarqueeCandidates(TGPtr<TGDB> db, const TGRect& rect, bool toggle)
{
    std::vector<TGObjectSpec> candidates;
    TGObjectList list(nullptr);
    for (TGLayerIterator layers(db, false, UnlockedRequestedLayers); layers.Next(list);) {
        std::vector<long> indexes;
        AppendIndexes(TGListIterator(list, false, &TGObject::VisibleObjectTest).Within(rect), indexes);
        if (toggle) {
            const auto near = long(indexes.size());
            AppendIndexes(TGListIterator(list, false, &TGObject::SelectedObjectTest), indexes);
            std::inplace_merge(indexes.begin(), indexes.begin() + near, indexes.end());
            indexes.erase(std::unique(indexes.begin(), indexes.end()), indexes.end());
        }
        for (const long index : indexes)
            candidates.emplace_back(index, list);
    }
    return candidates;
}

bool ObjectAffectedByLiveSelection(TGObject* object, const TGRect& rect, SelectionType type, bool toggle)
{
    return Eligible(*object, toggle) && InMarquee(object, rect, type, toggle) != object->Selected();
}

TGAffectedObjects ObjectsAffectedByLiveSelection(TGPtr<TGDB> db, const TGRect& rect, SelectionType type,
                                                 bool toggle)
{
    return Those(MarqueeCandidates(db, rect, toggle),
                 [&](TGObject* object) { return ObjectAffectedByLiveSelection(object, rect, type, toggle); });
}

void DrawLiveHandles(TGStrokeworks* env, TGObject* object, SelectionType type, const TGRect& rect,
                     bool toggle, bool commit)
{
    if (!Eligible(*object, toggle))
        return;
    const bool selectedAfterwards = ObjectAffectedByLiveSelection(object, rect, type, toggle);
    if (commit)
        object->SetSelected(selectedAfterwards);
    else if (selectedAfterwards)
        PaintHandlesNoState(env, object);
}

TGRect CalcLiveHandlesInvalidRect(TGPtr<TGDB> db, TGObject* object, SelectionType type, const TGRect& rect,
                                  bool toggle)
{
    return ObjectAffectedByLiveSelection(object, rect, type, toggle) ? object->PixelBounds(db->Zoom())
                                                                     : TGRect();
}

bool ObjectAffectedBySwipeSelection(TGObject* object, TGPolygonRef path, bool toggle)
{
    return Eligible(*object, toggle) && ObjTouchesPoly(object, path);
}

TGAffectedObjects ObjectsAffectedBySwipeSelection(TGPtr<TGDB> db, TGPolygonRef path, bool toggle)
{
    return Those(Near(db, path),
                 [&](TGObject* object) { return ObjectAffectedBySwipeSelection(object, path, toggle); });
}

TGAffectedObjects ObjectsAffectedByPolySelection(TGPtr<TGDB> db, TGPolygonRef polygon, bool toggle)
{
    return Those(Near(db, polygon), [&](TGObject* object) {
        return Eligible(*object, toggle) && NaiveSectTRect(polygon.Bounds(), object->Bounds()) &&
               InPolygon(*object, polygon);
    });
}
