#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <array>
#include <vector>

class TGDB;
class TGObject;
struct Replacement;

// A dual dimension is two objects: dimensions with the same ends, one for each system of measure. One of them
// has no pen, so that only its text shows. What is done to one happens to the other in the same undo step, or
// they would show two different lengths.

/// The other one of the pair that the dimension belongs to; none for a single dimension.
TGObjectSpec OtherOfPair(const TGObjectList& list, const TGObject& dimension);
/// For what a tool does to objects that need not be selected. They are given list by list and in each from
/// back to front, and stay so.
std::vector<TGObjectSpec> WithOtherHalves(std::vector<TGObjectSpec> objects);

/// Whether it is the one without a pen. Whoever gives objects a pen hides its lines again.
bool HasHiddenLines(const TGObjectSpec& half);
void HideLines(TGObject& half);

/// One of the halves has been picked at the point: the one that a person means by that. The hidden lines of
/// one lie over those of the other.
TGObjectSpec HalfSeenAt(const TGPoint& point, const TGObjectSpec& half);

/// As a Shift-click does: both halves of a dual dimension come and go together.
void ToggleSelected(TGPtr<TGDB> db, const TGObjectSpec& object);
/// Those that are selected, wholly or half: a click selects one object, and so only half of a dual dimension.
using DimensionPair = std::array<TGObjectSpec, 2>;
std::vector<DimensionPair> SelectedPairs(TGPtr<TGDB> db);
std::vector<TGObjectSpec> OtherHalvesOfSelection(TGPtr<TGDB> db);
/// For what copies, mirrors or deletes the selection.
void SelectOtherHalves(TGPtr<TGDB> db);
/// For what turns, mirrors or scales the selection: level values may have come to lie over each other.
void PartSelectedValues(TGPtr<TGDB> db);
/// While it lives the other halves are selected too: whatever is done to the selection happens to both, only
/// that one without a pen gets none. For ChangeSelected, through which commands and tools go.
class StWholeDimensions
{
public:
    explicit StWholeDimensions(TGPtr<TGDB> db);
    ~StWholeDimensions();
    StWholeDimensions(const StWholeDimensions&) = delete;

private:
    TGPtr<TGDB> mDB;
    std::vector<TGObjectSpec> mWithoutPen;
    std::vector<TGObjectSpec> mAdded; ///< to the selection
};

/// A dimension in the list has been reshaped. Whatever else that is, or has no other one, is left alone.
void FollowInPair(TGPtr<TGDB> db, const TGObjectList& list, const TGObject& before, const TGObject& now);
/// Dimensions are about to be cut: the others of their pairs fall into the same pieces.
void AddOthersOfPairs(TGPtr<TGDB> db, const TGObjectList& list, std::vector<Replacement>& replacements);
