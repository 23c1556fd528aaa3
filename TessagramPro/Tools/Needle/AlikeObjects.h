#pragma once

#include "TessagramPro/Tools/Needle/NeedleLook.h"
#include "TessagramPro/Tools/Strokes/CaughtObjects.h"

#include <optional>

// Finds and changes all objects that look like a source object (AttributesMatch), also within groups, symbols
// and objects of tools.

/// Returns the objects that can be changed; if there is a rectangle, only those near it.
CaughtObjects AlikeObjects(TGPtr<TGDB> db, const TGObject& source, const std::optional<TGRect>& within = {});
/// Returns a function that applies the look to each matching part of an object. The object must share nothing
/// with the drawing. All symbols with the same definition that are passed to the function share one changed
/// copy of it. Returns false if nothing changed.
std::function<bool(TGObject&)> RestyleAlike(const NeedleLook& look, const TGObject& source);
/// Changes all matching objects in one undo step. Locked symbols keep their definition.
bool ChangeAlikeObjects(TGPtr<TGDB> db, const TGObject& source, const NeedleLook& look);
