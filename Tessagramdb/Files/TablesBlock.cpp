/*
 * Writes and reads the tables of attributes that belong to a drawing. Each Put function has a Get
 * function that must read the same parts in the same order. Most tables go through PutTable and
 * GetTable, while colors and hatches have separate paths for old stream versions, and dashes are
 * adjusted in both directions. Styles and attribute styles are stored as plain vectors instead.
 */
#include "Tessagramdb/Files/TablesBlock.h"

#include "Kitextras/Colors.h"
#include "Tessagramdb/Attributes/TGAttributeStyle.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/TGLineEndType.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/TGPenRecord.h"
#include "Tessagramdb/Attributes/TGTextStyleRecord.h"
#include "Tessagramdb/Attributes/Tables/SharedResourceTable.h"
#include "Tessagramdb/Files/ObjectStreams.h"
#include "Tessagramdb/Files/SectionStreams.h"
#include "Tessagramdb/Object/TGObject.h"

#include <set>

namespace {

constexpr quint32 kTablesMarker = FourCharCode("TABL");
constexpr quint32 kStylesMarker = FourCharCode("TStl");

// The stream versions in which these tables got their present form.
constexpr qint64 kSharedColors = 19;
constexpr qint64 kSharedHatches = 23;
/// Before this version, the first hatch was a placeholder.
constexpr qint64 kOnlyRealHatches = 30;

// Gives an empty table one default entry. Code here relies on it, too: front() and erase(begin())
// need at least one entry.
template <typename T>
void FillEmpty(SharedResourceTable<T>& table)
{
    if (table.empty())
        table.emplace_back(T());
}

// A missing table is written as an empty one, because the reader expects each table in its place.
template <typename T>
void PutTable(const TGTableRef<T>& table, TGStreamBase& stream)
{
    (table ? *table : SharedResourceTable<T>()).Put(stream);
}

template <typename T>
TGTableRef<T> GetTable(TGStreamBase& stream)
{
    const auto table = std::make_shared<SharedResourceTable<T>>();
    table->Get(stream);
    // Must precede FillEmpty, so that a failed read is not mistaken for an empty table.
    CheckReading(stream);
    FillEmpty(*table);
    return table;
}

TGTableRef<TGColor> GetColorTable(TGStreamBase& stream)
{
    if (stream.streamVersion >= kSharedColors)
        return GetTable<TGColor>(stream);
    // Six bytes for the three 16-bit components of an RGBColor, and four for the number after it.
    constexpr qint64 kEntrySize = 10;
    const auto table = std::make_shared<SharedResourceTable<TGColor>>();
    GetSection(stream, [&](quint32) {
        const qint32 count = stream.GetSInt32();
        // If the count is refused, the table stays empty and gets just the default color below.
        if (!stream.CheckCount(count, kEntrySize))
            return;
        for (qint32 i = 0; i < count; ++i) {
            table->emplace_back(TGColor(ColorWithRGBColor(stream.GetRGBColor())));
            // The value is dropped, but must be read to reach the next color.
            stream.GetSInt32(); // usage and tolerance
        }
    });
    FillEmpty(*table);
    return table;
}

// In the file, the first dash is stored twice.

void PutDashTable(const TGTableRef<TGDashedLine>& dashes, TGStreamBase& stream)
{
    // A copy, so that the additional entry does not get into the drawing's own table. Dashes A and
    // B are written as A, A, B, and GetDashTable removes the first A again.
    SharedResourceTable<TGDashedLine> table = dashes ? *dashes : SharedResourceTable<TGDashedLine>();
    FillEmpty(table);
    table.insert(table.begin(), TGSharedResource<TGDashedLine>(table.front()));
    table.Put(stream);
}

/// Makes dashes and gaps that are too short to draw longer. A dash without a gap is a solid line.
TGDashedLine NoZeroDash(TGDashedLine dash)
{
    constexpr double kShortest = 1;
    std::vector<double> lengths = dash.Dashes();
    // Fewer than two lengths mean a solid line, which stays as it is. Otherwise {0, 4} becomes {1,
    // 4}, and {5, 0.3} becomes {5, 1}.
    if (lengths.size() < 2)
        return dash;
    for (double& length : lengths)
        length = std::max(length, kShortest);
    dash.SetDashes(lengths);
    return dash;
}

TGTableRef<TGDashedLine> GetDashTable(TGStreamBase& stream)
{
    const TGTableRef<TGDashedLine> table = GetTable<TGDashedLine>(stream);
    // GetTable never returns an empty table, so there is an entry to erase. The table may be empty
    // afterwards, hence the second FillEmpty.
    table->erase(table->begin());
    // Entries without a dash get a default one, since the removal of duplicates below dereferences
    // each entry.
    for (TGSharedResource<TGDashedLine>& dash : *table)
        dash = TGSharedResource<TGDashedLine>(NoZeroDash(dash ? *dash : TGDashedLine()));
    // Objects keep the short dashes, so pasting adds those to the table again.
    std::set<quint64> hashes;
    // Compares the lengthened dashes and keeps the first of each kind: if {0, 4} and {1, 4} were
    // stored, both are {1, 4} now and one is removed. Later entries move up.
    std::erase_if(*table, [&](const auto& dash) { return !hashes.insert(dash->Hash()).second; });
    FillEmpty(*table);
    return table;
}

/// The records follow the index of the last one.
template <typename T>
void PutVector(const std::vector<T>& records, TGStreamBase& stream)
{
    // Three records are announced as 2, and an empty vector as -1.
    stream.PutSInt32(qint32(records.size()) - 1);
    for (const T& record : records)
        record.Put(stream);
}

/// If a record is damaged, those before it are kept.
template <typename T>
void GetVector(std::vector<T>& records, TGStreamBase& stream)
{
    records.clear();
    // Added in 64 bits, since the largest 32-bit index would overflow. An index of -1 gives no
    // records.
    const qint64 count = qint64(stream.GetSInt32()) + 1;
    if (!stream.CheckCount(count, 8))
        throw std::runtime_error("corrupt table");
    for (qint64 i = 0; i < count; ++i) {
        T record;
        record.Get(stream);
        CheckReading(stream);
        records.push_back(record);
    }
}

} // namespace

void PutTables(TGPtr<TGDB> db, TGStreamBase& stream)
{
    PutSection(stream, kTablesMarker, [&] {
        PutTable(db->PatternTable(), stream);
        PutTable(db->ColorTable(), stream);
        PutTable(db->PenTable(), stream);
        PutDashTable(db->DashTable(), stream);
        PutTable(db->ArrowTable(), stream);
    });
}

void GetTables(TGPtr<TGDB> db, TGStreamBase& stream)
{
    // Each table is set as soon as it has been read, so if a later one throws, the drawing already
    // has the earlier ones.
    GetSection(stream, [&](quint32) {
        db->SetPatternTable(GetTable<TGPattern>(stream));
        db->SetColorTable(GetColorTable(stream));
        db->SetPenTable(GetTable<TGPenRecord>(stream));
        db->SetDashTable(GetDashTable(stream));
        db->SetArrowTable(GetTable<TGLineEndType>(stream));
    });
}

void PutStyleTables(TGPtr<TGDB> db, TGStreamBase& stream)
{
    PutSection(stream, kStylesMarker, [&] { PutVector(db->GetStyleTable(), stream); });
}

void GetStyleTables(TGPtr<TGDB> db, TGStreamBase& stream)
{
    // Reads directly into the drawing's vector, so records read before an exception remain there.
    GetSection(stream, [&](quint32) { GetVector(db->GetStyleTable(), stream); });
}

void PutHatchTable(TGTableRef<TGHatchRecord> table, TGStreamBase& stream)
{
    PutTable(table, stream);
}

TGTableRef<TGHatchRecord> GetHatchTable(TGStreamBase& stream)
{
    // Before version 23, the hatches were stored as a list of objects, and each object is
    // converted to a record.
    if (stream.streamVersion < kSharedHatches) {
        const auto table = std::make_shared<SharedResourceTable<TGHatchRecord>>();
        const TGObjectList objects;
        GetList(objects, stream);
        for (const TGObject& object : objects)
            table->emplace_back(TGHatchRecord(object));
        FillEmpty(*table);
        return table;
    }
    const TGTableRef<TGHatchRecord> table = GetTable<TGHatchRecord>(stream);
    // Applies to versions 23 to 29. If the placeholder was the only entry, a default hatch takes
    // its place.
    if (stream.streamVersion < kOnlyRealHatches) {
        table->erase(table->begin());
        FillEmpty(*table);
    }
    return table;
}

void PutAttributeStyles(TGPtr<TGDB> db, TGStreamBase& stream)
{
    const TGTableRef<TGAttributeStyle> table = db->AttrStylesTable();
    std::vector<TGAttributeStyle> styles;
    // Without a table, the vector stays empty and is still written, so that GetAttributeStyles
    // finds its count.
    if (table) {
        for (const TGSharedResource<TGAttributeStyle>& style : *table)
            styles.push_back(*style);
    }
    PutVector(styles, stream);
}

void GetAttributeStyles(TGPtr<TGDB> db, TGStreamBase& stream)
{
    // Unlike the styles above, these are collected in a local vector. If GetVector throws, the
    // drawing's table is not replaced.
    std::vector<TGAttributeStyle> styles;
    GetVector(styles, stream);
    const auto table = std::make_shared<SharedResourceTable<TGAttributeStyle>>();
    for (const TGAttributeStyle& style : styles)
        table->emplace_back(style);
    db->SetAttrStylesTable(table);
}
