/*
 * Stores the ruler settings of a drawing together with its units, and reads them back. Put and Get
 * are mirror images: each field has the same place, width and version test in both, so a change to
 * one needs the same change in the other. Get collects most unit values first, because the file
 * holds two sets, and fractional or decimal units decide which one counts. GetPatch instead takes
 * the units from a separate record of fixed size in a collection.
 */
#include "BMUtilities/FourCharCode.h"
#include "BMUtilities/TGStreamBase.h"
#include "BMUtilities/TGUnitRecord.h"
#include "QuorCommon/TGAngles.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/RulerRec.h"
#include "Tessagramdb/Files/TGCollection.h"
#include "Tessagramdb/Files/TGSimpleStream.h"

#include <algorithm>

namespace {

// The stream versions in which these fields were added or got their present form.
constexpr qint64 kWholeUnits = 46;
// Streams from this version on hold the drawing size as a TGPoint, older ones as an SPoint.
constexpr qint64 kExactSize = 82;

/// The file uses different numbers for decimal units.
constexpr int kUnitShift = 3;

} // namespace

void RulerRec::Put(TGStreamBase& stream) const
{
    const TGUnitRecord& units = *mUnits;
    const bool wholeUnits = stream.streamVersion >= kWholeUnits;
    if (wholeUnits)
        stream.PutSInt16(units.Version());
    stream.PutBool(mRulerOn);
    stream.PutBool(units.IsInches());
    stream.PutBool(mGridOn);
    stream.PutBool(mPageBreaksOn);
    stream.PutBool(mLegacyFlag1);
    stream.PutTGPoint(units.ZeroPt());
    // Without a drawing, a default point keeps the place of the size.
    const TGPoint size = mDB ? mDB->DrawingSize() : TGPoint();
    if (stream.streamVersion >= kExactSize)
        stream.PutTGPoint(size);
    else
        stream.PutSPoint(size);
    stream.PutDouble(units.UnitLength());
    stream.PutDouble(mLabelScale);
    stream.PutDouble(units.Scale());
    stream.PutDouble(mMajorDivSize);
    stream.PutSInt32(mDrawnDivisions);
    stream.PutSInt32(mDivisions);
    stream.PutDouble(mDivisionSize);
    stream.PutDouble(mRawDivisionSize);
    // Written twice because Get expects one accuracy for decimal units and one for fractions.
    stream.PutSInt16(qint16(units.Accuracy()));
    stream.PutSInt16(qint16(units.Accuracy()));
    stream.PutBool(units.IsFractional());
    stream.PutSInt16(qint16(units.Units()));
    // The sign tells whether the units are shown: unit 5 is written as 2 if they are, and as -2 if
    // not.
    stream.PutSInt16(qint16(units.ShowUnits() ? units.Units() - kUnitShift : kUnitShift - units.Units()));
    stream.PutSInt16(mLegacyCode);
    stream.PutDouble(mSubDivLength);
    stream.PutDouble(mUnitLength);
    stream.PutSInt16(qint16(units.AngleUnits()));
    stream.PutSInt16(qint16(units.AngleAccuracy()));
    // The file counts this angle from another direction: a right angle is written as 0, and Get
    // adds the 90 degrees again.
    stream.PutDouble(RadToDeg(units.ReferenceAngle()) - 90);
    stream.PutBool(mLegacyFlag2);
    stream.PutBool(mLegacyFlag3);
    // Older streams end here, so nothing more may be written for them.
    if (!wholeUnits)
        return;
    stream.PutTGPoint(units.GridSize());
    stream.PutBool(units.GridSnap());
    stream.PutBool(units.ShowUnits());
    // Negative values survive the unsigned form: -1 is written as 0xFFFFFFFF, and the cast to
    // qint32 in Get returns -1.
    stream.PutUInt32(quint32(units.AuxAccuracy()));
    stream.PutUInt32(quint32(units.AreaUnits()));
    stream.PutUInt32(quint32(units.AreaAccuracy()));
}

void RulerRec::Get(TGStreamBase& stream)
{
    TGUnitRecord& units = *mUnits;
    const bool wholeUnits = stream.streamVersion >= kWholeUnits;
    if (wholeUnits)
        units.SetVersion(stream.GetSInt16());
    mRulerOn = stream.GetBool();
    stream.GetBool(); // whether the units are inches, which the units contain, too
    mGridOn = stream.GetBool();
    mPageBreaksOn = stream.GetBool();
    mLegacyFlag1 = stream.GetBool();
    const TGPoint zero = stream.GetTGPoint();
    // The size is read only to get past it; the drawing does not take it from here.
    if (stream.streamVersion >= kExactSize)
        stream.GetTGPoint();
    else
        stream.GetSPoint();
    stream.GetDouble();
    mLabelScale = stream.GetDouble();
    // The scale is kept in the ruler and not passed to the units.
    mStoredScale = stream.GetDouble();
    mMajorDivSize = stream.GetDouble();
    mDrawnDivisions = qint16(stream.GetSInt32());
    // Only the low 16 bits count, and a negative result becomes 0. For example, 65535 turns into
    // -1 and then into 0, which the division below leaves out.
    mDivisions = std::max(qint16(stream.GetSInt32()), qint16(0));
    mDivisionSize = stream.GetDouble();
    mRawDivisionSize = stream.GetDouble();
    const qint16 decimalAccuracy = stream.GetSInt16();
    const qint16 fractionalAccuracy = stream.GetSInt16();
    const bool fractional = stream.GetBool();
    const qint16 fractionalUnits = stream.GetSInt16();
    const qint16 decimalUnits = stream.GetSInt16();
    mLegacyCode = stream.GetSInt16();
    mSubDivLength = stream.GetDouble();
    mUnitLength = stream.GetDouble();
    const qint16 angleUnits = stream.GetSInt16();
    const qint16 angleAccuracy = stream.GetSInt16();
    const double referenceAngle = stream.GetDouble();
    mLegacyFlag2 = stream.GetBool();
    mLegacyFlag3 = stream.GetBool();

    // Undoes the shift of Put away from zero: 2 becomes 5, and -2 becomes -5, so the sign reaches
    // SetUnits.
    const int shifted = decimalUnits >= 0 ? decimalUnits + kUnitShift : decimalUnits - kUnitShift;
    units.SetUnits(EUnits(fractional ? fractionalUnits : shifted));
    units.SetAccuracy(fractional ? fractionalAccuracy : decimalAccuracy);
    units.SetAngleUnits(EAUnits(angleUnits));
    units.SetAngleAccuracy(angleAccuracy);
    units.SetReferenceAngle(DegToRad(referenceAngle + 90));
    units.SetZeroPt(zero);
    if (wholeUnits) {
        units.SetGridSize(stream.GetTGPoint());
        units.SetGridSnap(stream.GetBool());
        units.SetShowUnits(stream.GetBool());
        units.SetAuxAccuracy(qint32(stream.GetUInt32()));
        units.SetAreaUnits(EAreaUnits(stream.GetUInt32()));
        units.SetAreaAccuracy(qint32(stream.GetUInt32()));
    } else if (mDivisions != 0) {
        // Older streams have no grid size, so one division of a unit serves as the step. A unit
        // length of 72 with 8 divisions gives 9. The length is that of the units set above, not
        // the number skipped in the stream.
        const double step = units.UnitLength() / mDivisions;
        units.SetGridSize({step, step});
    }
    // Runs last, when the ruler and its units have all their values.
    Validate();
}

// Item 0 under the tag is the version and item 1 the record. If either is not as expected, the
// units stay unchanged.
void RulerRec::GetPatch(const TGCollection* collection)
{
    constexpr unsigned kUnitsTag = FourCharCode("UNT5");
    constexpr int kRecordSize = 96;
    if (!collection)
        return;
    const QByteArray version = collection->GetItem(kUnitsTag, 0);
    QByteArray record = collection->GetItem(kUnitsTag, 1);
    // The exact size guarantees that the widths and positions used below stay inside the record.
    if (record.size() != kRecordSize)
        return;
    // The version is 2 in either byte order, so its bytes also reveal the order of the record.
    const bool bigEndian = version == QByteArray::fromHex("00000002");
    if (!bigEndian && version != QByteArray::fromHex("02000000"))
        return;
    // The reads below expect big-endian data, so each field is reversed in place. The widths add
    // up to the 96 bytes of the record; a changed width would shift all later fields.
    if (!bigEndian) {
        // The widths of the fields, including bytes that are not read.
        for (int at = 0; const int width : {2, 6, 8, 8, 8, 8, 1, 1, 6, 8, 4, 4, 4, 4, 4, 4, 4, 4, 8}) {
            std::reverse(record.begin() + at, record.begin() + at + width);
            at += width;
        }
    }

    TGSimpleStream stream(record, TGStreamBase::kNoHeader);
    TGUnitRecord& units = *mUnits;
    units.SetVersion(stream.GetSInt16());
    // The jumps to 8, 48 and 88 skip the gaps of 6, 6 and 4 bytes between the fields.
    stream.SeekPos(8);
    units.SetZeroPt(stream.GetTGPoint());
    units.SetGridSize(stream.GetTGPoint());
    units.SetGridSnap(stream.GetBool());
    units.SetShowUnits(stream.GetBool());
    stream.SeekPos(48);
    units.SetScale(stream.GetDouble());
    units.SetUnits(EUnits(stream.GetSInt32()));
    units.SetAccuracy(stream.GetSInt32());
    units.SetAuxAccuracy(stream.GetSInt32());
    units.SetAreaUnits(EAreaUnits(stream.GetSInt32()));
    units.SetAreaAccuracy(stream.GetSInt32());
    units.SetAngleUnits(EAUnits(stream.GetSInt32()));
    units.SetAngleAccuracy(stream.GetSInt32());
    stream.SeekPos(88);
    // Unlike in Get, the angle is passed on without converting degrees or adding 90.
    units.SetReferenceAngle(stream.GetDouble());
}
