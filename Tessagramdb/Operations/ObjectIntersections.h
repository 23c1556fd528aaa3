#pragma once

#include "QuorCommon/TGLine.h"
#include "Tessagramdb/DB/TGObjectSpec.h"

#include <cstdint>

// Where a line and an object of a drawing meet.

/// The crossings of a line with an object; with one, it is in out1. Other lines count as endless; ovals and
/// arcs are crossed only between the line's ends. For all other kinds the count is 2 and the points stay as
/// they were: the caller has to look for itself.
void LineXObjects(const TGObjectSpec& object, const TGLine& line, std::uint64_t& count, TGPoint& out1,
                  TGPoint& out2);

/// Whether the point hits an edge of a turned rectangle.
bool IsRtRectLineClose(const TGPoint& p, const TGObject& object, double tolerance);
/// Whether it hits a segment of the object's polygon.
bool IsPolyLineClose(const TGPoint& p, const TGObject& object, double tolerance);
