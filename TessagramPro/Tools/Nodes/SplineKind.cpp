/*
 * Gives spline objects their behavior in the drawing. A spline is a group whose first member is
 * the curve; its handles aren't stored, but worked out afresh from the points of that curve.
 * HandlesOf sets their order, and painting, hit testing, extents and dragging go through it, so
 * that a handle number means the same in each. A drag runs through SetTheSpline, which moves one
 * handle, has RemakeSpline set the curve again, and writes the points back. InstallSplineMethods
 * registers these functions for three kinds of spline.
 */
#include "TessagramPro/Tools/Nodes/SplineKind.h"

#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Feedback/ToolHandles.h"
#include "TessagramPro/Geometry/SplineCurve.h"
#include "TessagramPro/Operations/SplineObjects.h"
#include "TessagramPro/Tools/Nodes/NodePath.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBConstants.h"
#include "Tessagramdb/Dimensions/InformArea.h"
#include "Tessagramdb/Edit/Gestures/StretchedCopyHandler.h"
#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/Selection/TGHandles.h"

namespace {

// Either a node, if `outer` is empty, or the control beyond the first or last node of an open
// path.
struct SplineHandle
{
    size_t node;
    std::optional<PathControl> outer;
};

// Reads the path from the first member. A spline without members gives a default path, as there is
// no members[0] to read.
NodePath PathOf(const TGObject& spline)
{
    const TGObjectList members = spline.GroupList();
    return members.empty() ? NodePath() : NodePath(members[0].PolygonRef(), 3);
}

// The order here defines the handle numbers. An open path of three nodes with both outer controls
// gives five handles: the in control, nodes 0 to 2, and the out control. Closed, it gives just the
// three nodes.
std::vector<SplineHandle> HandlesOf(const NodePath& path)
{
    std::vector<SplineHandle> handles;
    if (!path.closed && !path.nodes.empty() && path.nodes.front().HasIn())
        handles.push_back({0, PathControl::in});
    for (size_t index = 0; index < path.nodes.size(); ++index)
        handles.push_back({index, {}});
    if (!path.closed && !path.nodes.empty() && path.nodes.back().HasOut())
        handles.push_back({path.nodes.size() - 1, PathControl::out});
    return handles;
}

// The handle must come from HandlesOf for the same path, as its node is used as an index without a
// check.
TGPoint PlaceOf(const SplineHandle& handle, const NodePath& path)
{
    const PathNode& node = path.nodes[handle.node];
    return !handle.outer ? node.pt : *handle.outer == PathControl::in ? node.in : node.out;
}

void PaintSplineHandles(TGStrokeworks* env, const TGObject* spline)
{
    const NodePath path = PathOf(*spline);
    for (const SplineHandle& handle : HandlesOf(path)) {
        // The guide line comes first, so that the handle is drawn over its end.
        if (handle.outer)
            DrawScreenGuideLine(env, {PlaceOf(handle, path), path.nodes[handle.node].pt});
        DrawStdHndl(env, PlaceOf(handle, path));
    }
}

TGRect CalcSplineExtents(TGPtr<TGDB> db, TGObject* spline)
{
    const TGObjectList members = spline->GroupList();
    if (members.empty())
        return {};
    TGRect extents = members[0].Extents(db);
    const NodePath path = PathOf(*spline);
    // An outer handle can lie beyond the curve, so the extents of the curve alone wouldn't cover
    // it.
    for (const SplineHandle& handle : HandlesOf(path))
        extents |= PlaceOf(handle, path);
    return extents;
}

bool ChangeSplineAttr(short code, TGObject* spline, TGAttributeRec& values)
{
    const TGObjectList members = spline->GroupList();
    if (members.empty())
        return false;
    // The attribute goes to the curve, not to the group, so the group has to be marked as changed
    // separately.
    ChangeAttrRec(code, &members[0], values);
    spline->SetChanged();
    return true;
}

double SplineArea(const TGObject* spline)
{
    const TGObjectList members = spline->GroupList();
    return members.empty() ? 0 : ObjectArea(&members[0]);
}

double SplinePerimeter(const TGObject* spline)
{
    const TGObjectList members = spline->GroupList();
    return members.empty() ? 0 : ObjectPerimeter(&members[0]);
}

/// Drags handles with the Selection Tool.
class SplineHandler : public StretchedCopyHandler
{
    TGObject StretchedCopy() const override
    {
        // The handle is moved in a copy that keeps the identity of the target. For a handle number
        // out of range, SetTheSpline returns early, and the copy comes back unchanged.
        TGObject spline = mTarget->CopyPreservingIdentity();
        SetTheSpline(mCurrent, long(mHandle), spline);
        return spline;
    }
};

TGStretchHandlerBase* StretchSplineHandler()
{
    static SplineHandler handler;
    return &handler;
}

} // namespace

void RemakeSpline(const aSplineRec& settings, NodePath& path)
{
    if (path.nodes.empty())
        return;
    // Works on a copy, as the flags for the ends depend on this path and mustn't get into the
    // caller's settings. A mirrored end counts as changed only if it already has an outer control.
    aSplineRec placed = settings;
    placed.End1Changed = settings.EndEffect1 == kMirrorEnd && path.nodes.front().HasIn();
    placed.End2Changed = settings.EndEffect2 == kMirrorEnd && path.nodes.back().HasOut();
    const TGPolygonRef points = path.Points(3);
    // SplineBezPts works on the polygon, from which TakeControls then reads the controls back into
    // the path, so the order matters.
    SplineBezPts(placed, points, path.closed);
    path.TakeControls(points);
}

long FindSplineHandles(TGPtr<TGDB> db, const TGPoint& point, const TGObject* spline)
{
    const NodePath path = PathOf(*spline);
    const std::vector<SplineHandle> handles = HandlesOf(path);
    TGRect reach;
    CalcHndlR(db, reach, point);
    // Where handles overlap, the first one wins: the outer handle of the start before the first
    // node, but the last node before the outer handle of the end.
    const auto hit = std::ranges::find_if(
        handles, [&](const SplineHandle& handle) { return reach.Contains(PlaceOf(handle, path)); });
    return hit == handles.end() ? kNoHandle : hit - handles.begin() + 1;
}

void SetTheSpline(const TGPoint& point, long handle, TGObject& spline)
{
    NodePath path = PathOf(spline);
    const std::vector<SplineHandle> handles = HandlesOf(path);
    // Handles are counted from 1. A path without nodes has no handles, so every number returns
    // here, before the first member is accessed.
    if (handle < 1 || handle > std::ssize(handles))
        return;
    const SplineHandle& moved = handles[handle - 1];
    if (moved.outer)
        path.MoveControl(moved.node, *moved.outer, point, true);
    else
        path.nodes[moved.node].MoveTo(point);

    // The settings come from the spline itself, not from the tool, so dragging a handle doesn't
    // apply the tool's current options.
    aSplineRec settings;
    GetOldSpline(spline, settings);
    RemakeSpline(settings, path);
    TGObject& curve = spline.GroupList()[0];
    curve.SetPolygonRef(path.Points(3));
    curve.SetChanged();
    spline.SetChanged();
}

TGMethodTable* InstallSplineMethods()
{
    // The table is created once, but the assignments and the registration below run with each
    // call.
    static TGMethodTable* const methods = CreateMethodTable();
    methods->FindHndl = FindSplineHandles;
    methods->PaintHndls = PaintSplineHandles;
    methods->CalcExtents = CalcSplineExtents;
    methods->ObjectAttr = ChangeSplineAttr;
    methods->Area = SplineArea;
    methods->Perimeter = SplinePerimeter;
    methods->StretchHandler = StretchSplineHandler;
    for (const TGUUID& kind :
         {XTNLObjectUUID::SkewSplineObjID, XTNLObjectUUID::StdSplineObjID, XTNLObjectUUID::SimpSplineObjID})
        AddXTNLObject(kind, TGExternal::currentExternal(), methods);
    return methods;
}
