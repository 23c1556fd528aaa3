#pragma once

#include "TessagramPro/Geometry/Direction.h"
#include "TessagramPro/Tools/Corners/FilletCircles.h"
#include "TessagramPro/Tools/Corners/PickTwoDraw.h"
#include "Tessagramdb/Object/TGObject.h"

/// One of the two outlines that a fillet connects, if at least one of them is neither a line nor a circle.
/// Curves are flattened once, in the constructor.
class FilletOutline
{
public:
    /// The fillet lies on the side toward the other pick.
    FilletOutline(TGPtr<TGDB> db, const CornerPick& pick, TGPoint otherPick);

    /// Returns the parallel on which the centers of all circles lie that touch the outline and have this
    /// radius.
    TGObject Parallel(double radius) const;
    /// Returns the segment nearest to `point`, and moves `point` onto it. A line counts as infinite.
    TGLine LegAt(TGPoint& point) const;
    bool IsLine() const { return mPath.ObjectType() == TGObjectType::line; }
    /// Returns the distance from the picked segment.
    double DistanceTo(TGPoint pointer) const { return mLeg.Distance(pointer); }

private:
    TGObject mPath;
    TGLine mLeg;
    aDirection mSide;
};

/// Like the functions in FilletCircles.h.
std::optional<FilletCircle> GetOutlineFillet(const FilletOutline& first, const FilletOutline& second,
                                             TGPoint near, double radius);
