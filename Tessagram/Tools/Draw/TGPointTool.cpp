// Each click adds a point, where the button is released.

#include "Tessagram/Tools/Draw/ShapeOptions.h"
#include "Tessagram/Tools/TGSimpleObjectToolDelegate.h"
#include "Tessagramdb/Edit/ObjectsFromPoints.h"
#include "Tessagramdb/Operations/StoreObjects.h"

namespace {

// Reads the tracked position at the moment of building, not a stored click, so the object lands
// where the pointer is then. One point completes it, as the registration below sets.
TGObject Point(TGSimpleObjectToolDelegate& entry)
{
    TGPoint place = entry.tool()->trackPt();
    TGObject point = NewToolObject(TGObjectType::point);
    SetPointObj(entry.db(), place, point);
    return point;
}

const BuiltInTool kPoint(pointToolID, kPointAttributes,
                         SimpleTool{.points = 1, .build = Point, .options = TGPointToolOptionsController});

} // namespace
