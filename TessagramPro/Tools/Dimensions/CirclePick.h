#pragma once

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Operations/Picking.h"

/// The circle, arc of one or round corner that a dimension of its radius is placed on.
struct CirclePick
{
    explicit CirclePick(TGPtr<TGDB> db) : pick(db) {}

    bool PickAt(TGPoint where);
    /// In degrees, to where the arrow of a dimension with its value at the place touches the circle or arc.
    double AngleToward(TGPoint place, bool isDiameter = false) const;
    /// Highlighted, with its handles.
    void Draw(TGPtr<TGDB> db, TGStrokeworks* env) const;

    PickInfoRec pick;
    TGPoint centre;
    double radius = 0;
};

/// What a press comes to that picked none.
bool NoCircleAt(TGPtr<TGDB> db, TGPoint where);
/// A preview: the circle that a press would pick.
void HighlightCircleUnderPointer(TGPtr<TGDB> db, TGStrokeworks* env);
