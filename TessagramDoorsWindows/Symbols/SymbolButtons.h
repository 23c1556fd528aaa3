// Nothing in the program calls this.

#pragma once

#include "TessagramPro/Docks/ButtonStyles.h"

// The faces of the segmented buttons for the options of symbols, in a dialog or in a dock:
// `dialog.Segments(LumberBtn(), series)`. A segment's number is the value of its setting.

/// Shingle lines; a ridge cap.
ButtonFace ShingleBtn();
/// Nominal inches; metric sizes in full; dressed metric sizes.
ButtonFace LumberBtn();
/// Duplex; half filled; filled between the slots; fourfold; with three slots.
ButtonFace ReceptacleBtn();
/// Off the wall; the same with long slots; against the wall; in a box.
ButtonFace ReceptacleDirectionBtn();
/// 12, 10 and 8 points.
ButtonFace ReceptacleSizeBtn();
ButtonFace LightFixtureBtn();
