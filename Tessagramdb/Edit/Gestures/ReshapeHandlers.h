#pragma once

#include "Tessagramdb/Edit/Gestures/StretchedCopyHandler.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

/// Changes the target alone, by one of the handles that it has in reshape mode.
class TGReshapeHandler : public StretchedCopyHandler
{
protected:
    bool Differs(const TGObject&) const override { return !Offset().Null(); }
    /// Its fill would cover what the outline is being fitted to.
    bool HidesFill() const override { return TGUserDefaults::HideReshapeFill(); }
};

/// Moves an end of an arc along its ellipse, or changes the radius.
class TGReshapeArcHandler : public TGReshapeHandler
{
protected:
    void Tracking() override;
    TGObject StretchedCopy() const override;

private:
    void AdjustArcEndPt(TGObject& arc, long long handle) const;
};

/// Makes an oval the circle through the pointer.
class TGReshapeCircleHandler : public TGReshapeHandler
{
protected:
    TGObject StretchedCopy() const override;
};

/// The angle at which the point lies on the arc's ellipse.
void NewAngle(TGObject arc, TGPoint point, double& angle);
