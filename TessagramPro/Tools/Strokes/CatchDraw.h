#pragma once

#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Runtime/ScopeSavers.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Tools/Strokes/CaughtObjects.h"

class FWDialog;

/// What a tool does with one object, or with many at once.
struct CatchRules
{
    /// The object that a click at the point is meant for.
    std::function<bool(TGPoint, TGObjectSpec&)> pick;
    /// True when it has done something.
    std::function<bool(const TGObjectSpec&)> click;
    /// What a stroke or a frame can catch.
    TGObjectTestFunction which = AllVisUnlockedNonRefObjs;
    TGLayerFilter layers = UnlockedRequestedLayers;
    /// One frame beside the stroke or the frame itself; without it they are highlighted. The point is the
    /// pointer.
    std::function<void(TGStrokeworks*, const CaughtObjects&, TGPoint)> show;
    /// True when it has done something. It gets an empty list too.
    std::function<bool(const CaughtObjects&)> act;
    bool byLine = false;             ///< a line through the objects instead of a rectangle round them
    bool lineTakesGuides = false;    ///< a line also catches the guide lines that it crosses
    bool optionDrawsPolygon = false; ///< then a press with Option that pauses draws a polygon round them
    /// What the strip says when stroke or frame was begun by a click, and the next one will act.
    QString nextClick = {};
    /// In place of stroke and frame: a gesture of the tool's own that begins at the point.
    std::function<bool(TGPoint)> pause;
    QCursor (*cursor)() = nullptr; ///< without one a line has that of strokes, a frame that of marquees
};

/// One press of a tool that works on an object that is clicked, and on many when the press is made on empty
/// paper and pauses. One that just misses an object only sounds.
class CatchDraw : public BaseTool
{
public:
    CatchDraw(TGPtr<TGDB> db, CatchRules rules) : BaseTool(db), mRules(std::move(rules)) {}

    /// The click is not snapped.
    bool ToolDraw(TGPoint click) override;

private:
    bool CatchMany(TGPoint click);

    const CatchRules mRules;
    const SnapSetter mNoSnaps{false, false};
};

/// The row of such a tool's options that chooses between a rectangle and a line.
void AddCatchRow(FWDialog& dialog, bool& byLine);
