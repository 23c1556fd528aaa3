/*
 * Keeps the settings for dimensions and reads and writes them as plain sequences of values. The
 * values have no tags, so Put() and Get() must agree in order and width. The flags of DimDefaults
 * are not in that sequence and are read from a collection item instead.
 */
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"

#include "BMUtilities/FourCharCode.h"
#include "BMUtilities/TGStreamBase.h"
#include "Tessagramdb/Files/TGCollection.h"

#include <QtEndian>

namespace {

constexpr qint64 kFirstVersionWithLeaderTextOffset = 28;
constexpr unsigned kFlagsTag = FourCharCode("DDF!");

// Stores two facts in one number: the amount is the unit, and a negative sign means that it is not
// shown. Unit 3 is stored as 3 or -3. The sign of the argument is ignored, so a stored value can
// be passed again.
qint16 SignedUnits(int units, bool show)
{
    return qint16(show ? std::abs(units) : -std::abs(units));
}

} // namespace

TGDimensionSettings gDimSettings;

// Takes accuracy and units from a default unit record.
DimDefaults::DimDefaults()
{
    const TGUnitRecord units;
    mAccuracy = qint16(units.Accuracy());
    mUnits = SignedUnits(units.Units(), units.ShowUnits());
}

DimDefaults::DimDefaults(int tolerances, int accuracy, int justification, int units, unsigned short flags)
    : mNumTolerances(qint16(tolerances)), mAccuracy(qint16(accuracy)), mJustification(qint16(justification)),
      mUnits(qint16(units)), mFlags(flags)
{
}

void DimDefaults::SetUnits(EUnits units)
{
    // The present sign is read before the value is replaced, so a new unit does not change whether
    // it is shown.
    mUnits = SignedUnits(units, ShowUnits());
}

void DimDefaults::SetShowUnits(bool show)
{
    mUnits = SignedUnits(mUnits, show);
}

// Takes the number of the bit, not a mask: bit 3 sets or clears the value 8 and leaves the others
// alone.
void DimDefaults::SetFlag(short bit, bool on)
{
    mFlags = quint16(on ? mFlags | 1 << bit : mFlags & ~(1 << bit));
}

void DimDefaults::Put(TGStreamBase& stream) const
{
    stream.PutSInt16(mNumTolerances);
    stream.PutSInt16(mAccuracy);
    stream.PutSInt16(mJustification);
    stream.PutSInt16(mUnits);
    stream.PutDouble(mTolerance1);
    stream.PutDouble(mTolerance2);
}

void DimDefaults::Get(TGStreamBase& stream)
{
    mNumTolerances = stream.GetSInt16();
    mAccuracy = stream.GetSInt16();
    mJustification = stream.GetSInt16();
    mUnits = stream.GetSInt16();
    mTolerance1 = stream.GetDouble();
    mTolerance2 = stream.GetDouble();
}

// Without a collection, or if the item does not have exactly two bytes, the flags keep their
// values.
void DimDefaults::GetFlagsPatch(const TGCollection* collection, int id)
{
    if (!collection)
        return;
    const QByteArray flags = collection->GetItem(kFlagsTag, id);
    // The bytes are stored with the high one first, whatever the order of the machine.
    if (flags.size() == sizeof mFlags)
        mFlags = qFromBigEndian<quint16>(flags.constData());
}

void TGDimensionSettings::Put(TGStreamBase& stream) const
{
    stream.PutDouble(mExLen);
    stream.PutDouble(mOSLen);
    stream.PutSInt16(mJustification);
    stream.PutDouble(mWitnessExtend);
    stream.PutDouble(mWitShort);
    stream.PutDouble(mCDLeadLen);
    stream.PutSInt16(mVertTxtJust);
    stream.PutDouble(mTextSpacing);
    stream.PutDouble(mArrowOSAngle);
    stream.PutDouble(mMinInsideLen);
    stream.PutDouble(mStackHt);
    stream.PutDouble(mTextPercentage);
    // The condition must be the same as in Get(), or all that follows in the stream would be read
    // from the wrong place.
    if (stream.streamVersion >= kFirstVersionWithLeaderTextOffset)
        stream.PutDouble(mLeaderTextOffset);
}

void TGDimensionSettings::Get(TGStreamBase& stream, short version)
{
    mExLen = stream.GetDouble();
    mOSLen = stream.GetDouble();
    mJustification = stream.GetSInt16();
    mWitnessExtend = stream.GetDouble();
    mWitShort = stream.GetDouble();
    mCDLeadLen = stream.GetDouble();
    mVertTxtJust = stream.GetSInt16();
    mTextSpacing = stream.GetDouble();
    mArrowOSAngle = stream.GetDouble();
    mMinInsideLen = stream.GetDouble();
    mStackHt = stream.GetDouble();
    // Data before version 2 lacks this value, and the member then keeps what it had. This version
    // is that of the settings; the next test uses the version of the stream.
    if (version >= 2)
        mTextPercentage = stream.GetDouble();
    if (stream.streamVersion >= kFirstVersionWithLeaderTextOffset)
        mLeaderTextOffset = stream.GetDouble();
}
