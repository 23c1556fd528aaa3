/*
 * Pairs the listed event types with the spelling of their enumerators, in one table that all
 * callers share by reference.
 */
#include "Tessagramdb/Commands/EventTypeNames.h"

const QMap<Platform::Event::Type, QString>& eventTypeDict()
{
    using enum Platform::Event::Type;
    // Built during the first call and kept until the program ends, so the returned reference stays
    // valid. For a type without a row, value() gives an empty string.
    static const QMap<Platform::Event::Type, QString> names{
        {None, "None"},
        {LeftMouseDown, "LeftMouseDown"},
        {LeftMouseUp, "LeftMouseUp"},
        {RightMouseDown, "RightMouseDown"},
        {RightMouseUp, "RightMouseUp"},
        {MouseMoved, "MouseMoved"},
        {LeftMouseDragged, "LeftMouseDragged"},
        {RightMouseDragged, "RightMouseDragged"},
        {MouseEntered, "MouseEntered"},
        {MouseExited, "MouseExited"},
        {KeyDown, "KeyDown"},
        {KeyUp, "KeyUp"},
        {ModifiersChanged, "ModifiersChanged"},
        {ScrollWheel, "ScrollWheel"},
        {TabletPoint, "TabletPoint"},
        {TabletProximity, "TabletProximity"},
        {OtherMouseDown, "OtherMouseDown"},
        {OtherMouseUp, "OtherMouseUp"},
        {OtherMouseDragged, "OtherMouseDragged"},
    };
    return names;
}
