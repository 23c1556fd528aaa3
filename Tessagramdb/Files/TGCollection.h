#pragma once

#include <QByteArray>

#include <string>
#include <vector>

/// Items of bytes under a four-character tag and a number: what tools keep with an object, and what old
/// drawings keep with the document. Ordered by number first, then by tag; indexes follow that order.
class TGCollection
{
public:
    enum Status : int { kFound = 0, kNotFound = -5751 };
    static constexpr unsigned kDefaultAttributes = 0x40000000;

    /// Adds the item, or replaces the one that is there.
    int AddItem(unsigned tag, int id, unsigned size, const void* bytes);
    int AddItem(unsigned tag, int id, const QByteArray& bytes);
    int RemoveItem(unsigned tag, int id);
    void Clear();

    /// The destination must hold the whole item: ask GetItemInfo first.
    int GetItem(unsigned tag, int id, unsigned* size, void* destination) const;
    int GetItem(unsigned tag, int id, QByteArray& bytes) const;
    /// Null when there is none.
    QByteArray GetItem(unsigned tag, int id) const;
    /// Any of the results may be null, here and below.
    int GetItemInfo(unsigned tag, int id, unsigned* index, unsigned* size, unsigned* attributes) const;

    /// Copies at most the size passed in, and sets it to that of the item.
    int GetIndexedItem(unsigned index, unsigned* size, void* destination) const;
    QByteArray GetIndexedItem(unsigned index) const;
    int GetIndexedItemInfo(unsigned index, unsigned* tag, int* id, unsigned* size,
                           unsigned* attributes) const;

    bool TagExists(unsigned tag) const;
    unsigned CountItems() const { return unsigned(mItems.size()); }
    /// A measure of its content, not the length of the flattened form.
    unsigned long CalcSize() const;
    std::string Description() const;
    bool operator==(const TGCollection& other) const;

    /// One block for files; null when an item is too large for it.
    QByteArray Flatten() const;
    /// Replaces the content, or leaves it as it was when the block is damaged.
    int Unflatten(const QByteArray& data);

private:
    struct Element
    {
        quint64 key; // the number in the upper half, the tag in the lower
        quint32 size;
        quint32 offset;

        unsigned Tag() const { return unsigned(key); }
        int ID() const { return int(key >> 32); }
    };
    static quint64 Key(unsigned tag, int id) { return quint64(quint32(id)) << 32 | tag; }

    std::vector<Element>::const_iterator Search(quint64 key) const;
    /// Null when there is none.
    const Element* Find(unsigned tag, int id) const;
    const char* Bytes(const Element& item) const { return mData.data() + item.offset; }
    quint32 AppendData(const void* bytes, unsigned size);
    void RemoveData(quint32 offset, quint32 size);

    std::vector<Element> mItems;
    std::vector<char> mData;
};

// The same for tools and plug-ins that hold a collection by pointer.

TGCollection* TGNewCollection();
void TGDisposeCollection(TGCollection* collection);
int TGAddCollectionItem(TGCollection* collection, unsigned tag, int id, unsigned size, const void* bytes);
int TGGetCollectionItem(const TGCollection* collection, unsigned tag, int id, unsigned* size,
                        void* destination);
int TGRemoveCollectionItem(TGCollection* collection, unsigned tag, int id);
int TGGetCollectionItemInfo(const TGCollection* collection, unsigned tag, int id, unsigned* index,
                            unsigned* size, unsigned* attributes);
int TGGetIndexedCollectionItem(const TGCollection* collection, int index, unsigned* size, void* destination);
int TGGetIndexedCollectionItemInfo(const TGCollection* collection, int index, unsigned* tag, int* id,
                                   unsigned* size, unsigned* attributes);
bool TGCollectionTagExists(const TGCollection* collection, unsigned tag);
std::string TGCollectionDescription(const TGCollection* collection);
bool TGCompareCollections(const TGCollection* a, const TGCollection* b);
unsigned TGGetCollectionDefaultAttributes(const TGCollection* collection);
unsigned long GetCollectionSize(const TGCollection* collection);
