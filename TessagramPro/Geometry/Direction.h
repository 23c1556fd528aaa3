#pragma once

#include <QtGlobal>

/// The sense of a turn on screen, as GetDirection answers it. It also names the side of a path that lies a
/// quarter turn that way from its direction, and the two sides of a closed shape.
enum aDirection : qint8 {
    kClockwise = 0,
    kCounterclockwise = 1,

    kInside = kClockwise,
    kOutside = kCounterclockwise,
};
