#pragma once

#include "Platform/Input/Event.h"

/// Whether this key was pressed. Returns false for its release.
bool IsKeyEvent(const Platform::Event& event, quint16 keyCode);
/// The same as a callback for event filters: `data` points to the key code, one byte.
bool FindKeyEvent(const Platform::Event& event, const void* data);

/// For example "TessagramEvent_7".
QString TessagramEventNotificationString(unsigned number);

// A flag that the user wants to leave the tool. It stays set until it is cleared, for tools that only check
// it occasionally.
void ClearToolStop();
void ForceToolStop();
bool StopToolEntry();
/// Also sets the flag if the event is a press of Return, Enter or Escape.
bool StopToolEntry(const Platform::Event& event);
