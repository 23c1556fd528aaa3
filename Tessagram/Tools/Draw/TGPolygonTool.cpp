// Draws polygons corner by corner, and reshapes polygons and smooth polygons.

#include "Tessagram/Inspectors/TGEditViewController.h"
#include "Tessagram/Tools/BuiltInTools.h"
#include "Tessagram/Tools/Draw/FigureOptions.h"
#include "Tessagram/Tools/Draw/TGPolygon_.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Edit/CoordinateEditHandlers.h"
#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Snap/PerpTanSnap.h"
#include "Tessagramdb/Snap/TGSnapState.h"

#include <algorithm>

namespace {

constexpr long kCloseCursor = 651;
constexpr long kAddCursor = 652;
constexpr long kRemoveCursor = 653;
constexpr long kNodeCursor = 654;
constexpr long kSegmentCursor = 655;

class TGPolygonTool : public FigureTool<TGPolygon_>
{
public:
    static std::shared_ptr<TGDrawingToolBase> tool() { return std::make_shared<TGPolygonTool>(); }
    TGPolygonTool() : FigureTool(TGObjectType::poly, u"TGPolygonToolPolygonChangedNotification"_qs) {}

    void beginEditingSession() override
    {
        FigureTool::beginEditingSession();
        if (!inEditingSession())
            return;
        mHandler = std::make_shared<TGPolyEditHandler>(EditBarText(u"Edit - Polygon"_qs), db(), this);
        db()->SetEditHandler(mHandler);
        mHandler->SetToolHeld(true);
    }
    void beginEditingSessionWithObject(const TGObjectSpec& object) override
    {
        FigureTool::beginEditingSessionWithObject(object);
        if (mHandler && editingExistingObject()) {
            mHandler->SetList(object.List());
            sayHowToType();
        }
    }
    void reset() override
    {
        mHandler.reset();
        mPressedEnd = false;
        mEndSetFrom.reset();
        FigureTool::reset();
    }

    /// Called for typed values. They place a new node, or the nodes that are being dragged.
    void enterNewMousePt() override
    {
        track();
        if (finishDrag())
            return;
        if (figure().Closed())
            sayHowToType();
        else
            change([this](TGPolygon_& polygon) { polygon.Extend(trackPt()); });
    }

    /// A side whose length was confirmed is part of the polygon, and leads toward the pointer.
    void handleUserEnter() override
    {
        if (mHandler && mHandler->ConfirmedPoint() && !editingExistingObject())
            enterNewMousePt();
        FigureTool::handleUserEnter();
    }

    /// While reshaping, typed values apply to the next corner that is placed, whichever it is. Clicking a
    /// corner only selects it.
    bool mouseUp(const Event& event) override
    {
        const bool places = isDragging() || (!figure().Closed() && !gDraggedFrom);
        const bool isClick = isPressed() && IsClick();
        FigureTool::mouseUp(event);
        mEndSetFrom = trackPt() == anchor() ? std::optional(rawTrackPt()) : std::nullopt;
        if (std::exchange(mPressedEnd, false))
            releaseFromEnd(isClick);
        if (places && mHandler && editingExistingObject()) {
            mHandler->ReleaseTypedValues();
            sayHowToType();
            track();
        }
        return true;
    }

    /// The first corner can always be reached, at any angle.
    TGPoint constrainPoint(TGPoint point) override
    {
        return point == gEndOfPath ? point : FigureTool::constrainPoint(point);
    }

    void performCommand(qint64 command) override
    {
        FigureTool::performCommand(command);
        mPressedEnd = false; // the release must not close what the command has left open
        if (command == cmdClosePoly)
            completeEditing();
    }

    std::unique_ptr<QWidget> toolSettingsViewController() override
    {
        const auto closeOrOpen = [this] { performCommand(figure().Closed() ? cmdOpenPoly : cmdClosePoly); };
        using Options = FigureOptions<TGPolygon_>;
        auto options =
            std::make_unique<Options>(u"TGPolygonToolOptionsController"_qs, shared_from_this(),
                                      Options::CloseButton{"Close Polygon", "Open Polygon", closeOrOpen});
        options->check({"autoCloseButton", "Auto close"}, PREFERRED(AutoClosePolygon))
            .Tip("While drawing, a click on a corner closes the polygon");
        return options;
    }

private:
    std::optional<TGPolygon_> figureOf(const TGObject& object) const override
    {
        if (!object.WhatObjInSet(TGObjectType::poly, TGObjectType::smooth) || object.PolygonRef().size() < 2)
            return std::nullopt;
        return TGPolygon_(object.PolygonRef());
    }

    static void sayHowToType()
    {
        SayInStrip(u"Drag a corner. To place it exactly, press Tab and type the values first"_qs);
    }

    bool nodesClose() const
    {
        return TGUserDefaults::AutoClosePolygon() && !editingExistingObject() && !figure().Closed();
    }

    void press(const FigureHit& hit, Event::Modifiers modifiers) override
    {
        if (nodesClose() && isAtEnd(hit)) {
            mPressedEnd = true;
            return dragNewNode();
        }
        if (hit.part == FigureHit::nothing)
            pressPaper();
        else if (hit.part == FigureHit::segment)
            pressSegment(hit.index, modifiers.testFlag(Event::Ctrl));
        else if (nodesClose())
            closeAt(figure().Nodes()[hit.index].Pt());
        else
            pressNode(hit.index, modifiers);
    }

    /// Whether a drag from here leads from the last corner to the next one.
    bool isAtEnd(const FigureHit& hit) const
    {
        const std::optional<TGPoint> end = anchor();
        if (!end || hit.part == FigureHit::nothing)
            return false;
        return hit.part == FigureHit::node ? hit.index == figure().SelectedEndNode()
                                           : isNear(*end) || (mEndSetFrom && isNear(*mEndSetFrom));
    }

    /// A click on the last corner closes the polygon, and so does a drag from there to the first one.
    void releaseFromEnd(bool isClick)
    {
        auto& corners = figure().Nodes();
        if (isClick) {
            CountTakenUp();
            closeAt(*anchor());
        } else if (corners.size() > 3 && corners.back().Pt() == corners.front().Pt()) {
            corners.pop_back();
            closeAt(corners.front().Pt());
        }
    }

    /// The next object can begin exactly at the corner, instead of where the user clicked.
    void closeAt(const TGPoint& corner)
    {
        if (figure().Nodes().size() > 2)
            performCommand(cmdClosePoly);
        else
            completeEditing(); // closed, a single side would lie there twice
        db()->SetLastClick(corner);
    }

    /// Also finds the first corner if the pointer has only been attracted to it, even beside its side.
    FigureHit findHandle(const TGPoint& point) const override
    {
        const FigureHit hit = FigureTool::findHandle(point);
        return hit.part == FigureHit::nothing && gEndOfPath && trackPt() == gEndOfPath
                   ? FigureHit{FigureHit::node, 0}
                   : hit;
    }

    /// Dragging moves the new node. If it is the very first one, dragging draws the first side instead.
    void pressPaper()
    {
        const std::optional<TGPoint> neighbour = anchor();
        beginUndoableOperation();
        const size_t node = figure().Extend(trackPt());
        if (neighbour) {
            const auto place = [node](TGPolygon_& polygon, const TGPoint& to) {
                polygon.Nodes()[node].SetPt(to);
            };
            return beginDrag({*neighbour, place, false});
        }
        gPerpTanSnap.InitSnaps(db(), rawTrackPt(), true, true);
        dragNewNode();
    }

    void dragNewNode() override
    {
        const std::optional<TGPoint> neighbour = anchor();
        beginDrag({neighbour.value_or(trackPt()), [neighbour](TGPolygon_& polygon, const TGPoint& to) {
                       if (to != neighbour)
                           polygon.Extend(to);
                   }});
    }

    void pressSegment(size_t segment, bool addsNode)
    {
        const TGPoint from = dbWantedPt();
        if (addsNode) {
            if (tearsRegion([=](TGPolygon_& polygon) { polygon.AddNodeAtPoint(segment, from); }))
                return;
            beginUndoableOperation();
            figure().DeselectAll();
            return dragAddedNode(figure().AddNodeAtPoint(segment, from), false);
        }
        figure().DeselectAll();
        for (const size_t end : {segment, figure().NodeAfter(segment)})
            figure().Nodes()[end].SetSelected(true);
        beginDrag(
            {from, [from](TGPolygon_& polygon, const TGPoint& to) { polygon.OffsetSelected(to - from); }});
    }

    long cursorFor(const FigureHit& hit, Event::Modifiers modifiers) const override
    {
        if (hit.part == FigureHit::node)
            return nodesClose() ? kCloseCursor : modifiers & Event::Alt ? kRemoveCursor : kNodeCursor;
        return hit.part == FigureHit::segment && !(modifiers & Event::Ctrl) ? kSegmentCursor : kAddCursor;
    }

    void track() override
    {
        if (mHandler) {
            setRawTrackPt(dbPt()); // used by the handler
            const TGPoint from = anchor().value_or(dbWantedPt());
            const std::optional<size_t> corner = draggedCorner();
            if (!editingExistingObject())
                mHandler->AcquireAnchorPoint(from);
            else
                mHandler->TakeAnchor(corner && mHandler->FixesLengthOrAngle() ? cornerBefore(*corner) : from);
        }
        FigureTool::track();
        if (!mHandler)
            return;
        mHandler->TakeShape(shownObject());
        if (editingExistingObject())
            tellOfCorner();
        mHandler->Flush();
    }

    /// The fields show the values that typing there would change.
    void tellOfCorner()
    {
        if (const std::optional<size_t> corner = reshapedCorner()) {
            const TGPoint place = figure().Nodes()[*corner].Pt();
            mHandler->TakeCorner(place, isDragging() ? trackPt() : place, cornerBefore(*corner));
        } else if (figure().Closed() && !isPressed()) {
            mHandler->TakeCorner(trackPt(), trackPt(), trackPt()); // any corner may be dragged next
        }
    }

    /// The corner that is being dragged, or would be. No value if a click would add a corner to an open
    /// polygon.
    std::optional<size_t> reshapedCorner() const
    {
        if (isPressed())
            return draggedCorner();
        if (trackingPart().part == FigureHit::node)
            return trackingPart().index;
        const std::vector<size_t> selected = figure().SelectedNodes();
        return figure().Closed() && selected.size() == 1 ? std::optional(selected.front()) : std::nullopt;
    }

    std::optional<size_t> draggedCorner() const
    {
        const auto& nodes = figure().Nodes();
        const auto isDragged = [](const TGPolygonNode& node) { return node.Pt() == gDraggedFrom; };
        const auto dragged = std::ranges::find_if(nodes, isDragged);
        return dragged == nodes.end() ? std::nullopt : std::optional(size_t(dragged - nodes.begin()));
    }

    /// The first corner of an open polygon has none before it, so this returns the next. The cut to a
    /// region's hole is not a side.
    TGPoint cornerBefore(size_t corner) const
    {
        const auto& nodes = figure().Nodes();
        if (const auto outlines = OutlinesWithoutCuts(TGPolygonRef(figure()));
            figure().Closed() && outlines.size() > 1)
            for (const TGPolygonRef& outline : outlines) {
                const std::vector<TGPoint>& corners = outline.Points();
                const auto found = std::find(corners.begin() + 1, corners.end(), nodes[corner].Pt());
                if (found != corners.end())
                    return *(found - 1);
            }
        if (corner > 0)
            return nodes[corner - 1].Pt();
        return figure().Closed() ? nodes.back().Pt() : nodes[figure().NodeAfter(0)].Pt();
    }

    /// Also while typing, since the pointer may still be at the last node.
    bool showsRubberBand() const override
    {
        return FigureTool::showsRubberBand() || EditWindowActive() || isAboutToClose();
    }
    bool isAboutToClose() const
    {
        return nodesClose() && !isPressed() && trackingPart().part == FigureHit::node &&
               trackingPart().index == 0;
    }

    void figureChanged() override
    {
        if (db())
            updateTemporarySnapPoints();
        FigureTool::figureChanged();
    }

    /// Snaps don't find the polygon's nodes, since it isn't in the drawing yet.
    void updateTemporarySnapPoints()
    {
        db()->TemporarySnapPoints().clear();
        for (const TGPolygonNode& node : figure().Nodes())
            db()->TemporarySnapPoints().push_back(node.Pt());
        gEndOfPath.reset();
        if (nodesClose() && figure().Nodes().size() > 2)
            gEndOfPath = figure().Nodes().front().Pt();
    }

    std::shared_ptr<TGPolyEditHandler> mHandler; ///< only set during a session
    bool mPressedEnd = false;                    ///< until it is clear whether this is a click or a drag
    /// The pointer's position when it set the last corner, which the grid may have moved away from it.
    std::optional<TGPoint> mEndSetFrom;
};

const BuiltInTool kPolygon(polygonToolID, kAllAttributes, TGPolygonTool::tool);

} // namespace
