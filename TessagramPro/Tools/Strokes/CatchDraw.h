#pragma once

#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Runtime/ScopeSavers.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Tools/Strokes/CaughtObjects.h"

class FWDialog;

/// What a tool does with a clicked object, and with many objects at once.
struct CatchRules
{
    /// Finds the object for a click at the point.
    std::function<bool(TGPoint, TGObjectSpec&)> pick;
    /// Handles the clicked object. Returns true if it did something.
    std::function<bool(const TGObjectSpec&)> click;
    /// The objects that a line or a frame can catch.
    TGObjectTestFunction which = AllVisUnlockedNonRefObjs;
    TGLayerFilter layers = UnlockedRequestedLayers;
    /// Draws the feedback for the caught objects, in addition to the line or frame. Without it, they are
    /// highlighted. The point is the pointer.
    std::function<void(TGStrokeworks*, const CaughtObjects&, TGPoint)> show;
    /// Handles the caught objects, even if there are none. Returns true if it did something.
    std::function<bool(const CaughtObjects&)> act;
    bool byLine = false;             ///< a line across objects instead of a frame around them
    bool lineTakesGuides = false;    ///< the line also catches guide lines that it crosses
    bool optionDrawsPolygon = false; ///< a long press with Alt draws a polygon around objects
    /// What Tool Settings says if a click started the line or frame, so that the next click finishes it.
    QString nextClick = {};
    /// Replaces line and frame: a gesture of the tool itself, which starts at the point.
    std::function<bool(TGPoint)> pause;
    QCursor (*cursor)() = nullptr; ///< if null, lines and frames have their usual cursors
};

/// Handles a press of a tool that works on the clicked object, or on many objects after a long press on empty
/// paper. A press that just misses an object only plays a sound.
class CatchDraw : public BaseTool
{
public:
    CatchDraw(TGPtr<TGDB> db, CatchRules rules) : BaseTool(db), mRules(std::move(rules)) {}

    /// `click` is not snapped.
    bool ToolDraw(TGPoint click) override;

private:
    bool CatchMany(TGPoint click);

    const CatchRules mRules;
    const SnapSetter mNoSnaps{false, false};
};

/// Adds the row that chooses between a frame and a line to the options of such a tool.
void AddCatchRow(FWDialog& dialog, bool& byLine);
