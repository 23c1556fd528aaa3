/*
 * Turns a dragged line into a circle, an ellipse or a semicircle, and connects the edit bar to
 * that line. Result builds a new object from mLine at each call, while the edit functions work on
 * mStartPt and mEndPt and hand back a new end point. CircleDraw reuses the diameter functions by
 * mirroring the pointer through the center.
 */
#include "TessagramPro/Tools/Circles/CircleDraw.h"

#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Geometry/ObjectAngles.h"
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

TGObject OvalIn(const TGRect& rect)
{
    TGObject oval = NewToolObject(TGObjectType::oval);
    oval.SetUnRtRect(rect);
    return oval;
}

} // namespace

TGObject CircleDraw2Pts::Result() const
{
    return OvalIn(PtsToCircleRect(mLine.Line().p1, mLine.Line().p2));
}

void CircleDraw2Pts::SetUpOurEditWindow(FernTwoPtEdit& edit) const
{
    edit.SetUpLengthPlusAreaPerimeter(Text(u"Edit - Circle"_qs), Text(u"Dia:"_qs));
}

void CircleDraw2Pts::ShowOurLineInfo(FernTwoPtEdit& edit) const
{
    ShowDiameter2Pts(mDB, mPressTime, edit, mStartPt, mEndPt);
}

bool CircleDraw2Pts::EditOurLineInfo(FernTwoPtEdit& edit, TGPoint& end)
{
    return EditLengthPts(edit, mStartPt, mEndPt, end);
}

// By its center

TGObject CircleDraw::Result() const
{
    const auto [centre, pointer] = mLine.Line();
    const TGPoint corner = pointer - centre;
    const double radius = corner.Length();
    // With the center at (0, 0) and the pointer at (3, -4), the circle gets the radius 5, the
    // ellipse the half sizes 3 and 4. std::abs keeps these positive in whichever direction the
    // drag goes.
    return OvalIn(mEllipse ? TGRect(centre, std::abs(corner.h), std::abs(corner.v))
                           : TGRect(centre, radius, radius));
}

void CircleDraw::ShowOurLineInfo(FernTwoPtEdit& edit) const
{
    // std::exchange returns the old mode, so the bar is set up again only when Alt has switched
    // the shape since the last call.
    if (std::exchange(mEditShowsEllipse, mEllipse) != mEllipse) {
        if (mEllipse)
            edit.SetUpTwoLengthsPlusAreaPerimeter(Text(u"Edit - Ellipse"_qs));
        else
            SetUpOurEditWindow(edit);
    }
    if (mEllipse)
        ShowOvalInfoPlusAreaPerimeter(mPressTime, edit, Result());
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
    const TGPoint before = mEndPt, opposite = mStartPt * 2 - before; // `end` may refer to mEndPt
    const bool accepted = EditLengthPts(edit, opposite, before, end);
    // The typed diameter runs from `opposite`, but the center has to stay. With the center (0, 0),
    // the pointer (5, 0) and a typed 20, `end` arrives as (15, 0) and becomes (10, 0).
    if (end != before)
        end = mStartPt + (end - opposite) / 2;
    return accepted;
}

// Semicircles

TGObject SemiCircleDraw::Result() const
{
    const auto [from, to] = mLine.Line();
    TGObject arc = NewToolObject(TGObjectType::arc);
    // 90 minus a plane angle gives an arc angle. The extra 180 turns from the direction of the
    // drag to that of `from`, seen from the center.
    SetArcSangArcAngRectR(90 - GetAngle(from, to) - 180, mOtherSide ? -180 : 180, PtsToCircleRect(from, to),
                          arc);
    return arc;
}

void SemiCircleDraw::SetUpOurEditWindow(FernTwoPtEdit& edit) const
{
    edit.SetUpLength(Text(u"Edit - Semicircle"_qs), Text(u"Dia:"_qs));
}
