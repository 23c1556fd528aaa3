#pragma once

#include "Platform/Input/Event.h"

// A snap key requests its kind of snap while it is held. Ctrl turns off snapping while it is held.

/// Updates which keys are held. Returns true if the event is the press, repeat or release of a snap key. The
/// event is then handled, and the point must be snapped again.
bool CheckEventForSnap(const Platform::Event& event);

/// Treats all snap keys and Ctrl as released. Call this when the keyboard focus moves elsewhere, since their
/// releases go there, too.
void ReleaseSnapKeys();

/// Returns the last press or release of a snap key.
const Platform::Event& LastSnapEvent();
