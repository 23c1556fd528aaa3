#pragma once

#include "TessagramPro/Tools/Patterns/LinePatSettings.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"
#include "Tessagramdb/Object/TGObject.h"

#include <optional>

/// What the tools that lay patterns share: a seed, and how it is repeated.
struct PatternJob
{
    /// Points lie neither end to end nor in ribbons.
    PatternJob(TGPtr<TGDB> db, const aLinePatRec& settings);

    /// A group of the copies. It begins where `start` lies beside the path, or else where the path begins.
    TGObject Along(const TGObject& path, std::optional<TGPoint> start, bool mirror) const;
    /// The same to look at while the pointer moves: of very many copies only some, and as boxes.
    TGObject PreviewAlong(const TGObject& path, std::optional<TGPoint> start, bool mirror) const;
    /// Into the undo step that the caller has opened, selected: just behind the object at `behind`, which
    /// lies in that list, or else in front of all.
    void Place(TGObject pattern, const TGObjectList& list, const TGObjectSpec& behind = {}) const;

    /// False for a spacing at which the copies would never end.
    bool IsUsable() const;
    /// Whether there are more copies than can be counted, or than the memory can hold.
    bool IsTooMuch(const TGObject& path, std::optional<TGPoint> start) const;

    TGPtr<TGDB> db;
    aLinePatRec set;
    TGObject seed;
};
