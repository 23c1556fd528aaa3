#pragma once

#include "QuorCommon/TGPolygonRef.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectList.h"

class TGDB;
class TGObject;

// These move, rotate and scale whole objects in place. Angles are in degrees. Shared points and members
// change too: for a preview or for undo, pass a Copy().

void OffsetListR(TGObjectList list, TGPoint offset);

/// Rotates clockwise on screen, opposite to RotatePtAbout: the angle −a makes an object that was built along
/// +h point in the direction a. Without a drawing, the active one is used. An almost horizontal or vertical
/// line is made exactly so.
void RotateTheObj(const TGPtr<TGDB>& db, TGObject* object, double angle, TGPoint centre);
void RotateFPolyAbout(TGPolygonRef polygon, double angle, TGPoint centre);
/// Returns the point around which an object rotates by itself. Both halves of a dual dimension have the same
/// one, that of their line.
TGPoint OwnCentre(const TGObject& object);
/// Moves the object clockwise around the point, without rotating it.
void SpinObj(TGObject& object, double angle, TGPoint centre);
/// Appends a copy of an object that was built from the origin along +h, so that the copy runs from a toward
/// b. With `flip`, it is mirrored across that line.
void AppendAndPosition(TGPoint a, TGPoint b, bool flip, const TGObject& object, TGObjectList list);

/// Scales around the point, or around the object's own center. A factor between −0.00001 and 0.00001 counts
/// as 1, a negative factor mirrors. Rotated ellipses are scaled exactly. Pens and text keep their size,
/// unless StScaleSwitches changes that.
void ScaleTheObj(TGObject& object, bool aboutOwnCentre, double sh, double sv, TGPoint centre);
void ScaleArc(TGObject& arc, bool aboutOwnCentre, double sh, double sv, TGPoint centre);
void ScaleRtOval(TGObject& turned, bool aboutOwnCentre, double sh, double sv, TGPoint centre);
/// Whether a tool may use this factor. A smaller one would collapse points and pens, but not change objects.
bool GoodScaleFactor(double factor);
void ScaleObjectPenSize(double factor, TGObject& object);
