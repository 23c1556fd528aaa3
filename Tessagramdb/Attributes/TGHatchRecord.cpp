/*
 * Keeps a hatch as a shared, constant group object plus plain fields for its look. Edits to the
 * group go through ChangeObject(), which copies, edits and then swaps, so other records that hold
 * the old group see no change. Put() and Get() must agree on field order, and the stream version
 * decides which fields are present. The dictionary route lets an adapter turn the group and the
 * color into IDs and back.
 */
#include "Tessagramdb/Attributes/TGHatchRecord.h"

#include "QuorCommon/Crc64.h"
#include "QuorCommon/TGLog.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Files/DictionaryAdapter.h"
#include "Tessagramdb/Files/ObjectStreams.h"
#include "Tessagramdb/Files/SharedResourceStreams.h"
#include "Tessagramdb/Object/TGObject.h"

namespace {

// The first stream version that contains each field.
constexpr qint64 kScale = 37;
// Covers five fields that travel together: angle, color switch, color, line weight switch and line
// weight.
constexpr qint64 kLook = 39;
constexpr qint64 kOrigin = 51;
constexpr qint64 kType = 92;

constexpr int kVectorID = int(FourCharCode("VECT"));
constexpr int kHatchID = int(FourCharCode("HATC"));

const std::shared_ptr<const TGObject>& EmptyHatch()
{
    // One empty group serves every default record. Sharing it works because it is constant and a
    // change replaces the pointer, not the group.
    static const auto object = std::make_shared<const TGObject>(TGObjectType::grp);
    return object;
}

} // namespace

TGHatchRecord::TGHatchRecord() : mObject(EmptyHatch()), mHatchColor(kBlackColor()) {}

TGHatchRecord::TGHatchRecord(const TGObject& object) : TGHatchRecord()
{
    SetHatchObject(object);
}

template <typename Change>
void TGHatchRecord::ChangeObject(Change change)
{
    // The edit is made on a private copy and stored last, so if the change throws, the record
    // still has its former object.
    const auto object = std::make_shared<TGObject>(mObject->Copy());
    change(*object);
    mObject = object;
    SetChanged();
}

void TGHatchRecord::SetHatchObject(const TGObject& object)
{
    mObject = std::make_shared<const TGObject>(object.Copy());
    SetChanged();
}

QByteArray TGHatchRecord::FlattenHatchObject() const
{
    return mObject->Flatten();
}

void TGHatchRecord::UnflattenHatchObject(const QByteArray& data)
{
    // The new object starts as a copy of the present one, so whatever Unflatten() leaves alone
    // carries over.
    ChangeObject([&data](TGObject& object) { object.Unflatten(data); });
}

TGHatchType TGHatchRecord::HatchType() const
{
    return mHatchType == TGHatchType::unknown ? FindHatchTypeFromHatchObject() : mHatchType;
}

TGHatchType TGHatchRecord::FindHatchTypeFromHatchObject() const
{
    const int id = mObject->LegacyObjectID();
    if (id == kVectorID)
        return TGHatchType::vector;
    if (id == kHatchID)
        return TGHatchType::hatch;
    // A group marked with neither code is logged on each query, and PenScale() then returns 1.
    TGLog("TGHatchRecord::HatchType() can't be determined. objectID: %d", id);
    return TGHatchType::unknown;
}

void TGHatchRecord::SetHatchType(TGHatchType type)
{
    mHatchType = type;
    // Setting unknown leaves the mark in the object alone, so HatchType() goes back to reading it.
    // Any value other than unknown and vector marks the object as a hatch.
    if (type != TGHatchType::unknown) {
        const int id = type == TGHatchType::vector ? kVectorID : kHatchID;
        ChangeObject([id](TGObject& object) { object.SetLegacyObjectID(id); });
    }
    SetChanged();
}

quint64 TGHatchRecord::SelfHashID() const
{
    // Hashes the content of the lines, so that a hatch from a file or the clipboard equals its original.
    const QByteArray object = FlattenHatchObject();
    quint64 hash = crc64(0, object.constData(), std::size_t(object.size()));
    // Feeds the values in one by one, each starting from the hash so far. The order is therefore
    // part of the result, and padding bytes between members never enter it.
    const auto add = [&hash](const auto&... values) { ((hash = crc64(hash, &values, sizeof values)), ...); };
    // The color counts by its address, not its components, so the hash has a meaning only while
    // the program runs and must not be saved.
    add(static_cast<const void*>(mHatchColor.get()));
    add(mAbsoluteScale, mHatchScale, mHatchAngle, mHatchLineWeight, mHatchOrigin);
    add(mScaleHatch, mUseHatchScale, mHasColor, mHasLineWeight, mHatchType);
    return hash;
}

void TGHatchRecord::Put(TGStreamBase& stream) const
{
    const StObjectNesting level;
    const qint64 version = stream.streamVersion;
    mObject->Put(stream);
    // Each test adds the fields of a later version, in the order Get() expects. A version 40
    // stream gets the scale and the look, but neither origin nor type.
    if (version >= kScale)
        stream.PutDouble(mAbsoluteScale);
    if (version >= kLook) {
        stream.PutDouble(mHatchAngle);
        stream.PutBool(mHasColor);
        PutRCP(stream, mHatchColor);
        stream.PutBool(mHasLineWeight);
        stream.PutDouble(mHatchLineWeight);
    }
    if (version >= kOrigin)
        stream.PutSInt16(mHatchOrigin);
    if (version >= kType)
        stream.PutSInt16(qint16(mHatchType));
}

void TGHatchRecord::Get(TGStreamBase& stream)
{
    const StObjectNesting level;
    const qint64 version = stream.streamVersion;
    ChangeObject([&stream](TGObject& object) { object.Get(stream); });
    // Streams before version 37 have no scale, so it is reset to 1. The later fields instead keep
    // the values the record had before the call.
    mAbsoluteScale = version >= kScale ? stream.GetDouble() : 1;
    if (version >= kLook) {
        mHatchAngle = stream.GetDouble();
        mHasColor = stream.GetBool();
        GetRCP(stream, mHatchColor);
        mHasLineWeight = stream.GetBool();
        mHatchLineWeight = stream.GetDouble();
    }
    if (version >= kOrigin)
        mHatchOrigin = stream.GetSInt16();
    // Assigned directly and not with SetHatchType(), which would mark the object that was just
    // read.
    if (version >= kType)
        mHatchType = TGHatchType(stream.GetSInt16());
    SetChanged();
}

QVariantMap TGHatchRecord::NSDictionaryAddingLeavesToContainer(DictionaryAdapter* adapter) const
{
    QVariantMap dictionary{
        {"objectID", adapter->PutObject(mObject.get())},
        {"absoluteScale", mAbsoluteScale},
        {"hatchScale", mHatchScale},
        {"angle", mHatchAngle},
        {"scaleHatch", mScaleHatch},
        {"useHatchScale", mUseHatchScale},
        {"hasColor", mHasColor},
        {"hasLineWeight", mHasLineWeight},
        {"origin", int(mHatchOrigin)},
        {"hatchType", int(mHatchType)},
    };
    // A null color gets no entry; the constructor below then stays with its default black.
    if (mHatchColor)
        dictionary.insert("colorID", adapter->PutColor(mHatchColor));
    return dictionary;
}

// Runs the default constructor first, so that a missing objectID leaves the empty group in place
// and mObject is never null.
TGHatchRecord::TGHatchRecord(DictionaryAdapter* adapter, const QVariant& dictionary) : TGHatchRecord()
{
    const QVariantMap entries = dictionary.toMap();
    if (const QVariant object = entries.value("objectID"); object.isValid())
        SetHatchObject(adapter->GetObject(object.toString()));
    mAbsoluteScale = entries.value("absoluteScale").toDouble();
    mHatchScale = entries.value("hatchScale").toDouble();
    mHatchAngle = entries.value("angle").toDouble();
    mScaleHatch = entries.value("scaleHatch").toBool();
    mUseHatchScale = entries.value("useHatchScale").toBool();
    mHasColor = entries.value("hasColor").toBool();
    mHasLineWeight = entries.value("hasLineWeight").toBool();
    mHatchOrigin = qint16(entries.value("origin").toInt());
    if (const QVariant color = entries.value("colorID"); color.isValid())
        mHatchColor = adapter->GetColor(color.toString());
    // Must come after SetHatchObject(), because it writes the type into the stored object, and a
    // later replacement would lose that mark.
    SetHatchType(TGHatchType(entries.value("hatchType").toInt()));
}
