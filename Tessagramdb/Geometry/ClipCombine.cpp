#include "Tessagramdb/Geometry/ClipCombine.h"

#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGObject.h"

namespace {

/// A contour closes itself.
T_clip_polygon ObjectToTgcp(const TGObject& object)
{
    return T_clip_polygon(BuildObjectPoly(&object, kOutlineTolerance));
}

} // namespace

bool PerformPolyObjectSetOperation(TPolyOp operation, const TGObject& first, const TGObject& second,
                                   std::vector<TGObject>& results)
{
    const T_clip_polygon combined = ObjectToTgcp(first).Clip(ObjectToTgcp(second), operation);
    const TGSharedResource<TGAttributeRec> attributes = first.AttributeRef(); // it may lie in `results`
    for (const T_contour& contour : combined.Contours()) {
        TGObject& polygon = results.emplace_back(TGObjectType::poly);
        polygon.SetPolygonRef(contour.ConvertToFPoly());
        polygon.SetClosed(true);
        polygon.SetAttributeRef(attributes);
    }
    return !results.empty();
}
