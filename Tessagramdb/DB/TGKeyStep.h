#pragma once

#include "QuorCommon/TGPtr.h"

class TGDB;

/// Exists while a key press is handled. While a key is held, its repetitions become part of the undo step of
/// the first press. The next press makes a new step.
class TGKeyStep
{
public:
    TGKeyStep(TGPtr<TGDB> db, bool repeats);
    ~TGKeyStep();
    TGKeyStep(const TGKeyStep&) = delete;
    TGKeyStep& operator=(const TGKeyStep&) = delete;

    /// Whether Shift or Alt (BMU::kShiftKey, kOptionKey) is held as a modifier for the mouse. Returns false
    /// while a key press is handled, since the modifiers then belong to that key.
    static bool HasModifierOfMouse(unsigned short keyCode);

private:
    TGPtr<TGDB> mDB;
    unsigned long mOpened = 0; ///< the number of steps that the drawing had opened before
    long mDone = 0;            ///< the last step that changed something
    bool mJoins = false;
};
