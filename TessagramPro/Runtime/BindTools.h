#pragma once

#include "TessagramPro/Runtime/TGTX9ToolAdapter.h"
#include "Tessagramdb/Commands/TGPickboardItem.h"

// Masks of attribute controls: only the pen; the pen and the arrows; everything except the arrows.
inline constexpr unsigned kControlsOfAPen = 0x42F;
inline constexpr unsigned kControlsOfALine = 0x43F;
inline constexpr unsigned kControlsOfAShape = 0xFFFFFFEF;

// A plug-in calls these to connect a palette item to its tool, which then exists until the program ends.
// `capabilities` is a mask of the attribute controls that the tool uses. Return the item, or null if the
// palette does not have it.

TGPickboardItemRef BindTool(const TGToolID& id, const ToolProcedures& procedures, unsigned capabilities = 0);
TGPickboardItemRef BindTool(const TGToolID& id, std::unique_ptr<CTGDrawingToolDelegate> delegate,
                            unsigned capabilities = 0);
