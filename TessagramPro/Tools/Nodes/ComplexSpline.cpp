#include "TessagramPro/Tools/Nodes/ComplexSpline.h"

#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Geometry/SplineCurve.h"
#include "TessagramPro/Operations/SplineObjects.h"
#include "Tessagramdb/DB/TGDB.h"

ComplexSpline::ComplexSpline(TGPtr<TGDB> db)
    : NodeEditor(db, {.pointsOfNode = 3, .fewestClosed = 2, .movesLegs = false, .slidesEnds = false})
{
}

bool ComplexSpline::TakeObject(TGObject& object)
{
    if (!IsSplineID(&object) || object.GroupList().empty())
        return false;
    GetOldSpline(object, mSettings);
    return true;
}

void ComplexSpline::RemakeCurve()
{
    if (mPath.nodes.empty())
        return;
    aSplineRec settings = mSettings;
    // Outer handles stay where the user has put them; an end without one gets its own.
    settings.End1Changed = settings.EndEffect1 == kMirrorEnd && mPath.nodes.front().HasIn();
    settings.End2Changed = settings.EndEffect2 == kMirrorEnd && mPath.nodes.back().HasOut();
    const TGPolygonRef points = mPath.Points(3);
    SplineBezPts(settings, points, mPath.closed);
    mPath.TakeControls(points);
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
        if (at.shift && !at.typed)
            mDB->Restrict(mPath.nodes[index].pt, to);
        mPath.MoveControl(index, control, to, true);
    });
}
