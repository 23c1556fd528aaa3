#pragma once

#include "QuorCommon/TGRect.h"
#include "Strokeworks/Gradient.h"
#include "TessagramPro/Feedback/ToolColors.h"
#include "Tessagramdb/Attributes/TGGradient.h"

// What a tool needs to lay a gradient over an object and to edit its stops.

// The line on which the stops are shown. The box grows upwards and downwards to hold it.

/// Through the middle of the box and as long as it is wide; radians, counterclockwise.
void GetLinearGradientABPoints(TGRect& box, double angle, TGPoint& a, TGPoint& b);
/// From a point given in fractions of the box, through its middle, to its edge.
void GetRadialGradientABPoints(TGRect& box, TGPoint where, TGPoint& a, TGPoint& b);
/// Start and end become the point, drawn toward the middle until it lies in the unit square.
void ConstrainAndSetStartPt(TGGradientData& gradient, TGPoint point);

/// In kind, direction or place, and the colours and places of the stops. Opacity does not count.
bool SameGradient(const TGGradientData& a, const TGGradientData& b);

// Stops count from 0, and an index that names none changes none. A stop that is changed or made is opaque.

/// Between which places the stop may be dragged.
void GetPercentLimits(const TGGradientData& gradient, short index, double& low, double& high);
void GetGradientColor(const TGGradientData& gradient, short index, FernColor& color);
void SetGradientColor(TGGradientData& gradient, FernColor color, short index);
void SetGradientPercent(TGGradientData& gradient, double place, short index);
bool CanDeletePoint(const TGGradientData& gradient);
/// With a sound and a cursor. The index moves to the stop before.
void DeleteColorPoint(TGGradientData& gradient, short& index);
/// A stop of the same colour near the place, clear of its neighbours, to which the index moves. Beeps where
/// there is no room.
void DuplicateColorPoint(TGGradientData& gradient, short& index, double place);

/// All hues, from red to red. The angle is in degrees.
TGGradient GetHueSlotGradient(double angle);
