#pragma once

#include "Tessagramdb/Edit/Gestures/TGStretchHandlerBase.h"
#include "Tessagramdb/Object/TGObject.h"

/// For kinds that know themselves what moving one of their handles does: a changed copy follows the pointer,
/// and takes the target's place.
class StretchedCopyHandler : public TGStretchHandlerBase
{
protected:
    /// A copy of the target, always made from what the target was, so that the pointer's way leaves no trace.
    virtual TGObject StretchedCopy() const = 0;
    virtual bool Differs(const TGObject& /*copy*/) const { return true; }
    /// Of the copy while it follows the pointer.
    virtual bool HidesFill() const { return false; }

    void BeginSession() override { mShown = TGObject(); }
    void EndSession() override { mShown = TGObject(); }
    void Tracking() override;
    void Commit() override;
    TGObject CreateModifiedObject() const override;
    TGRect CalcInvalidRect() override;
    void Draw(TGStrokeworks* env, TGRect dirty) override;

private:
    TGObject mShown;
};
