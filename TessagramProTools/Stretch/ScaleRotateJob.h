#pragma once

#include "TessagramProTools/Rotate/BaseRotationJob.h"
#include "TessagramProTools/Scale/ScaleSettings.h"

/// Scales the objects around a center, so that the reference point gets as far away from it as the current
/// point. Also rotates them if the settings say so.
class ScaleRotateJob : public BaseRotationJob
{
public:
    /// With `keepSources`, copies are changed.
    ScaleRotateJob(TGPtr<TGDB> db, double angle, const ScaleRotRec& settings, TGPoint centre,
                   TGPoint reference, TGPoint current, bool keepSources);

    /// Beeps if the ratio can't be used.
    bool Transform(TGObjectTestFunction which) const override;

private:
    void Change(TGObject& object, long number) const override;
    QTransform Placement(long number) const override;
    long NumberOfGhosts() const override;

    aScaleWhat mWhat;
    TGPoint mCentre;
    double mRatio;
    bool mKeepSources;
};
