#pragma once

#include <QByteArray>

#include <string>
#include <vector>

/// Data items, identified by a four-character tag and a number. Tools store data in them with an object, and
/// old drawings with the document. They are sorted by number first, then by tag; indexes use that order.
class TGCollection
{
public:
    enum Status : int { kFound = 0, kNotFound = -5751 };
    static constexpr unsigned kDefaultAttributes = 0x40000000;

    /// Adds the item, or replaces an existing one.
    int AddItem(unsigned tag, int id, unsigned size, const void* bytes);
    int AddItem(unsigned tag, int id, const QByteArray& bytes);
    int RemoveItem(unsigned tag, int id);
    void Clear();

    /// `destination` must have room for the whole item: call GetItemInfo first.
    int GetItem(unsigned tag, int id, unsigned* size, void* destination) const;
    int GetItem(unsigned tag, int id, QByteArray& bytes) const;
    /// Returns null if there is none.
    QByteArray GetItem(unsigned tag, int id) const;
    /// Pointers to results can be null, here and below.
    int GetItemInfo(unsigned tag, int id, unsigned* index, unsigned* size, unsigned* attributes) const;

    /// Copies at most `size` bytes, and sets `size` to that of the item.
    int GetIndexedItem(unsigned index, unsigned* size, void* destination) const;
    QByteArray GetIndexedItem(unsigned index) const;
    int GetIndexedItemInfo(unsigned index, unsigned* tag, int* id, unsigned* size,
                           unsigned* attributes) const;

    bool TagExists(unsigned tag) const;
    unsigned CountItems() const { return unsigned(mItems.size()); }
    /// Returns a measure of the content, not the length of Flatten().
    unsigned long CalcSize() const;
    std::string Description() const;
    bool operator==(const TGCollection& other) const;

    /// Returns the content as one block for files; null if an item is too large.
    QByteArray Flatten() const;
    /// Replaces the content. If the block is damaged, the content stays unchanged.
    int Unflatten(const QByteArray& data);

private:
    struct Element
    {
        quint64 key; // the number in the upper half, the tag in the lower half
        quint32 size;
        quint32 offset;

        unsigned Tag() const { return unsigned(key); }
        int ID() const { return int(key >> 32); }
    };
    static quint64 Key(unsigned tag, int id) { return quint64(quint32(id)) << 32 | tag; }

    std::vector<Element>::const_iterator Search(quint64 key) const;
    /// Returns null if there is none.
    const Element* Find(unsigned tag, int id) const;
    const char* Bytes(const Element& item) const { return mData.data() + item.offset; }
    quint32 AppendData(const void* bytes, unsigned size);
    void RemoveData(quint32 offset, quint32 size);

    std::vector<Element> mItems;
    std::vector<char> mData;
};

// The same functions for tools and plug-ins that use a pointer to a collection.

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
