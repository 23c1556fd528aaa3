#pragma once

#include "QuorCommon/TGRect.h"

#include <optional>

class OpenEnd;
class TGObject;

// Set the shape of arcs that extend an object from its end. `arc` must already be an arc.

/// Sets an arc that ends at the pointer or, with a given radius, in the direction of the pointer from its
/// center. Returns false if the pointer is in line with the object.
bool SetExtensionArc(const OpenEnd& from, TGPoint pointer, std::optional<double> radius, TGObject& arc);
/// Sets an arc that ends where it touches the circle, near the pointer.
bool SetArcToCircle(const OpenEnd& from, TGPoint pointer, const TGRect& circle, TGObject& arc);

/// Sets two arcs that lead sideways and back to the object's own direction. Returns the point where they end.
TGPoint SetFixedJoggle(const OpenEnd& from, double offset, bool toTheLeft, double radius1, double radius2,
                       TGObject& arc1, TGObject& arc2);
/// Sets two arcs of equal radius that end at `target` in the given direction. Returns false if they would be
/// empty, or too large to draw.
bool SetInteractiveJoggle(const OpenEnd& from, TGPoint target, double direction, TGObject& arc1,
                          TGObject& arc2);
