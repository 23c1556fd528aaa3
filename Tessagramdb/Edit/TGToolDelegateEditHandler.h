#pragma once

#include "BMUtilities/TGUnitRecord.h"
#include "Tessagramdb/Commands/TGTool.h"
#include "Tessagramdb/Edit/EditHandler.h"

class TGDrawingToolDelegate;

/// The way from an edit handler to its tool: the tool itself, or its delegate. Neither is owned.
class TGToolLink
{
public:
    TGToolLink() = default;
    TGToolLink(TGTool* tool) : mTool(tool) {}
    TGToolLink(TGDrawingToolDelegate* delegate) : mDelegate(delegate) {}

    /// Null when the way leads nowhere.
    TGTool* Tool() const;

private:
    TGTool* mTool = nullptr;
    TGDrawingToolDelegate* mDelegate = nullptr;
};

/// The edit bar's model while a tool draws: shows the values of the object in the making, and bends the
/// tracked point to those that were typed.
///
/// For every point that it tracks or enters but the first, the tool sets its trackPt and calls Track, then
/// ApplyEditFilter. It calls AcquiredPointNotification for every point entered, and after all but the first
/// also Reset. On Return the bar calls Enter, then cycleToolLoop.
class TGToolDelegateEditHandler : public EditHandler
{
public:
    TGToolDelegateEditHandler(const QString& title, TGPtr<TGDB> db, TGToolLink link);

    /// Takes the tool's tracked point into the values.
    virtual void Track() {}
    /// The point nearest to this one that the locked values allow.
    virtual TGPoint ApplyEditFilter(const TGPoint& point) { return point; }
    /// The user locks the field with a key, and not by typing: it then stays so for all further points.
    virtual void KeepLock(unsigned long /*field*/, bool /*kept*/) {}
    /// At every key typed into the field.
    virtual void ControlTextDidChange(unsigned long /*field*/) {}
    virtual TGUnitRecord Units();
    /// This list's layer is shown, and lengths count at its scale, and no longer at that of the current one.
    void SetList(const TGObjectList& list) { mList = list; }

    /// Hides every label and field.
    void ClearFields();
    /// Shows the layer, and the measures that are not 0.
    void SetStandardFieldValues(double area, double perimeter);

    // The tool's members of the same names. Without a tool they do nothing, and answer as a tool that tracks
    // at (0, 0) and has no points.

    void cycleToolLoop();
    void enterNewMousePt();
    bool returnControlToTool();
    void completeEditing();
    void cancelEditing();
    TGPtr<TGDB> db() const;
    std::vector<TGPoint>& pts() const;
    std::vector<TGPoint>& rawPts() const;
    TGPoint trackPt() const;
    TGPoint pointAtIndex(size_t index) const;
    TGPoint rawPointAtIndex(size_t index) const;
    TGDrawingPhase phase() const;

private:
    TGTool* Tool() const;

    TGToolLink mLink;
    TGObjectList mList{nullptr};
};

/// A place for a breakpoint in the middle of tracking: logs while Option is held.
void BreakIfOption();
