#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"

#include <array>
#include <optional>

class TGDB;

/// A request to snap a point: the point, and the settings that decide what it snaps to.
struct SnapState
{
    TGPoint point;
    bool gridSnap = true;
    bool objectSnap = true;
    bool snapReleased = false;

    SnapState(TGPtr<TGDB> db, const TGPoint& point);
    bool operator==(const SnapState&) const = default;
};

/// Where the last entry ended, and what it drew there.
struct EndOfEntry
{
    TGPoint click;
    long step = 0;          ///< its undo step, or 0 if it changed nothing
    bool hasCorner = false; ///< whether an object has a corner or an end there
};

/// Everything that a snap search depends on. If a request equals the previous one, its result is used without
/// a search.
struct SnapRequest
{
    SnapState state;
    std::array<bool, 12> heldSnapKeys;
    TGPoint lastClick;
    unsigned long temporarySnapPoints;
    unsigned long redrawCount;
    std::optional<TGPoint> draggedFrom;
    std::optional<TGPoint> endOfPath;

    bool operator==(const SnapRequest&) const = default;
};
