#pragma once

#include "Tessagram/Application/Commands.h"
#include "Tessagramdb/DB/TGDB.h"

// What the handlers of many commands are made of.

inline bool HasSelection(TGDocument& document)
{
    return document.hasSelection();
}

/// Calls a member of the document.
template <auto member, auto... arguments>
void Send(TGDrawingDocument& document)
{
    (document.*member)(arguments...);
}

/// Calls a member of the drawing, or a function that takes the drawing first.
template <auto function, auto... arguments>
auto OnDrawing(TGDrawingDocument& document)
{
    if constexpr (std::is_member_function_pointer_v<decltype(function)>)
        return (*document.DB().*function)(arguments...);
    else
        return function(document.DB(), arguments...);
}

/// The same, with permission to modify the selection.
template <auto change, auto... arguments>
void Modify(TGDrawingDocument& document)
{
    if (document.selectionIsUnlockedOrPermissionGrantedToModify())
        OnDrawing<change, arguments...>(document);
}

/// The command that flips a setting of the drawing, and shows it.
template <auto isOn, auto set>
constexpr Command SwitchOfDrawing(qint64 number)
{
    return {.number = number,
            .run = [](TGDrawingDocument& document) { (*document.DB().*set)(!OnDrawing<isOn>(document)); },
            .isOn = OnDrawing<isOn>};
}

/// The same of a preference; only drawings have it.
template <bool (*isOn)(), bool (*set)(const bool&)>
constexpr Command SwitchOfPreference(qint64 number)
{
    return {.number = number, .run = [](TGDrawingDocument&) { set(!isOn()); }, .isOn = isOn};
}
