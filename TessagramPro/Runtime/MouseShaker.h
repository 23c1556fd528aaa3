#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"

#include <vector>

class TGDB;

/// One stroke of the mouse, between two changes of direction. Times are in ticks of 1/60 s.
struct MouseMove
{
    MouseMove(TGPoint point, long time);
    /// Starts at the end of the previous stroke.
    MouseMove(const MouseMove& previous, TGPoint point, long time);

    void SetB(TGPoint point, double newLength, long time);
    void CalcFast();

    TGPoint A, B;
    long startTime, endTime;
    double length = 0;
    bool fast = false;
};

/// Recognizes a shake of the mouse: three quick strokes back and forth.
class MouseShaker
{
public:
    /// Must be called with every position of the pointer. Returns true, and plays a sound, when a shake is
    /// complete.
    bool ShookMouse(TGPtr<TGDB> db, TGPoint point);

    long LastIndex() const { return long(mStrokes.size()) - 1; }
    long NbrFast() const;
    /// Strokes that started too long ago do not count as fast.
    void Review(long now);
    /// Logs how long the first three fast strokes took.
    void ReportFast() const;

private:
    void Record(TGPoint point, long now);

    std::vector<MouseMove> mStrokes;
    long mLastShake = 0;
};

/// Uses one shaker for all tools. Always returns false while gUseMouseShaker is off.
bool ShookMouse(TGPtr<TGDB> db, TGPoint point);
