#pragma once

#include "BMUtilities/TGUnitRecord.h"
#include "Tessagramdb/Commands/TGTool.h"
#include "Tessagramdb/Edit/EditHandler.h"

class TGDrawingToolDelegate;

/// The connection from an edit handler to its tool, directly or through the tool's delegate. Owns neither.
class TGToolLink
{
public:
    TGToolLink() = default;
    TGToolLink(TGTool* tool) : mTool(tool) {}
    TGToolLink(TGDrawingToolDelegate* delegate) : mDelegate(delegate) {}

    /// Returns null if there is no tool.
    TGTool* Tool() const;

private:
    TGTool* mTool = nullptr;
    TGDrawingToolDelegate* mDelegate = nullptr;
};

/// The model of the edit bar while a tool draws. It shows the values of the object being drawn, and moves the
/// tracked point so that it has the typed values.
///
/// For every point that it tracks or enters, except the first, the tool sets its trackPt and calls Track,
/// then ApplyEditFilter. It calls AcquiredPointNotification for every entered point, and then Reset for all
/// but the first. When Return is pressed, the bar calls Enter, then cycleToolLoop.
class TGToolDelegateEditHandler : public EditHandler
{
public:
    TGToolDelegateEditHandler(const QString& title, TGPtr<TGDB> db, TGToolLink link);

    /// Updates the values from the tool's tracked point.
    virtual void Track() {}
    /// Returns the nearest point that has the locked values.
    virtual TGPoint ApplyEditFilter(const TGPoint& point) { return point; }
    /// Whether a typed angle is used instead of the tool's constraint.
    virtual bool ReplacesConstraint() { return false; }
    /// Called when the user locks the field with a key, not by typing. It then stays locked for all further
    /// points.
    virtual void KeepLock(unsigned long /*field*/, bool /*kept*/) {}
    /// Called for every key typed in the field.
    virtual void ControlTextDidChange(unsigned long /*field*/) {}
    virtual TGUnitRecord Units();
    /// Shows the layer of this list, and measures lengths at its scale instead of that of the current layer.
    void SetList(const TGObjectList& list) { mList = list; }

    /// Hides all labels and fields.
    void ClearFields();
    /// Shows the layer, and those measures that are not 0.
    void SetStandardFieldValues(double area, double perimeter);

    // These call the tool's functions with the same names. Without a tool they do nothing, and return the
    // values of a tool that tracks at (0, 0) and has no points.

    void cycleToolLoop();
    void enterNewMousePt();
    bool returnControlToTool();
    void completeEditing();
    void cancelEditing();
    TGPtr<TGDB> db() const;
    std::vector<TGPoint>& pts() const;
    std::vector<TGPoint>& rawPts() const;
    TGPoint trackPt() const;
    bool shouldConstrainTrackingPoint() const;
    /// Whether the tool's constraint allows the point.
    bool allowsPoint(const TGPoint& point) const;
    TGPoint pointAtIndex(size_t index) const;
    TGPoint rawPointAtIndex(size_t index) const;
    TGDrawingPhase phase() const;

private:
    TGTool* Tool() const;

    TGToolLink mLink;
    TGObjectList mList{nullptr};
};

/// A place for a breakpoint during tracking: logs while Alt is held.
void BreakIfOption();
