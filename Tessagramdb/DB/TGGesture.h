#pragma once

#include "QuorCommon/TGPtr.h"

#include <optional>

class TGDB;

/// Combines everything that happens to a drawing during its lifetime into one undo step, or into none if
/// nothing changes. Since that is only known at the end, the undo history remains unchanged until then,
/// including the steps that can be redone. Steps that are opened in the meantime (with TGDB::SetUndo() and
/// similar functions) become part of the gesture, and so do other gestures.
class TGGesture
{
public:
    explicit TGGesture(TGPtr<TGDB> db);
    ~TGGesture() { Keep(); }
    TGGesture(const TGGesture&) = delete;
    TGGesture& operator=(const TGGesture&) = delete;

    // These end the gesture, and return whether it had changed any object.

    bool Keep();
    /// Reverts the changes, and leaves the undo history as it was.
    bool Discard();

private:
    TGPtr<TGDB> mDB; ///< null after the gesture has ended, or if it joined another one
};

/// Makes a separate undo step of the open gesture's changes so far. Later changes belong to the next step.
void BeginNextStep(TGPtr<TGDB> db);
/// The number that the open gesture will have in the undo history if it is kept. Empty if no gesture is open.
std::optional<long> StepOfOpenGesture(const TGDB& db);
