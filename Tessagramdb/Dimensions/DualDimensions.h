#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <vector>

class TGDB;
class TGObject;

// A dual dimension is two objects: dimensions with the same ends, one for each system of measure. One of them
// has no pen, so that only its text shows. What is done to one happens to the other, or they would show two
// different lengths.

/// The other one of the pair in the list that the dimension belongs to; none for a single dimension.
TGObjectSpec OtherOfPair(const TGObjectList& list, const TGObject& dimension);

/// A dimension that was `before` has become the pieces: one when it was stretched or trimmed, more when it
/// was cut, none when it was removed. Its other one becomes the same, in the undo step that is open.
void FollowInPair(TGPtr<TGDB> db, const TGObjectList& list, const TGObject& before,
                  const std::vector<TGObject>& pieces);
