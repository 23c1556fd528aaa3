#pragma once

#include "Tessagramdb/DB/TGUUID.h"

#include <algorithm>
#include <initializer_list>
#include <optional>
#include <span>

/// Identifies a tool of the palette. Preferences, key commands and plug-ins store this identifier.
class TGToolID : public TGUUID
{
public:
    using TGUUID::TGUUID;
    constexpr TGToolID(const TGUUID& id) : TGUUID(id) {}

    bool IsContainedIn(std::span<const TGToolID> tools) const
    {
        return std::ranges::find(tools, *this) != tools.end();
    }
    bool IsOneOf(std::span<const TGToolID> tools) const { return IsContainedIn(tools); }
    bool IsOneOf(std::initializer_list<TGToolID> tools) const
    {
        return IsContainedIn({tools.begin(), tools.size()});
    }
};

#define TOOL_ID(NAME, TEXT) inline constexpr TGToolID NAME{TGUUID::Literal(TEXT)};
#include "Tessagramdb/Commands/ToolIDTable.inc"
#undef TOOL_ID

/// Returns the tool with one of the names above, such as "lineToolID".
std::optional<TGToolID> ToolIDForSymbolicName(const QString& name);
