#pragma once

#include "Platform/Text/Font.h"
#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPtr.h"
#include "TessagramPro/Tools/Dimensions/DimLineSettings.h"
#include "Tessagramdb/Object/TGObject.h"

#include <optional>

class TGDB;

/// The only line of a dimension, or one of the two of a dual dimension.
enum aLineRequest : qint32 { kSingleLineRequest = 0, kUpperLineRequest = 1, kLowerLineRequest = 2 };
enum aLineFor : qint32 { kLineForLinear = 0, kLineForRadius = 1, kLineForDiameter = 2 };

/// All that makes a dimension line of a plain line. Made on the stack, for a line or two.
class aDimInfoRec
{
public:
    /// From a dimension line that is to be rebuilt: the new one keeps its settings, and its text keeps its
    /// form and its place relative to the line.
    aDimInfoRec(TGPtr<TGDB> db, const TGObject& dimension, double scale);
    aDimInfoRec(TGPtr<TGDB> db, const aDimLineRec& settings, aLineRequest request, aLineFor purpose);
    /// For a base-line dimension.
    aDimInfoRec(TGPtr<TGDB> db, const aDimLineRec& settings, aLineRequest request);

    /// The arrows go outside when the line is too short for them; never back in.
    void CheckArrowsIn(const TGObject& line);
    /// The two may be the same variable.
    void LineToDimLine(const TGObject& line, TGObject& dimension) const;

    bool RotateText() const { return mRotateText; }
    /// A choice that is not known gives inches, or millimetres.
    void GetDUnits(signed char& code) const;

    void CalcDimLineCtrPt(TGPoint p1, TGPoint p2, TGObject& dimension) const;
    TGPoint CalcTextAbovePt(TGPoint p1, TGPoint p2, double halfHeight) const;
    TGPoint CalcTextBelowPt(TGPoint p1, TGPoint p2, double halfHeight) const;
    TGPoint CalcRotatedTextAbovePt(TGPoint p1, TGPoint p2, double halfHeight) const;
    TGPoint CalcRotatedTextBelowPt(TGPoint p1, TGPoint p2, double halfHeight) const;

private:
    void Remeasure(TGObject& dimension) const;
    int Accuracy() const;

    TGPtr<TGDB> mDB;
    double mScale;
    bool mIsEnglish = false;
    aMetChoice mMetChoice = kMetMillimeters;
    aEngChoice mEngChoice = kEngInches;
    short mNumTolerances = 0;
    short mMetricDecimals = 0;
    short mEnglishDecimals = 0;
    aNbrFracts mFractions = 0;
    bool mStackedFractions = false;
    bool mShowUnit = false;
    bool mRotateText = false;
    int mJustification = 0;
    bool mArrowsInside = true;
    QString mUserText;
    double mTolerance1 = 0; // as the object keeps them: distances in the drawing
    double mTolerance2 = 0;
    bool mBaseLine = false;
    Platform::Font mFont;
    double mTextSize = 0;
    std::optional<TGObject> mOld;
};

// For the dialogs of the dimension tools.

/// Beeps for fractions, which always carry their mark.
bool CanChangeShowUnit(bool isEnglish, aEngChoice choice);
void SetNbrDecs(bool isEnglish, short& englishDecimals, short& metricDecimals, short decimals);
