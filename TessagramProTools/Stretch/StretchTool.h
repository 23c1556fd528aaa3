/*
 * Declares, without defining it, the constant with the procedures of Stretch.
 */
#pragma once

#include "TessagramPro/Runtime/TGTX9ToolAdapter.h"

extern const ToolProcedures kStretchTool;
