#pragma once

#include "QuorCommon/TGPolygonRef.h"

#include <vector>

class TGObject;

// Whether a segment touches an object. Objects with an outline are tested by it; groups, symbols and
// references by what they show; all others by their box, including its inside. Objects that are completely
// inside the rectangle `around` are touched, too; the null rectangle contains nothing.

/// One segment that objects are tested against.
struct LineSelectRec
{
    bool toggle = false; ///< a selected object that is hit will be deselected
    TGPoint start;
    TGPoint end;
    TGRect bounds;
    bool hit = false; ///< result of the last test

    LineSelectRec() = default;
    LineSelectRec(const TGLine& segment, bool toggle)
        : toggle(toggle), start(segment.p1), end(segment.p2), bounds(segment.Bounds())
    {
    }
};

/// Appends every intersection with the edges between the stored points.
bool LineIntersectsPoly(TGPoint start, TGPoint end, TGPolygonRef polygon, std::vector<TGPoint>& crossings);

/// Tests only the geometry; a group is tested by its box.
bool ObjectIntersectsLine(TGObject* object, const TGRect& around, TGPoint start, TGPoint end);
/// Touches only objects that may currently be selected.
bool ObjectIntersectsLine(TGObject* object, const TGRect& around, LineSelectRec& segment);
bool GroupIntersectsLine(TGObject* group, const TGRect& around, LineSelectRec& segment);
/// Also selects or toggles the object if it is touched.
bool SelectObjectIntersectsLineOne(TGObject* object, const TGRect& around, LineSelectRec& segment);

/// Whether one of the four edges touches the object.
bool ObjTouchesRect(TGObject* object, TGRect rect, bool toggle);
/// Whether one of the segments between the stored points crosses the object.
bool ObjTouchesPoly(TGObject* object, const TGPolygonRef& path);
