#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"

class TGDB;
class TGObject;

/// Finds what a pattern repeats: the contents of a library's first symbol, without nested symbols, at the
/// scale of the active drawing. The reference point is the point object that ends its list or, without one,
/// its center. If there is nothing to repeat, the object is empty and the point does not change.
void GetSymObjR(const TGPtr<TGDB>& library, bool randomRotation, TGObject& object, TGPoint& refPoint);

/// For a press that needs a symbol when none is chosen: Tool Settings says where to find symbols. Always
/// returns false.
bool AskForSymbol(TGPtr<TGDB> db);
