#pragma once

#include "Tessagram/Controls/RowList.h"
#include "Tessagramdb/Attributes/Tables/SharedResourceTable.h"

#include <map>
#include <set>

/// The rows of a manager: all values of one kind that the program knows, and which of them will be in the
/// table, called marked. Rows with the same value share one mark.
template <typename T>
class TableRows
{
public:
    using Value = TGSharedResource<T>;

    /// The first `placeholders` entries of the table always stand for "none", whatever they contain. They
    /// have no row here, and changedTable() keeps them in place, so that no other value takes their place and
    /// is missing in the menus.
    explicit TableRows(const SharedResourceTable<T>& table, size_t placeholders = 0)
    {
        const Value plain{T()};
        for (size_t i = 0; i < placeholders; ++i)
            mPlaceholders.push_back(i < table.size() ? table[i] : plain);
        allAttributes.assign(table.begin() + qsizetype(std::min(placeholders, table.size())), table.end());
        inMenuAttributes.insert(allAttributes.begin(), allAttributes.end());

        std::map<quint64, Value> others(Value::GetTypeMap().begin(), Value::GetTypeMap().end());
        for (const Value& entry : table)
            others.erase(entry->Hash());
        for (const auto& [hash, value] : others)
            allAttributes.push_back(value);
    }

    int Count() const { return int(allAttributes.size()); }
    const Value& operator[](int row) const { return allAttributes[size_t(row)]; }
    bool Has(const Value& value) const { return std::ranges::count(allAttributes, value) > 0; }

    bool IsMarked(int row) const { return inMenuAttributes.contains((*this)[row]); }
    void ToggleMark(int row)
    {
        if (!inMenuAttributes.erase((*this)[row]))
            inMenuAttributes.insert((*this)[row]);
    }

    /// Marks the new value, and removes other rows with the same value. Returns its row.
    int Replace(int row, const Value& value)
    {
        allAttributes.insert(allAttributes.begin() + row, value);
        inMenuAttributes.insert(value);
        RowNumbers others;
        for (int other = 0; other < Count(); ++other)
            if (other == row + 1 || (other != row && (*this)[other] == value))
                others.push_back(other);
        Delete(others);
        return int(std::ranges::find(allAttributes, value) - allAttributes.begin());
    }
    /// Marks the value, and appends a row if it has none. Returns its row.
    int Add(const Value& value)
    {
        if (!Has(value))
            allAttributes.push_back(value);
        inMenuAttributes.insert(value);
        return int(std::ranges::find(allAttributes, value) - allAttributes.begin());
    }
    /// Unmarks the first `lasting` rows instead of deleting them.
    void Delete(const RowNumbers& rows, int lasting = 0)
    {
        for (auto row = rows.rbegin(); row != rows.rend(); ++row) {
            const Value value = (*this)[*row];
            if (*row >= lasting)
                allAttributes.erase(allAttributes.begin() + *row);
            if (*row < lasting || !Has(value))
                inMenuAttributes.erase(value);
        }
    }
    void Move(const RowNumbers& rows, int gap) { MoveRows(allAttributes, rows, gap); }

    SharedResourceTable<T> changedTable() const
    {
        SharedResourceTable<T> table = mPlaceholders;
        for (const Value& value : allAttributes) {
            if (inMenuAttributes.contains(value))
                table.push_back(value);
        }
        return table;
    }

private:
    SharedResourceTable<T> mPlaceholders;
    std::vector<Value> allAttributes;
    std::set<Value> inMenuAttributes;
};
