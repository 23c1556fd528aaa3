/*
 * Turns a center and a pointer position into a regular polygon whose size is twice their distance.
 * A typed size goes the opposite way, from a number back to an end point. The variant with a fixed
 * size needs no distance and rebuilds its polygon at each current point.
 */
#include "TessagramPro/Tools/Polygons/RegPolyDraw.h"

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Operations/ObjectTransforms.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramPro/Tools/Polygons/RegularPolygon.h"
#include "TessagramPro/Typing/ReadOuts.h"

TGObject RegPolyDraw::Result() const
{
    const auto [centre, pointer] = mLine.Line();
    const double size = 2 * LineLength(centre, pointer);
    // The first corner is to the right, or half a step farther if a side must face the pointer.
    const bool facesSide = mShift && !mAcrossCorners;
    TGObject polygon =
        RegularPolygon(mSides, mAcrossCorners, size).GetObj(mShift ? facesSide : mFlipped, centre);
    // With Shift, a hexagon measured across its sides starts with a corner at 30 degrees, so the
    // midpoint of a side is at 0, and this turn brings it to the pointer. At size 0 there is no
    // direction to follow.
    if (mShift && size > 0)
        RotateTheObj(mDB, &polygon, -GetAngle(centre, pointer), centre);
    return polygon;
}

void RegPolyDraw::SetUpOurEditWindow(FernTwoPtEdit& edit) const
{
    edit.SetUpLength(GetTessagramProLocalizedCStr255(u"Edit - Regular Polygon"_qs),
                     mAcrossCorners ? u"Diameter:"_qs : u"Size:"_qs);
}

void RegPolyDraw::ShowOurLineInfo(FernTwoPtEdit& edit) const
{
    ShowLength(mPressTime, edit, 2 * LineLength(mStartPt, mEndPt));
}

bool RegPolyDraw::EditOurLineInfo(FernTwoPtEdit& edit, TGPoint& end)
{
    const double half = LineLength(mStartPt, mEndPt);
    double size = 2 * half;
    const bool accepted = edit.EditLength(size);
    // An unchanged size keeps the exact end point, without rounding through angle and radius. If
    // 10 becomes 16, the end moves to 8 from the center at the same angle.
    if (size == 2 * half)
        end = mEndPt;
    else
        end = RadialPt(mStartPt, half > 0 ? GetAngle(mStartPt, mEndPt) : 0, std::abs(size) / 2);
    return accepted;
}

void FixedRegularPolyDraw::SetOurObject()
{
    mOurObject = RegularPolygon(mSides, mAcrossCorners, ScaleToLocal(mDB, mSize)).GetObj(mFlipped, mCurPt);
    mObjPt = mCurPt;
}

void FixedRegularPolyDraw::DrawOurObject()
{
    DrawObj(mDB, mBuffer, mOurObject, kStrokeDraw);
}
