#pragma once

#include "Tessagramdb/Edit/Gestures/TGStretchHandlerBase.h"
#include "Tessagramdb/Object/TGObject.h"

/// For kinds that determine themselves what moving one of their handles does. A changed copy follows the
/// pointer, and replaces the target at the end.
class StretchedCopyHandler : public TGStretchHandlerBase
{
protected:
    /// Returns a changed copy of the target. Each copy starts from the original target, so that only the last
    /// position of the pointer matters.
    virtual TGObject StretchedCopy() const = 0;
    virtual bool Differs(const TGObject& /*copy*/) const { return true; }
    /// Whether the copy has no fill while it follows the pointer.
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
