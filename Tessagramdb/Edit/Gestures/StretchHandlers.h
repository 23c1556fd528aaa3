#pragma once

#include "QuorCommon/TGLine.h"
#include "Tessagramdb/Edit/Gestures/StretchGeometry.h"
#include "Tessagramdb/Edit/Gestures/TGStretchHandlerBase.h"

/// Stretches by a handle of the target's bounds, and the rest of the selection along with it. Pens keep their
/// width. With Shift the proportions stay.
class TGStretchHandler : public TGStretchHandlerBase
{
protected:
    void BeginSession() override;
    void Tracking() override;
    void Commit() override;
    TGRect CalcInvalidRect() override;
    void Draw(TGStrokeworks* env, TGRect dirty) override;
    TGObject CreateModifiedObject() const override;

    /// As the pointer stands now.
    virtual TGStretch Stretch() const;
    TGProportions Proportions() const { return Constraining() ? TGProportions::kept : TGProportions::free; }
    bool TargetIsAlone() const { return mSelectionCount == 1; }

private:
    unsigned long mSelectionCount = 0;
};

/// A text is stretched only while nothing else is selected.
class TGStretchTextHandler : public TGStretchHandler
{
protected:
    TGStretch Stretch() const override;
    void Commit() override;
};

/// Moves one end of a line or dimension line; the rest of the selection is stretched along with it. Such a
/// stretch cannot turn a level or upright line: that one leaves its axis only with Shift, selected alone. In
/// reshape mode a line keeps its direction.
class TGStretchLineHandler : public TGStretchHandler
{
protected:
    void BeginSession() override;
    void Tracking() override;
    void Commit() override;
    TGRect CalcInvalidRect() override;
    void Draw(TGStrokeworks* env, TGRect dirty) override;
    TGObject CreateModifiedObject() const override;

    /// The top left corners are the moving end before and after, the bottom right ones the fixed end.
    TGStretch Stretch() const override;

private:
    /// From the moving end to the fixed one.
    TGLine Ends() const;
    bool LeavesItsAxis() const;
};
