// Draws and reshapes Bezier paths. Dragging places a node and pulls out its control points.

#include "BMUtilities/SystemExtensions.h"
#include "Strokeworks/ScopeGuards.h"
#include "Tessagram/Tools/BuiltInTools.h"
#include "Tessagram/Tools/Draw/FigureOptions.h"
#include "Tessagram/Tools/Draw/TGBezier_.h"
#include "Tessagramdb/Commands/ToolRemark.h"

namespace {

using NodeType = TGBezierNodeType;

constexpr long kCurveCursor = 662;
constexpr long kHandleCursor = 663;
constexpr long kRemoveCursor = 664;
constexpr long kAddCursor = 665;

// Maps each command that converts nodes to its type. performKeyCommand searches this table before
// it looks at other commands, so a new node type needs a row here to be reachable by a command.
constexpr std::pair<TGCommandType, NodeType> kNodeTypeCommands[] = {
    {TGCommandType::bezierNodesStrait, NodeType::straight},
    {TGCommandType::bezierNodesMirrored, NodeType::mirrored},
    {TGCommandType::bezierNodesDisconnected, NodeType::disconnected},
    {TGCommandType::bezierNodesAsymmetric, NodeType::asymmetric},
};

// Overwrites the node's whole mask, so a node that was selected itself is now selected only by
// this control point. The masks of other nodes stay as they are, which is why pressControl
// deselects everything first.
void SelectControl(TGBezierNode& node, TGBezierControl control)
{
    node.SetSelectedMask(control == TGBezierControl::first ? TGBezierNode::kFirstControl
                                                           : TGBezierNode::kSecondControl);
}

class TGBezierTool : public FigureTool<TGBezier_>
{
public:
    static std::shared_ptr<TGDrawingToolBase> tool() { return std::make_shared<TGBezierTool>(); }
    TGBezierTool() : FigureTool(TGObjectType::bez, u"TGBezierToolBezierChangedNotification"_qs) {}

    void drawRectHandleLayer(const TGRect& rect, TGStrokeworks* env) override
    {
        FigureTool::drawRectHandleLayer(rect, env);
        // trackingPart().index counts segments only if the part is a segment, so this test must
        // come before drawPickedSegment uses it. During a press the dot is left out, since it
        // announces what a press would do.
        if (trackingPart().part == FigureHit::segment && !isPressed())
            drawPickedSegment(env);
    }

    /// A click without dragging adds no node. This tells the user why, since the tool would seem not to work.
    bool mouseUp(const Event& event) override
    {
        // Read before FigureTool::mouseUp, because the remark depends on the state during the
        // press. With three nodes before and after the release, the press added nothing and the
        // remark appears; with four it does not. A closed path, or a press on an existing part,
        // gets no remark.
        const bool adds = isPressed() && !figure().Closed() && trackingPart().part == FigureHit::nothing;
        const bool hasRemoved = event.PointerModifiers().testFlag(Event::Alt);
        const size_t before = figure().Nodes().size();
        FigureTool::mouseUp(event);
        if (adds && !hasRemoved && figure().Nodes().size() == before)
            SayUntilNextPress(
                u"A click does not add a node: press and drag in the direction of the curve"_qs);
        return true;
    }

    std::unique_ptr<QWidget> toolSettingsViewController() override
    {
        using Options = FigureOptions<TGBezier_>;
        auto options = std::make_unique<Options>(
            u"TGBezierToolOptionsController"_qs, shared_from_this(),
            Options::CloseButton{"Close Path", "Open Path", [this] { setClosed(!figure().Closed()); }});
        // The labels are in the order of NodeType's values, from 0 for Straight to 3 for
        // Asymmetric, and nothing else here ties a label to its type. If the selected nodes differ
        // in type, the getter returns no value.
        options
            ->segments(
                {"nodeTypeControl", "Nodes:"}, {"Straight", "Mirrored", "Disconnected", "Asymmetric"},
                [this] { return figure().TypeOfSelectedNodes(); },
                [this](NodeType type) { convertNodes(type); })
            .EnabledWhen([this] { return !figure().SelectedNodes().empty(); });
        return options;
    }

private:
    std::optional<TGBezier_> figureOf(const TGObject& object) const override
    {
        if (object.ObjectType() != TGObjectType::bez)
            return std::nullopt;
        const TGPolygonRef points = object.PolygonRef();
        // Zero has to be tested separately, because 0 % 3 is 0 too, and back() below needs at
        // least one node. Any other count that is not a multiple of three cannot be split into a
        // control point, a node and a control point.
        if (points.size() == 0 || points.size() % 3 != 0)
            return std::nullopt;
        TGBezier_ path(points);
        path.Nodes().back().SetSelected(true);
        return path;
    }

    /// Control points can be hit even if they are hidden.
    FigureHit findHandle(const TGPoint& point) const override
    {
        // Nodes take precedence over control points. At a corner both control points lie on the
        // node, so if they were tested first, the node itself could not be grabbed.
        if (const FigureHit node = FigureTool::findHandle(point); node.part == FigureHit::node)
            return node;
        // The first match wins, so where control points of several nodes overlap, the node with
        // the lower index is hit, and its first control point before its second.
        for (size_t index = 0; index < figure().Nodes().size(); ++index) {
            if (reaches(point, figure().Nodes()[index].C1()))
                return {FigureHit::firstControl, index};
            if (reaches(point, figure().Nodes()[index].C2()))
                return {FigureHit::secondControl, index};
        }
        return {};
    }

    void press(const FigureHit& hit, Event::Modifiers modifiers) override
    {
        switch (hit.part) {
        case FigureHit::nothing:
            return dragNewNode();
        case FigureHit::node:
            return pressNode(hit.index, modifiers);
        case FigureHit::firstControl:
            return pressControl(hit.index, TGBezierControl::first);
        case FigureHit::secondControl:
            return pressControl(hit.index, TGBezierControl::second);
        case FigureHit::segment:
            return pressCurve(hit.index, modifiers);
        }
    }

    /// The node stays where the button was pressed, and the pointer drags the control point of the next
    /// segment.
    void dragNewNode() override
    {
        // The place is copied when the button goes down, while the second argument brings the
        // position of the pointer. The callback works on the path it is given and must not keep
        // references to nodes, since Extend may move them in memory.
        beginDrag({trackPt(), [place = trackPt()](TGBezier_& path, const TGPoint& to) {
                       const size_t index = path.Extend(place);
                       // Index 0 has two meanings. In a path that was empty, it is the new and
                       // only node, whose second control point shapes the curve to come. If there
                       // are more nodes, Extend has led the path back to its start, so the drag
                       // shapes the closing curve, which ends at the first control point of that
                       // node.
                       const bool leadsBack = index == 0 && path.Nodes().size() > 1;
                       const TGBezierControl control =
                           leadsBack ? TGBezierControl::first : TGBezierControl::second;
                       SelectControl(path.Nodes()[index], control);
                       path.Nodes()[index].AdjustContolPt(control, to);
                   }});
    }

    void pressControl(size_t index, TGBezierControl control)
    {
        figure().DeselectAll();
        SelectControl(figure().Nodes()[index], control);
        // The callback captures the index and not the node, because it has to change the path that
        // is passed to it. AdjustContolPt also moves the opposite control point if the type of the
        // node demands it.
        beginDrag({figure().Nodes()[index].Pt(), [index, control](TGBezier_& path, const TGPoint& to) {
                       path.Nodes()[index].AdjustContolPt(control, to);
                   }});
    }

    void pressCurve(size_t segment, Event::Modifiers modifiers)
    {
        figure().DeselectAll();
        if (modifiers & Event::Ctrl)
            return BMU::TGSysBeep(); // a curve can only be moved by its nodes and control points
        // drawPickedSegment divides the curve at the same dbWantedPt(), so the node appears where
        // the dot was. Change both together.
        const TGPoint place = dbWantedPt();
        // If tearsRegion returns true, the press ends here and the figure of the tool is not
        // changed by this method. The lambda copies the segment and the place, so it does not
        // depend on these locals.
        if (tearsRegion([=](TGBezier_& path) { path.AddNodeAtPoint(segment, place); }))
            return;
        // Has to precede AddNodeAtPoint, which already changes the figure, so that the new node
        // belongs to the operation that can be undone.
        beginUndoableOperation();
        dragAddedNode(figure().AddNodeAtPoint(segment, place), true);
    }

    bool performKeyCommand(TGCommandType type) override
    {
        // If no row matches, find returns the end of the table, which must not be dereferenced.
        const auto* const conversion =
            std::ranges::find(kNodeTypeCommands, type, [](const auto& row) { return row.first; });
        if (conversion != std::end(kNodeTypeCommands))
            convertNodes(conversion->second);
        else if (type == TGCommandType::bezierOpen || type == TGCommandType::bezierClose)
            setClosed(type == TGCommandType::bezierClose);
        else
            return FigureTool::performKeyCommand(type);
        return true;
    }

    void convertNodes(NodeType type)
    {
        // The same function serves both ways: tearsRegion is asked first, and only if it declines
        // is the conversion applied by change. Calling both would convert twice.
        const auto convert = [type](TGBezier_& path) { path.ConvertSelectedNodes(type); };
        if (!tearsRegion(convert))
            change(convert);
    }
    void setClosed(bool closed)
    {
        const auto set = [closed](TGBezier_& path) { path.Closed() = closed; };
        // Closing goes straight to change, because the test for closed skips tearsRegion. Only
        // opening a path asks tearsRegion first.
        if (closed || !tearsRegion(set))
            change(set);
    }

    long cursorFor(const FigureHit& hit, Event::Modifiers modifiers) const override
    {
        if (hit.part == FigureHit::nothing)
            return kAddCursor;
        // With Ctrl, pressCurve adds no node, so the cursor for adding is not shown either.
        if (hit.part == FigureHit::segment)
            return modifiers & Event::Ctrl ? kCurveCursor : kAddCursor;
        // Alt matters only over a node. Over a control point the handle cursor stays, whatever
        // keys are held.
        return hit.part == FigureHit::node && modifiers & Event::Alt ? kRemoveCursor : kHandleCursor;
    }

    /// Shows a dot where a press would add a node.
    void drawPickedSegment(TGStrokeworks* env) const
    {
        constexpr double kDotRadius = 3;
        const TGBezier curve = figure().Segment(trackingPart().index);
        TGBezier before, after;
        // Divide is called only for the point it returns, the nearest one on the curve. The two
        // halves are required as output, but not used.
        const TGPoint nearest = curve.Divide(before, after, dbWantedPt());
        TGPoint start, c1, c2, end;
        curve.Get(start, c1, c2, end);

        // Keeps the colors and line width set below from reaching whatever is drawn later, so it
        // must come before them and live until the end of the method.
        const StGraphicsState state(env);
        env->SetStrokeColor(Platform::Colors::Blue);
        env->SetFillColor(Platform::Colors::Blue);
        // Dividing by the zoom keeps sizes constant on the screen. At a zoom of 2, the line is 0.5
        // wide and the dot's size is 1.5 instead of 3 in units of the drawing.
        env->SetLineWidth(1 / zoom());
        env->BeginPath();
        env->MoveToPoint(start);
        env->AddCurveToPoint(c1, c2, end);
        env->StrokePath();
        env->FillOval(TGRect(nearest, kDotRadius / zoom(), kDotRadius / zoom()));
    }
};

const BuiltInTool kBezier(bezierToolID, kAllAttributes, TGBezierTool::tool);

} // namespace
