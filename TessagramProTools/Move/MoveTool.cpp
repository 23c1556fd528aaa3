#include "TessagramProTools/Move/MoveTool.h"

#include "TessagramPro/Docks/ToolDock.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramProTools/Help/HelpWindow.h"
#include "TessagramProTools/Move/MoveDraw.h"
#include "TessagramProTools/SelectionTools.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

constexpr auto MoveHelpDialog = ShowHelp<LinearMoveToolHelp>;

struct MoveBtnDock : ToolDock
{
    MoveBtnDock() : ToolDock({Help(MoveHelpDialog)}) {}
};

bool DoMoveTool(TGPtr<TGDB> db, TGPoint click)
{
    const auto make = [db] { return std::make_unique<MoveDraw>(db); };
    return PressWithMoveTool(db, click, make, MoveHelpDialog);
}

} // namespace

bool PressWithMoveTool(TGPtr<TGDB> db, TGPoint click, const std::function<std::unique_ptr<MoveDraw>()>& make,
                       void (*help)(TGPtr<TGDB>))
{
    return PressWithSelectionTool(db, {.plain = [&] { return make()->ToolDraw(click); },
                                       .withOption = [&] { return make()->MoveByLine(db->UnsnappedPt()); },
                                       .help = help});
}

void SetMoveToolCursor()
{
    SetSelectionToolCursor(Fernworks::movePt());
}

const ToolProcedures kMoveTool{
    .draw = DoMoveTool, .cursor = SetMoveToolCursor, .dock = MakeDock<MoveBtnDock>};
