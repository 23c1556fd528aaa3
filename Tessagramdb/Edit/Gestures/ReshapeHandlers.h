#pragma once

#include "Tessagramdb/Edit/Gestures/TGStretchHandlerBase.h"

/// Changes the target alone, by one of the handles that it has in reshape mode.
class TGReshapeHandler : public TGStretchHandlerBase
{
protected:
    void Commit() override;
    TGRect CalcInvalidRect() override;
    void Draw(TGStrokeworks* env, TGRect dirty) override;

    /// A copy of the target as the pointer would make it.
    TGObject CreateModifiedObject() const override = 0;
};

/// Moves an end of an arc along its ellipse, or changes the radius.
class TGReshapeArcHandler : public TGReshapeHandler
{
protected:
    void Tracking() override;
    TGObject CreateModifiedObject() const override;

private:
    void AdjustArcEndPt(TGObject& arc, long long handle) const;
};

/// Makes an oval the circle through the pointer.
class TGReshapeCircleHandler : public TGReshapeHandler
{
protected:
    TGObject CreateModifiedObject() const override;
};

/// The angle at which the point lies on the arc's ellipse.
void NewAngle(TGObject arc, TGPoint point, double& angle);
