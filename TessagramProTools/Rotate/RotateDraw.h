/*
 * Plugs the rotation of the whole selection into the shared apex-and-sweep gesture by overriding
 * its job, its object test and its restriction of the third point.
 */
#pragma once

#include "TessagramProTools/Rotate/BaseRotateDraw.h"
#include "TessagramProTools/Rotate/RotateSettings.h"

/// Rotates the selection around the apex, including references.
class RotateDraw : public BaseRotateDraw
{
public:
    RotateDraw(TGPtr<TGDB> db, aRotToolRec settings, aRotModeRec* mode)
        : BaseRotateDraw(db, mode), mSettings(settings)
    {
    }

private:
    std::unique_ptr<BaseRotationJob> MakeJob() const override;
    TGObjectTestFunction Objects() const override { return SelectedUnlockedObjects; }
    void RestrictPt3(TGPoint& point) override;
    void RestrictToIncrement(TGPoint& point) const;

    // A copy, so later changes to the stored settings don't reach a gesture under way.
    aRotToolRec mSettings;
};
