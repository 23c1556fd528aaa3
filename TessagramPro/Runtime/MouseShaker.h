#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"

#include <vector>

class TGDB;

/// One stroke of the mouse, from turn to turn. Times are ticks of 1/60 s.
struct MouseMove
{
    MouseMove(TGPoint point, long time);
    /// From the end of the stroke before.
    MouseMove(const MouseMove& previous, TGPoint point, long time);

    void SetB(TGPoint point, double newLength, long time);
    void CalcFast();

    TGPoint A, B;
    long startTime, endTime;
    double length = 0;
    bool fast = false;
};

/// Recognises a shake of the mouse: three quick strokes back and forth.
class MouseShaker
{
public:
    /// To be told every position. True, with a tap, at the one that completes a shake.
    bool ShookMouse(TGPtr<TGDB> db, TGPoint point);

    long LastIndex() const { return long(mStrokes.size()) - 1; }
    long NbrFast() const;
    /// Strokes that began too long ago stop counting.
    void Review(long now);
    /// Logs how long the first three fast strokes took.
    void ReportFast() const;

private:
    void Record(TGPoint point, long now);

    std::vector<MouseMove> mStrokes;
    long mLastShake = 0;
};

/// By the shaker that all tools share; never while gUseMouseShaker is off.
bool ShookMouse(TGPtr<TGDB> db, TGPoint point);
