#pragma once

#include "Tessagramdb/Dimensions/TGDimensionSettings.h"

class TGDB;

/// After the drawing has taken other lengths to lay out its dimensions by: those that stand follow, so that
/// they still look like new ones and are found beside what they measure. Arrows stay where somebody has put
/// them, though new ones would have them on the other side. Stacks, leaders and running dimensions keep
/// theirs.
void DimensionsFollowLayout(TGDB& db, const TGDimensionSettings& before);
