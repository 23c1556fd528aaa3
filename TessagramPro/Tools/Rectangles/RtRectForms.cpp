/*
 * Varies the tracking of RtRectDraw for rectangles around a center line and for ovals. The center
 * line forms take the first two points as the middle of the shape, so the length of that line
 * counts and the third point sets only the width. The oval forms change the kind of object and the
 * edit bar. RtOvalDrawCL combines both: it gets its geometry, readout and typing from
 * RtRectDrawCL.
 */
#include "TessagramPro/Tools/Rectangles/RtRectForms.h"

#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Typing/ReadOuts.h"
#include "TessagramPro/Typing/TypedGeometry.h"
#include "Tessagramdb/Commands/ToolRemark.h"

using T = TGObjectType;

namespace {

QString Title(const QString& key)
{
    return GetTessagramProLocalizedCStr255(key);
}

void SetUpWidth(FernEdit& edit, const QString& title)
{
    edit.SetUpLength(Title(title), GetTessagramProLocalizedCStr255(u"Width:"_qs));
}

} // namespace

// Around a center line

void RtRectDrawCL::SetUpOurEditWindow(FernEdit& edit) const
{
    edit.SetUpLengthAngle(Title(u"Edit - Line"_qs));
}

void RtRectDrawCL::ShowOurLineInfo(FernEdit& edit, TGPoint start, TGPoint end) const
{
    ShowLengthAngPts(mPressTime, edit, start, end);
}

// Unlike the base class, this edits length as well as angle, because the line's ends limit the
// shape.
bool RtRectDrawCL::EditOurLineInfo(FernEdit& edit, TGPoint start, TGPoint& end)
{
    return EditTwoPoints(edit, start, end, fromCentre, end);
}

// The offset leads from the center line to the third point, and adding it at one end and
// subtracting it at the other gives opposite corners. A line from (0, 0) to (100, 0) and a third
// point (60, 20) give (100, 20) and (0, -20), a shape of 100 by 40. GetRotatedRect gets false
// because the first point is already mirrored here.
void RtRectDrawCL::SetOurRectOvalObj(TGPoint first, TGPoint second, TGPoint third)
{
    const TGPoint offset = third - PerpendicularPt(first, second, third);
    if (fromCentre)
        first = first * 2 - second;
    if (ourObject.WhatObjInSet(T::rect, T::oval))
        Pts2DataRect(second + offset, first - offset, ourObject);
    else
        GetRotatedRect(second + offset, first - offset, false, ourObject);
}

void RtRectDrawCL::ResetOurEditWindow(FernEdit& edit) const
{
    SetUpWidth(edit, u"Edit - Rectangle"_qs);
}

void RtRectDrawCL::ShowOurRectInfo(FernEdit& edit) const
{
    ShowLength(mPressTime, edit, 2 * LineLength(PerpendicularPt(firstPt, secondPt, thirdPt), thirdPt));
    SayInStrip(u"Click half the width away from the center line"_qs); // the tip describes both modes
}

// The third point is rebuilt only if the width changed, so accepting the offered value leaves it
// in place. A typed width of 50 puts it 25 from the line, beside the second point. The first two
// points must differ, or there is no direction to work from.
bool RtRectDrawCL::EditOurRectPts(FernEdit& edit, TGPoint first, TGPoint second, TGPoint& third) const
{
    const TGPoint along = (second - first).Normalized(), across(-along.v, along.h);
    const double offered = 2 * std::abs(across.Dot(third - second));
    double width = offered;
    const bool accepted = edit.EditLength(width);
    if (width != offered)
        third = second + across * width / 2;
    return accepted;
}

// Ovals

void RtOvalDraw::InitOurObject()
{
    // The qualified name is needed: the override without parameters hides the base overload that
    // takes the two kinds.
    RtRectDraw::InitOurObject(T::oval, T::rOval);
}

void RtOvalDraw::ResetOurEditWindow(FernEdit& edit) const
{
    edit.SetUpTwoLengthsPlusAreaPerimeter(Title(u"Edit - Ellipse"_qs));
}

void RtOvalDraw::ShowOurRectInfo(FernEdit& edit) const
{
    ShowOvalInfoPlusAreaPerimeter(mPressTime, edit, ourObject);
}

void RtOvalDrawCL::InitOurObject()
{
    RtRectDraw::InitOurObject(T::oval, T::rOval);
}

void RtOvalDrawCL::ResetOurEditWindow(FernEdit& edit) const
{
    SetUpWidth(edit, u"Edit - Ellipse"_qs);
}
