/*
 * Lets the repetitions of a held key share one undo step. The constructor notes where the history
 * stands, and the destructor compares, merges a new step into the previous one if allowed, and
 * stores in the drawing which step the next repetition may join.
 */
#include "Tessagramdb/DB/TGKeyStep.h"

#include "BMUtilities/SystemExtensions.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBImpl.h"
#include "Tessagramdb/Lists/TGObjectSequence.h"
#include "Tessagramdb/Lists/TGUndoListChanges.h"
#include "Tessagramdb/Object/TGObject.h"

#include <algorithm>

namespace {

// A count rather than a flag, so that nested key steps work.
int gKeysCarriedOut = 0;

long LastDone(const TGPtr<TGDB>& db)
{
    // The current step may have been opened without changing anything: with current 7 and 6 as the
    // last one found, the result is 6.
    return std::min(db->UndoRec().current, db->FindLastUndo());
}

/// Merges the last step with the one before it.
void JoinLastSteps(const TGPtr<TGDB>& db)
{
    const long last = db->UndoRec().current, joined = last - 1;
    for (const TGObjectList& list : ListsWithUndo(*db)) {
        for (const unsigned long index : list.Sequence()->TouchedIn(last)) {
            // With last 8 and joined 7, an object created in 7 or 8 and deleted in 8 vanishes, and
            // one created in 3 is now deleted in 7. One created in 8 gets 7 and the delete number
            // 6, which is below its create number and so no deletion.
            TGObject& object = list[index];
            if (object.Deleted() && object.CreateNum() >= joined)
                object = TGObject(); // created and deleted in the merged step
            else if (object.Deleted())
                object.SetDeleteNum(joined);
            else
                object.SetNumbers(joined, joined - 1);
        }
    }
    db->UndoRec() = {joined, joined};
    db->Compact();
    db->InvalSelectionInfo();
}

} // namespace

TGKeyStep::TGKeyStep(TGPtr<TGDB> db, bool repeats) : mDB(db)
{
    ++gKeysCarriedOut;
    if (!db)
        return;
    mOpened = db->Impl()->stepsOpened;
    mDone = LastDone(db);
    // An undo or another step since the last key press changes mDone, and the repetition then
    // starts a step of its own.
    mJoins = repeats && mDone > 0 && mDone == db->Impl()->keyStep;
}

TGKeyStep::~TGKeyStep()
{
    --gKeysCarriedOut;
    if (!mDB)
        return;
    TGDB::impl& drawing = *mDB->Impl();
    const long done = LastDone(mDB);
    // Both tests are needed: a redo raises the last step done without opening one, and an opened
    // step may change nothing.
    const bool madeStep = drawing.stepsOpened != mOpened && done > mDone;
    if (madeStep && mJoins && done == mDone + 1 && done == drawing.undo.current)
        JoinLastSteps(mDB);
    // Read again, because merging lowered the number. A repetition without a step keeps the old
    // value so that later ones can still join; a first press without a step clears it.
    if (madeStep)
        drawing.keyStep = LastDone(mDB);
    else if (!mJoins)
        drawing.keyStep = 0;
}

bool TGKeyStep::HasModifierOfMouse(unsigned short keyCode)
{
    return gKeysCarriedOut == 0 && BMU::KeyIsDown(keyCode);
}
