#pragma once

#include "QuorCommon/TGPtr.h"

#include <QtGlobal>

class TGDB;
struct aLinePatRec;

enum class PatternSpacing : qint32 {
    endToEnd,   ///< the copies touch
    fixed,      ///< at a given distance
    distribute, ///< a given number along the whole path
    oneObject,
};

/// What `endToEnd` and `fixed` spacing do with the length that is left over.
enum aFudgeMode : qint32 {
    kNoFudge,      ///< the rest stays at the end
    kFudgeSqueeze, ///< one more copy, closer together
    kFudgeSpread,  ///< the copies move apart
    kFudgeNearest, ///< whichever of these two has a step closer to the seed's width
};

enum class PatternRotation : qint32 { none, random, withPath };

/// How BaseLinearPattern arranges its copies. Lengths are on paper.
struct LinearPatSpec
{
    LinearPatSpec() = default;
    LinearPatSpec(const TGPtr<TGDB>& db, const aLinePatRec& settings);

    void SetEndToEndSpacing(aFudgeMode fudge);
    void SetFixedSpacing(double spacing, aFudgeMode fudge);
    void SetDistributeSpacing(short count);

    PatternSpacing mSpacingMode = PatternSpacing::distribute;
    double mSpacing = 144;
    aFudgeMode mFudge = kNoFudge;
    short mCount = 4;
    /// Moves each copy randomly, by at most this percentage of the seed's size.
    bool mJiggle = false;
    double mJigglePercent = 10;
    PatternRotation mRotation = PatternRotation::withPath;

    /// Stretches the copies to fill the path. They always rotate with it.
    bool mRibbon = false;
    // For ribbons on arcs and polygons
    bool mCurvedLine = false; ///< straight segments become curves
    bool mOmitPoints = false;
    bool mFanDistort = true; ///< copies bend point by point, and don't only move
};
