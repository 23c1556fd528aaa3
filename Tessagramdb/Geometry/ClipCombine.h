#pragma once

#include "QuorCommon/PolygonClip.h"

#include <vector>

class TGObject;

// Boolean operations on areas. A corner that misses a side of the other outline by less than any pen width
// counts as lying on that side.

/// Whether areas within these bounds can meet. Touching is enough.
bool MayMeet(const TGRect& a, const TGRect& b);
struct AreasThatMeet
{
    T_clip_polygon first, second;
};
/// Returns both areas. Where a corner of one lies on the border of the other, the other gets a corner there,
/// too.
AreasThatMeet LetMeet(const T_clip_polygon& first, const T_clip_polygon& second);

T_clip_polygon CombineAreas(TPolyOp operation, const T_clip_polygon& first, const T_clip_polygon& second);
/// Combines the areas inside the outlines of two objects. An object without an outline has no area.
T_clip_polygon CombineAreas(TPolyOp operation, const TGObject& first, const TGObject& second);

/// Like CombineAreas, but appends the result to `results` as objects: a closed polygon with the attributes of
/// the first object for each contour, even for a hole. Returns whether `results` contains anything
/// afterwards.
bool PerformPolyObjectSetOperation(TPolyOp operation, const TGObject& first, const TGObject& second,
                                   std::vector<TGObject>& results);
