#pragma once

#include "QuorCommon/TGPtr.h"
#include "TessagramPro/Bitmaps/FernBitmapMapper.h"
#include "TessagramPro/Geometry/AxonMatrices.h"

class TGDB;
class TGMatrix3x3;
class TGObject;

/// A shear around a point, and its inverse. Before SetUp(), it changes nothing.
class aMatrixSet
{
public:
    aMatrixSet();

    /// With `isometric`, lengths along the sheared axes are preserved. The plane, the flag after it and the
    /// axonometric scales are ignored. The fixed point does not change.
    void SetUp(bool isometric, int plane, bool, bool axonScales, double axon1, double axon2, double angleX,
               double angleY);
    void SetAboutPt(TGPoint point);

    void ShearPt(TGPoint& point) const;
    void UnShearPt(TGPoint& point) const;
    /// Shears the object in place. Rectangles become polygons, rounded rectangles Beziers, ovals and arcs the
    /// kinds that can be rotated, dimensions plain groups. An object without points to shear is moved with
    /// its center.
    void ShearObj(const TGPtr<TGDB>& db, TGObject& object) const;

private:
    TGMatrix3x3 Matrix() const;

    aTransMatrix mForward;
    aTransMatrix mInverse;
};

using a3DWorld = aMatrixSet;

/// Shears the pixels of bitmaps.
class FernShearMapper : public FernBitmapMapper
{
public:
    explicit FernShearMapper(const aMatrixSet& shear) : mShear(shear) {}

    void MapPoint(TGPoint& point) override { mShear.ShearPt(point); }
    void UnMapPoint(TGPoint& point) override { mShear.UnShearPt(point); }

private:
    aMatrixSet mShear;
};

using ShearPtsMapper = FernShearMapper;
