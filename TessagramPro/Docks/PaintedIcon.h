#pragma once

#include "TessagramPro/Docks/ButtonStyles.h"

/// Returns an icon that is painted again each time it is shown. Its cell is 24 units high at any size.
QIcon PaintedIcon(ButtonSegment::Painter painter);
