#pragma once

#include "QuorCommon/TGRect.h"
#include "Strokeworks/Gradient.h"
#include "TessagramPro/Feedback/ToolColors.h"
#include "Tessagramdb/Attributes/TGGradient.h"

// For a tool that shows a gradient on an object and edits its stops.

// These find the line on which the stops are shown. The box becomes higher if necessary to contain it.

/// The line goes through the center of the box and is as long as the box is wide. The angle is in radians,
/// counterclockwise.
void GetLinearGradientABPoints(TGRect& box, double angle, TGPoint& a, TGPoint& b);
/// The line goes from a point, given in fractions of the box, through the center to the edge.
void GetRadialGradientABPoints(TGRect& box, TGPoint where, TGPoint& a, TGPoint& b);
/// Sets start and end to the point. A point outside the unit square is moved toward the center, to the edge
/// of the square.
void ConstrainAndSetStartPt(TGGradientData& gradient, TGPoint point);

/// Compares the type, the direction or position, and the colors and positions of the stops. Ignores opacity.
bool SameGradient(const TGGradientData& a, const TGGradientData& b);

// Stops are counted from 0. An invalid index changes nothing. Changed and new stops are opaque.

/// Finds the range in which the stop may be dragged.
void GetPercentLimits(const TGGradientData& gradient, short index, double& low, double& high);
void GetGradientColor(const TGGradientData& gradient, short index, FernColor& color);
void SetGradientColor(TGGradientData& gradient, FernColor color, short index);
void SetGradientPercent(TGGradientData& gradient, double place, short index);
bool CanDeletePoint(const TGGradientData& gradient);
/// Also plays a sound and sets a cursor. The index becomes that of the previous stop.
void DeleteColorPoint(TGGradientData& gradient, short& index);
/// Adds a stop of the same color near that place, at some distance from its neighbors, and sets the index to
/// it. Beeps if there is no room.
void DuplicateColorPoint(TGGradientData& gradient, short& index, double place);

/// Returns a gradient of all hues, from red to red. The angle is in degrees.
TGGradient GetHueSlotGradient(double angle);
