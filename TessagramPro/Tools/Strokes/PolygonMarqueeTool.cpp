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
        if (mPolygon.PolygonRef().LastIndex() < 3)
            return;
        SelectCaught(mDB, ObjectsInside(mDB, mPolygon), mHow);
        mWorking = false;
    }

    const SelectBy mHow;
};

const ProceduralTool kPolygonMarqueeTool({
    .id = fwPolygonMarqueeToolID,
    .name = "Polygon Marquee",
    .tip = "Alt-click a closed shape to select all that lies in it, or draw an outline round what you want. "
           "Shift selects and deselects.",
    .row = ToolRow::selection,
    .place = 6,
    .image = ":/TessagramPro/Tools/PolygonMarquee.svg",
    .type = TGToolType::worksOnSelection,
    .properties = kToolKeepsShiftClicks,
    .press =
        [](TGPtr<TGDB> db, TGPoint) {
            return PressWithMarquee(db, [db](TGPoint click, SelectBy how) {
                return PolygonSelectByPoly(db, how).ToolDraw(click);
            });
        },
    .cursor = SetMarqueeCursor,
    .keepsDoubleClicks = true,
    .help = {.purpose = "Selects what lies wholly in an outline.",
             .steps = {"Hold Alt and click a closed shape that is in the drawing.",
                       "Or draw an outline from corner to corner, and end it on its first one."},
             .keys = {"Hold Shift from the beginning to select or deselect what it encloses."}},
});

} // namespace
