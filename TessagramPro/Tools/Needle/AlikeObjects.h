#pragma once

#include "TessagramPro/Tools/Needle/NeedleLook.h"
#include "TessagramPro/Tools/Strokes/CaughtObjects.h"

#include <optional>

// All that looks like a source object (AttributesMatch), also as a part of groups, symbols and what tools
// make.

/// Those that can be changed; only those near the rectangle if there is one.
CaughtObjects AlikeObjects(TGPtr<TGDB> db, const TGObject& source, const std::optional<TGRect>& within = {});
/// Gives the look to each such part of the object, but not to the definitions of symbols.
bool ApplyToAlike(const NeedleLook& look, TGObject& object, const TGObject& source);
/// One undo step. Symbols get a changed copy of their definition; those that are locked keep the old one.
bool ChangeAlikeObjects(TGPtr<TGDB> db, const TGObject& source, const NeedleLook& look);
