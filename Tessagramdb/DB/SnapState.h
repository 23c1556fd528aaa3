#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"

#include <array>
#include <optional>

class TGDB;

/// One request to snap a point: the point, and the switches that decide what it snaps to.
struct SnapState
{
    TGPoint point;
    bool gridSnap = true;
    bool objectSnap = true;
    bool snapReleased = false;

    SnapState(TGPtr<TGDB> db, const TGPoint& point);
    bool operator==(const SnapState&) const = default;
};

/// Where the last entry ended, and what it left there.
struct EndOfEntry
{
    TGPoint click;
    long step = 0;          ///< 0 when it changed nothing
    bool hasCorner = false; ///< or an end of something
};

/// Everything that a snap search reads. An equal request gets the previous answer without a search.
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
