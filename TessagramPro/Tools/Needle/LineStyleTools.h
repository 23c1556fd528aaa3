#pragma once

#include "Tessagramdb/Commands/TGPickboardItem.h"

class FWDialog;

/// Draws the icon of a tool that shows its line style.
void DrawLineOfTool(TGPickboardItemRef* item, TGStrokeworks* env, TGTRect<short> place);
/// Adds the options that all line styles share.
void AddLineStyleOptions(FWDialog& dialog);
