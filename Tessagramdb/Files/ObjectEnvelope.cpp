/*
 * Writes and reads whole objects, either as a binary stream or as a dictionary. Put writes the
 * attributes, kinds, flags, bounds, undo numbers and extra data in a fixed order, then calls the
 * kind's function from Methods(); FromStream must read in exactly that order. Flatten and
 * Unflatten wrap this for a single object in memory. Flags that describe cached state are masked
 * out in both directions.
 */
#include "BMUtilities/FourCharCode.h"
#include "QuorCommon/TGLog.h"
#include "Tessagramdb/Attributes/TGLiveArea.h"
#include "Tessagramdb/Files/DictionaryAdapter.h"
#include "Tessagramdb/Files/ObjectStreams.h"
#include "Tessagramdb/Files/SharedResourceStreams.h"
#include "Tessagramdb/Files/TGCollection.h"
#include "Tessagramdb/Files/TGSimpleStream.h"
#include "Tessagramdb/Object/PathObjects.h"
#include "Tessagramdb/Object/TGObject.h"

#include <stdexcept>

// Every object is written as an envelope, which is the same for all kinds, followed by the data of its kind.

namespace {

/// Flags that apply only to an object in memory.
constexpr std::uint32_t kUnsavedFlags =
    TGObject::kHandlesStale | TGObject::kBoundsValid | TGObject::kExtentsValid | TGObject::kReshaping;
// The first stream version that receives a turned rounded rectangle as such; Put converts it to a
// path for earlier ones.
constexpr qint64 kTurnedRoundRects = 60;

TGObjectType KindWithCode(qlonglong code)
{
    // Checked before the cast, so that a damaged code does not become a kind without a meaning.
    // kLastObjectType itself is accepted; one more, or -1, throws.
    if (code < 0 || code > kLastObjectType)
        throw std::runtime_error("corrupt object");
    return TGObjectType(code);
}

// The record of an area label has no field for its font. The font is stored in the object's own data, which
// older versions skip.

constexpr unsigned kLabelFontTag = FourCharCode("LabF");

std::shared_ptr<TGCollection> DataWithLabelFont(const TGObject& object)
{
    const std::shared_ptr<TGCollection> data = object.ObjectData();
    const QString font = object.LiveArea() ? object.LiveArea()->TextFont().Name() : QString();
    // A label with the default font adds nothing, and the object's own collection is returned
    // without a copy.
    if (font.isEmpty() || font == TGLiveArea().TextFont().Name())
        return data;
    // The collection belongs to the object being saved, so the font goes into a copy. Adding it
    // directly would leave the tag in the live object.
    auto extended = data ? std::make_shared<TGCollection>(*data) : std::make_shared<TGCollection>();
    extended->AddItem(kLabelFontTag, 0, font.toUtf8());
    return extended;
}

void TakeLabelFont(TGObject& object)
{
    const std::shared_ptr<TGCollection> data = object.ObjectData();
    const QByteArray font = data ? data->GetItem(kLabelFontTag, 0) : QByteArray();
    if (font.isEmpty())
        return;
    // The tag exists only for storage. It is removed once read, and a collection that held nothing
    // else is dropped, so the object looks as it did before saving.
    data->RemoveItem(kLabelFontTag, 0);
    if (data->CountItems() == 0)
        object.SetObjectData(nullptr);
    if (!object.LiveArea())
        return;
    // The label is changed as a copy and set as a new shared resource, so other holders of the old
    // one keep their font.
    TGLiveArea label = *object.LiveArea();
    label.SetTextFont(Platform::Font(QString::fromUtf8(font), label.TextSize()));
    object.SetLiveArea(TGSharedResource<TGLiveArea>(label));
}

} // namespace

void TGObject::Put(TGStreamBase& stream) const
{
    // For example, a rectangle turned by 30 degrees goes to a version 59 stream as a path, but to
    // version 60 as itself. Without rotation it stays a rectangle in both.
    if (mType == TGObjectType::rrect && stream.streamVersion < kTurnedRoundRects && RotationAngle() != 0) {
        TGPath path;
        TGObject curve;
        ObjToPath(*this, path);
        PathToObj(path, curve);
        // ObjToPath and PathToObj deal with the shape, so attributes, flags, undo numbers and
        // extra data are carried over by hand before the substitute is written.
        curve.SetAttributeRef(mAttributes);
        curve.SetFlags(mFlags);
        curve.SetNumbers(mCreateNum, mDeleteNum);
        curve.SetObjectData(ObjectData());
        curve.Put(stream);
        return;
    }

    // mDataRect is written directly below, so it must be brought up to date first.
    if (!BoundsValid())
        CalculateBounds();
    PutRCP(stream, mAttributes);
    stream.PutSInt16(qint16(mGroupType));
    stream.PutSInt16(qint16(mType));
    stream.PutUInt32(mFlags & ~kUnsavedFlags);
    stream.PutTGRect(mDataRect);
    stream.PutSInt64(mCreateNum);
    stream.PutSInt64(mDeleteNum);
    PutCollection(DataWithLabelFont(*this).get(), stream);
    if (const auto put = Methods().Put)
        put(this, stream);
}

// The new object is complete before it is moved here, so an exception from FromStream leaves this
// object unchanged.
void TGObject::Get(TGStreamBase& stream)
{
    *this = std::move(*FromStream(stream));
}

std::unique_ptr<TGObject> TGObject::FromStream(TGStreamBase& stream)
{
    TGSharedResource<TGAttributeRec> attributes;
    GetRCP(stream, attributes);
    const auto groupType = TGGroupType(stream.GetSInt16());
    auto object = std::make_unique<TGObject>(KindWithCode(stream.GetSInt16()));
    object->mAttributes = attributes ? std::move(attributes) : GetDefaultAttributes();
    object->mGroupType = groupType;
    object->mFlags = stream.GetUInt32() & ~kUnsavedFlags;
    object->mDataRect = stream.GetTGRect();
    // Read in a statement of its own, because C++ does not fix the order in which arguments are
    // evaluated and the two numbers could be swapped.
    const auto createNum = long(stream.GetSInt64());
    object->SetNumbers(createNum, long(stream.GetSInt64()));
    object->SetObjectData(GetCollection(stream));
    // Needs the collection that was just set, since the font is looked up there.
    TakeLabelFont(*object);
    if (const auto get = object->Methods().Get)
        get(object.get(), stream);
    return object;
}

QByteArray TGObject::Flatten() const
{
    // Counts as one level of nesting, and throws if the limit has been reached.
    const StObjectNesting level;
    TGSimpleStream stream(TGStreamBase::kWithHeader);
    Put(stream);
    return stream.StreamData();
}

void TGObject::Unflatten(const QByteArray& bytes)
{
    if (bytes.isEmpty())
        return;
    try {
        const StObjectNesting level;
        TGSimpleStream stream(bytes, TGStreamBase::kWithHeader);
        // Reading goes into a separate object, which replaces this one only if the stream is still
        // good at the end. Empty, short or corrupt data leaves this object as it was; the last two
        // are logged.
        TGObject object;
        object.Get(stream);
        if (stream.Good())
            *this = std::move(object);
        else
            TGLogError("The data of an object ends too early");
    } catch (const std::exception& problem) {
        TGLogError("An object cannot be read: %s", problem.what());
    }
}

// The dictionary form: the same envelope, with the data of the kind under "data".

QVariantMap TGObject::NSDictionaryAddingLeavesToContainer(DictionaryAdapter* adapter) const
{
    if (!BoundsValid())
        CalculateBounds();
    QVariantMap dictionary{
        {"attributesID", adapter->PutAttributes(mAttributes)},
        {"kind", int(mType)},
        {"groupKind", int(mGroupType)},
        {"flags", qlonglong(mFlags & ~kUnsavedFlags)},
        {"bounds", mDataRect.Dictionary()},
        {"createNum", qlonglong(mCreateNum)},
        {"deleteNum", qlonglong(mDeleteNum)},
    };
    if (const auto objectData = ObjectData())
        dictionary.insert("objectData", objectData->Flatten());
    if (const auto put = Methods().PutDictionary)
        dictionary.insert("data", put(this, adapter));
    return dictionary;
}

TGObject::TGObject(DictionaryAdapter* adapter, const QVariantMap& dictionary)
    : TGObject(KindWithCode(Platform::ToInteger(dictionary.value("kind"))))
{
    // If the adapter has no attributes for the identifier, those set by the delegated constructor
    // remain.
    if (const auto attributes = adapter->GetAttributes(dictionary.value("attributesID").toString()))
        mAttributes = attributes;
    if (int kind; GetDictionaryValueIf(dictionary.value("groupKind"), kind))
        mGroupType = TGGroupType(kind);
    if (const QVariant bounds = dictionary.value("bounds"); bounds.isValid())
        mDataRect = TGRect(bounds.toMap());
    // The present numbers serve as defaults, since SetNumbers takes both at once and either key
    // can be missing.
    long createNum = mCreateNum, deleteNum = mDeleteNum;
    GetDictionaryValueIf(dictionary.value("createNum"), createNum);
    GetDictionaryValueIf(dictionary.value("deleteNum"), deleteNum);
    SetNumbers(createNum, deleteNum);
    if (QByteArray data; GetDictionaryValueIf(dictionary.value("objectData"), data)) {
        SetObjectData(std::make_shared<TGCollection>());
        ObjectData()->Unflatten(data);
    }
    // Runs after the group kind is set, which GetGroup's check can depend on.
    if (const auto get = Methods().GetDictionary)
        get(this, adapter, dictionary.value("data").toMap());
    // Set last, so the saved flags replace whatever the setters above did to mFlags.
    if (std::uint32_t flags; GetDictionaryValueIf(dictionary.value("flags"), flags))
        mFlags = flags & ~kUnsavedFlags;
}
