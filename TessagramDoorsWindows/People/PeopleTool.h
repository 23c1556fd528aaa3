#pragma once

#include "TessagramPro/Runtime/TGTX9ToolAdapter.h"

/// Each click places a figure and moves gPeople on to the next, which is shown at the pointer.
extern const ToolProcedures kPeopleTool;
