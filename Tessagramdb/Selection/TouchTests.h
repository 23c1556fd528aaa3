#pragma once

#include "QuorCommon/TGPolygonRef.h"

#include <vector>

class TGObject;

// Whether a segment touches an object: by its outline where it has one, by what a group, symbol or reference
// shows, and otherwise by its box, whose inside counts. What lies wholly in the rectangle `around` is touched
// too; the null rectangle holds nothing.

/// One segment that objects are tested against.
struct LineSelectRec
{
    bool toggle = false; ///< a selected object that is hit is deselected
    TGPoint start;
    TGPoint end;
    TGRect bounds;
    bool hit = false; ///< by the last test

    LineSelectRec() = default;
    LineSelectRec(const TGLine& segment, bool toggle)
        : toggle(toggle), start(segment.p1), end(segment.p2), bounds(segment.Bounds())
    {
    }
};

/// Appends every crossing with the edges between the stored points.
bool LineIntersectsPoly(TGPoint start, TGPoint end, TGPolygonRef polygon, std::vector<TGPoint>& crossings);

/// By geometry alone, and a group by its box.
bool ObjectIntersectsLine(TGObject* object, const TGRect& around, TGPoint start, TGPoint end);
/// Only what may be selected now.
bool ObjectIntersectsLine(TGObject* object, const TGRect& around, LineSelectRec& segment);
bool GroupIntersectsLine(TGObject* group, const TGRect& around, LineSelectRec& segment);
/// Also selects or toggles the object when it is touched.
bool SelectObjectIntersectsLineOne(TGObject* object, const TGRect& around, LineSelectRec& segment);

/// Whether one of the four edges touches it.
bool ObjTouchesRect(TGObject* object, TGRect rect, bool toggle);
/// Whether one of the segments between the stored points crosses it.
bool ObjTouchesPoly(TGObject* object, const TGPolygonRef& path);
