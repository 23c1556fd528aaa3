#pragma once

/// Where the parallels of a drawn path lie. The numbers are stored in settings files.
enum aOffsetType : int { kOffsetOnLeft = 0, kOffsetOnRight = 1, kOffsetCentered = 2 };
