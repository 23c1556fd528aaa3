#pragma once

#include "QuorCommon/TGPtr.h"

class TGDB;

/// Lives while a press of a key is carried out. What the key repeats while it is held belongs to the step
/// that its press has made; the next press makes a step of its own.
class TGKeyStep
{
public:
    TGKeyStep(TGPtr<TGDB> db, bool repeats);
    ~TGKeyStep();
    TGKeyStep(const TGKeyStep&) = delete;
    TGKeyStep& operator=(const TGKeyStep&) = delete;

    /// Whether Shift or Alt (BMU::kShiftKey, kOptionKey) is held to choose something else with the mouse.
    /// While a key is carried out they are part of it.
    static bool HasModifierOfMouse(unsigned short keyCode);

private:
    TGPtr<TGDB> mDB;
    unsigned long mOpened = 0; ///< how many steps the drawing had opened before
    long mDone = 0;            ///< the last one that changed something
    bool mJoins = false;
};
