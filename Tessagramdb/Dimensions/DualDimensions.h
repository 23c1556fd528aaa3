#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <array>
#include <vector>

class TGDB;
class TGObject;
struct Replacement;

// A dual dimension consists of two dimensions with the same ends, one for each system of units. One of these
// halves has no pen, so that only its text is visible. Every change to one half must also be made to the
// other, in the same undo step. Otherwise they would show different lengths.

/// Returns the other half of a dual dimension, or null if the dimension is a single one.
TGObjectSpec OtherOfPair(const TGObjectList& list, const TGObject& dimension);
/// Adds the missing halves, for tools that change objects without selecting them. The objects must be grouped
/// by list, and sorted from back to front in each list, and so is the result.
std::vector<TGObjectSpec> WithOtherHalves(std::vector<TGObjectSpec> objects);

/// Whether this is the half without a pen. Code that gives such an object a pen must call HideLines()
/// afterwards.
bool HasHiddenLines(const TGObjectSpec& half);
void HideLines(TGObject& half);

/// Returns the half that the user sees at the point, after `half` was picked there. The hidden lines of one
/// half can be in front of the visible lines of the other.
TGObjectSpec HalfSeenAt(const TGPoint& point, const TGObjectSpec& half);

/// Selects or deselects the object, as Shift-click does. Both halves of a dual dimension change together.
void ToggleSelected(TGPtr<TGDB> db, const TGObjectSpec& object);
/// The dual dimensions of which at least one half is selected. A click only selects one half.
using DimensionPair = std::array<TGObjectSpec, 2>;
std::vector<DimensionPair> SelectedPairs(TGPtr<TGDB> db);
std::vector<TGObjectSpec> OtherHalvesOfSelection(TGPtr<TGDB> db);
/// Must be called before the selection is copied, mirrored or deleted.
void SelectOtherHalves(TGPtr<TGDB> db);
/// Must be called after the selection was rotated, mirrored or scaled. Separates the two values of dual
/// dimensions if they are horizontal and overlap.
void PartSelectedValues(TGPtr<TGDB> db);
/// While an object of this class exists, the other halves of selected dual dimensions are selected, too, so
/// that both halves are changed. Halves without a pen do not get one. For ChangeSelected(), which commands
/// and tools use.
class StWholeDimensions
{
public:
    explicit StWholeDimensions(TGPtr<TGDB> db);
    ~StWholeDimensions();
    StWholeDimensions(const StWholeDimensions&) = delete;

private:
    TGPtr<TGDB> mDB;
    std::vector<TGObjectSpec> mWithoutPen;
    std::vector<TGObjectSpec> mAdded; ///< halves that were added to the selection
};

/// Must be called after a dimension in the list was reshaped: updates its other half. Does nothing for other
/// objects, and for single dimensions.
void FollowInPair(TGPtr<TGDB> db, const TGObjectList& list, const TGObject& before, const TGObject& now);
/// Must be called before dimensions are cut: adds replacements that divide the other halves into the same
/// pieces.
void AddOthersOfPairs(TGPtr<TGDB> db, const TGObjectList& list, std::vector<Replacement>& replacements);
