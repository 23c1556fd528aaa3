#pragma once

#include "QuorCommon/TGPoint.h"

#include <QtGlobal>

class TGStreamBase;

enum EUnits : qint32 {
    kFractionalInches = 1,
    kFeetAndInches = 2,
    kInches = 4,
    kFeet = 5,
    kMiles = 6,
    kMillimetres = 8,
    kCentimetres = 9,
    kMetres = 10,
    kKilometres = 11,
    kPixels = 12,
};

enum EAreaUnits : qint32 {
    kSquareInches = 1,
    kSquareFeet = 2,
    kAcres = 3,
    kSquareMiles = 4,
    kSquareMillimetres = 5,
    kSquareCentimetres = 6,
    kSquareMetres = 7,
    kHectares = 8,
    kSquareKilometres = 9,
    kSquarePixels = 10,
};

enum EAUnits : qint32 {
    kPlainAngle = 1, // counterclockwise from the horizontal axis
    kAzimuth = 2,    // clockwise from the vertical axis
    kBearing = 3,
    kGrads = 4,
};

/// The number of decimals. For fractional units, the exponent of the smallest fraction: 3 means eighths.
using EAccuracy = qint32;

/// 1 to 6: degrees with 0 to 5 decimals. 7: degrees and minutes. 8: degrees, minutes and seconds.
using EAAccuracy = qint32;

/// The units in which a drawing, or a layer with its own scale, displays and reads lengths, areas and angles.
/// Also contains the grid and the origin. Lengths are stored in points, 72 in an inch.
class TGUnitRecord
{
public:
    /// Metric or imperial, depending on the user's locale.
    TGUnitRecord();
    /// Uses the metric or imperial defaults for everything else.
    TGUnitRecord(EUnits units, EAccuracy accuracy);

    /// Resets everything except the origin to the defaults.
    void IUnitRec(bool metric);

    bool operator==(const TGUnitRecord&) const = default;

    qint16 Version() const { return mVersion; }
    const TGTPoint<double>& ZeroPt() const { return mZeroPt; }
    const TGTPoint<double>& GridSize() const { return mGridSize; }
    bool GridSnap() const { return mGridSnap; }
    bool YFlipped() const { return mYFlipped; }
    bool ShowUnits() const { return mShowUnits; }
    double Scale() const { return mScale; }
    EUnits Units() const { return mUnits; }
    EAccuracy Accuracy() const { return mAccuracy; }
    EAccuracy AuxAccuracy() const { return mAuxAccuracy; }
    EAreaUnits AreaUnits() const { return mAreaUnits; }
    EAccuracy AreaAccuracy() const { return mAreaAccuracy; }
    EAUnits AngleUnits() const { return mAngleUnits; }
    EAAccuracy AngleAccuracy() const { return mAngleAccuracy; }
    double ReferenceAngle() const { return mReferenceAngle; }
    bool RemoveLeadingZeros() const { return mRemoveLeadingZeros; }
    bool RemoveTrailingZeros() const { return mRemoveTrailingZeros; }
    bool UsesGlobalCoordinates() const { return mUsesGlobalCoordinates; }
    const TGTPoint<double>& GlobalCoordinatePt() const { return mGlobalCoordinatePt; }

    void SetVersion(qint16 version) { mVersion = version; }
    void SetZeroPt(const TGTPoint<double>& point) { mZeroPt = point; }
    void SetGridSize(const TGTPoint<double>& size) { mGridSize = size; }
    void SetGridX(double step) { mGridSize.h = step; }
    void SetGridY(double step) { mGridSize.v = step; }
    void SetGridSnap(bool snap) { mGridSnap = snap; }
    void SetYFlipped(bool flipped) { mYFlipped = flipped; }
    void SetShowUnits(bool show) { mShowUnits = show; }
    void SetScale(double scale) { mScale = scale; }
    /// A negative code selects the unit with its absolute value, and hides unit names.
    void SetUnits(EUnits units);
    void SetAccuracy(EAccuracy accuracy) { mAccuracy = accuracy; }
    void SetAuxAccuracy(EAccuracy accuracy) { mAuxAccuracy = accuracy; }
    void SetAreaUnits(EAreaUnits units) { mAreaUnits = units; }
    void SetAreaAccuracy(EAccuracy accuracy) { mAreaAccuracy = accuracy; }
    void SetAngleUnits(EAUnits units) { mAngleUnits = units; }
    void SetAngleAccuracy(EAAccuracy accuracy) { mAngleAccuracy = accuracy; }
    void SetReferenceAngle(double radians) { mReferenceAngle = radians; }
    void SetRemoveLeadingZeros(bool remove) { mRemoveLeadingZeros = remove; }
    void SetRemoveTrailingZeros(bool remove) { mRemoveTrailingZeros = remove; }
    void SetUsesGlobalCoordinates(bool uses) { mUsesGlobalCoordinates = uses; }
    void SetGlobalCoordinatePt(const TGTPoint<double>& point) { mGlobalCoordinatePt = point; }

    bool IsFractional() const { return mUnits == kFractionalInches || mUnits == kFeetAndInches; }
    bool IsDecimal() const { return !IsFractional(); }
    bool IsInches() const { return IsFractional() || (mUnits >= kInches && mUnits <= kMiles); }
    bool AreaIsInches() const { return mAreaUnits >= kSquareInches && mAreaUnits <= kSquareMiles; }

    /// Length of the base unit in points. The base unit is an inch or a centimeter.
    double UnitLength() const { return IsInches() ? 72 : 72 / 2.54; }
    double AreaUnitLength() const { return AreaIsInches() ? 72 : 72 / 2.54; }

    /// The nearest grid point, or the point itself if the grid does not snap.
    TGTPoint<double> GridPoint(const TGTPoint<double>& point) const;

    void Put(TGStreamBase& stream) const;
    void Get(TGStreamBase& stream);

private:
    qint16 mVersion;
    TGTPoint<double> mZeroPt;
    TGTPoint<double> mGridSize;
    bool mGridSnap;
    bool mYFlipped;
    bool mShowUnits;
    double mScale;
    EUnits mUnits;
    EAccuracy mAccuracy;
    EAccuracy mAuxAccuracy;
    EAreaUnits mAreaUnits;
    EAccuracy mAreaAccuracy;
    EAUnits mAngleUnits;
    EAAccuracy mAngleAccuracy;
    double mReferenceAngle; // in radians
    bool mRemoveLeadingZeros;
    bool mRemoveTrailingZeros;
    bool mUsesGlobalCoordinates;
    TGTPoint<double> mGlobalCoordinatePt;
};
