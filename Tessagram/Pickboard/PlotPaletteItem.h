#pragma once

#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Commands/TGPickboardItem.h"

class QPainter;
class TGStrokeworks;

/// Paints a cell of a palette in the desktop's colors: the tool's picture or, without one, its name. Marks
/// show the current tool, options, and tools that are unbound or quarantined.
void PlotPaletteItemContext(QPainter& painter, const TGPickboardItemRef& item, bool isCurrent,
                            const QRectF& rect);

/// Fills the part of a cell that is highlighted.
void FillPaletteCell(QPainter& painter, const QRectF& rect, QColor color, double opacity);

/// Only paints the mark for options, if the item's properties include them.
void DrawOptionsIndicator(const TGPickboardItem* item, TGStrokeworks* env, const TGRect& rect);

bool ToolHasOptions(const TGPickboardItemRef& item);
