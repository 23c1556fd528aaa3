#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"

class NodePath;
class TGDB;
class TGObject;
struct aSplineRec;
struct TGMethodTable;

// A spline in the drawing. Its handles are counted from 1: the outer one of its start, if it has one, the
// nodes, and the outer one of its end.

/// Gives the nodes the curve that the settings ask for. Outer handles stay where the user has put them; an
/// end without one gets its own.
void RemakeSpline(const aSplineRec& settings, NodePath& path);

/// -1 when none is hit.
long FindSplineHandles(TGPtr<TGDB> db, const TGPoint& point, const TGObject* spline);
/// Moves a handle, and makes the curve anew.
void SetTheSpline(const TGPoint& point, long handle, TGObject& spline);

TGMethodTable* InstallSplineMethods();
