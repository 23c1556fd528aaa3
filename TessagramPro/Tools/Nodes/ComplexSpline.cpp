/*
 * Lets the node editor work on splines, with three points to each node. A new spline starts as a
 * polygon object that is converted with the settings, while an existing one must be a spline with
 * group members. When the nodes change, the base class calls RemakeCurve, which works the curve
 * out again from the settings.
 */
#include "TessagramPro/Tools/Nodes/ComplexSpline.h"

#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Operations/SplineObjects.h"
#include "TessagramPro/Tools/Nodes/SplineKind.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Operations/StoreObjects.h"

ComplexSpline::ComplexSpline(TGPtr<TGDB> db, const aSplineRec& settings)
    : NodeEditor(db, {.pointsOfNode = 3,
                      .fewestClosed = 2,
                      .movesLegs = false,
                      .slidesEnds = false,
                      .drawsLikePolygon = true}),
      mSettings(settings)
{
}

bool ComplexSpline::ToolDraw(TGPoint click)
{
    TGObject spline;
    ConvertPolyToSpline(mSettings, NewToolObject(TGObjectType::poly), spline);
    return spline.NotEmptyObject() && DrawNewPath(spline, click);
}

bool ComplexSpline::TakeObject(TGObject& object)
{
    // Without members, OurPath would return the group itself instead of a path inside it.
    if (!IsSplineID(&object) || object.GroupList().empty())
        return false;
    GetOldSpline(object, mSettings);
    return true;
}

void ComplexSpline::RemakeCurve()
{
    RemakeSpline(mSettings, mPath);
}

bool ComplexSpline::HasControl(size_t index, PathControl control) const
{
    if (mPath.closed)
        return false;
    const PathNode& node = mPath.nodes[index];
    return control == PathControl::in ? index == 0 && node.HasIn()
                                      : index + 1 == mPath.nodes.size() && node.HasOut();
}

void ComplexSpline::DragControl(size_t index, PathControl control)
{
    mPath.SelectOnly(index);
    const PathNode& node = mPath.nodes[index];
    Drag(control == PathControl::in ? node.in : node.out, [&](const DragPoint& at) {
        TGPoint to = at.to;
        // A typed point stays exact even with Shift held. The node is looked up again because Drag
        // replaces mPath before each step.
        if (at.shift && !at.typed)
            mDB->Restrict(mPath.nodes[index].pt, to);
        mPath.MoveControl(index, control, to, true);
    });
}
