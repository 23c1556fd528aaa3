/*
 * Handles the press, hover and cursor that the point tools have in common. PressWithPointsTool
 * picks by modifier key between selecting objects and drawing an area with a rectangle or polygon
 * lasso, then passes a finished area to the tool's own transformation. The caller's selectedOnly
 * flag steers all three functions, and HoverWithPointsTool flips it in place.
 */
#include "TessagramPro/Tools/TransformPoints/PointsTools.h"

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Operations/FernSelection.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/MouseShaker.h"
#include "TessagramPro/Runtime/TGTX9ToolAdapter.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolModeRec.h"
#include "TessagramPro/Tools/Polygons/PolygonSelectDraw.h"
#include "TessagramPro/Tools/Rectangles/RectDraw.h"
#include "TessagramPro/Tools/TransformPoints/StretchRec.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"

namespace {

using Area = std::optional<TGObject>;

/// A marquee that shows the points inside it.
class RectOfPoints : public RectSelectDraw
{
public:
    RectOfPoints(TGPtr<TGDB> db, bool selectedOnly) : RectSelectDraw(db), mSelectedOnly(selectedOnly) {}

    Area area;

private:
    void DrawOurObject() override
    {
        // A temporary record is gathered for each redraw, so the marks fit the current rectangle
        // and nothing is kept from earlier ones.
        aStretchRec points(mDB, ourObject, mSelectedOnly);
        points.HasPointsToStretch();
        mBuffer.Show([&](TGStrokeworks* env) {
            DrawObj(mDB, env, ourObject, kGuidelineDraw);
            points.DrawPtList(env);
        });
    }
    // Set only on placing, so a cancelled drag leaves the area empty and PressWithPointsTool stops
    // there.
    void PlaceOurObject(bool) override { area = ourObject; }

    const bool mSelectedOnly;
};

class PolygonOfPoints : public PolygonSelectDraw
{
public:
    using PolygonSelectDraw::PolygonSelectDraw;

    Area area;

private:
    void PlaceOurObj() override
    {
        // A polygon with too few points leaves the area empty, just like a cancelled one.
        if (mPolygon.PolygonRef().LastIndex() > 2)
            area = mPolygon;
    }
};

/// Returns the area after the lasso is destroyed, so that snapping is restored before the area is used.
template <typename Lasso, typename... Settings>
Area DrawArea(TGPtr<TGDB> db, Settings... settings)
{
    const TGPoint click = db->UnsnappedPt();
    Lasso lasso(db, settings...);
    lasso.ToolDraw(click);
    return lasso.area;
}

long NumSelected(TGPtr<TGDB> db)
{
    // The cursor code passes the active drawing here, and a null one counts as no selection.
    return db ? long(db->GetSelectionInfo()->Count()) : 0;
}

} // namespace

bool PressWithPointsTool(TGPtr<TGDB> db, bool selectedOnly, const AreaTransform& transform)
{
    const ModKeys keys = KeysOfPress();
    long count = long(db->CalcSelectNum());
    if (keys == kShiftOnly)
        return SelectMoreObjects(db, db->UnsnappedPt(), count);
    if (keys != kNoModKeys && keys != kCommandOnly && keys != kOptionOnly)
        return false;
    if (selectedOnly && count == 0)
        return SelectAnObject(db, db->UnsnappedPt(), count);
    const Area area =
        keys == kOptionOnly ? DrawArea<PolygonOfPoints>(db) : DrawArea<RectOfPoints>(db, selectedOnly);
    // The signs are opposite: `transform` returns true if nothing was placed, while this function
    // returns true if something was. An empty area gives false without calling it.
    return area && !transform(*area);
}

void HoverWithPointsTool(TGPtr<TGDB> db, bool active, bool& selectedOnly)
{
    const ModKeys keys = GetModKeys();
    // ShookMouse comes last, so it isn't consulted while the tool is inactive or other keys are
    // held.
    if (!active || (keys != kNoModKeys && keys != kCommandOnly) || !ShookMouse(db, db->UnsnappedPt()))
        return;
    selectedOnly = !selectedOnly;
    if (TGTX9ToolAdapter* const adapter = TGTX9ToolAdapter::CurrentTX9Tool())
        adapter->HoverAgain();
}

void SetPointsToolCursor(bool selectedOnly, const ToolModeRec* mode)
{
    switch (GetModKeys()) {
    case kNoModKeys:
    case kOptionOnly:
    case kCommandOnly:
        return SetAMovePtsCursor(selectedOnly, NumSelected(ActiveDrawingWindow()));
    case kShiftOnly:
        return Platform::SetCursor(Qt::ArrowCursor);
    case kShiftCommand:
        // Tools without a mode, such as those for rotating and scaling, pass null and get the
        // arrow.
        return mode ? mode->ConsiderFallOutID() : SetFallOutCursor(Qt::ArrowCursor);
    case kShiftOption:
        return SetFallOutCursor(Qt::ArrowCursor);
    default:
        return;
    }
}
