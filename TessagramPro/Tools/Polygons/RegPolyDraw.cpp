#include "TessagramPro/Tools/Polygons/RegPolyDraw.h"

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Operations/ObjectTransforms.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramPro/Tools/Polygons/RegularPolygon.h"
#include "TessagramPro/Typing/ReadOuts.h"
#include "Tessagramdb/DB/TGProcedural.h"

void RegPolyDraw::AddExtraObjs()
{
    const double size = 2 * LineLength(mStartPt, mEndPt);
    // The first corner lies to the right, or half a step further when a side shall face the pointer.
    const bool facesSide = mShift && !mAcrossCorners;
    mPolygon = RegularPolygon(mSides, mAcrossCorners, size).GetObj(mShift ? facesSide : mFlipped, mStartPt);
    if (mShift && size > 0)
        RotateTheObj(mDB, &mPolygon, -GetAngle(mStartPt, mEndPt), mStartPt);
}

void RegPolyDraw::DrawOurObject()
{
    DrawObj(mDB, mBuffer, mPolygon, kStrokeDraw);
}

void RegPolyDraw::PlaceOurObject()
{
    if (EmptyObject(mLine))
        return;
    mLine = mPolygon;
    LineDraw::PlaceOurObject();
}

void RegPolyDraw::SetUpOurEditWindow(FernTwoPtEdit& edit) const
{
    edit.SetUpLength(GetTessagramProLocalizedCStr255(u"Edit-Reg Polygon"_qs), u"Size:"_qs);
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
