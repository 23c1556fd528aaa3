#pragma once

#include "QuorCommon/TGRect.h"

#include <QTransform>

class TGObject;

/// Whether the object is left out of the picture, since it would be a speck at most. The transform is that of
/// the symbol in which it stands.
bool IsTooSmallToSee(const TGObject& object, double zoom, const QTransform& symbol = {});

/// What the handles of a turned object stand around, before it is turned about the middle of its ellipse.
TGRect UnturnedBox(const TGObject& object);

/// Around the corners where the handles of a turned ellipse, its arc or a round rectangle stand: beyond the
/// curve. One with linked copies is the first member of a group, which has its handles. Null for all else.
TGRect FrameBeyondBounds(const TGObject& object);
