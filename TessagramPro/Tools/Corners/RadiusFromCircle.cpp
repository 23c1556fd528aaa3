/*
 * Picks a circle or arc under the click, highlights it until the mouse button is up, and hands out
 * its radius in two scales. The two outputs are written after a successful pick, so the caller's
 * values survive a miss or a wrong object.
 */
#include "TessagramPro/Tools/Corners/RadiusFromCircle.h"

#include "BMUtilities/SystemExtensions.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/FernBuffer.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Geometry/PlaneRects.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ToolModeRec.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Layers/StLayerOfList.h"
#include "Tessagramdb/Object/TGObject.h"

bool TakeRadiusFromCircle(TGPtr<TGDB> db, double& global, double& onPaper, ToolModeRec* mode)
{
    const TGPoint click = db->UnsnappedPt();
    PickInfoRec pick(db);
    if (!pick.PickAllObjDeep(click, IsCircular)) {
        // The second pick has no filter. It tells a click on another kind of object, which beeps,
        // from a click on nothing, which goes to MissedPick.
        if (!pick.PickAllObjDeep(click))
            return MissedPick(db, click);
        BMU::TGSysBeep();
        return false;
    }
    const TGObjectSpec circle = pick.TheObjS();
    const double radius = circle->UnRtRect().Width() / 2;
    PlayPickSound();
    CountTakenUp();
    FernBuffer buffer(db);
    buffer.Show([&](TGStrokeworks* env) {
        DrawObj(db, env, circle, kHiliteDraw);
        PaintHandlesFW(env, circle);
    });
    DelayTillMouseUp();
    const StLayerOfList layer(db, pick.LayerList());
    onPaper = radius;
    global = ScaleToGlobal(db, radius);
    if (mode)
        mode->SetMode(0);
    return true;
}
