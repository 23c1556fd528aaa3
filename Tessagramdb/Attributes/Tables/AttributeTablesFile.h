#pragma once

#include <QVariantMap>

#include <memory>

template <typename T>
class SharedResourceTable;

// The property list with the attribute tables, "Default Tables.plist": one dictionary for each table, with
// its entries in order.

constexpr const char* kArrowTableKey = "ArrowTable";
constexpr const char* kColorTableKey = "ColorTable";
constexpr const char* kDashTableKey = "DashTable";
constexpr const char* kHatchTableKey = "HatchTable";
constexpr const char* kPatternTableKey = "PatternTable";
constexpr const char* kPenTableKey = "PenTable";
constexpr const char* kAttrStylesTableKey = "AttrStylesTable";

/// The tables for new drawings. If the program's resources lack them, returns an empty map and logs an error.
const QVariantMap& DefaultAttributeTables();

/// Creates a new drawing's own table for this key. All new drawings share the values, so that a hatch copied
/// from one to another is not added again.
template <typename T>
std::shared_ptr<SharedResourceTable<T>> CreateDefaultTable(const char* key);

/// Creates a table, which is empty if there is no dictionary. Entries that can't be read are logged and left
/// out. A value of the wrong type keeps the record's default.
template <typename T>
std::shared_ptr<SharedResourceTable<T>> CreateTableFromDictionary(const QVariant& dictionary);
template <typename T>
QVariantMap CreateDictionaryFromTable(const std::shared_ptr<SharedResourceTable<T>>& table);
