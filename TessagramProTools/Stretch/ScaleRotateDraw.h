#pragma once

#include "TessagramProTools/Rotate/BaseRotateDraw.h"
#include "TessagramProTools/Scale/ScaleSettings.h"

/// The gesture of Stretch: a center, a reference point, and where that point goes. With Shift, it stays on
/// its ray. With Alt, a copy is changed, and the selection stays as it is.
class ScaleRotateDraw : public BaseRotateDraw
{
public:
    ScaleRotateDraw(TGPtr<TGDB> db, const ScaleRotRec& settings)
        : BaseRotateDraw(db, nullptr), mSettings(settings)
    {
    }

    bool ToolDraw(TGPoint click) override;

private:
    std::unique_ptr<BaseRotationJob> MakeJob() const override;
    void NewObjMouse3() override;
    void RestrictPt3(TGPoint& point) override;
    void DrawOurObject() override;

    Typing ScaleStep(FernEditScale& edit, ArcSetter& setter);
    bool LeavesTheRay() const { return mSettings.Rotates() && !mShift; }
    void SetOurCursor() const;
    void SetUpScaleInfo(FernEditScale& edit) const;
    void ShowScaleInfo(FernEditScale& edit) const;

    const ScaleRotRec mSettings;
    bool mCopies = false;
};
