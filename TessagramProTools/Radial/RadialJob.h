#pragma once

#include "TessagramProTools/Radial/RadialSettings.h"
#include "TessagramProTools/Rotate/RotateJob.h"

/// What a tool makes from a sweep: a number of copies, each one step after the previous one.
struct RadialSeries
{
    double step = 0; ///< degrees, clockwise
    short count = 0;
    bool rotateItems = true;
    CopyOrder order = CopyOrder::behind;
    bool hasGhosts = true;
};

// A series ends before a copy would cover the original.

/// Returns as many steps of the fixed angle as fit into the sweep. None if there are too many to count.
RadialSeries RadialRepeatSeries(double sweep, const RadRepRec& settings);
/// The sweep is the step. The copies end before a full turn.
RadialSeries RadialDuplicateSeries(double sweep, const RadDupRec& settings);
/// The last copy is at the end of the sweep.
RadialSeries RadialDistributeSeries(double sweep, const RadDisRec& settings);

/// Places a series of copies of each object around the apex.
class RadialJob : public RotateJob
{
public:
    RadialJob(TGPtr<TGDB> db, const RadialSeries& series, TGPoint apex)
        : RotateJob(db, series.step, series.rotateItems, apex), mSeries(series)
    {
    }

    /// Beeps if the series has no copies.
    bool Transform(TGObjectTestFunction which) const override;

private:
    long NumberOfGhosts() const override { return mSeries.hasGhosts ? mSeries.count : 0; }

    RadialSeries mSeries;
};
