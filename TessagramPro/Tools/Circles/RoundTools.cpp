#include "TessagramPro/Tools/Circles/RoundTools.h"

#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ToolCursors.h"

void SetArcToolCursor2D()
{
    if (GetModKeys() == kShiftOption)
        Platform::SetCursor(Fernworks::yinYang());
    else
        SetBasicDrawingToolCursor();
}
