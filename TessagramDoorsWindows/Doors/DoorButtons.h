#pragma once

#include "TessagramPro/Dialogs/SegmentedFaces.h"

// The segmented buttons of the door options. A segment's number is the value of its setting.

SegmentedFace DoorTypeBtn();
/// One, two and three leaves.
SegmentedFace NumberDoorsBtn();
SegmentedFace JambBtn();
SegmentedFace StopBtn();
/// For the sills.
SegmentedFace OpeningBtn();
SegmentedFace AngleBtn();
