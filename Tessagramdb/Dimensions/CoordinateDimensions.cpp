#include "Tessagramdb/Dimensions/CoordinateDimensions.h"

#include "Tessagramdb/DB/TGDBConstants.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/DimensionText.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Object/TGObject.h"

bool IsBaselineDimension(const TGObject& object)
{
    return object.ObjectType() == TGObjectType::dimLine && object.DimFlag(TGDimensionDataRef::baseline);
}

bool IsRunningDimension(const TGObject& object)
{
    return object.ObjectType() == TGObjectType::dimLine && object.ArrowAtEnd() && !object.ArrowAtStart() &&
           !IsBaselineDimension(object) && HasOwnValue(object.DimText());
}

bool IsDimensionPoint(const TGObject& object)
{
    return object.ObjectType() == TGObjectType::xtnlGrp &&
           object.XTNLObjectUUID() == XTNLObjectUUID::DimensionPointID;
}

void MoveBaselineDimension(TGPtr<TGDB> db, TGObject& dimension, TGPoint pointBy, TGPoint endBy, double scale)
{
    const TGLine before = dimension.Line();
    const TGPoint along = before.Delta().Normalized();
    TGLine now(before.p1 + pointBy, before.p2 + pointBy + along * along.Dot(endBy - pointBy));
    if (now.Delta().Dot(along) <= 0) // the point has passed the number, which would cover it
        now = before + pointBy;
    dimension.SetLine(now);
    dimension.SetTextCenterPt(dimension.TextRect().MidPt() + now.p2 - before.p2);
    DimLine(db, dimension, scale);
}
