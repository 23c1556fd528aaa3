/*
 * Creates, compares and describes the result of a search, and tells a running search when to stop.
 */
#include "Tessagramdb/Snap/SnapRecord.h"

#include "Platform/Clock.h"
#include "Platform/Input/InputState.h"
#include "Tessagramdb/DB/TGDB.h"

// The keys are read on construction, so Reset reads them again rather than clearing the flag.
SnapRecord::SnapRecord() : keySnap(RequestedSnapTypeFromKeys() != TGSnapType::none) {}

SnapRecord::SnapRecord(TGPtr<TGDB> db, const TGPoint& point) : SnapRecord()
{
    this->db = db;
    unsnappedPt = snappedPt = hSnap = vSnap = point;
}

bool SnapRecord::operator==(const SnapRecord& other) const
{
    // The kind of snap is not compared: two records at the same place are equal even if one is a
    // vertex and the other a grid point.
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

// Converts to seconds, so 5,000,000 becomes 0.005; zero means a millisecond.
TGSnapAbortContext::TGSnapAbortContext(TGPtr<TGDB> db, unsigned long intervalInNanoseconds)
    : mDB(db), mGeneration(db ? db->CurrentSnapGeneration() : 0),
      mInterval(intervalInNanoseconds > 0 ? double(intervalInNanoseconds) * 1e-9 : 1e-3),
      mNextCheck(Platform::SystemUptime() + mInterval)
{
}

void TGSnapAbortContext::Postpone()
{
    // Delays only the check for input. A new snap generation still aborts at once.
    mNextCheck = Platform::SystemUptime() + mInterval;
}

bool TGSnapAbortContext::ShouldAbort()
{
    // Once aborted, the context stays so. The generation is compared on every call, the input only
    // when the interval is over.
    if (mAborted || !mDB || mDB->CurrentSnapGeneration() != mGeneration)
        return mAborted = true;
    const double now = Platform::SystemUptime();
    if (now < mNextCheck)
        return false;
    mNextCheck = now + mInterval;
    return mAborted = Platform::InputState::InputIsWaiting();
}
