#pragma once

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Operations/Picking.h"

/// The circle, circular arc or rounded corner whose radius or diameter is measured.
struct CirclePick
{
    explicit CirclePick(TGPtr<TGDB> db) : pick(db) {}

    bool PickAt(TGPoint where);
    /// Returns the angle in degrees at which the arrow touches the circle or arc, if the value is at `place`.
    double AngleToward(TGPoint place, bool isDiameter = false) const;
    /// Draws the object highlighted, with its handles.
    void Draw(TGPtr<TGDB> db, TGStrokeworks* env) const;

    PickInfoRec pick;
    TGPoint centre;
    double radius = 0;
};

/// Says why no circle was picked, and returns the result for the tool's press.
bool NoCircleAt(TGPtr<TGDB> db, TGPoint where);
/// Previews which circle a press would pick.
void HighlightCircleUnderPointer(TGPtr<TGDB> db, TGStrokeworks* env);
