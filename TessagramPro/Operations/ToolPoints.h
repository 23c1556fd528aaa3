#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"

class TGDB;
class TGObject;

// These add a cross of the point tool's size to the current layer.
void AddPoint(TGPtr<TGDB> db, TGPoint where);
void AddUnselPoint(TGPtr<TGDB> db, TGPoint where);
/// A test for iterating over objects that accepts such crosses.
bool VisibleSnapPoints(const TGObject* object);

/// Adds a position that snaps while a tool is tracking. It is not an object of the drawing.
void AddSnapPoint(TGPtr<TGDB> db, TGPoint where);
/// Removes the last one.
void DeleteSnapPoint(TGPtr<TGDB> db);
