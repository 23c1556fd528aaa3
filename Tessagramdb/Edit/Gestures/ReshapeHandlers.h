#pragma once

#include "Tessagramdb/Edit/Gestures/StretchedCopyHandler.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

/// Changes only the target, with one of the handles that it has in reshape mode.
class TGReshapeHandler : public StretchedCopyHandler
{
protected:
    bool Differs(const TGObject&) const override { return !Offset().Null(); }
    /// The fill would hide what the outline is being fitted to.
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

/// Changes an oval to a circle through the pointer.
class TGReshapeCircleHandler : public TGReshapeHandler
{
protected:
    TGObject StretchedCopy() const override;
};

/// Finds the angle at which the point lies on the ellipse of the arc.
void NewAngle(TGObject arc, TGPoint point, double& angle);
