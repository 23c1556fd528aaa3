/*
 * Keeps the program's own attribute tables and decides at each request whether they or the active
 * drawing's tables apply. The tables start with the defaults; LoadGlobalTables then replaces them
 * from the user's file, or LoadWindowTables from a drawing. mUnchanged records their file form at
 * each load or save of that file, and SaveGlobalTables compares with it to find what to write. So
 * LoadGlobalTables should come before the first save: until then mUnchanged is empty and all
 * tables count as changed.
 */
#include "Tessagramdb/Attributes/Tables/TGAttributeTables.h"

#include "Platform/UserFile.h"
#include "QuorCommon/TGLog.h"
#include "Tessagramdb/Attributes/TGAttributeStyle.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/TGLineEndType.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/TGPenRecord.h"
#include "Tessagramdb/Attributes/Tables/AttributeTablesFile.h"
#include "Tessagramdb/Attributes/Tables/SharedResourceTable.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QUrl>

namespace {

// Decides anew at each call, so a table that a caller keeps may no longer be the one in use after
// another drawing becomes active or the preference changes.
template <typename T>
TGTableRef<T> InUse(const TGTableRef<T>& own, TGTableRef<T> (TGDB::*ofDrawing)() const)
{
    const TGPtr<TGDB> db = ActiveDrawingWindow();
    return TGUserDefaults::UseGlobalSettings() || !db ? own : ((*db).*ofDrawing)();
}

// Puts a new table in place of the old one. Whoever still holds the old table doesn't see the new
// entries.
template <typename T>
void Read(TGTableRef<T>& table, const QVariantMap& tables, const char* key)
{
    table = CreateTableFromDictionary<T>(tables.value(key));
}

template <typename T>
TGTableRef<T> Copy(const TGTableRef<T>& table)
{
    return std::make_shared<SharedResourceTable<T>>(*table);
}

} // namespace

TGAttributeTables::TGAttributeTables()
{
    Load(DefaultAttributeTables());
}

void TGAttributeTables::Load(const QVariantMap& tables)
{
    Read(mArrows, tables, kArrowTableKey);
    Read(mColors, tables, kColorTableKey);
    Read(mDashes, tables, kDashTableKey);
    Read(mHatches, tables, kHatchTableKey);
    Read(mPatterns, tables, kPatternTableKey);
    Read(mPens, tables, kPenTableKey);
    Read(mStyles, tables, kAttrStylesTableKey);
}

// The copies keep later changes to the drawing's lists out of the program's tables. mUnchanged
// stays as it is, so the next save writes the tables that differ from the user's file as last
// loaded or saved.
void TGAttributeTables::LoadWindowTables(const TGPtr<TGDB>& db)
{
    if (!db)
        return;
    mArrows = Copy(db->ArrowTable());
    mColors = Copy(db->ColorTable());
    mDashes = Copy(db->DashTable());
    mHatches = Copy(db->HatchTable());
    mPatterns = Copy(db->PatternTable());
    mPens = Copy(db->PenTable());
    mStyles = Copy(db->AttrStylesTable());
}

QVariantMap TGAttributeTables::ForFile() const
{
    return {
        {kArrowTableKey, CreateDictionaryFromTable(mArrows)},
        {kColorTableKey, CreateDictionaryFromTable(mColors)},
        {kDashTableKey, CreateDictionaryFromTable(mDashes)},
        {kHatchTableKey, CreateDictionaryFromTable(mHatches)},
        {kPatternTableKey, CreateDictionaryFromTable(mPatterns)},
        {kPenTableKey, CreateDictionaryFromTable(mPens)},
        {kAttrStylesTableKey, CreateDictionaryFromTable(mStyles)},
    };
}

bool TGAttributeTables::LoadGlobalTables(const QUrl& file)
{
    const std::optional<QVariantMap> tables = Platform::UserFile::Read(file.toLocalFile());
    if (tables)
        Load(*tables);
    // Takes the tables as they would be written, not as they were read. Otherwise an entry in an
    // old format, or one that was left out, would look like a change by the user. This also runs
    // if reading fails, with the tables kept so far.
    mUnchanged = ForFile();
    return tables.has_value();
}

void TGAttributeTables::SaveGlobalTables(const QUrl& file)
{
    const QVariantMap own = ForFile();
    // Reads the file again to start from its present state. If another program has changed the
    // colors and this one only the dashes, the file's colors stay and just the dash table is
    // replaced. Keys that are unknown here are kept too.
    const QVariantMap before = Platform::UserFile::Read(file.toLocalFile()).value_or(QVariantMap());
    QVariantMap tables = before;
    for (const auto& [key, table] : own.asKeyValueRange()) {
        // A table that the file lacks is written even if unchanged, so a missing or unreadable
        // file gets all of them.
        if (!tables.contains(key) || table != mUnchanged.value(key))
            tables.insert(key, table);
    }
    mUnchanged = own;
    Platform::Error error;
    // Without a difference the file is not touched.
    if (tables != before && !Platform::UserFile::Write(file.toLocalFile(), tables, &error))
        TGLogError("Error writing global tables. error: %s\nurl:%s", qUtf8Printable(error.text),
                   qUtf8Printable(file.toString()));
}

// This getter and the ones below pair the program's table with the drawing's getter for the same
// kind, which is called only if a drawing's table applies.
TGTableRef<TGLineEndType> TGAttributeTables::ArrowTable() const
{
    return InUse(mArrows, &TGDB::ArrowTable);
}

TGTableRef<TGColor> TGAttributeTables::ColorTable() const
{
    return InUse(mColors, &TGDB::ColorTable);
}

TGTableRef<TGDashedLine> TGAttributeTables::DashTable() const
{
    return InUse(mDashes, &TGDB::DashTable);
}

TGTableRef<TGHatchRecord> TGAttributeTables::HatchTable() const
{
    return InUse(mHatches, &TGDB::HatchTable);
}

TGTableRef<TGPattern> TGAttributeTables::PatternTable() const
{
    return InUse(mPatterns, &TGDB::PatternTable);
}

TGTableRef<TGPenRecord> TGAttributeTables::PenTable() const
{
    return InUse(mPens, &TGDB::PenTable);
}

TGTableRef<TGAttributeStyle> TGAttributeTables::AttrStylesTable() const
{
    return InUse(mStyles, &TGDB::AttrStylesTable);
}

// The tables are created at the first call, which loads the defaults. The user's file is read only
// when LoadGlobalTables is called.
TGAttributeTables& AttributeTables()
{
    static TGAttributeTables gGlobalTables;
    return gGlobalTables;
}

// These shortcuts ask for the table in use each time, so two calls can return different tables.
TGTableRef<TGLineEndType> GArrowTable()
{
    return AttributeTables().ArrowTable();
}

TGTableRef<TGColor> GColorTable()
{
    return AttributeTables().ColorTable();
}

TGTableRef<TGDashedLine> GDashTable()
{
    return AttributeTables().DashTable();
}

TGTableRef<TGHatchRecord> GHatchTable()
{
    return AttributeTables().HatchTable();
}

TGTableRef<TGPattern> GPatternTable()
{
    return AttributeTables().PatternTable();
}

TGTableRef<TGPenRecord> GPenTable()
{
    return AttributeTables().PenTable();
}

TGTableRef<TGAttributeStyle> GAttrStylesTable()
{
    return AttributeTables().AttrStylesTable();
}
