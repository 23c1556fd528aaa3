#pragma once

#include "QuorCommon/TGPolygonRef.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <QString>

#include <functional>
#include <vector>

class TGObject;

/// The area that the user has framed, so that a tool works on the points inside.
struct FramedArea
{
    std::vector<TGPolygonRef> outlines;
    std::function<bool(const TGPoint&)> holds;
    std::function<bool(const TGObject&)> takes; ///< whether any part of the object is taken
};

/// Symbols, circles, texts and the like can only be taken as a whole. Returns a remark about those that stay
/// because the frame cuts them, although their position, their center or a picture's corner is inside: they
/// were probably meant. So do doors if the frame holds one side of their opening. Returns an empty text if
/// there are none.
QString WhatTheFrameCuts(const std::vector<TGObjectSpec>& objects, const FramedArea& area);
