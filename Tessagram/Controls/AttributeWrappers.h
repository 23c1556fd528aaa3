#pragma once

#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Attributes/TGSharedResource.h"
#include "Tessagramdb/Attributes/Tables/TGAttributeTables.h"

#include <vector>

class TGStrokeworks;

/// A cell of a GridView: paints an attribute, and has the menu command that applies it.
class DrawsAttribute
{
public:
    explicit DrawsAttribute(qint64 command) : mCommand(command) {}
    virtual ~DrawsAttribute() = default;

    qint64 command() const { return mCommand; }
    virtual void drawInRect(const TGRect& rect, TGStrokeworks* env) const = 0;
    /// Whether CheckedMenuAttributes has this value for the attribute that the command sets.
    virtual bool IsChecked() const = 0;

private:
    qint64 mCommand;
};

/// A null value stands for "none".
template <typename T>
class AttributeWrapper : public DrawsAttribute
{
public:
    AttributeWrapper(const TGSharedResource<T>& attribute, qint64 command)
        : DrawsAttribute(command), mAttribute(attribute)
    {
    }

    const TGSharedResource<T>& attribute() const { return mAttribute; }
    void drawInRect(const TGRect& rect, TGStrokeworks* env) const override;
    bool IsChecked() const override;

private:
    TGSharedResource<T> mAttribute;
};

using ColorWrapper = AttributeWrapper<TGColor>;
using PatternWrapper = AttributeWrapper<TGPattern>;
using HatchWrapper = AttributeWrapper<TGHatchRecord>;

using AttributeCells = std::vector<std::unique_ptr<DrawsAttribute>>;

// A table's entry i has the command `first + i`.

AttributeCells CellsFromTable(const SharedResourceTable<TGColor>& table, qint64 first);
/// Entry 0 stands for "none", and entry 1 is left out.
AttributeCells CellsFromTable(const SharedResourceTable<TGPattern>& table, qint64 first);
/// Entry 0 stands for "none", and has the command 0.
AttributeCells CellsFromTable(const SharedResourceTable<TGHatchRecord>& table, qint64 first);
