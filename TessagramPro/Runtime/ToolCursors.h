#pragma once

#include "Platform/Input/Cursor.h"

/// The tools' cursors, each made once: `Platform::SetCursor(Fernworks::knifeE())`. ToolCursors.inc lists
/// them.
namespace Fernworks {

#define TG_CURSOR(name, x, y, recipe) QCursor name();
#include "TessagramPro/Runtime/ToolCursors.inc"
#undef TG_CURSOR

} // namespace Fernworks

/// Says that a click with Shift puts the tool down; where the user has turned that off, the tool keeps its
/// own.
void SetFallOutCursor(const QCursor& own);
/// Shows the tool's own, or with Shift the sign that a click would leave the tool.
void SetToolCursor(const QCursor& own);
/// Shows the cursor of the tools that transform points.
void SetAMovePtsCursor(bool selectObjectsMode, long numberSelected);
