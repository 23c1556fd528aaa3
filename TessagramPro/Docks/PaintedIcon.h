#pragma once

#include "TessagramPro/Docks/ButtonStyles.h"

/// An icon that is painted anew whenever it is shown. Its cell is 24 units high at every size.
QIcon PaintedIcon(ButtonSegment::Painter painter);
