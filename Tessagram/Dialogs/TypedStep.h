#pragma once

#include "BMUtilities/Alerts.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGGesture.h"
#include "Tessagramdb/Lists/TGUndoListChanges.h"
#include "Tessagramdb/LocalizedText.h"

/// The one undo step of a change by typed numbers. Where these take something farther away than a file
/// can keep, it is taken back, with a word.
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
