#pragma once

#include "TessagramPro/Tools/TransformPoints/PointTransform.h"

/// Rotates the points around a clicked center, from a first ray to a second one, or by a typed angle.
/// Alt-clicking a circular arc rotates them around its center by its angle.
class RotatePts : public PointTransform
{
public:
    using PointTransform::PointTransform;

private:
    void TransformPt(TGPoint& point) const override;
    void TransformWholeObj(TGObject& object) const override;

    bool HasFinished() override { return StandsTyped() && std::remainder(mAngle, 360) != 0; }
    QCursor GhostCursor(bool withOption) const override;
    Next Pressed(bool withOption) override
    {
        return withOption ? DoRadStretchByArc() : DoInteractiveRadStretch();
    }
    Next DoRadStretchByArc();
    Next DoInteractiveRadStretch();
    bool TrackRotation(FernEdit& edit, TGPoint reference);
    Next PlaceRotation();

    TGPoint mCentre;
    double mAngle = 0; ///< degrees, clockwise
};
