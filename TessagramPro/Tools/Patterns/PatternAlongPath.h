#pragma once

#include "TessagramPro/Tools/Patterns/LinePatSettings.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"
#include "Tessagramdb/Object/TGObject.h"

#include <optional>

/// Repeats a seed along a path. Shared by the tools that place patterns.
struct PatternJob
{
    /// Changes the settings if the seed is a point, since points can't touch, or form a ribbon.
    PatternJob(TGPtr<TGDB> db, const aLinePatRec& settings);

    /// Returns a group of the copies. It starts at the path's point next to `start`, or else at the path's
    /// start.
    TGObject Along(const TGObject& path, std::optional<TGPoint> start, bool mirror) const;
    /// The same for a preview. If there are very many copies, returns only some of them, as boxes.
    TGObject PreviewAlong(const TGObject& path, std::optional<TGPoint> start, bool mirror) const;
    /// Places and selects the pattern, in the undo step that the caller has opened. It goes directly behind
    /// the object at `behind`, which must be in `list`, or else in front of all objects.
    void Place(TGObject pattern, const TGObjectList& list, const TGObjectSpec& behind = {}) const;

    /// Returns false if the spacing would give an infinite number of copies.
    bool IsUsable() const;
    /// Whether there are more copies than can be counted, or than fit in memory.
    bool IsTooMuch(const TGObject& path, std::optional<TGPoint> start) const;

    TGPtr<TGDB> db;
    aLinePatRec set;
    TGObject seed;
};
