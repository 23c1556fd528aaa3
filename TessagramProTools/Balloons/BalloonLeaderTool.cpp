// Changes the leader of an existing balloon.

#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramProTools/Balloons/BalloonKind.h"
#include "TessagramProTools/Balloons/StretchBall.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

// Picks the unlocked object under the click and hands it to ReshapeBall, whose result becomes that
// of the press. A click on nothing, or on an object that isn't a balloon with a leader, goes to
// MissedPick instead.
bool ReshapeBalloonAt(TGPtr<TGDB> db, TGPoint click)
{
    TGObjectSpec balloon;
    if (!PickUnlockedObjS(db, click, balloon) || !IsBalloonWithLeader(balloon))
        return MissedPick(db, click);
    db->UnselectAll();
    return ReshapeBall(db, balloon);
}

// Two ways lead to ReshapeBall: a press in the drawing, by way of ReshapeBalloonAt, and the
// Reshape command for a selected balloon. Both go by IsBalloonWithLeader, so a change to that test
// affects the command as well as the click.
const ProceduralTool kBalloonLeaderTool({
    .id = TGUUID::Literal("6f0b1d52-3c8e-4a7f-9d24-b1e85a60c937"),
    .name = "Balloon Leader",
    .tip = "[Click a balloon]. [Drag the points of its leader, and click beside the leader to finish]; "
           "Alt-click the leader to add a point, or a point to remove it.",
    .row = ToolRow::notes,
    .place = 6,
    .image = ":/TessagramProTools/Tools/BalloonLeader.svg",
    .needs = ToolNeeds::objectToChange,
    .press = ReshapeBalloonAt,
    .reshape = ReshapeBall,
    .reshapes = IsBalloonWithLeader,
    .cursor = [] { SetToolCursor(Fernworks::targetCsr()); },
    .help = {.purpose = "Bends the leader of a balloon around other objects.",
             .steps = {"Click the balloon: the points of its leader appear.",
                       "Drag a point, or press Tab to type its coordinates.",
                       "Click beside the leader to finish."},
             .keys = {"Alt-click the leader to add a point, or a point to remove it.",
                      "Shift constrains the leader's angle.",
                      "With a balloon selected, Object ▸ Reshape does the same."}},
});

} // namespace
