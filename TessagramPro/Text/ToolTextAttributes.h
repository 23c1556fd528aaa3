// Nothing in the program calls this.

#pragma once

#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Feedback/ToolColors.h"

// For text that tools draw themselves. If there is no font with that name, the font of windows is used.

TGTextAttributes GetNSTextAttr(const QString& fontName, double size);
TGTextAttributes GetNSTextColorAttr(const QString& fontName, FernColor color, double size);
