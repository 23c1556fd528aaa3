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

/// What a tool builds objects for.
enum class TGDrawingPhase : int {
    beforeEditing = 0, ///< the pointer moves, and no point has been entered
    tracking = 1,
    insertion = 2,
    cancellation = 3, ///< what is built is dropped
};

/// A tool as palette items, edit handlers and plug-ins know it. Tools lie in the application, where
/// TGDrawingToolBase implements this; each is owned by its palette item and serves all drawings in turn.
///
/// An entry is one use of a tool, from its first click to its completion or cancellation.
class TGTool
{
public:
    virtual ~TGTool() = default;

    virtual TGToolID toolID() const = 0;
    virtual void setToolID(const TGToolID& id) = 0;
    /// The drawing that the tool last got an event from.
    virtual TGPtr<TGDB> db() const = 0;

    virtual bool allowsPicking() = 0;
    virtual bool requiresSelection() = 0;

    // The points of the entry

    /// Snapped, constrained and filtered; the raw ones are where the pointer was. The tool's own vectors.
    virtual std::vector<TGPoint>& pts() = 0;
    virtual std::vector<TGPoint>& rawPts() = 0;
    /// The pointer, in the same two ways.
    virtual TGPoint trackPt() const = 0;
    virtual TGPoint rawTrackPt() const = 0;
    /// The pointer stands for every point that is not entered yet.
    TGPoint pointAtIndex(size_t index) { return index < pts().size() ? pts()[index] : trackPt(); }
    TGPoint rawPointAtIndex(size_t index) { return index < rawPts().size() ? rawPts()[index] : rawTrackPt(); }
    /// The drawing's last click before this entry began.
    virtual TGPoint savedLastClick() const = 0;
    virtual bool tracking() const = 0;
    virtual TGDrawingPhase phase() const = 0;
    virtual const std::vector<Platform::Event>& rawEvents() const = 0;
    virtual TGPoint dbSnappedPtFromEvent(const Platform::Event& event) = 0;

    // Driving the entry

    virtual bool inEditingSession() const = 0;
    /// Takes the pointer's place as the next point.
    virtual void enterNewMousePt() = 0;
    /// Tracks once more, as after a typed value, and ends the entry if it is done.
    virtual void cycleToolLoop() = 0;
    virtual void completeEditing() = 0;
    virtual void cancelEditing() = 0;
    /// Gives the keyboard back to the canvas.
    virtual bool returnControlToTool() = 0;

    // What the tool shows over the drawing, until it clears it

    virtual void addConstructionItem(const TGConstructionItem& item) = 0;
    /// In red; the raw one as it is.
    virtual void addConstructionObject(const TGObject& object) = 0;
    virtual void addConstructionObjectRaw(const TGObject& object) = 0;
    virtual void clearConstructionItems() = 0;
    /// The feedback in this part of the drawing is drawn anew.
    virtual void setNeedsDisplayInRect(const TGRect& rect) = 0;
    virtual TGRect constructionItemBounds() const = 0;
    virtual TGRect drawConstructionItems(TGStrokeworks* env) const = 0;
};
