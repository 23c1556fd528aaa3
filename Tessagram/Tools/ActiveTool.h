#pragma once

#include "Platform/Input/Event.h"
#include "Tessagramdb/Commands/TGToolID.h"

#include <memory>

class TGDrawingToolBase;
class TGPickboardItem;

// The tool that gets the events of all canvases: the palette's current one, or a live tool (pan, zoom,
// eyedropper) while its key is held.

/// The live tool; null when no such key is held.
std::shared_ptr<TGPickboardItem> effectiveTool();
/// Null only before the palette is loaded.
std::shared_ptr<TGPickboardItem> activeTool();
/// The Selection Tool's before the palette is loaded.
TGToolID ActiveToolID();
/// Null if the item is null, or has no tool.
std::shared_ptr<TGDrawingToolBase> DrawingToolOf(const std::shared_ptr<TGPickboardItem>& item);
/// Whether the palette's current tool creates objects, independent of the selection.
bool CurrentToolDraws();

/// Follows the keys of the live tools. Returns true if another tool is active now.
bool processCanvasLevelEvent(const Platform::Event& event);
/// Call this when the release of a key may not be received.
void LeaveLiveTool();
