#pragma once

#include "TessagramPro/Settings/ToolSettings.h"

/// Places a label of a mechanical section line beyond the tip of its arrow, or beyond the end of the cutting
/// line on the other side, so that it can be read upright. Its previous position doesn't matter.
void PlaceSectionLabel(aSectType type, TGPoint end, TGPoint tip, TGObject& label);

/// For a text beyond the anchor in the given direction, sets the midpoint of the text's lower edge, and the
/// angle of its lines.
void GetTextLocAndAng(double width, double height, double direction, TGPoint anchor, TGPoint& place,
                      double& readAngle);
