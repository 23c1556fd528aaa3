#pragma once

#include "BMUtilities/TGUnitRecord.h"

#include <cmath>
#include <cstdlib>

class TGCollection;

/// What a new dimension of one kind starts with.
class DimDefaults
{
public:
    /// Units and accuracy are those of the user's locale.
    DimDefaults();
    /// Negative units are hidden.
    DimDefaults(int tolerances, int accuracy, int justification, int units, unsigned short flags);

    /// 0 none, 1 one (±), 2 two, 3 limits.
    int NumTolerances() const { return mNumTolerances; }
    void SetNumTolerances(int kind) { mNumTolerances = qint16(kind); }
    /// Of lengths, or of angles where the dimension measures one.
    EAccuracy Accuracy() const { return mAccuracy; }
    void SetAccuracy(EAccuracy accuracy) { mAccuracy = qint16(accuracy); }
    EAAccuracy AngleAccuracy() const { return mAccuracy; }
    void SetAngleAccuracy(EAAccuracy accuracy) { mAccuracy = qint16(accuracy); }
    int Justification() const { return mJustification; }
    void SetJustification(int placement) { mJustification = qint16(placement); }
    EUnits Units() const { return EUnits(std::abs(mUnits)); }
    /// Units that are hidden stay hidden.
    void SetUnits(EUnits units);
    bool ShowUnits() const { return mUnits > 0; }
    void SetShowUnits(bool show);
    EAUnits AngleUnits() const { return EAUnits(std::abs(mUnits)); }
    /// The sign tells whether they are shown.
    void SetAngleUnits(EAUnits units) { mUnits = qint16(units); }
    double Tolerance1() const { return mTolerance1; }
    void SetTolerance1(double tolerance) { mTolerance1 = tolerance; }
    double Tolerance2() const { return mTolerance2; }
    void SetTolerance2(double tolerance) { mTolerance2 = tolerance; }
    unsigned short Flags() const { return mFlags; }
    void SetFlags(unsigned short flags) { mFlags = flags; }
    bool Flag(short bit) const { return mFlags >> bit & 1; }
    void SetFlag(short bit, bool on);

    /// Without the flags, which files keep elsewhere.
    void Put(TGStreamBase& stream) const;
    void Get(TGStreamBase& stream);
    /// The flags of old drawings, which kept them in the document's collection.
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

/// The lengths by which all dimensions of a drawing are laid out, in points.
class TGDimensionSettings
{
public:
    /// How far the dimension line runs past a slash.
    double ExLen() const { return mExLen; }
    void SetExLen(double length) { mExLen = length; }
    /// An arrow outside the witness lines.
    double OSLen() const { return mOSLen; }
    void SetOSLen(double length) { mOSLen = length; }
    short Justification() const { return mJustification; }
    void SetJustification(short justification) { mJustification = justification; }
    /// Witness lines: beyond the dimension line, and the gap to the measured point.
    double WitnessExtend() const { return mWitnessExtend; }
    void SetWitnessExtend(double length) { mWitnessExtend = length; }
    double WitShort() const { return mWitShort; }
    void SetWitShort(double length) { mWitShort = length; }
    /// The level part of the leader of a radius or diameter.
    double CDLeadLen() const { return mCDLeadLen; }
    void SetCDLeadLen(double length) { mCDLeadLen = length; }
    /// How text reads along upright lines: 1 from the right, 2 from the left, 3 mixed.
    short VertTxtJust() const { return mVertTxtJust; }
    void SetVertTxtJust(short direction) { mVertTxtJust = direction; }
    /// Size of the tolerances, as a part of the text's.
    double TextPercentage() const { return mTextPercentage; }
    void SetTextPercentage(double ratio) { mTextPercentage = std::abs(ratio); }
    double TextSpacing() const { return mTextSpacing; }
    void SetTextSpacing(double spacing) { mTextSpacing = spacing; }
    double ArrowOSAngle() const { return mArrowOSAngle; }
    void SetArrowOSAngle(double angle) { mArrowOSAngle = angle; }
    /// The shortest dimension line that keeps its arrows inside.
    double MinInsideLen() const { return mMinInsideLen; }
    void SetMinInsideLen(double length) { mMinInsideLen = length; }
    /// From one stacked dimension to the next.
    double StackHt() const { return mStackHt; }
    void SetStackHt(double height) { mStackHt = height; }
    double LeaderTextOffset() const { return mLeaderTextOffset; }
    void SetLeaderTextOffset(double offset) { mLeaderTextOffset = offset; }

    void Put(TGStreamBase& stream) const;
    /// Records of version 1 have no TextPercentage.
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

/// Those of the active drawing.
extern TGDimensionSettings gDimSettings;
