// Follows the pointer while the button is held, and makes a polygon or a smooth polygon.

#include "Platform/Input/NextEvent.h"
#include "Tessagram/Tools/TGSimpleObjectToolDelegate.h"
#include "Tessagram/Window/TGDrawingCanvas.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Geometry/FitCurves.h"

namespace {

class TGFreehandToolDelegate : public TGSimpleObjectToolDelegate
{
public:
    TGFreehandToolDelegate() : TGSimpleObjectToolDelegate({.points = 1}) {}

    void toolBeginEditing() override
    {
        tool()->canvas()->snapView().setCrosshairVisible(false);
        mStroke.clear();
        // Exists only from here until toolEndEditing, so the setting does not outlast the stroke.
        mEveryMovement.emplace();
    }
    void toolEndEditing() override { mEveryMovement.reset(); }

private:
    TGObject createObject() override
    {
        const TGPoint pen = tool()->dbPt();
        // Each call may extend the stroke, even while tracking. Points within one pixel of the
        // last are dropped: at a zoom of 4, that is 0.25 units.
        if (mStroke.empty() || LineLength(mStroke.back(), pen) > 1 / db()->Zoom())
            mStroke.push_back(pen);
        TGObject stroke(tool()->toolID() == optSmoothToolID ? TGObjectType::smooth : TGObjectType::poly);
        // Only remove points that are exactly on the line between their neighbors.
        const bool isFinal = tool()->phase() == TGDrawingPhase::insertion;
        // mStroke itself stays complete, and only the final object receives the reduced points.
        stroke.SetPolygonRef(TGPolygonRef(isFinal ? DouglasPeucker(mStroke, 0) : mStroke));
        // A single point makes no line, so a press without movement yields an empty object.
        return mStroke.size() < 2 ? TGObject() : stroke;
    }

    std::vector<TGPoint> mStroke;
    std::optional<Platform::EveryMovement> mEveryMovement;
};

using TGFreehandTool = TGToolWith<TGFreehandToolDelegate>;

const BuiltInTool kFreehand(freehandToolID, kAllAttributes, TGFreehandTool::tool);
const BuiltInTool kSmoothFreehand(optSmoothToolID, kAllAttributes, TGFreehandTool::tool);

} // namespace
