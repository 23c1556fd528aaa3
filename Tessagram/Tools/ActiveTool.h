#pragma once

#include "Platform/Input/Event.h"

#include <memory>

class TGDrawingToolBase;
class TGPickboardItem;

// The tool that gets the events of all canvases: the palette's current one, or a live tool (pan, zoom,
// eyedropper) while its key is held.

/// The live tool; null when no such key is held.
std::shared_ptr<TGPickboardItem> effectiveTool();
/// Null only before there is a palette.
std::shared_ptr<TGPickboardItem> activeTool();
/// Null for an item that nothing has bound, and for none.
std::shared_ptr<TGDrawingToolBase> DrawingToolOf(const std::shared_ptr<TGPickboardItem>& item);
/// The palette's current tool makes new objects, and does not ask what is selected.
bool CurrentToolDraws();

/// Follows the keys of the live tools. True when another tool is active now.
bool processCanvasLevelEvent(const Platform::Event& event);
/// For when the release of a key will not be heard of.
void LeaveLiveTool();
