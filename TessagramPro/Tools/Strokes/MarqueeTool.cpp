/*
 * Selects the objects inside a frame that can be at any angle. PressWithMarquee handles the press
 * and passes the click and the way of selecting to a new MarqueeSelect. That class previews the
 * next selection while the frame is drawn and applies it when the frame is placed, both times with
 * the list from Enclosed.
 */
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
        // A frame without a real area catches nothing, so ObjectsInside is never asked about such
        // a shape.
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
        // An empty list is passed on too, and the gesture ends either way; what happens to the old
        // selection then depends on mHow.
        SelectCaught(mDB, Enclosed(), mHow);
        mWorking = false;
    }
    /// Shift chooses how to select here, so it must not constrain the frame.
    void GetNewLineMouse2() override
    {
        // For toggling, the point is read without going through the base class. Other ways of
        // selecting keep its usual handling.
        mHow == SelectBy::toggling ? mLoop.NewTGMouse(secondPt) : RtRectSelectDraw::GetNewLineMouse2();
    }

    // Fixed when the press begins, so the preview and the final selection can't differ if a key
    // changes meanwhile.
    const SelectBy mHow;
};

const ProceduralTool kMarqueeTool({
    .id = fwMarqueeToolID,
    .name = "Marquee",
    .tip = "[Click where one side of a frame starts, with Shift held to add or remove objects, or Alt-click "
           "a closed shape to select everything inside it]. [Click where that side ends]. [Click on the "
           "opposite side].",
    .row = ToolRow::selection,
    .place = 5,
    .image = ":/TessagramPro/Tools/Marquee.svg",
    .type = TGToolType::worksOnSelection,
    .properties = kToolKeepsShiftClicks,
    .press =
        [](TGPtr<TGDB> db, TGPoint) {
            // The point passed to the press isn't used; the frame starts at the click that
            // PressWithMarquee hands over.
            return PressWithMarquee(
                db, [db](TGPoint click, SelectBy how) { return MarqueeSelect(db, how).ToolDraw(click); });
        },
    .cursor = SetMarqueeCursor,
    .help = {.purpose = "Selects the objects completely inside a frame, which can be at any angle.",
             .steps = {"Drag along one side of the frame.",
                       "Click on the opposite side. The objects to select are highlighted."},
             .keys = {"Press with Shift held to add or remove objects.",
                      "Alt-click a closed shape to select everything inside it."}},
});

} // namespace
