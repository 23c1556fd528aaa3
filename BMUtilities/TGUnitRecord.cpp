/*
 * Gives a unit record its defaults, sets its unit from a numeric code, snaps points to its grid
 * and stores it in a stream. Both constructors run IUnitRec, which leaves mZeroPt alone. Put and
 * Get must handle the same fields in the same order and widths, since nothing in the stream names
 * a field.
 */
#include "BMUtilities/TGUnitRecord.h"

#include "BMUtilities/TGStreamBase.h"

#include <QLocale>

#include <cmath>
#include <cstdlib>
#include <numbers>

namespace {

constexpr double kMillimetre = 72 / 25.4;
constexpr double kThirtySecondOfInch = 72.0 / 32;

bool IsMetric(EUnits units)
{
    // Needs the metric units to stay contiguous in EUnits. kPixels lies outside the range and gets
    // the imperial defaults.
    return units >= kMillimetres && units <= kKilometres;
}

/// Always rounds halves up, even those that rounding errors have changed. Otherwise, an object whose sides
/// are all half a step beside the grid would get another size.
double NearestMultiple(double value, double step)
{
    // With step 1, 2.4999999 becomes 3.0000009 before the floor and so 3; without this term it
    // would be 2.
    constexpr double kRounding = 1e-6;
    // A step of 0 leaves the axis unsnapped and avoids the division.
    return step == 0 ? value : std::floor(value / step + 0.5 + kRounding) * step;
}

} // namespace

TGUnitRecord::TGUnitRecord()
{
    IUnitRec(QLocale::system().measurementSystem() != QLocale::ImperialUSSystem);
}

TGUnitRecord::TGUnitRecord(EUnits units, EAccuracy accuracy)
{
    // Must come first, because it overwrites mUnits and mAccuracy.
    IUnitRec(IsMetric(units));
    mUnits = units;
    mAccuracy = accuracy;
}

void TGUnitRecord::IUnitRec(bool metric)
{
    const double gridStep = metric ? kMillimetre : kThirtySecondOfInch;
    mVersion = 1;
    mGridSize = {gridStep, gridStep};
    mGridSnap = true;
    mYFlipped = false;
    mShowUnits = true;
    mScale = 1;
    mUnits = metric ? kCentimetres : kFeetAndInches;
    // kFeetAndInches is fractional, so 5 means 1/32 inch, which matches the grid step of 2.25
    // points.
    mAccuracy = metric ? 4 : 5;
    mAuxAccuracy = metric ? 5 : 6;
    mAreaUnits = metric ? kSquareMetres : kSquareFeet;
    mAreaAccuracy = 4;
    mAngleUnits = kPlainAngle;
    mAngleAccuracy = 6;
    mReferenceAngle = std::numbers::pi / 2;
    mRemoveLeadingZeros = true;
    mRemoveTrailingZeros = true;
    mUsesGlobalCoordinates = false;
    mGlobalCoordinatePt = {};
}

void TGUnitRecord::SetUnits(EUnits units)
{
    constexpr int kOldInches = 3;
    constexpr int kOldMillimetres = 7;

    // Keeps the low byte as a signed number: both -9 and 247 give -9, which selects kCentimetres
    // and hides the names.
    const int code = qint8(units);
    if (code < 0)
        mShowUnits = false;
    if (code == kOldInches)
        mUnits = kInches;
    else if (code == kOldMillimetres)
        mUnits = kMillimetres;
    else
        mUnits = EUnits(std::abs(code));
}

TGTPoint<double> TGUnitRecord::GridPoint(const TGTPoint<double>& point) const
{
    if (!mGridSnap)
        return point;
    // Steps count from the origin: with origin 10 and step 4, 17 is 7 away, which rounds to 8 and
    // gives 18.
    const TGTPoint<double> fromZero = point - mZeroPt;
    return mZeroPt + TGTPoint<double>(NearestMultiple(fromZero.h, mGridSize.h),
                                      NearestMultiple(fromZero.v, mGridSize.v));
}

void TGUnitRecord::Put(TGStreamBase& stream) const
{
    stream.PutSInt32(mVersion);
    stream.PutTGPoint(mZeroPt);
    stream.PutTGPoint(mGridSize);
    stream.PutBool(mGridSnap);
    stream.PutBool(mYFlipped);
    stream.PutBool(mShowUnits);
    stream.PutDouble(mScale);
    stream.PutSInt32(mUnits);
    stream.PutSInt32(mAccuracy);
    stream.PutSInt32(mAuxAccuracy);
    stream.PutSInt32(mAreaUnits);
    stream.PutSInt32(mAreaAccuracy);
    stream.PutSInt32(mAngleUnits);
    stream.PutSInt32(mAngleAccuracy);
    stream.PutDouble(mReferenceAngle);
    stream.PutBool(mRemoveLeadingZeros);
    stream.PutBool(mRemoveTrailingZeros);
    stream.PutBool(mUsesGlobalCoordinates);
    stream.PutTGPoint(mGlobalCoordinatePt);
}

void TGUnitRecord::Get(TGStreamBase& stream)
{
    // Put widens the version to 32 bits, so it is narrowed here. If data runs out, the remaining
    // fields become zero and only Good() tells.
    mVersion = qint16(stream.GetSInt32());
    mZeroPt = stream.GetTGPoint();
    mGridSize = stream.GetTGPoint();
    mGridSnap = stream.GetBool();
    mYFlipped = stream.GetBool();
    mShowUnits = stream.GetBool();
    mScale = stream.GetDouble();
    mUnits = EUnits(stream.GetSInt32());
    mAccuracy = stream.GetSInt32();
    mAuxAccuracy = stream.GetSInt32();
    mAreaUnits = EAreaUnits(stream.GetSInt32());
    mAreaAccuracy = stream.GetSInt32();
    mAngleUnits = EAUnits(stream.GetSInt32());
    mAngleAccuracy = stream.GetSInt32();
    mReferenceAngle = stream.GetDouble();
    mRemoveLeadingZeros = stream.GetBool();
    mRemoveTrailingZeros = stream.GetBool();
    mUsesGlobalCoordinates = stream.GetBool();
    mGlobalCoordinatePt = stream.GetTGPoint();
}
