#include "TessagramProTools/Move/MoveTool.h"

#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramProTools/Move/MoveDraw.h"
#include "TessagramProTools/SelectionTools.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

bool DoMoveTool(TGPtr<TGDB> db, TGPoint click)
{
    return PressWithSelectionTool(db,
                                  {.plain = [&] { return MoveDraw(db).ToolDraw(click); },
                                   .withOption = [&] { return MoveDraw(db).MoveByLine(db->UnsnappedPt()); }});
}

} // namespace

void SetMoveToolCursor()
{
    SetSelectionToolCursor(Fernworks::movePt());
}

const ToolProcedures kMoveTool{.draw = DoMoveTool, .cursor = SetMoveToolCursor};
