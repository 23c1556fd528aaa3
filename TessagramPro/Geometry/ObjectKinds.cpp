/*
 * Sorts objects into kinds by their type and derives from these which attributes an object shows.
 * The pen tests are nested: DashPatternRelevant covers shapes, dimensions and lines,
 * PenSizeRelevant adds vectors, and PenColorRelevant adds text and points. A kind added to an
 * inner test therefore reaches the outer ones too. The fill tests build on the shape and font
 * tests in the same way.
 */
#include "TessagramPro/Geometry/ObjectKinds.h"

#include "TessagramPro/Geometry/PlaneRects.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGDBConstants.h"
#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/Object/TGObject.h"

using T = TGObjectType;

namespace {

bool IsExternal(const TGObject* object, const TGUUID& kind)
{
    // The type is tested first, so that only external groups are asked for a UUID.
    return object && object->ObjectType() == T::xtnlGrp && object->XTNLObjectUUID() == kind;
}

bool IsText(const TGObject& object)
{
    return object.WhatObjInSet(T::kAdvText, T::toolText);
}

} // namespace

bool IsReferenceObj(const TGObject& object)
{
    return object.ObjectType() == T::kRef;
}

bool IsReferenceObjS(const TGObject* object)
{
    return object && IsReferenceObj(*object);
}

bool IsSplineID(const TGObject* object)
{
    return object && IsSpline(*object);
}

bool IsParallelObject(const TGObject* object)
{
    return IsExternal(object, XTNLObjectUUID::ParOffsetObjID);
}

bool HasMembers(const TGObject& object)
{
    return object.WhatObjInSet(T::grp, T::xtnlGrp);
}

bool IsDimension(const TGObject& object)
{
    return object.WhatObjInSet(T::dimLine, T::dimArc);
}

bool IsStraight(const TGObject& object)
{
    return object.WhatObjInSet(T::line, T::dimLine, T::guideLine);
}

bool IsRectangle(const TGObject& object)
{
    return object.WhatObjInSet(T::rect, T::rtRect, T::rrect);
}

bool IsElliptic(const TGObject& object)
{
    return object.WhatObjInSet(T::rtArc, T::arc, T::oval, T::rOval);
}

bool IsCircular(const TGObject& object)
{
    TGPoint centre;
    double radius = 0;
    // The radius test excludes an object whose frame has shrunk to nothing. Rotation plays no
    // part, because the unrotated frame is measured.
    return IsElliptic(object) && IsCircle(object.UnRtRect(), centre, radius) && radius > 0;
}

bool HasPointList(const TGObject& object)
{
    return object.WhatObjInSet(T::poly, T::smooth, T::bez);
}

bool IsShape(const TGObject& object)
{
    return IsRectangle(object) || IsElliptic(object) || HasPointList(object);
}

bool IsPainted(const TGObject& object)
{
    // A line without a pen is not painted even if a fill is set; a polygon with the same
    // attributes is.
    return object.PenPattern() != kNonePat() ||
           (object.ObjectType() != T::line && object.FillPattern() != kNonePat());
}

bool PenColorRelevant(const TGObject& object)
{
    return PenSizeRelevant(object) || IsText(object) || object.ObjectType() == T::point;
}

bool PenAlphaRelevant(const TGObject& object)
{
    return PenColorRelevant(object);
}

bool PenPatternRelevant(const TGObject& object)
{
    return PenSizeRelevant(object);
}

bool PenSizeRelevant(const TGObject& object)
{
    return DashPatternRelevant(object) || object.ObjectType() == T::vector;
}

bool DashPatternRelevant(const TGObject& object)
{
    return IsShape(object) || IsDimension(object) || object.ObjectType() == T::line;
}

bool FillColorRelevant(const TGObject& object)
{
    // Dimensions and text come in through the font test: they have a fill, but no hatch or
    // gradient, which only shapes show.
    return IsShape(object) || FontSizeStyleRelevant(object);
}

bool FillAlphaRelevant(const TGObject& object)
{
    return FillColorRelevant(object);
}

bool FillPatternRelevant(const TGObject& object)
{
    return FillColorRelevant(object);
}

bool HatchRelevant(const TGObject& object)
{
    return IsShape(object);
}

bool GradientRelevant(const TGObject& object)
{
    return IsShape(object);
}

bool ArrowsRelevant(const TGObject& object)
{
    // Arrows need free ends, so ovals are left out, and the answer for a polygon or Bezier changes
    // when it is closed or opened.
    return object.WhatObjInSet(T::line, T::rtArc, T::arc) || IsDimension(object) ||
           (HasPointList(object) && !object.Closed());
}

bool FontSizeStyleRelevant(const TGObject& object)
{
    return IsDimension(object) || IsText(object);
}
