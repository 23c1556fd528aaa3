/*
 * Gives the arc tool the cursor of the draw-or-convert tools.
 */
#include "TessagramPro/Tools/Circles/RoundTools.h"

void SetArcToolCursor2D()
{
    SetDrawOrConvertCursor();
}
