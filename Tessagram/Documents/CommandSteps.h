#pragma once

#include "Tessagram/Application/Commands.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGGesture.h"
#include "Tessagramdb/Dimensions/DualDimensions.h"
#include "Tessagramdb/Object/TGObject.h"

// Building blocks for the handlers of commands.

inline bool HasSelection(TGDocument& document)
{
    return document.hasSelection();
}

inline bool IsSelected(const TGObject* object)
{
    return object->SelectedObjectTest();
}

/// Whether one of the selected objects passes the test.
template <bool (*test)(const TGObject*)>
bool AnySelected(TGDrawingDocument& document)
{
    for (TGObjectIterator each(document.DB(), false, &TGObject::SelectedObjectTest, RequestedLayers);
         each.Next();) {
        if (test(each.Object()))
            return true;
    }
    return false;
}

/// Whether exactly one object is selected, and passes the test.
template <bool (*test)(const TGObject*)>
bool OneSelected(TGDrawingDocument& document)
{
    return document.DB()->CountSelected() == 1 && AnySelected<test>(document);
}

template <TGObjectType... kinds>
bool IsOfKind(const TGObject* object)
{
    return object->WhatObjInSet(kinds...);
}

/// Calls a member function of the document.
template <auto member, auto... arguments>
void Send(TGDrawingDocument& document)
{
    (document.*member)(arguments...);
}

/// Calls a member function of the drawing, or a function whose first parameter is the drawing.
template <auto function, auto... arguments>
auto OnDrawing(TGDrawingDocument& document)
{
    if constexpr (std::is_member_function_pointer_v<decltype(function)>)
        return (*document.DB().*function)(arguments...);
    else
        return function(document.DB(), arguments...);
}

/// Like OnDrawing, as one undo step. Makes no step if nothing changes.
template <auto change, auto... arguments>
void InOneStep(TGDrawingDocument& document)
{
    const TGGesture step(document.DB());
    OnDrawing<change, arguments...>(document);
}

/// Like InOneStep, after asking for permission to modify the selection. Also selects the other half of each
/// dual dimension.
template <auto change, auto... arguments>
void Modify(TGDrawingDocument& document)
{
    const TGGesture step(document.DB());
    SelectOtherHalves(document.DB());
    if (document.selectionIsUnlockedOrPermissionGrantedToModify())
        OnDrawing<change, arguments...>(document);
}

/// A command that toggles a setting of the drawing.
template <auto isOn, auto set>
constexpr Command SwitchOfDrawing(qint64 number)
{
    return {.number = number,
            .run = [](TGDrawingDocument& document) { (*document.DB().*set)(!OnDrawing<isOn>(document)); },
            .isOn = OnDrawing<isOn>};
}

/// A command that toggles a preference. Only available in drawings.
template <bool (*isOn)(), bool (*set)(const bool&)>
constexpr Command SwitchOfPreference(qint64 number)
{
    return {.number = number, .run = [](TGDrawingDocument&) { set(!isOn()); }, .isOn = isOn};
}
