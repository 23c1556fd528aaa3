#pragma once

#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Forms/BMDialogBase.h"

/// Edits a copy of a dash. Its lengths are dragged in an enlarged view, above a sample at actual size.
class TGDashEditor : public BMDialogBase
{
public:
    explicit TGDashEditor(const TGDashedLine& dash);

    const TGDashedLine& attribute() const { return mDash; }

private:
    void AddViews();
    void AddButtons();
    void plusAction();
    void subtractAction();
    void Zoom(double scale);

    TGDashedLine mDash;
    double mScale = 3;
    bool mInInches = TGUnitRecord().IsInches();
};
