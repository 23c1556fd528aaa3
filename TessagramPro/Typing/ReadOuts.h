#pragma once

#include "TessagramPro/Typing/CoupledEdits.h"

// These show a tool's geometry as values. Functions with the time of the press update the position read-out
// immediately, but the edit bar only when the press has lasted too long for a quick click.

void ShowOnePointInfo(double pressTime, FernEdit& edit, const TGPoint& point);
void ShowLength(double pressTime, FernEdit& edit, double length);
void ShowLength2Pts(double pressTime, FernEdit& edit, const TGPoint& a, const TGPoint& b);
void ShowRadius2Pts(double pressTime, FernEdit& edit, const TGPoint& a, const TGPoint& b);
/// Also shows the area and the perimeter of the circle.
void ShowDiameter2Pts(TGPtr<TGDB> db, double pressTime, FernEdit& edit, const TGPoint& a, const TGPoint& b);
void ShowAnglePts(double pressTime, FernEdit& edit, const TGPoint& a, const TGPoint& b);
void ShowLengthAngPts(double pressTime, FernEdit& edit, const TGPoint& a, const TGPoint& b);
void ShowRadiusAngPts(double pressTime, FernEdit& edit, const TGPoint& a, const TGPoint& b);
void ShowLengthAndAng(double pressTime, FernEdit& edit, const TGObject& line);
/// The read-out shows the deltas.
void ShowTwoPtsDXDY(double pressTime, FernTwoPtEdit& edit, const TGPoint& a, const TGPoint& b);
/// The read-out shows length and angle.
void ShowLengthToPt(double pressTime, FernTwoPtEdit edit, const TGObject& line);
void ShowRectInfo(double pressTime, FernEdit& edit, const TGRect& rect);
void ShowRectInfoPlusAreaPerimeter(double pressTime, FernEdit& edit, const TGRect& rect);
void ShowOvalInfoPlusAreaPerimeter(double pressTime, FernEdit& edit, const TGObject& oval);

void ShowPointInfo(FernEdit& edit, const TGPoint& point);
void ShowAngleOnly(FernEdit& edit, double angle);
void ShowRadiusOnly(FernEdit& edit, const TGPoint& a, const TGPoint& b);
/// These two also update the read-out.
void ShowOffsetOnly(FernEdit& edit, double offset, bool accurate);
void ShowOffsetAndNumber(FernEdit& edit, double offset, short number, bool accurate);
void ShowExtensionArcInfo(FernExtArcEdit& edit, const TGObject& arc);
void ShowArcChordInfo(FernArcChordEdit& edit, double height, const TGObject& arc);
