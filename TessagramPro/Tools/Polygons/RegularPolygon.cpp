/*
 * Computes the corners of a regular polygon at equal angles around its center, and closes them
 * into an object with the tool's attributes.
 */
#include "TessagramPro/Tools/Polygons/RegularPolygon.h"

#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Operations/PolygonObjects.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/StoreObjects.h"

TGObject RegularPolygon::GetObj(bool flipped, TGPoint centre) const
{
    constexpr short kFewestSides = 3;
    // With two sides, the cosine below would be that of 90 degrees, and with none, the step would
    // be a division by zero.
    const short sides = std::max(mSides, kFewestSides);
    const double step = 360.0 / sides;
    // For six sides and size 10, the radius is 5 across corners, but 5 / cos(30°), about 5.77,
    // across sides.
    const double radius = mSize / 2 / (mAcrossCorners ? 1 : std::cos(Degrees2Radians(step / 2)));

    std::vector<TGPoint> corners;
    for (short corner = 0; corner < sides; ++corner)
        corners.push_back(RadialPt(centre, (flipped ? step / 2 : 0) + corner * step, radius));

    TGObject polygon = ClosedPolygon(corners);
    ApplyToolAttributesToObject(polygon);
    return polygon;
}

TGObject RegularPolygon::GetObj(TGPoint centre) const
{
    return GetObj(false, centre);
}
