/*
 * Turns rectangles about a point in place: one function moves only the center, the other takes the
 * bounds of the turned corners.
 */
#include "Tessagramdb/Geometry/Rotation.h"

#include "QuorCommon/TGMatrix3x3.h"

void NewRtRect(TGRect& rectangle, const TGPoint& centre, double angle, const TGPoint& about)
{
    TGPoint turned = centre;
    turned.Rotate(angle, about);
    rectangle = TGRect(turned, rectangle.Width() / 2, rectangle.Height() / 2);
}

void RotateRect(TGRect& rectangle, const TGPoint& about, double angle)
{
    rectangle.Transform(TGMatrix3x3().Rotate(angle, about));
}
