#pragma once

#include "QuorCommon/TGRect.h"

#include <QTransform>

class TGObject;

/// Whether the object is too small at this zoom to be drawn. `symbol` is the transform of the symbol that
/// contains it.
bool IsTooSmallToSee(const TGObject& object, double zoom, const QTransform& symbol = {});

/// The rectangle around which a rotated object's handles are placed, before they are rotated about the center
/// of UnRtRect().
TGRect UnturnedBox(const TGObject& object);

/// The area of the corner handles of a rotated oval, a rotated arc or a rounded rectangle, which are outside
/// the object's bounds. If such an object has linked copies, it is the first member of an external group, and
/// the group has these handles. Null for other objects.
TGRect FrameBeyondBounds(const TGObject& object);
