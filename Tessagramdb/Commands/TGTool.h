#pragma once

#include "Platform/Input/Event.h"
#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Commands/TGToolID.h"

#include <vector>

class TGConstructionItem;
class TGDB;
class TGObject;
class TGStrokeworks;

/// Why a tool creates objects.
enum class TGDrawingPhase : int {
    beforeEditing = 0, ///< the pointer is moving, and no point has been entered yet
    tracking = 1,
    insertion = 2,
    cancellation = 3, ///< the created objects are discarded
};

/// The interface of a tool for palette items, edit handlers and plug-ins. The application implements it in
/// TGDrawingToolBase. Each tool is owned by its palette item and is used for all drawings.
///
/// An entry is one use of a tool, from its first click to its completion or cancellation.
class TGTool
{
public:
    virtual ~TGTool() = default;

    virtual TGToolID toolID() const = 0;
    virtual void setToolID(const TGToolID& id) = 0;
    /// The drawing from which the tool last received an event.
    virtual TGPtr<TGDB> db() const = 0;

    virtual bool allowsPicking() = 0;
    virtual bool requiresSelection() = 0;

    // The points of the entry

    /// The snapped, constrained and filtered points, and the raw positions of the pointer. Both return the
    /// tool's own vectors.
    virtual std::vector<TGPoint>& pts() = 0;
    virtual std::vector<TGPoint>& rawPts() = 0;
    /// The position of the pointer, in the same two forms.
    virtual TGPoint trackPt() const = 0;
    virtual TGPoint rawTrackPt() const = 0;
    /// For points that have not been entered yet, returns the position of the pointer.
    TGPoint pointAtIndex(size_t index) { return index < pts().size() ? pts()[index] : trackPt(); }
    TGPoint rawPointAtIndex(size_t index) { return index < rawPts().size() ? rawPts()[index] : rawTrackPt(); }
    /// The last click in the drawing before this entry began.
    virtual TGPoint savedLastClick() const = 0;
    virtual bool tracking() const = 0;
    /// Whether the pointer's position is constrained, for example to certain angles.
    virtual bool shouldConstrainTrackingPoint() { return false; }
    virtual TGPoint constrainPointIfRequested(TGPoint point) { return point; }
    virtual TGDrawingPhase phase() const = 0;
    virtual const std::vector<Platform::Event>& rawEvents() const = 0;
    virtual TGPoint dbSnappedPtFromEvent(const Platform::Event& event) = 0;

    // Controlling the entry

    virtual bool inEditingSession() const = 0;
    /// Adds the current pointer position as the next point.
    virtual void enterNewMousePt() = 0;
    /// Updates the tracking, for example after a typed value, and ends the entry if it is complete.
    virtual void cycleToolLoop() = 0;
    virtual void completeEditing() = 0;
    virtual void cancelEditing() = 0;
    /// Returns the keyboard focus to the canvas.
    virtual bool returnControlToTool() = 0;

    // What the tool shows over the drawing until clearConstructionItems()

    virtual void addConstructionItem(const TGConstructionItem& item) = 0;
    /// Draws the object in red. The raw variant keeps its attributes.
    virtual void addConstructionObject(const TGObject& object) = 0;
    virtual void addConstructionObjectRaw(const TGObject& object) = 0;
    virtual void clearConstructionItems() = 0;
    /// Repaints the feedback in this part of the drawing.
    virtual void setNeedsDisplayInRect(const TGRect& rect) = 0;
    virtual TGRect constructionItemBounds() const = 0;
    virtual TGRect drawConstructionItems(TGStrokeworks* env) const = 0;
};
