#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"

class TGDB;
class TGObject;

/// What a pattern repeats: the contents of a library's first symbol, without nested symbols, at the scale of
/// the active drawing. It is placed by the point that ends its list, or else by its middle. Without anything
/// to repeat the object is empty and the point stays.
void GetSymObjR(const TGPtr<TGDB>& library, bool randomRotation, TGObject& object, TGPoint& refPoint);

/// For a press that needs a symbol while none is chosen; the strip says where one is. Always false.
bool AskForSymbol(TGPtr<TGDB> db);
