/*
 * Turns three points into a scale ratio and an optional rotation around the center, and applies
 * them to the selection or to copies of it. The ghosts use the same ratio and angle through
 * Placement, so the preview matches the result.
 */
#include "TessagramProTools/Stretch/ScaleRotateJob.h"

#include "BMUtilities/SystemExtensions.h"
#include "TessagramPro/Operations/ObjectTransforms.h"
#include "TessagramProTools/Scale/ScaleJob.h"
#include "Tessagramdb/Operations/ChangeSelected.h"

namespace {

/// Returns exactly 1 if the points only rotate, in spite of rounding errors.
double RatioOf(TGPoint centre, TGPoint reference, TGPoint current)
{
    constexpr double kRounding = 1e-12;
    const double ratio = LineLength(centre, current) / LineLength(centre, reference);
    return std::abs(ratio - 1) < kRounding ? 1 : ratio;
}

} // namespace

ScaleRotateJob::ScaleRotateJob(TGPtr<TGDB> db, double angle, const ScaleRotRec& settings, TGPoint centre,
                               TGPoint reference, TGPoint current, bool keepSources)
    : BaseRotationJob(db, settings.Rotates() ? angle : 0), mWhat(settings.ScaleWhat), mCentre(centre),
      mRatio(RatioOf(centre, reference, current)), mKeepSources(keepSources)
{
}

bool ScaleRotateJob::Transform(TGObjectTestFunction which) const
{
    // Tested before anything is touched, so a bad ratio leaves the drawing as it was.
    if (!GoodScaleFactor(mRatio)) {
        BMU::TGSysBeep();
        return false;
    }
    if (mKeepSources)
        return CopySelection(mDB, which, 1, Changing(), CopyOrder::before);
    // The exact comparison with 1 works because RatioOf removes rounding errors. Without a change,
    // the result is false; copies, in contrast, are made even then.
    return (mRatio != 1 || mAngle != 0) &&
           ChangeSelected(mDB, which, [this](TGObject& object) { Change(object, 1); });
}

void ScaleRotateJob::Change(TGObject& object, long) const
{
    ScaleShapeOrPens(object, mWhat, mRatio, mCentre);
    if (mAngle != 0)
        RotateTheObj(mDB, &object, mAngle, mCentre);
}

QTransform ScaleRotateJob::Placement(long) const
{
    // Scaling pens leaves the shapes alone, so the ghost keeps its size.
    const double factor = mWhat == kScalePens ? 1 : mRatio;
    // Qt applies the last call first: to the origin, scale, rotate, back. With center 10 and
    // factor 2, a point at 15 goes to 5, 10 and then 20.
    return QTransform::fromTranslate(mCentre.h, mCentre.v)
        .rotate(mAngle)
        .scale(factor, factor)
        .translate(-mCentre.h, -mCentre.v);
}

long ScaleRotateJob::NumberOfGhosts() const
{
    return GoodScaleFactor(mRatio) ? 1 : 0;
}
