/*
 * Measures single objects: hit test, area, perimeter, visible frame and text width, all taken from
 * the object without changing it.
 */
#include "TessagramPro/Geometry/ObjectMeasures.h"

#include "Tessagramdb/Dimensions/InformArea.h"
#include "Tessagramdb/Object/TGObject.h"

bool PtInThisObj(const TGObject& object, TGPoint point)
{
    // The bounding box is tested first, so that the polygon is examined only for points near it.
    if (object.ObjectType() == TGObjectType::poly)
        return object.PolyBBox().Contains(point) && object.PolygonRef().Contains(point);
    return object.ObjectType() == TGObjectType::rect && object.DataRect().Contains(point);
}

double CalcObjArea(const TGPtr<TGDB>&, const TGObject& object)
{
    return ObjectArea(&object);
}

double CalcObjectPerimeter(const TGPtr<TGDB>&, const TGObject& object)
{
    return ObjectPerimeter(&object);
}

TGRect VisibleFrame(const TGObject& object)
{
    using enum TGObjectType;
    return object.WhatObjInSet(bits, pdf) ? object.CropRect() : object.UnRtRect();
}

double DimObjDX(const TGObject& dimension)
{
    return dimension.TextRect().Width() / 2;
}
