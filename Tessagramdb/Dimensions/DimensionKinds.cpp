/*
 * Sorts dimensions into the kinds that have their own settings: an existing object by its
 * measuring part, the current tool by its ID.
 */
#include "Tessagramdb/Dimensions/DimensionKinds.h"

#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"

std::optional<DimensionKind> KindOf(const TGObject& object)
{
    const TGObject* measuring = MeasuringPartOf(object);
    if (!measuring)
        return {};
    if (measuring->ObjectType() == TGObjectType::dimArc)
        return kAngularDimension;
    if (!IsWholeCircleDimension(object))
        return kLinearDimension;
    // The group kind is read from the object itself, not from its measuring part. A whole-circle
    // dimension that is no radDim group counts as a diameter.
    return object.SpecialGroupKind() == TGGroupType::radDim ? kRadiusDimension : kDiameterDimension;
}

std::optional<DimensionKind> KindOfCurrentTool()
{
    const TGPickboardItemRef item = CurrentTool();
    // KindMadeBy answers linear for tools that it does not know, so other tools must be excluded
    // here.
    const bool makesDimensions =
        item && item->ToolID().IsOneOf({dimensionLineToolID, extensionLineToolID, dimensionFaceToolID,
                                        baseLineToolID, chainDimensionToolID, stackDimensionToolID,
                                        radialDimensionToolID, diameterDimensionToolID,
                                        angularDimension2LineToolID, angularDimension4PtToolID});
    return makesDimensions ? std::optional(KindMadeBy(item->ToolID())) : std::nullopt;
}
