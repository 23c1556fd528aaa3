#pragma once

#include "TessagramPro/Geometry/Direction.h"
#include "TessagramPro/Tools/Corners/FilletCircles.h"
#include "TessagramPro/Tools/Corners/PickTwoDraw.h"
#include "Tessagramdb/Object/TGObject.h"

/// One side of a fillet that is no plain line or circle, or the line that goes with it. Curves are flattened
/// once, when it is made.
class FilletOutline
{
public:
    /// The fillet lies on the side toward the other pick.
    FilletOutline(TGPtr<TGDB> db, const CornerPick& pick, TGPoint otherPick);

    /// On which the centres of the circles lie that touch it.
    TGObject Parallel(double radius) const;
    /// The leg that is nearest to the point, which becomes its place there. A line is endless.
    TGLine LegAt(TGPoint& point) const;
    bool IsLine() const { return mPath.ObjectType() == TGObjectType::line; }
    /// From the leg that was picked.
    double DistanceTo(TGPoint pointer) const { return mLeg.Distance(pointer); }

private:
    TGObject mPath;
    TGLine mLeg;
    aDirection mSide;
};

/// As those of FilletCircles.h.
std::optional<FilletCircle> GetOutlineFillet(const FilletOutline& first, const FilletOutline& second,
                                             TGPoint near, double radius);
