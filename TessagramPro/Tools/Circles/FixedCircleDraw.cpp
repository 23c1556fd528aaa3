/*
 * Centers a circle of a given real-world diameter on the clicked point, and skips drawing it if
 * the diameter is 0.
 */
#include "TessagramPro/Tools/Circles/FixedCircleDraw.h"

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Text/UnitConversions.h"

void FixedCircleDraw::InitOurObject()
{
    // ScaleToLocal gets the radius, not the diameter.
    GetCircleObj(mFirstPt, ScaleToLocal(mDB, mDiameter / 2), mOurObject);
    mObjPt = mFirstPt;
}

void FixedCircleDraw::DrawOurObject()
{
    if (mDiameter != 0)
        DrawObj(mDB, mBuffer, mOurObject, kStrokeDraw);
}
