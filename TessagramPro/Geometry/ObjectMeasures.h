#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

class TGDB;
class TGObject;

/// Whether the point is inside a polygon or an unrotated rectangle, filled or not. False for other kinds.
bool PtInThisObj(const TGObject& object, TGPoint point);

/// Return square points and points, whatever the drawing's units and scale.
double CalcObjArea(const TGPtr<TGDB>& db, const TGObject& object);
double CalcObjectPerimeter(const TGPtr<TGDB>& db, const TGObject& object);

/// Returns the unrotated frame of what is visible: for a cropped picture, only the visible part.
TGRect VisibleFrame(const TGObject& object);

/// Half the width of a dimension's text.
double DimObjDX(const TGObject& dimension);
