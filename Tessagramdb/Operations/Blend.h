#pragma once

#include "QuorCommon/TGPtr.h"

class TGDB;
class TGObjectSpec;

/// Inserts polygons between two objects that change step by step from the lower to the upper object, in
/// shape, pen and fill. The upper object is the last of TGUserDefaults::BlendNumberOfSteps() steps. The
/// polygons are smooth if one of the objects is, and Beziers if both objects are Beziers with the same number
/// of nodes. Makes one undo step, and deselects all.
///
/// Returns false if nothing was inserted: both objects must be lines or outlines on the current layer.
bool BlendObjects(TGPtr<TGDB> db, const TGObjectSpec& first, const TGObjectSpec& second);
