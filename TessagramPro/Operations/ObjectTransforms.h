#pragma once

#include "QuorCommon/TGPolygonRef.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectList.h"

class TGDB;
class TGObject;

// Moving, turning and scaling whole objects in place, in degrees. Shared points and members change too: for a
// preview or for undo, pass a Copy().

void OffsetListR(TGObjectList list, TGPoint offset);

/// Clockwise on screen, against the sense of RotatePtAbout: −a lays what was built along +h in the direction
/// a. Without a drawing the active one is meant. A line that comes out all but level or upright is made so.
void RotateTheObj(const TGPtr<TGDB>& db, TGObject* object, double angle, TGPoint centre);
void RotateFPolyAbout(TGPolygonRef polygon, double angle, TGPoint centre);
/// About which an object turns by itself. The halves of a dual dimension have one: that of their line.
TGPoint OwnCentre(const TGObject& object);
/// Carries the object round the point, clockwise, without turning it.
void SpinObj(TGObject& object, double angle, TGPoint centre);
/// Appends a copy of an object that is laid out from the origin along +h, so that it runs from a toward b.
/// With `flip` it is mirrored across that line.
void AppendAndPosition(TGPoint a, TGPoint b, bool flip, const TGObject& object, TGObjectList list);

/// About the point, or about the object's own centre. A factor of 0.00001 or less in size counts as 1, a
/// negative one mirrors. Turned ellipses become their true images. Pens and letters keep their size, unless
/// StScaleSwitches says otherwise.
void ScaleTheObj(TGObject& object, bool aboutOwnCentre, double sh, double sv, TGPoint centre);
void ScaleArc(TGObject& arc, bool aboutOwnCentre, double sh, double sv, TGPoint centre);
void ScaleRtOval(TGObject& turned, bool aboutOwnCentre, double sh, double sv, TGPoint centre);
/// Whether a tool may scale by it: anything less would collapse points and pens, and leave objects as they
/// are.
bool GoodScaleFactor(double factor);
void ScaleObjectPenSize(double factor, TGObject& object);
