#pragma once

#include "QuorCommon/TGRect.h"

#include <optional>

class OpenEnd;
class TGObject;

// The shapes of the arcs that go on from the end of an object. `arc` is one already.

/// Through the pointer, or with a given radius as far round as the pointer is. False on the object's own
/// line.
bool SetExtensionArc(const OpenEnd& from, TGPoint pointer, std::optional<double> radius, TGObject& arc);
/// To where it touches the circle, near the pointer.
bool SetArcToCircle(const OpenEnd& from, TGPoint pointer, const TGRect& circle, TGObject& arc);

/// Two arcs that lead aside and back into the object's own direction, and the point where they end.
TGPoint SetFixedJoggle(const OpenEnd& from, double offset, bool toTheLeft, double radius1, double radius2,
                       TGObject& arc1, TGObject& arc2);
/// Two arcs of one radius that end at the target in that direction. False where they would be too large to
/// draw, or nothing.
bool SetInteractiveJoggle(const OpenEnd& from, TGPoint target, double direction, TGObject& arc1,
                          TGObject& arc2);
