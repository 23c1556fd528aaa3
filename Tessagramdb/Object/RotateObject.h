#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectList.h"

class TGDB;
class TGObject;
class TGObjectSpec;

// Turning objects by an angle about a point, clockwise on the screen. Rectangles, ovals and arcs that cannot
// stay what they are become the turned kinds, for good. Without a drawing the active one is meant.

void RotateObj(TGPtr<TGDB> db, TGObject* object, double angle, TGPoint about);
void RotateObj(TGPtr<TGDB> db, unsigned long index, const TGObjectList& list, double angle, TGPoint about);
void RotateObj(TGObject* object, double angle, TGPoint about);
void RotateObj(unsigned long index, const TGObjectList& list, double angle, TGPoint about);

/// As the gradient, or those of the members, look in a mirror along an axis in that direction.
void ReflectGradient(TGObject& object, double axisAngle);

/// The point that counts as the object's middle.
TGPoint ObjCenterPt(const TGObject* object);
TGPoint ObjCenterPt(unsigned long index, const TGObjectList& list);

/// Bounds and extents are to be computed anew, those of a group's members as well.
void BBoxOne(const TGObjectSpec& object);
