#pragma once

#include "Platform/Input/Cursor.h"

/// The tools' cursors, each made once: `Platform::SetCursor(Fernworks::knifeE())`. ToolCursors.inc lists
/// them.
namespace Fernworks {

#define TG_CURSOR(name, x, y, recipe) QCursor name();
#include "TessagramPro/Runtime/ToolCursors.inc"
#undef TG_CURSOR

} // namespace Fernworks

/// Shows that a Shift-click returns to the Selection Tool. If the user has turned that off, shows the tool's
/// own cursor.
void SetFallOutCursor(const QCursor& own);
/// Shows the tool's own cursor or, with Shift held, that a click returns to the Selection Tool.
void SetToolCursor(const QCursor& own);
/// Shows the cursor of the tools that transform points.
void SetAMovePtsCursor(bool selectObjectsMode, long numberSelected);
