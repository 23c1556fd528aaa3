#pragma once

#include "BMUtilities/TGUnitRecord.h"

#include <cmath>
#include <cstdlib>

class TGCollection;

/// The default settings for new dimensions of one kind.
class DimDefaults
{
public:
    /// Uses the units and the accuracy for the user's locale.
    DimDefaults();
    /// If the units are negative, they are not shown.
    DimDefaults(int tolerances, int accuracy, int justification, int units, unsigned short flags);

    /// 0: none, 1: one (±), 2: two, 3: limits.
    int NumTolerances() const { return mNumTolerances; }
    void SetNumTolerances(int kind) { mNumTolerances = qint16(kind); }
    /// The accuracy of lengths or, for angular dimensions, of angles.
    EAccuracy Accuracy() const { return mAccuracy; }
    void SetAccuracy(EAccuracy accuracy) { mAccuracy = qint16(accuracy); }
    EAAccuracy AngleAccuracy() const { return mAccuracy; }
    void SetAngleAccuracy(EAAccuracy accuracy) { mAccuracy = qint16(accuracy); }
    int Justification() const { return mJustification; }
    void SetJustification(int placement) { mJustification = qint16(placement); }
    EUnits Units() const { return EUnits(std::abs(mUnits)); }
    /// Does not change whether the units are shown.
    void SetUnits(EUnits units);
    bool ShowUnits() const { return mUnits > 0; }
    void SetShowUnits(bool show);
    EAUnits AngleUnits() const { return EAUnits(std::abs(mUnits)); }
    /// If the value is negative, the units are not shown.
    void SetAngleUnits(EAUnits units) { mUnits = qint16(units); }
    double Tolerance1() const { return mTolerance1; }
    void SetTolerance1(double tolerance) { mTolerance1 = tolerance; }
    double Tolerance2() const { return mTolerance2; }
    void SetTolerance2(double tolerance) { mTolerance2 = tolerance; }
    unsigned short Flags() const { return mFlags; }
    void SetFlags(unsigned short flags) { mFlags = flags; }
    bool Flag(short bit) const { return mFlags >> bit & 1; }
    void SetFlag(short bit, bool on);

    /// Does not contain the flags, which files store elsewhere.
    void Put(TGStreamBase& stream) const;
    void Get(TGStreamBase& stream);
    /// Reads the flags from old drawings, which store them in the document's collection.
    void GetFlagsPatch(const TGCollection* collection, int id);

private:
    qint16 mNumTolerances = 0;
    qint16 mAccuracy;
    qint16 mJustification = 1;
    qint16 mUnits; // negative: hidden
    quint16 mFlags = 0;
    double mTolerance1 = 0;
    double mTolerance2 = 0;
};

/// The lengths that determine the layout of all dimensions in a drawing, in points.
class TGDimensionSettings
{
public:
    /// How far the dimension line extends beyond a slash.
    double ExLen() const { return mExLen; }
    void SetExLen(double length) { mExLen = length; }
    /// The length of an arrow outside the witness lines.
    double OSLen() const { return mOSLen; }
    void SetOSLen(double length) { mOSLen = length; }
    short Justification() const { return mJustification; }
    void SetJustification(short justification) { mJustification = justification; }
    /// For witness lines: the extension beyond the dimension line, and the gap at the measured point.
    double WitnessExtend() const { return mWitnessExtend; }
    void SetWitnessExtend(double length) { mWitnessExtend = length; }
    double WitShort() const { return mWitShort; }
    void SetWitShort(double length) { mWitShort = length; }
    /// The length of the horizontal part of a leader for a radius or diameter.
    double CDLeadLen() const { return mCDLeadLen; }
    void SetCDLeadLen(double length) { mCDLeadLen = length; }
    /// How text on vertical lines is read: 1 from the right, 2 from the left, 3 mixed.
    short VertTxtJust() const { return mVertTxtJust; }
    void SetVertTxtJust(short direction) { mVertTxtJust = direction; }
    /// The size of the tolerances, relative to that of the text.
    double TextPercentage() const { return mTextPercentage; }
    void SetTextPercentage(double ratio) { mTextPercentage = std::abs(ratio); }
    double TextSpacing() const { return mTextSpacing; }
    void SetTextSpacing(double spacing) { mTextSpacing = spacing; }
    double ArrowOSAngle() const { return mArrowOSAngle; }
    void SetArrowOSAngle(double angle) { mArrowOSAngle = angle; }
    /// The length of the shortest dimension line with arrows inside.
    double MinInsideLen() const { return mMinInsideLen; }
    void SetMinInsideLen(double length) { mMinInsideLen = length; }
    /// The distance between stacked dimensions.
    double StackHt() const { return mStackHt; }
    void SetStackHt(double height) { mStackHt = height; }
    double LeaderTextOffset() const { return mLeaderTextOffset; }
    void SetLeaderTextOffset(double offset) { mLeaderTextOffset = offset; }

    void Put(TGStreamBase& stream) const;
    /// Records of version 1 do not contain TextPercentage.
    void Get(TGStreamBase& stream, short version);

private:
    double mExLen = 0;
    double mOSLen = 36;
    double mWitnessExtend = 8;
    double mWitShort = 4.5;
    double mCDLeadLen = 16;
    double mTextPercentage = 1;
    double mTextSpacing = 1;
    double mArrowOSAngle = 10;
    double mMinInsideLen = 36;
    double mStackHt = 16;
    double mLeaderTextOffset = 8;
    short mJustification = 1;
    short mVertTxtJust = 1;
};

/// The settings of the active drawing.
extern TGDimensionSettings gDimSettings;
