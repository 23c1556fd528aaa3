#include "TessagramPro/Tools/Circles/CircleDraw.h"

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Geometry/ObjectAngles.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Typing/ReadOuts.h"
#include "TessagramPro/Typing/TypedGeometry.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Operations/StoreObjects.h"

namespace {

QString Text(const QString& key)
{
    return GetTessagramProLocalizedCStr255(key);
}

} // namespace

void CircleDraw2Pts::InitOurObject()
{
    LineDraw::InitOurObject();
    mObject = NewToolObject(Kind());
}

void CircleDraw2Pts::SetShape()
{
    mObject.SetUnRtRect(PtsToCircleRect(mStartPt, mEndPt));
}

void CircleDraw2Pts::DrawOurObject()
{
    mBuffer.Show([this](TGStrokeworks* env) {
        DrawPerpTangSnaps();
        DrawObj(mDB, env, mObject, kStrokeDraw);
    });
}

void CircleDraw2Pts::PlaceOurObject()
{
    mWorking = !PlaceDrawnObject(mDB, mObject, mUnselected);
}

void CircleDraw2Pts::SetUpOurEditWindow(FernTwoPtEdit& edit) const
{
    edit.SetUpLengthPlusAreaPerimeter(Text(u"Edit-Circle"_qs), Text(u"Dia:"_qs));
}

void CircleDraw2Pts::ShowOurLineInfo(FernTwoPtEdit& edit) const
{
    ShowDiameter2Pts(mDB, mPressTime, edit, mStartPt, mEndPt);
}

bool CircleDraw2Pts::EditOurLineInfo(FernTwoPtEdit& edit, TGPoint& end)
{
    return EditLengthPts(edit, mStartPt, mEndPt, end);
}

// By its centre

void CircleDraw::SetShape()
{
    const TGPoint corner = mEndPt - mStartPt;
    const double radius = corner.Length();
    mObject.SetUnRtRect(mEllipse ? TGRect(mStartPt, std::abs(corner.h), std::abs(corner.v))
                                 : TGRect(mStartPt, radius, radius));
}

void CircleDraw::ShowOurLineInfo(FernTwoPtEdit& edit) const
{
    if (std::exchange(mEditShowsEllipse, mEllipse) != mEllipse) {
        if (mEllipse)
            edit.SetUpTwoLengthsPlusAreaPerimeter(Text(u"Edit-Ellipse"_qs));
        else
            SetUpOurEditWindow(edit);
    }
    if (mEllipse)
        ShowOvalInfoPlusAreaPerimeter(mPressTime, edit, mObject);
    else
        ShowDiameter2Pts(mDB, mPressTime, edit, mStartPt * 2 - mEndPt, mEndPt);
}

bool CircleDraw::EditOurLineInfo(FernTwoPtEdit& edit, TGPoint& end)
{
    if (mEllipse) {
        TGRect typed;
        const bool accepted = EditRectInfoPlusAreaPerimeter(edit, mStartPt, mEndPt, true, typed);
        end = {typed.right, typed.bottom};
        return accepted;
    }
    const TGPoint before = mEndPt, opposite = mStartPt * 2 - before; // `end` may be mEndPt itself
    const bool accepted = EditLengthPts(edit, opposite, before, end);
    if (end != before)
        end = mStartPt + (end - opposite) / 2;
    return accepted;
}

// Half a circle

void SemiCircleDraw::SetShape()
{
    SetArcSangArcAngRectR(90 - GetAngle(mStartPt, mEndPt) - 180, mOtherSide ? -180 : 180,
                          PtsToCircleRect(mStartPt, mEndPt), mObject);
}

void SemiCircleDraw::SetUpOurEditWindow(FernTwoPtEdit& edit) const
{
    edit.SetUpLength(Text(u"Edit-Semicircle"_qs), Text(u"Dia:"_qs));
}
