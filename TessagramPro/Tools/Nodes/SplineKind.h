#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"

class NodePath;
class TGDB;
class TGObject;
struct aSplineRec;
struct TGMethodTable;

// Splines in the drawing. Their handles are counted from 1: the outer handle of the start, if there is one,
// the nodes, and the outer handle of the end.

/// Sets the curve through the nodes, as the settings say. Outer handles that the user has moved stay in
/// place. An end without an outer handle gets one.
void RemakeSpline(const aSplineRec& settings, NodePath& path);

/// Returns -1 if no handle is hit.
long FindSplineHandles(TGPtr<TGDB> db, const TGPoint& point, const TGObject* spline);
/// Moves a handle, and updates the curve.
void SetTheSpline(const TGPoint& point, long handle, TGObject& spline);

TGMethodTable* InstallSplineMethods();
