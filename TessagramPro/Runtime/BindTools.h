#pragma once

#include "TessagramPro/Runtime/TGTX9ToolAdapter.h"
#include "Tessagramdb/Commands/TGPickboardItem.h"

// Masks of attribute controls: the pen alone; with arrows; everything but arrows.
inline constexpr unsigned kControlsOfAPen = 0x42F;
inline constexpr unsigned kControlsOfALine = 0x43F;
inline constexpr unsigned kControlsOfAShape = 0xFFFFFFEF;

// How a plug-in gives an item of the palette its tool, which then lives until the program ends. The mask says
// which attribute controls the tool uses. The answer is the item; null when the palette lacks it.

TGPickboardItemRef BindTool(const TGToolID& id, const ToolProcedures& procedures, unsigned capabilities = 0);
TGPickboardItemRef BindTool(const TGToolID& id, std::unique_ptr<CTGDrawingToolDelegate> delegate,
                            unsigned capabilities = 0);
