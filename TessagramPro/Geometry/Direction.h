#pragma once

#include <QtGlobal>

/// The direction of a rotation on screen, as GetDirection returns it. Also names a side of a path, seen along
/// the path (clockwise is the right side), and the inside and outside of a closed shape.
enum aDirection : qint8 {
    kClockwise = 0,
    kCounterclockwise = 1,

    kInside = kClockwise,
    kOutside = kCounterclockwise,
};
