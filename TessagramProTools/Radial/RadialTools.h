/*
 * Declares a constant table of procedures for each radial tool.
 */
#pragma once

#include "TessagramPro/Runtime/TGTX9ToolAdapter.h"

extern const ToolProcedures kRadialRepeatTool;
extern const ToolProcedures kRadialDuplicateTool;
extern const ToolProcedures kRadialDistributeTool;
