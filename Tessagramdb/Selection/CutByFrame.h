#pragma once

#include "QuorCommon/TGPolygonRef.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <QString>

#include <functional>
#include <vector>

class TGObject;

/// What a tool has been given to take the points in.
struct FramedArea
{
    std::vector<TGPolygonRef> outlines;
    std::function<bool(const TGPoint&)> holds;
    std::function<bool(const TGObject&)> takes; ///< any of the object
};

/// Symbols, circles, texts and the like can only be taken whole. Names those that stay because the frame cuts
/// them, though their place, their middle or a picture's corner is inside: most likely they were meant. Empty
/// when there are none.
QString WhatTheFrameCuts(const std::vector<TGObjectSpec>& objects, const FramedArea& area);
