#pragma once

/// What of a text lies at the point that it is placed by.
enum aHTextLoc : int { kTextLeft = 0, kTextHCenter = 1, kTextRight = 2 };
enum aVTextLoc : int { kTextTop = 0, kTextVCenter = 1, kTextBottom = 2 };
