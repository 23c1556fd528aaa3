#pragma once

#include "QuorCommon/TGRect.h"

class TGObject;
class TGStrokeworks;

// A hatch fills the outline of an object: with families of parallel lines, or with a pattern that is repeated
// side by side.

/// The hatch of an object as the user sees it, inside its outline.
void DisplayHatches(TGStrokeworks* env, const TGObject* object, const TGRect* dirty);

/// The same hatch made of single objects that reach beyond the outline, each drawn with DrawItem, for code
/// that collects them.
void HatchObjectQD(TGStrokeworks* env, const TGObject* object, const TGRect* dirty);
