#pragma once

#include "BMUtilities/Alerts.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGGesture.h"
#include "Tessagramdb/Lists/TGUndoListChanges.h"
#include "Tessagramdb/LocalizedText.h"

/// The undo step of a change by typed numbers. If it moves objects farther away than a file can store, the
/// change is discarded, and the user is told.
class TypedStep
{
public:
    explicit TypedStep(TGPtr<TGDB> db) : mDB(db), mStep(db) {}
    ~TypedStep()
    {
        if (!StepIsWithinReach(*mDB, mDB->UndoRec().current) && mStep.Discard())
            Error(LocalizedText(u"The objects would be outside the largest possible drawing."_qs));
    }
    Q_DISABLE_COPY(TypedStep)

private:
    const TGPtr<TGDB> mDB;
    TGGesture mStep;
};
