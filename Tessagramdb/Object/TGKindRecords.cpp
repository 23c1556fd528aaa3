/*
 * Picks the starting record for each kind of object and makes the deeper copies. Records are
 * handles to shared data, so copying only the struct would leave nested handles shared with the
 * original. The Copy() methods here therefore also copy the records nested in the struct.
 */
#include "Tessagramdb/Object/TGKindRecords.h"

#include "BMUtilities/TGUnitRecord.h"
#include "Tessagramdb/Attributes/TGTextStyleRecord.h"
#include "Tessagramdb/Object/TGObject.h"

TGKindRecord FreshRecord(TGObjectType type)
{
    using T = TGObjectType;
    switch (type) {
    case T::dimLine:
        return TGDimensionDataRef();
    case T::rtRect:
    case T::rtArc:
    case T::arc:
    case T::rOval:
        return TGRotationDataRef();
    // A fresh rotation record has no dimension, so one is stored here; otherwise DimData() would
    // return a new, detached record on each call.
    case T::dimArc: {
        TGRotationDataRef rotation;
        rotation.SetDimData(TGDimensionDataRef());
        return rotation;
    }
    case T::rrect:
        return TGRoundRectDataRef();
    case T::poly:
    case T::smooth:
    case T::bez:
        return TGPolygonRef();
    case T::bits:
        return TGImageDataRef();
    case T::user:
        return TGUserDataRef();
    case T::grp:
    case T::xtnlGrp:
        return TGGroupDataRef();
    case T::point:
        return TGPointData();
    case T::vector:
        return TGVectorDataRef();
    case T::pict:
        return TGPICTDataRef();
    case T::obsoleteEPS:
        return TGPostscriptDataRef();
    case T::pdf:
        return TGPDFDataRef();
    case T::kPath:
        return TGPathDataRef();
    case T::kAdvText:
        return TGTextDataRef();
    case T::kRef:
        return TGReferenceDataRef();
    default:
        return {};
    }
}

TGDimensionData::TGDimensionData() : textFont(TGTextStyleRecord().Font())
{
    const TGUnitRecord usual;
    accuracy = usual.Accuracy();
    units = usual.Units();
}

void TGDimensionDataRef::SetTextCenterPt(const TGPoint& center)
{
    // Shifts by the difference of the centers, which keeps the size: from center (5, 5) to (8, 4)
    // the offset is (3, -1).
    mData->textRect.Offset(center - mData->textRect.MidPt());
}

void TGDimensionDataRef::SetDimFlag(short bit, bool on)
{
    // Bit 9 gives the mask 512, and the other flags stay as they are. Bits above 15 don't fit the
    // flag word.
    const int mask = 1 << bit;
    mData->flags = (unsigned short)(on ? mData->flags | mask : mData->flags & ~mask);
}

TGRotationDataRef TGRotationDataRef::Copy() const
{
    TGRotationDataRef copy(*mData);
    // The struct copy still holds the same dimension handle, so setters on the copy would change
    // the original too.
    if (mData->dimension)
        copy.SetDimData(mData->dimension->Copy());
    return copy;
}

TGPostscriptDataRef TGPostscriptDataRef::Copy() const
{
    TGPostscriptDataRef copy(*mData);
    copy.mData->preview = mData->preview.Copy();
    return copy;
}

TGSymbolDataRef TGSymbolDataRef::Copy() const
{
    TGSymbolDataRef copy(*mData);
    copy.SetList(mData->objects.Copy());
    // The struct copy brought the flag along, but the new record itself hasn't been written.
    copy.SetWritten(false);
    return copy;
}

TGGroupDataRef TGGroupDataRef::Copy() const
{
    TGGroupDataRef copy(*mData);
    copy.SetList(mData->members.Copy());
    return copy;
}

TGReferenceDataRef TGReferenceDataRef::Copy() const
{
    TGReferenceDataRef copy(*mData);
    copy.mData->content = mData->content.Copy();
    copy.mData->clipMask = mData->clipMask.Copy();
    return copy;
}
