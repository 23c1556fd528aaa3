#pragma once

#include "Platform/Input/Event.h"

/// The key was pressed; its release does not count.
bool IsKeyEvent(const Platform::Event& event, quint16 keyCode);
/// The same as the callback of an event filter: the data points to the key's code, one byte.
bool FindKeyEvent(const Platform::Event& event, const void* data);

/// "TessagramEvent_7"
QString TessagramEventNotificationString(unsigned number);

// The user wants to leave the tool: noted until it is cleared, for tools that look only now and then.
void ClearToolStop();
void ForceToolStop();
bool StopToolEntry();
/// Return, Enter and Escape ask for it.
bool StopToolEntry(const Platform::Event& event);
