#pragma once

#include "TessagramProTools/Radial/RadialJob.h"
#include "TessagramProTools/Rotate/BaseRotateDraw.h"

/// Copies the selection around the apex. The three tools differ in the series that they make from the sweep.
class RadialDraw : public BaseRotateDraw
{
public:
    using BaseRotateDraw::BaseRotateDraw;

protected:
    virtual RadialSeries Series() const = 0;
    /// Shows number and step, once there are copies.
    void ShowOurTip(TGStrokeworks* env) const override;

private:
    std::unique_ptr<BaseRotationJob> MakeJob() const override;
};

class RadialRepeatDraw : public RadialDraw
{
public:
    RadialRepeatDraw(TGPtr<TGDB> db, RadRepRec settings, aRotModeRec* mode)
        : RadialDraw(db, mode), mSettings(settings)
    {
    }

private:
    RadialSeries Series() const override { return RadialRepeatSeries(Sweep(), mSettings); }

    RadRepRec mSettings;
};

class RadialDistributeDraw : public RadialDraw
{
public:
    RadialDistributeDraw(TGPtr<TGDB> db, RadDisRec settings, aRotModeRec* mode)
        : RadialDraw(db, mode), mSettings(settings)
    {
    }

private:
    RadialSeries Series() const override { return RadialDistributeSeries(Sweep(), mSettings); }

    RadDisRec mSettings;
};

/// For a complete circle, the sweep snaps to the angles that divide it evenly, and the user can type the
/// number instead.
class RadialDuplicateDraw : public RadialDraw
{
public:
    RadialDuplicateDraw(TGPtr<TGDB> db, RadDupRec settings, aRotModeRec* mode)
        : RadialDraw(db, mode), mSettings(settings)
    {
    }

private:
    RadialSeries Series() const override { return RadialDuplicateSeries(Sweep(), mSettings); }
    void RoundOffAngle(double& angle) const override;
    void ShowOurTip(TGStrokeworks* env) const override;
    void SetUpOurObjInfo(FernCompleteCircleEdit& edit, const QString& title) const override;
    void ShowAngleOrNbr(FernCompleteCircleEdit& edit, double angle) const override;
    bool EditAngleOrNbr(FernCompleteCircleEdit& edit, double& angle) const override;

    RadDupRec mSettings;
};
