#include "TessagramProTools/LinearRepeat/LinearRepeatTool.h"

#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Feedback/ShowTips.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramProTools/LinearRepeat/LinearRepeatDialog.h"
#include "TessagramProTools/LinearRepeat/LinearRepeatDraw.h"
#include "TessagramProTools/Move/MoveTool.h"
#include "TessagramProTools/SelectionTools.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

/// As the file had them when the tool was chosen, or after its dialog.
FavoriteRepeats gFavorites;

void ReadFavorites()
{
    gFavorites = {};
    gFavorites.ReadIn();
}

void ActivateLinearRepeatTool(bool active)
{
    if (active)
        ReadFavorites();
    else
        gFavorites = {};
}

void RepeatToolDialog(TGPtr<TGDB> db)
{
    LinearRepeatDialog(db).RunDialog();
    ReadFavorites();
}

struct LinearRepeatBtnDock : ToolDock
{
    LinearRepeatBtnDock() : ToolDock(Rows()) {}

    static std::vector<Row> Rows()
    {
        std::vector<Row> rows = gFavorites.Buttons(ActiveDrawingWindow());
        rows.insert(rows.begin(), Gear(RepeatToolDialog));
        return rows;
    }
};

/// The length of the line, side or leg at that point becomes the spacing.
bool AdoptALine(TGPtr<TGDB> db, TGPoint where)
{
    if (TGPoint a, b; PickInfoRec(db).PickAllLinePtsDeep(where, a, b)) {
        PlayPickSound();
        gRepeat.SetOnPaperL(db, LineLength(a, b));
        return true;
    }
    if (!ClickedNearSomething(db, where))
        return false;
    PlayMissedPickSnd();
    return true;
}

bool DoRepeatTool(TGPtr<TGDB> db, TGPoint click)
{
    if (GetModKeys() == kOptionOnly)
        return AdoptALine(db, db->UnsnappedPt());
    short count = 0;
    return PressWithSelectionTool(
        db, {.plain = [&] { return LinearRepeatDraw(db, gRepeat, count).ToolDraw(click); }});
}

void UpdateLinearRepeatTool(TGPtr<TGDB> db, bool active)
{
    HoverWithSelectionTool(db, active, [db](TGStrokeworks* env, TGPoint pointer) {
        // A favourite is shown in the units that it was taken with.
        const BaseOffset current = gRepeat.GetBaseOffset(db);
        const long favorite = gFavorites.OurSetup(current);
        ShowTipsBaseOffset(db, env->Context(), nullptr,
                           favorite == FavoriteRepeats::kNone ? current : gFavorites.GetSetup(favorite),
                           pointer);
    });
}

void SetLinearRepeatToolCursor()
{
    if (GetModKeys() == kOptionOnly)
        Platform::SetCursor(Fernworks::pickleFork());
    else
        SetMoveToolCursor();
}

} // namespace

const ToolProcedures kLinearRepeatTool{.draw = DoRepeatTool,
                                       .activate = ActivateLinearRepeatTool,
                                       .options = RepeatToolDialog,
                                       .hover = UpdateLinearRepeatTool,
                                       .cursor = SetLinearRepeatToolCursor,
                                       .dock = MakeDock<LinearRepeatBtnDock>};
