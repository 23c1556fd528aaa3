#pragma once

#include "TessagramProTools/Rotate/BaseRotationJob.h"
#include "TessagramProTools/Scale/ScaleSettings.h"

/// Scales the objects about a centre so that the reference point comes as far from it as the current one, and
/// turns them if the settings say so.
class ScaleRotateJob : public BaseRotationJob
{
public:
    /// With `keepSources` it is copies that are changed.
    ScaleRotateJob(TGPtr<TGDB> db, double angle, const ScaleRotRec& settings, TGPoint centre,
                   TGPoint reference, TGPoint current, bool keepSources);

    /// Beeps when the ratio cannot be used.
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
