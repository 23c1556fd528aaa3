/*
 * Turns the tool's settings into the form that the pattern classes use, and lets callers choose a
 * spacing directly. Each setter changes the mode and the fields it is given, and leaves the others
 * as they were.
 */
#include "TessagramPro/Tools/Patterns/LinearPatSpec.h"

#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramPro/Tools/Patterns/LinePatSettings.h"

LinearPatSpec::LinearPatSpec(const TGPtr<TGDB>& db, const aLinePatRec& settings)
    : mSpacingMode(settings.SpacingMode), mSpacing(settings.TheSpacing), mFudge(settings.Fudge),
      mCount(settings.NbrObjs), mJiggle(settings.DoJiggle), mJigglePercent(settings.JigPercent),
      mRotation(settings.RotMode), mRibbon(settings.DoRibbon), mCurvedLine(settings.CurvedLine),
      mOmitPoints(settings.OmitPts), mFanDistort(settings.FanDistort)
{
    // A fixed distance must be on paper, so one in the real world is converted with the database's
    // scale.
    if (mSpacingMode == PatternSpacing::fixed)
        mSpacing = settings.ToScale ? ScaleToLocal(db, settings.TheSpacing) : settings.OnPSpacing;
}

void LinearPatSpec::SetEndToEndSpacing(aFudgeMode fudge)
{
    mSpacingMode = PatternSpacing::endToEnd;
    mFudge = fudge;
}

void LinearPatSpec::SetFixedSpacing(double spacing, aFudgeMode fudge)
{
    mSpacingMode = PatternSpacing::fixed;
    mSpacing = spacing;
    mFudge = fudge;
}

void LinearPatSpec::SetDistributeSpacing(short count)
{
    mSpacingMode = PatternSpacing::distribute;
    mCount = count;
}
