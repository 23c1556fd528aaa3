/*
 * Merges any number of shapes by splitting the list in halves, merging each half, and adding the
 * objects of the second half to those of the first. Each list that is passed on holds only objects
 * that stay apart from each other, and Add relies on this and restores it. Outlines then returns
 * just the objects that took in at least one other.
 */
#include "TessagramProTools/Clip/CombineMachine.h"

#include "Tessagramdb/Geometry/ClipCombine.h"

/// Combines each half of the shapes first, so that large areas are rarely compared with each other.
CombineMachine::Objects CombineMachine::CombineObjList(std::span<const TGObjectSpec> shapes)
{
    if (shapes.empty())
        return {};
    if (shapes.size() == 1)
        return {CombineObject(AreaOf(*shapes[0]))};
    const size_t half = shapes.size() / 2;
    Objects objects = CombineObjList(shapes.first(half));
    for (CombineObject& object : CombineObjList(shapes.subspan(half)))
        Add(std::move(object), objects);
    return objects;
}

void CombineMachine::Add(CombineObject added, Objects& objects)
{
    // One pass is enough, although added grows on the way. What it takes in comes from the same
    // list, so that cannot meet an object already passed over. If A and C are apart and B overlaps
    // both, B takes in A, then C, and one object is left.
    std::erase_if(objects, [&added](const CombineObject& object) {
        if (!MayMeet(object.bounds, added.bounds))
            return false;
        auto both = United(object.area, added.area);
        if (!both)
            return false;
        // Building a new object also renews the bounds, which the comparison with the next object
        // needs.
        added = CombineObject(std::move(*both), true);
        return true;
    });
    objects.push_back(std::move(added));
}

std::vector<TGObject> CombineMachine::Outlines(const TGObject& look) const
{
    std::vector<TGObject> outlines;
    for (const CombineObject& object : mObjects) {
        if (!object.merged)
            continue;
        const std::vector<TGObject> polygons = PolygonsOf(object.area, look);
        outlines.insert(outlines.end(), polygons.begin(), polygons.end());
    }
    return outlines;
}
