#pragma once

#include "TessagramPro/Runtime/TGTX9ToolAdapter.h"

class MoveDraw;

extern const ToolProcedures kMoveTool;

void SetMoveToolCursor();

/// The press of Linear Move and of the tools that work like it.
bool PressWithMoveTool(TGPtr<TGDB> db, TGPoint click, const std::function<std::unique_ptr<MoveDraw>()>& make,
                       void (*help)(TGPtr<TGDB>));
