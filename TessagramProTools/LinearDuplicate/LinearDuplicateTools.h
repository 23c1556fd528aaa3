#pragma once

#include "TessagramPro/Runtime/TGTX9ToolAdapter.h"

class TGStrokeworks;

extern const ToolProcedures kLinearDuplicateTool;
extern const ToolProcedures kLinearDistributeTool;

// How many copies each makes.
extern short gNumberDups;
extern short gDistNbr;

/// The hover feedback of the tools that make a row: a balloon at the pointer, while a press would begin one.
void ShowRowToolTip(TGPtr<TGDB> db, bool active, const std::function<void(TGStrokeworks*, TGPoint)>& draw);
