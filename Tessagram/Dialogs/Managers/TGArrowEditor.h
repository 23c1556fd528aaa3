#pragma once

#include "Tessagramdb/Attributes/TGLineEndType.h"
#include "Tessagramdb/Forms/BMDialogBase.h"

/// Edits a copy of a line end: its kind, its style, and its shape point, which can be dragged or typed.
class TGArrowEditor : public BMDialogBase
{
public:
    explicit TGArrowEditor(const TGLineEndType& end);

    const TGLineEndType& attribute() const { return mEnd; }

private:
    void AddStyles();
    void AddShapePoint();
    void SetShapePoint(double length, double angle);

    TGLineEndType mEnd;
};
