#pragma once

#include "QuorCommon/PolygonClip.h"

#include <vector>

class TGObject;

// A corner that misses a side of another outline by less than any pen shows was meant to lie on it, and does
// so here.

/// Whether areas within these bounds can meet. Touching is enough.
bool MayMeet(const TGRect& a, const TGRect& b);
struct AreasThatMeet
{
    T_clip_polygon first, second;
};
/// Both, with a corner of the one wherever the other has one on its border.
AreasThatMeet LetMeet(const T_clip_polygon& first, const T_clip_polygon& second);

T_clip_polygon CombineAreas(TPolyOp operation, const T_clip_polygon& first, const T_clip_polygon& second);
/// The areas within the outlines of two objects. An object without an outline has none.
T_clip_polygon CombineAreas(TPolyOp operation, const TGObject& first, const TGObject& second);

/// The same as objects: appends a closed polygon with the attributes of the first for each contour of the
/// result, for a hole as well. Whether `results` holds anything afterwards.
bool PerformPolyObjectSetOperation(TPolyOp operation, const TGObject& first, const TGObject& second,
                                   std::vector<TGObject>& results);
