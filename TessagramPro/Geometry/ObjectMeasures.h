#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

class TGDB;
class TGObject;

/// Whether a polygon or an upright rectangle holds the point, filled or not. False for other kinds.
bool PtInThisObj(const TGObject& object, TGPoint point);

/// In square points and points, whatever the drawing's units and scale.
double CalcObjArea(const TGPtr<TGDB>& db, const TGObject& object);
double CalcObjectPerimeter(const TGPtr<TGDB>& db, const TGObject& object);

/// The unturned rectangle that a person sees: of a picture the part that shows.
TGRect VisibleFrame(const TGObject& object);

/// Half the width of a dimension's text.
double DimObjDX(const TGObject& dimension);
