#pragma once

#include "TessagramPro/Runtime/TGTX9ToolAdapter.h"
#include "Tessagramdb/Forms/FormRow.h"

extern const ToolProcedures kScaleTool;

/// The values of aScaleWhat, as dialogs name them.
FormChoices ScaleWhatChoices();
