#pragma once

#include "TessagramPro/Docks/ToolDock.h"
#include <functional>

class TGPickboardItem;

// What the cards of the dimension tools share.

/// Their texts are those of the palette's dimensions, and the favourites are there, while such a tool is
/// chosen.
void ActivateDimensionTool(bool active);
/// The favourites. The gear follows by itself.
std::vector<ToolDock::Row> DimensionDock();
void EditDimensionSettings(TGPtr<TGDB> db);

// The first pen and arrows.
void LookLikeADimension(TGPickboardItem& item);
void LookLikeALeader(TGPickboardItem& item);
void LookLikeAHairline(TGPickboardItem& item);

/// Draws unless Shift is held: then the tool is left, or with Option a line becomes a dimension.
bool DrawOrConvertToDimLine(TGPtr<TGDB> db, const std::function<bool()>& draw);
/// That of a drawing tool which converts too.
void SetDimensionCursor();
/// The same for one that picks what it measures.
void SetDimensionTargetCursor();
