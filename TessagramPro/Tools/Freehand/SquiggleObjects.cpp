/*
 * Turns objects into hand-drawn strokes, for the menu command and for callers that need one
 * replacement object. SquigglePieces makes the loose strokes of a single shape. SquiggleObject
 * wraps them in a group where needed and rebuilds groups around changed members. The originals are
 * not altered here: results are new objects, and DoSquiggleCmd hands them to ReplaceObjects. One
 * Squiggle passes through all calls, so the wobble runs on from piece to piece.
 */
#include "TessagramPro/Tools/Freehand/SquiggleObjects.h"

#include "BMUtilities/SystemExtensions.h"
#include "QuorCommon/TGPolygonRef.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Operations/ObjectFilters.h"
#include "TessagramPro/Operations/ReplaceObjects.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "Tessagramdb/Lists/TGIterators.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGObject.h"

using enum TGObjectType;

namespace {

// Blots go after their stroke and so lie in front of it. A closed stroke has no ends to mark.
void AddStroke(const TGObject& stroke, const TGObject& model, const aSquiggleRec& set,
               std::vector<TGObject>& pieces)
{
    pieces.push_back(stroke);
    if (!set.DoBlobs || stroke.Closed())
        return;
    const TGPolygonRef points = stroke.PolygonRef();
    pieces.push_back(InkBlob(points.front(), model, true));
    pieces.push_back(InkBlob(points.back(), model, false));
}

/// Returns the sides of a rectangle as separate strokes, as people draw them. If it has a fill or labels, the
/// whole outline is needed, too.
std::vector<TGObject> FourStrokes(const TGObject& rectangle, Squiggle& squiggle)
{
    const TGObject outline = ObjectToPoly(rectangle, kOutlineTolerance);
    std::vector<TGObject> pieces;
    // The whole outline comes first, to lie behind the four sides.
    if (rectangle.Filled() || rectangle.LiveArea() || rectangle.TextOnPath())
        pieces.push_back(squiggle.SquigglePoly(outline));
    TGObject side = NewEdgeLike(rectangle, line);
    const TGPolygonRef corners = outline.PolygonRef();
    for (int i = 0; i < corners.LastIndex(); ++i) {
        side.SetLinePts(corners.GetPoint(i), corners.GetPoint(i + 1));
        AddStroke(squiggle.SquiggleLine(side), rectangle, squiggle.Settings(), pieces);
    }
    return pieces;
}

TGObject GroupOf(const std::vector<TGObject>& members)
{
    TGObject group(grp);
    for (const TGObject& member : members)
        SelectAppendObj(member, group.GroupList());
    return group;
}

} // namespace

bool CanSquiggle(const TGObject& object)
{
    return object.WhatObjInSet(line, rect, rtRect, rrect, rtArc, arc, oval, rOval, poly, smooth, bez) ||
           IsSplineID(&object);
}

std::vector<TGObject> SquigglePieces(const TGObject& object, Squiggle& squiggle)
{
    if (!CanSquiggle(object))
        return {};
    // A spline is a group whose first member is redrawn in its place. The strokes then replace the
    // whole spline.
    if (IsSplineID(&object))
        return SquigglePieces(object.GroupList()[0], squiggle);
    // Without a pen there are no sides to draw, so such a rectangle is redrawn as one outline, as
    // it is with the setting `none`.
    const bool hasSides = object.WhatObjInSet(rect, rtRect) && object.PenPattern();
    if (hasSides && squiggle.Settings().SqgExt != SquiggleEnds::none)
        return FourStrokes(object, squiggle);

    std::vector<TGObject> pieces;
    if (object.ObjectType() == line) {
        AddStroke(squiggle.SquiggleLine(object), object, squiggle.Settings(), pieces);
        return pieces;
    }
    const TGObject outline = object.ObjectType() == poly ? object : ObjectToPoly(object, kOutlineTolerance);
    // A shape too small for the wobble yields no pieces, which tells callers to leave it alone.
    if (squiggle.ShowsOn(outline.PolygonRef()))
        AddStroke(squiggle.SquigglePoly(outline), object, squiggle.Settings(), pieces);
    return pieces;
}

TGObject SquiggleObject(const TGObject& object, Squiggle& squiggle,
                        const std::function<bool(const TGObject&)>& isMeant)
{
    // This must come before the test for members, because splines are groups, too, and would
    // otherwise be taken apart. It also means that isMeant is asked about shapes and splines, not
    // about the groups that hold them.
    if (CanSquiggle(object)) {
        const std::vector<TGObject> pieces =
            isMeant(object) ? SquigglePieces(object, squiggle) : std::vector<TGObject>();
        return pieces.size() == 1 ? pieces.front() : pieces.empty() ? TGObject() : GroupOf(pieces);
    }
    if (!HasMembers(object))
        return {};
    std::vector<TGObject> members;
    bool changes = false;
    for (const TGObject& member : object.GroupList()) {
        if (member.Deleted())
            continue;
        const TGObject stroke = member.Hidden() ? TGObject() : SquiggleObject(member, squiggle, isMeant);
        changes |= stroke.NotEmptyObject();
        // The new group replaces the old one entirely, so unchanged members must be copied into
        // it. If one of three members is meant, the group gets its stroke and two copies. Hidden
        // members are copied as they are, and deleted ones are dropped.
        members.push_back(stroke.NotEmptyObject() ? stroke : member.Copy());
    }
    if (!changes)
        return {};
    TGObject group = GroupOf(members);
    SetAttrLike(object, group); // for its transparency and shadow
    return group;
}

void DoSquiggleCmd(TGPtr<TGDB> db)
{
    // A new Squiggle starts at the beginning of the wobble, so each run of the command does, too.
    Squiggle squiggle(gSquiggleSet);
    // Strokes are collected first and replaced after the loop, so that the iterator doesn't walk
    // through a list that is changing.
    std::vector<Successors> strokes;
    for (TGObjectIterator each(db, false, SelectedUnlockedObjects, RequestedLayers); each.Next();)
        if (std::vector<TGObject> pieces = SquigglePieces(*each.Object(), squiggle); !pieces.empty())
            strokes.push_back({each.Spec(), std::move(pieces)});
    if (ReplaceObjects(db, std::move(strokes)))
        PlaySquiggleSnd();
    else
        BMU::TGSysBeep();
}
