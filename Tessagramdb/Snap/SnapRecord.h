#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Snap/TGSnapState.h"

class TGDB;

/// What a search for one point found. The drawing keeps the last one, from which the indicator is drawn.
struct SnapRecord
{
    TGPtr<TGDB> db;
    TGPoint unsnappedPt;
    TGPoint snappedPt;
    TGPoint hSnap; ///< the points of objects that an alignment took its coordinates from
    TGPoint vSnap;
    TGSnapType requestedType = TGSnapType::none;
    TGSnapType providedType = TGSnapType::none;
    bool snappedH = false;
    bool snappedV = false;
    bool snapped = false; ///< the search ran to its end
    bool keySnap;         ///< a snap key was held

    SnapRecord();
    SnapRecord(TGPtr<TGDB> db, const TGPoint& point);

    void Reset() { *this = SnapRecord(); }
    /// Whether there is something to indicate.
    bool Drawable() const { return requestedType == TGSnapType::grid || providedType >= TGSnapType::vertex; }
    bool operator==(const SnapRecord& other) const;
};

/// Ends a search when the user does something: looked for at most once an interval, without taking the event.
class TGSnapAbortContext
{
public:
    TGSnapAbortContext(TGPtr<TGDB> db, unsigned long intervalInNanoseconds);

    bool ShouldAbort();
    bool Aborted() const { return mAborted; }

private:
    TGPtr<TGDB> mDB;
    unsigned long mGeneration;
    double mInterval;
    double mNextCheck;
    bool mAborted = false;
};

/// Runs one search for the record's raw point and fills the record. Without a context nothing ends it early.
void SnapToObject(TGPtr<TGDB> db, SnapRecord& record, TGSnapAbortContext* context);
