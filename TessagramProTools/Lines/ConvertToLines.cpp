/*
 * Replaces a clicked shape with lines. Ordinary objects go to DoConvertObjects, with LinesOf as
 * the function that supplies the replacements by object type; an empty result means there is
 * nothing to convert it to. Guide lines take a separate path, because they are picked differently
 * and become a line with the tool's pen instead of their own look.
 */
#include "TessagramProTools/Lines/ConvertToLines.h"

#include "BMUtilities/SystemExtensions.h"
#include "TessagramPro/Geometry/LineAgainstObjects.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Operations/ConversionClicks.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBConstants.h"
#include "Tessagramdb/DB/TGProcedural.h"
#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/StoreObjects.h"

using T = TGObjectType;

namespace {

// Attributes are fetched as a copy, so the changed copy has to be set again.
void SetTextOnPath(const TGSharedResource<TGTextOnPath>& text, TGObject& line)
{
    TGAttributeRec look = line.Attributes();
    look.SetTextOnPath(text);
    line.SetAttributes(look);
}

/// Only the outer ends of an open shape get its arrows, and only the longest line gets the text along the
/// outline.
std::vector<TGObject> Legs(const TGObject& shape)
{
    TGObject polygon = shape;
    // Rectangles are turned into a polygon first, so that a single loop over corners handles the
    // shapes. Attributes are still taken from the original shape.
    if (shape.ObjectType() != T::poly)
        ObjToPoly(&shape, polygon, kOutlineTolerance);
    const bool hasEnds = !shape.Closed();
    std::vector<TGObject> legs;
    for (const TGPolygonRef& outline : OutlinesWithoutCuts(polygon.PolygonRef())) {
        const std::vector<TGPoint>& corners = outline.Points();
        for (size_t corner = 1; corner < corners.size(); ++corner) {
            // Repeated corners would give lines without length. Corners A, B, B, C yield the legs
            // A-B and B-C.
            if (corners[corner - 1] == corners[corner])
                continue;
            legs.push_back(NewEdgeLike(shape, T::line));
            legs.back().SetLinePts(corners[corner - 1], corners[corner]);
            // The size is tested after the leg was added, so the first line that is really made
            // gets the arrow, even if repeated corners were skipped before it.
            legs.back().SetArrowAtStart(hasEnds && legs.size() == 1 && shape.ArrowAtStart());
            legs.back().SetArrowAtEnd(hasEnds && corner + 1 == corners.size() && shape.ArrowAtEnd());
        }
    }
    const auto length = [](const TGObject& leg) { return leg.Line().Length(); };
    // With no legs there is no longest one to dereference. Among equally long legs, the first gets
    // the text.
    if (!legs.empty())
        SetTextOnPath(shape.TextOnPath(), *std::ranges::max_element(legs, {}, length));
    return legs;
}

std::vector<TGObject> HatchLines(const TGObject& hatch)
{
    TGObject group(T::grp);
    // Hatch points are read in pairs, 0-1, 2-3 and so on; an odd last point is ignored. The lines
    // come back as one group, so that a hatch stays a single object.
    for (unsigned long index = 1; index < hatch.HatchPointsSize(); index += 2)
        SelectAppendObj(NewLineLike(hatch, hatch.GetHatchPt(index - 1), hatch.GetHatchPt(index)),
                        group.GroupList());
    return group.GroupList().empty() ? std::vector<TGObject>() : std::vector{group};
}

std::vector<TGObject> LinesOf(const TGObject& object)
{
    if (object.WhatObjInSet(T::rect, T::rtRect, T::rrect, T::poly))
        return Legs(object);
    if (object.ObjectType() == T::dimLine)
        return {NewLineLike(object, object.Line().p1, object.Line().p2)};
    if (object.ObjectType() == T::vector)
        return HatchLines(object);
    // Of the external groups, only points along an object are handled. Their line runs from the
    // first point to the last and takes its look from the first; points in between don't count,
    // and fewer than two give nothing.
    if (object.ObjectType() != T::xtnlGrp || object.XTNLObjectUUID() != XTNLObjectUUID::PtsAlongObjID)
        return {};
    const TGObjectList points = object.GroupList();
    if (points.size() < 2)
        return {};
    return {NewLineLike(points[0], points[0].DataPoint(), points[points.size() - 1].DataPoint())};
}

/// The line crosses the whole drawing, and has the pen of the tool.
void ConvertGuideLine(TGPtr<TGDB> db, const TGObjectSpec& guide)
{
    // These are copies of the guide's ends, so adjusting them leaves the guide itself unchanged.
    auto [from, to] = guide->Line();
    SetOurGuideLine(db, from, to);
    TGObject line = NewToolLine(from, to);
    db->UnselectAll();
    db->SetUndo();
    // The guide's area is invalidated while the guide still exists. SetUndo comes before the
    // deletion, so that deletion and new line are undone together.
    db->InvalObject(guide);
    DeleteUObj(db, guide);
    SetTheObject(db, line);
    PlayPickSound();
}

} // namespace

bool DoConvertToLines(TGPtr<TGDB> db, TGPoint where)
{
    TGObjectSpec object;
    PickInfoRec guide(db);
    // An object at the point takes precedence over a guide. This branch also handles a click that
    // hits neither.
    if (PickOneObjS(db, where, object) || !guide.PickGuide(where))
        return DoConvertObjects(db, where, LinesOf);
    if (!ToolMayChange(*guide.TheObjS())) {
        BMU::TGSysBeep();
        return false;
    }
    ConvertGuideLine(db, guide.TheObjS());
    return true;
}
