/*
 * Selects what lies inside an outline that the user draws corner by corner, or inside a closed
 * shape that is clicked. PressWithMarquee reads the modifier keys and either handles the click on
 * a shape itself or calls back to start a PolygonSelectByPoly. That class inherits the drawing of
 * the outline and adds only what happens to the finished polygon.
 */
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Tools/Polygons/PolygonSelectDraw.h"
#include "TessagramPro/Tools/Strokes/SelectInside.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

class PolygonSelectByPoly : public PolygonSelectDraw
{
public:
    PolygonSelectByPoly(TGPtr<TGDB> db, SelectBy how) : PolygonSelectDraw(db), mHow(how) {}

private:
    void PlaceOurObj() override
    {
        // An outline with too few points leaves the selection and mWorking as they were.
        if (mPolygon.PolygonRef().LastIndex() < 3)
            return;
        SelectCaught(mDB, ObjectsInside(mDB, mPolygon), mHow);
        mWorking = false;
    }

    // Fixed at the press, so changing the keys while drawing the outline has no effect on how it
    // selects.
    const SelectBy mHow;
};

const ProceduralTool kPolygonMarqueeTool({
    .id = fwPolygonMarqueeToolID,
    .name = "Polygon Marquee",
    .tip = "Alt-click a closed shape to select everything inside it, or click the corners of an outline and "
           "finish on the first corner. To add or remove objects, hold Shift at the first corner.",
    .row = ToolRow::selection,
    .place = 6,
    .image = ":/TessagramPro/Tools/PolygonMarquee.svg",
    .type = TGToolType::worksOnSelection,
    .properties = kToolKeepsShiftClicks,
    .press =
        [](TGPtr<TGDB> db, TGPoint) {
            // The callback receives the click that PressWithMarquee reads from the drawing, not
            // the point passed to the press.
            return PressWithMarquee(db, [db](TGPoint click, SelectBy how) {
                return PolygonSelectByPoly(db, how).ToolDraw(click);
            });
        },
    .cursor = SetMarqueeCursor,
    .keepsDoubleClicks = true,
    .help = {.purpose = "Selects the objects completely inside an outline.",
             .steps = {"Alt-click a closed shape in the drawing.",
                       "Or click the corners of an outline, and finish on the first corner."},
             .keys = {"Press with Shift held to add or remove objects."}},
});

} // namespace
