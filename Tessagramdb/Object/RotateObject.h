#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectList.h"

class TGDB;
class TGObject;
class TGObjectSpec;

// Rotates objects about a point, by an angle in radians, clockwise on the screen. Rectangles, ovals and arcs
// change to the rotated kinds (rtRect, rOval, rtArc) where necessary, and don't change back. The functions
// without db use the active drawing.

void RotateObj(TGPtr<TGDB> db, TGObject* object, double angle, TGPoint about);
void RotateObj(TGPtr<TGDB> db, unsigned long index, const TGObjectList& list, double angle, TGPoint about);
void RotateObj(TGObject* object, double angle, TGPoint about);
void RotateObj(unsigned long index, const TGObjectList& list, double angle, TGPoint about);

/// Flips the gradients of the object and its members at an axis in this direction.
void ReflectGradient(TGObject& object, double axisAngle);

/// The center of the object as its kind defines it: the insertion point of a symbol, for example.
TGPoint ObjCenterPt(const TGObject* object);
TGPoint ObjCenterPt(unsigned long index, const TGObjectList& list);

/// Invalidates the cached bounds and extents of the object and its members.
void BBoxOne(const TGObjectSpec& object);
