// The smallest plug-in with a procedural tool. It is not installed; to try it by hand, put it into a folder
// "PlugIns" beside the program.

#include "LinePlugIn.h"

#include "TessagramPro/Docks/ToolDock.h"
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Feedback/TickleJob.h"
#include "TessagramPro/Runtime/BindTools.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolModeRec.h"
#include "TessagramPro/Runtime/ToolServices.h"
#include "TessagramPro/Tools/Lines/LineDraw.h"
#include "Tessagramdb/Commands/TGPickboard.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/External/PlugIns.h"
#include "Tessagramdb/External/TGExternal.h"

namespace {

ToolModeRec gMode;

struct LineBtnDock : ToolDock
{
    LineBtnDock() : ToolDock({Segments(kConstrainedAngle, ToolMode(gMode))}) {}
};

/// Shows the way from the last click.
void UpdateLineTool(TGPtr<TGDB> db, bool active)
{
    TickleJob job(db, active);
    if (!active)
        return job.ClearDrawing();
    gMode.Update();
    job.Show([&](TGStrokeworks* env) { DrawScreenGuideLine(db, env, db->LastClick(), db->SnappedPt()); });
}

const ToolProcedures kLineTool{
    .draw = [](TGPtr<TGDB> db,
               TGPoint click) { return LineDrawToggleFromCenter(db, &gMode).ToolDraw(click); },
    .activate = ActivateAToolModeTool,
    .hover = UpdateLineTool,
    .cursor = SetBasicDrawingToolCursor,
    .dock = MakeDock<LineBtnDock>,
};

} // namespace

int XTNLVersion()
{
    return 1;
}

std::string XTNLIdentifier()
{
    return "7d0c1f52-3b1e-4c55-9a77-0e6f1b2c3d4e";
}

std::string XTNLVendorID()
{
    return kTessagramVendorID.UUIDString().toStdString();
}

long XTNLInitializeParam(TGExternal*)
{
    gMode.SetUp(1, Fernworks::smallPlusCsr(), Fernworks::smallPlusCsr());
    AddToolToPalette(3, kProceduralLineID, TGToolType::drawing, GetTGPickboard(), u"Procedural Line"_qs);
    BindTool(kProceduralLineID, kLineTool, TGPickboardItem::kAllCapabilities);
    return 0;
}
