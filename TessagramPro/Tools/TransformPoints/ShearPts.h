#pragma once

#include "TessagramPro/Operations/MatrixSet.h"
#include "TessagramPro/Tools/TransformPoints/PointTransform.h"
#include "TessagramPro/Tools/TransformPoints/PointsSettings.h"
#include "TessagramPro/Typing/FernEdit.h"

/// Shears the points along a horizontal or vertical axis, by an angle that is dragged or typed. The axis runs
/// through their center, until the user Alt-clicks another point.
class ShearPts : public PointTransform
{
public:
    ShearPts(TGPtr<TGDB> db, const TGObject& area, const aShearPtsSet& settings);

private:
    void TransformPt(TGPoint& point) const override { mMatrices.ShearPt(point); }
    void TransformWholeObj(TGObject& object) const override { mMatrices.ShearObj(mDB, object); }
    void TransformBitmap(TGObject& bitmap, bool final) const override;

    Next Began() override;
    Next Pressed(bool withOption) override;
    Next Tabbed() override;
    bool BendsShapes() const override { return true; }
    bool HasFinished() override { return StandsTyped() && mAngle != 0; }
    QCursor GhostCursor(bool withOption) const override;
    void UpdateMoreStuff(TGStrokeworks* env) override;

    Next DoInteractiveShear();
    void SetAxisPoint(TGPoint point);
    /// Takes the angle as it is shown: counterclockwise, in degrees.
    void AcceptShearAngle(double angle);
    void SetShearInfo(TGPoint start, TGPoint current);
    bool EditShearAngle();
    TGPoint FootOnAxis(TGPoint point) const;
    bool GoodMouseShearPt(TGPoint point) const;

    const aShearPtsSet mSettings;
    FernEdit mEdit;
    aMatrixSet mMatrices;
    TGPoint mAxisPoint;
    double mAngle = 0;
};
