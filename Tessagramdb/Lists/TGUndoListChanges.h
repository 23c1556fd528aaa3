#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <functional>
#include <memory>
#include <unordered_map>
#include <vector>

class TGDB;
class TGLayer;
class TGObject;

// How undo and redo change single objects and lists. Objects have the number of the step in which they were
// created, and of the one in which they were deleted. Undo hides the former and shows the latter.

/// Returns the lists that record steps: those of all layers, and the guide lines.
std::vector<TGObjectList> ListsWithUndo(const TGDB& db);

/// Undo or redo the change of a step to an object. Return false if there is none.
using ListChange = bool(TGObject& object, long step);
ListChange UndoListChange, RedoListChange;
/// Applies one of these functions to all objects that the step changed. Objects that become visible again are
/// selected, except on locked layers.
void DoListChange(TGPtr<TGDB> db, long step, ListChange change);

/// Returns the hidden layer on which the step changed an object; null if there is none. The step can't be
/// undone or redone until this layer is shown.
std::shared_ptr<TGLayer> HiddenLayerOfStep(TGPtr<TGDB> db, long step);
inline bool UndoVisible(TGPtr<TGDB> db, long step)
{
    return !HiddenLayerOfStep(db, step);
}

/// Call this for the list of a layer that was just removed from the drawing. Marks the steps that deleted
/// objects on it and created others elsewhere: undoing them would remove the new objects without restoring
/// the old ones.
void NoteStepsOffGoneLayer(TGDB& db, const TGObjectList& gone);
bool StepNeedsGoneLayer(const TGDB& db, long step);

/// Replaces the object by a live copy, within the current step. The spec then refers to the copy.
void SetUndoOne(TGPtr<TGDB> db, TGObjectSpec object);
/// Opens a step with copies of the selected texts.
void SetTextUndo(TGPtr<TGDB> db);
void DuplicateUndoUsingFilter(TGPtr<TGDB> db, TGObjectList list, TGObjectTest test);

/// Removes an object, and the members of a group, from the undo history.
void ResetUndos(TGObjectSpec object);
/// Call this after the preference for the number of steps has changed from `previousMaximum`.
void AdjustUndoNums(TGPtr<TGDB> db, long previousMaximum);

/// Before a step would get a higher number, the numbering starts again.
inline constexpr long kLastUndoStep = 32767;

/// The largest total weight of a drawing's steps, as counted by ObjectWeight: a share of the computer's
/// memory.
double& MostUndoWeight();

/// Whether an object was created or deleted in the step.
bool StepTouchedAny(const TGDB& db, long step);
/// Return the next step to undo or redo. They skip steps without objects, whose layer may have been removed.
long StepToUndo(const TGDB& db);
long StepToRedo(const TGDB& db);
/// Returns false if an object created in the step is farther away than a file can store.
bool StepIsWithinReach(const TGDB& db, long step);
/// Returns false for a step that only changed objects.
bool StepChangedTheirNumber(const TGDB& db, long step);

/// Reports the step that was just opened to the document's undo manager.
void RegisterUndoStep(TGPtr<TGDB> db);
/// The same for a change of a setting. The title distinguishes it from steps of objects, which have none.
/// While `undo` runs, it must register the function that redoes the change.
void RegisterOtherStep(TGPtr<TGDB> db, const QString& title, std::function<void()> undo);

/// The state that a drawing keeps while a TGGesture is open.
struct OpenGesture
{
    long current;  ///< step number before the gesture
    long lastDone; ///< last step before the gesture that changed something
    /// The steps that would delete these objects again if they were redone.
    std::unordered_map<const TGObject*, long> undoneDeletions;
};

/// Like TGGesture::Discard, for callers that can't wait for the end of the gesture.
bool DiscardOpenGesture(TGPtr<TGDB> db);
