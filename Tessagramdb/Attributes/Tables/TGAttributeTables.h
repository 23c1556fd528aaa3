#pragma once

#include "QuorCommon/TGPtr.h"

#include <QVariantMap>

#include <memory>
#include <utility>

class QUrl;
class TGAttributeStyle;
class TGColor;
class TGDB;
class TGDashedLine;
class TGHatchRecord;
class TGLineEndType;
class TGPattern;
class TGPenRecord;
template <typename T>
class SharedResourceTable;

/// The values that attribute menus offer. Each drawing has its own tables. These are the program's tables,
/// which are used while no drawing is active, or always if the user prefers one set for all drawings.
class TGAttributeTables
{
public:
    template <typename T>
    using TableRef = std::shared_ptr<SharedResourceTable<T>>;

    TGAttributeTables();

    // The getters return the tables in use, either the active drawing's or the program's own, and changes to
    // a table apply there. The setters replace the program's tables.
    TableRef<TGLineEndType> ArrowTable() const;
    void SetArrowTable(TableRef<TGLineEndType> table) { mArrows = std::move(table); }
    TableRef<TGColor> ColorTable() const;
    void SetColorTable(TableRef<TGColor> table) { mColors = std::move(table); }
    TableRef<TGDashedLine> DashTable() const;
    void SetDashTable(TableRef<TGDashedLine> table) { mDashes = std::move(table); }
    TableRef<TGHatchRecord> HatchTable() const;
    void SetHatchTable(TableRef<TGHatchRecord> table) { mHatches = std::move(table); }
    TableRef<TGPattern> PatternTable() const;
    void SetPatternTable(TableRef<TGPattern> table) { mPatterns = std::move(table); }
    TableRef<TGPenRecord> PenTable() const;
    void SetPenTable(TableRef<TGPenRecord> table) { mPens = std::move(table); }
    TableRef<TGAttributeStyle> AttrStylesTable() const;
    void SetAttrStylesTable(TableRef<TGAttributeStyle> table) { mStyles = std::move(table); }

    /// Replaces the program's tables by copies of the drawing's tables.
    void LoadWindowTables(const TGPtr<TGDB>& db);
    /// Returns false and changes nothing if the file can't be read. A table that the file lacks becomes
    /// empty.
    bool LoadGlobalTables(const QUrl& file);
    /// Writes only the tables that have changed since they were last loaded or saved, since another program
    /// may have changed the others. If writing fails, logs an error and leaves the old file unchanged.
    void SaveGlobalTables(const QUrl& file);

private:
    void Load(const QVariantMap& tables);
    QVariantMap ForFile() const;

    TableRef<TGLineEndType> mArrows;
    TableRef<TGColor> mColors;
    TableRef<TGDashedLine> mDashes;
    TableRef<TGHatchRecord> mHatches;
    TableRef<TGPattern> mPatterns;
    TableRef<TGPenRecord> mPens;
    TableRef<TGAttributeStyle> mStyles;
    QVariantMap mUnchanged; ///< the tables as last loaded or saved
};

TGAttributeTables& AttributeTables();

// The tables in use.
TGAttributeTables::TableRef<TGLineEndType> GArrowTable();
TGAttributeTables::TableRef<TGColor> GColorTable();
TGAttributeTables::TableRef<TGDashedLine> GDashTable();
TGAttributeTables::TableRef<TGHatchRecord> GHatchTable();
TGAttributeTables::TableRef<TGPattern> GPatternTable();
TGAttributeTables::TableRef<TGPenRecord> GPenTable();
TGAttributeTables::TableRef<TGAttributeStyle> GAttrStylesTable();
