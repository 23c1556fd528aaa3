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

QString SnapRecord::Description(bool detailed) const
{
    const auto word = [](bool flag) { return flag ? u"true"_qs : u"false"_qs; };
    QString text = QString::asprintf("db: %p", db ? db->DBValue() : nullptr) +
                   u",\n snapped: %1,\n unsnappedPt: %2,\n snappedPt: %3"_qs.arg(
                       word(snapped), unsnappedPt.Description(), snappedPt.Description());
    if (detailed)
        text += u",\n snappedH: %1,\n snappedV: %2,\n hSnap: %3,\n vSnap: %4"_qs.arg(
            word(snappedH), word(snappedV), hSnap.Description(), vSnap.Description());
    return text;
}

TGSnapAbortContext::TGSnapAbortContext(TGPtr<TGDB> db, unsigned long intervalInNanoseconds)
    : mDB(db), mGeneration(db ? db->CurrentSnapGeneration() : 0),
      mInterval(intervalInNanoseconds > 0 ? double(intervalInNanoseconds) * 1e-9 : 1e-3),
      mNextCheck(Platform::SystemUptime() + mInterval)
{
}

void TGSnapAbortContext::Postpone()
{
    mNextCheck = Platform::SystemUptime() + mInterval;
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
