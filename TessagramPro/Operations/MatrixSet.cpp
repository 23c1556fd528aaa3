/*
 * Shears points and objects about a fixed point, and takes points back again. SetUp() fills a
 * forward and an inverse matrix together, and both always get the same fixed point. ShearObj()
 * goes down into groups, and picks a way for each kind of object that leaves it with a kind able
 * to hold the sheared shape. For that it mostly uses Matrix(), which joins scale, shear and fixed
 * point, while bitmaps are mapped point by point through FernShearMapper.
 */
#include "TessagramPro/Operations/MatrixSet.h"

#include "QuorCommon/TGMatrix3x3.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Operations/BezierShapes.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "Tessagramdb/Dimensions/CoordinateDimensions.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/ShearObject.h"

using T = TGObjectType;

namespace {

/// Only changes the shape, and keeps everything else: ID, flags, elevation.
void BecomeBezier(TGObject& roundRect)
{
    TGObject path;
    CurveToBezier(roundRect, path);
    roundRect.SetObjectType(T::bez);
    roundRect.SetPolygonRef(path.PolygonRef());
}

void ShearDimArc(const TGPtr<TGDB>& db, TGObject& arc, const TGMatrix3x3& matrix)
{
    // A sheared circle is no longer a circle, so the dimension is laid out anew from its sheared
    // center and ends instead of shearing the curve.
    TGPoint first, last;
    arc.GetArcPoints(first, last);
    if (matrix.Determinant() < 0) // the sheared arc runs in the opposite direction
        std::swap(first, last);
    arc.SetTextCenterPt(ShearTmpPoint(arc.TextRect().MidPt(), matrix));
    SetDimArcBetween(db, arc, ShearTmpPoint(arc.UnRtRect().MidPt(), matrix), ShearTmpPoint(first, matrix),
                     ShearTmpPoint(last, matrix));
}

} // namespace

aMatrixSet::aMatrixSet()
{
    DoSetUpShearMatrix(false, 0, 0, mForward, mInverse);
}

void aMatrixSet::SetUp(bool isometric, int, bool, bool, double, double, double angleX, double angleY)
{
    DoSetUpShearMatrix(isometric, angleX, angleY, mForward, mInverse);
}

void aMatrixSet::SetAboutPt(TGPoint point)
{
    // If only one of them moved, UnShearPt() would no longer undo ShearPt().
    mForward.SetAboutPt(point);
    mInverse.SetAboutPt(point);
}

void aMatrixSet::ShearPt(TGPoint& point) const
{
    mForward.Scale(point);
    mForward.Shear(point);
}

void aMatrixSet::UnShearPt(TGPoint& point) const
{
    // Undoes the steps of ShearPt() in the opposite order: what was done last is taken back first.
    mInverse.Shear(point);
    mInverse.Scale(point);
}

TGMatrix3x3 aMatrixSet::Matrix() const
{
    // The place where the origin lands is the translation of the matrix. If the shear adds half of
    // v to h about the point (0, 10), the origin lands at (-5, 0). The scale is applied before the
    // shear, so it multiplies the factors of its own input coordinate.
    TGPoint origin;
    ShearPt(origin);
    const aTransMatrix& m = mForward;
    return {m.m00 * m.scaleH, m.m01 * m.scaleH, m.m10 * m.scaleV, m.m11 * m.scaleV, origin.h, origin.v};
}

void aMatrixSet::ShearObj(const TGPtr<TGDB>& db, TGObject& object) const
{
    // The order of these tests matters, since the first that fits decides. A dimension point has
    // members too, but is not sheared member by member.
    if (HasMembers(object) && !IsDimensionPoint(object)) {
        if (IsParallelObject(&object)) { // slanted copies are not parallel
            object.GroupData().SetData({});
            object.SetObjectType(T::grp);
        }
        // After the shear, the members no longer have the arrangement that a special kind of group
        // stands for.
        if (object.ObjectType() == T::grp)
            object.SetSpecialGroupKind(TGGroupType::plain);
        for (TGObject& member : object.GroupList())
            ShearObj(db, member);
    } else if (object.WhatObjInSet(T::rect, T::rtRect)) {
        ShearRect(&object, Matrix());
    } else if (object.ObjectType() == T::rrect) {
        BecomeBezier(object);
        ShearPoly(&object, Matrix());
    } else if (IsElliptic(object) && !object.UnRtRect().Empty()) {
        // An oval without an area doesn't get here, but goes on to the tests below.
        MakeTurnedKind(object);
        ShearRtOval(&object, Matrix());
    } else if (HasPointList(object) ||
               object.WhatObjInSet(T::line, T::guideLine, T::dimLine, T::point, T::vector)) {
        // Kept from before the shear, because FollowDimLine() needs the old position along with
        // the new one. Without a database, this adjustment is left out.
        const TGLine before = object.Line();
        ShearObject(&object, Matrix());
        if (db && object.ObjectType() == T::dimLine)
            FollowDimLine(db, object, before);
    } else if (object.ObjectType() == T::dimArc) {
        ShearDimArc(db, object, Matrix());
    } else if (object.ObjectType() == T::bits) {
        // The mapper holds its own copy of this shear. Only the image data is taken from its
        // result, so the object keeps its identity and flags.
        object.SetImageData(FernShearMapper(*this).MapBitsObj(object).ImageData());
    } else if (object.ObjectType() == T::kPath) {
        TGPath path = object.Path();
        path.Transform(Matrix());
        object.SetPath(path);
    } else {
        // What can't be sheared, such as text, keeps its shape and moves as far as its center
        // would. If h grows by half of v about the origin, a center at (0, 20) moves by (10, 0).
        const TGPoint middle = object.Bounds(db).MidPt();
        object.Offset(db, ShearTmpPoint(middle, Matrix()) - middle);
    }
    object.SetChanged();
}
