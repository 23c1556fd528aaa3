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

/// Converts plain lines to dimension lines. Create it on the stack, for a line or two.
class aDimInfoRec
{
public:
    /// Rebuilds a dimension line: the new one keeps its settings, and its text keeps its format and its
    /// position relative to the line.
    aDimInfoRec(TGPtr<TGDB> db, const TGObject& dimension, double scale);
    aDimInfoRec(TGPtr<TGDB> db, const aDimLineRec& settings, aLineRequest request, aLineFor purpose);
    /// For a baseline dimension.
    aDimInfoRec(TGPtr<TGDB> db, const aDimLineRec& settings, aLineRequest request);

    /// Puts the arrows outside if the line is too short for them. Never puts them back inside.
    void CheckArrowsIn(const TGObject& line);
    /// Both may be the same variable.
    void LineToDimLine(const TGObject& line, TGObject& dimension) const;

    bool RotateText() const { return mRotateText; }
    /// Unknown choices count as inches or millimeters.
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
    double mTolerance1 = 0; // as stored in the object: distances in the drawing
    double mTolerance2 = 0;
    bool mBaseLine = false;
    Platform::Font mFont;
    double mTextSize = 0;
    std::optional<TGObject> mOld;
};

// For the dialogs of the dimension tools.

/// Returns false and beeps for fractions, which always show their unit.
bool CanChangeShowUnit(bool isEnglish, aEngChoice choice);
void SetNbrDecs(bool isEnglish, short& englishDecimals, short& metricDecimals, short decimals);
