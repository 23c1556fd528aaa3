/*
 * Keeps blocks of bytes under a tag and a number, and converts them to and from one big-endian
 * block for files. The entries in mItems are sorted by key and refer with offset and size to
 * mData, where the bytes lie in an order of their own. Lookups go through Search and Find, changes
 * through AppendData and RemoveData, which keep the offsets right. Flatten writes a table and then
 * the data; Unflatten rebuilds the items from them with AddItem. The functions at the end forward
 * their calls to a collection given as a pointer.
 */
#include "Tessagramdb/Files/TGCollection.h"

#include "BMUtilities/FourCharCode.h"
#include "QuorCommon/TGLog.h"

#include <QtEndian>

#include <algorithm>
#include <cstring>
#include <limits>

// The format of Flatten(). All numbers have 32 bits:
//   version, attributes, number of items
//   for each item its tag, number, attributes, and the position of its length in the data
//   length of the data
//   for each item its length and its bytes, padded to an even number

namespace {

constexpr qint32 kVersion = 0x00010000;
constexpr qint64 kFrameSize = 16; // everything except the items
constexpr qint64 kTableEntrySize = 16;
constexpr qint64 kMaxItemSize = 100'000'000;

// An odd size has its lowest bit set, which is just the byte to add: 5 becomes 6, and 6 stays 6.
constexpr qint64 Even(qint64 size)
{
    return size + (size & 1);
}

// Keeps the lower 32 bits, so a tag above 0x7FFFFFFF is written with all its bits. Flatten checks
// beforehand that the sizes fit.
void Append(QByteArray& data, qint64 value)
{
    const qint32 bigEndian = qToBigEndian(qint32(value));
    data.append(reinterpret_cast<const char*>(&bigEndian), sizeof bigEndian);
}

/// Removes a number from the front of the data. The caller must check that there is one.
qint32 TakeNumber(QByteArrayView& data)
{
    const qint32 value = qFromBigEndian<qint32>(data.data());
    data = data.sliced(sizeof value);
    return value;
}

// Lets callers pass null for a result they do not need. Both arguments determine T, which is why
// an unsigned result needs 0U and not 0.
template <typename T>
void Set(T* result, T value)
{
    if (result)
        *result = value;
}

} // namespace

std::vector<TGCollection::Element>::const_iterator TGCollection::Search(quint64 key) const
{
    // The number counts more than the tag: number 1 with tag 5 has the key 0x100000005 and comes
    // before number 2 with tag 3, 0x200000003. Negative numbers become large unsigned ones and
    // come after the positive ones. If the key is absent, the result is the place where it must be
    // inserted.
    return std::ranges::lower_bound(mItems, key, {}, &Element::key);
}

const TGCollection::Element* TGCollection::Find(unsigned tag, int id) const
{
    const quint64 key = Key(tag, id);
    const auto item = Search(key);
    // Search returns the first key that is not smaller, which can belong to another item. The
    // pointer is valid until mItems changes.
    return item != mItems.end() && item->key == key ? &*item : nullptr;
}

quint32 TGCollection::AppendData(const void* bytes, unsigned size)
{
    const size_t offset = mData.size();
    const char* first = static_cast<const char*>(bytes);
    mData.insert(mData.end(), first, first + size);
    return quint32(offset);
}

// Closes the gap in the data. Removing 6 bytes at offset 10 moves an item from offset 16 to 10,
// while an empty item at offset 10 stays there. The entry of the removed item is left as it is, so
// the caller must erase it or give it new data.
void TGCollection::RemoveData(quint32 offset, quint32 size)
{
    const auto first = mData.begin() + offset;
    mData.erase(first, first + size);
    for (Element& item : mItems) {
        if (item.offset > offset)
            item.offset -= size;
    }
}

int TGCollection::AddItem(unsigned tag, int id, unsigned size, const void* bytes)
{
    const quint64 key = Key(tag, id);
    // Search returns a constant iterator; the distance from the start gives one through which the
    // entry can be changed.
    const auto place = mItems.begin() + (Search(key) - mItems.cbegin());
    if (place == mItems.end() || place->key != key) {
        // AppendData changes mData only, so the place in mItems is still valid.
        mItems.insert(place, {key, size, AppendData(bytes, size)});
    } else if (place->size != size) {
        // With another size the bytes move to the end of mData, but the entry keeps its index,
        // since the key is the same.
        RemoveData(place->offset, place->size);
        place->size = size;
        place->offset = AppendData(bytes, size);
    } else if (size > 0) {
        // With the same size no offset changes. An empty item is left out because its pointers can
        // be null, which memcpy does not allow.
        std::memcpy(mData.data() + place->offset, bytes, size);
    }
    return kFound;
}

int TGCollection::AddItem(unsigned tag, int id, const QByteArray& bytes)
{
    return AddItem(tag, id, unsigned(bytes.size()), bytes.constData());
}

int TGCollection::RemoveItem(unsigned tag, int id)
{
    const Element* item = Find(tag, id);
    if (!item)
        return kNotFound;
    // The data must go first: item points into mItems and cannot be used after the erase.
    RemoveData(item->offset, item->size);
    mItems.erase(mItems.begin() + (item - mItems.data()));
    return kFound;
}

void TGCollection::Clear()
{
    mItems.clear();
    mData.clear();
}

int TGCollection::GetItem(unsigned tag, int id, unsigned* size, void* destination) const
{
    const Element* item = Find(tag, id);
    if (!item)
        return kNotFound;
    Set(size, item->size);
    // The previous value of size is no limit here. For an empty item nothing is copied, so
    // destination can be null.
    if (item->size > 0)
        std::memcpy(destination, Bytes(*item), item->size);
    return kFound;
}

int TGCollection::GetItem(unsigned tag, int id, QByteArray& bytes) const
{
    bytes = GetItem(tag, id);
    // An existing item gives an array that is not null, even if it is empty, so null means that
    // there is none. The caller then gets an empty array.
    if (!bytes.isNull())
        return kFound;
    bytes = "";
    return kNotFound;
}

QByteArray TGCollection::GetItem(unsigned tag, int id) const
{
    const Element* item = Find(tag, id);
    return item ? GetIndexedItem(unsigned(item - mItems.data())) : QByteArray();
}

int TGCollection::GetItemInfo(unsigned tag, int id, unsigned* index, unsigned* size,
                              unsigned* attributes) const
{
    const Element* item = Find(tag, id);
    if (!item)
        return kNotFound;
    Set(index, unsigned(item - mItems.data()));
    Set(size, item->size);
    Set(attributes, 0U);
    return kFound;
}

int TGCollection::GetIndexedItem(unsigned index, unsigned* size, void* destination) const
{
    if (index >= mItems.size()) {
        TGTrace("status: %d", kNotFound);
        return kNotFound;
    }
    const Element& item = mItems[index];
    // The room in the destination must be read before Set replaces it. With room for 4 bytes and
    // an item of 10, 4 are copied and size becomes 10. Without a size the whole item is copied.
    const unsigned count = size ? std::min(*size, item.size) : item.size;
    Set(size, item.size);
    if (destination && count > 0)
        std::memcpy(destination, Bytes(item), count);
    return kFound;
}

QByteArray TGCollection::GetIndexedItem(unsigned index) const
{
    if (index >= mItems.size())
        return {};
    const Element& item = mItems[index];
    // An empty item must not give a null array, because GetItem would report it as missing.
    return item.size > 0 ? QByteArray(Bytes(item), item.size) : QByteArray("");
}

int TGCollection::GetIndexedItemInfo(unsigned index, unsigned* tag, int* id, unsigned* size,
                                     unsigned* attributes) const
{
    if (index >= mItems.size())
        return kNotFound;
    const Element& item = mItems[index];
    Set(tag, item.Tag());
    Set(id, item.ID());
    Set(size, item.size);
    Set(attributes, 0U);
    return kFound;
}

bool TGCollection::TagExists(unsigned tag) const
{
    // This looks at one item after the other, because the order by number does not help to find a
    // tag.
    return std::ranges::find(mItems, tag, &Element::Tag) != mItems.end();
}

unsigned long TGCollection::CalcSize() const
{
    // Items of 5 and 8 bytes give 12 + (16 + 6) + (16 + 8) = 58. Flatten needs 70 for them, as it
    // also writes the length of the data and that of each item.
    unsigned long size = 12;
    for (const Element& item : mItems)
        size += kTableEntrySize + Even(item.size);
    return size;
}

std::string TGCollection::Description() const
{
    const auto hexadecimal = [](auto value) { return QByteArray::number(value, 16).toStdString(); };

    std::string text = "(Collection) c = \n";
    for (const Element& item : mItems) {
        const QByteArray tag = FourCharCodeText(item.Tag()).toLatin1();
        text += "  '" + std::string(tag.constData()) + "'(" + std::to_string(item.ID()) + ") " +
                hexadecimal(item.key);
        for (quint32 i = 0; i < item.size; ++i) {
            if (i % 16 == 0)
                text += "\n    ";
            text += hexadecimal(quint32(qint8(Bytes(item)[i]))) + " ";
        }
        text += "\n";
    }
    return text + "\n";
}

bool TGCollection::operator==(const TGCollection& other) const
{
    // Offsets are not compared, because they depend on the order in which the items were added.
    return std::ranges::equal(mItems, other.mItems, [&](const Element& a, const Element& b) {
        return a.key == b.key && a.size == b.size && std::equal(Bytes(a), Bytes(a) + a.size, other.Bytes(b));
    });
}

QByteArray TGCollection::Flatten() const
{
    qint64 dataSize = 0;
    for (const Element& item : mItems) {
        // Lengths are signed 32-bit numbers in the block. The sum has 64 bits and is tested after
        // each item, before anything is written.
        dataSize += 4 + Even(item.size);
        if (item.size > kMaxItemSize || dataSize > std::numeric_limits<qint32>::max()) {
            TGLogFault("A collection is too large: '%s' has %u bytes.",
                       qUtf8Printable(FourCharCodeText(item.Tag())), item.size);
            return {};
        }
    }

    QByteArray flat;
    flat.reserve(kFrameSize + kTableEntrySize * qint64(mItems.size()) + dataSize);
    Append(flat, kVersion);
    Append(flat, kDefaultAttributes);
    Append(flat, qint64(mItems.size()));
    // Items of 5 and 8 bytes get the positions 4 and 4 + 6 + 4 = 14, and dataSize is 10 + 12 = 22.
    qint64 offset = 4; // position of the bytes after their length
    for (const Element& item : mItems) {
        Append(flat, item.Tag());
        Append(flat, item.ID());
        Append(flat, 0);
        Append(flat, offset);
        offset += 4 + Even(item.size);
    }
    Append(flat, dataSize);
    for (const Element& item : mItems) {
        Append(flat, item.size);
        flat.append(Bytes(item), item.size);
        // The padding must agree with Even, or the next length would not be where the table and
        // the reader expect it.
        if (item.size & 1)
            flat.append('\0');
    }
    return flat;
}

int TGCollection::Unflatten(const QByteArray& data)
{
    const auto fail = [](const QString& problem) {
        TGLogError("TGCollection::Unflatten %s", qUtf8Printable(problem));
        return int(kNotFound);
    };

    QByteArrayView rest = data;
    // The frame includes the length of the data, so the block of an empty collection has exactly
    // 16 bytes.
    if (rest.size() < kFrameSize)
        return fail(u"invalid item table size"_qs);
    const qint32 version = TakeNumber(rest);
    const qint32 attributes = TakeNumber(rest);
    // Other values are logged, and reading goes on.
    if (version != kVersion || attributes != qint32(kDefaultAttributes)) {
        TGLogInfo(" OpaqueTGCollection::Unflatten unexpceted values:");
        TGLogInfo(" version: %d, collectionAttributes: %d", version, attributes);
    }
    const qint32 count = TakeNumber(rest);
    if (count < 0)
        return fail(u"negative numItems: %1"_qs.arg(count));
    // The product has 64 bits, so a large count cannot overflow before it is compared with the
    // bytes that exist. The 4 bytes are the length of the data after the table.
    const qint64 tableSize = kTableEntrySize * count;
    if (rest.size() < tableSize + 4)
        return fail(u"invalid item table size"_qs);
    QByteArrayView table = rest.first(tableSize);
    rest = rest.sliced(tableSize);

    const qint32 dataSize = TakeNumber(rest);
    if (dataSize < 0)
        return fail(u"negative dataLength: %1"_qs.arg(dataSize));
    if (dataSize > rest.size())
        return fail(u"dataLength exceeds remaining bytes"_qs);
    // Bytes after the data are ignored, while bytes left over within it are an error at the end.
    rest = rest.first(dataSize);

    TGCollection read;
    for (; !table.isEmpty(); table = table.sliced(8)) { // skips attributes and offset, which are not needed
        const qint32 tag = TakeNumber(table);
        const qint32 id = TakeNumber(table);
        if (rest.size() < 4)
            return fail(u"itemSize exceeds remaining serialized bytes"_qs);
        const qint32 size = TakeNumber(rest);
        if (size < 0)
            return fail(u"negative itemSize"_qs);
        if (size > kMaxItemSize)
            return fail(u"itemSize exceeds maxItemSize"_qs);
        // The padding must exist too: an item of 5 bytes needs 6.
        if (Even(size) > rest.size())
            return fail(u"itemSize exceeds remaining serialized bytes"_qs);
        // If a tag and number occur twice, the later item replaces the earlier one.
        read.AddItem(unsigned(tag), id, unsigned(size), rest.data());
        rest = rest.sliced(Even(size));
    }
    if (!rest.isEmpty())
        return fail(u"trailing serialized bytes remain: %1"_qs.arg(rest.size()));
    *this = std::move(read);
    return kFound;
}

TGCollection* TGNewCollection()
{
    // The caller owns the collection and must release it with TGDisposeCollection.
    return new TGCollection;
}

void TGDisposeCollection(TGCollection* collection)
{
    // Null is allowed, as delete ignores it.
    delete collection;
}

int TGAddCollectionItem(TGCollection* collection, unsigned tag, int id, unsigned size, const void* bytes)
{
    // The pointer is used without a test, here and in the other functions that forward a call, so
    // it must not be null.
    return collection->AddItem(tag, id, size, bytes);
}

int TGGetCollectionItem(const TGCollection* collection, unsigned tag, int id, unsigned* size,
                        void* destination)
{
    return collection->GetItem(tag, id, size, destination);
}

int TGRemoveCollectionItem(TGCollection* collection, unsigned tag, int id)
{
    return collection->RemoveItem(tag, id);
}

int TGGetCollectionItemInfo(const TGCollection* collection, unsigned tag, int id, unsigned* index,
                            unsigned* size, unsigned* attributes)
{
    return collection->GetItemInfo(tag, id, index, size, attributes);
}

int TGGetIndexedCollectionItem(const TGCollection* collection, int index, unsigned* size, void* destination)
{
    if (index < 0)
        TGLogInfo("TGGetIndexedCollectionItem index > 0.  index: %d", index);
    // A negative index becomes a very large one, -1 for example 4294967295, and the range check
    // returns kNotFound.
    return collection->GetIndexedItem(unsigned(index), size, destination);
}

int TGGetIndexedCollectionItemInfo(const TGCollection* collection, int index, unsigned* tag, int* id,
                                   unsigned* size, unsigned* attributes)
{
    if (index < 0)
        TGLog("TGGetIndexedCollectionItem index > 0.  index: %d", index);
    return collection->GetIndexedItemInfo(unsigned(index), tag, id, size, attributes);
}

bool TGCollectionTagExists(const TGCollection* collection, unsigned tag)
{
    return collection->TagExists(tag);
}

std::string TGCollectionDescription(const TGCollection* collection)
{
    return collection->Description();
}

bool TGCompareCollections(const TGCollection* a, const TGCollection* b)
{
    return *a == *b;
}

unsigned TGGetCollectionDefaultAttributes(const TGCollection*)
{
    // The collection is not used, so the pointer can be null here.
    return TGCollection::kDefaultAttributes;
}

unsigned long GetCollectionSize(const TGCollection* collection)
{
    return collection->CalcSize();
}
