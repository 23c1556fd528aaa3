#pragma once

#include "QuorCommon/TGPtr.h"

#include <optional>

class TGDB;

/// Makes all that happens to a drawing while it lives one undo step, or none. Whether a gesture changes
/// anything is known only at its end, so until then the history stays as it is, with all that can be redone.
/// Steps that are opened meanwhile (TGDB::SetUndo and its kin) join the gesture; so does another gesture.
class TGGesture
{
public:
    explicit TGGesture(TGPtr<TGDB> db);
    ~TGGesture() { Keep(); }
    TGGesture(const TGGesture&) = delete;
    TGGesture& operator=(const TGGesture&) = delete;

    // Each ends the gesture, and tells whether it had changed an object.

    bool Keep();
    /// Takes the changes back, without a trace in the history.
    bool Discard();

private:
    TGPtr<TGDB> mDB; ///< null once it has ended, and for one that joined another
};

/// What the open gesture has changed so far becomes a step of its own, and what follows belongs to the next.
void BeginNextStep(TGPtr<TGDB> db);
/// The number that the open gesture will have in the history, if it is kept. None while no gesture is open.
std::optional<long> StepOfOpenGesture(const TGDB& db);
