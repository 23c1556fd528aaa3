#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"

class TGDB;
class TGObject;

// A cross of the point tool's size, in the current layer.
void AddPoint(TGPtr<TGDB> db, TGPoint where);
void AddUnselPoint(TGPtr<TGDB> db, TGPoint where);
/// A test for walks that passes such crosses.
bool VisibleSnapPoints(const TGObject* object);

/// A place that snaps while a tool tracks. It is no object of the drawing.
void AddSnapPoint(TGPtr<TGDB> db, TGPoint where);
/// Takes the last one back.
void DeleteSnapPoint(TGPtr<TGDB> db);
