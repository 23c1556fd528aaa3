#pragma once

#include "Tessagramdb/Edit/Gestures/StretchHandlers.h"
#include "Tessagramdb/Object/TGObject.h"

/// A plain group is stretched like any object. Dimensions and leaders are built anew, member by member, from
/// the handle that is dragged; one whose members are not all there counts as plain. What is attached cannot
/// be stretched.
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
    /// Empty when the gesture changes nothing.
    TGObject CreateModifiedObject() const override;
    /// For the handles of a leader's text.
    TGObject WithTextStretched() const;
    void ShowMeasure() const;

    TGGroupType mKind = TGGroupType::plain;
    unsigned long mMember = 0; ///< the one that the handle belongs to
    TGObject mWorkingCopy;
};
