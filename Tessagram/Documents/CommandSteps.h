#pragma once

#include "Tessagram/Application/Commands.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGGesture.h"
#include "Tessagramdb/Dimensions/DualDimensions.h"
#include "Tessagramdb/Object/TGObject.h"

// What the handlers of many commands are made of.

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

/// The same, and no other is selected.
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

/// The same as one undo step, or as none when it changes nothing.
template <auto change, auto... arguments>
void InOneStep(TGDrawingDocument& document)
{
    const TGGesture step(document.DB());
    OnDrawing<change, arguments...>(document);
}

/// The same, with permission to modify the selection, to which both halves of a dual dimension belong.
template <auto change, auto... arguments>
void Modify(TGDrawingDocument& document)
{
    const TGGesture step(document.DB());
    SelectOtherHalves(document.DB());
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
