#pragma once

/// Which part of a text is at the point that determines its position.
enum aHTextLoc : int { kTextLeft = 0, kTextHCenter = 1, kTextRight = 2 };
enum aVTextLoc : int { kTextTop = 0, kTextVCenter = 1, kTextBottom = 2 };
