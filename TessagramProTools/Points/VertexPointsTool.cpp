// Places points, or marks all corners of an object.

#include "BMUtilities/SystemExtensions.h"
#include "TessagramPro/Feedback/SampleDrawing.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Operations/ConversionClicks.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Operations/PolygonObjects.h"
#include "TessagramPro/Runtime/BasicPointDraw.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Settings/ToolSettings.h"
#include "TessagramProTools/Lines/TakeEdge.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Operations/StoreObjects.h"

using T = TGObjectType;

namespace {

const StoredSetting kStored("PointToolSetting", gPointToolSetting);

// Builds a point in the current style of the tool, for PointsOn and for the sample in the dialog.
TGObject PointAt(TGPoint where)
{
    TGObject point;
    InitAPointObj(&point);
    ApplyToolAttributesToObject(point);
    point.SetDataPoint(where);
    return point;
}

// Returns an empty list for a kind without corners, which PlaceVertexPts takes as a failure. The
// simple kinds are tested first, and the point lists later.
std::vector<TGPoint> VerticesOf(const TGObject& object)
{
    if (object.ObjectType() == T::line)
        return {object.Line().p1, object.Line().p2};
    // An oval has no corners, so the middles of the four sides of its box stand in for them. A box
    // from (0, 0) to 20 across and 10 down gives (10, 0), (10, 10), (0, 5) and (20, 5).
    if (object.ObjectType() == T::oval) {
        const TGRect box = object.DataRect();
        const TGPoint middle = box.MidPt();
        return {{middle.h, box.top}, {middle.h, box.bottom}, {box.left, middle.v}, {box.right, middle.v}};
    }
    // These kinds are first turned into a polygon. That happens in a temporary object, so the
    // original keeps its kind. The outline is marked as closed before its corners are read.
    if (object.WhatObjInSet(T::rect, T::rtRect)) {
        TGObject outline;
        ObjToPoly(&object, outline, kOutlineTolerance);
        outline.SetClosed(true);
        return CornersOf(outline);
    }
    if (HasPointList(object))
        return CornersOf(object);
    // For a spline, the corners come from the first object in its group. The test for an empty
    // group must come before the access to item 0.
    return IsSplineID(&object) && !object.GroupList().empty() ? CornersOf(object.GroupList()[0])
                                                              : std::vector<TGPoint>();
}

// Serves both ways of marking corners: PlaceVertexPts adds these points to the drawing, and the
// conversion puts them in place of the object.
std::vector<TGObject> PointsOn(const TGObject& object)
{
    std::vector<TGObject> points;
    for (const TGPoint& vertex : VerticesOf(object))
        points.push_back(PointAt(vertex));
    return points;
}

/// Places the points on the layer of the object, unless it is locked.
bool PlaceVertexPts(TGPtr<TGDB> db, TGPoint where)
{
    TGObjectSpec object;
    if (!PickOneObjS(db, where, object))
        return MissedPick(db, where);
    // The points are made before the selection or the undo state is touched. An object without
    // corners thus ends in a beep, and the drawing stays as it was.
    const std::vector<TGObject> points = PointsOn(*object);
    if (points.empty()) {
        BMU::TGSysBeep();
        return false;
    }
    // The list is worked out once from the picked object, before anything is stored, and then
    // receives the whole set of points.
    const TGObjectList list = ListBeside(object);
    db->UnselectAll();
    // Called once before the loop rather than for each point, so that one undo takes back the
    // whole set.
    db->SetUndo();
    for (const TGObject& point : points)
        SetObjectInList(point, db, list);
    PlayPickSound();
    return true;
}

bool DoPlacePoint(TGPtr<TGDB> db, TGPoint click)
{
    // The comparison is exact: with Shift held as well, the click goes on to DrawOrConvert, which
    // can replace the object instead of adding to it.
    if (GetModKeys() == kOptionOnly)
        return PlaceVertexPts(db, db->UnsnappedPt());
    return DrawOrConvert([&] { return BasicPointDraw(db).ToolDraw(click); },
                         [&] { return DoConvertObjects(db, db->UnsnappedPt(), PointsOn); });
}

const ProceduralTool kPointTool({
    .id = fwPointToolID,
    .name = "Point, Vertices",
    .tip = "Click to place a point. Alt-click marks all corners of an object, Alt+Shift-click replaces the "
           "object with points.",
    .row = ToolRow::points,
    .place = 1,
    .image = ":/TessagramProTools/Tools/VertexPoints.svg",
    .properties = kToolKeepsShiftClicks,
    .capabilities = kControlsOfALine,
    .press = DoPlacePoint,
    .style = &gPointStyleToolNum,
    .givesStyleBack = true,
    .cursor = SetTakeOrConvertCursor,
    .dock =
        [] {
            // The dock and the dialog both wrap TheStyle in CountedFromOne. If its numbering
            // changes, both places must follow.
            return std::vector{ToolDock::Segments(kPointStyle, CountedFromOne(gPointToolSetting.TheStyle)),
                               ToolDock::Number(gPointToolSetting.PixelSize)};
        },
    .options =
        [](FWDialog& dialog) {
            PointSetting& set = dialog.Edit(gPointToolSetting);
            // The sample goes through PointAt, like the points that mark corners, so a change
            // there shows in the dialog too.
            dialog.Sample({80, 50}, [](Platform::GraphicsContext&, const QRectF& bounds) {
                NSDrawItem(PointAt(bounds.center()));
            });
            dialog.Segments("Style:", PointStyleBtn, CountedFromOne(set.TheStyle));
            dialog.Whole({"mSizeText", "Size:"}, set.PixelSize, 1, 100);
        },
    .help = {.purpose = "Places points in the drawing to snap to.",
             .steps = {"Click where the point goes."},
             .keys = {"Alt-click an object to mark its corners or ends, or the sides of a circle.",
                      "Alt+Shift-click an object to replace it with these points."}},
});

} // namespace
