/*
 * Draws an arc whose sweep is measured by an ArcSetter from the pointer's direction around the
 * center. The setter is made once, after the line phase, and keeps its direction between moves, so
 * the sweep can pass 180°. The object's sweep is positive clockwise, whereas the angle that is
 * shown and typed is positive counterclockwise, so the sign changes on the way in and out.
 */
#include "TessagramPro/Tools/Arcs/ArcDraw.h"

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Geometry/ObjectAngles.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Text/UnitText.h"
#include "TessagramPro/Typing/ReadOuts.h"
#include "TessagramPro/Typing/ShowLocRec.h"
#include "TessagramPro/Typing/TypedGeometry.h"
#include "Tessagramdb/DB/TGDB.h"

void ArcDraw::InitOurObject()
{
    ThreePointDraw::InitOurObject();
    // Must follow the base call, because the setter writes the start angle and radius into
    // mObject. SetOurObject dereferences mSetter and relies on this having run.
    mSetter.emplace(mPt1, mPt2, mPt3, mObject);
}

void ArcDraw::SetOurObject()
{
    if (mShift)
        mDB->Restrict(mPt1, mPt3);
    mSetter->SetTheArc(mPt3, mObject);
}

void ArcDraw::DrawOurObject(TGStrokeworks* env) const
{
    DrawObj(mDB, env, mObject, kStrokeDraw);
}

/// An arc without a sweep would be invisible, so it isn't placed.
void ArcDraw::PlaceOurObject()
{
    if (GetArcAngle(mObject) != 0)
        ThreePointDraw::PlaceOurObject();
}

void ArcDraw::SetUpLineEdit()
{
    mEdit.SetUpLengthAngle(GetTessagramProLocalizedCStr255(u"Edit - Arc"_qs));
}

void ArcDraw::ShowLineInfo()
{
    ShowRadiusAngPts(mPressTime, mEdit, mPt1, mPt2);
}

bool ArcDraw::EditLineInfo()
{
    return EditTwoPoints(mEdit, mPt1, mPt2, false, mPt2);
}

void ArcDraw::SetUpObjectEdit()
{
    mEdit.SetUpArc(GetTessagramProLocalizedCStr255(u"Edit - Arc"_qs));
}

void ArcDraw::ShowObjectInfo()
{
    // A counterclockwise quarter has a sweep of −90 and is shown as 90.
    const double angle = -GetArcAngle(mObject);
    ShowLocRec(mDB, kShowAngle, OpeningToString(angle, mEdit.GetUnits()));
    mEdit.ShowArc(angle, CalcChordLength(mObject.UnRtRect().Width(), std::abs(angle)));
}

bool ArcDraw::EditObjectInfo()
{
    double angle = 0;
    const bool accepted = mEdit.EditArc(mObject, angle);
    SetArcAngle(-angle, mObject);
    return accepted;
}
