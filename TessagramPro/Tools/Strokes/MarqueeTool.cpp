#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Tools/Rectangles/RtRectDraw.h"
#include "TessagramPro/Tools/Strokes/SelectInside.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

class MarqueeSelect : public RtRectSelectDraw
{
public:
    MarqueeSelect(TGPtr<TGDB> db, SelectBy how) : RtRectSelectDraw(db), mHow(how) {}

private:
    CaughtObjects Enclosed() const
    {
        return NothingRectObject(mDB, ourObject) ? CaughtObjects() : ObjectsInside(mDB, ourObject);
    }
    void DrawOurObject() override
    {
        mBuffer.Show([this](TGStrokeworks* env) {
            DrawObj(mDB, env, ourObject, kGuidelineDraw);
            ShowNextSelection(mDB, env, Enclosed(), mHow);
        });
    }
    void PlaceOurObject(bool) override
    {
        SelectCaught(mDB, Enclosed(), mHow);
        mWorking = false;
    }
    /// The Shift that chooses how to select must not hold the frame.
    void GetNewLineMouse2() override
    {
        mHow == SelectBy::toggling ? mLoop.NewTGMouse(secondPt) : RtRectSelectDraw::GetNewLineMouse2();
    }

    const SelectBy mHow;
};

const ProceduralTool kMarqueeTool({
    .id = fwMarqueeToolID,
    .name = "Marquee",
    .tip = "Click [one end of a side of a slanted frame], [the other end], then [the opposite side]. Shift "
           "selects and deselects, Alt-click selects what lies in a closed shape.",
    .row = ToolRow::selection,
    .place = 5,
    .image = ":/TessagramPro/Tools/Marquee.svg",
    .type = TGToolType::worksOnSelection,
    .properties = kToolKeepsShiftClicks,
    .press =
        [](TGPtr<TGDB> db, TGPoint) {
            return PressWithMarquee(
                db, [db](TGPoint click, SelectBy how) { return MarqueeSelect(db, how).ToolDraw(click); });
        },
    .cursor = SetMarqueeCursor,
    .help = {.purpose = "Selects what lies wholly in a frame that may stand aslant.",
             .steps = {"Drag along one side of the frame.",
                       "Click on the opposite side. What will be selected is highlighted."},
             .keys = {"Hold Shift from the beginning to select or deselect what the frame encloses.",
                      "Alt-click a closed shape to select all that lies in it."}},
});

} // namespace
