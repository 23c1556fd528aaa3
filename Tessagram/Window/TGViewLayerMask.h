#pragma once

/// The parts that a canvas shows, from bottom to top, as bits of a mask.
enum TGViewLayerMask : unsigned { kDrawingLayer = 1, kHandleLayer = 2, kSnapLayer = 4, kAllLayers = 7 };
