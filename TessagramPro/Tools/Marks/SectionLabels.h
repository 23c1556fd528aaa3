#pragma once

#include "TessagramPro/Settings/ToolSettings.h"

/// Puts a label of a mechanical section line beyond the tip of its arrow, or beyond the end of the cutting
/// line on the other side, so that it reads upright. How it lay before does not matter.
void PlaceSectionLabel(aSectType type, TGPoint end, TGPoint tip, TGObject& label);

/// Where the middle of a text's lower edge goes that stands beyond the anchor in that direction, and the
/// angle along which it reads.
void GetTextLocAndAng(double width, double height, double direction, TGPoint anchor, TGPoint& place,
                      double& readAngle);
