/*
 * Turns a plain line into a dimension line, either with the tool's settings or with those of an
 * existing dimension. The constructors gather the values in members, CheckArrowsIn may then put
 * the arrows outside, and LineToDimLine writes the result into an object. If mOld is set,
 * Remeasure takes over and reuses the old data. Otherwise attributes, text and text position are
 * set in that order, since each step reads what the earlier ones left in the object.
 */
#include "TessagramPro/Tools/Dimensions/DimInfoRec.h"

#include "BMUtilities/SystemExtensions.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Text/TextLooks.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramPro/Tools/Dimensions/DimLineText.h"
#include "Tessagramdb/Attributes/TGLineEndType.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/DimensionText.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Drawing/DrawDimText.h"
#include "Tessagramdb/Geometry/Coincidence.h"

namespace {

using Flag = TGDimensionDataRef;

QString UserTextFor(const aDimLineRec& settings, aLineFor purpose)
{
    return purpose == kLineForRadius     ? settings.UserRadStr
           : purpose == kLineForDiameter ? settings.UserDiaStr
                                         : settings.UsersStr;
}

/// Returns the direction that is up for text along the line. A line without length counts as horizontal.
double UpFrom(TGPoint p1, TGPoint p2)
{
    return 90 - RadToDeg(ReadingAngle(p1 == p2 ? 0 : TGLine(p1, p2).Angle()));
}

} // namespace

// Font, tolerances and decimals keep their defaults here, because LineToDimLine leaves them to the
// data of mOld.
aDimInfoRec::aDimInfoRec(TGPtr<TGDB> db, const TGObject& dimension, double scale)
    : mDB(db), mScale(scale), mRotateText(dimension.DimFlag(Flag::rotatedText)),
      mArrowsInside(dimension.DimFlag(Flag::arrowsInside)), mBaseLine(dimension.DimFlag(Flag::baseline)),
      mOld(dimension.Copy())
{
    DUnitsToChoices(static_cast<signed char>(dimension.Units()), mIsEnglish, mShowUnit, mEngChoice,
                    mMetChoice);
}

// mScale is declared before the tolerances and so is ready when they are converted. A single
// tolerance loses its sign: a Tol1 of −2 counts as 2.
aDimInfoRec::aDimInfoRec(TGPtr<TGDB> db, const aDimLineRec& settings, aLineRequest request, aLineFor purpose)
    : mDB(db), mScale(GetUnitsSafe(db).Scale()), mMetChoice(settings.MetChoice),
      mEngChoice(settings.EngChoice), mNumTolerances(settings.DimStyle), mMetricDecimals(settings.MNbrDecs),
      mEnglishDecimals(settings.ENbrDecs), mFractions(settings.NbrFracs),
      mStackedFractions(settings.HandFractions), mRotateText(settings.RotText),
      mUserText(UserTextFor(settings, purpose)),
      mTolerance1(
          ScaleToLocal(mScale, mNumTolerances == kOneTolerance ? std::abs(settings.Tol1) : settings.Tol1)),
      mTolerance2(ScaleToLocal(mScale, settings.Tol2))
{
    switch (request) {
    case kSingleLineRequest:
        mIsEnglish = settings.IsEngMeas;
        // TextPos counts only for text along the line; horizontal text of a single value is
        // centered.
        mJustification = mRotateText ? int(settings.TextPos) : kTextCentered;
        break;
    case kUpperLineRequest:
        mIsEnglish = settings.EngOnTop;
        mJustification = kTextAbove;
        break;
    case kLowerLineRequest:
        // The opposite of the upper line, so that the two lines show different systems.
        mIsEnglish = !settings.EngOnTop;
        mJustification = kTextBelow;
        // An empty user text means the value alone, but with brackets it would no longer be empty
        // and ParseUsersStr would hide the value. The marker pair is therefore written out between
        // the brackets.
        mUserText = u'[' + (mUserText.isEmpty() ? QString(2, dimensionMarker) : mUserText) + u']';
        break;
    }
    // Needs mIsEnglish, so it must follow the switch.
    mShowUnit = settings.ShowTheUnit(mIsEnglish);
    GetTextDefault(db, mFont, mTextSize);
}

// A single baseline value gets kTextByUser, which CalcBaseDimLineCtrPt takes as a request to put
// the text beyond the end of the line.
aDimInfoRec::aDimInfoRec(TGPtr<TGDB> db, const aDimLineRec& settings, aLineRequest request)
    : aDimInfoRec(db, settings, request, kLineForLinear)
{
    mBaseLine = true;
    if (request == kSingleLineRequest)
        mJustification = kTextByUser;
}

void aDimInfoRec::CheckArrowsIn(const TGObject& line)
{
    // Only the first arrow is looked at. If it is a slash, the arrows stay as they are, however
    // short the line is.
    if (line.Arrow1() && line.Arrow1()->EndType() == TGArrowType::slash)
        return;
    const auto [p1, p2] = line.Line();
    if (mDB->DimensionSetup().MinInsideLen() > LineLength(p1, p2))
        mArrowsInside = false;
}

void aDimInfoRec::GetDUnits(signed char& code) const
{
    const EUnits units = mIsEnglish ? ChoiceToEUnits(mEngChoice) : ChoiceToEUnits(mMetChoice);
    // The sign of the code tells whether the unit is shown: inches without their unit give
    // −kInches. Fractions stay positive even if mShowUnit is false. DUnitsToChoices reads the code
    // back.
    const bool showsMark = mShowUnit || units == kFractionalInches || units == kFeetAndInches;
    code = static_cast<signed char>(showsMark ? units : -units);
}

int aDimInfoRec::Accuracy() const
{
    // Relies on the order of aEngChoice: up to kEngMiles the accuracy is a number of decimals,
    // above it the exponent of the smallest fraction, such as 3 for eighths.
    return !mIsEnglish ? mMetricDecimals : mEngChoice <= kEngMiles ? mEnglishDecimals : mFractions;
}

void aDimInfoRec::LineToDimLine(const TGObject& line, TGObject& dimension) const
{
    // Due to rounding, a dimension without length could have a direction, and its text would change direction
    // with each rotation.
    const TGPoint p1 = line.Line().p1, p2 = SamePoint(p1, line.Line().p2) ? p1 : line.Line().p2;
    // The end points are read before this, since the assignment overwrites `line` if both
    // arguments are the same variable.
    dimension = NewObjectLike(line, TGObjectType::dimLine);
    dimension.SetLinePts(p1, p2);
    if (mOld)
        return Remeasure(dimension);

    dimension.SetTextFont(mFont);
    dimension.SetTextSize(mTextSize);
    signed char units = 0;
    GetDUnits(units);
    dimension.SetUnits(units);
    dimension.SetAccuracy(Accuracy());
    dimension.SetDimFlag(Flag::arrowsInside, mArrowsInside);
    dimension.SetDimFlag(Flag::horizontalFractionBar, mStackedFractions);
    dimension.SetDimFlag(Flag::rotatedText, mRotateText);
    dimension.SetDimFlag(Flag::baseline, mBaseLine);
    dimension.SetTextJustification(mJustification);
    dimension.SetNumTolerances(mNumTolerances);
    dimension.SetTolerance1(mTolerance1);
    dimension.SetTolerance2(mTolerance2);

    // SetDimLineText gets units, accuracy and tolerances only through the object, so they must be
    // set by now. The center is calculated afterwards because it depends on the size of the text.
    SetDimLineText(mDB, mScale, mUserText, dimension);
    if (mBaseLine)
        CalcBaseDimLineCtrPt(p1, p2, dimension);
    else
        CalcDimLineCtrPt(p1, p2, dimension);
}

/// Moves the old dimension to the line of the new one.
void aDimInfoRec::Remeasure(TGObject& dimension) const
{
    // The text keeps its distance from this point. With the old midpoint at (50, 0), the text at
    // (50, −10) and the new midpoint at (80, 20), the text moves to (80, 10).
    const auto anchor = [this](const TGLine& line) { return mBaseLine ? line.p2 : line.MidPt(); };
    const TGLine line = dimension.Line();
    // The old data comes first; the new line and the arrow flag, which CheckArrowsIn may have
    // cleared, are then set over it.
    dimension.SetDimData(mOld->DimData().Copy());
    dimension.SetLine(line);
    dimension.SetDimFlag(Flag::arrowsInside, mArrowsInside);
    dimension.SetTextCenterPt(mOld->TextRect().MidPt() + anchor(line) - anchor(mOld->Line()));
    DimLine(mDB, dimension, mScale);
}

// The position of the text

void aDimInfoRec::CalcDimLineCtrPt(TGPoint p1, TGPoint p2, TGObject& dimension) const
{
    const double half = dimension.TextRect().Height() / 2;
    const bool rotated = dimension.DimFlag(Flag::rotatedText);
    const int placement = dimension.TextJustification();
    if (placement == kTextAbove)
        dimension.SetTextCenterPt(rotated ? CalcRotatedTextAbovePt(p1, p2, half)
                                          : CalcTextAbovePt(p1, p2, half));
    else if (placement == kTextBelow)
        dimension.SetTextCenterPt(rotated ? CalcRotatedTextBelowPt(p1, p2, half)
                                          : CalcTextBelowPt(p1, p2, half));
    else
        return dimension.SetTextCenterPt(CDMidPt(p1, p2));
    // Otherwise, horizontal text would move back onto the line.
    if (!rotated)
        dimension.SetTextJustification(kTextByUser);
}

TGPoint aDimInfoRec::CalcTextAbovePt(TGPoint p1, TGPoint p2, double halfHeight) const
{
    // Smaller v is higher. For a midpoint at v = 100 and a half height of 6, the center is at 94,
    // or at 93 if the line is horizontal.
    return CDMidPt(p1, p2) - TGPoint(0, halfHeight + (IsHorizontal(p1, p2) ? 1 : 0));
}

TGPoint aDimInfoRec::CalcTextBelowPt(TGPoint p1, TGPoint p2, double halfHeight) const
{
    return CDMidPt(p1, p2) + TGPoint(0, halfHeight + (IsHorizontal(p1, p2) ? 2 : 0));
}

TGPoint aDimInfoRec::CalcRotatedTextAbovePt(TGPoint p1, TGPoint p2, double halfHeight) const
{
    // Moves at right angles to the line instead of straight up, so the gap stays the same at every
    // slope.
    return RadialPt(CDMidPt(p1, p2), UpFrom(p1, p2), halfHeight + 1 + mDB->DimTextVertOffset());
}

TGPoint aDimInfoRec::CalcRotatedTextBelowPt(TGPoint p1, TGPoint p2, double halfHeight) const
{
    return RadialPt(CDMidPt(p1, p2), UpFrom(p1, p2) + 180, halfHeight + 2 + mDB->DimTextVertOffset());
}

bool CanChangeShowUnit(bool isEnglish, aEngChoice choice)
{
    if (isEnglish && (choice == kEngFractionalInches || choice == kEngFeetAndInches))
        BMU::TGSysBeep();
    // An unknown English choice returns false, too, but without a beep. Metric units return true
    // for any value of `choice`.
    return !isEnglish || (IsKnown(choice) && choice <= kEngMiles);
}

void SetNbrDecs(bool isEnglish, short& englishDecimals, short& metricDecimals, short decimals)
{
    (isEnglish ? englishDecimals : metricDecimals) = decimals;
}
