/*
 * Defines the Center Mark tool: a press picks an object that can be marked, a drag adjusts the
 * mark, and the release stores it. ToolDraw runs that sequence, with FollowPointer as its loop
 * while the button is down. The preview and the press share PickObjectWithCenter and JobOfClick,
 * so the preview shows the lines that a click at that point would give. MakeCenterLine is the
 * other action of the tool, and the table at the end connects them all to the tool system.
 */
#include "BMUtilities/SystemExtensions.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Icons/ToolIcon.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Tools/Circles/RoundTools.h"
#include "TessagramPro/Tools/Marks/CenterMarkJob.h"
#include "Tessagramdb/Dimensions/MakeDimensions.h"
#include "Tessagramdb/Operations/StoreObjects.h"

using T = TGObjectType;

namespace {

class CenterMarkDraw : public BaseTool
{
public:
    using BaseTool::BaseTool;

    bool ToolDraw(TGPoint click) override;

private:
    void FollowPointer(TGPoint click, CenterMarkJob& job, const TGObject& object);
};

/// Ignores objects without a center, and picks what is behind them.
bool PickObjectWithCenter(const TGPtr<TGDB>& db, PickInfoRec& pick, TGPoint where)
{
    // Builds a job for the candidate and asks for its marks, so the rule for what has a center
    // stays in CenterMarkJob alone.
    return pick.PickAllObjDeep(
        where, [&db](const TGObject& object) { return !CenterMarkJob(db, object).Marks().empty(); });
}

/// Returns what a click at this point marks. On a round rectangle, that can be a corner.
CenterMarkJob JobOfClick(const TGPtr<TGDB>& db, const TGObject& object, TGPoint click)
{
    CenterMarkJob job(db, object);
    // A circle is left out, because SetPointer would turn its mark toward the click.
    if (object.ObjectType() == T::rrect)
        job.SetPointer(click);
    return job;
}

bool CenterMarkDraw::ToolDraw(TGPoint click)
{
    click = UnsnappedClick(mDB, click);
    PickInfoRec pick(mDB);
    if (!PickObjectWithCenter(mDB, pick, click)) {
        SayWhyNoCircle(mDB, click,
                       {T::rect, T::rtRect, T::rrect, T::rtArc, T::arc, T::oval, T::rOval, T::poly});
        // This second pick has no filter. It tells an object that can't be marked, which gets a
        // beep, from a spot without an object.
        if (pick.PickAllObjDeep(click))
            BMU::TGSysBeep();
        else
            MissedPick(mDB, click);
        return false;
    }
    CenterMarkJob job = JobOfClick(mDB, pick.TheObjS(), click);
    FollowPointer(click, job, pick.TheObjS());
    // Leaves before PlaceDrawnObjects, so an escaped drag adds no lines.
    if (mLoop.Escaped())
        return false;
    mWorking = !PlaceDrawnObjects(mDB, job.Marks(), false);
    return !mWorking;
}

/// Updates the mark while the button is held. A quick click on a circle leaves its mark upright.
void CenterMarkDraw::FollowPointer(TGPoint click, CenterMarkJob& job, const TGObject& object)
{
    const TGPoint centre = object.UnRtRect().MidPt();
    TGPoint pointer = click;
    bool shift = false;
    // The state to return to while the movement still counts as a click. For a round rectangle, it
    // includes the corner that the press chose; for a circle, it has no turn.
    const CenterMarkJob ofAClick = job;
    do {
        mLoop.Scroll();
        mBuffer.Show([&](TGStrokeworks* env) {
            DrawObj(mDB, env, object, kHiliteFillDraw);
            for (const TGObject& line : job.Marks())
                FrameItem(env, line);
        });
        Platform::SetCursor(Fernworks::smallPlusCsr());
        mLoop.NewTGMouseS(shift, pointer);
        // In a do loop, continue goes on to the MouseDown test. The job therefore keeps its last
        // state after an escape.
        if (mLoop.Escaped())
            continue;
        if (IsClick()) {
            job = ofAClick;
            continue;
        }
        // Restricts the pointer around the middle of the object, the same point from which
        // SetPointer measures the angle of a circle. This has to come before SetPointer, which
        // would otherwise get the free position.
        if (shift)
            mDB->Restrict(centre, pointer);
        job.SetPointer(pointer);
    } while (mLoop.MouseDown());
}

bool MakeCenterLine(TGPtr<TGDB> db, TGPoint where)
{
    return DoConvertObject(db, where, [db](const TGObject& source) {
        // Anything but a line gives an empty object. From a line, just the two end points are
        // taken over; the rest comes from NewToolObject and SetCtrLine.
        if (source.ObjectType() != T::line)
            return TGObject();
        TGObject line = NewToolObject(T::line);
        SetCtrLine(db, source.Line().p1, source.Line().p2, line);
        return line;
    });
}

void Preview(TGPtr<TGDB> db, TGStrokeworks* env)
{
    PickInfoRec pick(db);
    const TGPoint pointer = db->UnsnappedPt();
    if (!PickObjectWithCenter(db, pick, pointer))
        return;
    DrawObj(db, env, pick.TheObjS(), kHiliteFillDraw);
    for (const TGObject& line : JobOfClick(db, pick.TheObjS(), pointer).Marks())
        DrawObj(db, env, line, kStrongDraw);
}

void SetCtrMarkToolCursor()
{
    if (ShiftKeyIsDown())
        SetDrawOrConvertCursor();
    else
        Platform::SetCursor(Fernworks::targetCsr());
}

const ProceduralTool kTool({
    .id = fwCenterMarkToolID,
    .name = "Center Mark",
    .tip = "Click a shape to mark its center, or a line to mark its middle; on a slot, click a round end. "
           "Drag on a circle to rotate the mark, or to a corner of a round rectangle to mark the center of "
           "that corner. Alt+Shift-click converts a line to a center line.",
    .row = ToolRow::lines,
    .place = 6,
    .icon = DrawCenterMarkToolIcon,
    .properties = kToolKeepsShiftClicks,
    .look =
        [](TGPickboardItem& item) {
            // Without a center line style, the item keeps the look it has.
            if (gCenterLineToolNum)
                item.SetAttributes(gCenterLineToolNum->Attributes());
        },
    .capabilities = kControlsOfAPen,
    .needs = ToolNeeds::object,
    .press = DrawOrConvert<CenterMarkDraw, MakeCenterLine>,
    .style = &gCenterLineToolNum,
    .givesStyleBack = true,
    .preview = Preview,
    .cursor = SetCtrMarkToolCursor,
    .help =
        {.purpose = "Marks the centers of holes, plates and rounded corners, and the middle of a line.",
         .steps = {"Click the object.",
                   "Drag on a circle to rotate the mark. Drag on a round rectangle to the corner to mark."},
         .keys = {"Shift constrains the angle of the mark on a circle.",
                  "Alt+Shift-click a line to convert it to a center line."}},
});

} // namespace
