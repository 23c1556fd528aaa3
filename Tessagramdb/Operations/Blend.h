#pragma once

#include "QuorCommon/TGPtr.h"

class TGDB;
class TGObjectSpec;

/// Puts polygons between two objects that lead from the lower to the upper in shape, pen and fill, in
/// TGUserDefaults::BlendNumberOfSteps() steps, of which the upper object is the last. They are smooth if one
/// of the two is, and Beziers between two that have as many nodes. One undo step; nothing is selected
/// afterwards.
///
/// False when nothing was made: both must be lines or outlines, and lie on the current layer.
bool BlendObjects(TGPtr<TGDB> db, const TGObjectSpec& first, const TGObjectSpec& second);
