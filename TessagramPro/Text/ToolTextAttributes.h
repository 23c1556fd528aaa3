// Nothing in the program calls this.

#pragma once

#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Feedback/ToolColors.h"

// For texts that tools draw themselves. Where no font has the name, that of the program's windows stands in.

TGTextAttributes GetNSTextAttr(const QString& fontName, double size);
TGTextAttributes GetNSTextColorAttr(const QString& fontName, FernColor color, double size);
