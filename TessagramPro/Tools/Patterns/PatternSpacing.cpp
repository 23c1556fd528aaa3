// Calculates how many copies fit on the path, where the first one is, and how far apart they are.

#include "TessagramPro/Tools/Patterns/BaseLinearPattern.h"

namespace {

/// The rounding tolerance, relative to a step: slanted paths must have as many copies as horizontal ones.
constexpr double kRounding = 1e-9;

// Drops the fraction and keeps the count between 1 and 32767. A NaN gives 1, since it fails the
// comparison.
short Bounded(double count)
{
    return count >= 1 ? short(std::min<double>(count, std::numeric_limits<short>::max())) : 1;
}

int WholeSteps(double length, double step)
{
    // Without the tolerance, a path that came out as 2.9999999999 steps long would get 2 steps
    // instead of 3.
    const double steps = length / step + kRounding;
    return steps >= 1 ? Bounded(steps) : 0;
}

} // namespace

void BaseLinearPattern::GetOurSpacing(const TGRect& seedBounds)
{
    constexpr double kRibbonWithoutWidth = 2;
    // A ribbon's stretch is calculated by dividing by the width, so a ribbon can't have width 0.
    mWidth = seedBounds.Width() == 0 && mSpec.mRibbon ? kRibbonWithoutWidth : seedBounds.Width();
    mBehind = std::abs(seedBounds.left);
    mAhead = std::abs(seedBounds.right);
    mStretch = 1;

    switch (mSpec.mSpacingMode) {
    case PatternSpacing::endToEnd:
        return SpaceEndToEnd();
    case PatternSpacing::fixed:
        return SpaceFixed();
    case PatternSpacing::distribute:
        mCount = mSpec.mCount;
        return mCount > 1 ? Distribute() : SetOneObjectSpacing();
    case PatternSpacing::oneObject:
        return SetOneObjectSpacing();
    }
}

void BaseLinearPattern::SpaceEndToEnd()
{
    CalcNbrHits();
    mStep = mWidth;
    if (FudgeIt())
        Distribute();
    else if (mCount == 1)
        SetOneObjectSpacing();
    else
        KeepStep();
}

void BaseLinearPattern::SpaceFixed()
{
    mStep = mSpec.mSpacing;
    if (FudgeSpacing())
        return mCount > 1 ? Distribute() : SetOneObjectSpacing();
    // Width 10 and step 15 give 1.5, so each copy fills its step.
    if (mSpec.mRibbon)
        mStretch = mStep / mWidth;
    KeepStep();
}

/// Keeps the count, and calculates the step.
void BaseLinearPattern::Distribute()
{
    SetDistrSpacing();
    if (!mClosed)
        return;
    ConstrainStartL();
    StepStartLDown();
}

/// Keeps the step, and calculates the count.
void BaseLinearPattern::KeepStep()
{
    // The start must be final before the count, which on an open path covers just the part from
    // the start onwards.
    ConstrainStartL();
    StepStartLDown();
    CalcFxdNbrHits();
}

void BaseLinearPattern::SetDistrSpacing()
{
    // Must come before DistributedStep, which uses the stretch. For 4 copies of width 20 on an
    // open path of 100, the stretch is 1.25 and the step is (100 - 25) / 3 = 25, so the copies
    // touch.
    if (mSpec.mRibbon)
        mStretch = mLength / (mCount * mWidth);
    mStep = DistributedStep(mCount);
    mStart = (mClosed ? mStart : mBehind) * mStretch;
}

double BaseLinearPattern::DistributedStep(int count) const
{
    if (count < 2)
        return mLength;
    // On an open path both end copies lie within the path: length 100, width 10 and 4 unstretched
    // copies give 90 / 3 = 30. A closed path has as many gaps as copies, which gives 25.
    return mClosed ? mLength / count : (mLength - mWidth * mStretch) / (count - 1);
}

void BaseLinearPattern::SetOneObjectSpacing()
{
    mCount = 1;
    mStep = mLength;
    if (!mSpec.mRibbon)
        return ConstrainStartL();
    mStretch = mLength / mWidth;
    mStart = mClosed ? 0 : mBehind * mStretch;
}

// The start

void BaseLinearPattern::ConstrainStartL()
{
    const double earliest = mBehind * mStretch;
    mStart = mStart < earliest ? earliest : std::min(mStart, mLength - mAhead * mStretch);
}

/// Moves the start back by whole steps, but not beyond the earliest possible position.
void BaseLinearPattern::StepStartLDown()
{
    // With start 47, mBehind 5, step 10 and no stretch, 4 whole steps fit into 42, and the start
    // becomes 7.
    if (mStep > 0)
        mStart -= WholeSteps(mStart - mBehind * mStretch, mStep) * mStep;
}

// The count

void BaseLinearPattern::CalcNbrHits()
{
    mCount = mWidth == 0 ? 1 : Bounded(WholeSteps(mLength, mWidth));
}

void BaseLinearPattern::CalcFxdNbrHits()
{
    // On an open path of 100 with start 7, mAhead 5, step 10 and no stretch, 8 steps fit into 88,
    // which makes 9 copies, the last at 87. A closed path gets no extra copy, since that would
    // land on the first.
    if (mStep == 0)
        mCount = 1;
    else if (mClosed)
        mCount = Bounded(WholeSteps(mLength, mStep));
    else
        mCount = Bounded(WholeSteps(mLength - mStart - mAhead * mStretch, mStep) + 1);
}

void BaseLinearPattern::SetMinimumHits()
{
    mCount = Bounded(mCount);
}

bool BaseLinearPattern::FudgeIt()
{
    if (mSpec.mFudge == kNoFudge || mWidth == 0 || mLength <= (mCount + kRounding) * mWidth)
        return false;
    Fudge(mCount - 1, mCount + 1);
    return true;
}

bool BaseLinearPattern::FudgeSpacing()
{
    const int steps = mStep == 0 ? 1 : WholeSteps(mClosed ? mLength : mLength - mWidth, mStep);
    if (mSpec.mFudge == kNoFudge || mLength <= (steps + kRounding) * mWidth)
        return false;
    // On an open path of 100 with width 10 and step 20, 4 steps fit, so the choice is between 5
    // copies 22.5 apart and 6 copies 18 apart.
    Fudge(steps + 1, steps + 2);
    return true;
}

void BaseLinearPattern::Fudge(int fewer, int more)
{
    const auto misfit = [this](int count) { return std::abs(DistributedStep(count) - mWidth); };
    if (mSpec.mFudge == kFudgeSqueeze)
        mCount = Bounded(more);
    else if (mSpec.mFudge == kFudgeSpread)
        mCount = Bounded(fewer);
    else if (mSpec.mFudge == kFudgeNearest)
        mCount = Bounded(misfit(fewer) > misfit(more) ? more : fewer);
}
