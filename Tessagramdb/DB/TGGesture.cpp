/*
 * Opens, keeps and discards the one gesture a drawing can have at a time, whose state lives in the
 * drawing's impl rather than in the TGGesture object. Opening saves the current step and the
 * delete numbers that new deletions could overwrite. Both ways of closing first take that state
 * out and restore the current step, then work through the objects numbered above the last step
 * done.
 */
#include "Tessagramdb/DB/TGGesture.h"

#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBImpl.h"
#include "Tessagramdb/Lists/TGObjectSequence.h"
#include "Tessagramdb/Lists/TGUndoListChanges.h"
#include "Tessagramdb/Object/TGObject.h"

#include <algorithm>
#include <limits>
#include <utility>

// A gesture uses a step number above all others in the drawing, including those of steps that can be redone.
// If the gesture is kept, the latter are removed, and its objects get the number after the last step done.

namespace {

template <typename Action>
void ForEachTouchedAfter(const TGDB& db, long step, Action action)
{
    // The range starts at the smallest long, so whatever lies outside it is above `step`.
    for (const TGObjectList& list : ListsWithUndo(db))
        for (const unsigned long index :
             list.Sequence()->TouchedOutside(std::numeric_limits<long>::min(), step))
            action(list[index]);
}

void OpenGestureIn(TGPtr<TGDB> db)
{
    TGDB::impl& drawing = *db->Impl();
    if (drawing.resetUndosAtCommit || db->FindLastUndo() >= kLastUndoStep)
        db->ResetAllUndos();

    // With steps up to 5 of which 3 are done, lastDone becomes 3 and the gesture runs as step 6,
    // which leaves 4 and 5 untouched for redo.
    const long last = std::max(db->FindLastUndo(), 0L);
    OpenGesture gesture{.current = drawing.undo.current,
                        .lastDone = std::clamp(drawing.undo.current, 0L, last)};
    // Objects whose deletion was undone still carry that step's number. A deletion within the
    // gesture would overwrite it, and Discard could not restore redo.
    ForEachTouchedAfter(*db, gesture.lastDone, [&](const TGObject& object) {
        if (!object.Deleted())
            gesture.undoneDeletions[&object] = object.DeleteNum();
    });
    drawing.gesture = std::move(gesture);
    drawing.undo.current = last + 1;
}

bool KeepOpenGesture(TGPtr<TGDB> db)
{
    if (!db || !db->Impl()->gesture)
        return false;
    TGUndoRecord& undo = db->UndoRec();
    const OpenGesture gesture = *std::exchange(db->Impl()->gesture, std::nullopt);
    const long own = std::exchange(undo.current, gesture.current);
    // The current step is already restored here, so a gesture without changes leaves the history
    // as it was.
    if (!StepTouchedAny(*db, own)) {
        SayUntilNextPress(kChangedOutOfView, false);
        return false;
    }

    const long step = gesture.lastDone + 1;
    // Differs only if there were undone steps: in the example, own is 6 and step is 4.
    if (own != step) {
        ForEachTouchedAfter(*db, gesture.lastDone, [&](TGObject& object) {
            // With lastDone 3 and own 6, numbers 4 and 5 were undone and become 0, 6 becomes 4,
            // and 3 or less stays.
            const auto wasUndone = [&](long number) { return number > gesture.lastDone && number != own; };
            const auto renumbered = [&](long number) {
                return wasUndone(number) ? 0 : std::min(number, step);
            };
            if (wasUndone(object.CreateNum()))
                object = TGObject();
            else
                object.SetNumbers(renumbered(object.CreateNum()), renumbered(object.DeleteNum()));
        });
    }
    undo = {step, std::max(undo.top, step)};
    db->ClearOldUndos();
    db->Compact();
    RegisterUndoStep(db);
    return true;
}

} // namespace

TGGesture::TGGesture(TGPtr<TGDB> db)
{
    if (!db || db->Impl()->gesture)
        return;
    mDB = db;
    OpenGestureIn(db);
}

bool TGGesture::Keep()
{
    // Emptying mDB first makes the destructor's Keep do nothing after an explicit Keep or Discard.
    return KeepOpenGesture(std::exchange(mDB, nullptr));
}

std::optional<long> StepOfOpenGesture(const TGDB& db)
{
    const std::optional<OpenGesture>& gesture = db.Impl()->gesture;
    return gesture ? std::optional(gesture->lastDone + 1) : std::nullopt;
}

bool TGGesture::Discard()
{
    return DiscardOpenGesture(std::exchange(mDB, nullptr));
}

bool DiscardOpenGesture(TGPtr<TGDB> db)
{
    if (!db || !db->Impl()->gesture)
        return false;
    const OpenGesture gesture = *std::exchange(db->Impl()->gesture, std::nullopt);
    const long own = std::exchange(db->UndoRec().current, gesture.current);
    if (!StepTouchedAny(*db, own))
        return false;

    TGRect changed;
    // No other step has a number as high as own, so this visits the gesture's objects only.
    ForEachTouchedAfter(*db, own - 1, [&](TGObject& object) {
        // Must be read before the object is emptied or restored.
        changed |= object.PixelBounds(db->Zoom());
        if (object.CreateNum() == own) {
            object = TGObject();
            return;
        }
        // The object existed before and was deleted by the gesture. It gets back the number of an
        // undone deletion, or 0 if it had none.
        const auto undone = gesture.undoneDeletions.find(&object);
        object.SetDeleted(false);
        object.SetDeleteNum(undone == gesture.undoneDeletions.end() ? 0 : undone->second);
    });
    db->Compact();
    db->InvalDrawingRect(changed);
    db->InvalSelectionBuffer(changed);
    db->InvalSelectionInfo();
    return true;
}

void BeginNextStep(TGPtr<TGDB> db)
{
    if (!db || !db->Impl()->gesture)
        return;
    // The TGGesture that opened the first gesture still holds the drawing, so it will also end the
    // one opened here.
    KeepOpenGesture(db);
    OpenGestureIn(db);
}
