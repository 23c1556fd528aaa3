/*
 * Draws and edits Bezier paths by filling in the hooks of NodeEditor. BecomePath first turns an
 * outline into a path, so that the editor finds nodes with control points. The hooks then decide
 * what a press or drag on a node, a control point or a leg does, and leave the geometry to mPath.
 * For a new node, PlaceNewNode has AimControl hold the control point to a direction that GuideAt
 * finds once per node.
 */
#include "TessagramPro/Tools/Nodes/ComplexPen.h"

#include "BMUtilities/SystemExtensions.h"
#include "TessagramPro/Geometry/BezierPoints.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Geometry/NormalsAndTangents.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Operations/BezierShapes.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Tools/Offsets/LinkedOffsets.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Operations/StoreObjects.h"

using T = TGObjectType;

bool CanPenEdit(const TGObject& object)
{
    const TGObject& shape = BaseOf(object);
    return IsSplineID(&shape) || IsShape(shape) || shape.ObjectType() == T::line;
}

bool BecomePath(TGObject& object)
{
    if (!CanPenEdit(object))
        return false;
    // Built beside the object, so that a failed conversion leaves the object as it was.
    TGObject path;
    if (IsSplineID(&object) && !object.GroupList().empty())
        path = object.GroupList()[0].Copy();
    else if (object.WhatObjInSet(T::rect, T::rtRect))
        PolyToBezier(ObjectToPoly(object, kOutlineTolerance), path);
    else if (!CurveToBezier(object, path, aRoundSegments::few))
        return false;
    object.SetAttributeRef(path.AttributeRef());
    TakeShape(object, T::bez, path.PolygonRef());
    return true;
}

// A node is three points: itself and a control point on either side. Two nodes are enough to close
// a path, since curved legs can enclose an area.
ComplexPen::ComplexPen(const PenSettingsRec& penSettings, TGPtr<TGDB> db)
    : NodeEditor(db, {.pointsOfNode = 3, .fewestNodes = 1, .fewestClosed = 2}), settings(penSettings)
{
}

bool ComplexPen::ToolDraw(TGPoint click)
{
    return DrawNewPath(NewToolObject(T::bez), click);
}

bool ComplexPen::TakeObject(TGObject& object)
{
    return BecomePath(object);
}

// New nodes

void ComplexPen::PlaceNewNode(PathNode& node, const Growth& growth, const DragPoint& at)
{
    if (growth.withShift)
        return NodeEditor::PlaceNewNode(node, growth, at);
    // A typed position moves the node itself as long as the offered one lies on the node;
    // otherwise it sets the control point.
    if (at.typed && SimilarOnScreen(mDB, at.offered, node.pt))
        return node.MoveTo(at.to);
    TGPoint control = at.to;
    if (!at.typed)
        AimControl(node.pt, at.shift, control);
    // A plain click, or a control point that falls on its node, leaves a corner.
    if ((!at.typed && IsClick()) || SimilarOnScreen(mDB, control, node.pt))
        return;
    (growth.atStart ? node.in : node.out) = control;
    // The other control point goes opposite, which makes the node smooth: for a node at (10, 10)
    // and a control at (14, 12), it lands at (6, 8).
    MirrorPt(control, node.pt, growth.atStart ? node.out : node.in);
}

ComplexPen::Guide ComplexPen::GuideAt(const TGPoint& node) const
{
    TGObject object;
    if (PickaPerpObject(mDB, node, object)) {
        // Swapping the components and negating one turns the tangent by 90 degrees: (3, 4) becomes
        // (-4, 3).
        const TGPoint along = TangentNear(node, object).Delta();
        return {node, {-along.v, along.h}};
    }
    if (PickaTangentObject(mDB, node, object))
        return {node, TangentNear(node, object).Delta()};
    return {node, {}};
}

void ComplexPen::AimControl(const TGPoint& node, bool shift, TGPoint& control)
{
    // Kept until another node is aimed from, so objects aren't picked again with each move of the
    // pointer. A result without a direction is kept as well.
    if (!mGuide || mGuide->node != node)
        mGuide = GuideAt(node);
    if (mGuide->direction != TGPoint())
        control = PerpendicularPt(node, node + mGuide->direction, control);
    else if (shift)
        mDB->Restrict(node, control);
}

// Control points

bool ComplexPen::HasControl(size_t index, PathControl control) const
{
    const PathNode& node = mPath.nodes[index];
    return (settings.ShowAllHdls || node.selected) &&
           (control == PathControl::in ? node.HasIn() : node.HasOut());
}

void ComplexPen::DragControl(size_t index, PathControl control)
{
    // Selecting the node also keeps its control points available, as HasControl asks for that
    // unless all are shown.
    mPath.SelectOnly(index);
    // A copy, so that the rules of the drag rest on the node as it was at the press, while mPath
    // changes.
    const PathNode node = mPath.nodes[index];
    const TGPoint start = control == PathControl::in ? node.in : node.out;
    const bool canUnlink = !mPath.IsEnd(index);
    Drag(
        start,
        [&](const DragPoint& at) {
            TGPoint to = at.to;
            // Shift holds the control point to the line it was on, or to the restricted angles,
            // depending on the setting. The cast to void gives both branches the same type.
            if (at.shift && !at.typed)
                settings.SnapToExist ? void(to = PerpendicularPt(node.pt, start, to))
                                     : mDB->Restrict(node.pt, to);
            // The toggle reverses the link: a smooth node moves one control alone, and a corner
            // moves both.
            mPath.MoveControl(index, control, to, node.IsSmooth() != at.toggle);
        },
        canUnlink);
}

void ComplexPen::PressControl(const PathHit& hit)
{
    PlayPickSound();
    mPath.RetractControl(hit.index, hit.Control());
}

bool ComplexPen::ConvertsNode(size_t index) const
{
    return settings.ShowAllHdls || mPath.nodes[index].selected;
}

void ComplexPen::PressNode(size_t index)
{
    if (!ConvertsNode(index))
        return DragOneHandle(index);
    PlayPickSound();
    mPath.ConvertNode(index);
}

QCursor ComplexPen::CursorWithOption(const PathHit& handle) const
{
    if (handle.IsControl())
        return Fernworks::deleteCsr();
    // Asks the same question as PressNode, so that the cursor shows what a press will do.
    return ConvertsNode(handle.index) ? Fernworks::yinYang() : Fernworks::penDrag();
}

// Legs

void ComplexPen::MoveLeg(size_t leg, const TGPoint& where)
{
    // Works until the end of the scope, so it needs a name: a temporary would be gone before the
    // move.
    const SnapSetter noSnaps(false, false);
    NodeEditor::MoveLeg(leg, where);
}

void ComplexPen::TugOnLeg(size_t leg, const TGPoint& where)
{
    const SnapSetter noSnaps(false, false);
    SelectLeg(leg);
    // Keeps the leg from jumping to the pointer. With the middle at (12, 3) and a press at (10,
    // 0), the grip is (2, 3), so a pointer at (15, 5) pulls the middle to (17, 8).
    const TGPoint grip = mPath.Leg(leg).MidPt() - where;
    // Settled before the drag, so that reshaping the leg can't switch between pulling and
    // floating.
    const bool canPull = mPath.CanPullLeg(leg);
    Drag(where, [&](const DragPoint& at) {
        if (canPull && !at.shift)
            mPath.PullLeg(leg, at.to + grip);
        else
            mPath.FloatLeg(leg, at.to - where);
    });
}

QCursor ComplexPen::CursorOfTug() const
{
    return Fernworks::smear();
}

void ComplexPen::AddVertex(size_t leg, const TGPoint& where)
{
    const TGBezier curve = mPath.Leg(leg);
    double t = curve.FindTValue(where, ReachOfLegs(), 0, 1);
    ConstrainT(mDB, where, curve.TPt(0), curve.TPt(1), t);
    // Dividing at an end would create a leg without length. Tested after ConstrainT, which may
    // still change t.
    if (t <= 0 || t >= 1)
        return BMU::TGSysBeep();
    PlayPickSound();
    // The center is that of the parameter, which needn't be half of the curve's length.
    mPath.DivideLeg(leg, FWTestCenterSnap() ? 0.5 : t);
}
