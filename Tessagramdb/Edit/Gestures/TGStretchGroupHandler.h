#pragma once

#include "Tessagramdb/Edit/Gestures/StretchHandlers.h"
#include "Tessagramdb/Object/TGObject.h"

/// Stretches plain groups like any object. Dimensions and leaders are rebuilt from the dragged handle, member
/// by member; if members are missing, they are treated as plain groups. Attached objects cannot be stretched.
class TGStretchGroupHandler : public TGStretchHandler
{
protected:
    void BeginSession() override;
    void EndSession() override;
    void Tracking() override;
    void Commit() override;
    TGRect CalcInvalidRect() override;
    void Draw(TGStrokeworks* env, TGRect dirty) override;

private:
    bool IsRebuilt() const;
    /// Returns an empty object if the gesture changes nothing.
    TGObject CreateModifiedObject() const override;
    /// For the handles of a leader's text.
    TGObject WithTextStretched() const;
    void ShowMeasure() const;

    TGGroupType mKind = TGGroupType::plain;
    unsigned long mMember = 0; ///< the member that the handle belongs to
    TGObject mWorkingCopy;
};
