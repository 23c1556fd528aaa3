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

/// What users choose attributes from. Every drawing has tables of its own; these are the program's, which
/// count while no drawing is in front, and always when the user prefers one set for all drawings.
class TGAttributeTables
{
public:
    template <typename T>
    using TableRef = std::shared_ptr<SharedResourceTable<T>>;

    TGAttributeTables();

    // The tables that count now: whoever changes one changes the drawing's or the program's own. Setters
    // replace the program's.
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

    /// Takes copies of the drawing's tables.
    void LoadWindowTables(const TGPtr<TGDB>& db);
    /// False, and nothing has changed, when the file cannot be read. A table that it lacks is empty
    /// afterwards.
    bool LoadGlobalTables(const QUrl& file);
    /// Those that have changed here since they were loaded or saved: another program may have changed the
    /// others. A failure is logged and leaves the old file as it was.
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
    QVariantMap mUnchanged; ///< as a file would hold them
};

TGAttributeTables& AttributeTables();

// The tables that count now.
TGAttributeTables::TableRef<TGLineEndType> GArrowTable();
TGAttributeTables::TableRef<TGColor> GColorTable();
TGAttributeTables::TableRef<TGDashedLine> GDashTable();
TGAttributeTables::TableRef<TGHatchRecord> GHatchTable();
TGAttributeTables::TableRef<TGPattern> GPatternTable();
TGAttributeTables::TableRef<TGPenRecord> GPenTable();
TGAttributeTables::TableRef<TGAttributeStyle> GAttrStylesTable();
