/*
 * Splits the path of the pointer into strokes and reports a shake when three of them are fast at
 * the same time. Each position goes through Record, which extends the last stroke or starts a new
 * one, then through Review, which lets old strokes expire, and then the fast ones are counted. A
 * shake clears the strokes and starts a rest, during which positions are ignored.
 */
#include "TessagramPro/Runtime/MouseShaker.h"

#include "Platform/Clock.h"
#include "QuorCommon/TGLog.h"
#include "TessagramPro/Runtime/LibraryVariables.h"
#include "TessagramPro/Runtime/ToolSounds.h"

#include <algorithm>

namespace {

constexpr int kTicksPerSecond = 60;
constexpr double kFastLength = 5;
// In seconds, a fast stroke takes at most 0.1, it counts for 0.3 after its start, and the rest
// after a shake lasts about 0.83.
constexpr long kFastTicks = 6;
constexpr long kMemoryTicks = 18;
constexpr long kRestTicks = 50;
constexpr long kStrokesOfAShake = 3;
constexpr std::size_t kMostStrokesKept = 16;

} // namespace

MouseMove::MouseMove(TGPoint point, long time) : A(point), B(point), startTime(time), endTime(time) {}

// Starts where and when the previous stroke ended, so the time spent turning counts as part of the
// new stroke.
MouseMove::MouseMove(const MouseMove& previous, TGPoint point, long time)
    : MouseMove(previous.B, previous.endTime)
{
    SetB(point, LineLength(A, point), time);
}

void MouseMove::SetB(TGPoint point, double newLength, long time)
{
    B = point;
    length = newLength;
    endTime = time;
    CalcFast();
}

void MouseMove::CalcFast()
{
    // Once fast, a stroke stays fast even if it goes on slowly. After Review clears the mark, it
    // cannot return, because the stroke is then older than kFastTicks.
    fast = fast || (length > kFastLength && endTime - startTime <= kFastTicks);
}

bool MouseShaker::ShookMouse(TGPtr<TGDB>, TGPoint point)
{
    const auto now = long(Platform::Time() * kTicksPerSecond);
    if (now - mLastShake <= kRestTicks)
        return false;
    Record(point, now);
    Review(now);
    if (NbrFast() < kStrokesOfAShake)
        return false;
    mLastShake = now;
    mStrokes.clear();
    PlayTapSnd();
    return true;
}

void MouseShaker::Record(TGPoint point, long now)
{
    if (mStrokes.empty())
        return mStrokes.push_back({point, now});
    MouseMove& last = mStrokes.back();
    const double reach = LineLength(last.A, point);
    // A stroke lasts as long as the pointer gets farther from its start; the first nearer position
    // begins the next. At an equal distance, as when the pointer rests, nothing changes.
    if (reach > last.length)
        last.SetB(point, reach, now);
    else if (reach < last.length)
        mStrokes.push_back({last, point, now});
}

long MouseShaker::NbrFast() const
{
    return std::ranges::count_if(mStrokes, &MouseMove::fast);
}

void MouseShaker::Review(long now)
{
    for (MouseMove& stroke : mStrokes)
        stroke.fast = stroke.fast && now - stroke.startTime <= kMemoryTicks;
    // Slow strokes add nothing to NbrFast, so they can be dropped to keep the list short.
    if (mStrokes.size() > kMostStrokesKept)
        std::erase_if(mStrokes, [](const MouseMove& stroke) { return !stroke.fast; });
}

void MouseShaker::ReportFast() const
{
    std::vector<long> ticks;
    for (const MouseMove& stroke : mStrokes) {
        if (stroke.fast)
            ticks.push_back(stroke.endTime - stroke.startTime);
    }
    // Pads with zeros if there are fewer than three, so the indexes below are valid.
    ticks.resize(kStrokesOfAShake);
    TGLog("Shook %ld %ld %ld", ticks[0], ticks[1], ticks[2]);
}

bool ShookMouse(TGPtr<TGDB> db, TGPoint point)
{
    static MouseShaker shaker;
    // While the setting is off, positions do not even reach the shaker.
    return gUseMouseShaker && shaker.ShookMouse(db, point);
}
