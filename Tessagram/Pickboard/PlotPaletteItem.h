#pragma once

#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Commands/TGPickboardItem.h"

class QPainter;
class TGStrokeworks;

/// A cell of a palette, in the desktop's colours: the tool's picture, or its name where it has none, and
/// marks for the current tool, for options, and for a tool that is unbound or quarantined.
void PlotPaletteItemContext(QPainter& painter, const TGPickboardItemRef& item, bool isCurrent,
                            const QRectF& rect);

/// The part of a cell that lights up.
void FillPaletteCell(QPainter& painter, const QRectF& rect, QColor color, double opacity);

/// The mark alone, for an item whose properties say that it has options.
void DrawOptionsIndicator(const TGPickboardItem* item, TGStrokeworks* env, const TGRect& rect);

bool ToolHasOptions(const TGPickboardItemRef& item);
