#pragma once

#include "TessagramPro/Tools/Needle/NeedleLook.h"
#include "TessagramPro/Tools/Strokes/CaughtObjects.h"

#include <optional>

// All that looks like a source object (AttributesMatch), also as a part of groups, symbols and what tools
// make.

/// Those that can be changed; only those near the rectangle if there is one.
CaughtObjects AlikeObjects(TGPtr<TGDB> db, const TGObject& source, const std::optional<TGRect>& within = {});
/// Gives the look to each such part of an object that shares nothing with the drawing. All symbols of one
/// definition that pass through here share a changed copy of it. False when nothing changed.
std::function<bool(TGObject&)> RestyleAlike(const NeedleLook& look, const TGObject& source);
/// One undo step. Symbols that are locked keep their definition.
bool ChangeAlikeObjects(TGPtr<TGDB> db, const TGObject& source, const NeedleLook& look);
