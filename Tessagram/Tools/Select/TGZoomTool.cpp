// Zooms to a dragged rectangle. A click switches between actual size and the whole drawing.

#include "BMUtilities/Cursors.h"
#include "Tessagram/Documents/TGDrawingDocument.h"
#include "Tessagram/Tools/ActiveTool.h"
#include "Tessagram/Tools/BuiltInTools.h"
#include "Tessagram/Tools/TGDrawingTool.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"

#include <cmath>

namespace {

constexpr double kShortestDrag = 4; // logical pixels
constexpr double kSecondsUntilPutDown = 0.5;

class TGZoomToolDelegate : public TGBuiltInToolDelegate
{
public:
    /// Called at the first release, which ends both clicks and drags.
    bool isDone() override { return true; }
    bool shouldConstrainTrackingPoint() override { return false; }

    void cursorUpdate() override
    {
        constexpr long kZoomCross = 700;
        if (inLiveZoom() && db()->Zoom() < 1)
            return TGDrawingToolDelegate::cursorUpdate();
        db()->SetIDCursor(inLiveZoom() ? kZoomCross : kPointingHandCursor);
    }

    // Zooming is a side effect of the insertion phase. The returned list is empty in each phase,
    // so the tool has nothing to store, and a cancelled entry leaves the view alone.
    TGObjectList createObjects(TGDrawingPhase phase) override
    {
        // Not snapped, since a small marquee could be reduced to nothing.
        const TGPoint from = tool()->rawPointAtIndex(0);
        // A click enters just one point, so this second one then comes from the pointer's
        // position.
        const TGPoint to = tool()->rawPointAtIndex(1);
        if (phase == TGDrawingPhase::tracking)
            showMarquee(TGRect(from, to));
        else if (phase == TGDrawingPhase::insertion)
            zoom(from, to);
        return {};
    }

private:
    // True while another tool is the current one and this tool only steps in for it. zoom() then
    // leaves the palette as it is.
    bool inLiveZoom() const { return DrawingToolOf(CurrentTool()).get() != tool(); }

    void zoom(const TGPoint& from, const TGPoint& to)
    {
        TGDrawingDocument* const document = TGDrawingDocument::Find(db());
        if (!document)
            return;
        // The length on screen decides: 3 units at zoom 2 make 6, which is a drag, but at zoom 1
        // they count as a click. A click at zoom 1.05 shows the whole drawing, since it is within
        // 0.1 of actual size.
        if (std::hypot(to.h - from.h, to.v - from.v) * db()->Zoom() > kShortestDrag)
            document->zoomToFitRect(TGRect(from, to));
        else if (std::abs(db()->Zoom() - 1) > 0.1)
            document->zoomToActualSize();
        else
            document->zoomToFitDrawing();
        if (!inLiveZoom())
            ResetPaletteWithDelay(kSecondsUntilPutDown);
    }
};

using TGZoomTool = TGToolWith<TGZoomToolDelegate>;

const BuiltInTool kZoom(zoomToolID, kNoAttributes, TGZoomTool::tool);

} // namespace
