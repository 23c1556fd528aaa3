#pragma once

#include "Tessagramdb/Commands/TGPickboardItem.h"

class FWDialog;

/// The icon of a tool that is known by its line.
void DrawLineOfTool(TGPickboardItemRef* item, TGStrokeworks* env, TGTRect<short> place);
/// What all styles share.
void AddLineStyleOptions(FWDialog& dialog);
