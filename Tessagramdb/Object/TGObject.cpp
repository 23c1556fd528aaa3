/*
 * Creates, copies and changes drawing objects, whose behaviour per kind comes from a method table
 * and a kind record. A new object starts with an attribute record shared by its kind, and
 * attribute setters go through ChangeAttributes, which replaces that record instead of writing to
 * it. Changes to flags, undo numbers or the whole value are reported to the sequence that holds
 * the object, if there is one. Cached bounds and extents are tracked by two flag bits, which
 * attribute and kind changes clear. Rarely needed data sits in a separate block that is allocated
 * on first use.
 */
#include "Tessagramdb/Object/TGObject.h"

#include "Platform/SlabMemory.h"
#include "QuorCommon/TGLog.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Files/TGCollection.h"
#include "Tessagramdb/Lists/TGObjectSequence.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QtEndian>

#include <algorithm>
#include <array>
#include <limits>

namespace {

using T = TGObjectType;

struct KindName
{
    T type;
    const char* name;
};

// Searched from the start by ObjectName(). A kind without an entry is still named, but by its
// number.
constexpr KindName kNames[] = {
    {T::empty, "empty"},
    {T::oldText, "oldText"},
    {T::line, "line"},
    {T::dimLine, "dimLine"},
    {T::rect, "rect"},
    {T::rtRect, "rtRect"},
    {T::rrect, "rrect"},
    {T::rtArc, "rtArc"},
    {T::arc, "arc"},
    {T::oval, "oval"},
    {T::rOval, "rOval"},
    {T::poly, "poly"},
    {T::smooth, "smooth"},
    {T::rgn, "rgn"},
    {T::bits, "bits"},
    {T::user, "user"},
    {T::grp, "grp"},
    {T::unknown, "unknown"},
    {T::regPoly, "regPoly"},
    {T::point, "point"},
    {T::bez, "bez"},
    {T::dimArc, "dimArc"},
    {T::vector, "vector"},
    {T::xtnlGrp, "xtnlGrp"},
    {T::xtnlData, "xtnlData"},
    {T::data, "data"},
    {T::pict, "pict"},
    {T::obsoleteEPS, "obsoleteEPS"},
    {T::guideLine, "guideLine"},
    {T::subscriber, "subscriber"},
    {T::publisher, "publisher"},
    {T::pdf, "pdf"},
    {T::kPath, "kPath"},
    {T::viewport, "viewport"},
    {T::kAdvText, "kAdvText"},
    {T::kRef, "kRef"},
};

// Decides both which kinds have their arrow switches forced off in KeepFixedValues and which lose
// bit 0x10 in Capabilities(). The kinds that Capabilities() lists with their own masks must agree
// with this: point and kAdvText leave the bit out, while line, dimLine and dimArc have it.
bool HasNoArrows(T type)
{
    switch (type) {
    case T::oldText:
    case T::rect:
    case T::rtRect:
    case T::rrect:
    case T::oval:
    case T::rOval:
    case T::point:
    case T::pict:
    case T::kAdvText:
        return true;
    default:
        return false;
    }
}

/// Sets the attributes that are fixed for some kinds.
void KeepFixedValues(T type, TGAttributeRec& attributes)
{
    if (type == T::point || type == T::pict || type == T::kAdvText)
        attributes.SetPenSize(1);
    if (type == T::pict)
        attributes.SetPenColor(kBlackColor());
    // The default record has a white fill pattern, so without this step a new line would start out
    // filled.
    if (type == T::line || type == T::point || type == T::pict) {
        attributes.SetFillColor(kBlackColor());
        attributes.SetFillPattern(kNonePat());
    }
    if (HasNoArrows(type)) {
        attributes.SetArrowAtStart(false);
        attributes.SetArrowAtEnd(false);
    }
}

// Builds the starting record of a kind the first time it is asked for, then hands out the same
// one, so new objects of a kind share their attributes.
const TGSharedResource<TGAttributeRec>& StartingAttributes(T type)
{
    static std::array<TGSharedResource<TGAttributeRec>, kLastObjectType + 1> sByKind;
    const auto code = std::size_t(type);
    // A code beyond the table, including a negative one that the cast turns into a huge number,
    // gets the plain defaults instead of indexing outside the array.
    if (code >= sByKind.size())
        return GetDefaultAttributes();
    if (!sByKind[code]) {
        TGAttributeRec attributes = *GetDefaultAttributes();
        KeepFixedValues(type, attributes);
        sByKind[code] = TGSharedResource<TGAttributeRec>(attributes);
    }
    return sByKind[code];
}

/// The tag of the program's own items in the object data.
constexpr unsigned kOwnTag = '*' << 24 | 'T' << 16 | 'g' << 8 | 'm';
constexpr int kObjectIDItem = 'O' << 24 | 'B' << 16 | 'I' << 8 | 'D';

} // namespace

const TGSharedResource<TGAttributeRec>& GetDefaultAttributes()
{
    static const TGSharedResource<TGAttributeRec> attributes = [] {
        TGAttributeRec record;
        record.SetPenColor(kBlackColor());
        record.SetFillColor(kBlackColor());
        record.SetPenPattern(kBlackPat());
        record.SetFillPattern(kWhitePat());
        return TGSharedResource<TGAttributeRec>(record);
    }();
    return attributes;
}

// Making and copying

namespace {

// A member that makes the object larger stops the build here. Data that few objects need belongs
// in Extras, which costs each object only one pointer.
static_assert(sizeof(TGObject) == 128, "Two lines of the processor's cache");

/// Never destroyed: objects may live until the program ends.
Platform::SlabMemory& ObjectMemory()
{
    static auto& memory = *new Platform::SlabMemory(sizeof(TGObject));
    return memory;
}

} // namespace

// The size is ignored because the slab hands out blocks of exactly sizeof(TGObject). A subclass
// with more data would not fit in one.
void* TGObject::operator new(std::size_t)
{
    return ObjectMemory().Take();
}

void TGObject::operator delete(void* object)
{
    ObjectMemory().GiveBack(object);
}

TGObject::TGObject(TGObjectType type)
    : mAttributes(StartingAttributes(type)), mRecord(FreshRecord(type)), mType(type)
{
    // Runs last, when the attributes, record and kind are set, so the kind's function gets a
    // complete object.
    if (const auto init = Methods().Init)
        init(this);
}

// The delegated constructor has already run the kind's Init function by the time the external kind
// is set, so Init can't depend on it.
TGObject::TGObject(TGObjectType type, const TGUUID& externalKind) : TGObject(type)
{
    SetXTNLObjectUUID(externalKind);
}

// Leaves mSlot and mSequence at their defaults, so the copy belongs to no list. The Extras block
// is duplicated, but the collection inside it stays shared through its shared_ptr.
TGObject::TGObject(const TGObject& other)
    : mID(other.mID), mDataRect(other.mDataRect), mAttributes(other.mAttributes), mRecord(other.mRecord),
      mExtras(other.mExtras ? std::make_unique<Extras>(*other.mExtras) : nullptr), mFlags(other.mFlags),
      mType(other.mType), mGroupType(other.mGroupType), mCreateNum(other.mCreateNum),
      mDeleteNum(other.mDeleteNum), mH1(other.mH1), mV1(other.mV1)
{
}

TGObject& TGObject::operator=(const TGObject& other)
{
    // The temporary holds its own reference to the source's record, so the source may be this
    // object itself or a member of the group that is being replaced.
    return *this = TGObject(other);
}

// Takes over the value but keeps this object's place in its list, then reports the new content
// there. The cached rectangle, the extents in Extras and the flags that mark them valid move
// together, so the caches stay consistent.
TGObject& TGObject::operator=(TGObject&& other)
{
    mID = other.mID;
    mDataRect = other.mDataRect;
    mAttributes = other.mAttributes;
    mFlags = other.mFlags;
    mType = other.mType;
    mGroupType = other.mGroupType;
    mCreateNum = other.mCreateNum;
    mDeleteNum = other.mDeleteNum;
    mH1 = other.mH1;
    mV1 = other.mV1;
    mExtras = std::move(other.mExtras);
    mRecord = std::move(other.mRecord); // must be last: other may be a member of the group that this deletes
    if (mSequence)
        mSequence->EntryChanged(*this);
    return *this;
}

TGObject::~TGObject() = default;

TGObject TGObject::CopyPreservingIdentity() const
{
    TGObject copy(*this);
    // At this point the copy still shares its record with the source. The kind's Clone function,
    // where there is one, gets the copy to separate the two.
    if (const auto clone = Methods().Clone)
        clone(&copy);
    // The copy has its own Extras block, so giving it a new collection leaves the source's pointer
    // alone. The attribute record needs no such step, because setters never write to a shared one.
    if (const auto data = ObjectData())
        copy.SetObjectData(std::make_shared<TGCollection>(*data));
    return copy;
}

TGObject TGObject::Copy() const
{
    TGObject copy = CopyPreservingIdentity();
    copy.AssignNewUUID();
    return copy;
}

TGObject TGObject::CopyWithTrackingAttributes(double zoom) const
{
    TGObject copy = Copy();
    // The lambda receives itself as an argument because it can't name itself, and so reaches
    // groups nested at any depth. It works on a full copy, as the colours of the members are
    // changed too.
    const auto look = [zoom](TGObject& object, const auto& self) -> void {
        object.SetPenColor(TGSharedResource<TGColor>(TGColor(TGUserDefaults::IndicatorColor())));
        object.SetPenPattern(kBlackPat());
        object.SetPenAlpha(1);
        // Adds one screen pixel at the given zoom, which must not be 0: a pen of 1 at zoom 4
        // becomes 1.25. Kinds with a fixed pen size, such as points, stay at 1.
        object.SetLineWidth(object.PenSize() + 1 / zoom);
        if (object.WhatObjInSet(T::grp, T::xtnlGrp))
            for (TGObject& member : object.GroupList())
                self(member, self);
    };
    look(copy, look);
    return copy;
}

void TGObject::SetOnlyCopied(bool on)
{
    // Clearing the mark on an object without Extras stops here, so no block is allocated just to
    // store false.
    if (on != OnlyCopied())
        OwnExtras().onlyCopied = on;
}

int TGObject::LegacyObjectID() const
{
    int id = 0;
    if (const auto data = ObjectData(); data && data->TagExists(kOwnTag)) {
        // The number is stored as four bytes, highest first, whatever the processor: 0x41424344 is
        // kept as 41 42 43 44. An item of another length counts as no identifier and gives 0.
        const QByteArray bytes = data->GetItem(kOwnTag, kObjectIDItem);
        if (bytes.size() == 4)
            id = qFromBigEndian<qint32>(bytes.constData());
    }
    return id;
}

void TGObject::SetLegacyObjectID(int id)
{
    const qint32 stored = qToBigEndian(qint32(id));
    SetCollectionData(kOwnTag, kObjectIDItem, sizeof stored, &stored);
}

// Kind

void TGObject::SetObjectType(TGObjectType type)
{
    if (type == mType)
        return;
    mType = type;
    // An object that becomes empty keeps its old record.
    if (type != T::empty) {
        TGKindRecord fresh = FreshRecord(type);
        // The index tells which type of record the variant holds. Equal indexes mean that the old
        // data fits the new kind and is kept; otherwise the fresh record replaces it.
        if (fresh.index() != mRecord.index())
            mRecord = std::move(fresh);
        else if (auto* rotation = std::get_if<TGRotationDataRef>(&mRecord);
                 rotation && type == T::dimArc && !rotation->HasDimData())
            rotation->SetDimData(TGDimensionDataRef());
    }
    // Written directly instead of through SetFlags(), since EntryChanged below reports the whole
    // change at once.
    mFlags &= ~(kBoundsValid | kExtentsValid);
    if (mSequence)
        mSequence->EntryChanged(*this);
}

QString TGObject::ObjectName() const
{
    for (const KindName& kind : kNames)
        if (kind.type == mType)
            return QStringLiteral("TGObjectType::") + QLatin1String(kind.name);
    return QStringLiteral("TGObjectType::%1").arg(int(mType));
}

std::uint32_t TGObject::Capabilities(TGObjectType type)
{
    switch (type) {
    case T::line:
        return 0x43F;
    case T::point:
        return 0x407;
    case T::dimLine:
    case T::dimArc:
        return 0x7DFF;
    case T::kAdvText:
        return 0x85C2;
    default:
        return HasNoArrows(type) ? ~std::uint32_t(0x10) : ~std::uint32_t(0);
    }
}

// Flags

void TGObject::WriteFlags(std::uint32_t flags) const
{
    // Const because the valid bits of the caches change while bounds are calculated for a const
    // object. SetFlags() filters out writes that change nothing, so calling this directly notifies
    // the list every time.
    mFlags = flags;
    if (mSequence)
        mSequence->FlagsChanged(*this);
}

void TGObject::Select()
{
    // Selected() is false for hidden objects, so a hidden one with flags 0x8 gets 0xD here, yet
    // counts as selected only once it is shown.
    if (!Selected())
        SetFlags(mFlags | kSelected | kHandlesStale);
}

void TGObject::Deselect()
{
    // Reshaping ends with the selection: flags 0x41 become 0x4, which leaves only the mark that
    // the handles need repainting.
    if (Selected())
        SetFlags((mFlags & ~(kSelected | kReshaping)) | kHandlesStale);
}

namespace {

/// Limits a step number to 32 bits. Only damaged files contain larger ones.
std::int32_t StepNumber(long number)
{
    using Limits = std::numeric_limits<std::int32_t>;
    // For example, 2147483648 becomes 2147483647. Where long has 32 bits, nothing changes.
    return std::int32_t(std::clamp<long>(number, Limits::min(), Limits::max()));
}

} // namespace

// Sets both numbers with a single notification. An object that was never deleted has the delete
// number -1.
void TGObject::SetNumbers(long createNum, long deleteNum)
{
    if (createNum == mCreateNum && deleteNum == mDeleteNum)
        return;
    mCreateNum = StepNumber(createNum);
    mDeleteNum = StepNumber(deleteNum);
    if (mSequence)
        mSequence->NumbersChanged(*this);
}

void TGObject::VirtualDelete(TGPtr<TGDB> db)
{
    if (!db)
        db = ActiveDrawingWindow();
    // Called before the object is marked as deleted, so the kind's function still sees it in its
    // old state. The db it gets is null if no drawing is active.
    if (const auto deleteU = Methods().DeleteU)
        deleteU(db, this);
    if (!db)
        TGLogError("An object is deleted without a drawing");
    // The object stays in memory with all its data; only the flag and the step number record the
    // deletion. Without a drawing the step is 0.
    SetDeleted(true);
    SetDeleteNum(db ? db->UndoRec().current : 0);
}

// For callers that know the undo step themselves. The kind's function gets no drawing, and the
// active one isn't looked up.
void TGObject::VirtualDelete(long step)
{
    if (const auto deleteU = Methods().DeleteU)
        deleteU(nullptr, this);
    SetDeleted(true);
    SetDeleteNum(step);
}

// Attributes

void TGObject::SetAttributes(const TGAttributeRec& attributes)
{
    SetAttributeRef(TGSharedResource<TGAttributeRec>(attributes));
}

void TGObject::SetAttributeRef(const TGSharedResource<TGAttributeRec>& attributes)
{
    // A null reference means the defaults, so mAttributes can be dereferenced everywhere without a
    // check.
    const auto& wanted = attributes ? attributes : GetDefaultAttributes();
    if (wanted == mAttributes)
        return;
    mAttributes = wanted;
    // Pen size, arrows and shadow can change the area that is drawn, so the cached extents can't
    // be kept.
    SetChanged();
}

// Fixed values are restored after the change and before the comparison, so a forbidden change has
// no effect: SetArrowAtStart(true) on a rect is set back to false, the records match, and the
// caches stay valid. SetAttributes() and SetAttributeRef() store what they are given without this
// step.
template <typename Change>
void TGObject::ChangeAttributes(Change change)
{
    TGAttributeRec attributes = *mAttributes;
    change(attributes);
    KeepFixedValues(mType, attributes);
    if (attributes != *mAttributes)
        SetAttributes(attributes);
}

bool TGObject::Filled() const
{
    // A gradient alone doesn't count.
    return FillPattern() || Hatch();
}

void TGObject::SetLineWidth(double size)
{
    ChangeAttributes([&](TGAttributeRec& record) { record.SetPenSize(size); });
}

void TGObject::SetPenAlpha(double alpha)
{
    ChangeAttributes([&](TGAttributeRec& record) { record.SetPenAlpha(alpha); });
}

void TGObject::SetFillAlpha(double alpha)
{
    ChangeAttributes([&](TGAttributeRec& record) { record.SetFillAlpha(alpha); });
}

void TGObject::SetEndCaps(TGLineCap cap)
{
    ChangeAttributes([&](TGAttributeRec& record) { record.SetEndCaps(cap); });
}

void TGObject::SetLineJoin(TGLineJoin join)
{
    ChangeAttributes([&](TGAttributeRec& record) { record.SetLineJoin(join); });
}

void TGObject::SetPenColor(const TGSharedResource<TGColor>& color)
{
    ChangeAttributes([&](TGAttributeRec& record) { record.SetPenColor(color); });
}

void TGObject::SetFillColor(const TGSharedResource<TGColor>& color)
{
    ChangeAttributes([&](TGAttributeRec& record) { record.SetFillColor(color); });
}

void TGObject::SetPenPattern(const TGSharedResource<TGPattern>& pattern)
{
    ChangeAttributes([&](TGAttributeRec& record) { record.SetPenPattern(pattern); });
}

void TGObject::SetFillPattern(const TGSharedResource<TGPattern>& pattern)
{
    ChangeAttributes([&](TGAttributeRec& record) { record.SetFillPattern(pattern); });
}

void TGObject::SetArrow1(const TGSharedResource<TGLineEndType>& arrow)
{
    ChangeAttributes([&](TGAttributeRec& record) { record.SetArrow1(arrow); });
}

void TGObject::SetArrow2(const TGSharedResource<TGLineEndType>& arrow)
{
    ChangeAttributes([&](TGAttributeRec& record) { record.SetArrow2(arrow); });
}

void TGObject::SetArrowAtStart(bool on)
{
    ChangeAttributes([&](TGAttributeRec& record) { record.SetArrowAtStart(on); });
}

void TGObject::SetArrowAtEnd(bool on)
{
    ChangeAttributes([&](TGAttributeRec& record) { record.SetArrowAtEnd(on); });
}

void TGObject::SetDash(const TGSharedResource<TGDashedLine>& dash)
{
    ChangeAttributes([&](TGAttributeRec& record) { record.SetDash(dash); });
}

void TGObject::SetHatch(const TGSharedResource<TGHatchRecord>& hatch)
{
    ChangeAttributes([&](TGAttributeRec& record) { record.SetHatch(hatch); });
}

void TGObject::SetHatchOrigin(long long origin)
{
    ChangeAttributes([&](TGAttributeRec& record) { record.SetHatchOrigin(origin); });
}

void TGObject::SetShadow(const TGSharedResource<TGShadow>& shadow)
{
    ChangeAttributes([&](TGAttributeRec& record) { record.SetShadow(shadow); });
}

void TGObject::SetGradient(const TGSharedResource<TGGradient>& gradient)
{
    ChangeAttributes([&](TGAttributeRec& record) { record.SetGradient(gradient); });
}

void TGObject::SetLiveArea(const TGSharedResource<TGLiveArea>& liveArea)
{
    ChangeAttributes([&](TGAttributeRec& record) { record.SetLiveArea(liveArea); });
}

// Data that only few objects have

TGObject::Extras& TGObject::OwnExtras() const
{
    if (!mExtras)
        mExtras = std::make_unique<Extras>();
    return *mExtras;
}

void TGObject::SetObjectData(std::shared_ptr<TGCollection> data)
{
    // Null clears existing data, but doesn't allocate a block just to hold nothing.
    if (data || mExtras)
        OwnExtras().data = std::move(data);
}

// Adds to the collection in place. Objects made by plain copying share it and see the new item
// too; those from Copy() don't.
void TGObject::SetCollectionData(unsigned tag, int id, unsigned size, const void* data)
{
    if (!ObjectData())
        SetObjectData(std::make_shared<TGCollection>());
    ObjectData()->AddItem(tag, id, size, data);
}

int TGObject::GetCollectionData(unsigned tag, int id, unsigned size, void* data) const
{
    constexpr int kNotFound = -5751;
    unsigned found = 0;
    const auto stored = ObjectData();
    // The size is compared before anything is copied, because GetItem writes into the caller's
    // buffer, which is only known to hold size bytes.
    if (!stored || stored->GetItemInfo(tag, id, nullptr, &found, nullptr) != 0 || found != size) {
        TGLogInfo("No item %x %d of %u bytes in the object's data", tag, id, size);
        return kNotFound;
    }
    return stored->GetItem(tag, id, &found, data);
}
