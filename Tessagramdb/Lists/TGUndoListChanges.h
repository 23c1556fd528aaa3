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

// What undo and redo do to single objects and lists. An object created in a step and one deleted in it carry
// the step's number; undo hides the ones and shows the others.

/// The lists that steps are recorded in: those of all layers, and the guide lines.
std::vector<TGObjectList> ListsWithUndo(const TGDB& db);

/// Takes back or repeats what the step did to an object. False when that is nothing.
using ListChange = bool(TGObject& object, long step);
ListChange UndoListChange, RedoListChange;
/// Applies one of the two to the objects that the step touched. What it shows again is selected, except on
/// locked layers.
void DoListChange(TGPtr<TGDB> db, long step, ListChange change);

/// The one on which the step touched an object: until it is shown the step is neither undone nor redone. Null
/// when there is none.
std::shared_ptr<TGLayer> HiddenLayerOfStep(TGPtr<TGDB> db, long step);
inline bool UndoVisible(TGPtr<TGDB> db, long step)
{
    return !HiddenLayerOfStep(db, step);
}

/// For the list of a layer that the drawing has just lost. A step that took something off it and made
/// something elsewhere is not undone any more: what it made would vanish, and nothing come back.
void NoteStepsOffGoneLayer(TGDB& db, const TGObjectList& gone);
bool StepNeedsGoneLayer(const TGDB& db, long step);

/// Puts a live copy in the object's place, within the present step; the spec then names the copy.
void SetUndoOne(TGPtr<TGDB> db, TGObjectSpec object);
/// Opens a step with copies of the selected texts.
void SetTextUndo(TGPtr<TGDB> db);
void DuplicateUndoUsingFilter(TGPtr<TGDB> db, TGObjectList list, TGObjectTest test);

/// Takes an object, and the members of a group, out of the undo history.
void ResetUndos(TGObjectSpec object);
/// The preference for the number of steps has changed from this value.
void AdjustUndoNums(TGPtr<TGDB> db, long previousMaximum);

/// Numbering starts again before a step would get a higher number.
inline constexpr long kLastUndoStep = 32767;

/// How much all steps of a drawing may keep, as ObjectWeight counts: a share of the machine's memory.
double& MostUndoWeight();

/// Whether an object was created or deleted in the step.
bool StepTouchedAny(const TGDB& db, long step);
/// The next one each way. Those that hold nothing any more are passed over: their layer may be gone.
long StepToUndo(const TGDB& db);
long StepToRedo(const TGDB& db);
/// False when something that came about in the step lies farther away than a file can keep.
bool StepIsWithinReach(const TGDB& db, long step);
/// False for a step that only changed objects.
bool StepChangedTheirNumber(const TGDB& db, long step);

/// Tells the document's undo manager of the step that was just opened.
void RegisterUndoStep(TGPtr<TGDB> db);
/// The same for a change of a setting. The title tells it from steps of objects, which have none. While `undo`
/// runs, it registers what redoes the change.
void RegisterOtherStep(TGPtr<TGDB> db, const QString& title, std::function<void()> undo);

/// What a drawing keeps while a TGGesture is open.
struct OpenGesture
{
    long current;  ///< the step number before
    long lastDone; ///< the last step before it that changed something
    /// The steps that would delete these objects again if they were redone.
    std::unordered_map<const TGObject*, long> undoneDeletions;
};

/// As TGGesture::Discard, for whoever cannot wait for the gesture's end.
bool DiscardOpenGesture(TGPtr<TGDB> db);
