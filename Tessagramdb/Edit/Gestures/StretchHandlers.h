#pragma once

#include "QuorCommon/TGLine.h"
#include "Tessagramdb/Edit/Gestures/StretchGeometry.h"
#include "Tessagramdb/Edit/Gestures/TGStretchHandlerBase.h"

/// Stretches the target with a handle of its bounds, and the rest of the selection along with it. Pens keep
/// their width. With Shift, the proportions are kept.
class TGStretchHandler : public TGStretchHandlerBase
{
protected:
    void BeginSession() override;
    void Tracking() override;
    void Commit() override;
    TGRect CalcInvalidRect() override;
    void Draw(TGStrokeworks* env, TGRect dirty) override;
    TGObject CreateModifiedObject() const override;

    /// Returns the stretch for the current position of the pointer.
    virtual TGStretch Stretch() const;
    TGProportions Proportions() const { return Constraining() ? TGProportions::kept : TGProportions::free; }
    bool TargetIsAlone() const { return mSelectionCount == 1; }

private:
    unsigned long mSelectionCount = 0;
};

/// A text can be stretched only if nothing else is selected.
class TGStretchTextHandler : public TGStretchHandler
{
protected:
    TGStretch Stretch() const override;
    void Commit() override;
};

/// Moves one end of a line or dimension line, and stretches the rest of the selection along with it. Such a
/// stretch cannot rotate a horizontal or vertical line: this line leaves its axis only with Shift, and only
/// if nothing else is selected. In reshape mode, a line keeps its direction.
class TGStretchLineHandler : public TGStretchHandler
{
protected:
    void BeginSession() override;
    void Tracking() override;
    void Commit() override;
    TGRect CalcInvalidRect() override;
    void Draw(TGStrokeworks* env, TGRect dirty) override;
    TGObject CreateModifiedObject() const override;

    /// The top left corners are the moving end before and after the stretch, the bottom right corners the
    /// fixed end.
    TGStretch Stretch() const override;

private:
    /// Returns the line from the moving end to the fixed one.
    TGLine Ends() const;
    bool LeavesItsAxis() const;
};
