#pragma once

#include "TessagramPro/Tools/TransformPoints/PointTransform.h"
#include "TessagramPro/Tools/TransformPoints/PointsSettings.h"
#include "TessagramPro/Typing/FernEdit.h"

/// Scales the points by one factor, or by one for each direction, that are dragged or typed. Never mirrors.
/// The center is that of the points, until the user Alt-clicks another one.
class ScalePts : public PointTransform
{
public:
    ScalePts(TGPtr<TGDB> db, const TGObject& area, const aScalePtsSet& settings);

    void SetScaleStretch(double h, double v) { mFactors = {h, v}; }

private:
    void TransformPt(TGPoint& point) const override;
    void TransformWholeObj(TGObject& object) const override;

    Next Began() override;
    Next Pressed(bool withOption) override;
    Next Tabbed() override;
    bool HasFinished() override { return StandsTyped() && FactorsAreUsable() && mFactors != TGPoint(1, 1); }
    QCursor GhostCursor(bool withOption) const override;
    void UpdateMoreStuff(TGStrokeworks* env) override;

    Next DoInteractiveScale();
    void SetScaleInfo(TGPoint start, TGPoint current);
    void ShowScaleInfo();
    bool EditTheScale();
    bool GoodMouseScalePt(TGPoint point) const;
    bool FactorsAreUsable() const;
    Next PlaceScale();

    const bool mUniform;
    FernEdit mEdit;
    TGPoint mCentre;
    TGPoint mFactors{1, 1};
};
