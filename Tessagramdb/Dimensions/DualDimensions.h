#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <vector>

class TGDB;
class TGObject;
struct Replacement;

// A dual dimension is two objects: dimensions with the same ends, one for each system of measure. At first
// one of them has no pen, so that only its text shows. What is done to one happens to the other in the same
// undo step, or they would show two different lengths.

/// The other one of the pair that the dimension belongs to; none for a single dimension.
TGObjectSpec OtherOfPair(const TGObjectList& list, const TGObject& dimension);

/// A click selects one object, and so only half of a dual dimension. For what copies, mirrors or deletes the
/// selection: selects the other half too.
void SelectOtherHalf(TGPtr<TGDB> db);
/// While it lives the other half is selected too, and whatever is done to the selection happens to both. The
/// undo step is open already.
class StOtherHalfSelected
{
public:
    explicit StOtherHalfSelected(TGPtr<TGDB> db);
    ~StOtherHalfSelected();
    StOtherHalfSelected(const StOtherHalfSelected&) = delete;

private:
    TGPtr<TGDB> mDB;
    TGObjectSpec mOther;
};

/// A dimension in the list has been reshaped. Whatever else that is, or has no other one, is left alone.
void FollowInPair(TGPtr<TGDB> db, const TGObjectList& list, const TGObject& before, const TGObject& now);
/// Dimensions are about to be cut: the others of their pairs fall into the same pieces.
void AddOthersOfPairs(TGPtr<TGDB> db, const TGObjectList& list, std::vector<Replacement>& replacements);
