#pragma once

#include "TessagramPro/Docks/ToolDock.h"
#include <functional>

class TGPickboardItem;

// Shared by the cards of the dimension tools.

/// While a dimension tool is active, its texts have the style of the built-in dimension tools, and the
/// favorites are available.
void ActivateDimensionTool(bool active);
/// Returns the favorites for Tool Settings. The button for the options is added automatically.
std::vector<ToolDock::Row> DimensionDock();
void EditDimensionSettings(TGPtr<TGDB> db);

// Set the default pen and arrows of a tool.
void LookLikeADimension(TGPickboardItem& item);
void LookLikeALeader(TGPickboardItem& item);
void LookLikeAHairline(TGPickboardItem& item);

/// Draws. With Shift, leaves the tool instead; with Alt+Shift, converts the clicked line to a dimension.
bool DrawOrConvertToDimLine(TGPtr<TGDB> db, const std::function<bool()>& draw);
/// Sets the cursor of a tool that draws, and also converts.
void SetDimensionCursor();
/// The same for a tool that picks the object it measures.
void SetDimensionTargetCursor();
