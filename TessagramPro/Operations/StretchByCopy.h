#pragma once

#include "Tessagramdb/Edit/Gestures/TGStretchHandlerBase.h"
#include "Tessagramdb/Object/TGObject.h"

/// For a kind of a plug-in whose handles change more than a point: while a handle is dragged, a copy of the
/// object shows what becomes of it, and at the end takes its place.
class CopyStretchHandler : public TGStretchHandlerBase
{
protected:
    /// Always from the object as it was, so that the way of the pointer leaves no trace.
    virtual TGObject Stretched(const TGObject& object) const = 0;
    virtual bool IsChange(const TGObject& /*before*/, const TGObject& /*after*/) const { return true; }

    void BeginSession() override { mShown = TGObject(); }
    void EndSession() override { mShown = TGObject(); }
    void Tracking() override;
    TGRect CalcInvalidRect() override { return mShown.EmptyObject() ? TGRect() : FeedbackBounds(mShown); }
    void Draw(TGStrokeworks* env, TGRect dirty) override;
    void Commit() override;

private:
    TGObject mShown;
};
