#pragma once

#include "QuorCommon/TGRect.h"

class TGObject;
class TGStrokeworks;

// A hatch fills the outline of an object, either with families of parallel lines or with a repeated pattern.

/// Draws the hatch of an object, clipped to its outline.
void DisplayHatches(TGStrokeworks* env, const TGObject* object, const TGRect* dirty);

/// Draws the same hatch as separate objects, which can extend beyond the outline. Each is drawn with
/// DrawItem(), so that other code can collect them.
void HatchObjectQD(TGStrokeworks* env, const TGObject* object, const TGRect* dirty);
