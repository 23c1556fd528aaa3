/*
 * Finds what lies under the pointer and draws the path being edited, with its handles, the rubber
 * band and a preview of the next click. Hover ties this together: it picks a handle or a leg, sets
 * the cursor, and then either shows a whole preview or the plain path with a rubber band. Picking
 * and drawing use the same handle sizes and the same HasControl test, so what can be grabbed
 * matches what is drawn. The path and the rubber band have separate buffers.
 */
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Feedback/ToolHandles.h"
#include "TessagramPro/Operations/LegPicking.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Tools/Nodes/NodeEditor.h"
#include "Tessagramdb/DB/TGDB.h"

// Hit testing, and what the editor shows.

namespace {

/// The distance from the pen stroke, in pixels.
constexpr double kReach = 2;

/// With more nodes, drawing the faint fill takes ten times as long as the outline.
constexpr size_t kMostFilled = 1000;

/// The size of handles, calculated once for all nodes.
class HandleReach
{
public:
    explicit HandleReach(const TGPtr<TGDB>& db)
    {
        // Both rectangles are calculated around the zero point, so Hits can test the offset of the
        // pointer from a handle instead of building a rectangle for each node.
        CalcScaledHndl(db, mStandard, {});
        CalcScaledBigHndl(db, mBig, {});
    }
    bool Hits(const TGPoint& where, const TGPoint& handle, bool big) const
    {
        return (big ? mBig : mStandard).Contains(where - handle);
    }
    double Width() const { return mStandard.Width(); }

private:
    TGRect mStandard;
    TGRect mBig;
};

} // namespace

// The first match wins, in the order of the nodes. Within a node, the incoming control point is
// tested before the node itself and the outgoing one after it, which decides between handles that
// overlap. Selected nodes have the bigger reach.
PathHit NodeEditor::PickHandle(const TGPoint& where) const
{
    const HandleReach reach(mDB);
    for (size_t index = 0; index < mPath.nodes.size(); ++index) {
        const PathNode& node = mPath.nodes[index];
        if (reach.Hits(where, node.in, true) && HasControl(index, PathControl::in))
            return {PathHit::inControl, index};
        if (reach.Hits(where, node.pt, node.selected))
            return {PathHit::node, index};
        if (reach.Hits(where, node.out, true) && HasControl(index, PathControl::out))
            return {PathHit::outControl, index};
    }
    return {};
}

PathHit NodeEditor::Pick(const TGPoint& where, Gesture gesture) const
{
    const PathHit handle = PickHandle(where);
    const bool wouldClose = DrawsLikePolygon() && mPointer == ClosingPoint(); // even if a leg passes here
    // Handles take precedence over legs. With the option gesture legs are looked for in any case;
    // otherwise not where a click would close a polygon, nor where the rules don't let legs move.
    if (handle.part != PathHit::nothing || (gesture != Gesture::option && (wouldClose || !mRules.movesLegs)))
        return handle;
    const std::optional<size_t> leg = PickLeg(where);
    return leg ? PathHit{PathHit::leg, *leg} : PathHit();
}

double NodeEditor::ReachOfLegs() const
{
    // Dividing by the zoom turns pixels into drawing units: with a pen width of 4 and a zoom of 2,
    // the reach is (4 + 2) / 2 = 3.
    return (GetTestPenWidth(mDB, OurPath().Attributes()) + kReach) / mDB->Zoom();
}

std::optional<size_t> NodeEditor::PickLeg(const TGPoint& where) const
{
    const double reach = ReachOfLegs();
    for (size_t index = 0; index < mPath.LegCount(); ++index) {
        const TGBezier leg = mPath.Leg(index);
        TGRect box = leg.Extents();
        // The box rejects distant legs before the costlier test of the curve. Without the margin,
        // a horizontal leg would have a box of no height, and a pointer just beside it would miss.
        box.Outset(reach);
        if (box.Contains(where) && leg.HitTest(where, reach))
            return index;
    }
    return {};
}

// Cursor and rubber band

QCursor NodeEditor::CursorOfTug() const
{
    return Fernworks::penDrag();
}

QCursor NodeEditor::CursorWithOption(const PathHit&) const
{
    return Qt::ArrowCursor;
}

void NodeEditor::Hover()
{
    const Gesture gesture = GestureOfKeys();
    const PathHit hit = Pick(mLoop.LastUnsnappedPt(), gesture);
    if (gesture != Gesture::none)
        Platform::SetCursor(CursorFor(hit, gesture));
    // The path only grows where a click wouldn't grab something, and one of its ends must be the
    // only selected node.
    const bool grows = mPath.GrowingEnd() && hit.part == PathHit::nothing && gesture != Gesture::option &&
                       gesture != Gesture::none;
    if (grows && mRules.drawsLikePolygon)
        return ShowPreview();
    ShowPath();
    // This must also be called with false, because that is what clears a band left from an earlier
    // position.
    ShowRubberBand(grows);
}

QCursor NodeEditor::CursorFor(const PathHit& hit, Gesture gesture) const
{
    // Comes before the switch, so that shift and command also show the plus sign over empty space
    // while the path can grow.
    if (hit.part == PathHit::nothing && gesture != Gesture::option && mPath.GrowingEnd())
        return Fernworks::smallPlusCsr();
    switch (gesture) {
    case Gesture::shift:
        return hit.part == PathHit::node || hit.part == PathHit::leg ? Qt::ArrowCursor
                                                                     : Fernworks::whiteArrow();
    case Gesture::option:
        if (hit.part == PathHit::nothing)
            return Fernworks::whitePenDrag();
        return hit.part == PathHit::leg ? Fernworks::penAdd() : CursorWithOption(hit);
    default:
        if (hit.part == PathHit::nothing)
            return Fernworks::whitePenDrag();
        return hit.part == PathHit::leg && gesture == Gesture::command ? CursorOfTug() : Fernworks::penDrag();
    }
}

/// Draws the rubber band separately, so that moving the pointer doesn't repaint the path.
void NodeEditor::ShowRubberBand(bool visible)
{
    if (!visible)
        return mRubberBand.Clear();
    // The end is used without a check, so the band may only be visible if GrowingEnd has a value.
    // Hover makes sure of that.
    const size_t end = *mPath.GrowingEnd();
    const PathNode& node = mPath.nodes[end];
    NodePath band;
    band.nodes = {PathNode(node.pt), PathNode(mPointer)};
    // At the first node the path grows backwards, so its incoming control point shapes the new
    // leg. A single node counts as the last one and uses its outgoing control point.
    band.nodes[0].out = end == 0 && mPath.nodes.size() > 1 ? node.in : node.out;
    TGObject curve = NewObjectLike(OurPath(), TGObjectType::bez);
    curve.SetPolygonRef(band.Points(3));
    DrawObj(mDB, mRubberBand, curve, kStrokeFrameDraw);
}

// The path

void NodeEditor::ShowPath()
{
    // Nothing is redrawn while the view stays the same, so moving the pointer costs little.
    if (mShownView == mDB->ViewRect())
        return;
    mShownView = mDB->ViewRect();
    mBuffer.Show([this](TGStrokeworks* env) {
        DrawMainObject(env, mMainObject);
        DrawEditHandles(env);
    });
}

/// Shows the curve that a click would make.
void NodeEditor::ShowPreview()
{
    const NodePath path = mPath;
    // PathChanged now works on a copy, and the real object is put back below, once the preview has
    // been taken out of mMainObject.
    const TGObject object = std::exchange(mMainObject, mMainObject.CopyPreservingIdentity());
    mPath.Extend(mPointer);
    PathChanged();
    // Restored before drawing, so that the handles are those of the real nodes and the new point
    // gets none.
    mPath = path;
    const TGObject preview = std::exchange(mMainObject, object);
    mBuffer.Show([&](TGStrokeworks* env) {
        DrawMainObject(env, preview);
        DrawEditHandles(env);
    });
}

void NodeEditor::DrawMainObject(TGStrokeworks* env, const TGObject& object) const
{
    DrawObj(mDB, env, object, mPath.nodes.size() > kMostFilled ? kStrokeFrameDraw : kStrokeDraw);
}

/// Draws the visible handles, but only those of selected nodes during a drag. If several handles would cover
/// each other, draws only one.
void NodeEditor::DrawEditHandles(TGStrokeworks* env) const
{
    const HandleReach reach(mDB);
    TGRect view = mDB->ViewRect();
    view.Outset(reach.Width());
    const PathNode* last = nullptr;
    for (size_t index = 0; index < mPath.nodes.size(); ++index) {
        const PathNode& node = mPath.nodes[index];
        if (mIsDragging && !node.selected)
            continue;
        // Compares with the last node drawn, not the previous one. With handles 6 wide and nodes
        // at 0, 4 and 8, the one at 4 is skipped and the one at 8 is drawn. A change of selection
        // is never hidden.
        if (last && last->selected == node.selected && LineLength(last->pt, node.pt) < reach.Width())
            continue;
        last = &node;
        // Not limited to nodes in view, since a control point can be visible while its node is
        // outside.
        DrawControls(env, index);
        if (view.Contains(node.pt))
            (node.selected ? DrawScaledCornerHndl : DrawScaledHndl)(env, node.pt);
    }
}

void NodeEditor::DrawControls(TGStrokeworks* env, size_t index) const
{
    const PathNode& node = mPath.nodes[index];
    for (const PathControl control : {PathControl::in, PathControl::out}) {
        if (!HasControl(index, control))
            continue;
        const TGPoint& point = control == PathControl::in ? node.in : node.out;
        DrawScreenGuideLine(mDB, env, point, node.pt);
        DrawScaledBezCtlHndl(env, point);
    }
}
