#include "Tessagramdb/Snap/SnapRecord.h"

#include "BMUtilities/TGUnitRecord.h"
#include "Platform/Clock.h"
#include "Platform/Input/InputState.h"
#include "Tessagramdb/DB/TGDB.h"

SnapRecord::SnapRecord() : keySnap(RequestedSnapTypeFromKeys() != TGSnapType::none) {}

SnapRecord::SnapRecord(TGPtr<TGDB> db, const TGPoint& point) : SnapRecord()
{
    this->db = db;
    unsnappedPt = snappedPt = hSnap = vSnap = point;
}

bool SnapRecord::operator==(const SnapRecord& other) const
{
    constexpr double kSamePlace = 0.0001;
    return db == other.db && EqualTPt(snappedPt, other.snappedPt, kSamePlace);
}

TGSnapAbortContext::TGSnapAbortContext(TGPtr<TGDB> db, unsigned long intervalInNanoseconds)
    : mDB(db), mGeneration(db ? db->CurrentSnapGeneration() : 0),
      mInterval(intervalInNanoseconds > 0 ? double(intervalInNanoseconds) * 1e-9 : 1e-3),
      mNextCheck(Platform::SystemUptime() + mInterval)
{
}

bool TGSnapAbortContext::ShouldAbort()
{
    if (mAborted || !mDB || mDB->CurrentSnapGeneration() != mGeneration)
        return mAborted = true;
    const double now = Platform::SystemUptime();
    if (now < mNextCheck)
        return false;
    mNextCheck = now + mInterval;
    return mAborted = Platform::InputState::InputIsWaiting();
}

namespace {

void SnapToGrid(const TGPtr<TGDB>& db, TGPoint& point)
{
    TGUnitRecord units = db->DefaultUnits();
    units.SetGridSnap(true);
    point = units.GridPoint(point);
    SetProvidedSnapType(TGSnapType::grid);
}

/// Tells the tools that a search runs, also when an exception ends it.
class StSnapSearch
{
public:
    StSnapSearch() : mSaved(gTGAction) { gTGAction |= kSnapSearch; }
    ~StSnapSearch() { gTGAction = mSaved; }
    StSnapSearch(const StSnapSearch&) = delete;

private:
    const std::uint8_t mSaved;
};

} // namespace

void SnapToObject(TGPtr<TGDB> db, SnapRecord& record, TGSnapAbortContext* context)
{
    const StSnapSearch searching;
    const TGSnapType requested = RequestedSnapTypeFromKeys();
    SetRequestedSnapType(requested);
    SetProvidedSnapType(requested);

    TGPoint point = record.unsnappedPt;
    if (requested == TGSnapType::grid || (!SnapIsManuallyReleased() && db->GridSnap()))
        SnapToGrid(db, point);

    if (context && context->Aborted()) {
        record.snapped = false;
        return;
    }
    record.snapped = true;
    record.snappedPt = point;
    record.requestedType = RequestedSnapType();
    record.providedType = ProvidedSnapType();
    SetLastSnappedPt(point);
}
