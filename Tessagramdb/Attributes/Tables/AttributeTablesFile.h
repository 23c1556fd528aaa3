#pragma once

#include <QVariantMap>

#include <memory>

template <typename T>
class SharedResourceTable;

// The property list that holds the attribute tables, "Default Tables.plist": a dictionary for each table,
// with its entries in order.

constexpr const char* kArrowTableKey = "ArrowTable";
constexpr const char* kColorTableKey = "ColorTable";
constexpr const char* kDashTableKey = "DashTable";
constexpr const char* kHatchTableKey = "HatchTable";
constexpr const char* kPatternTableKey = "PatternTable";
constexpr const char* kPenTableKey = "PenTable";
constexpr const char* kAttrStylesTableKey = "AttrStylesTable";

/// The tables of a new drawing; empty, and logged, when the program comes without them.
const QVariantMap& DefaultAttributeTables();

/// A new drawing's own table of that key. Its values are those of all new drawings, so that a hatch copied
/// from one to the other is no new hatch there.
template <typename T>
std::shared_ptr<SharedResourceTable<T>> CreateDefaultTable(const char* key);

/// A new table, empty when there is no dictionary. An entry that cannot be read is logged and left out; a
/// value of the wrong kind leaves the record's default.
template <typename T>
std::shared_ptr<SharedResourceTable<T>> CreateTableFromDictionary(const QVariant& dictionary);
template <typename T>
QVariantMap CreateDictionaryFromTable(const std::shared_ptr<SharedResourceTable<T>>& table);
