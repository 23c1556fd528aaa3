#pragma once

#include "TessagramPro/Runtime/TGTX9ToolAdapter.h"

extern const ToolProcedures kLinearDuplicateTool;
extern const ToolProcedures kLinearDistributeTool;

// How many copies each makes.
extern short gNumberDups;
extern short gDistNbr;
