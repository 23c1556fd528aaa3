#pragma once

#include "Platform/Input/Event.h"

// A snap key asks for its kind for as long as it is held, and Ctrl releases the point from snapping.

/// Follows the keys. True when the event is the press, repeat or release of a snap key: it is used up then,
/// and the point has to be snapped again.
bool CheckEventForSnap(const Platform::Event& event);

/// As if all had been let go, Ctrl too. For when the keyboard goes elsewhere, and takes their releases with
/// it.
void ReleaseSnapKeys();

/// The press or release of a snap key that came last.
const Platform::Event& LastSnapEvent();
