/*
 * Shows measurements while a tool is tracking the pointer, as a text read-out through `ShowLocRec`
 * or `ShowLocationPt`, as values in the edit bar, or as both. Functions with a `pressTime` update
 * the read-out at once but the bar only when `BarIsDue` says so; those without it write to the bar
 * immediately. The bar shows only values for which the tool has set up a field, so the set-up has
 * to match the function called.
 */
#include "TessagramPro/Typing/ReadOuts.h"

#include "Platform/Clock.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Geometry/ObjectAngles.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Text/UnitText.h"
#include "TessagramPro/Typing/ShowLocRec.h"
#include "Tessagramdb/Dimensions/InformArea.h"
#include "Tessagramdb/Dimensions/LengthText.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

namespace {

// Keeps a quick click from filling the bar. `pressTime` must come from the same clock: if the
// limit is 0.25 and the press was at 10, the bar follows from 10.25 on.
bool BarIsDue(double pressTime)
{
    return Platform::Time() - pressTime >= TGUserDefaults::QuickClickTime();
}

// Uses the units of the edit, not those of the drawing directly, so that a scale set with
// `SetList` applies to the read-out as well as to the bar.
QString LengthText(const FernEdit& edit, double length, bool accurate = false)
{
    return accurate ? UnitsToAccurateString(edit.GetUnits(), length) : UnitsToString(edit.GetUnits(), length);
}

// The suffix marks only the read-out. The bar gets the plain length, whose label was chosen in the
// set-up.
void ShowDistance(double pressTime, FernEdit& edit, double length, aShowLocSuffix suffix)
{
    ShowLocRec(edit.DB(), kShowLength, LengthText(edit, length), suffix);
    if (BarIsDue(pressTime))
        edit.ShowLength(length);
}

// Takes the angle from `DirectionOf`, as the bar does, so that both agree even before the pointer
// has moved, when a and b coincide.
void ReadOutVector(const FernEdit& edit, const TGPoint& a, const TGPoint& b, aShowLocSuffix suffix)
{
    ShowLocRec(edit.DB(), kShowLength, kShowAngle, LengthText(edit, LineLength(a, b)),
               AngleToStringR(edit.DirectionOf(a, b), edit.GetUnits()), suffix);
}

void ShowVector(double pressTime, FernEdit& edit, const TGPoint& a, const TGPoint& b, aShowLocSuffix suffix)
{
    ReadOutVector(edit, a, b, suffix);
    if (BarIsDue(pressTime))
        edit.ShowLengthAngle(LineLength(a, b), edit.DirectionOf(a, b));
}

} // namespace

void ShowOnePointInfo(double pressTime, FernEdit& edit, const TGPoint& point)
{
    ShowLocationPt(edit.DB(), point);
    if (BarIsDue(pressTime))
        edit.ShowPoint(point);
}

void ShowLength(double pressTime, FernEdit& edit, double length)
{
    ShowDistance(pressTime, edit, length, kNoSuffix);
}

void ShowLength2Pts(double pressTime, FernEdit& edit, const TGPoint& a, const TGPoint& b)
{
    ShowDistance(pressTime, edit, LineLength(a, b), kNoSuffix);
}

void ShowRadius2Pts(double pressTime, FernEdit& edit, const TGPoint& a, const TGPoint& b)
{
    ShowDistance(pressTime, edit, LineLength(a, b), kRadiusSuffix);
}

// The distance from a to b is the whole diameter, not the radius. Area and perimeter are derived
// from it and appear only in the bar.
void ShowDiameter2Pts(TGPtr<TGDB> db, double pressTime, FernEdit& edit, const TGPoint& a, const TGPoint& b)
{
    ShowLocRec(db, kShowLength, LengthText(edit, LineLength(a, b)), kDiameterSuffix);
    if (BarIsDue(pressTime))
        edit.ShowDiameterPlusAreaPerimeter(LineLength(a, b));
}

void ShowAnglePts(double pressTime, FernEdit& edit, const TGPoint& a, const TGPoint& b)
{
    ShowLocRec(edit.DB(), kShowAngle, AngleToStringR(edit.DirectionOf(a, b), edit.GetUnits()));
    if (BarIsDue(pressTime))
        edit.ShowAngle(edit.DirectionOf(a, b));
}

void ShowLengthAngPts(double pressTime, FernEdit& edit, const TGPoint& a, const TGPoint& b)
{
    ShowVector(pressTime, edit, a, b, kNoSuffix);
}

void ShowRadiusAngPts(double pressTime, FernEdit& edit, const TGPoint& a, const TGPoint& b)
{
    ShowVector(pressTime, edit, a, b, kRadiusSuffix);
}

void ShowLengthAndAng(double pressTime, FernEdit& edit, const TGObject& line)
{
    const auto [a, b] = line.Line();
    ShowLengthAngPts(pressTime, edit, a, b);
}

// The vertical difference depends on the drawing, which is why `GetDY` needs it and `GetDX`
// doesn't.
void ShowTwoPtsDXDY(double pressTime, FernTwoPtEdit& edit, const TGPoint& a, const TGPoint& b)
{
    ShowLocRec(edit.DB(), kShowX, kShowY, LengthText(edit, GetDX(a, b)),
               LengthText(edit, GetDY(edit.DB(), a, b)), kDeltaSuffix, kDeltaSuffix);
    if (BarIsDue(pressTime))
        edit.ShowTwoPtsDXDY(a, b);
}

// The read-out gives length and angle, while the bar gets the offsets in x and y.
void ShowLengthToPt(double pressTime, FernTwoPtEdit edit, const TGObject& line)
{
    const auto [a, b] = line.Line();
    ReadOutVector(edit, a, b, kNoSuffix);
    if (BarIsDue(pressTime))
        edit.ShowTwoPtsDXDY(a, b);
}

void ShowRectInfo(double pressTime, FernEdit& edit, const TGRect& rect)
{
    ShowLocRec(edit.DB(), kShowX, kShowY, LengthText(edit, rect.Width()), LengthText(edit, rect.Height()));
    if (BarIsDue(pressTime))
        edit.ShowTwoLengths(rect.Width(), rect.Height());
}

// A rectangle of 4 by 3 shows an area of 12 and a perimeter of 14, in the bar only.
void ShowRectInfoPlusAreaPerimeter(double pressTime, FernEdit& edit, const TGRect& rect)
{
    ShowRectInfo(pressTime, edit, rect);
    if (BarIsDue(pressTime))
        edit.ShowAreaPerimeter(rect.Width() * rect.Height(), 2 * (rect.Width() + rect.Height()));
}

// Width and height come from the rectangle, but area and perimeter are computed from the object
// itself, since the products for a rectangle don't hold for an oval.
void ShowOvalInfoPlusAreaPerimeter(double pressTime, FernEdit& edit, const TGObject& oval)
{
    ShowRectInfo(pressTime, edit, oval.UnRtRect());
    if (BarIsDue(pressTime))
        edit.ShowAreaPerimeter(ObjectArea(&oval), ObjectPerimeter(&oval));
}

void ShowPointInfo(FernEdit& edit, const TGPoint& point)
{
    edit.ShowPoint(point);
}

void ShowAngleOnly(FernEdit& edit, double angle)
{
    edit.ShowAngle(angle);
}

void ShowRadiusOnly(FernEdit& edit, const TGPoint& a, const TGPoint& b)
{
    edit.ShowLength(LineLength(a, b));
}

// Both displays get the same `accurate`, so that they don't show the offset with different
// precision.
void ShowOffsetOnly(FernEdit& edit, double offset, bool accurate)
{
    ShowLocRec(edit.DB(), kShowLength, LengthText(edit, offset, accurate));
    edit.ShowLength(offset, accurate);
}

void ShowOffsetAndNumber(FernEdit& edit, double offset, short number, bool accurate)
{
    ShowLocRec(edit.DB(), kShowLength, kShowNumber, LengthText(edit, offset, accurate), MakeNStr(number));
    edit.ShowLengthInt(offset, number, accurate);
}

// The width of the arc's rectangle is the diameter of its circle. The sweep loses its sign, so an
// arc of -90 degrees shows 90. With a diameter of 10, the radius is 5 and the chord about 7.07.
void ShowExtensionArcInfo(FernExtArcEdit& edit, const TGObject& arc)
{
    const double diameter = arc.UnRtRect().Width();
    const double sweep = std::abs(GetArcAngle(arc));
    edit.ShowRadArcAngCLgth(diameter / 2, sweep, CalcChordLength(diameter, sweep));
}

void ShowArcChordInfo(FernArcChordEdit& edit, double height, const TGObject&)
{
    edit.ShowLength(height);
}
