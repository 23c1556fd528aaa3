#pragma once

#include "QuorCommon/TGRect.h"

class TGObject;
class TGStrokeworks;

// Texts that belong to an object's look. Each is drawn when `draw` is set, and its area goes to `bounds` when
// that is given.

/// The area and the perimeter of the object, in its middle.
void DrawLiveArea(TGStrokeworks* env, const TGObject* object, bool draw, TGRect* bounds);
/// A text along the object's outline. Its area is added to `bounds`.
void DrawTextOnPath(TGStrokeworks* env, const TGObject* object, bool draw, TGRect* bounds);
